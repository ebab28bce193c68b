// The home screen. It keeps its loading display until the page fades in.
'use strict';

mode('top')
  .on('myMenu', ({ state }) => {
    if (state) fadeIn();
  }, fadeIn)
  .on('touch_chara', () => {})
  .on('charadetail', () => {})
  .on('check_login_bonus', () => send('returnLoginBonus', { result: false }));
