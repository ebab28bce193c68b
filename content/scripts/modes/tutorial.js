// The words of the lessons, which stand in lessons/. A screen tells the step that it has reached. Most steps end when the player
// clicks what the lesson points at; the lesson of a single feature ends with "ttEnd".
'use strict';

/** Scripts by the number of their step, or by 'script/tag'. */
const lessons = {};

/** Pages of the guide's window, three lines of 22 characters each. Every page waits for a click. */
function explain(...pages) {
  for (const page of pages) {
    guide(page);
    send('ttClick');
  }
}

/** Only the object of that name takes clicks. With { wait: true } the script goes on after its click. */
function pointAt(name, words, more) {
  guide(words);
  send('ttPoint', { names: [name].flat(), ...more });
}

const uncover = () => send('ttCover', { on: false });

/** Names the script that the screen is to play at its next stop. */
function goOnWith(name) {
  const [script, tag] = name.split('/');
  send('ttNextScript', { script, tag });
}

/** A step on a menu screen. Some of them leave it to their lesson to open the wipe. */
function menuLesson(step, script) {
  lessons[step] = async () => {
    send('ttCover');
    send('fadeinTop', { frame: frames(0.2) });
    await script();
  };
}

function homeLesson(step, script) {
  lessons[step] = async () => {
    send('ttCover');
    await Home.open();
    // Her hints would replace the lesson's words.
    forgetLater();
    script();
  };
}

/** A step in the talk scene, which waits for "end" as it does after every talk. */
function talkLesson(step, opening, script) {
  lessons[step] = async () => {
    Play.begin(opening);
    await script();
    curtain();
    send('end');
  };
}

/** Leaves the screen to the player. */
function standBack() {
  closeGuide(0.15);
  uncover();
}

function endLesson() {
  standBack();
  send('ttEnd');
}

/** For a lesson that is missing or fails: every word that some screen waits for. */
function skipLesson() {
  uncover();
  send('fadeinTop');
  send('ttEnd');
  send('end');
}

mode('tutorial')
  .on('tutorial_step', ({ num }) => (lessons[num] ?? skipLesson)(), skipLesson)
  .on('tutorial_change', ({ script, tag }) => (lessons[`${script}/${tag}`] ?? skipLesson)(), skipLesson);
