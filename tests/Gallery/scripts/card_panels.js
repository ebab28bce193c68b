// The screen's own card panel and two further ones, over and over. A tap goes on.
mode('top').on('rehearsal', async () => {
  for (;;) {
    showCard('ps_nagi03', [0, 0], { level: 40, spd_exp: 99999, mark: 'new', effect: 'boost' });
    showCard('ps_toma01', [-372, 0], { cid: 'left', scale: 0.85, level: 7, mark: 'sale' });
    showCard('sp_kai01', [372, 0], { cid: 'right', scale: 0.85, mark: 'composite', effect: 'assist' });
    waitForTap();
    ['left', 'right', undefined].forEach(hideCard);
    await played();
  }
});
