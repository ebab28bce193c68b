// What is said on the home screen. A line of the people holds 24 characters, one of the guide 22.
'use strict';

/**
 * For everybody: how they greet and how they rest, the poses that they fall into while they wait, and their answers to a touch as
 * [face, pose, lines]. The voice of the first answer for the head is home_voice/nagi_head1.
 */
const residents = {
  nagi: {
    greets: 'wave', rests: 'handOnHeart', idles: ['handsJoined', 'think', 'listen'],
    head: [['shy', 'shy', '三秒待って。', '……えへへ。'], ['smile', 'think', '髪、潮でぱさぱさなの。', 'ばれた？']],
    body: [['surprise', 'surprise', 'あ、そでにクッキーのかけら。', '見なかったことにして。'], ['smile', 'nod', 'とんとんって、', '日直に起こされたみたい。']],
  },
  imoto: {
    greets: 'cheer', rests: 'handOnHip', idles: ['think', 'point', 'joy'],
    head: [['surprise', 'surprise', 'あっ、ゴーグルずれた！', '……こっちのほうがいいかも。'], ['laugh', 'point', 'そこ、さっき、', 'のりのついた手でさわったとこ！']],
    body: [['serious', 'no', '右のポケットは開けちゃだめ。', 'びりっと来るよ。'], ['laugh', 'offer', '肩たたき？　じゃあ次はもりさんの番。', 'はい、すわって！']],
  },
  sorane: {
    greets: 'offer', rests: 'welcome', idles: ['handsJoined', 'listen', 'think'],
    head: [['shy', 'handsJoined', 'いま、なでられた、と記録しました。'], ['smile', 'offer', '髪の先は透けています。', 'ここから先は、夕焼けです。']],
    body: [['normal', 'nod', 'ノックですか。はい、おります。'], ['smile', 'think', 'そでが、ゆれました。', '風ではなく、あなたでした。']],
  },
  riku: {
    greets: 'nod', rests: 'armsCrossed', idles: ['think', 'shrug', 'listen'],
    head: [['shy', 'armsCrossed', '……猫と同じあつかいか。'], ['serious', 'no', '前髪は上げるな。', '片目で足りてる。']],
    body: [['normal', 'talk', '毛がついてる？', 'スミのだ。払うな。'], ['think', 'shrug', '用があるなら名前で呼べ。', '……ない？　なら、いい。']],
  },
  toma: {
    greets: 'wave', rests: 'handOnHip', idles: ['armsCrossed', 'cheer', 'nod'],
    head: [['surprise', 'surprise', 'おう！　背、ちぢんでないよな？'], ['laugh', 'joy', 'ははは！　大型犬の気分だ！']],
    body: [['laugh', 'cheer', '肩か！　いいぞ、もっと強くたたけ！'], ['smile', 'point', 'この腕の装甲、弁当が入るんだ。', '知ってたか？']],
  },
  iori: {
    greets: 'nod', rests: 'handOnHeart', idles: ['listen', 'handsJoined', 'shy'],
    head: [['shy', 'shy', '……三分前に、わかってました。', '……つもり、でした。'], ['smile', 'offer', '……手、ぬれますよ。', 'はい、ハンカチ。']],
    body: [['normal', 'talk', '……そで、しぼりますか。', 'よく出ます。'], ['think', 'listen', '……呼びましたか。', '呼ばれた気が、しました。']],
  },
  kanon: {
    greets: 'wave', rests: 'welcome', idles: ['joy', 'handsJoined', 'wave'],
    head: [['shy', 'handsJoined', 'セットに四十分！', 'でも、五秒だけいいよ？'], ['laugh', 'joy', '巻き髪、ばねみたいでしょ。', 'びよーん。']],
    body: [['smile', 'nod', 'リボン、曲がってた？', 'ありがと、気がきくね！'], ['laugh', 'offer', '握手？　サイン？　おにぎり？', 'ぜんぶあるよ！']],
  },
  gen: {
    greets: 'nod', rests: 'handOnHeart', idles: ['think', 'armsCrossed', 'listen'],
    head: [['surprise', 'shrug', '私の頭に用があるのは、', '鳥だけだと思っていた。'], ['sad', 'think', '片眼鏡が落ちる。', '今月、三つ目だ。']],
    body: [['smile', 'point', 'そのポケットは、君の予備の鍵だ。'], ['closed', 'armsCrossed', '肩はこっていない。', '……いや、続けたまえ。']],
  },
};

/**
 * The costumes beyond everybody's first: what the guide calls them, and the answers of who wears them. The voice of the first answer for
 * the head is home_voice/cs_nagi_02_head1.
 */
