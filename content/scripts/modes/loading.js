// Company while the game loads. A battle of the tutorial does not begin before the "end" that answers "loading_end".
'use strict';

mode('loading').phase('loading_end', () => {});
