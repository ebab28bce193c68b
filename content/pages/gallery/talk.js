const waiting = new Map();
let lastId = 0;

/** Posts a command and waits for the game's answer. */
function tell(command, more) {
  const id = ++lastId;
  post({ command, id, ...more });
  return new Promise(done => waiting.set(id, done));
}

function answer(reply) {
  waiting.get(reply.id)?.(reply.result);
  waiting.delete(reply.id);
}

const rest = milliseconds => new Promise(done => setTimeout(done, milliseconds));
