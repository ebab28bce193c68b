// Talks that come only once, when somebody has thawed far enough (content/replies/modes.xml).
'use strict';

specialTalk(sorane, 'さわれるものの、しらべ', async () => {
  scene('radio_night', { sorane: 'left' }, { music: 'commu_otituki' });
  narrate('夜の放送室。ソラネが、帳面のまっさらなページに、線を引いている。', { sound: 'paper' });
  sorane.normal('灯守さま。今夜は、わたくしを、しらべてください。');
  sorane.think('風は、この髪をゆらします。光は、通りぬけます。……どちらが正しいのか、まだ書けません。');
  sorane.serious('方法は、ふたつです。「なでる」か、「はじく」。お好きなほうで、お願いします。', { pose: 'nod' });

  if (await touch({ stroked: 8, flicked: 8 }) === A) {
    narrate('そっと、なでた。手の下で、髪が、少しおくれてゆれた。');
    sorane.surprise('……。');
    blush('sorane');
    sorane.shy('いま、頭の上に、「ここまで」ができました。');
    sorane.think('ここまでが、わたくし。……はじめて、線が引けました。', { sound: 'paper' });
  } else {
    narrate('おでこで、ぱちん、と小さな音がした。');
    sorane.surprise('……音が、しました。スピーカーではなく、わたくしから。');
    blush('sorane');
    sorane.shy('ノックと、同じですね。……はい。おります。', { sound: 'paper' });
  }

  blush('sorane', false);
  narrate('ペンが止まった。ソラネは、書いたばかりの一行を、二度読んだ。');
  sorane.normal('結果を、お読みします。「ソラネ。さわれます。」', { sound: 'chime' });
  camera('alone');
  sorane.smile('……放送には、のせません。これは、わたくしの分です。', { pose: 'handsJoined' });
  narrate('帳面を閉じる音が、いつもより、少しだけ大きく聞こえた。', { sound: 'paper' });
});

specialTalk(riku, '夜明けまで、十分', async () => {
  scene('pier_night', { riku: 'left' }, { music: 'commu_otituki' });
  narrate('夜明け前の桟橋。見回りを終えたリクが、寮へ帰らずに、海を見ている。', { sound: 'wave' });
  riku.normal('あと十分で、日がのぼる。水が、いちばん平らになる時間だ。');
  riku.think('空も、杭も、俺も、まっすぐ映る。……一度も、見たことがない。');
  riku.serious('いつも、その前に目を閉じた。きょうは、開けておく。');
  riku.closed('……まずい。まぶたが重い。灯守、起こしてくれ。やりかたは、まかせる。');

  if (await touch({ stroked: 8, flicked: 8 }) === A) {
    riku.surprise('おい。それは、寝かせるほうだ。');
    blush('riku');
    riku.shy('……スミが、毎晩これで落ちるわけだ。');
    riku.serious('だが、目はさめた。こんな顔で、寝られるか。');
    blush('riku', false);
  } else {
    riku.surprise('っ……。効いた。認める。');
    riku.smile('遠慮がないな。……おまえに頼んで、正解だった。');
  }

  scene('pier_morning', { riku: 'left' }, { music: 'ending' });
  narrate('風がやんだ。海が、鏡になった。', { sound: 'wave' });
  narrate('空と、桟橋と、ふたりがいる。だれも、先に帰っていかない。');
  riku.looks('think', 'nod');
  narrate('リクは、水の中の自分に、あごだけでうなずいた。むこうも、うなずいた。');
  camera('alone');
  riku.smile('……悪くない顔だ。寝不足だがな。');
  riku.closed('灯守。十分だけ、見張りを代われ。');
  narrate('返事をする前に、寝息が聞こえた。ふたり分の影が、岸のほうへのびていく。', { sound: 'gull' });
});
