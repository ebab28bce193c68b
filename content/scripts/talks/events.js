// The talks of the two talk events. They are played many times, so each host has three short ones, which come in turn.
'use strict';

// 縁日の屋台番

eventTalk(imoto, '縁日の屋台番', 'steps_night', 'commu_date', [
  async () => {
    narrate('輪投げの屋台から、トンッ、カチッ、と音がする。', { sound: 'knock' });
    imoto.laugh('もりさん、いいところに！　輪投げ、改良しといたよ！', { pose: 'wave' });
    imoto.smile('はずれそうになるとね、棒のほうがシュッてむかえに行くの。', { pose: 'point' });
    imoto.think('でも、景品が五分でなくなっちゃった。なんでだろ。');
    if (await answer({ '元にもどそう': 1, '景品を作ろう': 2 }) === A) {
      imoto.sad('そっか。はずれるから、入るとうれしいんだ。');
      imoto.smile('じゃ、三回はずした子のときだけ、ちょっと動くようにする。', { sound: 'switch' });
    } else {
      imoto.laugh('その手があった！　もりさん、そっちの木切れ、ぜんぶ持ってきて！', { pose: 'cheer' });
      narrate('余った木切れが、みるみるうちに、小さな灯台になった。', { sound: 'knock' });
    }
    imoto.smile('はい、お店番のおだちん。いちばん光ってるやつね。', { pose: 'offer', sound: 'clink' });
  },
  async () => {
    narrate('客足がとぎれた。アカリが、やぶれた星すくいの紙を集めている。', { sound: 'paper' });
    imoto.surprise('もりさん、ストップ！　それ、ごみじゃないよ。星の型紙！');
    imoto.normal('穴のかたち、ぜんぶちがうでしょ？　この大きいのは、トウマ先輩。');
    if (await answer({ '何に使うの？': 2, '灯にかざしてみる': 2 }) === A) {
      imoto.smile('ちょうちんに貼るの。穴から光がもれて、星みたいになるよ。');
    } else {
      narrate('屋台の天井いっぱいに、ふぞろいな星が散った。', { sound: 'lamp' });
      imoto.surprise('……あたしより先に、正解出さないでよ！');
    }
    imoto.laugh('すくえなかった人の分も、これで星になったね！');
  },
  async () => {
    narrate('わたあめの機械が、ぶうん、と低く鳴っている。', { sound: 'kettle' });
    imoto.think('これ、おばあちゃんが作ったの。三回まわると、一回くしゃみするんだ。');
    imoto.closed('……起きてるよ。音を、聞いてるだけ……。');
    if (await touch({ stroked: 2, flicked: 2 }) === A) {
      imoto.closed('じゃ、くしゃみ十回分だけ……。');
      narrate('上着をかけた。くしゃみは、百まで数えた。', { sound: 'cloth' });
    } else {
      imoto.surprise('ふぁっ！　いま、くしゃみした！？　どっちが！？');
      imoto.smile('機械のほうか。……うん。そこだけは、直さないんだ。', { pose: 'no' });
    }
    imoto.laugh('よし、もう一本！　もりさんのは、顔より大きくするね！', { pose: 'cheer' });
  },
]);

eventTalk(kanon, '縁日の屋台番', 'steps_night', 'commu_date', [
  async () => {
    kanon.laugh('いらっしゃいませっ！　あ、灯守さんは、こっち側ね！', { pose: 'wave', sound: 'bell' });
    kanon.smile('呼びこみのコツ、教えてあげる。「みなさん」って言わないこと。');
    kanon.normal('モモちゃーん！　ヨシノさーん！　……ほら、ふり向いた。', { pose: 'point' });
    if (await answer({ 'カノン！': 2, 'スミ！': 1 }) === A) {
      kanon.surprise('は、はいっ！');
      kanon.shy('……呼ばれるほうは、練習してなかったよ。');
    } else {
      narrate('屋根の上で、黒いしっぽが一度だけゆれた。', { sound: 'cat' });
      kanon.laugh('お返事もらえた！　初日でそれは、才能だよっ。');
    }
    kanon.smile('その調子で、あと二百人。いっしょに呼んでね！', { pose: 'cheer' });
  },
  async () => {
    narrate('小さな子の列に、大きなウツシが横から入った。', { sound: 'tide' });
    kanon.serious('……お客さま。最後尾は、あちらです。', { pose: 'point' });
    narrate('ウツシは石段を四十段降りて、きちんと並びなおした。', { sound: 'step' });
    kanon.shy('いまの声、聞こえてた？');
    if (await answer({ 'かっこよかった': 2, '何も聞いてない': 1 }) === A) {
      kanon.laugh('えへへ。でも、あれは非売品だからね！');
    } else {
      kanon.think('灯守さん。それ、背すじをのばして言うことかなあ。');
    }
    kanon.smile('あの子の番が来たら、ひとつおまけしよ。ちゃんと並べたもん。');
  },
  async () => {
    narrate('店じまいの前。カノンが、りんごあめを一本、棚の奥へよけた。', { sound: 'paper' });
    kanon.normal('ソラネちゃんの分。放送室から、ずっと迷子の案内をしてくれてるの。');
    kanon.think('お仕事中は食べないの、知ってるんだけどね。');
    if (await answer({ '届けに行こう': 2, '音を聞かせよう': 2 }) === A) {
      kanon.smile('うん。窓ぎわに立てたら、赤い灯みたいに見えるよね。', { pose: 'nod' });
    } else {
      narrate('スピーカーの下で、ぱりっ、とかじった。', { sound: 'clink' });
      say('sorane', '……いまのは、おいしい、の音ですね。書きとめました。', { sound: 'chime' });
    }
    kanon.laugh('これで全員、縁日に来たことになったよっ！', { pose: 'cheer' });
  },
]);

