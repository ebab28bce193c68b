// Choosing whom to talk to, to train with, to ask for a comment, or to meet at an event. The screen brings the list and its own
// panels and buttons; after the "end" it offers what can be done with the one who was chosen, on the right.
'use strict';

const Selection = {
  /** By their number: the markers that they stand on, and where their panels lie below them. The camera shows 608 units a metre. */
  rows: [
    [['centre', 0]],
    [['left', -243], ['right', 243]],
    [['left_of_three', -316], ['centre', 0], ['right_of_three', 316]],
  ],
  panelHeight: -196,

  /** How they wait to be chosen. Panels cover them up to the waist: only hands above it show. */
  waiting: {
    nagi: ['smile', 'handOnHeart'], imoto: ['laugh', 'joy'], sorane: ['normal', 'handsJoined'], riku: ['normal', 'armsCrossed'],
    toma: ['laugh', 'handOnHip'], iori: ['shy', 'shy'], kanon: ['smile', 'welcome'], gen: ['think', 'think'],
  },

  /** Who was picked to hear the answer to the question of the day. */
  listener: null,

  /** `lights` is the picture that drifts over the place. Returns the place's name. */
  setScene(area, lights) {
    const place = `bg_${area || 'area_steps'}_${lightNow()}`;
    if (lights) background(lights);
    stage(place);
    camera('medium');
    return place;
  },

  /**
   * Shows up to three, in the order of the screen's list; a null keeps a place free. Returns those who are there. The last argument may
   * name the `lights` that drift over the place, and a `row` in place of the usual one.
   */
  lineUp(area, people, { lights, row = this.rows[Math.min(people.length, 3) - 1] ?? [] } = {}) {
    const place = this.setScene(area, lights);
    row.forEach(([marker, x], num) => {
      send('setCommuSelInfoPos', { num, x, y: this.panelHeight });
      if (!people[num]) return;
      enter(people[num], marker);
      const [mood, gesture] = this.waiting[people[num]] ?? ['smile', 'stand'];
      face(people[num], mood);
      pose(people[num], gesture);
    });
    send('dispCommuSelInfo');
    fadeIn();
    // The stage has brought its own scenery, but it is the background's name that the screen hands on to the talk.
    if (!lights) background(place);
    return people.slice(0, 3).filter(who => who);
  },

  /** Awaited: until one of them is picked whom `mayGo` lets pass. The others leave, and the chosen one makes room for the buttons. */
  async pick(people, mayGo = () => true) {
    let chosen;
    do chosen = await pickPerson();
    while (!people.includes(chosen) || !await mayGo(chosen));

    send('im_notify', { value: { select: chosen } });
    send('undispCommuSelInfo');
    sound('sys_ok');
    face(chosen, 'smile');
    pose(chosen, 'wave');
    const others = people.filter(who => who !== chosen);
    for (const who of others) send('fadeoutChara', { name: who, frame: frames(0.2) });
    wait(0.2);
    others.forEach(leave);
    move(chosen, 'left', 0.3);
    return chosen;
  },
};

/** The screen is covered until the page fades in. */
const selection = (com, script) => mode('top').phase(com, script, { rescue: fadeIn });

selection('commu_select', async () => {
  const { data: list } = await ask('getCommuSelData');
  await Selection.pick(Selection.lineUp(list.mst_community_area_id, list.communities), async cid => {
    if (!list.nomination || list.call_item_type !== 'cp') return true;
    const { charas } = await ask('getMaster', { name: 'charas' });
    if ((await player()).cp >= list.call_require_count + (charas[cid]?.require_cp ?? 0)) return true;
    await ask('nominationErrDialog', { cid });
    return false;
  });
});

selection('training_select', async () => {
  const { trainers } = (await ask('getTrainingSelData')).data;
  await Selection.pick(Selection.lineUp('area_hall', trainers.map(trainer => trainer.mst_chara_id)), async cid => {
    const cost = trainers.find(trainer => trainer.mst_chara_id === cid).require_bp ?? 0;
    if ((await player()).bp >= cost) return true;
    await ask('runBPRecoverSeq', { cid });
    return false;
  });
});

// The question of the day comes without people: three of the cast listen, other ones every day.
selection('comment_select', async () => {
  const { topic } = (await ask('getCommentSelData')).data;
  const cast = Object.keys((await ask('getMaster', { name: 'charas' })).charas).filter(who => who !== 'sorane');
  const first = new Date().getDate() * 3;
  const people = Selection.lineUp(topic.mst_community_area_id, cast.slice(0, 3).map((_, i) => cast[(first + i) % cast.length]));
  guide(['きょうのひとことです。', `「${topic.title}」`, 'だれに話してみますか。']);
  Selection.listener = await Selection.pick(people);
  closeGuide(0.15);
});

// An event has two hosts at most, and only those whom the player has met will come. 'point' is the way back from one of its talks.
selection('commuevent_select', async ({ start }) => {
  const { data: list } = await ask('getCommuEventSelData');
  const hosts = list.communities.map(host => host.exist ? host.mst_chara_id : null);
  const people = Selection.lineUp(list.mst_community_area_id, hosts, { lights: 'event_lights' });
  if (start === 'point') {
    if ((await player()).dEventPoint > 0) {
      send('eventpointUp');
      wait(0.7);
    }
    send('dispEventRewards');
  }
  send('dispChanceTime');
  send('dispChanceTimeCounter');
  await Selection.pick(people);
});
