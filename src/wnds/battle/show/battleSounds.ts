// What a battle sounds like.
import type { EffectName } from '../../../api/audio/sounds';
import type { SBDWorld } from '../../../data/struct_battle';
import { E_BDWorldEvent, E_NormalAttackType } from '../../../shared/enums';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';

const event = E_BDWorldEvent;
/**
 * Each sound is listed once with the events that cause it. A further event needs just an entry
 * here, as initAudioListener goes through the list.
 */
const SOUNDS: readonly [EffectName, readonly E_BDWorldEvent[]][] = [
  [
    'explosion',
    [
      event.Skill_30000_Bullet_Boom,
      event.Skill_250000_PotBoom,
      event.Skill_250000_SmallFireBoom,
      event.ZhaDanRen_Boom,
      event.GeDouTu_Boom,
      event.DaErWen_BulletBoom,
      event.MoZhaTe_BulletBoom,
      event.WuZeTian_MachineBoom,
      event.LiuBei_ShiBing_Boom,
    ],
  ],
  ['heidong', [event.Weapon_1003_PullTarget, event.Skill_250000_PullTarget]],
];
/**
 * An empty name marks a kind of attack that is known and silent. A kind that is missing here is
 * reported when it is used.
 */
const SWINGS: Readonly<Record<number, EffectName | '' | undefined>> = {
  [E_NormalAttackType.Rod]: 'huigun',
  [E_NormalAttackType.Knife]: 'huidao',
  [E_NormalAttackType.Sword]: 'huijian',
  [E_NormalAttackType.Fist]: 'kuaisuchuquan',
  [E_NormalAttackType.Fire]: '',
  [E_NormalAttackType.Chant]: '',
};

export function initAudioListener(layer: BattleLogicLayer): void {
  const { world } = layer;
  const play = (name: EffectName): void => BDAudioUtils.playInBattle(world, name);
  // Blows against players are left out, as the event comes for actors of either sort.
  world.on(event.ActorReceiveHit, layer, (actor) => void (actor.monster && play('hit_enemy')));
  world.on(event.NormalAttackRelease, layer, ({ attackType }) => {
    const name = SWINGS[attackType];
    // The empty name fails this test and also the next one, so silent kinds pass without a word,
    // and only undefined leads to the warning.
    if (name) play(name);
    else if (name === undefined) console.warn(`unknown normal attack type in active skill effect. type = ${attackType}.`);
  });
  // Every event gets a listener of its own, and all of them belong to the layer.
  for (const [name, events] of SOUNDS) for (const one of events) listen(world, one, layer, () => play(name));
}

/** Whatever the event carries. */
function listen(world: SBDWorld, one: number, owner: object, act: () => void): void {
  world.on(one, owner, act, null);
}
