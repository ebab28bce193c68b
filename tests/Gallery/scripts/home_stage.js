// The home screen's stage: one alone, then a whole deck.
mode('top').on('rehearsal', async () => {
  stage('home_morning');
  for (;;) {
    enter('sorane', 'home_1');
    camera('home');
    waitForTap();
    camera('home_deck');
    ['toma', 'imoto', 'riku', 'kanon'].forEach((who, i) => enter(who, `home_${i + 2}`));
    waitForTap();
    send('deleteAllChara');
    await played();
  }
});
