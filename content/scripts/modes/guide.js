// What the guide says on the menu screens.
'use strict';

/** By the place that a screen names: a text, or a script that gets the screen's `param`. Elsewhere she keeps silent. */
const guides = {};

mode('top').on('guide', ({ place, param }) => {
  const entry = guides[place];
  if (typeof entry === 'function') return entry(param);
  if (entry) guide(entry);
});
