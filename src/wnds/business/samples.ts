import './feature';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { TouchEventCtrl } from '../../api/nodes/button/TouchEventCtrl';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { Player } from '../../data/struct';
import { sample } from '../../samples';
import { deviceData, pathGrids } from '../login/venueFiles';
import { BIZWorld } from './data/BIZWorld';
import { WndMansion } from './mansion/WndMansion';

/** World time until people are everywhere. */
const LIVED_MS = 9000;
const HUD_MS = 500;

/** The business needs its maps before it can begin. */
function inBusiness(open: () => unknown): void {
  pathGrids.load(() =>
    deviceData.load(() => {
      TouchEventCtrl.lastTouchEventDispatchTime = ITimer.getFrameTime();
      BIZWorld.destroy();
      const world = BIZWorld.create();
      open();
      BIZWorld.update(world, LIVED_MS);
    }),
  );
}

/** The mansion after somebody has pressed one of its buttons. */
const pressed = (button: string) => (): void =>
  inBusiness(() => {
    const mansion = WndMansion.open();
    ITimer.once(HUD_MS, mansion, () => {
      const node = NodeUtils.need(mansion, button);
      node.emit('touch-end', { type: 'touch-end', isClick: true, target: node, currentTarget: node });
    });
  });

sample('business/mansion', () => inBusiness(() => WndMansion.open()));
sample('business/mansion of a new player', () => {
  const { playerId } = MyServer.sdPlayer;
  MyServer.sdPlayer = Player.create({ playerId });
  inBusiness(() => WndMansion.open());
});
sample('business/mansion menu', pressed('btn_expand'));
sample('business/mansion welfare', pressed('btn_fu_li'));
