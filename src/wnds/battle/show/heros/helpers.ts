// What those do who fight at a hero's side: creatures, machines and images of himself.
import { MathUtils } from '../../../../api/math/MathUtils';
import { ITimer } from '../../../../api/timer/ITimer';
import { assign } from '../../../../api/utils/assign';
import type { SBDActor, SummonedActor } from '../../../../data/struct_battle';
import { Color } from '../../../../engine';
import { E_BattleZIndex, E_BDActorEvent, E_BDWorldEvent, E_ImageExtendType, E_SummonedConfigId } from '../../../../shared/enums';
import { fill } from '../../../kit/fill';
import { BDSkill_300000 } from '../../data/skill/selects/guards';
import { BDAudioUtils } from '../../data/utils/BDAudioUtils';
import type { BattleLogicLayer } from '../../layers/BattleLogicLayer';
import { ShowActorUtils } from '../../layers/ShowActorUtils';
import { animation, createTemplate, effect, FROM_LEFT, hear, ONCE, picture, tint, together, type View } from '../effects';
import { pin, withPrefab } from '../pins';
import { type HeroView, heroShow, isUsualAttack, KNIFE, knife, layOnAttack, sweepOnce } from './attacks';
import { addTrail } from './trails';

const { Halo, ActorCover, FlyActor, KnifeLight } = E_BattleZIndex;
const { None, FixWidth, FixScale, FixAll } = E_ImageExtendType;
const { ZhaDanRen, HuaMuLan_Solider } = E_SummonedConfigId;
const BLAST = 'skill/tuzizha';

// ---- by hero ----

/** Bullets that wait for his next release. */
const magazine: HeroView = (layer, hero) =>
  withPrefab(layer, 'ui/battle/hero/da_er_wen/danjia', hero, (counter) => {
    // Counts 0 as long as the hero has no such skill data.
    const tell = (): void => fill(counter, { bullet_num: `${hero.hero.daErWen?.storageBullet ?? 0}` });
    // Filled once by hand, since the event only comes when the number changes.
    tell();
    hero.on(E_BDActorEvent.DaErWen_BulletStorageUpdate, counter, tell);
    // Worked out from the hero's own size, so the counter stands 20 above his head: with a
    // halfHeight of 60 it lies at 80.
    pin(layer, hero, counter, { dy: ({ halfHeight }) => halfHeight + 20 });
  });

const BOMB = animation('hero/da_er_wen/darwin_bomb', FlyActor, { ...ONCE, ...FROM_LEFT });
export const ShowDaErWen = heroShow('daErWen', effect(E_BDActorEvent.DaErWen_BulletBoom, BOMB, { fit: FixAll, ifActive: true }), magazine);

/** Lightning plays around his images; those who charge leave a trail. */
const swordsmen: HeroView = (layer, hero) => {
  const lightning = createTemplate(layer, animation('hero/li_bai/li_bai_lighting', ActorCover), hero);
  // Shared by both kinds of images. Only the soldiers get the trail and the sound in addition.
  const appear = (image: SBDActor): void => {
    ShowActorUtils.followActor(layer, image, lightning, { angle: 0, endsWithActor: true }).zIndexOffset = 1;
  };
  hear(layer, E_BDActorEvent.LiBai_ShadowBorn, hero, appear);
  hear(layer, E_BDActorEvent.LiBai_SoliderBorn, hero, (soldier) => {
    appear(soldier);
    addTrail(layer, soldier, 'battle/libai_solider_trail');
    BDAudioUtils.playInBattle(hero.world, 'libai_skill');
  });
};

export const ShowLiBai = heroShow('liBai', swordsmen, knife);

