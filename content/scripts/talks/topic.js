// The question of the day (content/texts/topics.xml). The dialog itself sends the answer to the service.
'use strict';

/** What the one whom the player has picked says to the answer. It has to go with any. */
const remarks = {
  nagi: [
    () => nagi.smile('いい答えだね。たぶん、あとで思い出して笑うと思う。'),
    () => nagi.smile('灯台の日誌に、書いておいていい？　お天気の、となりに。'),
    () => nagi.laugh('……ふふっ。ごめん。聞いたときの分、いま来た。'),
  ],
  imoto: [
    () => imoto.laugh('もりさんっぽい！　それ、看板にしていい？'),
    () => imoto.surprise('それだ！　なんか、ひらめいた！　ぜんぜん別のやつだけど！'),
    () => imoto.smile('いいね、いいね！　忘れないように、手に書いとく！'),
  ],
  riku: [
    () => riku.normal('悪くない。……覚えておく。'),
    () => riku.think('俺なら、三日はだまる。……よく、すぐ言えるな。'),
    () => riku.smile('スミに聞かせてやる。あいつは、口がかたい。'),
  ],
  toma: [
    () => toma.laugh('いい答えだ！　歌にするか？　……なぜ首をふる！？'),
    () => toma.smile('わかる！　半分しかわからんが、わかるぞ！'),
    () => toma.laugh('よし、その答えに、飯を一杯つけよう！　オレの分もだ！'),
  ],
  iori: [
    () => iori.smile('……その答えは、三分前には、聞こえませんでした。'),
    () => iori.think('……わたしなら、何と言うか。三日ほど、考えさせてください。'),
    () => iori.smile('……いまの、雨の日に思い出します。たぶん、あしたです。'),
  ],
  kanon: [
    () => kanon.laugh('覚えたよっ。名前のとなりに、しまっとくね！'),
    () => kanon.smile('次の公演で、しゃべっていい？　だれのかは、ないしょにするから！'),
    () => kanon.surprise('先に聞いとけばよかった！　カノンも、それにしたくなっちゃった！'),
  ],
  gen: [
    () => gen.smile('よろしい。正解のない問題は、出席した者が満点だ。'),
    () => gen.think('余白が残っているな。そこが、いちばんいい。'),
    () => gen.normal('なるほど。私の答えは、まだ採点中だ。三十年ほど。'),
  ],
};

/** Awaited: the player's words, or nothing if they leave the page empty. After a slip they may write again. */
async function writeComment(title) {
  do {
    const { data } = await ask('inputComment', {
      title, dlg_caption: title, dlg_msg1: '16文字まで書けます。', dlg_msg2: '答えは、そのまま、あなたのあいさつになります。',
    });
    if (data?.result) return data.comment;
    sorane.think('うまく、書きとれませんでした。もう一度、お願いできますか。');
  } while (await choose(['書きなおす', 'またにする'], lastLine) === A);
}

talks.topic = async ({ title }) => {
  Play.begin({ title: 'きょうのひとこと', note: '放送室より' });
  const remark = remarks[Selection.listener];
  scene('radio_morning', { sorane: 'left', ...remark && { [Selection.listener]: 'right' } }, { music: 'commu_choice' });
  sorane.smile('灯守さま。放送室から、「きょうのひとこと」です。', { pose: 'nod', sound: 'chime' });
  sorane.normal([`「${title}」`, '正解は、ないそうです。ふしぎな問題ですね。']);

  const written = await writeComment(title);
  if (written) {
    // The player's words must not be taken for markup.
    const comment = written.replace(/[&{}]/g, sign => String.fromCharCode(sign.charCodeAt(0) + 0xfee0));
    sorane.think(`「${comment}」……。`, { sound: 'paper' });
    if (remark) anyOf(remark)();
    else camera('alone');
    sorane.smile('帳面に、書きとめました。灯守さまのことが、一行増えました。');
  } else {
    sorane.smile('ページは、空けておきます。また、聞かせてください。');
  }
  curtain();
};
