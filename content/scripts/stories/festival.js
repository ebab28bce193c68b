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
