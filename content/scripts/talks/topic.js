// The question of the day (content/texts/topics.xml). The dialog itself sends the answer to the service.
'use strict';

talks.topic = async ({ title }) => {
  Play.begin({ title: 'きょうの質問', note: '放送室より' });
  scene('radio_morning', { sorane: 'left' }, { music: 'commu_choice' });
  sorane.smile('灯守さま。放送室から、きょうの質問です。', { pose: 'nod', sound: 'chime' });
  sorane.normal([`「${title}」`, '正解は、ないそうです。ふしぎな問題ですね。']);

  const { data } = await ask('inputComment', {
    title, dlg_caption: title, dlg_msg1: '16文字まで書けます。', dlg_msg2: '答えは、あいさつとしてフレンドに見えます。',
  });
  if (data?.result) {
    // The player's words must not be taken for markup.
    const comment = data.comment.replace(/[&{}]/g, sign => String.fromCharCode(sign.charCodeAt(0) + 0xfee0));
    sorane.think(`「${comment}」……。`, { sound: 'paper' });
    camera('alone');
    sorane.smile('帳面に、書きとめました。灯守さまのことが、一行ふえました。');
  } else {
    sorane.think('うまく、書きとれませんでした。');
    sorane.smile('ページは、空けておきます。また、聞かせてください。');
  }
  curtain();
};
