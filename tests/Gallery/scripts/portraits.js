// The portraits as 2D panels: they fade, take turns in the light and change their faces.
mode('top').on('rehearsal', async () => {
  stage('library_morning');
  openText();
  for (;;) {
    showPortrait('iori_normal', 'left');
    showPortrait('toma_smile', 'right');
    focusPortrait('toma_smile');
    say('toma', 'イオリ！　この本、おれにも読めるか！');
    swapPortrait('iori_normal', 'iori_shy');
    focusPortrait('iori_shy');
    say('iori', 'あの……図書室では、もう少し、小さな声で……。');
    hidePortrait('toma_smile');
    send('movePos2DP', { name: 'iori_shy', pos: 'portrait_centre', frame: 12 });
    say('iori', '……行ってしまいました。');
    hidePortrait('iori_shy');
    await played();
  }
});
