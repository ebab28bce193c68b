// Which script answers which message of the game, and what becomes of a script that fails.
'use strict';

const Modes = {
  /** For each mode, its scripts by the name of their message. */
  all: new Map(),
  current: null,

  /** The script whose turn it is. Scripts take turns only where they wait for the game. */
  running: null,

  /** The timers of scripts that are to come, by name. */
  coming: new Map(),

  hear(message) {
    if (message.com === 'changeMode') this.enter(message.mode);
    const entry = this.find(message.com);
    if (entry) this.play(entry, message);
    else if (message.com !== 'changeMode') console.warn(`no script answers the message "${message.com}" in the mode ${this.current}`);
  },

  enter(name) {
    Bridge.forget();
    this.forgetLater();
    // The "ready" that the page said when it was loaded serves the first mode.
    if (this.current !== null) this.sayReady();
    this.current = name;
  },

  sayReady() {
    Bridge.queue({ command: 'ready' });
    Bridge.flush();
  },

  /** Screens send their usual messages during a tutorial, too: what the mode does not answer, any other may. */
  find(com) {
    const own = this.all.get(this.current)?.get(com);
    return own || com === 'changeMode' ? own : [...this.all.values()].find(scripts => scripts.has(com))?.get(com);
  },

  async play({ script, close, rescue }, message) {
    const run = { title: `"${message.com}" in the mode ${this.current}`, rescue, isWaiting: false, isOver: false };
    this.resume(run);
    try {
      await script(message);
      if (run.isOver) return;
      if (run.isWaiting) throw new Error('it ended while it was asking the game: an "await" is missing');
      close?.();
      Bridge.flush();
      run.isOver = true;
    } catch (error) {
      this.fail(run, `${error}`.slice(0, 300) + '\n' + `${error?.stack ?? ''}`.split('\n', 8).join('\n'));
    }
  },

  playLater(com, seconds, script) {
    clearTimeout(this.coming.get(com));
    this.coming.set(com, setTimeout(() => this.play({ script }, { com }), seconds * 1000));
  },

  forgetLater() {
    this.coming.forEach(timer => clearTimeout(timer));
    this.coming.clear();
  },

  /** Queues a command and lets the running script sleep until its answer. */
  ask(command) {
    const run = this.running;
    if (run.isWaiting) throw new Error('it asks the game twice at once: an "await" is missing');
    run.isWaiting = true;
    const answer = new Promise(resolve => Bridge.queue(command, reply => {
      if (run.isOver) return;
      this.resume(run);
      resolve(reply);
    }));
    Bridge.flush();
    return answer;
  },

  /** A script that is stopped for its time or memory cannot catch that. It shows a frame later: it has neither ended nor asked. */
  resume(run) {
    this.running = run;
    run.isWaiting = false;
    setTimeout(() => run.isWaiting || this.fail(run, 'it was stopped, or waits for something other than the game'));
  },

  /** The player must not pay for a writer's slip: the screen gets the word that it waits for. */
  fail(run, why) {
    if (run.isOver) return;
    run.isOver = true;
    console.error(`the script of ${run.title} failed: ${why}`);
    Bridge.outbox.length = 0;
    run.rescue?.();
    Bridge.flush();
  },
};

/**
 * Where a mode's scripts are entered: mode('top').on('guide', message => …). A script gets the message and may be async.
 * The message "changeMode" starts the script with which a mode begins by itself.
 */
function mode(name) {
  if (!Modes.all.has(name)) Modes.all.set(name, new Map());
  const scripts = Modes.all.get(name);
  return {
    /** `rescue` sends what the screen cannot do without, should the script fail. */
    on(com, script, rescue) {
      scripts.set(com, { script, rescue });
      return this;
    },

    /** For a message after which the screen waits for "end", or another word: it is sent when the script is over, however that came. */
    phase(com, script, { word = 'end', rescue } = {}) {
      const close = () => Bridge.queue({ command: word });
      scripts.set(com, { script, close, rescue: () => { rescue?.(); close(); } });
      return this;
    },
  };
}

Bridge.listener = message => Modes.hear(message);
window.onload = () => Modes.sayReady();
