// What a map does to everybody on it. Thunder strikes without being seen.
import { E_BattleZIndex, E_BDWorldEvent, E_ImageExtendType } from '../../../shared/enums';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { animation, effect, enlarged, ONCE, type View } from './effects';

const { ActorCover } = E_BattleZIndex;
const { None, FixAll } = E_ImageExtendType;
const GAS_SPEED = 0.7;

export const mapEffectViews: readonly View[] = [
  effect(E_BDWorldEvent.MapEffect_1001_Zone, animation('hero/cao_cao/zhen_dang_bo', ActorCover), { fit: FixAll }),
  effect(
    E_BDWorldEvent.MapEffect_6001_Gas_Zone,
    animation('prop/poison_gas', ActorCover, { ...ONCE, timeScale: GAS_SPEED, ...enlarged(1.2) }),
    {
      fit: None,
      follows: true,
      shown: (show, layer) => void ShowActorUtils.animate(layer, show.tweenNode, [{ by: { y: 50 }, in: 0.36 / GAS_SPEED }]),
    },
  ),
];
