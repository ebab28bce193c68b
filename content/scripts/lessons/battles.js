// The two battles of the first play. A battle stops before each wave, at its end and in its results until the lesson has named
// the next script. The enemies never attack, so neither battle can be lost.
'use strict';

const party = ['P1', 'P2', 'P3', 'P4', 'P5'];
const bodyOf = pos => `Unit_${pos}`;

/** Enters a battle: for each wave the number of its enemies and what it teaches, then the words after the last enemy. */
function battleLesson(step, { fighters, waves, farewell }) {
  const members = party.slice(0, fighters);
  const nameOf = index => index < waves.length ? `${step}/wave${index + 1}` : `${step}/results`;
  waves.forEach(({ enemies, teach }, index) => {
    const foes = Array.from({ length: enemies }, (_, place) => `W${index + 1}E${place + 1}`);
    lessons[index === 0 ? step : nameOf(index)] = () => {
      for (const pos of foes) send('ttPauseChara', { pos, pause: true });
      allowOnly(members, []);
      goOnWith(`${nameOf(index)}_fight`);
    };
    lessons[`${nameOf(index)}_fight`] = async () => {
      await teach(chosen => allowOnly(members, chosen));
      standBack();
      send('ttCharaTouchMode', { mode: 'both' });
      allowOnly(members, members);
      // Before the results, whose title takes the place of her window.
      if (index === waves.length - 1) {
        for (const pos of foes) send('ttWaitDead', { pos });
        allowOnly(members, []);
        wait(1.5);
        explain(farewell);
        standBack();
      }
      goOnWith(nameOf(index + 1));
    };
  });
  lessons[nameOf(waves.length)] = () => goOnWith(`${step}/over`);
}

/** Only the chosen fighters take clicks. */
function allowOnly(members, chosen) {
  for (const pos of members) send('ttTouchOk', { pos, touch: chosen.includes(pos) });
}

/** Awaited: fills the gauges of some fighters, points at them, and returns what the player has made of it: mono, serial or special. */
async function practise(allow, fighters, gesture, words) {
  for (const pos of fighters) {
    send('ttSetGauge', { pos, value: 0.99 });
    send('ttWaitGauge', { pos, value: 1 });
  }
  send('ttCharaTouchMode', { mode: gesture });
  pointAt(fighters.map(bodyOf), words);
  allow(fighters);
  send('ttWaitTouch', { mode: 'all' });
  uncover();
  closeGuide(0);
  const { mode } = await ask('ttWaitMultiAction');
  allow([]);
  return mode;
}

async function teachClick(allow) {
  explain(
    ['灯守さま、さっそくですが、演習です。', 'むこうに立っているのが、影像。', 'きょうは、練習につきあってくれます。'],
    ['頭の上のゲージが満ちた方から、動けます。', '合図を出すのが、灯守さまの係です。']);
  await practise(allow, ['P1'], 'tap', ['ナギさまのゲージが、満ちました。', 'ナギさまを、クリックしてください。']);
  explain(['届きました。それが、攻撃です。', '残りの影像も、同じように、どうぞ。']);
}

async function teachChain(allow) {
  const chain = words => practise(allow, ['P1', 'P2'], 'tap', words);
  explain(['次は、チェインです。', '続けてクリックすると、攻撃がつながって、', 'ひとりずつより、強くなります。']);
  // Two tries: a third might find no enemy left.
  const hasChained = await chain(['おふたりを、続けてクリックしてください。', '間をあけずに、とん、とん、です。']) === 'serial'
    || await chain(['おしい。少し、間があきました。', 'もう一度、すばやく、とん、とん。']) === 'serial';
  explain(hasChained
    ? ['つながりました。', '「息が合う」とは、このことでしょうか。', '三人でも、四人でも、つながります。']
    : ['ひとりずつでも、勝てます。', 'チェインは、残りの影像で、', 'ゆっくり、おためしください。']);
}

async function teachFlick(allow) {
  explain(['右下は、必殺技のゲージです。', '攻撃していると、たまります。', 'きょうは、わたくしが満たしておきます。']);
  send('ttSpGauge', { value: 3 });
  await practise(allow, ['P1'], 'flick', ['ナギさまの上でボタンを押したまま、', 'すばやく横へ、はじいてください。', 'フリック、と言うそうです。']);
  explain(['おみごとです。', 'クリック、チェイン、フリック。', '覚えることは、この三つだけです。']);
}

function teachElements() {
  explain(
    ['魔法は武装に、武装は精神に、', '精神は魔法に強いのです。', '光と闇は、おたがいに、よく効きます。'],
    ['これが、最後の波です。', 'わたくしは、だまって見ております。']);
}

battleLesson(100, {
  fighters: 3,
  waves: [{ enemies: 2, teach: teachClick }, { enemies: 3, teach: teachChain }],
  farewell: ['影像は、みんな海へ帰りました。', 'はじめての合図、たしかに記録しました。'],
});

battleLesson(600, {
  fighters: 5,
  waves: [{ enemies: 3, teach: teachFlick }, { enemies: 2, teach: teachElements }],
  farewell: ['演習は、これでおしまいです。', '本番の影像は、待ってはくれません。', 'ゲージが満ちたら、すぐに合図を。'],
});
