// The day's first greeting. It begins by itself.
'use strict';

mode('login_bonus').phase('changeMode', () => fadeIn());
