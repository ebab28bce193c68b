// A talk. The scene names it in `chara` ("nagi_talk_1") and adds present, present_rank, boost_scale, title and bg.
'use strict';

/** Scripts by the name of their talk; each gets that message. */
const talks = {};

mode('communication').phase('changeMode', message => lookUp(talks, message.chara, 'talk')(message));
