// The moments at which a battle lets the page speak. At most of them it stands still until it hears the closing word.
// Fighters are named by position id: 'P1' to 'P5' for the party, 'W2E3' for the third enemy of the second wave.
'use strict';

const Battle = {
  /** The quest with the rows of its cards and magics, as it was at the start of this wave. */
  quest: null,

  /** Seconds until the fight fires the first skill, and from one to the next. Their names keep time with it. */
  firstSkill: 0.15,
  skillPace: 1.4,

  /** The party's skills that have fired in this battle, and the habits that it knows. */
  firedSkills: new Set(),

  /** Places of the deck that get an experience panel; the fifth is the guest's. */
  panels: 4,
};

const isParty = posid => posid.startsWith('P');
const sideOf = posid => isParty(posid) ? 'L' : 'R';

/** A table's text as one line of the banner. */
const oneLine = text => text.replace(/&br;|\n/g, ' ').trim();

function showBanner(posid, name, info, seconds) {
  send('dispSkillName', { side: sideOf(posid), name, info });
  wait(seconds);
  send('undispSkillName', { side: sideOf(posid) });
}

// Skills

/** Tells a fighter's skill from the same skill of another. What enemies of a kind all do for themselves is one skill. */
const skillKey = (pos, { mst_skill_id: id, skill_scope1: scope }) => !isParty(pos) && scope === 'myself' ? id : `${pos} ${id}`;

/**
 * When a skill has its turn, so that none undoes another: who has fallen rises before the others are strengthened, blows come before
 * barriers, a dispel after those but before what weakens the same people, and whoever wakes others is last.
 */
const turnOf = ({ skill_type1: type, skill_scope1: whom = '' }) =>
  ({ revival: 0, damage: 0, dispel: 2, awake: 4 })[type] ?? (whom.includes('enemy') ? 3 : 1);

/** The skills of all who stand, in turn; the party's first where both have theirs. */
function skillsOnField(quest, { charas, enemies = [], battleStatus }) {
  const wave = quest.stage.wave.find(({ id }) => id === battleStatus.wave_id);
  const opponents = [...wave?.enemy ?? [], ...quest.vs_deck?.charas ?? []];
  return [...charas, ...enemies].flatMap(pos => {
    const unit = battleStatus.charas[pos];
    const entries = isParty(pos) ? quest.deck.charas : opponents;
    const withCard = entries.filter(entry => (entry.mst_persona_id ?? entry.persona_id) === unit.mst_persona_id);
    // A guest may bring the card of a member, with a skill of another level.
    const skill = (withCard.find(entry => pos === `P${entry.position}`) ?? withCard[0])?.skill;
    return skill && !unit.escaped ? [{ pos, skill, user: unit.shortName, key: skillKey(pos, skill) }] : [];
  }).sort((a, b) => turnOf(a.skill) - turnOf(b.skill));
}

/** Uses with the same key become one, for all who have it: the player reads it once. */
function inChorus(uses) {
  const parts = new Map();
  for (const use of uses) {
    if (!parts.has(use.key)) parts.set(use.key, { ...use, singers: [] });
    parts.get(use.key).singers.push(use.pos);
  }
  return [...parts.values()];
}

/** A skill that lasts through all waves fires only once. Of the enemies', that are those without effect, which tell of a habit. */
async function fireSkills(message) {
  Battle.quest = (await ask('getBattleData')).data;
  if (message.first) Battle.firedSkills.clear();
  const uses = inChorus(skillsOnField(Battle.quest, message).filter(({ skill, key }) => !skill.is_all_wave || !Battle.firedSkills.has(key)));
  for (const { pos, skill, key } of uses) if (isParty(pos) || !skill.skill_type1) Battle.firedSkills.add(key);
  const skillArray = uses.map(({ pos, skill, singers }) => ({ pos, sid: skill.mst_skill_id, ...(singers.length > 1 && { target1: singers }) }));
  send('sendAttackResult', { data: { com: 'skill2', skillArray } });
  // The fight goes on at "end": the names are shown while it applies the skills.
  send('end');
  if (uses.length > 0) wait(Battle.firstSkill);
  for (const [i, { pos, skill, user }] of uses.entries()) {
    if (i > 0) wait(0.17);
    showBanner(pos, `${user}「${skill.name}」`, oneLine(skill.text), Battle.skillPace - 0.2);
  }
}

// Specials

