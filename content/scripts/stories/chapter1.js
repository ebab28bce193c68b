// かえり灯のともる夜
'use strict';

story('q1_1', '最後の渡し舟', {
  before() {
    scene('pier_night', { sc_kai: 'left' }, { music: 'commu_otituki' });
    narrate('その日の最後の渡し舟は、客をひとりだけ乗せて、島に着いた。', { sound: 'bell' });
    kai.smile('天鏡アカデミアだ。あんたが、新しい灯守（ひもり）さんだね。', { sound: 'wave' });
    kai.normal('忘れものは、ないかね。……あっても、まあ、だれかが持っとるよ。');
    stopMusic();
    narrate('桟橋に足をおろしたとたん、海が、底のほうから光った。', { sound: 'tide' });
    kai.surprise('おや、早いな。グラスタイドだ。舟は沖へ逃がすぞ。');
    silently(() => {
      walk('sc_kai', 'off_left', 0.9);
      music('commu_crisis');
      sound('step');
      enter('nagi', 'off_right');
      walk('nagi', 'left', 0.9);
    });
    nagi.serious('はじめまして。……走れる？');
    nagi.serious('波から立ちあがってるのは、影像。帰り道をまちがえた、だれかの思い出。', { pose: 'point' });
    nagi.normal('たおすんじゃないよ。返してもらうの。あなたは、あの灯まで行って。');
    camera('alone');
    nagi.smile('だいじょうぶ。そこまでの道は、私があけるね。', { pose: 'nod' });
  },
  after() {
    scene('pier_night', { nagi: 'left' }, { music: 'talk_dusk', camera: 'wide' });
    narrate('青銅のランプの火を、大きくした。かえり灯が、桟橋の先まで照らす。', { sound: 'lamp' });
    narrate('影像たちは灯を見あげ、ほっとしたように、雨になって消えた。', { sound: 'shower' });
    camera('medium');
    nagi.smile('ありがとう。私は汐見ナギ。二年生で、あの灯台の子。', { pose: 'nod' });
    nagi.normal('みんな、この灯へ帰ってくるの。今夜から、あなたの……。');
    nagi.looks('surprise', 'stand');
    narrate('ナギが、こちらの頭の上を見て止まった。一。二。三。', { sound: 'drip' });
    camera('alone');
    nagi.laugh('ふふっ、あはは！');
    nagi.smile('ごめん。頭に、海草がのってる。', { pose: 'point' });
    nagi.smile('食堂に、熱いお茶があるよ。……おかえりなさい。はじめてだけど。', { pose: 'offer' });
    narrate('歩きだすと、うしろで、小さな子の笑い声がした。ふり返ると、海しかなかった。', { sound: 'tune' });
  },
});

story('q1_2', '工房、ただいま雨もり中', {
  before() {
    scene('workshop_dusk', { imoto: 'left', nagi: 'right' }, { music: 'commu', air: 'rain' });
    narrate('カード工房の扉を開けると、天井から海が降っていた。', { sound: 'shower' });
    nagi.surprise('アカリ、バケツは？');
    imoto.serious('あとで！　三十七、三十八……そこの人、手かして。あ、両方！', { pose: 'point' });
    narrate('両手に、金だらいがのった。', { sound: 'basin' });
    nagi.normal('この人、新しい灯守さん。');
    imoto.smile('じゃあ、もりさんだ。あたしアカリ！　三十九、四十……あれ？', { pose: 'wave' });
    music('commu_crisis');
    camera('close_left');
    imoto.surprise('三枚足りない。寝てない分、ぜんぶ！');
    camera('two');
    nagi.serious('窓の外。シズクが、坂を流れていく。何か四角いものを持ってるよ。', { pose: 'point' });
    imoto.serious('持ってかないで！　それ、まだ途中なだけ！', { pose: 'angry' });
    silently(() => walk('imoto', 'off_left', 0.7));
    nagi.normal('灯守さん。たらいは、置いていいと思う。');
  },
  after() {
    scene('workshop_night', { imoto: 'left' }, { music: 'commu_otituki' });
    narrate('炉の前に、ぬれたカードが三枚と、ぬれた靴下が六つ並んだ。', { sound: 'drip' });
    imoto.smile('一枚目、よし。二枚目、ちょっとしょっぱいけど、よし。三枚目は……。');
    imoto.looks('sad');
    narrate('絵が消えて、まっ白だ。');
    imoto.think('何を描いてたんだっけ。……小さい子が、笑ってたような。');
    imoto.normal('まあ、潮がそんなに気に入ったなら、いっか。', { pose: 'shrug' });
    narrate('アカリは角をトンッとたたくと、白いまま、こちらへ差し出した。', { sound: 'knock' });
    camera('alone');
    imoto.smile('もりさんの分。何の日にするか、決めといて。', { pose: 'offer' });
    imoto.laugh('急がなくていいよ。いい日は、これからどんどん入荷するから！');
  },
});

