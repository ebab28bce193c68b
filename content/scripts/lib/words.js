// The writers' words. They queue commands, and the game plays those in their order, each when the one before is done: a script
// reads from top to bottom. Only a word that brings an answer is awaited. Times are seconds.
'use strict';

// Any command of the game, by its keyword

function send(command, args) {
  Bridge.queue({ command, ...args });
}

/** Awaited: the command's answer, with `result` and its own keys. */
function ask(command, args) {
  return Modes.ask({ command, ...args });
}

/** The game counts 30 frames a second. Left out, a command takes its own time. */
const frames = seconds => seconds === undefined ? undefined : Math.round(seconds * 30);

/** A place is the name of a marker of the stage, or [x, y, z] facing the viewer, or { pos, rot, sc }. */
const at = place => typeof place === 'string' ? { pos: place } : { trans: Array.isArray(place) ? { pos: place, rot: [0, 180, 0] } : place };

function lookUp(table, name, what) {
  if (!Object.hasOwn(table, name)) throw new Error(`there is no ${what} "${name}", only ${Object.keys(table).join(' ')}`);
  return table[name];
}

/** What a word may be told besides: a misspelt key would be passed over in silence. */
function checkKeys(word, given, ...known) {
  for (const key of Object.keys(given)) if (!known.includes(key)) throw new Error(`${word} has no "${key}", only ${known.join(' ')}`);
}

// Time

const wait = seconds => send('wait', { frame: frames(seconds) });
const waitForTap = () => send('click');

/** Awaited: everything before it has been played. A loop needs it, or another awaited word. */
const played = () => ask('log');

/** Plays a script in some seconds, and holds nobody up meanwhile. It takes the place of one of the same name that is still to come. */
const later = (name, seconds, script) => Modes.playLater(name, seconds, script);
const forgetLater = () => Modes.forgetLater();

// The scene

/** A place at an hour: 'pier_dusk', or 'bg_area_pier_dusk' as the game tells it. 'plain' shows nothing behind the figures. */
const stage = name => send('stage', { file: 'stage_' + name.replace(/^(stage_|bg_area_|bg_)/, '') });

/** The hour of the places that goes with the player's own clock. */
function lightNow() {
  const hour = new Date().getHours();
  return hour >= 5 && hour < 16 ? 'morning' : hour >= 16 && hour < 19 ? 'dusk' : 'night';
}

/** The picture in the bundle of that name, behind a plain stage. */
const background = name => send('bg', { file: name });
const camera = name => send('camera', { name });
const fadeIn = seconds => send('fadein', { frame: frames(seconds) });
const fadeOut = seconds => send('fadeout', { frame: frames(seconds) });

/** Tints the screen: [red, green, blue, alpha], each from 0 to 255. */
const shade = (color, seconds) => send('shade', { color, frame: frames(seconds) });

// People

const faces = { normal: 1001, smile: 1002, laugh: 1003, sad: 1004, think: 1005, surprise: 1006, shy: 1007, serious: 1008, closed: 1009 };

const poses = {
  stand: 1000, talk: 1002, joy: 1004, surprise: 1006, sad: 1008, shy: 1010, think: 1012, wave: 1014, angry: 1016, point: 1018,
  nod: 1020, bow: 1022, no: 1024, offer: 1026, shrug: 1028, armsCrossed: 1030, cheer: 1032, handsJoined: 1034, listen: 1036,
  walk: 1038, handOnHeart: 1040, handOnHip: 1042, welcome: 1044,
};

/** The figures of islanders who have no costume, because they only lend cards. */
const guest = (id, body) => ({ model_id: `CH_${id}01`, anime_talk_ctrl: `ACT_${body}AnimatorController`, anime_shape_ctrl: `Shape${body}AnimatorController` });
const guests = { sc_kai: guest('sc_kai', 'Male'), sc_yoshino: guest('sc_yoshino', 'Female'), sc_momo: guest('sc_momo', 'Female') };

/** Brings somebody on stage. `more` may choose the clothes, { cosType } or { cospre: true }, and let them fade in: { fade: 0.5 }. */
function enter(who, place, { fade, ...more } = {}) {
  more = { ...guests[who], ...more };
  // A figure is seen as soon as it is loaded, so one that shall fade in waits in the wings.
  send('char', { name: who, ...at(fade ? 'off_left' : place), ...more });
  if (!fade) return;
  put(who, place);
  appear(who, fade);
}

const leave = who => send('delchar', { name: who });
const put = (who, place) => send('setpos', { name: who, ...at(place) });

/** Glides; with { wait: false } the script goes on meanwhile. */
const move = (who, place, seconds = 1, more) => send('movepos', { name: who, ...at(place), frame: frames(seconds), ...more });
const turn = (who, place, seconds = 0.3) => send('lookAt', { name: who, ...at(place), frame: frames(seconds) });
const appear = (who, seconds) => send('fadeinChara', { name: who, frame: frames(seconds), wait: true });
const vanish = (who, seconds) => send('fadeoutChara', { name: who, frame: frames(seconds), wait: true });

/** Turns there, goes on foot, and turns the way that the place faces. */
function walk(who, place, seconds = 1.5) {
  turn(who, place, 0.2);
  pose(who, 'walk');
  move(who, place, seconds, { ignore: 2 });
  pose(who, 'stand');
  move(who, place, 0.3);
}