/** They sink when they dive at their enemies. */
const machines: HeroView = (layer, hero) => {
  const machine = createTemplate(layer, picture('images/battle/hero/wu_ze_tian/wu_ren_ji', ActorCover), hero);
  hear(layer, E_BDActorEvent.WuZeTian_MachineCreate, hero, (flying) => {
    const show = ShowActorUtils.followWarnZone(layer, flying.zone, machine, { fit: None, follows: true });
    // Following the zone gives the place on the ground only. The height is kept on the machine
    // itself and has to be carried over in each frame, or the dive would not be seen.
    const rise = (): void => void (show.posZ = flying.posZ);
    // Sets the height before the first frame of the loop, so that the machine does not appear on
    // the ground for a moment.
    rise();
    ITimer.frameLoop(1, show, rise, null, layer.worldTimer);
  });
};
const machineBursts = effect(E_BDActorEvent.WuZeTian_MachineBoom, animation('hero/cao_cao/zhen_di_tie_quan', Halo, ONCE), {
  // The event hands over the machine, not an area, so the zone of the burst has to be picked out
  // of it.
  zone: ({ boomZone }) => boomZone,
  fit: FixAll,
  ifActive: true,
});

export const ShowWuZeTian = heroShow('wuZeTian', machines, machineBursts);

// ---- by kind, once for each scene ----

const onAttackOf = (layer: BattleLogicLayer, isOne: (unit: SummonedActor['summoned']) => unknown, attack: (unit: SBDActor) => void): void =>
  hear(layer, E_BDWorldEvent.ActorStartReleaseSkill, undefined, (actor, skillId) => {
    // This world event comes for all actors, so heroes and monsters without summoned data, other
    // kinds and special skills are sorted out here. For isOne any truthy answer counts.
    if (actor.summoned && isOne(actor.summoned) && isUsualAttack(skillId)) attack(actor);
  });

const sweepOf =
  (isOne: (unit: SummonedActor['summoned']) => unknown): View =>
  (layer) => {
    // One template serves all units of the kind, therefore it is made without a hero.
    const template = createTemplate(layer, KNIFE);
    onAttackOf(layer, isOne, (unit) => sweepOnce(layer, unit, template, FixWidth));
  };

const FIRE = 'images/battle/skill/fire_path/huoqiang_';

/** Two flames at each place, which fade as long as it slows. */
export const burningTrail: View = (layer) => {
  // The two layers of fire differ in size, the second being 0.8 of the first. Their pictures are
  // chosen anew for each place.
  const flames = (['a', 'b'] as const).map((name) => {
    const scale = name === 'a' ? 1 : 0.8;
    return { name, template: createTemplate(layer, picture('', ActorCover, { scaleX: scale, scaleY: scale })) };
  });
  hear(layer, E_BDWorldEvent.LiuBeiShiBing_SlowDown, undefined, (zone, soldier) => {
    // Taken from the hero who summoned the soldier. If any link on the way is missing it is 0, and
    // the flames fade at once.
    const lasts = soldier.summoned?.belongActor.hero?.liuBei?.trailDuration ?? 0;
    for (const { name, template } of flames) {
      // Has to be set before the show is made from the template. The letter and a drawn number
      // complete the name, as in huoqiang_a3.
      template.url = `${FIRE}${name}${MathUtils.random(1, 4)}`;
      const { tweenNode } = ShowActorUtils.followWarnZone(layer, zone, template, { fit: FixScale, follows: true });
      tweenNode.angle = soldier.move.angle;
      // The duration is in milliseconds and the fade in seconds, ending 100 ms early: 3000 gives
      // 2.9 s. Values below 100 would turn negative and are held at 0.
      ShowActorUtils.animate(layer, tweenNode, [{ to: { opacity: 0 }, in: Math.max(0, lasts - 100) / 1000 }]);
    }
  });
};

/** Also those who are there already. */
function eachOf(layer: BattleLogicLayer, kind: E_SummonedConfigId, meet: (unit: SummonedActor) => void): void {
  const look = (unit: SummonedActor): void => {
    if (unit.summoned.config.id === kind) meet(unit);
  };
  // Units already present send no further creation event, so they are met first and the listener
  // is added afterwards. Both run in one go, so no unit is met twice.
  for (const unit of layer.world.getSummonedValues()) look(unit);
  hear(layer, E_BDWorldEvent.SummonedCreate, undefined, look);
}

const SHADOW_EVERY_MS = 200;
const SHADOW_WAY = 8;
const SHADOW_MS = 800;

