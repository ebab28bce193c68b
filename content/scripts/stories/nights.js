// The talks of battle events: one opens the event, the others come once its points suffice.
'use strict';

// 帽子の行列

episode('t4_1', 'お先にどうぞ', () => {
  scene('dorm_night', { riku: 'left', kanon: 'right' }, { music: 'commu' });
  narrate('寮の廊下に、帽子の影がずらりと並んでいる。先頭から最後まで、だれも動かない。');
  riku.serious('点呼に行けない。夕方から、あのままだ。');
  kanon.smile('行列なら、まかせて！　先頭の方、どうぞーっ！', { pose: 'wave' });
  narrate('先頭の帽子が、うしろへ会釈した。うしろの帽子は、そのまたうしろへ。', { sound: 'cloth' });
  kanon.surprise('……全員で、「お先にどうぞ」って言ってる！');
  riku.think('ゆずり合いで、夜が明けるぞ。');
  narrate('会釈は、四人目で止まった。だれよりも長く、帽子をぬいでいる。', { sound: 'cloth' });
  camera('close_right');
  kanon.serious('あの四人目さんだ。あの人が帰れば、みんな安心して帰れるよ。', { pose: 'point' });
  camera('two');
  riku.normal('なら、こっちも四人目が相手をする。礼には、礼だ。');
  riku.normal('灯守。先に行け。', { pose: 'offer' });
  kanon.laugh('リク先輩。それも「お先にどうぞ」だよっ！');
});

episode('t4_2', '十七番の帽子', () => {
  scene('dorm_night', { imoto: 'left', kanon: 'right' }, { music: 'commu' });
  narrate('寮の玄関に、アカリの帽子かけが立った。番号札は、一番から四十番まで。', { sound: 'knock' });
  imoto.smile('ぬぐ帽子があるから、止まるんだよ。あずかっちゃえば、歩くしかないでしょ？', { pose: 'point' });
  kanon.laugh('お帽子、こちらでーす！　お帰りのとき、札と引きかえでーす！', { pose: 'wave' });
  narrate('影たちは、軽くなった頭をなでながら、すたすたと廊下をぬけていく。', { sound: 'step' });
  narrate('帰りぎわに返してくれた札には、裏に、きれいな字でお礼が書いてあった。', { sound: 'paper' });
  imoto.think('……あれ。十七番だけ、取りに来ない。');
  kanon.surprise('内側に、名前が縫ってある。……「カイ」？');

  scene('pier_morning', { sc_kai: 'left', kanon: 'right' }, { music: 'commu_otituki' });
  narrate('翌朝。渡し舟の船頭は、帽子を両手で受け取って、しばらくだまっていた。', { sound: 'wave' });
  kai.surprise('こりゃあ、四十年ぶりだ。');
  kai.normal('船頭になった日に、強い風が来てな。「お先にどうぞ」と、言ってやったのさ。');
  narrate('つばは、きちんとのびている。しみひとつ、ない。', { sound: 'cloth' });
  kai.smile('風のやつ。ずいぶん、大事に使ったもんだ。');
});

episode('t4_3', '四人目の帽子', async () => {
  scene('dorm_night', { riku: 'left' }, { music: 'commu_otituki' });
  narrate('消灯のあと。廊下には、四人目の帽子だけが残っている。');
  riku.normal('みんな帰った。おまえの番だ。');
  narrate('影は会釈して、扉をおさえた。リクに、先に入れと言っている。', { sound: 'cloth' });
  riku.think('……ゆずってばかりで、自分の帰る家を忘れたか。');
  riku.closed('わかる。俺も、寝るのはいつも最後だ。');
  if (await choose(['かえり灯を近づける', 'いっしょに入る'], lastLine) === A) {
    narrate('灯を近づけた。帽子の影が、はじめて、本人より先へのびる。', { sound: 'lamp' });
    riku.normal('見ろ。影は、もう帰ってるぞ。', { pose: 'point' });
  } else {
    narrate('三人で、同時に通った。扉は、少しせまかった。', { sound: 'step' });
    riku.surprise('押すな。……いや。これなら、だれも最後じゃないのか。');
  }
  narrate('影は帽子をかぶりなおすと、雨になって、いちばん先に帰っていった。', { sound: 'shower' });
  riku.smile('礼儀正しいやつだった。');
  say('toma', 'リク！　風呂、先に入るぞーっ！', { sound: 'step' });
  riku.closed('……お先にどうぞ。');
});

