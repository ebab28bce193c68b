// What the guide says on the menu screens: three lines of 22 characters at most.
'use strict';

/** By the place that a screen names: a text, or a script that gets the screen's `param`. Elsewhere she keeps silent. */
const guides = {
  eventBanner2: param => tellOfList(param ?? {}),
  questSelect: ({ listed }) => guide(questLines(listed)),
  finalCheck: param => sendOff(param, nextSignal() ?? ['出発前の、最後の確認です。', '忘れものは、ありませんか。', 'いってらっしゃいませ。灯は、つけておきます。']),
  pvpFinalCheck: param => sendOff(param, tellOfRival(param?.opponent)),
  tourFinalCheck: param => guide(tourObstacles[param?.condition]
    ?? ['特訓に、送り出します。', '帰ってくるまで、少し時間がかかります。', '「待つ」も、お仕事のうちでしょうか。']),

  gachaBanner2: param => guide(gachaLines(param ?? {})),

  teamTop: ['カードは、潮から守った思い出です。', 'だれに、どの一日を着せましょうか。', '似合うかどうかは、まだ勉強中です。'],
  depotTop: ['ここは、カードをしまっておく場所です。', 'しまうことと、忘れることは、ちがいます。', 'どの一枚も、わたくしが覚えています。'],
  cardTrait: ['特性は、その方のくせです。', '聖遺物で、みがけます。', '直さなくて、よいのです。'],
  subCardGrowth: ['助っ人は、メダルで', '育ちます。お礼のしるしを、', '覚えていてくださるのです。'],
  cardSale: ['手ばなすカードを、どうぞ。', '大事な一枚には、先に', 'ロックをかけてください。'],
  cardExchange: ['メダルに、かえられます。', '特性のあるカードからは、', '聖遺物も、もどります。'],
  subCardExchange: ['お帰りになる助っ人は、', '白紙のメダルを、', '置いていってくださいます。'],
  teamDeck: ['海へ出る人を、ここで決めます。', '魔法は武装に、武装は精神に、', '精神は魔法に強いのです。じゃんけんですね。'],
  teamSelect: ['この席には、どなたを呼びましょうか。', 'えらばれなかった方は、食堂でお待ちです。', 'お茶が出ますので、ご心配なく。'],
  homeDeck: ['ホームで待つ人を、ここで決めます。', 'カードをかえると、服も着がえます。', '「おかえり」は、どの服でも同じです。'],
  tourDeck: ['特訓に出るチームを、ここで決めます。', '長い時間ですので、気の合う方どうしで。', 'おやつの数は、そろえてください。'],
  tourSelect: ['特訓をお願いする方を、えらびます。', '時計を読める方が、ひとりいると安心です。', '声の大きな方でも、かまいません。'],

  friendTop: ['フレンドは、この島の人たちです。', '任務では、五人目として来てくれます。', '「おたがいさま」と、言うそうです。'],
  shopTop: ['いらっしゃいませ。学園のショップです。', '共鳴石も、品物と交換できます。', '見るだけのお客さまも、数えております。'],
  privilegeSelect: ['集めたメダルは、', '品物と交換できます。', '手ばなした日も、残ります。'],
};

/** A full stamp sheet takes no more stamps until the player changes it. */
const gachaLines = ({ Banners: banners = [] }) => banners.some(({ Gachas: gachas = [] }) => gachas.some(gacha => gacha.is_sheet_full))
  ? ['スタンプが、ぜんぶそろいました。', '次のシートに替えるまで、もう増えません。', '「シート」のボタンから、替えられます。']
  : ['共鳴石は、名前を呼ぶと鳴る石です。', '鳴った数だけ、思い出がもどってきます。', 'どの一日かは、わたくしにもわかりません。'];

/** On the mission top, by its tab: chapters, story views, events, campaigns, tours. */
const listLines = {
  0: ['行き先をえらぶ画面です。', '札の数字は、使うBP。息の長さです。', '帰りの分は、わたくしが数えておきます。'],
  1: ['任務へ出るときは、「本編」をどうぞ。', '「読みかえす」は、思い出の棚です。', '何度ひらいても、すり減りません。'],
  3: ['島の催しを、並べておきました。', '遊びかたは、札の「i」に書いてあります。', 'どれも、終わりの日はございません。'],
  4: ['こちらは、全校でとりくむ行事です。', '記録は、番付に残ります。', 'わたくしは、数える係です。'],
  7: ['特訓に、チームを送り出せます。', '留守のあいだも、任務には呼べます。', '……どういうしくみかは、聞かないでください。'],
};

/** While the team is on a tour, by its "tour_status": there is only one team to send. */
const tourLines = {
  1: ['チームは、特訓に出ています。', '帰ってきましたら、「出迎える」をどうぞ。', '留守のあいだも、任務には呼べます。'],
  2: ['チームが、帰ってきました。', '「出迎える」を、どうぞ。', 'お湯は、もうわいております。'],
};

/** The last fight was lost. */
let wasBeaten = false;

const afterLoss = ['おかえりなさいませ。手ごわいお相手でしたね。', '「カード強化」と「デッキ編成」を、どうぞ。', 'どちらも、左の「移動」から行けます。'];

/** After a lost fight the next list of quests or events opens with what would help. */
function tellOfList(param) {
  const lines = bannerLines(param);
  const advises = wasBeaten && param.tabtype !== 7;
  guide(advises ? afterLoss : lines);
  if (advises) wasBeaten = false;
}

