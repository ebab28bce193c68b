'use strict';

talk(toma, '霧の日の発声練習', async () => {
  scene('pier_morning', {}, { music: 'talk_day', air: 'fog' });
  narrate('霧の朝。桟橋の先から、低くて、とても大きな音がする。', { sound: 'horn' });
  narrate('汽笛か、牛か。……いや。たぶん、歌だ。', { sound: 'song' });
  silently(() => {
    enter('toma', 'left', { fade: 0.8 });
    air('haze');
  });
  toma.surprise('おお、灯守！　聞いてたのか！');
  toma.smile('ちょうどいい。いまの、何の曲かわかったか？', { pose: 'offer' });

  if (await answer({ '汽笛のまね？': 3, '校歌の二番？': 5 }) === A) {
    toma.laugh('曲ですらないのか！　だが、音量は合格だな！', { sound: 'gull' });
  } else {
    toma.surprise('わかるのか！？　三年間で、おまえがはじめてだ！');
    toma.laugh('よし！　卒業までに、一番もわからせてやる！', { pose: 'cheer', sound: 'gull' });
  }

  toma.normal('合唱祭はな、三年とも「口だけ」の係だ。先生に、泣いて頼まれた。', { pose: 'shrug' });
  toma.think('おかげで口の形だけは、学園一きれいらしい。');
  toma.laugh('通信簿の歌の欄にはな、「元気」とだけ書いてあった！');
  camera('alone');
  toma.laugh('声は腹から出せと言うから、朝飯を三杯にした！　ほら、どうだ！', { pose: 'cheer', sound: 'song' });
  camera('wide');
  narrate('カモメが一羽、杭から落ちた。トウマは気にしていない。', { sound: 'gull' });

  camera('medium');
  music('commu_serious');
  toma.normal('だが、霧の日だけは別だ。ここで歌うのは、オレの当番なんだ。', { sound: 'wave' });
  toma.serious('一年のときだ。霧の夜、同じ班のやつが沖で迷った。');
  toma.serious('潮に、方角を持っていかれてな。右も左も、どっちが岸かも。', { sound: 'wave' });
  camera('alone');
  toma.serious('灯は見えん。笛は流された。だから歌った。のどがつぶれるまで。');
  toma.normal('影像のやつらは、歌がうまいんだ。沖から、きれいな声で呼ぶ。');
  toma.smile('そいつ、帰ってきて言ったよ。「下手だから、本物だと思った」ってな。');
  camera('medium');
  music('talk_day');
  toma.laugh('ほめてないよな、それ！　でも、まあ、帰ってきたからいい！');
  toma.think('だから練習してる。うまくなるためじゃない。忘れんためだ。', { sound: 'wave' });
  toma.shy('……まあ、一回くらいは、だれかと最後まで歌ってみたいがな。');

  if (await answer({ 'いっしょに歌おう': 5, 'ここで聞いてるよ': 4 }) === A) {
    toma.surprise('い、いいのか！？　逃げるなら、いまだぞ！');
    toma.looks('laugh', 'cheer');
    narrate('ふたりで歌った。霧が、一歩だけ後ずさりした。', { sound: 'song' });
  } else {
    toma.shy('そ、そうか。じゃあ、客席はそこの杭だ。ぬれてるぞ。', { pose: 'point' });
    toma.looks('laugh', 'cheer');
    narrate('最後まで聞いた。三番は、たぶん別の歌だった。', { sound: 'song' });
  }

  camera('wide');
  toma.looks('normal', 'listen');
  narrate('沖で、鐘が鳴った。霧の中から、小さな渡し舟が出てくる。', { sound: 'bell' });
  enter('sc_kai', 'far_right', { fade: 0.5 });
  kai.smile('おうい、助かった。その声なら、まちがえようがないわ。', { sound: 'wave' });
  camera('medium');
  toma.surprise('カイ爺！　……聞いたか、灯守。役に立ったぞ！');
  toma.laugh('よーし、もう一曲……ん？');
  vanish('sc_kai', 0.4);
  leave('sc_kai');
  toma.looks('surprise', 'stand');
  narrate('いつのまにか、足もとに、のどあめの袋が置いてある。', { sound: 'step' });
  narrate('袋には、黒いペンで「うるさい」と書いてある。');
  camera('alone');
  toma.smile('……ははっ。三年間、ずっと同じ味だ。');
  toma.think('沖で迷ったやつ、だれだと思う？　……言うと怒るから、言わん。');
  camera('medium');
  toma.smile('ほら、半分やる。あしたも霧だといいな！　……いや、よくないか！', { pose: 'offer' });
  toma.laugh('じゃあ、最後にもう一曲だ！　いくぞ！', { pose: 'cheer', sound: 'song' });
  camera('wide');
  narrate('さっきのカモメが、杭にもどってきた。少しだけ、遠い杭に。', { sound: 'gull' });
  narrate('霧のむこうで、だれかの足音が止まった。一曲ぶん、聞いていくらしい。', { sound: 'step' });
});

talk(toma, '盾の、裏側', async () => {
  scene('pier_dusk', { toma: 'left' }, { music: 'talk_day' });
  narrate('夕方の桟橋。トウマが、大盾をせっけんで洗っている。泡が、沖へ飛んでいく。', { sound: 'cloth' });
  toma.laugh('おう、灯守！　へこみの、数を当ててみろ！　……三十六だ！', { pose: 'cheer' });
  toma.normal('へこんだ日は、だれかが無事だった日だ。だから、直さん。');
  toma.smile('この丸いのは、カノンの太鼓だ！　練習中に、ころがってきた！', { pose: 'point', sound: 'knock' });
  toma.think('わからんのは、裏側の革だ。ここに、指のあとがある。オレのより、小さい。');

  if (await answer({ '指を当ててみる': 8, 'いつから？': 8 }) === A) {
    narrate('当ててみると、五本とも、ぴったりだった。', { sound: 'cloth' });
    toma.surprise('おまえか！　霧の夜だな！　うしろで、ずっと持ってたのか！');
  } else {
    toma.think('気づいたのは、霧の夜のあとだ。うしろにいたのは、灯を持った……。');
    toma.surprise('おまえか！　灯守！　片手で灯、片手で盾か！');
  }

  camera('alone');
  toma.laugh('よし！　ここは、みがかずに残す！　おまえの席だ！', { pose: 'cheer', sound: 'gull' });
});
