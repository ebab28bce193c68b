// What ソラネ says once, when a screen is opened for the first time after the first play.
'use strict';

function featureLesson(step, ...pages) {
  menuLesson(step, () => {
    explain(...pages);
    endLesson();
  });
}

// The first draw: the screen tells of its set-up, of the click on the draw button, and of the end of the show.
menuLesson(10100, () => {
  explain(['ここでは、潮から思い出を呼びもどします。', '一回に一枚。お代は、いただきません。']);
  pointAt('TutorialGacha1', ['ためしに、一枚。', '「1回引く」を、クリックしてください。']);
});

lessons[10110] = () => {
  uncover();
  guide(['心の準備ができましたら、', '一枚、引いてみてください。']);
};

featureLesson(10120, ['おかえりなさい、と言っておきました。', '引いたカードは、「編成」で着られます。']);

// The window of these two screens holds lines of 13 characters.
featureLesson(10200,
  ['カードをみがく工房です。', 'まず、強くしたい一枚を。', '次に、素材をえらびます。'],
  ['素材にしたカードと魔素は、', 'なくなります。大事な', '一枚には、ロックをどうぞ。']);

featureLesson(10300,
  ['使わないカードは、', '魔素にかえられます。'],
  ['だれかが着ているカードと、', 'ロックしたカードは、', 'えらべません。']);

featureLesson(10400,
  ['カードの、くわしい記録です。', '攻撃と必殺技、スキルが書いてあります。'],
  ['絵をクリックすると、大きく見られます。', 'わたくしは、すみの小物を見るのが好きです。']);

// The list of events: the screen goes on when the player has changed the tab.
menuLesson(10500, () => {
  explain(
    ['ここには、島の催しが並びます。', '遊びかたは、札の「i」に書いてあります。'],
    ['実技演習と、きょうのひとことも、', 'この一覧にございます。', '毎日、少しずつ、どうぞ。']);
  goOnWith('trainings/tab');
  send('ttEnd');
  pointAt('tab_campaign', ['見出しは、もうひとつあります。', 'クリックしてください。']);
});

lessons['trainings/tab'] = () => {
  explain(['こちらは、全校でとりくむ行事です。', 'どれも、終わりの日はございません。']);
  endLesson();
};

featureLesson(10600,
  ['この方の、くわしい記録です。', '姿は、ドラッグで回せます。'],
  ['CADには、カードをはめられます。', '「CAD領域」の分だけ、HPが増えます。', '「MODEL領域」では、絵の服に着がえます。']);

featureLesson(10700,
  ['章は、どこからでも始められます。', 'ただ、先の影像は、手ごわいようです。'],
  ['ホームの「イベント」には、', '催しと、毎日の演習がございます。', '寄り道も、道のうちです。']);
