// The moments at which a battle lets the page speak. At most of them it stands still until it hears the closing word.
// Fighters are named by position id: 'P1' to 'P5' for the party, 'W2E3' for the third enemy of the second wave.
'use strict';

const Battle = {
  /** The quest with the rows of its cards and magics, as it was at the start of this wave. */
  quest: null,

  /** Seconds until the fight fires the first skill, and from one to the next. Their names keep time with it. */
  firstSkill: 0.15,
  skillPace: 1.4,

  /** The party's skills that have fired in this battle. */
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

/** The skills of all who stand, the party's first. `key` tells a fighter's skill from the same skill of another. */
function skillsOnField(quest, { charas, enemies = [], battleStatus }) {
  const wave = quest.stage.wave.find(({ id }) => id === battleStatus.wave_id);
  const opponents = [...wave?.enemy ?? [], ...quest.vs_deck?.charas ?? []];
  return [...charas, ...enemies].flatMap(pos => {
    const unit = battleStatus.charas[pos];
    const entries = isParty(pos) ? quest.deck.charas : opponents;
    const withCard = entries.filter(entry => (entry.mst_persona_id ?? entry.persona_id) === unit.mst_persona_id);
    // A guest may bring the card of a member, with a skill of another level.
    const skill = (withCard.find(entry => pos === `P${entry.position}`) ?? withCard[0])?.skill;
    return skill && !unit.escaped ? [{ pos, skill, user: unit.shortName, key: `${pos} ${skill.mst_skill_id}` }] : [];
  });
}

/** A skill that lasts through all waves fires only once. */
async function fireSkills(message) {
  Battle.quest = (await ask('getBattleData')).data;
  if (message.first) Battle.firedSkills.clear();
  const uses = skillsOnField(Battle.quest, message).filter(({ skill, key }) => !skill.is_all_wave || !Battle.firedSkills.has(key));
  for (const { pos, key } of uses) if (isParty(pos)) Battle.firedSkills.add(key);
  send('sendAttackResult', { data: { com: 'skill2', skillArray: uses.map(({ pos, skill }) => ({ pos, sid: skill.mst_skill_id })) } });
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

/** Puts a member's figure, without the weapon, on the upper edge of the panel at x. The camera 'full' shows 333 units a metre. */
function standOnPanel(posid, x, mood, gesture) {
  put(posid, { pos: [x / 333, 0.69, 0], rot: [0, 180 + x / 40, 0], sc: [0.5, 0.5, 0.5] });
  send('setCAD', { name: posid });
  face(posid, mood);
  pose(posid, gesture);
}

/** The members' panels and the player's meter count up together; a tap closes them. */
async function showExperience({ state, mvp, result_skip }) {
  Battle.quest ??= (await ask('getBattleData')).data;
  const { player, charas } = await ask('getMaster', { name: ['player', 'charas'] });
  const members = (player.deck.charas ?? []).filter(({ position, is_support, mst_chara_id }) => position <= Battle.panels && !is_support && charas[mst_chara_id]);
  const frame = frames(result_skip ? 0.3 : 1.5);
  setResultStage(Battle.quest.stage);
  members.sort((a, b) => a.position - b.position).forEach(({ position, mst_chara_id }, place) => {
    const idx = position - 1;
    const x = (place - (members.length - 1) / 2) * 270;
    const { chara_exp, dChara_exp = 0 } = charas[mst_chara_id];
    const isMvp = mvp === `P${position}`;
    if (state !== 'win') standOnPanel(`P${position}`, x, 'sad', 'sad');
    else standOnPanel(`P${position}`, x, isMvp ? 'laugh' : 'smile', isMvp ? 'cheer' : residents[mst_chara_id]?.rests ?? 'stand');
    send('setExpPos', { idx, x, y: -94 });
    send('setLevelUpPos', { idx, x: x + 10, y: 2 });
    send('setExpValues', { idx, current: chara_exp, reward: dChara_exp });
    send('dispMVP', { idx, on: isMvp });
    send('dispExp', { idx });
  });
  wait(0.2);
  for (const { position } of members) send('startExpUp', { idx: position - 1, frame });
  send('dispPlayerExp', { frame });
  send('waitExp');
  for (const { position } of members) send('dispExp', { idx: position - 1, on: false });
  wait(0.15);
}

/** What a server adds to the result of a raid or a duel; another server may leave it out. */
const resultOf = async kind => (await ask('getBattleResult')).data?.[kind];
const grouped = number => `${number}`.replace(/\B(?=(\d{3})+$)/g, ',');

async function tellDamage() {
  const boss = await resultOf('boss');
  if (boss?.damage === undefined) return;
  // A beaten boss rises again with its full HP.
  const isBeaten = boss.damage > 0 && boss.raid_hp === boss.raid_hp_max;
  showTitle(`与えたダメージ ${grouped(boss.damage)}`,
    isBeaten ? `撃破　これで${boss.raid_killcount}回目` : `残りHP ${grouped(boss.raid_hp)} / ${grouped(boss.raid_hp_max)}`, 2);
}

async function tellStanding() {
  const duel = await resultOf('pvp');
  if (duel) showTitle(`手合わせの点 +${duel.add_point}`, `合計 ${grouped(duel.point)}点　校内番付 ${duel.rank}位`, 2);
}

/** 8.03 seconds are 803 hundredths. */
const timeText = hundredths => `${hundredths >= 6000 ? `${Math.floor(hundredths / 6000)}分` : ''}${(hundredths % 6000 / 100).toFixed(2)}秒`;

async function tellTime() {
  const clock = await resultOf('clock');
  if (clock) showTitle(`かかった時間 ${timeText(clock.time)}`, clock.time > clock.best ? `いちばん早かったとき ${timeText(clock.best)}` : 'いちばん早い記録です', 2);
}

async function tellKills() {
  const kills = await resultOf('kills');
  if (kills?.count) showTitle(`ふきとったシズク ${kills.count}滴`, kills.count < kills.best ? `いちばん多かったとき ${kills.best}滴` : 'いちばん多い記録です', 2);
}

/** What is won for the first time, or does not fit, is not in hand yet. The lists that follow show what it is. */
async function tellPresents() {
  const rewards = await resultOf('rewards') ?? [];
  if (rewards.some(({ drop_status }) => drop_status === 1)) showTitle('ごほうびが届きました', 'ホームの「プレゼント」で受けとれます', 2);
}

async function endBattle(result) {
  wasBeaten = result.state !== 'win';
  await showExperience(result);
  await tellTime();
  await tellKills();
  await tellPresents();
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
