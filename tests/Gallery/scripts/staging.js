// People come, walk, turn and fade; the player picks one by touching.
mode('top').on('rehearsal', async () => {
  stage('pier_dusk');
  enter('nagi', 'left');
  openText();
  for (;;) {
    say('nagi', ['……ふふ。ごめんなさい、さっきの冗談、いま分かったの。', 'ねえ、灯籠が水に映ると、帰り道が二つあるみたいでしょう？'], { face: 'smile' });
    camera('two');
    enter('gen', 'off_right');
    walk('gen', 'right', 2);
    turn('nagi', [2, 0, -2]);
    say('gen', 'おう、まだいたのか。潮が満ちるぞ。', { pose: 'talk' });
    camera('close_right');
    say('gen', '……灯籠は、数えるもんじゃない。', { face: 'serious' });
    camera('wide');
    put('nagi', 'far_left');
    put('gen', 'far_right');
    enter('imoto', 'centre', { fade: 2 });
    // The rest of the round depends on the answer, so the script stops here; whoever is picked
    // poses and speaks below.
    const who = await pickPerson('だれと帰る？　さわって選んでね。', 'imoto');
    pose(who, 'joy');
    shade([14, 22, 64, 110], 0.5);
    say(who, '帰ろう。もう、灯がともるころ。', { face: 'laugh' });
    // Repeats the colour from above and changes only the fourth number, from 110 to 0, so the
    // shade goes without shifting its tint.
    shade([14, 22, 64, 0], 0.5);
    camera('full');
    narrate('水面に、三つの影がならんだ。');
    // Nagi is left out: she entered before the loop and must still be there when the next round
    // begins.
    for (const other of ['gen', 'imoto']) {
      vanish(other, 0.6);
      leave(other);
    }
    walk('nagi', 'left', 0.6);
    camera('medium');
    await played();
  }
});
