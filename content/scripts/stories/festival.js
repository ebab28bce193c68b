// 星ガラスの縁日
'use strict';

story('e1_1', '屋台は徹夜で建つ', {
  before() {
    scene('workshop_night', { imoto: 'left' }, { music: 'commu', camera: 'two' });
    narrate('縁日の前の夜。工房の扉が、とても静かに開いた。', { sound: 'step' });
    silently(() => {
      enter('kanon', 'off_right');
      walk('kanon', 'right');
    });
    kanon.smile('アカリちゃん。おにぎり、持ってきたよ。十二個。', { pose: 'offer' });
    imoto.think('……カノンが先に食べものを出すときって、何かあるよね。何が足りないの？');
    kanon.sad('屋台。倉庫ごと、潮に借りられちゃった。');
    imoto.normal('なんだ。何軒？');
    kanon.serious('十二軒。');
    imoto.surprise('十二軒！？');
    imoto.looks('serious', 'cheer');
    kanon.looks('serious', 'cheer');
    narrate('二人同時に、腕まくりをした。', { sound: 'cloth' });
    imoto.laugh('もりさんは灯り係！　材木にくっついてるシズク、どいてもらって！', { pose: 'point', sound: 'knock' });
  },
  after() {
    scene('steps_morning', { imoto: 'left', kanon: 'right' }, { music: 'talk_day' });
    imoto.looks('closed');
    narrate('朝。石段に、新しい木のにおいが並んでいる。', { sound: 'gull' });
    imoto.closed('完成……。はい、拍手……。起きたらする……。', { pose: 'cheer' });
    kanon.smile('わたあめ、輪投げ、星すくい……十一、十二、十三。ばっちり！', { pose: 'point' });
    kanon.surprise('……十三？');
    imoto.think('あのはしっこの、あたしじゃないよ。くぎ、一本も使ってないもん。');
    narrate('一軒多いわけを、だれも知らない。看板は、まだ白い。', { sound: 'drip' });
    kanon.laugh('ま、いっか。出店は歓迎だよっ。おにぎり、半分置いとくね！');
  },
});

story('e1_2', '星すくい', {
  before() {
    scene('steps_night', { toma: 'left', sorane: 'right' }, { music: 'commu_date' });
    narrate('縁日の夜。水そうの底で、星ガラスが冷たく光っている。', { sound: 'lamp' });
    toma.serious('そっとだな。わかってる。そっと……うおりゃあ！', { pose: 'cheer', sound: 'rag' });
    sorane.normal('五本目です。水に入る前にやぶれたのは、三本です。');
    toma.sad('盾でやっちゃ、だめか。');
    narrate('星にまじって、しずくが一つ、楽しそうに泳いでいる。', { sound: 'drip' });
    sorane.surprise('迷子のマヨさまです。出られなくなったことに、まだお気づきでないようで。');
    narrate('光につられて、空からガラスウオの群れが降りてきた。', { sound: 'tide' });
    camera('close_right');
    sorane.think('すくう、には、助けるという意味もあります。');
    camera('two');
    toma.laugh('そっちなら得意だ！　盾でやっていいな！', { pose: 'cheer' });
  },
  after() {
    scene('steps_night', { toma: 'left', imoto: 'right' }, { music: 'commu_otituki' });
    imoto.smile('はい、最後の一本。紙はふつうのだよ。しかけ、なし！', { pose: 'offer' });
    camera('close_left');
    toma.looks('serious', 'offer');
    narrate('トウマは網を水につけて、動かさなかった。息も止めている。');
    camera('two');
    perch('sc_mayo', 'centre');
    say('sc_mayo', '……ぴちょ。', { sound: 'drip' });
    narrate('マヨが自分から、そっと乗った。紙は、やぶれない。');
    toma.surprise(whisper('……とれた。とれたぞ、灯守。'), { pose: 'offer' });
    imoto.laugh('一等賞！', { pose: 'cheer', sound: 'kettle' });
    narrate('トウマの小声を聞いたのは、全員、それがはじめてだった。');
  },
});

story('e1_3', '閉会のあいさつは終わらない', {
  before() {
    scene('hall_night', { kanon: 'left', nagi: 'right' }, { music: 'commu_otituki' });
    narrate('閉会のあいさつは、四十分を過ぎた。最後の花火が、見つからないのだ。');
    nagi.normal('影像が、かくしたみたい。お祭りを、終わらせたくないんだって。');
    music('commu_kanashimi');
    kanon.looks('sad');
    narrate('幕のかげで、カノンが顔を上げない。原稿は、あと一行だけ残っている。', { sound: 'paper' });
    camera('close_left');
    kanon.sad('……あの子たちの気持ち、わかっちゃうんだ。');
    kanon.sad('終わりって言ったら、終わっちゃう。');
    camera('two');
    nagi.smile('じゃあ、また来年、って言おう。', { pose: 'offer' });
    kanon.looks('surprise', 'stand');
    narrate('カノンは最後の一行を消して、書きなおした。', { sound: 'paper' });
    kanon.smile('……うん。あの子たちにも、言いに行かなくちゃ。花火と引きかえにね！', { pose: 'cheer' });
  },
  after() {
    scene('steps_night', { kanon: 'left', nagi: 'right' }, { music: 'talk_dusk' });
    narrate('花火は、十三軒目の屋台にあった。帽子の店主が、会釈をして消える。', { sound: 'tide' });
    nagi.surprise('影像のお店だったんだ。……看板、字が入ってるよ。', { pose: 'point' });
    narrate('『またらいねん』。お皿のおにぎりは、なくなっていた。');
    kanon.shy('先に言われちゃった。……場所、とっておくからね。');
    kanon.laugh('みんなー！　気をつけて帰ってね！　また、来年っ！', { pose: 'wave' });
    narrate('最後の花火が、海の上いっぱいに開いた。一。二。三。', { sound: 'lamp' });
    sound('firework');
    camera('close_right');
    nagi.laugh('ふふっ。音だけ、いま来た。おそろいだね。');
  },
});

