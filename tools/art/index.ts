// `node tools/run.mjs tools/art/index.ts` draws the icons that come in great numbers. What it writes is kept with the other pictures;
// run it again after a change here or when new things join the tables.
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { attributeIcons } from './attributes';
import { belongingIcons } from './belongings';
import { boardPictures } from './board';
import { gamePictures } from './games';
import { heroIcons } from './heroes';
import { itemIcons } from './items';
import { levelUpFrames, screenPictures } from './screens';

const FOLDER = 'assets';

const icons = { ...itemIcons(), ...heroIcons(), ...attributeIcons(), ...belongingIcons() };
const pictures = [
  ...Object.entries(icons).map(([path, picture]) => [`images/dynamic_icon/${path}`, picture]),
  ...Object.entries(screenPictures()),
  ...Object.entries(gamePictures()),
  ...Object.entries(boardPictures()),
  ['plist/com/level_up', levelUpFrames()],
];
for (const [path, content] of pictures) {
  const file = `${FOLDER}/${path}.svg`;
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, content);
}
console.log(`${pictures.length} pictures`);
