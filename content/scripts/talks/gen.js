'use strict';

talk(gen, '左の三番目', async () => {
  scene('library_dusk', { gen: 'left' }, { music: 'commu_otituki', camera: 'wide' });
  gen.looks('think');
  narrate('放課後の図書室。いちばん奥の机から、こと、こと、と音がする。', { sound: 'knock' });
  narrate('岩城先生がコートを裏返して、ポケットの中身を並べている。', { sound: 'cloth' });
  camera('medium');
  gen.normal('灯守君か。店を開いたわけではない。さがしものだ。');
  gen.smile('ちょうどいい。茶を持っていてくれたまえ。置く場所が、なくなった。', { pose: 'offer', sound: 'tea' });
  narrate('飴。予備の鍵。折り鶴。包帯。紙に包んだ、小さな歯。', { sound: 'clink' });
  gen.normal('飴は、泣く前の一年生に。鍵は、寮をしめ出された見回り係に。');
  gen.think('歯は、汐見君のだ。八年あずかっているが、まだ取りに来ない。');
  narrate('折り鶴は、羽がすりきれている。何度も、ひらいて折りなおしたあとがある。', { sound: 'paper' });
  gen.smile('それは井本君の、最初の設計図だ。本人は、捨てたと思っている。');
  gen.serious('夜の海へ出る生徒に、一つずつ。私は、ついて行ってやれない日もある。');
  gen.smile('だから、「もしも」のほうを持っておく。おかげで、肩がこる。', { pose: 'shrug' });
  narrate('二十六のポケットが、ひっくり返っている。胸の奥の一つだけ、そのままだ。');
  gen.normal('君のは左の三番目だ。まだ軽いな。', { pose: 'point', sound: 'cloth' });

  if (await answer({ '何を入れるんですか': 4, 'いちばん内側は？': 5 }) === A) {
    gen.smile('君が忘れそうなものだ。目下、観察中でね。');
    gen.think('急ぐことはない。三十年、何も入らないポケットもある。ここだ。');
  } else {
    gen.surprise('よく見ている。', { pose: 'stand' });
    gen.closed('空だ。空のまま、縫わせた。');
  }

  music('commu_kanashimi');
  camera('alone');
  gen.normal('私も、ここの生徒だった。となりの席に、だれかがいた。', { pose: 'stand' });
  gen.think('消しゴムを、半分もらった。朝はいつも、あくびをしていた。');
  gen.sad('そこまでは出てくる。名前のところだけ、潮がきれいに持っていった。', { sound: 'wave' });
  gen.looks('sad', 'handOnHeart');
  narrate('先生の手が、胸の上で止まる。あずかったお茶が、少しぬるくなった。');
  gen.serious('名前がなければ、何を入れてやればいいか、わからない。');
  gen.closed('だが、席だけは、なくしたくないのでね。');

  music('commu');
  camera('medium');
  gen.normal('……さて。長い話は、しまっておこう。さがしものの続きだ。', { sound: 'cloth' });
  gen.think('片眼鏡だよ。かけているのは予備でね。度が合わないから、本物が見つからない。');
  narrate('うつむいた先生のひたいの上で、丸いものがもう一つ、夕日をはねかえしている。', { sound: 'lamp' });

  if (await answer({ 'ひたいに、あります': 3, 'だまって、いっしょにさがす': 5 }) === A) {
    gen.looks('surprise', 'stand');
    emote('gen', '！');
    narrate('先生の手が、ゆっくり上がって、ひたいで止まった。', { sound: 'clink' });
  } else {
    camera('wide');
    narrate('机の下を見た。はしごの裏も見た。先生が、床の水をのぞきこむ。', { sound: 'step' });
    gen.looks('surprise', 'stand');
    narrate('水の中の先生と、目が合ったらしい。ひたいのあたりで。', { sound: 'drip' });
  }

  camera('alone');
  gen.looks('closed');
  narrate('せきばらいが、一つ。書架のむこうで、モモが小声で「お静かに」と言った。');
  blush('gen');
  gen.shy('……観察力の試験だ。合格。');
  blush('gen', false);
  music('talk_dusk');
  camera('medium');
  gen.smile('なくしたと思ったものは、案外、いちばん近くにあるものだな。');
  gen.think('……ふむ。いまのは、よかった。あしたの授業で使おう。');
  narrate('飴が、鍵が、折り鶴が、一つもまちがわずに、もとの場所へ帰っていく。', { sound: 'clink' });
  narrate('最後に、片眼鏡をふく布が残った。先生はそれを、左の三番目に入れた。', { sound: 'cloth' });
  gen.normal('君は、人のさがしものばかり見ている。自分の灯がくもったら、来たまえ。');
  camera('alone');
  gen.smile('よろしい。これで、軽くはない。', { pose: 'nod', sound: 'bell' });
});

talk(gen, '五分おくれの門', async () => {
  scene('steps_night', { gen: 'left' }, { music: 'commu_otituki' });
  gen.looks('think');
  narrate('夜の石段。門の時計の下で、岩城先生が、長い針に指をかけている。', { sound: 'clink' });
  gen.surprise('灯守君か。……この時計は、毎晩、五分おくれるのだ。古いのでね。');
  narrate('針は、先生の指で、きっちり五分もどった。', { sound: 'knock' });
  gen.normal('門限の鐘は、これに合わせて鳴る。おかげで、この十年、遅刻はない。');

  if (await answer({ '今夜は、倍にしますか': 8, '朝は、どうするんですか': 8 }) === A) {
    gen.serious('それでは、門限とは言えん。規則は、規則だ。');
    gen.think('……七分。黒瀬君が、まだ坂の下にいる。', { sound: 'clink' });
  } else {
    gen.normal('六時に来て、五分進める。だれも見ていないうちにな。');
    gen.shy('……汐見君には、見られた。「先生の朝は、五分早いね」と言われたよ。');
  }

  narrate('坂の下から、足音がかけてくる。鐘は、まだ鳴らない。', { sound: 'step' });
  camera('alone');
  gen.smile('よろしい。間に合ったな。……いや、時計がおくれているのだ。', { pose: 'nod', sound: 'bell' });
});
