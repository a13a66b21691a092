// What the players' weapons look like in use.
import { MyImage } from '../../../api/nodes/MyImage';
import type { PlayerActor } from '../../../data/struct_battle';
import { animate, Color } from '../../../engine';
import { E_BattleZIndex, E_BDActorEvent, E_BDWorldEvent, E_ImageExtendType, E_WeaponType } from '../../../shared/enums';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { animation, createTemplate, effect, enlarged, hear, ONCE, picture, sound, together, type View } from './effects';
import { isUsualAttack, KNIFE, sweepOnce } from './heros/attacks';
import { pin } from './pins';

/**
 * Picks a view by the id of the player's weapon and lets it subscribe to the events that it draws.
 * What the world announces goes through shared views, set up once for a layer; what a player's own
 * actor announces is set up for each player. PoDao and MoYinQin need both, so their views call a
 * shared one beside their own listener. An id without an entry in WEAPONS draws nothing.
 */
const event = E_BDWorldEvent;
const { Halo, FlyActor } = E_BattleZIndex;
const { FixWidth, FixScale, FixAll } = E_ImageExtendType;
const BURST = 'weapon/chao_neng_pao_pao_qiang/bubble_boom';
const BIG_BURST = 'weapon/chao_neng_pao_pao_qiang/big_bubble_boom';
const FOAM = 'weapon/chao_neng_pao_pao_qiang/bao_zha_can_liu';
const HOLE = 'weapon/hei_dong_mo_dao_shu/hei_dong_mo_dao_shu';
const ICE_SWORD = 'weapon/han_bing_jian/han_bing_jian';
const BIG_BUBBLE = 2;
const SLEEP_S = 0.3;
const HALO_SIZE = 360;
const FROST = new Color(170, 225, 255);

type WeaponView = (layer: BattleLogicLayer, player: PlayerActor) => void;

/** What the world announces is drawn once, however many players carry the weapon. */
const shared =
  (key: string, ...views: View[]): WeaponView =>
  (layer) => {
    // The first call for a key finds nothing stored and sets the views up; later ones get a truthy
    // answer and stop. Without this, two players with the same weapon would draw each burst twice.
    // The key must be unique to its views, or the second user of it would show nothing.
    if (!layer.justInitOnceMap.put(key, true)) together(...views)(layer);
  };

const killWaves = shared('Weapon_1000', effect(event.Weapon_1000, KNIFE, { fit: FixWidth }));

const ShowWeapon_PoDao: WeaponView = (layer, player) => {
  // Made once for the player and used again for each of his sweeps.
  const template = createTemplate(layer, KNIFE, player);
  hear(layer, E_BDActorEvent.StartReleaseSkill, player, (skillId) => {
    // Other skills of the player raise the same event, so they are sorted out here.
    if (layer.activeInHierarchy && isUsualAttack(skillId)) sweepOnce(layer, player, template, FixWidth);
  });
  killWaves(layer, player);
};

const ShowWeapon_HeiJingQuanBi = sound(E_BDActorEvent.Weapon_1001_Fire, 'fashezhuangzhi');

const burstBubbles: View = (layer) => {
  // One template serves both kinds of bubble; its picture and size are filled in at each burst.
  const burst = createTemplate(layer, animation('', FlyActor, ONCE));
  hear(layer, event.Weapon_1002_Boom, undefined, (zone, kind) => {
    if (!layer.activeInHierarchy) return;
    const isBig = kind === BIG_BUBBLE;
    // This changes the template itself, so it must come before followWarnZone is given it. Both
    // values are set each time, or a small burst after a big one would keep the big one's look.
    // The big bubble has a picture of its own and is enlarged by 1, the other by 1.5.
    Object.assign(burst, enlarged(isBig ? 1 : 1.5), { url: isBig ? BIG_BURST : BURST });
    ShowActorUtils.followWarnZone(layer, zone, burst, { fit: FixScale });
    BDAudioUtils.playInBattle(layer.world, 'pao_pao_qiang');
  });
};

const ShowWeapon_PaoPaoQiang = shared(
  'Weapon_1002',
  burstBubbles,
  effect(event.Weapon_1002_HitZone, animation(FOAM, Halo, { timeScale: 0.618 }), { fit: FixScale }),
);

const ShowWeapon_HeiDongMoDaoShu = shared(
  'Weapon_1003',
  effect(event.Weapon_1003_Hole, animation(HOLE, Halo, { timeScale: 0.8, ...enlarged(2) }), {
    fit: FixScale,
    top: [`${HOLE}_top`, 1_300_000],
  }),
);

const ShowWeapon_BingShuangZhiJian = shared(
  'Weapon_1004',
  effect(event.Weapon_1004_Zone, animation(ICE_SWORD, FlyActor, enlarged(2.5)), {
    fit: FixAll,
    follows: true,
    turns: true,
    top: [`${ICE_SWORD}_final`, 1_400_000],
    sound: 'icesword',
  }),
  effect(event.Weapon_1004_BoomIce, animation('hero/cao_cao/zhen_dang_bo', FlyActor, ONCE), {
    fit: FixScale,
    color: FROST,
    ifActive: true,
  }),
);

const soundRings = shared(
  'Weapon_1005',
  effect(event.Weapon_1005_WaveRing, picture('images/battle/bullet/weapon_1005_wave', FlyActor), { fit: FixAll, follows: true }),
);

const ShowWeapon_MoYinQin: WeaponView = (layer, player) => {
  soundRings(layer, player);
  hear(layer, E_BDActorEvent.Weapon_1005_Sleep, player, (radius) => {
    const halo = new MyImage('images/battle/skill/electric_halo_2');
    // It grows from nothing to the diameter of the circle, measured against HALO_SIZE: a radius of
    // 90 ends at a scale of 180 / 360 = 0.5. After SLEEP_S it is destroyed.
    halo.scale = 0;
    pin(layer, player, halo, { on: FlyActor, dy: () => 0 });
    // It grows even while the battle stands.
    animate(halo, [{ to: { scale: (2 * radius) / HALO_SIZE }, in: SLEEP_S }, () => halo.destroy()]);
  });
};

const WEAPONS: Readonly<Record<number, WeaponView | undefined>> = {
  [E_WeaponType.PoDao]: ShowWeapon_PoDao,
  [E_WeaponType.HeiJingQuanBi]: ShowWeapon_HeiJingQuanBi,
  [E_WeaponType.PaoPaoQiang]: ShowWeapon_PaoPaoQiang,
  [E_WeaponType.HeiDongMoDaoShu]: ShowWeapon_HeiDongMoDaoShu,
  [E_WeaponType.BingShuangZhiJian]: ShowWeapon_BingShuangZhiJian,
  [E_WeaponType.MoYinQin]: ShowWeapon_MoYinQin,
};

/** For each player. */
export const ShowPlayerWeapon: WeaponView = (layer, player) => WEAPONS[player.player.weapon.config?.id ?? 0]?.(layer, player);
