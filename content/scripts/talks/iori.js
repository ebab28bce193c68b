'use strict';

talk(iori, '三分前の傘', async () => {
  scene('roof_morning', { iori: 'centre' }, { music: 'commu_date', camera: 'wide' });
  iori.looks('closed', 'handsJoined');
  narrate('よく晴れた雨見台。青空の下で、イオリがひとり、傘を開いている。', { sound: 'gust' });
  iori.normal(whisper('……こんにちは。'));
  narrate('何か言ったようだ。一歩、近づいた。', { sound: 'step' });
  move('iori', 'left', 0.5);
  narrate('イオリが一歩、下がった。');
  iori.shy(whisper('……あの。そこで、だいじょうぶです。'));
  narrate('聞こえない。もう一歩。', { sound: 'step' });
  move('iori', 'far_left', 0.5);
  iori.surprise('……うしろ、手すりでした。あきらめて、少し大きく話します。');
  move('iori', 'left', 0.6);
  camera('medium');
  iori.normal('……降ります。あと、二分半です。', { pose: 'listen' });
  iori.closed('……雨は、来る前に、遠くで息を吸うんです。潮も、同じです。');
  iori.think('……いつも先に聞こえるので、わたし、驚いたことがありません。');
  iori.sad('……アカリさんのびっくり箱も、「わあ」が早すぎる、と言われます。');

  if (await answer({ '驚かせてみせる': 4, '聞こえすぎると、疲れない？': 5 }) === A) {
    narrate('硬貨を一枚にぎって、両手を開いてみせた。消えている。', { sound: 'clink' });
    iori.normal('……右の袖です。さっき、鳴りました。', { pose: 'point' });
    iori.surprise('……あ。順番を、まちがえました。……わあ。');
  } else {
    iori.looks('surprise', 'stand');
    narrate('イオリは少しだまった。傘が、半分だけ回った。', { sound: 'cloth' });
    iori.shy('……はい。少し。……天気のほかのことを聞かれたのは、ひさしぶりです。');
  }

  music('commu_kanashimi');
  camera('alone');
  iori.think('……でも、聞こえるのは、潮と雨だけなんです。');
  iori.sad('……次に笑うのか、帰ってしまうのか。人は、何も鳴らしてくれません。');
  iori.sad('……人のことは、わかりません。……だから、近いと、こわいです。');
  narrate('傘の柄をにぎる手が、かわかない袖の中に、半分かくれた。', { sound: 'cloth' });
  stopMusic();
  iori.closed('……来ます。三、二、一。', { pose: 'listen' });

  camera('medium');
  sound('shower');
  air('rain');
  narrate('きっかり三分。屋根が、上の段から順に鳴りはじめた。');
  iori.smile('……だいじょうぶです。傘、二本あるので。', { pose: 'offer' });
  narrate('二本目を開いた。骨が三本折れていて、しおれた朝顔のようになった。', { sound: 'cloth' });
  iori.sad('……それは、聞こえませんでした。', { sound: 'shower' });

  if (await answer({ '一本に入ろう': 5, '走ろう！': 4 }) === A) {
    music('commu_date');
    iori.shy('……一本だと、近いです。……でも、ぬれるので。……どうぞ。');
    narrate('ふたりとも遠慮したので、傘のまんなかだけが、よくかわいていた。', { sound: 'shower' });
  } else {
    music('commu_date');
    iori.surprise('……えっ。わたし、雨の中を走ったこと、一度も……。');
    narrate('傘を閉じて、ひさしまで走った。イオリは、水たまりをぜんぶふんだ。', { sound: 'shower' });
  }

  iori.think('……次に何を言うのか、やっぱり、聞こえません。');
  iori.smile('……聞こえないと、待つんですね。……待つのは、いやじゃないです。');
  silently(() => air('clear', 1.5));
  iori.closed('……やみました。これで、おしまいです。もう、何も来ません。', { sound: 'drip' });
  camera('wide');
  narrate('イオリのうしろ、風見のむこうに、虹が立っていた。虹には、音がない。', { sound: 'lamp' });
  narrate('だまって、指をさした。');
  turn('iori', [2, 0, -2.4], 0.5);
  iori.looks('normal', 'stand');
  emote('iori', '！');
  iori.surprise(shout('あっ！'));
  narrate('屋根のカモメが、いっせいに飛んだ。ふつうの大きさの声だった。', { sound: 'gull' });
  move('iori', 'left', 0.4);
  camera('alone');
  iori.surprise('……いまの、わたしですか。', { pose: 'handsJoined' });
  blush('iori');
  iori.shy('……びっくり、しました。虹と、……わたしの声に。');
  iori.laugh('……一日に、二回も。ナギに、じまんします。', { pose: 'handsJoined' });
  narrate('帰りの階段で、イオリは一歩ぶんだけ、近くを歩いた。', { sound: 'step' });
});

talk(iori, '傘立てからの電話', async () => {
  scene('roof_dusk', { iori: 'far_left' }, { music: 'commu_date', camera: 'wide' });
  narrate('夕方の雨見台。紙コップがひとつ、置いてある。糸が、傘立てまでのびている。', { sound: 'gust' });
  narrate('耳に当ててみた。', { sound: 'paper' });
  iori.shy('……もしもし。こちら、傘立てです。');
  iori.smile('……糸電話です。遠いのに、近いです。アカリさんに、作ってもらいました。');
  iori.think('……ふしぎです。耳に当てると、潮の音がしません。あなたしか、いません。');

  if (await answer({ 'あしたの天気は？': 8, 'だまって、聞いている': 8 }) === A) {
    iori.normal('……晴れです。……あ。それは、糸がなくても、わかるほうでした。');
    iori.shy('……あなたは、あした、何をしますか。そっちが、聞きたかったんです。');
  } else {
    narrate('何も言わなかった。糸のむこうでも、だれかが、だまっている。', { sound: 'gust' });
    iori.smile('……息の音がします。これも、お話ですね。');
  }

  move('iori', 'left', 0.8);
  narrate('ぴんと張っていた糸が、少し、たるんだ。', { sound: 'step' });
  camera('alone');
  blush('iori');
  iori.shy('……たるむと、聞こえません。……なので、そちらへ行きます。');
});
