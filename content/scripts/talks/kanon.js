'use strict';

talk(kanon, '白い名札', async () => {
  scene('hall_dusk', {}, { music: 'commu', camera: 'wide' });
  narrate('夕方の講堂。空の客席のあいだを、ぱたん、ぱたん、と音が進んでくる。', { sound: 'paper' });
  silently(() => {
    enter('kanon', 'off_right');
    walk('kanon', 'left', 2);
  });
  camera('medium');
  kanon.laugh('あっ、灯守さん！　いらっしゃいませ、開演は来週だよっ！', { pose: 'wave' });
  kanon.smile('いまね、名札を置いてるの。自分の名前がある席って、うれしいでしょ？', { pose: 'offer' });
  kanon.normal('モモちゃんは出口のそば。ヨシノさんは、お鍋を見に立てる通路側。', { pose: 'point' });
  kanon.think('トウマ先輩は、いちばんうしろ。いっしょに歌っちゃうから。');
  kanon.laugh('スミは、リク先輩のひざ！　名簿？　いらないよ、ぜんぶ覚えてるもん。');
  kanon.normal('入学式の日ね、緊張して、すみっこで固まってたの。そしたら放送で、呼ばれた。');
  kanon.smile('「音羽カノンさま、おはようございます」って。それだけで、足が動いたんだ。', { pose: 'handsJoined' });
  kanon.looks('normal', 'stand');
  narrate('手伝って、列を進む。七列目のまんなかで、カノンの手が止まった。', { sound: 'paper' });
  music('commu_otituki');
  camera('alone');
  kanon.think('……また、一枚余った。');
  narrate('何も書いていない、白い名札だ。');
  kanon.normal('何回数えても、ここに一人いるの。でも、だれの席か、だれも言えない。');
  kanon.sad('名前、まちがえないのが特技なのにね。呼べないのは、この席だけ。');

  if (await answer({ '空けておこう': 5, 'すわってみる': 3 }) === A) {
    kanon.smile('……うん。満員って言いたくて、つめちゃうところだった。', { pose: 'nod' });
    narrate('カノンはいちばんきれいなプログラムをえらんで、白い名札の横に置いた。', { sound: 'paper' });
  } else {
    narrate('そっとすわってみた。舞台の床のきしみまで、すぐそばに聞こえる。', { sound: 'step' });
    kanon.smile('でしょ？　そこ、音がいちばんいい席なの。きっと、歌の好きな人だよ。');
  }

  kanon.think('空いてる席と、待ってる席って、ちがうよね。ここは、待ってるほう。');
  camera('medium');
  kanon.smile('よし、音の確認もしちゃおう。一番の、途中までね！', { pose: 'cheer', sound: 'tune' });
  stopMusic();
  sound('switch');
  air('dark', 0.1);
  kanon.looks('surprise');
  narrate('歌をやめたとたん、照明が落ちた。');
  narrate('白い名札の席に、青い光がひとつ。手のひらほどの、シズクだ。', { sound: 'drip' });
  music('commu_serious');
  camera('alone');
  kanon.serious('……灯守さん。あたしのうしろへ。', { pose: 'stand' });
  kanon.serious('お客さま。入場券は？', { pose: 'offer' });
  kanon.serious('そちらは、ご予約のお席です。出口は、あちら……。', { pose: 'point' });
  narrate('シズクは動かない。舞台のほうを向いて、小さくゆれている。', { sound: 'drip' });
  narrate('一、二、三、四。さっきの歌と、同じ速さだ。');
  stopMusic();
  camera('medium');
  kanon.surprise('……もしかして、続き、待ってるの？');

  if (await answer({ '聞かせてあげよう': 5, '終わったら、送っていこう': 4 }) === A) {
    kanon.smile('だよね。お客さまが一人いたら、それはもう本番だもん。', { pose: 'nod' });
  } else {
    kanon.smile('うん、桟橋までね。お見送りまでが、カノンの公演だよっ。', { pose: 'nod' });
  }

  scene('hall_night', { kanon: 'centre' }, { music: 'ending', camera: 'wide' });
  narrate('手灯をひとつ、舞台へ向けた。照明は、それで足りた。', { sound: 'lamp' });
  kanon.laugh('本日はようこそ！　七列目のまんなかまで、ちゃんと見えてるよ！', { pose: 'wave' });
  camera('close');
  kanon.looks('closed', 'handsJoined');
  narrate('一曲だけの公演。カノンは、千人のときと同じ声で歌った。');
  camera('wide');
  kanon.looks('closed', 'bow');
  narrate('おじぎをする。拍手のかわりに、席がひとつ、ぽうっと光った。', { sound: 'tide' });
  silently(() => walk('kanon', 'left', 0.8));
  camera('medium');
  blush('kanon');
  kanon.shy('……いまの、ずるいなあ。千人ぶんくらい、あったよ。');
  kanon.think('ほんとの名前は、思い出せたら書きなおすね。だから、えんぴつで。');
  narrate('白い名札に、丸い字が並ぶ。『しずくさま』。', { sound: 'paper' });
  camera('alone');
  kanon.laugh('常連さん、増えたね！');
});

talk(kanon, '十二個目の旗', async () => {
  scene('cafe_morning', { kanon: 'left' }, { music: 'commu' });
  narrate('食堂の長机に、おにぎりが十二個。名前の旗が、ずらりと立っている。', { sound: 'tea' });
  kanon.laugh('お手伝いのみんなに、お昼だよっ！　中身も、ぜーんぶ好きなのにしたの！', { pose: 'wave' });
  kanon.normal('アカリちゃんは、おかか。トウマ先輩は、ぜんぶ。スミは、しゃけの皮！', { pose: 'point' });
  kanon.surprise('……あれ？　一個だけ、旗がない。');
  kanon.think('だれだろ。みんなの名前、もう呼んだよね。一人も、まちがえてないのに。');

  if (await answer({ '旗に「カノン」と書く': 8, 'カノンは、何が好き？': 8 }) === A) {
    narrate('小さな旗に、三文字書いて、立てた。', { sound: 'paper' });
    kanon.surprise('……あ。カノンだ。');
    blush('kanon');
    kanon.shy('呼ぶほうばっかりで、忘れてた。……字、きれいだね。');
  } else {
    kanon.surprise('えっ、カノン？　カノンは、みんながおいしいって言うのが……。');
    blush('kanon');
    kanon.shy('……梅。すっごく、すっぱいやつ。はじめて言った。');
  }

  blush('kanon', false);
  camera('alone');
  kanon.laugh('じゃ、いただきまーす！　半分は、灯守さんのねっ！', { pose: 'offer' });
});
