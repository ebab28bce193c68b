// A figure to turn in the hands.
mode('top').on('rehearsal', () => {
  stage('hall_night');
  camera('full');
  enter('kanon', 'centre');
  send('setModelViewControlParam', { name: 'kanon', tilt_top: -10, tilt_bottom: 20, zoom_near: 2.2, zoom_far: -2 });
  openText();
  send('text2', { str: ['ドラッグでまわして、ホイールで近づいてね！', '右ボタンなら、そのまま動かせるよ。'], icon: 'kanon' });
});