story('q1_3', '音はずれの道しるべ', {
  before() {
    scene('pier_dusk', { kanon: 'far_left', toma: 'centre', iori: 'far_right' }, { music: 'commu_serious', air: 'mist' });
    narrate('霧が出た。魔素ひろいの一年生が五人、まだ帰らない。灯も、届かない。', { sound: 'horn' });
    kanon.sad('ハルちゃん、ソウタくん、ミオちゃん……名前は呼んでるのに！');
    narrate('沖から、合唱が聞こえてくる。ため息が出るほど、きれいな声だ。', { sound: 'choir' });
    iori.serious('……人じゃないです。うますぎます。', { pose: 'listen' });
    iori.sad('……足音が五つ、あの歌のほうへ、向きを変えました。');
    iori.think('……歌の中で、ひとりだけ、笑っています。小さな子です。', { pose: 'listen' });
    toma.normal('おまえが灯守だな。鳴海トウマだ。飯は食ったか。よし、灯を頼む。');
    kanon.surprise('トウマ先輩、まさか。');
    camera('two');
    toma.serious('影像がこっちへ来るぞ。胸の灯が白い子は、自分で帰れる。追うな、手をふってやれ！');
    toma.serious('それから全員、耳をふさげ。');
    stopMusic();
    toma.looks('closed', 'cheer');
    narrate('トウマが盾を置き、息を吸う。', { sound: 'gust' });
  },
  after() {
    scene('pier_night', { toma: 'left', kanon: 'right' }, { music: 'talk_day', air: 'haze' });
    toma.looks('laugh', 'cheer');
    narrate('霧の中から、一年生がひとりずつ出てきた。全員、耳をふさいでいる。', { sound: 'song' });
    kanon.smile('……ミオちゃん、ケンくん、ユウちゃん。五人！　おかえりっ！', { pose: 'joy' });
    extra('一年生たち', '先輩、ありがとうございました！　もう、やめてくださって、だいじょうぶです！');
    toma.laugh('遠慮するな！　まだ二番がある！');
    narrate('食堂から、やかんごとお茶が届いた。トウマの分は、はちみつ入りだ。', { sound: 'tea' });
    camera('close_right');
    kanon.shy(whisper('……かっこよかったけど。出演は、だめだからね。'));
    camera('two');
    toma.surprise('ん？　何か言ったか、カノン！　自分の声で、耳が遠くてな！');
    kanon.laugh('おかわりどうぞ、って言ったの！', { pose: 'offer' });
  },
});

