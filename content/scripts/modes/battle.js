// The moments at which a battle lets the page speak. It stands still at each of them until it hears the closing word.
'use strict';

for (const com of [
  'battle', 'battle_end', 'battle_raid_end', 'battle_pvp_end', 'battle_continue', 'battle_multi_deck', 'battle_relay_stage',
  'battle_skill', 'battle_skill2', 'battle_target', 'battle_special',
])
  mode('battle').phase(com, () => {});

mode('battle')
  .phase('battle_before_cutin', () => {}, { word: 'beforeCutinEnd' })
  .on('battle_dead', () => {});