function bannerLines({ tabtype, chapter }) {
  if (tabtype === 0) return chapterLines({ chapter });
  const tour = tabtype === 7 ? chapter?.tour?.find(tour => tour.tour_info?.tour_status > 0) : undefined;
  return tourLines[tour?.tour_info.tour_status] ?? listLines[tabtype] ?? listLines[0];
}

/** The quest with which the story goes on, { chapter, number, name }: a list or the home screen has told it. Null at the end of the story. */
let nextQuest;

/** In a list of chapters it is the only quest that is marked as new. */
function findNextQuest(chapters = []) {
  nextQuest = chapters.length > 0 ? null : undefined;
  for (const { number: chapter, stages } of chapters)
    for (const { number, name, battle_num } of stages) if (battle_num === 0) nextQuest ??= { chapter, number, name };
}

const nameQuest = ({ chapter, number, name }) => [`次の任務は、第${chapter}章の${number}番、`, `「${name}」です。`];

const storyIsTold = ['本編の物語は、これで、おしまいです。', '「イベント」にも、お話がございます。'];

function chapterLines({ chapter }) {
  findNextQuest(chapter?.chapters);
  if (nextQuest) return [...nameQuest(nextQuest), '「新着」の印の章を、どうぞ。'];
  return nextQuest === null ? [...storyIsTold, 'もう一度なら、「読みかえす」を、どうぞ。'] : listLines[0];
}

/** The three signals of a fight, each before one of the first quests: not everybody reads the help. */
const signals = {
  1: ['頭の上で、細いゲージが光りましたら、', 'その方を、クリックしてください。', 'それが、攻撃の合図です。'],
  2: ['続けてクリックすると、チェインです。', 'ひとりずつより、強くなります。', 'すばやく、とん、とん、と、どうぞ。'],
  3: ['右下の「必殺技」がたまりましたら、', 'どなたかを押したまま、横へ、はじきます。', 'フリック、と言うそうです。'],
};

const nextSignal = () => nextQuest?.chapter === 1 ? signals[nextQuest.number] : undefined;

/** Beside the quests of a chapter or an event; her window holds lines of 13 characters there. */
function questLines({ mst_event_id, stages }) {
  if (stages.some(stage => stage.battle_num === 0)) return ['下の札から、順に', '進みます。「新着」の印が、', '次の任務です。'];
  if (stages.every(stage => stage.clear_num > 0)) return ['どの任務からも、みなさま', 'お帰りになりました。', 'もう一度でも、どうぞ。'];
  if (stages.length === 1) return ['札は、一枚だけです。', 'いつでも、何度でも、', 'どうぞ。'];
  return mst_event_id ? ['下の札から、順に、', '手ごわくなります。'] : ['前の章に、', '続きがございます。', '潮は、待っております。'];
}

/** Why a party cannot set out on a tour, by the screen's `condition`. */
const tourObstacles = {
  2: ['このチームは、特訓の条件に合いません。', '条件の札を、もう一度ごらんください。', '急がなくても、道は逃げません。'],
  3: ['このチームは、ただいま特訓中です。', '帰りを、いっしょに待ちましょう。', '同じ人は、二か所にいられないそうです。'],
  4: ['このチームには、まだどなたもいません。', 'ひとり以上、えらんでください。', 'おやつだけでは、出発できません。'],
};

const helpers = { yoshino: 'ヨシノさま', kai: 'カイ爺さま', sumi: 'スミさま', tegami: 'テガミさま', momo: 'モモさま', mayo: 'マヨさま' };

/** Before a duel: whoever helps the rival's leader. */
function tellOfRival({ vs_deck: { charas = [] } = {} } = {}) {
  const cards = charas.flatMap(({ subpersona_infos: carried = [] }) => carried.map(({ mst_subpersona_id: card }) => card));
  const names = Object.keys(helpers).filter(who => cards.some(card => card.startsWith(`sp_${who}`))).map(who => helpers[who]);
  const farewell = '勝っても負けても、あいさつを。';
  return names.length > 0 ? [`${names.join('と')}が、お相手の側です。`, 'リーダーの必殺技に、力を貸します。', farewell]
    : ['きょうの相手は、この学園の生徒さんです。', farewell, '……それが、いちばんむずかしいそうです。'];
}

/** Before a fight: `condition` is 1 when the party may go. */
const sendOff = (param, farewell) => guide((param?.condition ?? 1) === 1 ? farewell : obstacle(param));

/** Why a party cannot fight: `condition` 2 is a deck that is empty or away, 0 one that breaks the event's rule. */
function obstacle({ condition, event, rule }) {
  const patience = '潮は、待っていてくれます。たぶん。';
  if (condition === 2) return ['このデッキには、いま出られる方がいません。', 'ほかのデッキを、おえらびください。', patience];
  if (!rule) return ['この任務には、四人目が欠かせません。', '四人そろったデッキを、おえらびください。', patience];
  const limit = event?.total_rare_max ? `条件は、右上の札と、レア度の合計${event.total_rare_max}までです。` : '右上の条件の札を、ごらんください。';
  return ['この編成は、任務の条件に合いません。', limit, 'デッキを替えるか、「移動」から編成を。'];
}

mode('top').on('guide', ({ place, param }) => {
  const entry = guides[place];
  if (typeof entry === 'function') return entry(param);
  if (entry) guide(entry);
});
