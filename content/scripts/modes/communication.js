// The talk scene. It names a talk in `chara` ("nagi_talk_1"), with present, present_data, boost_scale and title; or a quest's scene
// in `story` ("q1_1_a"). Its `bg` is drawn by lot, so every script sets its own place.
'use strict';

/** Scripts by their names; each gets that message. */
const talks = {};
const stories = {};

mode('communication').phase('changeMode', message =>
  (message.story ? lookUp(stories, message.story, 'story') : lookUp(talks, message.chara, 'talk'))(message));

/**
 * Awaited: plays the one of a list whose turn it is. They come round and round, also from one day to the next. The turn passes on behind
 * the last line: one that was broken off comes again.
 */
async function takeTurn(name, list, play) {
  const turn = await recall(name, 0) % list.length;
  await play(list[turn]);
  remember(name, (turn + 1) % list.length);
}

/** For each person all talks, in their order. */
const talksOf = {};

/**
 * Enters one more talk of somebody. The game only ever calls "nagi_talk_1": each time the next of them comes. The service hears how
 * much デレ度 it has brought.
 */
function talk(partner, title, script) {
  const name = `${partner.id}_talk_1`;
  const all = talksOf[partner.id] ??= [];
  all.push({ title, script });
  talks[name] = async ({ present, present_data, boost_scale }) => {
    await takeTurn(name, all, next => {
      Play.begin({ title: next.title, note: partner.name, partner, boost: boost_scale });
      return next.script();
    });
    if (present) await givePresent(present, present_data);
    curtain();
    send('sendResult', { value: `${Play.gained}` });
  };
}

/** Enters the talk that somebody has only once, "sorane_special". It begins with a card of its own, and the service knows when it is due. */
function specialTalk(partner, title, script) {
  talks[`${partner.id}_special`] = async ({ boost_scale }) => {
    Play.begin({ title, note: partner.name, partner, boost: boost_scale, isSpecial: true });
    await script();
    curtain();
    send('sendResult', { value: `${Play.gained}` });
  };
}

/** Enters a host's talk of an event, "imoto_event": each time the next of its episodes, and then the points that it has brought. */
function eventTalk(partner, title, place, music, episodes) {
  const name = `${partner.id}_event`;
  talks[name] = async () => {
    await takeTurn(name, episodes, episode => {
      Play.begin({ title, note: partner.name, partner });
      scene(place, { [partner.id]: 'left' }, { music });
      return episode();
    });
    closeText(0.2);
    send('dispEventResult');
    fadeOut(0.8);
  };
}

/** Enters one scene of its own, "t4_1": a talk that an event's points unlock. */
function episode(name, title, script) {
  stories[name] = async () => {
    Play.begin({ title });
    await script();
    curtain();
  };
}

/** Enters the scenes before and after a quest's battle, "q1_1_a" and "q1_1_b", and both to be read again, "q1_1". */
function story(quest, title, { before, after }) {
  if (!before || !after) throw new Error(`the story of ${quest} needs before() and after()`);
  episode(`${quest}_a`, title, before);
  episode(`${quest}_b`, undefined, after);
  // Where a story is read again, its screen has no skip button: between the scenes the reader may stop.
  episode(quest, title, async () => {
    await before();
    narrate('このあと、影像を海へ送って、みんな無事に帰ってきた。');
    if (await choose(['続きを読む', '棚にもどす'], lastLine) === A) await after();
  });
}
