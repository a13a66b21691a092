// What the players' weapons look like in use.
import { MyImage } from '../../../api/nodes/MyImage';
import type { PlayerActor } from '../../../data/struct_battle';
import { animate } from '../../../engine';
import { E_BattleZIndex, E_BDActorEvent, E_BDWorldEvent, E_ImageExtendType, E_WeaponType } from '../../../shared/enums';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { animation, createTemplate, effect, enlarged, hear, ONCE, picture, sound, type View } from './effects';
import { isUsualAttack, KNIFE, sweepOnce } from './heros/attacks';
import { pin } from './pins';

const event = E_BDWorldEvent;
const { Halo, FlyActor } = E_BattleZIndex;
const { FixWidth, FixScale, FixAll } = E_ImageExtendType;
const BUBBLES = 'weapon/chao_neng_pao_pao_qiang/';
const HOLE = 'weapon/hei_dong_mo_dao_shu/hei_dong_mo_dao_shu';
const ICE_SWORD = 'weapon/han_bing_jian/han_bing_jian';
const BIG_BUBBLE = 2;
const SLEEP_S = 0.3;

/** Set up for each player, whatever he carries. */
export function showWeapon(layer: BattleLogicLayer, player: PlayerActor): void {
  const { weapon } = player.player;
  if (weapon.config?.id === E_WeaponType.PoDao) {
    const template = createTemplate(layer, KNIFE, player);
    hear(layer, E_BDActorEvent.StartReleaseSkill, player, (skillId) => {
      if (layer.activeInHierarchy && isUsualAttack(skillId)) sweepOnce(layer, player, template, FixWidth);
    });
  }
  sound(E_BDActorEvent.Weapon_1001_Fire, 'fashezhuangzhi')(layer, player);
  hear(layer, E_BDActorEvent.Weapon_1005_Sleep, player, (radius) => {
    const halo = new MyImage('images/battle/skill/electric_halo_2');
    halo.scale = 0;
    pin(layer, player, halo, { on: FlyActor, dy: () => 0 });
    // It grows even while the battle stands.
    animate(halo, [{ to: { scale: (2 * radius) / 360 }, in: SLEEP_S }, () => halo.destroy()]);
  });
}

const burstBubbles: View = (layer) => {
  const burst = createTemplate(layer, animation('', FlyActor, ONCE));
  hear(layer, event.Weapon_1002_Boom, undefined, (zone, kind) => {
    if (!layer.activeInHierarchy) return;
    const isBig = kind === BIG_BUBBLE;
    Object.assign(burst, enlarged(isBig ? 1 : 1.5), { url: `${BUBBLES}${isBig ? 'big_bubble_boom' : 'bubble_boom'}` });
    ShowActorUtils.followWarnZone(layer, zone, burst, { fit: FixScale });
    BDAudioUtils.playInBattle(layer.world, 'pao_pao_qiang');
  });
};

export const weaponViews: readonly View[] = [
  effect(event.Weapon_1000, KNIFE, { fit: FixWidth }),
  burstBubbles,
  effect(event.Weapon_1002_HitZone, animation(`${BUBBLES}bao_zha_can_liu`, Halo, { timeScale: 0.618 }), { fit: FixScale }),
  effect(event.Weapon_1003_Hole, animation(HOLE, Halo, { timeScale: 0.8, ...enlarged(2) }), {
    fit: FixScale,
    top: [`${HOLE}_top`, 1_300_000],
  }),
  effect(event.Weapon_1004_Zone, animation(ICE_SWORD, FlyActor, enlarged(2.5)), {
    fit: FixAll,
    follows: true,
    turns: true,
    top: [`${ICE_SWORD}_final`, 1_400_000],
    sound: 'icesword',
  }),
  effect(event.Weapon_1004_BoomIce, animation('hero/cao_cao/zhen_dang_bo', FlyActor, ONCE), { fit: FixScale, ifActive: true }),
  effect(event.Weapon_1005_WaveRing, picture('images/battle/bullet/weapon_1005_wave', FlyActor), { fit: FixAll, follows: true }),
];
