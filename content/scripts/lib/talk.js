// The words of talks and stories, on top of words.js and shows.js: people who speak with a face, scenes, answers and デレ度.
'use strict';

/** What the talk that is being played has to keep in mind. */
const Play = {
  /** `partner` is the actor whose デレ度 the answers raise; stories have none. */
  begin({ title, note, partner, boost = 1, isSpecial = false } = {}) {
    Object.assign(this, { title, note, partner, boost, isSpecial, gained: 0, place: null, poses: {} });
  },
};

// People

/** The pose that goes with a face where a line names none. */
const usualPoses = {
  normal: 'talk', smile: 'stand', laugh: 'joy', sad: 'sad', think: 'think', surprise: 'surprise', shy: 'shy', serious: 'stand', closed: 'stand',
};

/**
 * Somebody on stage. Every face is a word that says a line with it: nagi.smile('お茶、飲む？', { pose: 'offer', sound: 'tea' }).
 * nagi.looks('sad') is the same without a line. `habits` are the poses in which the person differs from the others.
 */
function actor(id, name, habits = {}) {
  function looks(mood, named) {
    face(id, mood);
    // A gesture that nobody asked for is not made twice in a row.
    const next = named ?? habits[mood] ?? usualPoses[mood];
    if (named || next !== Play.poses[id]) pose(id, next);
    Play.poses[id] = next;
  }
  const self = { id, name, looks };
  for (const mood of Object.keys(faces))
    self[mood] = (text, manner = {}) => {
      checkKeys(`${id}.${mood}`, manner, 'pose', 'sound');
      looks(mood, manner.pose);
      say(id, text, { sound: manner.sound });
    };
  return self;
}

const nagi = actor('nagi', '汐見ナギ');
const imoto = actor('imoto', '井本アカリ', { smile: 'talk' });
const sorane = actor('sorane', 'ソラネ', { smile: 'handsJoined', closed: 'handsJoined', laugh: 'handsJoined' });
const riku = actor('riku', '黒瀬リク', { normal: 'armsCrossed', serious: 'armsCrossed', closed: 'armsCrossed', shy: 'armsCrossed', surprise: 'stand' });
const toma = actor('toma', '鳴海トウマ', { serious: 'armsCrossed', shy: 'shrug' });
const iori = actor('iori', '白鷺イオリ', { normal: 'handsJoined', smile: 'handsJoined', laugh: 'handsJoined' });
const kanon = actor('kanon', '音羽カノン', { smile: 'talk' });
const gen = actor('gen', '岩城ゲン', { serious: 'armsCrossed', shy: 'armsCrossed', sad: 'stand' });

const kai = actor('sc_kai', 'カイ爺', { smile: 'talk' });
const yoshino = actor('sc_yoshino', 'ヨシノさん', { smile: 'talk' });

/** An animal sits down on the edge of the text window, or flies: it would be hidden on the ground. The next scene begins without it. */
const perch = (id, side, look = 'normal') => showPortrait(`${id}_${look}`, side);

/** A line of somebody who is in no table: extra('扉の外の声', 'ただいま。'). */
const extra = (name, text, manner) => narrate(text, { ...manner, name });

const whisper = text => `&size(18){${text}}`;
const shout = text => `&size(34){${text}}`;

// Scenes

const airs = {
  clear: [200, 215, 240, 0], haze: [240, 245, 255, 44], mist: [240, 245, 255, 115], fog: [240, 245, 255, 170],
  rain: [60, 100, 200, 60], snow: [222, 232, 250, 56], water: [60, 200, 240, 44], dark: [20, 20, 100, 100],
};

/** The scene assets of what falls in some weathers. They fall in front of a room, too. */
const falls = { rain: 'rainfall', snow: 'snowfall' };

const endFall = () => Object.values(falls).forEach(fall => hideAsset(fall, false));

/** Weather and light, over place and people alike. */
function air(kind, seconds = 0.8) {
  shade(lookUp(airs, kind, 'air'), seconds);
  endFall();
  if (falls[kind]) showAsset(falls[kind], {}, { wait: false });
}

