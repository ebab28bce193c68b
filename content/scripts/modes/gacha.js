// Around a draw: the gacha's host asks for a name, cut-ins and cards are the screen's, then ソラネ has her say. And the stamp sheet.
'use strict';

/** By a gacha's "mst_chara_id": what its host says at the pool, and when the player has called. One pair for each draw. */
const gachaHosts = {
  sorane: [
    [['共鳴石を、どうぞ。', '会いたい方の名前を、呼んでみてください。'], '……いま、鳴りました。'],
    [['きょうの潮だまりは、よく澄んでいます。', 'お名前を、どうぞ。'], '……お返事です。'],
    [['放送では、届かない名前もあります。', '灯守さまの声で、お願いします。'], '……届きました。'],
  ],
  nagi: [
    [['潮だまり、静かだね。', '名前を呼んで。ちゃんと届くから。'], '……ほら、鳴った。'],
    [['石、冷たいでしょ。両手で持ってて。', 'あたたまったら、呼んでみて。'], '……うん。来たよ。'],
    [['ここから呼ぶと、波が手をふるの。', 'ほんとだよ。やってみて。'], '……ね、ふった。'],
  ],
  imoto: [
    [['もりさん、石持って！　そう、両手！', 'あとは名前を呼ぶだけだよ！'], '鳴った、鳴ったっ！'],
    [['この石ね、いい音するんだ。カーンって！', 'さ、名前、名前！'], 'ね？　いい音！'],
    [['考えちゃだめ。いま、ぱっと浮かんだ名前！', 'はい、どうぞ！'], '来た来た、来たーっ！'],
  ],
  kanon: [
    [['はーい、いらっしゃいませっ！', '名前はね、大きな声で呼ぶのがコツだよ！'], 'いいお返事、来たよっ！'],
    [['ご予約のお名前を、どうぞ！', 'ご予約がなくても、どうぞっ！'], 'ご来場でーす！'],
    [['だれを呼んでも、ふり向いてくれるよ。', 'だから、遠慮しないでね！'], 'ほら、ふり向いた！'],
  ],
  iori: [
    [['……水の下に、だれかの一日がいます。', '……呼んであげてください。'], '……来ます。'],
    [['……波が、三つ来ます。', '……三つ目に、呼んでください。'], '……はい。いまです。'],
    [['……小さい声でも、だいじょうぶです。', '……わたしも、聞いていますから。'], '……鳴りました。'],
  ],
  toma: [
    [['名前は腹から呼べ！', '海の底まで聞こえるぞ！'], 'よし、鳴ったぞ！'],
    [['石は落とすなよ！　オレは二回落とした！', 'さあ、呼べ！'], 'おお、いい返事だ！'],
    [['腹は減ってないか！　声が出ないぞ！', 'よし、いけ！'], '出たな！　いい声だ！'],
  ],
  riku: [
    [['石を持て。名前を呼べ。', '水は、俺が見ておく。'], '……鳴ったな。'],
    [['のぞきこむな。落ちる。', '呼べば、むこうから来る。'], '……ほらな。'],
    [['大声はいらない。', 'となりにいるつもりで呼べ。'], '……いたな。'],
  ],
};

/** By the rarest card of a draw: the first row that its "rare" reaches. The rows are those of the cut-ins. */
const gachaRemarks = [
  { rare: 7, texts: [['石の音に、塔の鐘が返事をしました。', 'とても大切な一日が、帰ってきたのですね。', '帳面には、いちばん大きな字で書きます。']] },
  { rare: 4, texts: [
    ['石が、とても高く鳴りました。', 'よく光る一日です。', '潮も、返すのが惜しかったでしょうね。'],
    ['いまの音で、胸のあたりが弾みました。', 'これは、「うれしい」の仲間ですか。', '……書きとめておきます。'],
  ] },
  { rare: 0, texts: [
    ['おかえりなさい、と言っておきました。', 'なんでもない日ほど、', 'なくすと、さがすのが大変なのです。'],
    ['思い出が、潮からもどりました。', 'まだ、少しぬれています。', '灯のそばで、かわかしましょう。'],
    ['たしかに、お受け取りしました。', '持ち主の方は、いまごろ急に思い出して、', '手を止めているかもしれません。'],
  ] },
];