story('q1_4', '鏡のない部屋', {
  before() {
    scene('dorm_night', { riku: 'left' }, { music: 'commu_otituki' });
    narrate('寮のいちばん奥。この部屋には、のぞける鏡がない。同室のトウマは、皿洗いだ。');
    riku.normal('灯の油なら、そこの棚だ。持ったら寝ろ。鍵は見ておく。');
    stopMusic();
    riku.looks('surprise', 'stand');
    narrate('扉が、鳴った。', { sound: 'knock' });
    extra('扉の外の声', 'ただいま。');
    narrate('リクの声だった。いまより、少しだけ高い。', { sound: 'drip' });
    music('commu_serious');
    camera('alone');
    riku.looks('sad');
    narrate('部屋の中のリクは、返事をしない。こちらの袖を、つかんでいる。', { sound: 'cloth' });
    riku.serious('こわくはない。……うそだ。少しこわい。');
    riku.closed('二年も、どこをほっつき歩いてた。');
    riku.serious('灯を持ってろ。俺が開ける。……猫が起きる。静かに勝つぞ。');
  },
  after() {
    scene('dorm_night', { riku: 'left' }, { music: 'commu_kanashimi' });
    narrate('廊下の水が引いた。あとに、ぬれた学生証が一枚、残っている。', { sound: 'drip' });
    riku.normal('一年のときのだ。あの冬に、なくした。');
    narrate('写真は、こちらを向いている。リクは裏返しかけて、やめた。', { sound: 'paper' });
    camera('alone');
    riku.think('……子どもみたいな顔だ。');
    riku.sad('こいつが、あの霧の中にいたのか。');
    riku.serious('……あの夜、霧の奥で、小さい子が笑ってた。ナギに、話すか。');
    music('talk_dusk');
    camera('medium');
    say('sc_sumi', '……にゃ。', { sound: 'cat' });
    riku.smile('起こしたか。牛乳をあたためる。灯守、おまえも飲んでいけ。');
    narrate('学生証は、窓べでかわかすことになった。表を上にして。', { sound: 'tea' });
    riku.closed('……おかえり。おそかったな。', { pose: 'stand' });
  },
});

story('q1_5', '三秒おくれの夜明け', {
  before() {
    scene('light_night', { nagi: 'left', iori: 'right' }, { music: 'deep_sea' });
    iori.serious('……来ます。とても、大きいです。三分、あります。', { pose: 'listen' });
    narrate('夜明け前。灯台の下の海が、逆さの学園をのせて、もりあがる。', { sound: 'tide' });
    nagi.serious('サカサクジラ。八つのとき、この窓から見たのと同じ。');
    stopMusic();
    nagi.looks('surprise', 'stand');
    narrate('海の底から、小さな女の子の笑い声がした。島に着いた夜の、あの声だ。', { sound: 'tune' });
    narrate('ナギの肩が、下がる。');
    music('commu_kanashimi');
    camera('close_left');
    nagi.sad('あの子、楽しそう。……取りあげたく、ないな。');
    camera('two');
    iori.sad('……ナギ。あの声、八年ずっと、同じところで笑っています。');
    iori.normal('……そのあとの、おもしろかったこと。ひとつも、知らないんです。');
    nagi.think('海草のことも？');
    iori.smile('……はい。', { pose: 'nod' });
    camera('close_left');
    nagi.serious('それは、教えてあげなくちゃ。灯守さん、灯をお願い。むかえに行くね。', { pose: 'nod' });
  },
  after() {
    scene('light_morning', { nagi: 'left', iori: 'right' }, { air: 'water' });
    stopMusic();
    narrate('鯨は空でほどけて、あたたかい雨になった。', { sound: 'shower' });
    silently(() => air('clear', 1.5));
    narrate('小さな笑い声が、明けていく空いっぱいに、ひびく。', { sound: 'tune' });
    camera('close_left');
    nagi.looks('closed', 'handsJoined');
    narrate('一。二。三。', { sound: 'wave' });
    music('ending');
    nagi.laugh('……ふふっ。あはは！');
    narrate('こだまになって帰ってきた声と、ナギの声が、ぴったりかさなった。');
    nagi.smile('おかえり、でいいのかな。', { pose: 'handsJoined' });
    camera('two');
    iori.think('……三秒は、直りませんでしたね。');
    nagi.smile('うん。あの子が走ってくる時間だから、このままでいいの。', { pose: 'nod' });
    narrate('海が、空を映しはじめる。アカリにもらった白いカードは、この日にしよう。', { sound: 'wave' });
  },
});
