// The lessons. A screen tells the step that it has reached; a lesson may name the next one with "ttNextScript", and the last says "ttEnd".
'use strict';

/** Scripts by the number of their step, or by 'script/tag'. */
const lessons = {};

const endLesson = () => send('ttEnd');

mode('tutorial')
  .on('tutorial_step', ({ num }) => (lessons[num] ?? endLesson)(), endLesson)
  .on('tutorial_change', ({ script, tag }) => (lessons[`${script}/${tag}`] ?? endLesson)(), endLesson);