// 交代で夜の見回り

episode('t7_1', '当番表', () => {
  scene('library_night', { toma: 'left', nagi: 'right' }, { music: 'commu' });
  narrate('夜の図書室。長机に、大きな紙が広げてある。', { sound: 'paper' });
  toma.serious('静かにしろ！　リクに聞こえるぞ！');
  nagi.normal('いまのが、いちばん聞こえたと思う。');
  toma.think('あいつ、毎晩ひとりで見回りだ。きのうは、歩きながら寝てた。');
  nagi.smile('だから、当番表。ふた組で、交代にするの。', { pose: 'nod' });
  narrate('紙のすみに、もう字があった。『全部、俺』。');
  toma.surprise('ばれてるじゃないか！');
  nagi.think('……インクが、まだぬれてる。');
  extra('書架のかげの声', '夜は冷える。おまえらは寝てろ。', { sound: 'step' });
  nagi.smile('じゃあ、半分だけ。片方が戦うあいだ、もう片方は休む。次は、反対ね。');
  extra('書架のかげの声', '……交代の合図は。');
  toma.looks('closed', 'cheer');
  narrate('トウマが、大きく息を吸った。', { sound: 'gust' });
  extra('書架のかげの声', '歌はやめろ。これを鳴らせ。');
  narrate('棚のすきまから、小さな鈴がころがり出た。', { sound: 'handbell' });
  nagi.surprise('……二つ、用意してある。');
});

episode('t7_2', '静かすぎる夜', () => {
  scene('dorm_night', { riku: 'left' }, { music: 'commu_otituki' });
  narrate('当番のない夜。リクは消灯のあとも、まだ起きている。');
  riku.normal('静かすぎる。鍵の音がしない。');
  riku.think('九時に東の扉。十分後に、渡り廊下。……いまごろ、図書室だ。');
  narrate('遠くで、鈴が鳴った。異常なし、の合図だ。', { sound: 'handbell' });
  riku.closed('ナギか。……三秒おそい。');
  narrate('もうひとつの鈴が、こたえる。こちらは、少し音がはずれている。', { sound: 'handbell' });
  riku.serious('鈴で歌うな。猫が起きる。');
  say('sc_sumi', '……にゃ。', { sound: 'cat' });
  riku.normal('見てくるだけだ。すぐもどる。');
  narrate('靴をはいたところで、戸の下から、紙が一枚すべりこんできた。', { sound: 'paper' });
  narrate('『寝ろ。鍵は見ておく。　ナギ』');
  camera('alone');
  riku.surprise('……俺の台詞だ。');
  narrate('その夜、リクの部屋の灯は、いつもより早く消えた。', { sound: 'switch' });
});

episode('t7_3', '見ていない判子', () => {
  scene('library_night', { gen: 'left', riku: 'right' }, { music: 'commu_otituki' });
  narrate('当番表のすみに、毎晩ひとつ、判子が増えている。', { sound: 'paper' });
  riku.think('先生か。');
  gen.normal('何のことかな。門限のあとのことは、何も見ていないよ。');
  narrate('判子の字は、『見ていない』だった。');
  gen.smile('便利でね。三十年、使っている。');
  riku.surprise('三十年？　……俺の前にも、勝手に見回るやつがいたのか。');
  gen.closed('いたよ。となりの席にね。鈴の鳴らしかたは、覚えている。');
  gen.looks('closed', 'handOnHeart');
  narrate('先生の手が、いちばん内側のポケットをおさえた。', { sound: 'cloth' });
  riku.serious('……今夜は、俺の当番だ。先生も来るか。');
  gen.smile('教師は、見ていない約束だ。……ただ、夜の散歩なら、よくする。');
  narrate('その夜、鈴は三つ鳴った。当番は、ふたりのはずだった。', { sound: 'handbell' });
});