// The one in the guide window is 'winChar'.
const face = (who, mood) => send('c_anime', { name: who, faceShape: lookUp(faces, mood, 'face') });
const pose = (who, name) => send('c_anime', { name: who, param: 'pose', value: lookUp(poses, name, 'pose') });
const blush = (who, on = true) => send('c_anime', { name: who, faceCol: on ? 'head_pink_on' : 'head_pink_off' });

// Portraits: drawn people in the place of figures, by person and face, 'nagi_smile'.

function loadPortrait(name) {
  send('load2DP', { name, size: [0.9, 0.99] });
  send('fadeout2DP', { name, frame: 0, wait: true });
}

/** At 'left', 'centre' or 'right'. */
function showPortrait(name, side, seconds = 0.3) {
  loadPortrait(name);
  send('setPos2DP', { name, pos: `portrait_${side}` });
  send('fadein2DP', { name, frame: frames(seconds), wait: true });
}

function swapPortrait(old, name, seconds = 0.2) {
  loadPortrait(name);
  send('crossFade2DP', { old, new: name, frame: frames(seconds), wait: true });
  send('del2DP', { name: old });
}

function hidePortrait(name, seconds = 0.3) {
  send('fadeout2DP', { name, frame: frames(seconds), wait: true });
  send('del2DP', { name });
}

/** Greys the others; without a name nobody. */
const focusPortrait = (name, seconds = 0.2) => send('forcus2DP', { name, frame: frames(seconds), wait: true });

// Sound

/** A sound of the stories by its name, a file by its path, or one that the screen has at hand: sys_ok, com_ex. */
const sound = (name, volume) => send('se', { name: /\/|^(sys|com)_/.test(name) ? name : `sounds/story/${name}`, volume });
const music = (name, volume) => send('bgm', { name: `sounds/bgm/${name}`, volume });
const stopMusic = () => send('stopBgm');

// Text. One is a string or an array of lines, with &color(red){…}, &size(40){…} and &voice(file) in it.

const openText = seconds => send('dispTextWin', { frame: frames(seconds) });
const closeText = seconds => send('undispTextWin', { frame: frames(seconds) });

/** The eye should not have to cross the whole window: a long plain text becomes two lines, cut at the sentence's end nearest its middle. */
function inTwo(text) {
  if (typeof text !== 'string' || text.length <= 26 || text.length > 52 || /[&\n]/.test(text)) return text;
  const fromMiddle = place => Math.abs(place - text.length / 2);
  const [cut] = [...text.matchAll(/[。！？](?=[^。！？」』）])/g)].map(end => end.index + 1).sort((a, b) => fromMiddle(a) - fromMiddle(b));
  return cut ? [text.slice(0, cut), text.slice(cut).trim()] : text;
}

/** What the text window showed last, whoever said it. */
let lastLine;

/** What anyOf has chosen last, for each of its lists. */
const lastChoices = new Map();

/** One of a list, by chance; never the same twice in a row. */
function anyOf(list) {
  const others = list.length > 1 ? list.filter(entry => entry !== lastChoices.get(list)) : list;
  const choice = others[Math.floor(Math.random() * others.length)];
  lastChoices.set(list, choice);
  return choice;
}

/**
 * A line that waits for the tap: say('nagi', 'お茶、飲む？', { face: 'smile', pose: 'offer', sound: 'tea' }).
 * Face and pose need the speaker on stage; { name: '？？？' } hides who it is.
 */
function say(who, text, manner = {}) {
  if (text === undefined) throw new Error(`a line of ${who ?? 'nobody'} has no text`);
  checkKeys('a line', manner, 'face', 'pose', 'sound', 'name');
  if (manner.face) face(who, manner.face);
  if (manner.pose) pose(who, manner.pose);
  if (manner.sound) sound(manner.sound);
  lastLine = inTwo(text);
  send('text', { str: lastLine, icon: who, nameStr: manner.name });
}

/** A line that nobody speaks. */
const narrate = (text, manner) => say(undefined, text, manner);

/** Awaited: the number of the button that the player taps, from 0. Up to three answers; `question` stays in the text window meanwhile. */
const choose = async (answers, question, who) => (await ask('sel2', { answer: answers, question, icon: who })).select;

/** Awaited: the same with a list of any length. */
const pick = async (answers, question, who) => (await ask('sel', { answer: answers, question, icon: who })).select;

/** Awaited: the one on stage whom the player touches. */
const pickPerson = async (question, who) => (await ask('selChara', { question, icon: who })).select;

/** Awaited: 'nadenade' if the player strokes somebody on stage, 'dekopin' for a flick. The one touched makes that face at once. */
async function strokeOrFlick(question, who, { stroked = 'shy', flicked = 'surprise' } = {}) {
  const making = mood => ({ faceShape: lookUp(faces, mood, 'face') });
  return (await ask('nade_deko', { question, icon: who, nadeAnime: making(stroked), dekoAnime: making(flicked) })).select;
}

/** Fills the guide window and opens it: three lines at most. */
function guide(text, seconds = 0.22) {
  send('setGuide', { text });
  send('dispGuideWin', { frame: frames(seconds) });
}

const closeGuide = seconds => send('undispGuideWin', { frame: frames(seconds) });

// Memory

/** Keeps a text or a whole number from one day to the next. */
const remember = (name, value) => send('setPrefs', { values: { [name]: value } });

/** Awaited: what was remembered, else the fallback, which must be of the same type. */
const recall = async (name, fallback) => (await ask('getPrefs', { values: { [name]: fallback } })).values[name];

/** Awaited: the player's record, with nickname and level. */
const player = async () => (await ask('getPlayerParam')).data;
