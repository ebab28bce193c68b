// 空の音のするところ
'use strict';

story('q2_1', 'おはようのない朝', {
  before() {
    scene('steps_morning', { kanon: 'left', nagi: 'right' });
    stopMusic();
    narrate('朝八時。チャイムが鳴って、そのあとに、何も来なかった。', { sound: 'chime' });
    narrate('静かすぎて、石段のみんなが立ち止まる。', { sound: 'gust' });
    nagi.think('いつも、ここで、だれかが何か言ってたよね。');
    kanon.smile('よーし、カノンが代わりにやるね！　みなさーん、おは……。', { pose: 'cheer' });
    camera('close_left');
    kanon.surprise('おは……の次、何だっけ。', { pose: 'think' });
    music('commu_crisis');
    camera('two');
    narrate('石段の下が光っている。朝なのに、潮が引いていない。', { sound: 'tide' });
    nagi.serious('影像が、放送室のほうから降りてくる。灯守さん、朝だけど、灯を。', { pose: 'point' });
    nagi.think('……緑の灯の子がいる。しみをつけてくるから、早めに、ふいてね。');
    kanon.serious('……あいさつも、なしですか。お客さま。');
  },
  after() {
    scene('steps_morning', { kanon: 'left', nagi: 'right' }, { music: 'commu_kanashimi' });
    narrate('潮が引くと、掲示板に、ふるえた字が浮かんできた。', { sound: 'paper' });
    narrate('『声だけ、先に出かけました。ソラネ』');
    kanon.surprise('ソラネちゃん！　そうだよ、ソラネちゃんだよ！');
    camera('close_left');
    kanon.sad('……名前、出てこなかった。カノンなのに。');
    camera('two');
    nagi.normal('いま、出たよ。私より、三秒早かった。');
    narrate('字が、もう一行増えた。『本体は、おります。きょうも、います』', { sound: 'paper' });
    music('commu_otituki');
    nagi.smile('出かけたなら、むかえに行けるね。');
    narrate('掲示板の下に、だれかが、湯気の立つ湯のみを置いていった。', { sound: 'tea' });
  },
});

story('q2_2', '放送室は、いま海の底', {
  before() {
    scene('studio_night', { iori: 'left', imoto: 'right' }, { music: 'deep_sea', air: 'water' });
    narrate('昔の放送室は、大潮で沈んだままだ。硝子の潮の中なら、三分だけ息がもつ。', { sound: 'tide' });
    imoto.surprise('うわあ、真空管！　まだ生きてる！　持って帰っていい？', { pose: 'joy' });
    iori.closed('……しっ。声は、ここを通っていきました。壁が、まだふるえています。', { pose: 'listen' });
    iori.serious('……息は、三分です。帰りは、走ってください。');
    imoto.smile('だいじょうぶ、そんなこともあろうかと！', { pose: 'offer' });
    narrate('アカリは工具箱から、浮き輪を出した。あひるの形をしている。', { sound: 'cloth' });
    iori.think('……ここ、もう、水の底です。');
    narrate('あひるは、まっすぐ天井へ行った。その先で、うろこが一斉に光る。', { sound: 'drip' });
    iori.closed('……帽子がひとつ、うしろにかくれました。前から順に、帰してください。', { pose: 'listen' });
    iori.serious('……来ます。あと、二分五十秒。');
  },
  after() {
    scene('studio_night', { iori: 'left', imoto: 'right' }, { music: 'commu_crisis', air: 'water' });
    narrate('残り、二十秒。アカリが、まだ何かを引っぱっている。', { sound: 'tide' });
    iori.serious('……十五秒です。……アカリさん。十秒です。');
    imoto.serious('あと、ちょっと……！', { pose: 'angry' });
    iori.surprise('……もう、ありません。');
    imoto.laugh('取れた！　走れーっ！', { pose: 'cheer', sound: 'clink' });

    scene('radio_morning', { iori: 'left', imoto: 'right' }, { music: 'commu_kanashimi' });
    narrate('いまの放送室で、毛布にくるまった。あひるは、先に着いていた。', { sound: 'cloth' });
    imoto.think('取れたのは、古い名札。「放送委員」……の先が、けずれてる。');
    iori.looks('closed', 'listen');
    narrate('イオリは名札を、長いあいだ、耳に当てていた。');
    camera('close_left');
    iori.sad('……何も、鳴りません。この先のことも、聞こえません。');
    iori.sad('……わからないって、こわいんですね。');
    camera('two');
    imoto.smile('うん。あたし毎日そうだよ。だから、ふたを開けるんだ。');
    music('commu_otituki');
    narrate('アカリが水筒のふたを開けた。ココアの湯気が、マイクをくもらせる。', { sound: 'tea' });
    iori.smile('……ココアだとは、知りませんでした。', { pose: 'handsJoined' });
  },
});

