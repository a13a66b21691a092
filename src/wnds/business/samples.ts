import './feature';
import { sample } from '../../samples';
import { deviceData, pathGrids } from '../login/venueFiles';
import { BIZWorld } from './data/BIZWorld';
import { WndMansion } from './mansion/WndMansion';

/** World time until people are everywhere. */
const LIVED_MS = 9000;

/** The business needs its maps before it can begin. */
function inBusiness(open: () => unknown): void {
  pathGrids.load(() =>
    deviceData.load(() => {
      BIZWorld.destroy();
      const world = BIZWorld.create();
      open();
      BIZWorld.update(world, LIVED_MS);
    }),
  );
}

sample('business/mansion', () => inBusiness(() => WndMansion.open()));