/** A sound that goes round until the screen is left: 'rain'. */
const ambience = name => sound(`sounds/ambient/${name}`);

/**
 * Cuts to a place with these people on their markers, and opens the text window: scene('pier_dusk', { nagi: 'left' }).
 * `how` may name music, camera and air; without, the music goes on and the camera takes everybody in. The first scene shows the title.
 */
function scene(place, people, how = {}) {
  if (!people) throw new Error(`scene('${place}') needs to know who is there: { nagi: 'left' }, or {} for nobody`);
  checkKeys('scene', how, 'music', 'camera', 'air');
  const isFirst = Play.place === null;
  const cast = Object.entries(people);
  if (!isFirst) {
    endFall(); // or it would still snow for a moment in the next place, even in a room
    closeText(0.2);
    fadeOut();
  }
  Object.assign(Play, { place, poses: {} });
  lastLine = undefined;
  send('deleteAllChara');
  send('del2DPAll');
  stage(place);
  camera(how.camera ?? ['medium', 'medium', 'two'][cast.length] ?? 'wide');
  air(how.air ?? 'clear', 0);
  // The title would lie across their faces: they are loaded with the rest, and wait in the wings.
  const hasTitle = isFirst && Play.title;
  for (const [who, marker] of cast) enter(who, hasTitle ? 'off_left' : marker);
  if (how.music) music(how.music);
  if (isFirst && Play.isSpecial) send('fadeinExCommu');
  else fadeIn();
  if (hasTitle) {
    showTitle(Play.title, Play.note);
    for (const [who, marker] of cast) {
      put(who, marker);
      send('fadeinChara', { name: who, frame: frames(0.4) });
    }
    send('fadeCharaWait');
  }
  openText(0.2);
}

/** While somebody comes or goes, or a rain ends, and nobody speaks, the text window would stand empty: silently(() => walk('nagi', 'left')). */
function silently(acts) {
  closeText(0.2);
  acts();
  openText(0.2);
}

/** The end of the last scene. */
function curtain() {
  closeText(0.2);
  fadeOut(0.8);
}

// Answers and デレ度

const [A, B] = [0, 1];

/** Awaited: raises the partner's デレ度 and shows it. The game's service keeps the value, and tells what has come of it. */
async function warm(points) {
  if (points <= 0) return;
  const args = { mst_chara_id: Play.partner.id, points, boost_scale: Play.boost };
  const { data } = await ask('requestServer', { api: '/qn-api/community/warm.api', args, no_errmsg: true });
  if (!(data?.dp > data?.before)) return;
  const gain = data.dp - data.before;
  Play.gained += gain;
  sound(data.dp === 100 ? 'com_deremode' : 'com_nadenade');
  if (Play.boost > 1) send('dispBoostScale');
  showAffection(data.before, gain);
  if (Play.boost > 1) send('undispBoostScale');
  if (data.dp === 100) send('dereOn');
}

/** Awaited: A or B, each answer with what it adds to デレ度: answer({ 'いただきます': 5, 'あとで': 3 }). The line before it stays to be read, with its speaker's name. */
async function answer(pointsByAnswer) {
  const chosen = await choose(Object.keys(pointsByAnswer), lastLine);
  const [words, points] = Object.entries(pointsByAnswer)[chosen];
  // Said aloud while the meter rises, or the window would stand empty.
  lastLine = words;
  send('text2', { str: words, nameStr: '灯守' });
  await warm(points);
  return chosen;
}

/**
 * Awaited: A if the player strokes the partner, B for a flick, each with what it adds to デレ度: touch({ stroked: 3, flicked: 5 }).
 * The line before it stays to be read.
 */
async function touch({ stroked, flicked }) {
  const isStroke = await strokeOrFlick(lastLine, Play.partner.id) === 'nadenade';
  send('text2', { str: lastLine, icon: Play.partner.id });
  await warm(isStroke ? stroked : flicked);
  return isStroke ? A : B;
}
