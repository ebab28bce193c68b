// Words for what lies over the stage: scene assets, labels, pictures and cards. Places are [x, y] from the middle of a screen of
// 1136 x 640, y upwards.
'use strict';

// Scene assets: the bundles of content/bundles. Each tells its labels and groups in its first line.

/** Writes into the labels of a shown asset: { Title: '…' }. */
function writeAsset(name, labels) {
  for (const [label, text] of Object.entries(labels)) send('setLabelTextAsset', { name, label, text: `${text}` });
}

/** The script goes on when it has come in; with { wait: false } at once. { place, scale } move it. */
function showAsset(name, labels = {}, { place: [x, y] = [], scale, wait = true } = {}) {
  send('loadAsset', { name });
  send('dispAsset', { name, wait: false });
  writeAsset(name, labels);
  send('setAssetPos', { name, x, y, sx: scale, sy: scale });
  if (wait) send('waitAsset', { name });
}

const playAsset = (name, object, group, wait = true) => send('playGroupAsset', { name, object, no: group, wait });
const hideAsset = (name, wait = true) => send('undispAsset', { name, wait });

/** The name of a talk, for a moment: showTitle('灯台のレンズみがき', '汐見ナギ'). */
function showTitle(title, note = '', seconds = 1.4) {
  showAsset('talk_title', { Title: title, Note: note }, { place: [0, 30] });
  wait(seconds);
  hideAsset('talk_title');
}

/** デレ度 rises from `before` by `gain`, up to 100. It takes a second and a half. */
function showAffection(before, gain) {
  showAsset('affection', { Value: before, Gain: `+${gain}` });
  writeAsset('affection', { Value: Math.min(100, before + gain) });
  playAsset('affection', 'Heart', 2, false);
  playAsset('affection', 'Gain', 2);
  wait(0.7);
  hideAsset('affection');
}

/** Hangs a prop on somebody on stage: at 'face', 'crown', 'chest', 'back', 'gripL' or 'gripR'. */
function attach(who, prop, linker) {
  send('loadAsset', { name: prop });
  send('dispPropAsset', { name: prop, mark: who, wait: false });
  send('linkAsset', { name: who, asset: prop, linker, mark: who });
}

const detach = (who, prop) => send('undispPropAsset', { name: prop, mark: who, wait: false });

/** A sign beside somebody's head, for a moment: '！', '？', '♪', '…'. */
function emote(who, sign, seconds = 0.8) {
  attach(who, 'emote', 'face');
  writeAsset(`emote_${who}`, { Sign: sign });
  wait(seconds);
  detach(who, 'emote');
}

// Labels

/** A text or an array of lines, with markup. { pivot: 'left' } aligns the lines, { disp: false } leaves the plate out. */
const showLabel = (name, text, [x, y], more) => send('dispLabel', { name, text, x, y, ...more });
const hideLabel = name => send('undispLabel', { name });

// Pictures

/** The picture in the bundle of that name, or with a '/' a file of the game. Once it is shown, this moves it. */
function showPicture(name, [x, y], [w, h] = []) {
  if (name.includes('/')) send('loadPicture', { url: name, pid: name });
  else send('loadPictureAsset', { name, pid: name });
  send('dispPicture', { pid: name, x, y, w, h });
}

function hidePicture(name) {
  send('undispPicture', { pid: name });
  send('unloadPicture', { pid: name });
}

// Cards, on screens that have the card kit

/** `more`: { level, mark: 'new', effect: 'boost', scale, wait }, and for several at once a name for each: { cid: 'second' }. */
function showCard(card, [x, y] = [0, 0], { cid, scale = 1, ...more } = {}) {
  if (cid) send('createCardVer2S', { cid });
  send('setCardPosVer2', { cid, trans: { pos: [x, y, 0], sc: [scale, scale, 1] } });
  send('dispCardVer2', { cid, name: card, ...more });
}

function hideCard(cid) {
  send('undispCardVer2', { cid });
  if (cid) send('destroyCardVer2S', { cid });
}
