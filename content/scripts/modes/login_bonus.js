// The day's first greeting: ナギ hands over what the tide has left, and ソラネ reads the notices. It begins by itself.
'use strict';

const LoginBonus = {
  /** One for each day of the week. */
  greetings: [
    ['おはよう。新しい一週間だね。', '桟橋に、今週の最初のひとつが着いてたの。'],
    ['おはよう。灯台の窓、みがいてきたところ。', '上から、光るものが見えたの。'],
    ['あ、来た。……ううん、待ってないよ。', '三十分くらいしか。'],
    ['おはよう。今週も、まんなかだね。', '潮が引いたから、いっしょに見にいこう。'],
    ['おはよう。けさは、カモメと取りあいになったの。', 'だいじょうぶ。勝ったよ。'],
    ['おはよう。あしたで七日目だね。', '数えてたの。少しだけ、楽しみで。'],
    ['おはよう。七日、ぜんぶ会えたね。', 'きょうのは、いちばん奥にしまっておいたの。'],
  ],

  whenStroked: [
    ['……あったかい。', 'あしたも、早起きできそう。'],
    ['……うん。', '桟橋で待ってた分、ぜんぶ、もどってきた。'],
    ['手、潮のにおいがする。', '……灯守さんも、早起きだったんだ。'],
  ],
  whenFlicked: [
    ['いたっ。……いまの、お礼なの？', 'たぶん笑うと思う。三秒待って。'],
    ['いたっ。……朝の点呼みたい。', 'お返事は、三秒待って。'],
    ['いたっ。……おかげで、目がさめたよ。', '笑うほうは、まだ寝てるの。三秒待って。'],
  ],

  async play() {
    const { login_bonus: bonus = {}, items, cards } = (await ask('getLoginBonusData')).data;
    const notices = (await ask('getInformationData')).data;
    const today = Math.max(0, ((bonus.login_count ?? 0) - 1) % 7);
    const presents = (bonus.current_rewards?.[today]?.rewards ?? []).flatMap(({ name }) => (items[name] ?? cards[name])?.name ?? []);

    stage('pier_morning');
    camera('medium');
    enter('nagi', { pos: [-1.3, 0, 0], rot: [0, 90, 0] });
    fadeIn();
    send('dispLoginBonus');
    wait(1.2);
    walk('nagi', { pos: [-0.54, 0, 0], rot: [0, 166, 0] }, 0.8);
    send('waitLoginBonus');
    openText(0.22);
    say('nagi', this.greetings[today], { face: 'smile', pose: 'wave' });
    this.handOver(presents);
    if (today === 6 && bonus.next_rewards) this.showNextWeek();
    send('undispLoginBonusPanel', { wait: true });
    await this.beThanked();
    if (notices.length > 0) this.read(notices);
    say('nagi', 'いってらっしゃい。帰り道は、私が照らすね。', { face: 'smile', pose: 'wave' });
    closeText(0.14);
    fadeOut();
  },

  handOver(presents) {
    send('text2', { str: '手を出して。', icon: 'nagi' });
    send('dispLoginBonusPanel', { wait: true });
    face('nagi', 'normal');
    pose('nagi', 'offer');
    wait(0.4);
    send('startLoginBonusGetEffect', { wait: true });
    const named = presents.map(name => `&color(#c4700a){${name}}`).join('と');
    say('nagi', [named ? `はい、きょうは${named}。` : 'はい、きょうの分。', '砂は、はらっておいたよ。'], { face: 'smile' });
  },

  showNextWeek() {
    send('undispLoginBonusPanel', { wait: true });
    send('setLoginBonusIcon', { num: 1 });
    send('dispLoginBonusPanel', { wait: true });
    say('nagi', ['あしたからは、これが流れつくみたい。', 'イオリが言ってたから、たぶん当たるよ。'], { pose: 'talk' });
  },

  async beThanked() {
    pose('nagi', 'stand');
    face('nagi', 'normal');
    if (await strokeOrFlick('お礼？　いいのに。……なでる？　それとも、デコピン？', 'nagi') === 'nadenade') {
      blush('nagi');
      pose('nagi', 'shy');
      say('nagi', anyOf(this.whenStroked));
      blush('nagi', false);
    } else {
      pose('nagi', 'surprise');
      say('nagi', anyOf(this.whenFlicked));
      pose('nagi', 'stand');
      say('nagi', '…………ふふっ。', { face: 'laugh' });
    }
  },

  /** A notice may be of any length, and only the text window turns pages. */
  read(notices) {
    pose('nagi', 'listen');
    guide(['おはようございます、灯守さま。', '放送室から、お知らせです。']);
    for (const { title, data } of notices) say('sorane', [`&color(#2f55b8){${title}}`, data]);
    closeGuide(0.14);
  },
};

mode('login_bonus').phase('changeMode', () => LoginBonus.play());
