// The home screen: who stands there, what they do while they wait, and when the guide speaks. Their words are in home_lines.js.
'use strict';

const Home = {
  /** Those on stage, the leader first; and the one whose answer is in the text window. */
  cast: [],
  speaker: null,

  /** By person, the costume that they have on. */
  costumes: {},

  /** Home was left since the start. */
  wasLeft: false,

  /** On an earlier visit she has told that the story has ended. Whoever goes on coming home hears her plain greetings again. */
  hasToldEnd: false,

  /** The costume that she tells of on this visit. Each is news only once. */
  newOutfit: null,

  /** Counts of what has been said, so that nothing comes twice in a row. */
  turns: new Map(),

  /** The next of a list, round and round. */
  turn(name, count) {
    const turn = this.turns.get(name) ?? 0;
    this.turns.set(name, turn + 1);
    return turn % count;
  },

  /** Her window is there at once, before the stage. */
  async welcome() {
    const { next_quest, new_outfits = [] } = (await ask('getMyPageData')).data ?? {};
    nextQuest = next_quest;
    if (nextQuest === null) {
      this.hasToldEnd = await recall('hasToldEnd', 0) === 1;
      remember('hasToldEnd', 1);
    }
    if (!this.isNewcomer() && !this.tellsEnd()) await this.chooseNews(new_outfits);
    guide(this.greeting(), 0);
    await this.open();
  },

  async chooseNews(costumes) {
    for (const costume of costumes) {
      if (!outfits[costume] || await recall(`told_${costume}`, 0) === 1) continue;
      remember(`told_${costume}`, 1);
      this.newOutfit = costume;
      return;
    }
  },

  async open() {
    const { deck } = await player();
    const members = (deck?.charas ?? []).map(member => member.mst_chara_id);
    this.cast = [...new Set([deck?.leader, ...members])].filter(who => members.includes(who)).slice(0, 5);
    stage(`stage_home_${lightNow()}`);
    camera(this.cast.length > 1 ? 'home_deck' : 'home');
    this.cast.forEach((who, i) => enter(who, `home_${i + 1}`, { cospre: true }));
    this.cast.forEach(who => this.rest(who));
    fadeIn();
    await played();
    face('winChar', 'smile');
    pose('winChar', 'handOnHeart');
    this.cast.forEach((who, i) => later(who, 0.4 + 0.5 * i, () => this.act(who, 'smile', residents[who]?.greets ?? 'nod', 2.4)));
    this.hintLater();
    for (const member of deck?.charas ?? []) this.costumes[member.mst_chara_id] = await this.costumeOf(member);
  },

  async costumeOf(member) {
    const worn = member.boosters?.find(({ position }) => position === 'costume') ?? member;
    return (await ask('getPersona', { personaId: worn.mst_persona_id })).data?.mst_costume_id;
  },

  close() {
    forgetLater();
    [this.cast, this.speaker, this.newOutfit] = [[], null, null];
    this.wasLeft = true;
  },

  /** Whoever has not won the first quest is new here. */
  isNewcomer() {
    return nextQuest?.chapter === 1 && nextQuest.number === 1 && !this.wasLeft;
  },

  /** On this visit she tells that the story has ended. Other news waits for the next. */
  tellsEnd() {
    return nextQuest === null && !this.hasToldEnd;
  },

  greeting() {
    const greeting = homeGuide.greetings[lightNow()];
    if (this.tellsEnd()) return [`&link(_menuevent)${greeting[0]}`, ...storyIsTold];
    if (this.newOutfit) return [`&link(_menudeck_cad_edit)${outfits[this.newOutfit].name}が、`, ...homeGuide.outfitHasCome];
    if (!nextQuest) return greeting;
    return this.isNewcomer() ? homeGuide.welcome : [`&link(_menuduty)${greeting[0]}`, ...nameQuest(nextQuest)];
  },

  rest(who) {
    face(who, 'smile');
    pose(who, residents[who]?.rests ?? 'stand');
  },

  /** Face and pose for some seconds. Then they rest again, until they think of something else. */
  act(who, mood, gesture, seconds) {
    face(who, mood);
    pose(who, gesture);
    later(who, seconds, () => {
      this.rest(who);
      later(who, 7 + 8 * Math.random(), () => this.idle(who));
    });
  },

  idle(who) {
    const idles = residents[who]?.idles ?? ['think'];
    const gesture = idles[this.turn(`${who} idles`, idles.length)];
    this.act(who, { think: 'think', listen: 'closed', armsCrossed: 'normal' }[gesture] ?? 'smile', gesture, 4);
  },

  /** The answer takes the guide's place for as long as it takes to read it. */
  answer(who, part) {
    const where = part?.startsWith('COL_Head') ? 'head' : 'body';
    const costume = this.costumes[who], aboutClothes = outfits[costume]?.[where];
    const answers = aboutClothes ?? residents[who]?.[where];
    if (!answers) return;
    const turn = this.turn(`${who} ${where}`, answers.length);
    const [mood, gesture, first, ...rest] = answers[turn];
    const seconds = 2 + 0.12 * [first, ...rest].join('').length;
    this.act(who, mood, gesture, seconds);
    send('text2', { icon: who, str: [`&voice(sounds/home_voice/${aboutClothes ? costume : who}_${where}${turn + 1})${first}`, ...rest] });
    if (!this.speaker) {
      closeGuide(0);
      openText(0.16);
    }
    this.speaker = who;
    later('guide', seconds, () => {
      this.speaker = null;
      closeText(0.12);
      send('dispGuideWin', { frame: frames(0.2) });
      this.hintLater();
    });
  },

  hintLater() {
    later('guide', 18, async () => {
      this.hintLater();
      const friend = this.turn('friend', 3) === 1 && (await ask('getFriendComment')).data;
      send('setGuide', { text: friend ? this.wordOf(friend) : homeGuide.hints[this.turn('hint', homeGuide.hints.length)] });
      pose('winChar', 'nod');
    });
  },

  /** Names and greetings are other people's texts: they may bring no markup along. */
  wordOf({ user_code, nickname, salutation }) {
    const plain = (text, length) => `${text}`.replace(/[&(){}\\\n]/g, '').slice(0, length);
    return [
      `&link(_send_good_${plain(user_code, 20)})${plain(nickname, 12)}さまから、伝言です。`,
      `「${plain(salutation.split('\n')[1], 20)}」`,
      '', // The button for the praise stands here.
    ];
  },
};

// The screen asks again when the player has read the news, which lie over her first words.
guides.mypage = param => {
  guide(param?.act === 'sendGood' ? homeGuide.praised : Home.greeting(), 0);
  if (Home.cast.length > 0) Home.hintLater();
};

// The screen keeps its loading display until the page fades in.
mode('top')
  .on('myMenu', ({ state }) => state ? Home.welcome() : Home.close(), fadeIn)
  .on('touch_chara', ({ cid, part }) => Home.answer(cid, part))
  .on('charadetail', () => {})
  .on('check_login_bonus', () => send('returnLoginBonus', { result: false }));