/** Awaited: the host of a gacha, if it has one with words. */
async function gachaHost(id) {
  const who = (await ask('getGachasData')).data?.gachas?.find(gacha => gacha?.mst_gacha_id === id)?.mst_chara_id;
  return Object.hasOwn(gachaHosts, who) ? who : undefined;
}

const stampsOf = sheet => (sheet.sheet_items ?? []).filter(cell => cell.is_stamped);

/** The screen's own rule: a sheet that is full, or full enough, is changed without a question. */
function mayChange(sheet) {
  const count = stampsOf(sheet).length;
  const changesItself = count === (sheet.sheet_items ?? []).length || sheet.update_auto >= 1 && count >= sheet.update_auto;
  return sheet.is_choose_next_sheet && count >= (sheet.update_min ?? 0) && !changesItself;
}

/** Awaited: shows the sheet, stamps the `fresh` cells before the player's eyes, and takes it away at a tap or a decision. */
async function showSheet(sheet, fresh = []) {
  for (const { row, col } of stampsOf(sheet).filter(cell => !fresh.includes(cell))) send('setGachaSheetIcon', { row, col });
  send('dispGachaSheetPanel', { wait: true });
  for (const { row, col } of fresh) {
    send('startGachaSheetGetEffect', { row, col });
    sound('sys_card');
    wait(0.2);
  }
  send('waitGachaSheetPanel');
  if (mayChange(sheet)) {
    await ask('dispGachaChangeButton');
    send('undispGachaChangeButton');
  } else waitForTap();
  send('undispGachaSheetPanel', { wait: true });
  send('undispGachaSheetBack');
}

mode('top')
  // A draw that fails ends here, and the screen clears away only people and words: so no scenery, and no tap to wait for.
  .phase('gachas_prestart', async ({ gacha_id }) => {
    const who = await gachaHost(gacha_id);
    if (!who) return;
    stage('plain');
    camera('medium');
    enter(who, 'centre', { fade: 0.25 });
    pose(who, 'offer');
    face(who, 'smile');
  })

  .phase('gachas_start', async ({ gacha_id }) => {
    const who = await gachaHost(gacha_id);
    if (!who) return;
    const [invitation, answer] = anyOf(gachaHosts[who]);
    openText(0.15);
    say(who, invitation);
    sound('sounds/system_se/sys_gacha_turn');
    pose(who, 'listen');
    face(who, 'closed');
    send('text2', { str: answer, icon: who });
    wait(0.9);
    closeText(0.14);
    vanish(who, 0.15);
    camera();
  })

  .phase('gachas_end', async ({ sheet_info }) => {
    const draw = (await ask('getGachaData')).data ?? {};
    // The draw's own sheet: `sheet_info` may be the next one already, or still that of another gacha.
    if (sheet_info && draw.sheet) {
      wait(1);
      send('undispGachaCardList', { wait: true });
      await showSheet(draw.sheet, stampsOf(draw.sheet).filter(cell => cell.is_new_stamp));
      send('dispGachaCardList', { wait: true });
    }
    const best = Math.max(...(draw.rewards ?? []).map(reward => reward.rare ?? -1));
    const texts = gachaRemarks.find(({ rare }) => best >= rare)?.texts;
    if (!texts) return;
    face('winChar', best >= 4 ? 'laugh' : 'smile');
    guide(anyOf(texts));
  })

  .phase('gachas_postend', () => {
    face('winChar', 'normal');
    closeGuide(0.14);
  })

  .phase('gachas_sheetinfo', ({ sheet_info }) => {
    closeGuide(0.14);
    return showSheet(sheet_info ?? {});
  })
  .phase('gachas_sheetchange', ({ sheet_info }) => showSheet(sheet_info ?? {}));
