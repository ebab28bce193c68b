// The question of the day (content/texts/topics.xml). The dialog itself sends the answer to the service.
'use strict';

/** What the one whom the player has picked says to the answer. */
const remarks = {
  nagi: () => nagi.smile('いい答えだね。たぶん、あとで思い出して笑うと思う。'),
  imoto: () => imoto.laugh('もりさんっぽい！　それ、看板にしていい？'),
  riku: () => riku.normal('悪くない。……覚えておく。'),
  toma: () => toma.laugh('いい答えだ！　歌にするか？　……なぜ首をふる！？'),
  iori: () => iori.smile('……その答えは、三分前には、聞こえませんでした。'),
  kanon: () => kanon.laugh('覚えたよっ。名前のとなりに、しまっとくね！'),
  gen: () => gen.smile('よろしい。正解のない問題は、出席した者が満点だ。'),
};

talks.topic = async ({ title }) => {
  Play.begin({ title: 'きょうの質問', note: '放送室より' });
  const remark = remarks[Selection.listener];
  scene('radio_morning', { sorane: 'left', ...remark && { [Selection.listener]: 'right' } }, { music: 'commu_choice' });
  sorane.smile('灯守さま。放送室から、きょうの質問です。', { pose: 'nod', sound: 'chime' });
  sorane.normal([`「${title}」`, '正解は、ないそうです。ふしぎな問題ですね。']);

  const { data } = await ask('inputComment', {
    title, dlg_caption: title, dlg_msg1: '16文字まで書けます。', dlg_msg2: '答えは、あいさつとしてフレンドに見えます。',
  });
  if (data?.result) {
    // The player's words must not be taken for markup.
    const comment = data.comment.replace(/[&{}]/g, sign => String.fromCharCode(sign.charCodeAt(0) + 0xfee0));
    sorane.think(`「${comment}」……。`, { sound: 'paper' });
    if (remark) remark();
    else camera('alone');
    sorane.smile('帳面に、書きとめました。灯守さまのことが、一行ふえました。');
  } else {
    sorane.think('うまく、書きとれませんでした。');
    sorane.smile('ページは、空けておきます。また、聞かせてください。');
  }
  curtain();
};