const outfits = {
  cs_nagi_02: {
    name: 'ナギさまの冬のコート',
    head: [['closed', 'listen', 'この耳あてをすると、', '波が小声になるの。'], ['shy', 'shy', '毛糸は、さわりはじめたら負けだよ。', '……私も、朝から負けてる。']],
    body: [['smile', 'offer', 'しまは十二本。', '灯がまわる秒数と、おんなじなの。'], ['surprise', 'surprise', 'あ、マフラーのはし。', '……風が、返しに来たのかと思った。']],
  },
  cs_imoto_02: {
    name: 'アカリさまの、工具つきつなぎ',
    head: [['laugh', 'point', '三つ編みは、巻いちゃったの。', '歯車が食べようとするから！'], ['surprise', 'surprise', 'あっ、水玉ずれた！', '……数は合ってる。よし！']],
    body: [['laugh', 'joy', 'だいじょうぶ、ぜんぶ使うから！', '……たぶん！'], ['serious', 'no', 'そこは、ねじの部屋。', 'ノックしてから開けてね！']],
  },
  cs_sorane_02: {
    name: 'わたくしの制服',
    head: [['smile', 'handsJoined', '肩にかかる髪は、結びました。', '肩が、ありますので。'], ['think', 'think', '「おさげ」と言うそうです。', 'お皿は、どちらでしょうか。']],
    body: [['normal', 'nod', '校則のとおりに、着ております。', '手帳の、十二ページです。'], ['shy', 'handsJoined', 'この服でしたら、わたくしも、', '遅刻ができるでしょうか。']],
  },
  cs_riku_02: {
    name: 'リクさまの、猫つき綿入れ',
    head: [['serious', 'no', '寝ぐせじゃない。', '……寝ていないからな。'], ['shy', 'shrug', 'なでるなら、猫にしろ。', '……俺は、ついででいい。']],
    body: [['serious', 'listen', '起きるな。', '……おまえじゃない。猫に言った。'], ['think', 'talk', '綿入りだ。貸さないぞ。', '……寒いなら、先に言え。']],
  },
  cs_toma_02: {
    name: 'トウマさまの祭りばんてん',
    head: [['laugh', 'joy', 'はちまき、ゆるんだか？', 'よし、もっときつく頼む！'], ['surprise', 'surprise', 'おう！　そこは太鼓じゃないぞ！']],
    body: [['smile', 'point', 'このばち、菜箸にもなるんだ。', '知ってたか？'], ['surprise', 'shrug', '太鼓ならいいと言われた！', '……歌いながらでもか！？']],
  },
  cs_iori_02: {
    name: 'イオリさまの白い雨がっぱ',
    head: [['think', 'think', '……うしろに、何かついてますか。', 'みんな、にこにこして通るので。'], ['smile', 'listen', '……フードの中、雨の音がします。', 'まだ、降っていませんけど。']],
    body: [['smile', 'nod', '……晴れます。', 'きょうは、わたしが係なので。'], ['normal', 'talk', '……このボタン、', 'レモンの味は、しませんでした。']],
  },
  cs_kanon_02: {
    name: 'カノンさまの練習着',
    head: [['shy', 'handsJoined', '結ぶだけ！　四秒！', '……五秒までなら、いいよ？'], ['laugh', 'joy', 'しっぽ、ゆれてる？', '楽しいと、勝手にゆれるの！']],
    body: [['smile', 'nod', '本番は三分。練習は三か月！', 'ないしょだよっ。'], ['laugh', 'offer', '名札、読んでくれた？', 'カノンも、呼ばれたい日があるの！']],
  },
  cs_gen_02: {
    name: '岩城先生の浴衣',
    head: [['closed', 'armsCrossed', '涼しい顔だと、よく言われる。', '暑いのだがね。'], ['think', 'think', '片眼鏡なら、たもとの中だ。', '……いや、かけていたな。']],
    body: [['smile', 'point', 'そのたもとは、君の予備の鍵だ。'], ['normal', 'nod', '浴衣にポケットはない。', 'たもとが、あるだけだな。']],
  },
};

/** The guide's words. A link makes her window a button. */
const homeGuide = {
  welcome: ['&link(_menuduty)ようこそ、灯守さま。ここがホームです。', '「任務」から、今夜の海へ出られます。', '迷ったら、ここへ。わたくしが、おります。'],
  praised: ['「グッジョブ」を、お届けしました。', 'ほめられた人は、背がのびるのでしょうか。', 'こんど、測ってみます。'],

  /** After the outfit's name. */
  outfitHasCome: ['潮から、もどってまいりました。', 'カードを「MODEL領域」へ、どうぞ。'],

  /** For whoever comes back, by the light of the day. */
  greetings: {
    morning: ['おかえりなさいませ。きょうも、います。', '空は、よく晴れております。', '硝子が光って、少しまぶしいくらいです。'],
    dusk: ['おかえりなさいませ。夕方になりました。', '桟橋に、かえり灯がともります。', '食堂から、おだしのにおいがするそうです。'],
    night: ['おかえりなさいませ。潮が満ちてきました。', '夜ふかしは、灯台におまかせください。', '灯は、つけておきます。'],
  },

  hints: [
    ['&link(_menudeck)カードは、着がえられます。', '海へ出る前に「編成」をのぞきませんか。', 'ご案内します。この窓を、どうぞ。'],
    ['&link(_menudeck_card_powerup)工房で、金づちの音がしています。', 'カードを強くしたいときは、どうぞ。', 'アカリさまは、ゆうべも寝ていません。'],
    ['&link(_menucommu)どなたかと、お茶はいかがですか。', '「ひまだから来た」は、', '「うれしい」の仲間でした。'],
    ['ホームの方は、さわるとお返事をします。', '頭と肩とで、お返事がちがいます。', '理由は、ただいま調べております。'],
    ['&link(_menubtltraining)実技演習が、ひらかれています。', '先輩方と先生が、お待ちです。', '毎日少しずつ、で、だいじょうぶです。'],
    ['&link(_menucomtraining)「きょうのひとこと」の時間です。', 'お考えを、聞かせてください。', 'わたくしの帳面にも、書きとめます。'],
    ['&link(_menudepot)カードが、増えてきましたら、', '倉庫で、おあずかりします。', 'しまっても、忘れはいたしません。'],
    ['絵の中で服がちがうカードは、', '着ることができます。', 'ホームの服は「ホーム編成」でどうぞ。'],
    ['&link(_menumenu_cardcollection)図鑑には、島の一日が並んでいます。', 'まだ会っていない日も、のっています。', '予習、と言うそうです。'],
  ],
};
