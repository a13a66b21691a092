import { IAsync } from '../../api/event/IAsync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { MyServer } from '../../data/MyServer';
import { Player } from '../../data/struct';
import type { HeroActor } from '../../data/struct_business';
import { sample } from '../../samples';
import { E_AsyncEvent, E_HeroConfigId } from '../../shared/enums';
import { BIZWorld } from './data/BIZWorld';
import { BIZHero } from './data/hero/BIZHero';
import { atMansion } from './inBusiness';
import { BIZLayerHero } from './layers/BIZLayerHero';

/** The mansion after somebody has pressed one of its buttons. */
const pressed = (button: string) => (): void =>
  atMansion((mansion) => {
    const node = NodeUtils.need(mansion, button);
    node.emit('touch-end', { type: 'touch-end', isClick: true, target: node, currentTarget: node });
  });

sample('business/mansion', () => atMansion());
sample('business/mansion of a new player', () => {
  const { playerId } = MyServer.sdPlayer;
  MyServer.sdPlayer = Player.create({ playerId });
  atMansion();
});
sample('business/mansion menu', pressed('btn_expand'));
sample('business/mansion welfare', pressed('btn_fu_li'));
sample('business/mansion news', () =>
  atMansion(() => {
    MyServer.sdPlayer.chapter.autoFightPass = true;
    IAsync.dispatch(E_AsyncEvent.ReceiveCustomerLimitMessage, '还有12位顾客正在来的路上');
    IAsync.dispatch(E_AsyncEvent.AutoBattleFinish, true);
    IAsync.dispatch(E_AsyncEvent.AutoBattleFinish, false);
  }),
);
sample('business/mansion heroes', () =>
  atMansion(({ scene }) => {
    const come = (id: E_HeroConfigId, hasTalked: boolean): HeroActor => BIZHero.create(scene.venueActor, id, true, hasTalked) as HeroActor;
    BIZLayerHero.addNeedTalk(come(E_HeroConfigId.HouYi, false), scene, () => {});
    BIZLayerHero.addNeedRecruitTip(come(E_HeroConfigId.LiBai, true), scene);
    // They come from beyond the edge.
    BIZWorld.update(scene.venueActor.world, 16_000);
  }),
);
