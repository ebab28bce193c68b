// The lessons. A screen tells the step that it has reached; a lesson may name the next one with "ttNextScript", and the last says "ttEnd".
'use strict';

/** Scripts by the number of their step, or by 'script/tag'. */
const lessons = {};

/** For a lesson that is missing or fails. Screens leave it to their lesson to uncover them. */
function skipLesson() {
  send('fadeinTop');
  send('ttEnd');
}

// These steps play in the talk scene, which waits for "end" as it does after every talk.
for (const step of [110, 610, 810])
  lessons[step] = () => {
    skipLesson();
    send('end');
  };

mode('tutorial')
  .on('tutorial_step', ({ num }) => (lessons[num] ?? skipLesson)(), skipLesson)
  .on('tutorial_change', ({ script, tag }) => (lessons[`${script}/${tag}`] ?? skipLesson)(), skipLesson);