// 縁日の屋台番

episode('c1_1', 'すぐもどります', () => {
  scene('steps_night', { imoto: 'left', kanon: 'right' }, { music: 'commu_date' });
  narrate('縁日の夜。灯のついた屋台に、だれもいない。札が一枚、ゆれている。', { sound: 'cloth' });
  kanon.think('「すぐもどります」……。アカリちゃん、これ、いつ出したの？');
  imoto.normal('お昼。');
  kanon.surprise('もう、星が出てるよ！？');
  imoto.think('となりの屋台がぐらぐらで、直したら、そのまたとなりも、ぐらぐらで。');
  imoto.smile('いま、石段のてっぺんから帰ってきたとこ！', { pose: 'point' });
  kanon.shy('カノンも、迷子さんを送ると、別の迷子さんと帰ってきちゃうの。');
  narrate('二人の目が、こちらの手灯で止まった。', { sound: 'lamp' });
  imoto.surprise('いた！　待つのが、島でいちばんうまい人！', { pose: 'point' });
  kanon.laugh('お客さまが来たら、「おかえり」って言うだけでいいからね！', { pose: 'cheer' });
  narrate('アカリが札を裏返して、大きく三文字、書いた。『います』', { sound: 'paper' });
  imoto.laugh('はい、開店！　あたしたちも、なるべく、いるからね！', { pose: 'cheer' });
});

episode('c1_2', '猫のお面', () => {
  scene('steps_night', { riku: 'left', imoto: 'right' }, { music: 'commu_otituki' });
  narrate('お面の棚に、猫が一枚だけ残っている。右の目だけ、糸のように細い。', { sound: 'lamp' });
  imoto.shy('徹夜で彫ったの。右の目のところで、ちょっと寝ちゃって。');
  riku.normal('これをくれ。');
  imoto.surprise('えっ。かぶると、前がほとんど見えないよ？');
  riku.closed('そのほうがいい。……となりが、星すくいだろう。');
  narrate('水そうの水は、灯をうけて、鏡のように平らだった。', { sound: 'drip' });
  imoto.looks('serious', 'nod');
  narrate('アカリは何も聞かずに、お面のひもを、ほどけないように結んだ。', { sound: 'cloth' });
  silently(() => {
    walk('riku', 'off_left');
    camera('close_right');
  });
  narrate('猫は水そうの前にしゃがんで、長いこと、水をのぞいていた。');
  extra('猫のお面', '……変な顔だな。');
  imoto.sad('返品は、きかないからね。');
  extra('猫のお面', 'しない。……これなら、見ていられる。', { sound: 'drip' });

  scene('dorm_morning', { toma: 'left' });
  narrate('次の朝。寮の姿見に、猫のお面がかけてある。', { sound: 'gull' });
  toma.laugh('おはよう！　……おまえ、右はまだ寝てるな！', { pose: 'wave' });
});

episode('c1_3', '帰ってこない三枚', async () => {
  scene('steps_night', { sc_yoshino: 'left', imoto: 'right' }, { music: 'talk_dusk' });
  narrate('店じまいの屋台に、食堂のヨシノさんが、お茶を持ってきた。', { sound: 'tea' });
  yoshino.smile('お疲れさま。ふたがなくて、悪いね。三枚、帰ってこないんだよ。', { pose: 'offer' });
  narrate('アカリが、湯のみを台に置いた。坂の途中なのに、お茶はかたむかない。');
  yoshino.surprise('おや。この石段で、よく平らに建てたね。');
  imoto.laugh('でしょ！　脚の下に、ちょうどいい丸いのをはさんだの！', { pose: 'point' });
  narrate('三人でのぞいた。丸いのは三枚あって、湯のみとおそろいの絵だった。', { sound: 'clink' });
  imoto.surprise('……あっ。ご、ごめんなさい！　いま、ぬく！');
  yoshino.laugh('およし。なくしたんじゃなくて、はたらいてたんだねえ。');
  yoshino.smile('祭りが終わるまで、貸しておくよ。さ、冷めないうちにお飲み。');
  if (await choose(['手でふたをする', 'ひと息に飲む'], lastLine) === A) {
    narrate('湯のみに、手のひらをのせた。湯気が、くすぐったい。', { sound: 'tea' });
    imoto.smile('それ、いちばんいいふただよ！　なくさないもん！');
  } else {
    narrate('ひと息に飲んだ。腹の底に、灯がともったようだった。', { sound: 'tea' });
    imoto.smile('もりさん、耳まで赤いよ。ちょうちんみたい！');
  }
  imoto.think('ところで、お祭りって、いつ終わるの？');
  say('kanon', '閉会のあいさつが書けたらだよっ！　まだ、一行もないの！', { sound: 'step' });
  yoshino.closed('……気長に待つとしようかね。');
});
