// The talk scene. It names a talk in `chara` ("nagi_talk_1"), with present, present_data, boost_scale and title; or a quest's scene
// in `story` ("q1_1_a"). Its `bg` is drawn by lot, so every script sets its own place.
'use strict';

/** Scripts by their names; each gets that message. */
const talks = {};
const stories = {};

mode('communication').phase('changeMode', message =>
  (message.story ? lookUp(stories, message.story, 'story') : lookUp(talks, message.chara, 'talk'))(message));

/** Enters somebody's next talk: the first is "nagi_talk_1". The service hears how much デレ度 it has brought. */
function talk(partner, title, script) {
  const number = Object.keys(talks).filter(name => name.startsWith(`${partner.id}_talk_`)).length + 1;
  talks[`${partner.id}_talk_${number}`] = async ({ present, present_data, boost_scale }) => {
    Play.begin({ title, note: partner.name, partner, boost: boost_scale });
    await script();
    if (present) await givePresent(present, present_data);
    curtain();
    send('sendResult', { value: `${Play.gained}` });
  };
}

/** Enters a host's talk of an event, "imoto_event": each time the next of its episodes, and then the points that it has brought. */
function eventTalk(partner, title, place, music, episodes) {
  const name = `${partner.id}_event`;
  talks[name] = async () => {
    const turn = await recall(name, 0);
    remember(name, (turn + 1) % episodes.length);
    Play.begin({ title, note: partner.name, partner });
    scene(place, { [partner.id]: 'left' }, { music });
    await episodes[turn % episodes.length]();
    closeText(0.2);
    send('dispEventResult');
    fadeOut(0.8);
  };
}

/** Enters the scenes before and after a quest's battle: "q1_1_a" and "q1_1_b". */
function story(quest, title, { before, after }) {
  if (!before || !after) throw new Error(`the story of ${quest} needs before() and after()`);
  const play = (script, opening) => async () => {
    Play.begin(opening);
    await script();
    curtain();
  };
  stories[`${quest}_a`] = play(before, { title });
  stories[`${quest}_b`] = play(after);
}