/** For a special without a cut-in: its name, and a helper's card. */
async function presentSpecial({ posid, magic, assist_state, assist_posid, battleStatus }) {
  Battle.quest ??= (await ask('getBattleData')).data;
  const unit = battleStatus?.charas[posid];
  const helper = assist_state && unit?.assists?.find(assist => assist.position === assist_posid);
  const side = isParty(posid);
  if (helper) {
    send('setBoostCardPos', { trans: { pos: [side ? 250 : -250, -50, 0], sc: [0.8, 0.8, 1] } });
    send('dispAssistCard', { name: helper.mst_persona_id, level: helper.persona_level, wait: false });
    send('dispAssistMessage', { side, on: 1 });
  }
  showBanner(posid, Battle.quest.magics[magic]?.name ?? '必殺技', `${unit?.name ?? ''}の${helper ? '助っ人' : '必殺技'}`, 0.9);
  if (helper) {
    send('dispAssistMessage', { side, on: 3 });
    send('undispBoostCard', { wait: false });
  }
  wait(0.15);
}

/** Whoever is in the target sight, or else the weakest. A second answer, such as "end", would cancel the choice. */
function chooseTarget({ charas, targetsight, battleStatus }) {
  const hp = posid => battleStatus?.charas[posid]?.hp ?? 0;
  send('returnTarget', { target: charas.includes(targetsight) ? targetsight : [...charas].sort((a, b) => hp(a) - hp(b)).slice(0, 1) });
}

// The end

async function offerContinue() {
  const { yes } = await ask('dispContinueUI');
  // A continue takes every skill's effect away.
  Battle.firedSkills.clear();
  wasBeaten = !yes;
  send('sendContinueResult', { data: { yes } });
  send(yes ? 'telopContinuation' : 'telopWithdrawal');
}

/** The battle's place as a stage, which hides the field: there the fighters stand where the panels will lie. */
function setResultStage({ bgid = '' }) {
  const isPlace = bgid.startsWith('area_');
  stage(isPlace ? `bg_${bgid}` : 'plain');
  send('specialBg', { type: 0, on: !isPlace });
  camera('full');
}

/** Where the members' feet are, and their size: on the upper edge of the panels, or on the ground. */
const onPanels = { y: -37, scale: 0.5 };
const onGround = { y: -174, scale: 0.8 };

/** Puts the members' figures, without their weapons, beside each other. The camera 'full' shows 333 units a metre. */
function lineUp(members, { y, scale }) {
  for (const { posid, x, id, isMvp } of members) {
    const [mood, gesture] = wasBeaten ? ['sad', 'sad'] : isMvp ? ['laugh', 'cheer'] : ['smile', residents[id]?.rests ?? 'stand'];
    put(posid, { pos: [x / 333, 0.8 + y / 333, 0], rot: [0, 180 + x / 40, 0], sc: [scale, scale, scale] });
    send('setCAD', { name: posid });
    face(posid, mood);
    pose(posid, gesture);
  }
}

/** Those of a deck who get a place on the result's page, from the left. */
function membersOf(deck, charas, mvp) {
  return (deck.charas ?? [])
    .filter(({ position, is_support, mst_chara_id }) => position <= Battle.panels && !is_support && charas[mst_chara_id])
    .sort((a, b) => a.position - b.position)
    .map(({ position, mst_chara_id: id, shortName: name }, place, { length }) => {
      const { chara_exp: exp, dChara_exp: gain = 0 } = charas[id];
      const posid = `P${position}`;
      return { id, name, posid, idx: position - 1, x: (place - (length - 1) / 2) * 270, exp, gain, isMvp: posid === mvp };
    });
}

/** The members' panels and the player's meter count up together; a tap closes them. */
function countUp(members, frame) {
  for (const { idx, x, name, exp, gain, isMvp } of members) {
    send('setExpPos', { idx, x, y: -94 });
    // Beside the MVP's badge.
    send('setLevelUpPos', { idx, x: x + (isMvp ? 56 : 10), y: 2 });
    send('setExpValues', { idx, name, current: exp, reward: gain });
    send('dispMVP', { idx, on: isMvp });
    send('dispExp', { idx });
  }
  wait(0.2);
  for (const { idx } of members) send('startExpUp', { idx, frame });
  send('dispPlayerExp', { frame });
  send('waitExp');
  for (const { idx } of members) send('dispExp', { idx, on: false });
}

/** Only who was there, and who was the best; a tap closes it. */
function showNames(members) {
  const plate = 'battle_member';
  send('loadAsset', { name: plate });
  for (const { posid, x, name, isMvp } of members) {
    const shown = `${plate}_${posid}`;
    send('dispPropAsset', { name: plate, mark: posid, wait: false });
    send('setAssetPos', { name: shown, x, y: -206 });
    writeAsset(shown, { Name: name });
    playAsset(shown, 'Stand', 1, false);
    if (isMvp) playAsset(shown, 'Best', 2, false);
  }
  // Beside the next mark.
  showLabel('prompt', 'クリックで次へ', [361, -262], { disp: false });
  waitForTap();
  hideLabel('prompt');
  for (const { posid } of members) hideAsset(`${plate}_${posid}`, false);
}

