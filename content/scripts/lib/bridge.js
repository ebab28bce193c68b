// The wire between the page and the game: commands go out in batches, answers and messages come in.
'use strict';

const Bridge = {
  /** The game drops longer texts; better to hear of it here, where the script can still be ended. */
  longestPost: 4 << 20,

  /** Commands that have not been posted yet. */
  outbox: [],

  /** Who waits for which answer, by the command's id. */
  askers: new Map(),
  lastId: 0,

  /** Hears every message of the game. */
  listener: () => {},

  /** Queues a command. With `answered`, the game reports when it is done. */
  queue(command, answered) {
    if (answered) {
      command = { ...command, callBack: true, id: ++this.lastId };
      this.askers.set(command.id, answered);
    }
    this.outbox.push(command);
  },

  /** Posts what is queued as one batch: the game runs it in one frame, as far as nothing in it waits. */
  flush() {
    const batch = this.outbox.splice(0);
    if (batch.length === 0) return;
    const text = encodeURIComponent(JSON.stringify(batch));
    if (text.length > this.longestPost) throw new RangeError(`a batch of ${text.length} letters is too long for the game`);
    post(text);
  },

  /** With a new mode the game has cancelled every command; their answers will never come. */
  forget() {
    this.outbox.length = 0;
    this.askers.clear();
  },
};

// The three functions that the game calls.

function UnityCallBack(reply) {
  // A refused command is answered even if nobody asked.
  if (!reply.result) console.warn('the game refused a command; the line before this one in the log tells which');
  const answered = Bridge.askers.get(reply.id);
  Bridge.askers.delete(reply.id);
  answered?.(reply);
}

function JSUnityCall2(message) {
  Bridge.listener(message);
}

/** A message that had to wait for "ready" comes as text. */
function JSUnityCall(text) {
  Bridge.listener(JSON.parse(text));
}
