// 宛先のない冬便り
'use strict';

story('e2_1', '瓶が四十一本', {
  before() {
    scene('pier_morning', { riku: 'left', iori: 'right' }, { music: 'commu_otituki', air: 'snow' });
    riku.looks('think');
    narrate('雪の朝。リクの引いたこよりは、赤かった。裏返してみた。裏も、赤かった。', { sound: 'paper' });
    iori.normal('……こちらも、赤です。しめっていたので、知ってました。');
    riku.serious('先に言え。……で、何の当たりだ。');
    iori.closed('……手紙の、配達です。浜に、流れついたぶんを。', { pose: 'listen' });
    narrate('ころん。ころん。波が引くたびに、瓶が増える。四十一本で、止まった。', { sound: 'clink' });
    perch('sc_tegami', 'centre');
    say('sc_tegami', 'くわっ。（指導は、まかせろ）', { sound: 'gull' });
    riku.looks('closed');
    camera('wide');
    send('movePos2DP', { name: 'sc_tegami_normal', ...at({ pos: [-0.42, 0.74, -0.16] }), frame: frames(0.4) });
    narrate('郵便カモメのテガミが、リクの頭に乗った。');
    iori.smile('……帽子みたいで、あたたかそうです。');
    narrate('波うちぎわで、シズクたちが瓶をころがしはじめた。', { sound: 'tide' });
    riku.serious('おい。人の手紙だ。置け。', { pose: 'point' });
  },
  after() {
    scene('cafe_morning', { riku: 'left', iori: 'right' }, { music: 'commu_otituki' });
    narrate('食堂の長机で、瓶を開ける。やかんの湯気で、封がゆるんでいく。', { sound: 'tea' });
    riku.normal('ヨシノさん。カイ爺。図書室。……スミ宛てが三通。顔が広いな。');
    iori.normal('……四十本には、宛先があります。');
    narrate('一本だけ、封筒の表が白い。', { sound: 'paper' });
    riku.looks('think');
    iori.looks('think');
    narrate('二人とも何も言わず、同時に手をのばして、それをかばんの底へ入れた。');
    riku.normal('捨てるとは言ってない。');
    iori.smile('……はい。いちばん、ぬれない場所です。', { pose: 'nod' });
  },
});

story('e2_2', '配達人は鏡がきらい', {
  before() {
    scene('steps_dusk', { riku: 'left', iori: 'right' }, { music: 'commu_serious', air: 'snow' });
    narrate('残りは、坂の上の九通。石段は凍って、一段ずつが鏡になっている。', { sound: 'gust' });
    riku.closed('……三百段、全部か。');
    iori.sad('……わたしが、行ってきましょうか。');
    camera('close_left');
    riku.serious('くじは二本だった。下は見ない。前を歩け。');
    camera('two');
    iori.looks('serious', 'nod');
    narrate('イオリは、わきの雪を足でよせ、一歩ずつふみかためて進んだ。', { sound: 'step' });
    narrate('白い足あとには、何も映らない。リクは、そこだけを見て歩く。');
    iori.serious('……来ます。氷の中から、左右が逆の人たちが。', { pose: 'listen', sound: 'tide' });
    riku.serious('出てくるなら、話は早い。下を見なくてすむ。');
  },
  after() {
    scene('steps_night', { riku: 'left', iori: 'right' }, { music: 'commu_date', air: 'snow' });
    narrate('四十通目が、郵便受けの底で、ことんと鳴った。', { sound: 'knock' });
    riku.normal('歩幅がせまい。おかげで、一度もふみはずさなかった。');
    iori.closed('……次の角に、焼きいもです。', { pose: 'listen' });
    riku.think('雨と潮しか、聞こえないんじゃなかったのか。');
    blush('iori');
    iori.shy('……これは、においです。');
    narrate('予報は当たった。最後の一本を、リクが二つに割る。湯気が上がる。');
    riku.smile('足あと代だ。大きいほうを取れ。灯守には、俺のを半分やる。', { pose: 'offer' });
  },
});

story('e2_3', '白い封筒', {
  before() {
    scene('light_night', { riku: 'left', iori: 'right' }, { music: 'deep_sea' });
    narrate('雪のやんだ夜。白い封筒は、島でいちばん見つけやすい場所へ持ってきた。', { sound: 'lamp' });
    iori.serious('……来ます。たくさん。でも、足音が、怒っていません。', { pose: 'listen' });
    narrate('らせん階段を、影像たちがのぼってくる。みんな、封筒を見ている。', { sound: 'tide' });
    iori.sad('……あの顔、知っています。郵便受けの前の顔です。');
    riku.think('宛先がないなら、自分のかもしれない、か。');
    narrate('うしろから押されて、先頭のシズクがつぶれかけた。', { sound: 'drip' });
    camera('close_left');
    riku.serious('……列を作れ。順番だ。', { pose: 'point' });
  },
  after() {
    scene('light_night', { riku: 'left', iori: 'right' }, { music: 'talk_dusk' });
    narrate('列ができた。灯の下で封を切る。中は、一行だけだった。', { sound: 'paper' });
    narrate('『読んだ人へ。元気ですか』');
    iori.surprise('……全員宛て、でした。', { pose: 'handsJoined' });
    narrate('影像たちは一人ずつ読んで、うなずいて、雪になった。');
    riku.normal('聞かれたら、答えるものだ。紙を回せ。一人一行。');

    scene('pier_morning', { riku: 'left', iori: 'right' });
    narrate('返事は島を一周して、ぶあつくなって帰ってきた。', { sound: 'gull' });
    riku.think('入らない。トウマの一行が、三枚ある。');
    iori.smile('……瓶、二本あるので。', { pose: 'offer', sound: 'clink' });
    narrate('二本の瓶は、ときどきぶつかって鳴りながら、並んで沖へ出ていった。', { sound: 'wave' });
  },
});

