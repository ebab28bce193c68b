'use strict';

talk(imoto, '直らない箱', async () => {
  scene('workshop_night', { imoto: 'left' }, { music: 'commu_otituki', camera: 'wide' });
  imoto.looks('think');
  narrate('夜の工房。いつも聞こえる金づちの音が、今夜はしない。', { sound: 'step' });
  narrate('アカリが小さな木の箱を前にして、めずらしく手を止めている。');
  camera('medium');
  imoto.surprise('わっ、もりさん！　さぼってないよ。にらんでたの。にらむのも修理！');
  imoto.smile('これ、おばあちゃんのオルゴール。金づちといっしょに、もらったんだ。', { pose: 'offer' });
  imoto.normal('ねじを、キリキリッて巻くでしょ？　で、ふたを、パカッ。聞いてて。');
  stopMusic();
  imoto.looks('closed', 'listen');
  narrate('小さな曲が流れる。階段を一段ふみはずすように、一音だけ抜ける。', { sound: 'musicbox' });
  imoto.think('ね？　歯は折れてない。ピンも立ってる。ちゃんと、はじいてるの。');
  imoto.normal('十一回ばらして、十一回組んだよ。ねじは一本も、余らなかった。', { pose: 'shrug' });
  music('commu_kanashimi');
  camera('alone');
  imoto.sad('部品は、ぜんぶあるんだ。潮が持ってったのは、音のほう。');
  imoto.sad('おばあちゃん、いつもそこで、あたしのほうを見たんだけどな。');

  if (await answer({ 'その音、口ずさめる？': 5, '休憩しよう': 3 }) === A) {
    music('commu_otituki');
    imoto.closed('まかせて！　ふんふんふん、ふーん。……ちがう。ふんふんふん、ふぅん？');
    narrate('五回歌って、五回ともちがった。アカリは五つとも、図面に書きとめた。', { sound: 'paper' });
  } else {
    music('commu_otituki');
    imoto.smile('……うん。ココアいれるね。炉のはしっこが、ちょうどいいんだ。', { sound: 'tea' });
    narrate('ひと口飲むと、カップの底で、ころんと鳴った。ねじだ。', { sound: 'clink' });
    imoto.surprise('あっ、おとといの！　ずっとさがしてたの。もりさん、天才！');
  }

  camera('medium');
  imoto.looks('think');
  narrate('考えながら、なんとなく、机のはしを指ではじいた。', { sound: 'knock' });
  emote('imoto', '！');
  imoto.surprise('……いまの！　もりさん、もう一回！');
  imoto.serious('おしい。すっごく、おしい。あと、ほんのちょっとだけ丸い音。', { pose: 'listen', sound: 'knock' });
  music('commu');
  imoto.laugh('そっか、この部屋のどっかに落ちてるかも！　手かして。あ、両方！', { pose: 'cheer' });
  camera('wide');
  silently(() => walk('imoto', 'far_right', 1));
  narrate('ふたりで、工房じゅうをたたいて回った。まずは、やかん。', { sound: 'kettle' });
  imoto.think('カーン、かあ。ちょっと、お湯が多いね。次！');
  silently(() => walk('imoto', 'far_left', 1.2));
  narrate('雨もり用の、金だらい。', { sound: 'basin' });
  imoto.surprise('ごわーん！　ぜんぜんちがうけど、好き！　次、そこの黒い袋！', { pose: 'point' });
  silently(() => walk('imoto', 'left', 0.5));
  narrate('念のため、指の先で、そっとさわった。');
  perch('sc_sumi', 'right');
  say('sc_sumi', '……にゃあ。', { sound: 'cat' });
  camera('medium');
  imoto.laugh('あははっ、スミだった！　ごめんごめん、いまのは記録しないから！');
  imoto.think('はあ、四十六個。ね、もりさんは、どれがいちばん近かったと思う？');

  if (await answer({ 'やかんの音': 4, 'アカリの笑い声': 5 }) === A) {
    imoto.smile('やっぱり？　じゃあ、抜けるところで、たたいてみて。せーの！', { pose: 'point' });
    narrate('カーン。合わない。おまけにふたが飛んで、金だらいに着地した。', { sound: 'basin' });
  } else {
    blush('imoto');
    imoto.shy('ええっ、あたし？　それ、部品じゃないよ。……や、やってみるけど。');
    narrate('「あ、は」。合わない。こんなにまじめな顔の笑い声は、はじめて聞いた。');
    blush('imoto', false);
  }

  stopMusic();
  camera('alone');
  imoto.looks('laugh');
  narrate('アカリがふきだした。箱はかまわず、もう一周、同じ曲を鳴らしている。', { sound: 'musicbox' });
  narrate('抜けた一音のすきまに、笑い声がひとつ、ちょうど入った。');
  imoto.surprise('……あ。', { pose: 'stand' });
  music('talk_dusk');
  imoto.closed('そうだ。ここ、おばあちゃんが変な顔して、あたしが笑うとこだった。');
  narrate('アカリはゴーグルを下ろした。火花は、どこにも飛んでいない。', { sound: 'cloth' });
  camera('medium');
  imoto.laugh('……よし！　直ってないけど、完成！', { pose: 'cheer', sound: 'knock' });
  imoto.smile('もりさんを、ねじ巻き係に任命します。あたし、笑う係でいそがしいから！', { pose: 'point' });
  narrate('箱に、新しい札が貼られた。「さわるな」ではなく、「さわってよし」。', { sound: 'musicbox' });
});

talk(imoto, 'おやすみ時計', async () => {
  scene('workshop_night', { imoto: 'left' }, { music: 'commu' });
  narrate('夜の工房。枕をのせた時計が、作業台で、カチカチ鳴っている。', { sound: 'knock' });
  imoto.laugh('もりさん、見て見て！　発明したの。「おやすみ時計」！', { pose: 'point' });
  imoto.smile('目覚ましの、反対。十時になると、あたしを寝かせてくれるんだ。');
  imoto.think('カノンがね、「アカリちゃんは、自分の修理だけ後回し」って言うから。');
  stopMusic();
  sound('switch');
  air('dark', 0.1);
  narrate('カチッ。灯が消えて、枕が、ぽふっと飛んできた。');
  imoto.surprise('動いた！　大成功！　……ねえ、いまの、中でどうなってた！？', { pose: 'joy' });
  sound('switch');
  air('clear', 0.1);
  music('commu');
  narrate('灯がついた。ねじ回しも、出てきた。', { sound: 'clink' });

  if (await answer({ 'つづきは、あした': 8, '時計は、あずかる': 8 }) === A) {
    imoto.think('あした……。そっか。こわれてないから、逃げないもんね。');
    narrate('アカリは、ねじ回しを置いた。右手が、まだ少し、回っている。', { sound: 'clink' });
  } else {
    imoto.surprise('えっ、あずかるの？　じゃあ、あたし、手があいちゃうよ。');
    narrate('手があいたアカリは、三つ数えないうちに、枕をだいていた。', { sound: 'cloth' });
  }

  music('commu_otituki');
  camera('alone');
  imoto.closed('……もりさん、時計より、よくきくね……。');
});