// 冬便りの仕分け

eventTalk(iori, '冬便りの仕分け', 'pier_morning', 'commu_otituki', [
  async () => {
    narrate('朝の桟橋。イオリが、何もない海へ網を差し出している。', { sound: 'wave' });
    iori.closed('……来ます。三分、あります。瓶が、二本。', { pose: 'listen' });
    if (await answer({ 'いっしょに待つ': 2, 'お茶をいれる': 2 }) === A) {
      narrate('並んで、白い息を三分ぶん吐いた。', { sound: 'gull' });
      iori.smile('……いつもより、短い三分でした。');
    } else {
      narrate('水筒のふたから、湯気が立った。', { sound: 'tea' });
      iori.surprise('……えっ。それは、聞こえませんでした。');
    }
    narrate('こつん、こつん。網に、瓶が二本入った。', { sound: 'clink' });
    iori.smile('……一本、どうぞ。開ける係は、楽しいので。', { pose: 'offer' });
  },
  async () => {
    iori.looks('think', 'listen');
    narrate('宛名のにじんだ封筒を、イオリが耳に当てている。', { sound: 'paper' });
    iori.think('……雨の日に、書いています。三回、書きなおしています。');
    iori.sad('……でも、だれに宛てたのかは、聞こえません。');
    if (await answer({ 'においは？': 1, 'かわかしてみよう': 2 }) === A) {
      iori.surprise('……おだしの、においです。食堂の、ヨシノさん。');
    } else {
      narrate('手灯のそばに置くと、ペンのあとが、うすく浮かんだ。', { sound: 'lamp' });
      iori.smile('……カイじいちゃんへ。強く、書いてあったんですね。');
    }
    iori.smile('……耳のほかにも、あるんですね。二人だと。', { pose: 'nod' });
  },
  async () => {
    narrate('仕分けの箱に、一通だけ、ぬれていない封筒がある。', { sound: 'paper' });
    iori.normal('……それは、流れてきていません。わたしのかばんから、来ました。');
    iori.shy('……ナギにです。毎日会うので、出す用事が、なくて。');
    if (await answer({ '配達しようか': 2, '手わたしがいい': 2 }) === A) {
      iori.smile('……お願いします。着く三分前には、かくれています。', { pose: 'bow' });
    } else {
      iori.think('……では、わたしてから三秒、待ちます。それは、得意です。');
    }
    narrate('雪の、最初のひとひらが落ちる前に、傘がひらいた。', { sound: 'cloth' });
    air('snow');
    iori.smile('……傘、二本あるので。', { pose: 'offer' });
  },
]);

eventTalk(riku, '冬便りの仕分け', 'pier_morning', 'commu_otituki', [
  async () => {
    narrate('リクが、瓶を一本ずつ、布でくるんでから持ちあげている。', { sound: 'cloth' });
    riku.normal('割れ物だからだ。顔が映るからじゃない。');
    riku.closed('……半分は、映るからだ。');
    if (await answer({ '瓶はこっちで持つ': 2, '息でくもらせる': 2 }) === A) {
      riku.normal('なら、宛名は俺が読む。落とすなよ。', { pose: 'nod' });
    } else {
      narrate('はあっ、と吹くと、硝子が白くなった。', { sound: 'clink' });
      riku.surprise('……冬にも、いいところがあったな。');
    }
    riku.serious('手が赤い。手袋をしろ。俺のが余ってる。', { pose: 'offer' });
    narrate('余っているはずの手袋は、あたたかかった。');
  },
  async () => {
    narrate('仕分けずみの箱の上で、黒猫のスミが丸くなっている。', { sound: 'cat' });
    riku.serious('静かにしろ。作業は中止だ。');
    riku.think('あの下に、速達が三通ある。');
    if (await answer({ '箱ごと運ぼう': 2, '起きるまで待とう': 1 }) === A) {
      riku.normal('そっちを持て。ゆらすな。石段は、俺がうしろ向きで行く。');
      narrate('その日の速達には、猫がついた。', { sound: 'step' });
    } else {
      riku.closed('正しい判断だ。……茶でも飲め。', { sound: 'tea' });
      narrate('二杯目の途中で、スミはリクのひざへ移った。');
    }
    riku.smile('手紙があたたまった。悪くない。');
  },
  async () => {
    narrate('リクの手が、一通の前で止まっている。', { sound: 'paper' });
    riku.normal('「夜、寮の鍵を見てくれている人へ」。……宛先不明だな。');
    if (await answer({ '心当たりがある': 2, 'あずかっておいて': 2 }) === A) {
      riku.shy('言うな。こっちを見るな。');
      riku.closed('……字が小さい。一年生だな。早く寝ろと、返事しておく。');
    } else {
      riku.think('しかたない。見つかるまでだ。');
      narrate('手紙は、かばんではなく、胸のポケットに入った。', { sound: 'cloth' });
    }
    riku.smile('次の瓶をよこせ。きょうは、少し早く終わりそうだ。');
  },
]);