// 冬便りの仕分け

episode('c2_1', '『相談』の箱', () => {
  scene('pier_morning', { iori: 'left', riku: 'right' }, { music: 'commu_otituki' });
  narrate('朝の桟橋。浜に流れついた手紙を、イオリとリクが仕分けている。', { sound: 'wave' });
  narrate('箱は三つ。『島の人』『海の人』『相談』。三つ目だけが、あふれている。', { sound: 'paper' });
  iori.think('……あの。');
  riku.normal('なんだ。');
  iori.closed('……いえ。');
  narrate('『相談』が、また一通増えた。夜明けから、ずっとこうらしい。', { sound: 'paper' });
  riku.closed('気まずくはない。静かで、助かっている。');
  iori.shy('……はい。わたしも、助かっています。……でも。');
  perch('sc_tegami', 'centre');
  say('sc_tegami', 'くわあ。（日が暮れるぞ）', { sound: 'gull' });
  iori.smile('……灯守さん。あいだに、すわってくれませんか。', { pose: 'offer' });
  narrate('あいだに、すわった。三人で、しばらく海を見た。', { sound: 'wave' });
  riku.normal('……それで、この宛名なんだが。');
  narrate('『相談』が、はじめて一通減った。');
});

episode('c2_2', '歌の入った瓶', () => {
  scene('pier_morning', { iori: 'left', riku: 'right' }, { music: 'commu_otituki' });
  narrate('手紙の入っていない瓶が、一本あった。イオリが、耳に当てている。', { sound: 'clink' });
  iori.surprise('……歌が、入っています。', { pose: 'listen' });
  riku.think('影像の歌か。');
  iori.think('……いえ。影像なら、もっと上手です。', { pose: 'no' });
  narrate('リクが栓をぬいた。霧のにおいがして、大声が桟橋じゅうにひびいた。', { sound: 'song' });
  riku.looks('surprise');
  narrate('ひどい歌だった。リクは栓を持ったまま、動かない。');
  iori.sad('……古い、冬の音です。どこへ、届ければいいでしょう。');
  riku.closed('……いい。もう、届いてる。');

  scene('dorm_night', { toma: 'left', riku: 'right' });
  narrate('その夜。寮の机に、瓶が一本、置いてある。', { sound: 'clink' });
  toma.surprise('いい声だな！　だれの歌だ！？', { sound: 'song' });
  riku.closed('……さあな。');
  toma.laugh('気が合いそうだ！　よし、オレも歌うぞ！', { pose: 'cheer', sound: 'song' });
  narrate('歌が、ふたつになった。リクは、のどあめを二つ、机に出した。', { sound: 'paper' });
});

episode('c2_3', 'あしたも来る人へ', async () => {
  scene('pier_morning', { iori: 'left', riku: 'right' }, { music: 'talk_dusk' });
  narrate('『相談』の箱が、からになった。', { sound: 'knock' });
  riku.normal('終わったな。');
  iori.closed('……終わり、ですね。');
  narrate('波が三回よせて、三回かえった。だれも、立たない。', { sound: 'wave' });
  narrate('ころん。からの箱の底で、瓶が一本、ころがった。', { sound: 'clink' });
  iori.surprise('……宛名があります。「あしたも来る人へ」。');
  riku.think('むずかしい宛先だな。相談がいる。');
  narrate('瓶は、少しもぬれていない。リクの指に、インクがついている。');
  if (await choose(['指に、インクが……', '相談は、あしたにしよう'], lastLine) === A) {
    riku.shy('……タコだ。さっき、タコがいた。');
    iori.laugh('……ふふ。字の上手な、タコですね。');
  } else {
    riku.normal('そうだな。急ぐ手紙じゃない。', { pose: 'nod' });
    iori.smile('……はい。では、あした。三人で。');
  }

  scene('pier_morning', { iori: 'left', riku: 'right' });
  narrate('次の朝。箱の瓶は、三本に増えていた。どれも、ぬれていない。', { sound: 'gull' });
  narrate('字は、三つとも、ちがっていた。');
});
