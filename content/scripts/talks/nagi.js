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
  narrate('そのとき、ナギのひざから、ぬれた雑巾がすべり落ちた。', { sound: 'cloth' });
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
  walk('nagi', 'off_left');
  narrate('下まで降りて、雑巾を拾った。三秒たって、ナギがもう一度ふきだした。', { sound: 'step' });
});
