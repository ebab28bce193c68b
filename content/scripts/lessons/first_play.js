// The first play between its battles: a greeting, the deck, the way to a quest, and a talk. TutorialData.cs lists the steps.
'use strict';

talkLesson(110, { title: 'はじめまして、灯守さま', note: 'ソラネ' }, () => {
  scene('pier_night', { sorane: 'left' }, { music: 'talk_dusk' });
  sorane.smile('おつかれさまでした。あらためまして、学園の声、ソラネです。', { pose: 'bow' });
  sorane.normal('夜の潮は、思い出を借りていきます。そして、返すのを忘れます。');
  sorane.normal('返してもらいに行くのが生徒。帰りの灯をともすのが、灯守さまです。');
  sorane.smile('では、学園をご案内します。足もとに、お気をつけて。', { pose: 'offer' });
});

// The deck

homeLesson(200, () => {
  explain(['ようこそ、灯守さま。ここがホームです。', '迷ったら、ここへ。わたくしが、おります。']);
  pointAt('button_deck', ['まず、海へ出る人を決めましょう。', '「編成」を、クリックしてください。']);
});

menuLesson(300, () => pointAt('button_deck', ['ここで、カードと人の支度をします。', '「デッキ編成」を、どうぞ。']));
menuLesson(310, () => pointAt('base_003', ['デッキの席は、四つです。', 'ひとつ、空いております。', 'その席を、クリックしてください。']));
menuLesson(320, () => pointAt('texture_chara_004', ['リクさまに、お願いしましょう。', '呼ばれるのを、待っていたようです。', 'ご本人は、ちがうと言いますが。']));
menuLesson(330, () => pointAt('empty_002', ['顔の下は、潮から守った思い出のカードです。', 'トウマさまには、着がえがあります。', 'カードを、クリックしてください。']));

menuLesson(340, () => {
  pointAt(`touch_${'1'.padStart(17, '0')}`, ['着るカードで、力と必殺技が変わります。', 'となりの一枚を、どうぞ。'], { wait: true });
  pointAt('button_ok', ['よく、お似合いです。たぶん。', '右下のボタンで、決まります。']);
});

menuLesson(350, () => pointAt('button_back', ['四人、そろいました。', '左上の矢印で、ひとつ前へもどれます。', 'Escキーでも、同じです。']));
menuLesson(360, () => pointAt('button_back', ['いまのは、演習用のデッキです。', '本番のデッキは、あとで、ごゆっくり。', 'ホームへ、もどりましょう。']));

// The way to a quest

homeLesson(400, () => pointAt('button_duty', ['支度が、できました。', 'もう一度だけ、演習をいたしましょう。', '「任務」を、クリックしてください。']));

menuLesson(500, () => pointAt('999998', ['行き先をえらぶ画面です。', '第1章を、クリックしてください。']));
menuLesson(510, () => pointAt('999898', ['「BP」は、息の長さ。', '演習では、使いません。', 'この任務を、どうぞ。']));
menuLesson(520, () => pointAt('texture_chara', ['任務には、サポートをひとり呼べます。', '五人目として、いっしょに戦います。', 'この方に、お願いしましょう。']));
menuLesson(530, () => pointAt('button_go', ['出発前の、最後の確認です。', 'よろしければ、出撃を。', '灯は、つけておきます。']));

talkLesson(610, { title: 'おかえりなさい' }, () => {
  scene('pier_night', { sorane: 'left', nagi: 'right' }, { music: 'talk_dusk' });
  sorane.smile('おかえりなさいませ。五人出て、五人、帰りました。');
  nagi.smile('合図、よく聞こえたよ。……あとで、お茶でもどう？', { pose: 'nod' });
  sorane.think('用がないのに会うことを、コミュと言うそうです。');
  sorane.smile('わたくしも、見学させてください。');
});

// A talk

homeLesson(700, () => pointAt('button_commu', ['ナギさまが、お待ちです。', '「コミュ」を、クリックしてください。']));

lessons[800] = async () => {
  send('ttCover');
  const { data: list } = await ask('getCommuSelData');
  // In the middle the guide's window would lie over the plate that is to be clicked.
  const people = Selection.lineUp(list.mst_community_area_id, list.communities, { row: [['right_of_three', 316]] });
  explain(['いつもは、三人ほど見かけます。', 'きょうは、ナギさまが、お待ちです。']);
  pointAt('Partner', ['お話ししたい方の札を、', 'クリックしてください。']);
  await Selection.pick(people, () => {
    send('ttCover');
    return true;
  });
  // The screen answers with its buttons.
  send('ttEnd');
  pointAt('button_commu', ['おくりものが、なくても話せます。', 'いちばん上のボタンを、どうぞ。']);
};

talkLesson(810, { title: 'はじめてのお茶', note: nagi.name, partner: nagi }, async () => {
  scene('light_dusk', { nagi: 'left' }, { music: 'talk_dusk' });
  extra('ソラネの声', 'お返事は、ふたつからえらべます。まちがいは、ありません。');
  nagi.smile('来てくれたんだ。演習、どうだった？', { pose: 'wave' });
  if (await answer({ '楽しかった': 3, '少し、緊張した': 3 }) === A) nagi.smile('よかった。私も、たぶん笑うと思う。三秒待って。');
  else nagi.smile('私も、最初はそうだったよ。はい、お茶。', { pose: 'offer', sound: 'tea' });
  extra('ソラネの声', 'いま増えたのが、デレ度です。照れが、少しとけました。');
});

homeLesson(900, () => {
  explain(
    ['ご案内は、ここまでです。', '忘れてしまっても、だいじょうぶ。', '「お知らせ」に、あそびかたがあります。'],
    ['いってらっしゃいませ、灯守さま。', '灯は、つけておきます。']);
  endLesson();
});
