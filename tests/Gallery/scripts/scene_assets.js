// What a page lays over its stage, over and over. A tap goes on.
mode('top').on('rehearsal', async () => {
  stage('light_dusk');
  for (;;) {
    showTitle('灯台のレンズみがき', '汐見ナギ');
    enter('nagi', 'left', { fade: 0.3 });
    face('nagi', 'surprise');
    emote('nagi', '！');
    face('nagi', 'smile');
    showAffection(42, 12);

    showPicture('ps_nagi02_l', [110, 90], [240, 320]);
    showPicture('bundles/CharaFace_nagi/CharaFace_nagi.png', [400, 180], [128, 128]);
    showLabel('title', '&size(28){きょうの&color(#ffc95c){一枚}}', [110, 282]);
    // An array gives one line of text per entry, here three, while the other labels pass a single
    // string.
    showLabel('lines', ['左にそろえて', '二行目は、すこし長めに', '&size(16){小さな注も。}'], [400, 40], { pivot: 'left' });
    showLabel('narrow', '幅に合わせて、せまくなる', [400, -60], { w: 200, fit: false });
    showLabel('bare', '板のない文字', [110, -100], { disp: false });
    openText();
    say('nagi', 'アカリが焼いてくれたの。……わたし、こんな顔してる？');
    ['title', 'lines', 'narrow', 'bare'].forEach(hideLabel);
    ['ps_nagi02_l', 'bundles/CharaFace_nagi/CharaFace_nagi.png'].forEach(hidePicture);
    closeText();
    leave('nagi');
    // The loop's only await. Nothing above it is awaited, so without it the endless loop would
    // queue one round after another and never let anything else run.
    await played();
  }
});
