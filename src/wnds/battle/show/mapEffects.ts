// What a map does to everybody on it. Thunder strikes without being seen.
import { Color } from '../../../engine';
import { E_BattleZIndex, E_BDWorldEvent, E_ImageExtendType, E_MapEffectType } from '../../../shared/enums';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { animation, effect, enlarged, hear, ONCE, type View } from './effects';

const { ActorCover } = E_BattleZIndex;
const { None, FixAll } = E_ImageExtendType;
const GAS_SPEED = 0.7;
const MUD = new Color(130, 150, 70);

const ShowMapEffect_1001 = effect(E_BDWorldEvent.MapEffect_1001_Zone, animation('hero/cao_cao/zhen_dang_bo', ActorCover), {
  fit: FixAll,
  color: MUD,
});

const GAS = animation('prop/poison_gas', ActorCover, { ...ONCE, timeScale: GAS_SPEED, ...enlarged(1.2) });
const ShowMapEffect_6001 = effect(E_BDWorldEvent.MapEffect_6001_Gas_Zone, GAS, {
  fit: None,
  follows: true,
  // The rise is stretched by the same factor as the slowed animation: 0.36 / 0.7 is about 0.51 s.
  // Both change together with GAS_SPEED.
  shown: (show, layer) => void ShowActorUtils.animate(layer, show.tweenNode, [{ by: { y: 50 }, in: 0.36 / GAS_SPEED }]),
});

/** A kind is drawn from the moment at which it is announced. */
export const ShowMapEffect: View = (layer) => {
  // Made anew for each layer, so every scene registers its own views. A kind without an entry,
  // such as thunder, is passed over.
  const unseen = new Map<number, View>([
    [E_MapEffectType.Morass, ShowMapEffect_1001],
    [E_MapEffectType.PoisonGas, ShowMapEffect_6001],
  ]);
  hear(layer, E_BDWorldEvent.MapEffectNew, undefined, ({ id }) => {
    // Calling the view registers its listener. The entry is removed afterwards, since a second
    // announcement would register it again and draw each zone twice.
    unseen.get(id)?.(layer);
    unseen.delete(id);
  });
};
