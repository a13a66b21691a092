// `node tools/run.mjs tools/art/index.ts` draws the icons that come in great numbers. What it writes is kept with the other pictures;
// run it again after a change here or when new things join the tables. With words behind it, it writes only paths that hold one.
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { activityPictures } from './activityScreens';
import { arenaLayouts, arenaPictures } from './arenas';
import { attributeIcons } from './attributes';
import { battleScreenPictures } from './battleScreens';
import { belongingIcons } from './belongings';
import { boardPictures } from './board';
import { clubPictures } from './clubs';
import { courtPictures } from './court';
import { devicePictures } from './devices';
import { drawPictures } from './draws';
import { effectFiles } from './effects';
import { entryPictures } from './entries';
import { fighterFiles } from './fighters';
import { figurePictures, heroFigures } from './figures';
import { gamePictures } from './games';
import { giftPictures } from './gifts';
import { groundFiles } from './grounds';
import { heroEffectFiles } from './heroEffects';
import { heroIcons } from './heroes';
import { heroScreenIcons, heroScreenPictures } from './heroScreens';
import { interiorPictures } from './interiors';
import { floorPictures, itemIcons } from './items';
import { mansionPictures } from './mansion';
import { modePictures } from './modes';
import { monsterFiles, monsterPictures } from './monsters';
import { ornamentFiles } from './ornaments';
import { peopleFigures, peoplePictures } from './people';
import { performanceFiles } from './performances';
import { phonePictures } from './phone';
import { playerPictures } from './players';
import { privilegePictures } from './privileges';
import { raidPictures } from './raid';
import { roomFiles } from './rooms';
import { royalePictures } from './royale';
import { runPictures } from './runs';
import { levelUpFrames, screenPictures } from './screens';
import { shopScreenPictures } from './shopScreens';
import { speakerPictures } from './speakers';
import { stagePictures } from './stages';
import { streetLayouts, streetPictures } from './street';
import { streetShowFiles } from './streetShows';
import { titlePictures } from './titles';
import { trashPictures } from './trash';
import { weatherFiles } from './weather';

/**
 * Relative to the working directory, so the command has to be started in the folder that holds
 * `assets`. The paths below leave this part out.
 */
const FOLDER = 'assets';

/**
 * Keys are paths below the icon folder. The groups are spread into one object, so if two of them
 * used the same path, the later would replace the earlier without a word.
 */
const icons = { ...itemIcons(), ...heroIcons(), ...attributeIcons(), ...belongingIcons(), ...heroScreenIcons() };
/**
 * Pairs of path and drawing, still without an ending. As a list it keeps a path that occurs twice;
 * both are then written and the later one stays.
 */
const pictures = [
  ...Object.entries(icons).map(([path, picture]) => [`images/dynamic_icon/${path}`, picture]),
  ...Object.entries(screenPictures()),
  ...Object.entries(floorPictures()),
  ...Object.entries(speakerPictures()),
  ...Object.entries(stagePictures()),
  ...Object.entries(giftPictures()),
  ...Object.entries(titlePictures()),
  ...Object.entries(activityPictures()),
  ...Object.entries(drawPictures()),
  ...Object.entries(gamePictures()),
  ...Object.entries(boardPictures()),
  ...Object.entries(clubPictures()),
  ...Object.entries(courtPictures()),
  ...Object.entries(privilegePictures()),
  ...Object.entries(raidPictures()),
  ...Object.entries(royalePictures()),
  ...Object.entries(heroScreenPictures()),
  ...Object.entries(figurePictures()),
  ...Object.entries(mansionPictures()),
  ...Object.entries(modePictures()),
  ...Object.entries(monsterPictures()),
  ...Object.entries(peoplePictures()),
  ...Object.entries(phonePictures()),
  ...Object.entries(playerPictures()),
  ...Object.entries(entryPictures()),
  ...Object.entries(trashPictures()),
  ...Object.entries(streetPictures()),
  ...Object.entries(shopScreenPictures()),
  ...Object.entries(interiorPictures()),
  ...Object.entries(devicePictures()),
  ...Object.entries(battleScreenPictures()),
  ...Object.entries(runPictures()),
  ...Object.entries(arenaPictures()),
  ['plist/com/level_up', levelUpFrames()],
];
/**
 * The pictures get their ending here. The groups after them bring complete paths, with whatever
 * ending they need, and must not be moved up into the list above, or `.svg` would be added to it.
 */
const files = [
  ...pictures.map(([path, picture]) => [`${path}.svg`, picture]),
  ...Object.entries(heroFigures()),
  ...Object.entries(peopleFigures()),
  ...Object.entries(monsterFiles()),
  ...Object.entries(effectFiles()),
  ...Object.entries(heroEffectFiles()),
  ...Object.entries(fighterFiles()),
  ...Object.entries(groundFiles()),
  ...Object.entries(roomFiles()),
  ...Object.entries(ornamentFiles()),
  ...Object.entries(performanceFiles()),
  ...Object.entries(streetShowFiles()),
  ...Object.entries(weatherFiles()),
  ...Object.entries(arenaLayouts()),
  ...Object.entries(streetLayouts()),
];
/**
 * Two entries are dropped, so words count from the third on.
 */
const words = process.argv.slice(2);
/**
 * One matching word is enough, and upper and lower case differ. The path is compared with its
 * ending but without `assets/`: `res/2100` finds `images/dynamic_icon/res/21001.svg`. Everything
 * has been drawn by now, so words save writing, not drawing.
 */
const wanted = files.filter(([path]) => !words.length || words.some((word) => path.includes(word)));
for (const [path, content] of wanted) {
  const file = `${FOLDER}/${path}`;
  // Writing a file does not create its folder. With `recursive`, missing parents are made as well
  // and an existing folder is no error.
  mkdirSync(dirname(file), { recursive: true });
  // Replaces what is there. Nothing is deleted, so a picture that leaves the tables keeps its old
  // file until it is removed by hand.
  writeFileSync(file, content);
}
// Counts entries, so layouts and other files are included.
console.log(`${wanted.length} pictures`);
