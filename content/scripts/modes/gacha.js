// Around a draw: before it, at its beginning, at its end, after it, and at the stamp sheet. Each message names its `gacha_id`.
'use strict';

for (const com of ['gachas_prestart', 'gachas_start', 'gachas_end', 'gachas_postend', 'gachas_sheetinfo', 'gachas_sheetchange'])
  mode('top').phase(com, () => {});