story('q2_3', '先生のいちばん内側', {
  before() {
    scene('library_night', { riku: 'left', toma: 'right' }, { music: 'commu_serious' });
    narrate('先生のポケットは二十七。生徒なら、だれでも知っている。');
    narrate('名札を見せた夜、岩城先生がいなくなった。机のお茶は、冷めている。');
    narrate('飴、鍵、折り鶴。二十六のポケットの中身が、名前の順に並べてある。', { sound: 'clink' });
    toma.surprise('オレののどぐすりまで置いてあるぞ。どういうことだ、リク！');
    riku.serious('ぬらしたくなかったんだ。……沖へ出た。一人で。');
    camera('close_left');
    riku.think('……二十六だ。いちばん内側だけ、出していない。');
    camera('two');
    narrate('門限の鐘が鳴る。廊下には、もう、靴をはいた生徒がぎっしりいた。', { sound: 'bell' });
    music('commu_crisis');
    riku.normal('門の鍵は、かけ忘れた。いま決めた。');
    riku.serious('沖に、白い灯の傘が立ってる。下で、影像が雨宿りだ。');
    toma.serious('よし！　傘の下の子は、傘をたたんでからだ！　灯守、いちばん明るいのを頼む。むかえに行くぞ！', { pose: 'cheer' });
  },
  after() {
    scene('pier_night', { gen: 'left', imoto: 'right' }, { music: 'commu_kanashimi' });
    gen.looks('closed', 'handOnHeart');
    narrate('いちばん沖の杭のそばで、先生は、胸の、からっぽのポケットをおさえていた。', { sound: 'wave' });
    gen.normal('……全員、門限やぶりだな。私もだが。', { pose: 'stand' });
    gen.serious('三十年前、私のとなりにいた子の名札だ。放送委員だった。');
    camera('close_left');
    gen.sad('毎朝、声は聞いていた。名前だけが、出てこない。');
    camera('two');
    imoto.looks('serious', 'offer');
    narrate('おさえすぎて、ポケットの口がほつれている。アカリがだまって、縫った。', { sound: 'cloth' });
    gen.think('口は、閉じないでくれたまえ。');
    imoto.smile('わかってる。前より、入れやすくしといた。', { pose: 'nod' });
    music('talk_dusk');
    gen.smile('……よろしい。帰ろう。反省文は、私から書く。');
  },
});

