// What the talk scene can show beyond people and words. Each piece stays until a tap.
talks.shows = async () => {
  Play.begin();
  stage('pier_dusk');
  enter('nagi', 'left');
  send('fadeinExCommu');
  send('dispBoostScale');
  openText(0.2);
  send('cardIn', { name: 'ps_nagi04' });
  say('nagi', 'これ、あげるね。');
  send('cardOut');
  send('damageEffect');
  send('undispBoostScale');
  closeText(0.2);
  send('dereMeterUp');
  send('text2', { str: 'デレ度が、いっぱいになった。' });
  send('dereOn');
  waitForTap();
  send('dispDereMeter', { on: false });
  send('charaMeterUp', { wait: true, frame: 30 });
  send('dispPlayerExp', { frame: 30 });
  send('dispEventResult');
  curtain();
};
