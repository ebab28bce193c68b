'use strict';

talk(riku, '窓ぎわの席', async () => {
  scene('cafe_night', { riku: 'left' }, { music: 'commu_otituki', camera: 'wide' });
  ambience('rain');
  riku.looks('closed');
  narrate('雨の夜の食堂。最後の客が一人、大きな窓に背を向けている。');
  narrate('夜の窓は、鏡になる。リクの盆の上では、スプーンまで裏返しだ。', { sound: 'clink' });
  camera('medium');
  riku.normal('灯守か。閉店まぎわだ。食うなら早くしろ。');
  narrate('リクはスープを、のぞく前にかきまぜた。止まりかけると、またまぜる。', { sound: 'clink' });
  riku.serious('猫舌だ。……いや。止まると、映る。');
  narrate('むこうの小窓も暗い。向かいの席にすわると、ちょうど背中でかくれた。', { sound: 'step' });
  riku.looks('surprise', 'stand');
  narrate('リクが、今夜はじめて顔を上げた。');
  camera('alone');
  riku.shy('……助かる。');

  if (await answer({ 'わけは聞かない': 5, '鏡、こわい？': 3 }) === A) {
    narrate('だまって、お茶をついだ。湯気が、ふたりのあいだをのぼっていく。', { sound: 'tea' });
    riku.think('……聞かれないと、落ちつかないな。');
    riku.normal('一つだけ話す。食いながら聞け。');
  } else {
    riku.serious('こわい。悪いか。');
    riku.think('……悪いとは言ってない顔だな。なら、ついでだ。聞いていけ。', { sound: 'tea' });
  }

  music('commu_serious');
  camera('medium');
  riku.serious('一年の冬だ。霧の夜に、沖で岸がわからなくなった。');
  riku.serious('足もとの水に、俺が映ってた。そいつだけ、道を知ってた。', { sound: 'tide' });
  camera('alone');
  riku.sad('先に帰っていった。ふり向きもしないで。');
  riku.closed('だから、のぞけない。映るのは、まだいい。');
  riku.sad('だれも映らなかったら、と思う。');
  riku.normal('岸には、もどれた。ひどい音が聞こえたからな。何の音かは、忘れた。');
  narrate('スープの湯気が、細くなっていた。');

  stopMusic();
  camera('wide');
  say('sc_sumi', '……にゃ。', { sound: 'cat' });
  perch('sc_sumi', 'right');
  narrate('ひざから黒いものが降りて、大窓の下にすわった。すきまから雨が入る席だ。');
  camera('medium');
  riku.serious('スミ。もどれ。そこはぬれる。', { pose: 'point' });
  riku.think('……煮干しをやる。二本だ。……三本。');
  emote('riku', '…');
  narrate('スミは動かない。背中の毛が、少しずつ光ってくる。', { sound: 'drip' });
  riku.sad('かぜをひく。あいつ、薬を飲まないんだ。……七歩か。');

  if (await answer({ 'いっしょに行く': 5, '目を閉じて。案内する': 4 }) === A) {
    riku.serious('横を歩け。前でも、うしろでもなく。', { pose: 'nod' });
  } else {
    riku.closed('……袖を借りる。いすの脚は、先に言え。', { pose: 'offer', sound: 'cloth' });
  }

  sound('step');
  silently(() => walk('riku', 'centre', 1.4));
  riku.looks('closed', 'stand');
  narrate('五歩。六歩。七歩。リクは手さぐりで、猫を抱きあげた。');
  narrate('灯台の光が、窓をなでていく。つられて、リクの目が開いた。', { sound: 'lamp' });
  camera('close');
  riku.looks('surprise', 'stand');
  narrate('雨の硝子に、二人と一匹が映っている。');
  riku.serious('……一。二。', { pose: 'stand' });
  music('talk_dusk');
  riku.smile('……三。足りてる。', { pose: 'stand' });
  camera('medium');
  silently(() => walk('riku', 'left', 0.8));
  narrate('席にもどると、スープは湯気を立てていた。厨房で、のれんがゆれている。', { sound: 'tea' });
  riku.normal('きょうは、ここまでだ。次は、晴れた日の水たまりにする。');
  narrate('飲みおえて、リクはスプーンを置いた。ふつうの向きだった。', { sound: 'clink' });
  camera('alone');
  blush('riku');
  riku.shy('トウマには言うな。歌うから。');
});

talk(riku, '晴れた日の水たまり', async () => {
  scene('steps_morning', { riku: 'left' }, { music: 'commu_otituki' });
  riku.looks('normal');
  narrate('雨あがりの石段。リクが、小さな水たまりの前で、腕を組んでいる。', { sound: 'drip' });
  riku.normal('来たか。言っただろう。次は、晴れた日の水たまりだ。');
  riku.serious('小さいのから始める。猫一匹ぶんだ。');
  perch('sc_sumi', 'right');
  say('sc_sumi', '……にゃ。', { sound: 'cat' });
  narrate('スミが先に来て、水たまりを飲みはじめた。ぺちゃ。空が、ゆれる。', { sound: 'drip' });
  riku.think('……おい。俺の相手を、飲むな。');

  if (await answer({ '並んで、のぞく': 8, '先に見て、教える': 8 }) === A) {
    narrate('並んで、のぞいた。空と、ふたりの顔と、口をふくスミがいた。', { sound: 'step' });
    riku.closed('……減ってないな。だれも。');
  } else {
    narrate('先にのぞいて、見えたものを言った。空。雲。となりに、リク。', { sound: 'step' });
    riku.surprise('……いるのか。なら、見る。');
  }

  narrate('風がやんで、水が平らになった。リクは、十まで数えて、顔を上げた。', { sound: 'gust' });
  camera('alone');
  riku.smile('次は、金だらいだ。……トウマのどんぶりは、まだ早い。');
});
