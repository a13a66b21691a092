/*
 * Registers staged scenes of the mansion and its windows under names, so that one can be looked at
 * without playing up to it. A sample either stages the mansion through atMansion, often acting on
 * it in the callback, or opens a window directly. Some also change MyServer.sdPlayer, the shared
 * player, to bring about the state they show.
 */
import { IAsync } from '../../api/event/IAsync';
import { E_Timer } from '../../api/timer/E_Timer';
import { CDNewspaper } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { GameReward, Player } from '../../data/struct';
import type { HeroActor } from '../../data/struct_business';
import { sample } from '../../samples';
import { E_AsyncEvent, E_HeroConfigId, E_ResId, E_SyncEvent } from '../../shared/enums';
import { PopImpInfoLayer } from '../hud/PopImpInfoLayer';
import { BIZWorld } from './data/BIZWorld';
import { BIZHero } from './data/hero/BIZHero';
import { atMansion, press } from './inBusiness';
import { BIZLayerHero } from './layers/BIZLayerHero';
import { WndVenueUnlockComplete } from './mansion/WndVenueUnlockComplete';
import { WndOfflineReward } from './news/WndOfflineReward';
import { WndStreetDaily } from './news/WndStreetDaily';

/** The mansion after somebody has pressed one of its buttons. */
const pressed = (button: string) => (): void => atMansion((mansion) => press(mansion, button));

sample('business/mansion', () => atMansion());
sample('business/mansion of a new player', () => {
  const { playerId } = MyServer.sdPlayer;
  // A fresh player under the old id, put in place before the mansion is staged so that it is built
  // from the new data.
  MyServer.sdPlayer = Player.create({ playerId });
  atMansion();
});
sample('business/mansion menu', pressed('click_node'));
sample('business/mansion welfare', pressed('btn_fu_li'));
sample('business/mansion news', () =>
  atMansion(() => {
    MyServer.sdPlayer.chapter.autoFightPass = true;
    IAsync.dispatch(E_AsyncEvent.ReceiveCustomerLimitMessage, '还有12位顾客正在来的路上');
    // Sent once with each value of the flag, so one sample goes through both cases.
    IAsync.dispatch(E_AsyncEvent.AutoBattleFinish, true);
    IAsync.dispatch(E_AsyncEvent.AutoBattleFinish, false);
  }),
);
sample('business/mansion wish met', () =>
  atMansion((mansion) => {
    PopImpInfoLayer.add('<color=#e9653c>小红帽</c>如愿以偿体验到了<color=#e9653c>街头沙袋</c>');
    // The message is not added to the mansion itself, so it is cleared by hand when the mansion
    // goes.
    mansion.on(E_SyncEvent.NodeDestroy, PopImpInfoLayer.clear);
  }),
);
sample('business/hall opened', () => atMansion(() => WndVenueUnlockComplete.open(() => {})));
sample('business/offline income', () => {
  MyServer.sdPlayer.business.offlineIncomeTime = 3.4 * E_Timer.Hour;
  WndOfflineReward.open(GameReward.create({ res: { [E_ResId.Coin]: 579_000, [E_ResId.Book]: 21_400, [E_ResId.EnergyShards]: 860 } }));
});
sample('business/newspaper', () => WndStreetDaily.open(CDNewspaper.dataMap.getValues()[0]));
sample('business/mansion heroes', () =>
  atMansion(({ scene }) => {
    const come = (id: E_HeroConfigId, hasTalked: boolean): HeroActor => BIZHero.create(scene.venueActor, id, true, hasTalked) as HeroActor;
    BIZLayerHero.addNeedTalk(come(E_HeroConfigId.HouYi, false), scene, () => {});
    BIZLayerHero.addNeedRecruitTip(come(E_HeroConfigId.LiBai, true), scene);
    // They come from beyond the edge.
    BIZWorld.update(scene.venueActor.world, 16_000);
  }),
);
