// Company while the game loads. ソラネ asks for no tap and may be cut off at any word: the load decides how far she gets.
// A battle of the tutorial does not begin before the "end" that answers "loading_end".
'use strict';

mode('loading')
  .on('changeMode', async () => {
    const her = 'loadChar';
    const chat = [
      { str: ['はじめまして、灯守さま。', '学園の声、ソラネと申します。', 'ただいま、お席を用意しております。'], mood: 'smile', does: 'wave', voice: 'sounds/story/sys_sorane_loading' },
      { str: ['渡し舟から、お荷物をおろしています。', '音楽が、いちばん重いそうです。'], mood: 'normal', does: 'talk', voice: '002_c006' },
      { str: ['待っている時間は、', '「ひま」の仲間でしょうか。', 'わたくしは、きらいではありません。'], mood: 'think', does: 'think', voice: '002_c025' },
      { str: ['もう少しです。', '灯は、つけておきます。'], mood: 'smile', does: 'handsJoined', voice: '002_c026' },
    ];
    put(her, 'dispPos');
    openText();
    for (const [idx, { str, mood, does, voice }] of chat.entries()) {
      send('setLoadingText', { idx });
      face(her, mood);
      pose(her, does);
      sound(voice);
      send('text2', { str, nameStr: 'ソラネ' });
      wait(4);
    }
  })
  .phase('loading_end', () => {});