/** Soldiers on the move leave shadows of themselves. */
const shadows: View = (layer) => {
  const art = picture('images/battle/hero/hua_mu_lan/solider_shadow', ActorCover, { autoDestroy: true, stayTime: SHADOW_MS });
  const template = createTemplate(layer, art);
  eachOf(layer, HuaMuLan_Solider, (soldier) => {
    let last = { x: 0, y: 0 };
    const leave = (): void => {
      const { x, y } = soldier;
      const figure = layer.getActorShow(soldier)?.sysNode;
      // Adds the ways along x and y instead of taking the true distance: 3 and 4 make 7 and leave
      // nothing, 5 and 4 make 9 and leave a shadow. The last place changes only with a shadow, so
      // slow steps add up.
      if (!figure || Math.abs(x - last.x) + Math.abs(y - last.y) < SHADOW_WAY) return;
      last = { x, y };
      const { tweenNode } = ShowActorUtils.followActor(layer, soldier, template, { angle: 0, follows: false });
      // Copies the side the soldier faces, but not his size.
      assign(tweenNode, { opacity: 188, scaleX: Math.sign(figure.scaleX) });
      // Ends at an opacity of 32 just when the template's stayTime removes the shadow, so it never
      // fades out fully.
      ShowActorUtils.animate(layer, tweenNode, [{ to: { opacity: 32 }, in: SHADOW_MS / 1000 }]);
    };
    ITimer.loop(SHADOW_EVERY_MS, soldier, leave, null, layer.worldTimer);
  });
};

const soldierCuts: View = (layer) => {
  const shape = { ...FROM_LEFT, delay: 68, dx: 20, stayTime: 200, autoDestroy: true };
  const cut = createTemplate(layer, picture('images/battle/hero/hua_mu_lan/solider_wave_knife', KnifeLight, shape));
  const isSoldier = ({ huaMuLanSoldier }: SummonedActor['summoned']): boolean => !!huaMuLanSoldier;
  onAttackOf(layer, isSoldier, (soldier) => {
    const { tweenNode } = layOnAttack(layer, soldier, cut, FixWidth);
    if (!soldier.releaseSkill.normalAttack) return;
    tweenNode.opacity = 173;
    // The wait of 0.068 s matches the delay of 68 ms in the shape, and the two moves of 0.1 s
    // match its stayTime of 200 ms. Change them together. The second move repeats x so that the
    // cut stays where the first one brought it.
    ShowActorUtils.animate(layer, tweenNode, [0.068, { by: { x: 10 }, in: 0.1 }, { to: { x: 10, opacity: 50 }, in: 0.1 }]);
  });
};

const RED = new Color(255, 90, 80);

/** Those of the last level are red. */
const redBombs: View = (layer) => {
  const redden = (unit: SBDActor): void => {
    const show = unit.summoned?.config.id === ZhaDanRen ? layer.getActorShow(unit) : null;
    // The level is read when the unit is met. Bombs made before the last level was reached keep
    // their colour.
    if (show && BDSkill_300000.of(layer.world)?.reach6) tint(show, RED);
  };
  // As with eachOf, those already there come first. A unit without a show is passed over.
  for (const unit of layer.world.getSummonedValues()) redden(unit);
  hear(layer, E_BDWorldEvent.ActorCreate, undefined, redden);
};

/**
 * The burst waits 400 ms here, while that of ShowZhaDanRen starts at once with the same animation.
 */
export const ShowGeDouTu = together(
  effect(E_BDWorldEvent.GeDouTu_Boom, animation(BLAST, FlyActor, { ...ONCE, delay: 400 }), { fit: FixAll }),
  sweepOf(({ geDouTu }) => geDouTu),
);
export const ShowMeiRenYu = sweepOf(({ meiRenYu }) => meiRenYu);
export const ShowZhaDanRen = together(
  effect(E_BDWorldEvent.ZhaDanRen_Boom, animation(BLAST, FlyActor, ONCE), { fit: FixScale, sound: 'bomber' }),
  redBombs,
);
export const ShowHuaMuLanSolider = together(shadows, soldierCuts);