story('q2_4', '千人分のおはよう', {
  before() {
    scene('hall_dusk', { kanon: 'left', nagi: 'right' }, { music: 'commu_kanashimi' });
    narrate('講堂に、なつかしい声がもどってきた。客席を、一列ずつ回っている。', { sound: 'chime' });
    extra('ソラネの声', 'モモさま、さようなら。ヨシノさま、さようなら。ナギさま、さようなら。');
    narrate('声はやさしく、名前もまちがえない。呼ばれた子から、うつむいていく。');
    nagi.sad('ソラネが、そう言いたいのなら……。');
    extra('ソラネの声', 'カノンさま。さようなら。');
    stopMusic();
    camera('close_left');
    kanon.serious('ちがう。あの子、さよならの練習なんてしてない。', { pose: 'no' });
    kanon.serious('はじめてのことばは、かならず「で、合っていますか」って聞くの。');
    music('commu_crisis');
    camera('two');
    narrate('幕のかげから、顔のくもった硝子人形が出てきた。', { sound: 'tide' });
    nagi.serious('金色の灯は、照り返すの。最初のひと打ちは、そっとね。');
    kanon.serious('お客さま。その声、うちの出演者のです。お返しください。', { pose: 'point' });
  },
  after() {
    scene('hall_night', { kanon: 'left', gen: 'right' }, { music: 'commu_otituki' });
    narrate('声は窓から、沖へ逃げた。舞台に、古いテープがひとつ残っている。', { sound: 'gust' });
    gen.normal('三十年前の型だ。……かけてみたまえ。');
    stopMusic();
    narrate('雑音のむこうで、だれかが、大きなあくびをした。', { sound: 'switch' });
    extra('録音の声', 'ふあ……。おはようございます、天鏡です。', { sound: 'chime' });
    music('talk_dusk');
    kanon.surprise('おはよう。……おはよう、だ！　「おは」の次！');
    camera('close_right');
    gen.closed('放送中にあくびをするなと、何度も言ったんだがな。');
    camera('two');
    narrate('客席のあちこちで、小さな「おはよう」が始まった。千人分になった。');
    kanon.laugh('夜だけど、いいよね。あしたの分の、練習っ！');
  },
});

story('q2_5', 'ただいまの練習', {
  before() {
    scene('light_night', { nagi: 'far_left', sorane: 'centre', gen: 'far_right' }, { music: 'deep_sea' });
    narrate('夜明け前。サカサクジラが、声をのせて、沖へ帰ろうとしている。', { sound: 'tide' });
    gen.serious('あれは、もとは私の同級生の声だ。持ち主を、さがしに行くのだろう。');
    nagi.sad('ソラネは、どうしたい？');
    camera('two');
    sorane.looks('think');
    narrate('声のないソラネが、帳面に書く。二回消して、三回目を見せた。', { sound: 'paper' });
    sorane.looks('serious', 'offer');
    narrate('『呼ばれたら、返事をしたいです』');
    camera('wide');
    music('commu_serious');
    narrate('岩城先生が名簿を開き、最後の空らんに指を置いた。', { sound: 'paper' });
    gen.normal('あの子の席は、私の胸にある。ならば、この行は空いているな。');
    nagi.serious('共鳴石は、名前を呼ぶと鳴るの。千人で呼べば、沖まで届くよ。');
    gen.normal('天と地が入れかわっても、あわてるな。半分は残る。');
    gen.serious('灯守君、灯を。では、出席をとる。……ソラネ君！', { pose: 'point', sound: 'bell' });
  },
  after() {
    scene('light_morning', { sorane: 'left', nagi: 'right' });
    stopMusic();
    sorane.looks('closed', 'handsJoined');
    narrate('雨がやんだ。島じゅうの共鳴石が、まだ小さく鳴っている。', { sound: 'lamp' });
    camera('close_left');
    sorane.surprise('……はい。', { pose: 'handsJoined' });
    music('ending');
    blush('sorane');
    sorane.shy('……ただいま、で合っていますか。');
    camera('two');
    nagi.laugh('合ってる。おかえり、ソラネ。');
    sorane.smile('では、あらためまして。おはようございます。きょうも、います。', { pose: 'nod', sound: 'chime' });

    scene('pier_morning', { gen: 'left' });
    narrate('ひと月後。テガミが、差出人のない絵はがきをくわえてきた。', { sound: 'gull' });
    gen.looks('surprise', 'stand');
    narrate('知らない港の写真に、眠そうな字で一行。『朝の放送、まだありますか』', { sound: 'paper' });
    camera('alone');
    gen.looks('closed');
    narrate('先生は二度読んで、それを、いちばん内側にしまった。', { sound: 'cloth' });
    gen.smile('よろしい。全員、出席。', { pose: 'nod' });
  },
});
