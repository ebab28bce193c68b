'use strict';

talk(nagi, '灯台のレンズみがき', async () => {
  scene('light_dusk', { nagi: 'left' }, { music: 'talk_dusk', camera: 'wide' });
  nagi.looks('closed');
  narrate('夕方の灯台。らせん階段のてっぺんで、ナギがレンズをみがいている。', { sound: 'wave' });
  camera('medium');
  nagi.surprise('あ、灯守さん。階段、百二十段もあるのに。', { sound: 'step' });
  nagi.smile('来てくれて、ありがとう。お茶、飲む？　水筒のふたしかないけど。', { pose: 'offer', sound: 'tea' });
  nagi.normal('このレンズね、ひいおじいちゃんのころから同じなの。', { sound: 'cloth' });
  nagi.normal('宿題も、けんかも、歯が抜けたのも、ぜんぶこの部屋だった。', { pose: 'handsJoined' });
  nagi.smile('灯守さんも、やってみる？　はい、この布。息をかけてから、丸く。', { pose: 'offer', sound: 'cloth' });
  narrate('硝子に息をかけると、夕焼けが白くなって、すぐにもどった。', { sound: 'cloth' });
  camera('alone');
  nagi.closed('夜は十二秒に一回、光が部屋をひとまわりする。', { sound: 'wave' });
  nagi.smile('小さいころは、光が来るたびに手をふってた。……だれに、だったんだろう。');

  if (await answer({ '船の人に、かな': 3, '帰ってきた光に': 5 }) === A) {
    nagi.smile('うん、きっとそう。汽笛でお返事が来たこと、あるんだよ。', { pose: 'nod', sound: 'horn' });
  } else {
    nagi.surprise('帰ってきた、光に……。');
    nagi.smile('それ、いいね。今夜から、そういうことにする。', { pose: 'handsJoined', sound: 'lamp' });
  }

  camera('medium');
  nagi.think('ねえ。私が笑うの、おそいって話、もう聞いた？');
  music('commu_kanashimi');
  nagi.sad('八つのとき、潮がこの部屋まで上がってきたの。朝には引いていたけど。', { sound: 'wave' });
  camera('alone');
  nagi.sad('持っていかれたのは、笑い声がひとつ。それだけ。');
  nagi.normal('だから、おかしいと思ってから、声になるまで三秒かかる。');
  nagi.think('劇では、みんなより先に笑いはじめるの。台本に「早め」って書いてある。');

  stopMusic();
  camera('wide');
  narrate('そのとき、ナギの手から、ぬれた雑巾がすべり落ちた。', { sound: 'cloth' });
  narrate('ぺち。ぺち。ぺち。雑巾は、らせん階段を一段ずつ降りていく。', { sound: 'rag' });
  camera('medium');
  nagi.surprise('……あ。', { sound: 'rag' });
  nagi.normal('……長いね。', { pose: 'listen', sound: 'rag' });

  if (await answer({ 'だまって、いっしょに数える': 5, '拾ってくるよ': 3 }) === A) {
    narrate('ふたりで数えた。八十七。八十八。まだ降りている。', { sound: 'rag' });
    nagi.think('百二十段だから……あと、三十二。', { sound: 'rag' });
  } else {
    nagi.surprise('待って。いま行くと、追いこしちゃう。', { pose: 'no' });
    nagi.normal('着くまで、待ってあげよう。', { pose: 'listen', sound: 'rag' });
  }

  narrate('……ぺち。音が、やんだ。', { sound: 'rag' });
  camera('alone');
  nagi.looks('normal', 'stand');
  narrate('一。二。三。', { sound: 'wave' });
  music('talk_dusk');
  nagi.laugh('ふっ……あはは！　ごめん、いま来た！');
  nagi.laugh('だって、あんなに、まじめに一段ずつ……ふふっ。');
  blush('nagi');
  nagi.shy('はあ。……待たせたよね。三秒。');
  nagi.smile('でも、待ってくれる人がいると、三秒って短いんだね。', { pose: 'handsJoined' });

  scene('light_night', { nagi: 'left' }, { camera: 'wide' });
  narrate('日が落ちて、灯がともる。光が部屋をひとまわりする。', { sound: 'lamp' });
  camera('medium');
  nagi.smile('ほら、来た。……手、ふる？');
  nagi.looks('smile', 'wave');
  narrate('ふたりで手をふった。十二秒後に、もう一度ふった。', { sound: 'wave' });
  nagi.normal('さて。雑巾、むかえに行かなくちゃ。', { sound: 'cloth' });
  nagi.shy('百二十段。……つきあってくれる？', { sound: 'step' });
  silently(() => walk('nagi', 'off_left'));
  narrate('下まで降りて、雑巾を拾った。三秒たって、ナギがもう一度ふきだした。', { sound: 'step' });
});

talk(nagi, '笑っている一枚', async () => {
  scene('pier_morning', { nagi: 'left' }, { music: 'commu_date' });
  narrate('朝の桟橋。ナギが、一枚の写真を、明るいほうへかたむけている。', { sound: 'paper' });
  nagi.normal('去年の、クラスの写真。みんな笑ってて、私だけ、まじめな顔なの。');
  nagi.think('写真部の人、「はい、笑って」から、二秒で撮るから。');
  nagi.smile('でね、こっちが、もう一枚。みんなまじめで、私だけ笑ってる。', { pose: 'offer', sound: 'paper' });
  nagi.sad('今年のは、あした撮るんだって。……どっちの顔に、なるのかな。');

  if (await answer({ '三秒前に、合図する': 8, '二枚、並べてみて': 8 }) === A) {
    nagi.surprise('灯守さんが、カメラのうしろで？　……どんな合図？');
    narrate('頭に、海草をのせてみせた。一。二。三。', { sound: 'drip' });
    nagi.laugh('あはは！　それ、ずるい！　……うん。それなら、間に合うね。');
  } else {
    narrate('桟橋の板の上で、二枚のはしを、ぴったりくっつけた。', { sound: 'paper' });
    nagi.surprise('……あ。これで、全員、笑ってる。');
    nagi.smile('そっか。二枚で、一枚だったんだ。', { pose: 'handsJoined' });
  }

  camera('alone');
  nagi.smile('できたら、一枚あげる。裏に、「お待たせしました」って書いておくね。', { pose: 'nod', sound: 'gull' });
});