/** Experience and 魔素 are what the meters can count. Most fights bring neither. */
const hasGains = (player, members, rewards) => player.dExp > 0 || members.some(({ gain }) => gain > 0)
  || rewards?.some(({ name, drop_type }) => name === 'gold' && drop_type !== 'point_reward');

/** What a server adds to the result of a raid or a duel; another server may leave it out. */
const resultOf = async kind => (await ask('getBattleResult')).data?.[kind];
const grouped = number => `${number}`.replace(/\B(?=(\d{3})+$)/g, ',');

async function tellDamage() {
  const boss = await resultOf('boss');
  if (boss?.damage === undefined) return;
  // A beaten boss rises again with its full HP.
  const isBeaten = boss.damage > 0 && boss.raid_hp === boss.raid_hp_max;
  const others = boss.pupils_damage > 0 ? `みんなのダメージ ${grouped(boss.pupils_damage)}　` : '';
  showTitle(`与えたダメージ ${grouped(boss.damage)}`,
    isBeaten ? `撃破　これで${boss.raid_killcount}回目` : `${others}残りHP ${grouped(boss.raid_hp)} / ${grouped(boss.raid_hp_max)}`, 2);
}

async function tellStanding() {
  const duel = await resultOf('pvp');
  if (duel) showTitle(`手合わせの点 +${duel.add_point}`, `合計 ${grouped(duel.point)}点　校内番付 ${duel.rank}位`, 2);
}

/** 8.03 seconds are 803 hundredths. */
const timeText = hundredths => `${hundredths >= 6000 ? `${Math.floor(hundredths / 6000)}分` : ''}${(hundredths % 6000 / 100).toFixed(2)}秒`;

/** What follows the result's page: titles with their notes. */
function resultTitles({ clock, kills, rewards, bonus_rewards }) {
  const titles = [];
  if (clock) titles.push([`かかった時間 ${timeText(clock.time)}`, clock.time > clock.best ? `いちばん速かったとき ${timeText(clock.best)}` : 'いちばん速い記録です']);
  if (kills?.count) titles.push([`ふきとったシズク ${kills.count}滴`, kills.count < kills.best ? `いちばん多かったとき ${kills.best}滴` : 'いちばん多い記録です']);
  // What is won for the first time or for all medals, or does not fit, is not in hand yet. The lists that follow show what it is.
  const won = [rewards, ...Object.values(bonus_rewards ?? {})].flat();
  if (won.some(reward => reward?.drop_status === 1)) titles.push(['ごほうびが届きました', 'ホームの「プレゼント」で受け取れます']);
  return titles;
}

async function endBattle({ state, mvp, result_skip }) {
  // Where teams take turns, its deck is the one that fought last: those are the figures that stand ready.
  const { deck, stage } = (await ask('getBattleData')).data;
  const { player, charas } = await ask('getMaster', { name: ['player', 'charas'] });
  const members = membersOf(deck, charas, mvp);
  const reply = (await ask('getBattleResult')).data ?? {};
  const counts = hasGains(player, members, reply.rewards);
  const titles = resultTitles(reply);
  // Who stops a relay half way only takes a rest.
  wasBeaten = state !== 'win' && stage.type !== 'relay';
  setResultStage(stage);
  lineUp(members, counts ? onPanels : onGround);
  if (counts) countUp(members, frames(result_skip ? 0.3 : 1.5));
  else showNames(members);
  // Without the panels they would stand in the air.
  if (counts && titles.length > 0) lineUp(members, onGround);
  for (const [title, note] of titles) showTitle(title, note, 2);
  for (const { posid } of members) send('fadeoutChara', { name: posid, frame: frames(0.14) });
  wait(0.15);
}

const nothing = () => {};

mode('battle')
  .on('battle_skill2', fireSkills, () => send('end'))
  .on('battle_target', chooseTarget, () => send('returnTarget'))
  .phase('battle_special', presentSpecial)
  .phase('battle_before_cutin', nothing, { word: 'beforeCutinEnd' })
  .phase('battle_continue', offerContinue)
  .phase('battle_end', endBattle)
  .phase('battle_relay_stage', ({ data }) => { Battle.quest = data; }, { word: 'relayStageInitEnd' })
  .phase('battle_raid_end', tellDamage)
  .phase('battle_pvp_end', tellStanding)
  .phase('battle', nothing)
  .phase('battle_skill', nothing)
  // Nothing waits for these two, and a late "end" could be taken for the answer to the next event.
  .on('battle_multi_deck', nothing)
  .on('battle_dead', nothing);
