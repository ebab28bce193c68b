// Choosing whom to talk to, to train with, to ask for a comment, or to meet at an event.
'use strict';

for (const com of ['commu_select', 'training_select', 'comment_select', 'commuevent_select'])
  mode('top').phase(com, async () => {
    fadeIn();
    await pickPerson();
  });
