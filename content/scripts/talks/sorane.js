'use strict';

talk(sorane, '影のつくりかた', async () => {
  scene('radio_morning', { sorane: 'left' }, { music: 'commu_otituki' });
  sorane.closed('……以上、お昼の放送でした。午後も、晴れるそうです。', { pose: 'nod', sound: 'chime' });
  sorane.smile('灯守さま。ちょうどよいところに。日なたまで、ご同行ねがえますか。');

  scene('steps_morning', { sorane: 'left' }, { music: 'talk_day', camera: 'wide' });
  sorane.looks('think');
  narrate('昼の石段。手すりにも、植木ばちにも、通りかかったアリにも、影がある。', { sound: 'gull' });
  narrate('ソラネは、自分の足もとを見ている。そこだけ、石が白い。');
  camera('medium');
  emote('sorane', '？');
  sorane.normal('うかがいます。影とは、重いものですか。');
  sorane.think('みなさま一日じゅう引きずっていて、夜になると「疲れた」とおっしゃいます。');
  sorane.serious('測らせてください。動かないで。……息は、どうぞ。', { pose: 'point' });
  narrate('ものさしが、影の頭から、かかとまでを、ていねいに歩いた。', { sound: 'knock' });
  sorane.smile('八十二センチ。よく手入れされています。', { pose: 'nod' });
  narrate('帳面が見えた。『影　九百九十八人分、測定ずみ』。', { sound: 'paper' });
  camera('alone');
  sorane.normal('灯守さまで、九百九十九人です。あとの一人は、測るところがありません。');

  if (await answer({ '半分、貸すよ': 5, 'なくて、困る？': 3 }) === A) {
    sorane.surprise('よろしいのですか。では、となりに失礼します。');
    narrate('ソラネは並んで立つと、白墨で、影のまんなかにきちんと線を引いた。', { sound: 'cloth' });
    sorane.smile('こちらの四十一センチを、お借りします。……動くと、返却になりますね。');
  } else {
    sorane.think('困りません。だれにも、ふまれませんし。');
    sorane.sad('ただ、雨の日、そばにいるものがありません。');
    sorane.think('……雨の日は、みなさまにもないのですか。それは、初耳です。');
  }

  camera('medium');
  sorane.smile('じつは、自作も考えました。講堂の暗幕の、余りです。', { pose: 'offer', sound: 'cloth' });
  narrate('人の形に切った黒い布を、足もとに広げる。髪のはねまで、そっくりだ。');
  sorane.closed('……これが、影のある気持ち。足もとが、少し、にぎやかです。');
  camera('wide');
  sorane.looks('surprise');
  narrate('海から風が来た。影は立ちあがり、ひとりで石段をのぼっていった。', { sound: 'gust' });
  sorane.serious('お待ちください。本体は、こちらです。', { pose: 'point' });
  closeText(0.2);
  walk('sorane', 'off_right');

  scene('steps_dusk', { sorane: 'left' }, { music: 'talk_dusk' });
  narrate('島を半周した。布は、もとの石段のすみに落ちていた。', { sound: 'step' });
  perch('sc_sumi', 'right', 'curled');
  narrate('そのまんなかで、黒猫が丸くなっている。どこまでが布か、わからない。');
  say('sc_sumi', '……にゃ。', { sound: 'cat' });
  sorane.surprise('影に、お客さまです。');
  sorane.think('あたたかいそうです。わたくしより先に、お役に立っています。');

  if (await answer({ 'いい影だね': 4, '名前をつける？': 5 }) === A) {
    blush('sorane');
    sorane.shy('ありがとうございます。身内をほめられる、とは、これでしょうか。');
  } else {
    sorane.think('名前。……では、「るすばん」。');
    blush('sorane');
    sorane.smile('ついて来ない影ですので。ここで、帰りを待ってもらいます。');
  }

  narrate('布は、スミにゆずることにした。鐘が鳴って、日がまた少しかたむく。', { sound: 'bell' });
  narrate('こちらの影が石段を一段ずつのびて、ソラネのつま先に、届いた。');
  camera('alone');
  sorane.surprise('……灯守さま。はみ出しています。', { pose: 'stand' });
  sorane.shy('いえ。そのままで。もう少しだけ、はみ出していてください。');
  narrate('ものさしは、しまわれたままだった。');
  sorane.closed('わかりました。重くは、ないのですね。', { sound: 'lamp' });

  scene('radio_morning', { sorane: 'left' }, { music: 'talk_day' });
  sorane.smile('おはようございます。きょうも、います。天気は、晴れ。', { sound: 'chime' });
  sorane.normal('続いて、影の長さです。朝は長め、お昼は短め。');
  camera('alone');
  sorane.laugh('夕方は、ふたり分になるでしょう。', { pose: 'handsJoined' });
});

talk(sorane, '「またね」の長さ', async () => {
  scene('radio_dusk', { sorane: 'left' }, { music: 'commu_otituki' });
  narrate('夕方の放送室。ソラネの帳面に、「またね」と、数字が並んでいる。', { sound: 'paper' });
  sorane.normal('うかがいます。「またね」とは、何時間のことでしょうか。');
  sorane.think('カノンさまは、十五時間でした。トウマさまは、四分。忘れものです。');
  sorane.serious('灯守さまの「また」だけ、毎回、長さがちがいます。表に、なりません。', { pose: 'point' });

  if (await answer({ '会いたくなるまで': 8, '決まってないから、いい': 8 }) === A) {
    sorane.surprise('では、短いほど……。', { sound: 'paper' });
    blush('sorane');
    sorane.shy('……この欄は、空けておきます。数字では、ないようですので。');
    blush('sorane', false);
  } else {
    sorane.think('決まっていないと、ずっと、少しだけ待つことになります。');
    sorane.smile('「少しだけ、待つ」。……これは、楽しみ、の仲間ですね。', { sound: 'paper' });
  }

  sorane.looks('smile', 'wave');
  narrate('帰りぎわ。ソラネは時計に背を向けて、手をあげた。', { sound: 'chime' });
  camera('alone');
  sorane.smile('灯守さま。……また。', { pose: 'wave' });
});
