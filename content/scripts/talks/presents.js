// A present is handed over when the talk is done.
'use strict';

/** What each says to a present that anybody would like, and to the one that was made for them. */
const thanks = {
  nagi: ['ありがとう。灯台で、半分こにしようね。', 'きっかり三秒だ。……これで、笑う準備ができるね。'],
  imoto: ['やった、夜食！　作業台のいちばん安全なとこに置くね！', 'こわれてる！　すっごくいいこわれ方！　今夜、寝られないよ！'],
  sorane: ['いただきもの、と記録しました。二重丸も、つけておきます。', '足もとが、丸く暗いです。……ついて来ます。ついて来ます、灯守さま。'],
  riku: ['……見回りの前にもらう。スミには見せるな。', '何も映らない。……いい鏡だ。表にして置ける。'],
  toma: ['おお、ありがとう！　礼に一曲……いらんか！　そうか！', 'この味だ！　しかも袋に、悪口が書いてないぞ！'],
  iori: ['……ありがとうございます。ぬれないところに、しまいます。', '……ばねの音、聞かなかったことにします。あとで、ちゃんと驚きます。'],
  kanon: ['差し入れだ！　楽屋のみんなに、じまんしてくるねっ！', '十二個いっぺんに！？　これ、革命だよ。一個目は灯守さんのね！'],
  gen: ['これはどうも。入れるポケットを、考えておこう。', 'いい糸だ。……二十八個目は、どこに縫うかな。'],
};

/** Awaited. `item` is the present's row of the item table. */
async function givePresent(name, item) {
  const { partner } = Play;
  const [plain, delighted] = thanks[partner.id];
  scene(Play.place, { [partner.id]: 'left' });
  narrate(`別れぎわに、「${name}」をわたした。`, { sound: 'paper' });
  if (item?.mst_chara_id === partner.id) {
    camera('alone');
    blush(partner.id);
    partner.smile(delighted, { pose: 'handsJoined' });
  } else {
    partner.smile(plain, { pose: 'nod' });
  }
  closeText(0.2);
  await warm(item?.dere_up ?? 0);
}
