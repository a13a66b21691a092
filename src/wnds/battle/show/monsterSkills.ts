// What the skills of monsters look like, by type.
import { MathUtils } from '../../../api/math/MathUtils';
import { MyImage } from '../../../api/nodes/MyImage';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { assign } from '../../../api/utils/assign';
import type { MonsterActor } from '../../../data/struct_battle';
import { Color } from '../../../engine';
import { E_ActorShowType, E_BattleZIndex, E_BDActorEvent, E_BDWorldEvent, E_ImageExtendType } from '../../../shared/enums';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { getZIndexInCover } from '../layers/showPass';
import { addBossBuffState } from './bossBar';
import { animation, createTemplate, effect, enlarged, FROM_LEFT, hear, LANE, ONCE, picture, THROWN, together, type View } from './effects';
import { withPrefab } from './pins';
import { pulse } from './ShowMonster';

const event = E_BDWorldEvent;
const { Halo, UnderEffect, ActorCover, KnifeLight, FlyActor, LightningEtc, Text } = E_BattleZIndex;
const { None, FixScale, FixAll } = E_ImageExtendType;
const BULLET = 'images/battle/bullet/';
const OWN = 'images/battle/monster_skill/';
const BLAST = 'skill/tuzizha';
const FURY = 'images/battle/buff/fury';
const CIRCLE = picture('images/battle/com/warn_zone_circle', Halo);
const DANGER = new Color(255, 84, 64);
const SAFETY = new Color(120, 255, 150);
const ABOVE_WARNINGS = 2000;

/** Bullets that have a picture, by the monster that fires them. */
const SPINNING: Readonly<Record<number, string | undefined>> = {
  70301: '70301',
  70311: '70301',
  70302: '70302',
  70312: '70302',
  70401: '70401',
  70411: '70401',
  70501: '70501',
  70511: '70501',
};
/**
 * Monsters listed here have an animated blade; for the others ShowMonsterSkill_123 falls back to a
 * still picture.
 */
const BLADES: Readonly<Record<number, string | undefined>> = {
  ...Object.fromEntries([70602, 70604, 71602, 71604, 72602].map((id) => [id, 'com/green_windmill'])),
  ...Object.fromEntries([70306, 71306].map((id) => [id, 'com/pink_windmill'])),
};

// ---- 111: three rocks fall side by side from the upper right ----

const SCATTER = 35;
/**
 * Up to 35 to either side, drawn separately for x and y.
 */
const scattered = (): number => MathUtils.random(-SCATTER, SCATTER);

/**
 * The three rocks share one zone and one height and differ only in their scatter, which is drawn
 * once per rock so that each keeps its own line.
 */
const dropMeteors: View = (layer) => {
  const rock = createTemplate(layer, picture(`${OWN}meteorite_bullet`, FlyActor, enlarged(0.5)));
  hear(layer, event.Skill_Monster_111_Bullet, undefined, (meteor) => {
    const rocks = [0, 1, 2].map(() => ({
      node: ShowActorUtils.followWarnZone(layer, meteor.zone, rock, { fit: FixScale }).showNode,
      dx: scattered(),
      dy: scattered(),
    }));
    // The height is added to x and y alike, so the rocks come down at 45 degrees. With the zone at
    // (100, 50) and a scatter of (10, -5), a rock is at (410, 345) at height 300 and lands at
    // (110, 45).
    const fall = (): void => {
      const { zone, height } = meteor;
      for (const { node, dx, dy } of rocks) assign(node, { x: zone.x + height + dx, y: zone.y + height + dy });
    };
    meteor.updateFunc = fall;
    // Without this first call the rocks would stay where followWarnZone put them until updateFunc
    // is run.
    fall();
  });
};

// ---- 115 and 123: the art depends on the monster ----

const ShowMonsterSkill_115: View = (layer) => {
  const bullet = createTemplate(layer, picture('', FlyActor));
  hear(layer, event.Skill_Monster_115_Bullet, undefined, (zone, actor) => {
    // A bullet without a firing monster gets id 0, which has no entry, and is left undrawn like
    // those of unlisted monsters.
    const name = SPINNING[actor.bullet.fireActor?.monster?.config.id ?? 0];
    if (!name) return;
    // One template serves all these bullets of the layer, so its url has to be written right
    // before a show is made from it.
    bullet.url = `${BULLET}${name}_bullet`;
    ShowActorUtils.followWarnZone(layer, zone, bullet, { fit: FixScale, follows: true }).autoRotateWithFollowRadian = true;
  });
};

const ShowMonsterSkill_123: View = (layer) => {
  const blade = createTemplate(layer, picture('', FlyActor));
  hear(layer, event.Skill_Monster_123_Zone, undefined, (zone, { monster }) => {
    const moving = BLADES[monster.config.id];
    // Type and url are both written for each zone, because the zone before may have left the other
    // kind in the shared template.
    blade.type = moving ? E_ActorShowType.Animation : E_ActorShowType.Image;
    blade.url = moving ?? `${BULLET}fengche`;
    const show = ShowActorUtils.followWarnZone(layer, zone, blade, { fit: FixAll, follows: true });
    show.autoRotateWithFollowRadian = show.followZoneRectToMiddle = true;
  });
};

// ---- 116: the monster itself jumps ----

function act(layer: BattleLogicLayer, actor: MonsterActor, action: string, loop: number): void {
  // The action has to be in showConfig before bind is called, which then gets the actor with its
  // new action.
  assign(actor.showConfig, { action, loop });
  layer.bind(actor);
}

const showJumps: View = (layer) => {
  const smoke = createTemplate(layer, animation('monster_skill/jump_smoke', Halo, ONCE));
  hear(layer, event.Skill_Monster_116_Start_Jump, undefined, (_zone, actor) => {
    // Plays the jump once. A monster with id 100 gets the action 100_jump_up here and goes back to
    // plain 100 when it lands.
    if (actor.monster) act(layer, actor, `${actor.monster.config.id}_jump_up`, 1);
  });
  hear(layer, event.Skill_Monster_116_Finish_Jump, undefined, (zone, actor) => {
    // The offset is written anew for each landing, as the template is shared by monsters of
    // different heights. A height of 80 gives -20.
    smoke.dy = -actor.height / 4;
    ShowActorUtils.followWarnZone(layer, zone, smoke, { fit: None, follows: true });
    // The smoke belongs to the zone and is shown in any case; only the sound and the change of
    // action need the monster.
    if (!actor.monster) return;
    BDAudioUtils.playInBattle(layer.world, 'boss_jump');
    act(layer, actor, `${actor.monster.config.id}`, 0);
  });
};

// ---- 128, 129, 130 ----

const ARROW_WAY = 20;

/** Shows whom to strike. */
const ShowMonsterSkill_128: View = (layer) =>
  hear(layer, event.Skill_Monster_128_Copy, undefined, (copy) => {
    withPrefab(layer, 'battle/monster/monster_skill_128_flag', copy, (flag) => {
      flag.x = copy.x;
      // Half the flag's own height is added to clear the head: a halfHeight of 40 and a flag of 30
      // put it 55 above the middle.
      flag.y = copy.y + copy.halfHeight + flag.height / 2;
      layer.layers[Text].addChild(flag, getZIndexInCover(layer.world, copy.y));
      // The flag goes when the copy dies. It is also the owner of this listener.
      copy.on(E_BDActorEvent.Dead, flag, flag.destroy);
      const arrow = NodeUtils.getChildByName(flag, 'attack_arrow');
      // The two moves cancel each other out, so the arrow does not drift however often they
      // repeat. One round takes half a second.
      const nod = [
        { by: { y: -ARROW_WAY }, in: 0.25 },
        { by: { y: ARROW_WAY }, in: 0.25 },
      ];
      if (arrow) ShowActorUtils.animate(layer, arrow, nod, Infinity);
    });
  });

const ShowMonsterSkill_129: View = (layer) => {
  const mark = createTemplate(layer, picture(FURY, FlyActor, { rotateAngle: -90 }));
  hear(layer, event.Skill_Monster_129_Zone, undefined, (zone, actor) => {
    // A boss has its mark in the boss bar, any other monster beside its zone.
    if (actor.monster.isBoss) {
      const image = new MyImage(FURY);
      addBossBuffState(actor, image);
      // The image may not have outlived addBossBuffState; in that case there is nothing to pulse
      // or to remove later.
      if (!image.isValid) return;
      // The mark lasts as long as the zone. Passing null afterwards clears the state in the boss
      // bar, which would otherwise still refer to a destroyed image.
      zone.on(E_BDActorEvent.Destroy, image, () => {
        image.destroy();
        addBossBuffState(actor, null);
      });
      pulse(layer, image, 0.95, 0.5);
      return;
    }
    // Moves the mark by the full width of the zone. The 0 for zones without a rect matters, too,
    // since the template still holds the offset of the zone before.
    mark.dx = zone.rect?.w ?? 0;
    pulse(layer, ShowActorUtils.followWarnZone(layer, zone, mark, { fit: None, follows: true }).tweenNode, 0.95, 0.5);
  });
};

/** Above all others while it flies. */
const ShowMonsterSkill_130: View = (layer) =>
  hear(layer, event.Skill_Monster_130_UpdateFlyState, undefined, (actor, inSky) => {
    // An actor without a show is passed over.
    const node = layer.getActorShow(actor)?.showNode;
    const to = layer.layers[inSky ? LightningEtc : ActorCover];
    // A repeated announcement of the same state leaves the node alone rather than adding it to its
    // layer again.
    if (node && node.parent !== to) to.addChild(node);
  });

// ---- those that need nothing but their art ----

/** What the dead leave behind: a swamp, or a blast that swells until it strikes. */
const ShowMonsterSkill_107 = effect(event.Skill_Monster_107_Zone, animation('monster_skill/swamp', Halo), { fit: FixScale });
const ShowMonsterSkill_119 = effect(event.Skill_Monster_119_Zone, animation('hero/cao_cao/zhen_dang_bo', Halo), {
  fit: FixScale,
  color: DANGER,
});

const CUT = animation('monster_skill/quadra_cut', KnifeLight, { ...ONCE, ...FROM_LEFT });
const ShowMonsterSkill_110 = effect(event.Skill_Monster_110_ZoneHit, CUT, { fit: FixScale });

/**
 * The three stages of one meteor: the area on the ground, the falling rocks and the impact.
 */
const ShowMonsterSkill_111 = together(
  effect(event.Skill_Monster_111_Zone, picture(`${OWN}meteorite_area`, Halo), { zone: ({ zone }) => zone, fit: FixScale }),
  dropMeteors,
  effect(event.Skill_Monster_111_BulletHit, animation('monster_skill/meteorite_hit', Halo, ONCE), {
    // The event hands over the whole meteor, so the zone to draw has to be picked out of it.
    zone: ({ zone }) => zone,
    fit: FixScale,
    sound: 'zhongwuzadi',
  }),
);

const ShowMonsterSkill_113 = together(
  effect(event.Skill_Monster_113_Fly, picture(`${BULLET}fly_lighter_monster`, FlyActor), THROWN),
  effect(event.Skill_Monster_113_Bullet, animation('monster_skill/swamp', UnderEffect, { timeScale: 0.8 }), {
    // As with the meteors, the announced bullet carries its zone.
    zone: ({ zone }) => zone,
    fit: FixAll,
    follows: true,
  }),
);

const ShowMonsterSkill_116 = together(
  effect(event.Skill_Monster_116_Zone, CIRCLE, { fit: FixScale, follows: true, color: DANGER }),
  showJumps,
);

const SPINS = { fit: FixScale, follows: true, turns: true };
const ShowMonsterSkill_117 = effect(event.Skill_Monster_117_Bullet, picture(`${BULLET}boomerang`, FlyActor), SPINS);
const ShowMonsterSkill_127 = effect(event.Skill_Monster_127_Zone, picture(`${BULLET}fly_wheel`, FlyActor), SPINS);

const ShowMonsterSkill_121 = effect(event.Skill_Monster_121_Zone, animation(BLAST, FlyActor, ONCE), { fit: FixScale, sound: 'bomber' });

/**
 * Played once at about a third of its speed: a length of 0.9 s would take 2.5 s.
 */
const THORNS = animation('monster_skill/thorn', Halo, { loop: 1, timeScale: 0.36 });
const ShowMonsterSkill_122 = effect(event.Skill_Monster_122_HitZone, THORNS, {
  fit: FixScale,
  // They stand upright, whatever the direction of their line.
  shown({ showNode, scaleRotationNode }, _layer, { radian, rect }) {
    // Moves the thorns half the length of their line along its direction. With a width of 200 and
    // a radian of a quarter turn they go up by 100; without a rect they stay.
    const half = (rect?.w ?? 0) / 2;
    showNode.x += half * Math.cos(radian);
    showNode.y += half * Math.sin(radian);
    scaleRotationNode.angle = 0;
  },
});

/** Where to stand while lightning strikes everywhere else. */
const ShowMonsterSkill_125 = effect(event.Skill_Monster_125_Cover, CIRCLE, {
  fit: FixScale,
  color: SAFETY,
  // Lifts the circle by a fixed amount, so that the warnings around it do not cover it.
  shown: (show) => void (show.zIndexOffset = ABOVE_WARNINGS),
});

/** The lightning and the lines of thorns announce themselves by its warning, too. */
const ShowMonsterSkill_126 = together(
  effect(event.Skill_Monster_126_Warn, picture('images/battle/hero/ya_dian_na/jia_gong_su', Halo), {
    // Each warning is drawn in one way only: a zone with a rect goes to the lane below, one
    // without to this round picture. The other effect gets null for it.
    zone: (zone) => (zone.rect ? null : zone),
    fit: FixScale,
    color: DANGER,
  }),
  effect(event.Skill_Monster_126_Warn, LANE, { zone: (zone) => (zone.rect ? zone : null), fit: FixAll }),
  effect(event.Skill_Monster_126_ZoneHit, animation(BLAST, Halo, ONCE), { fit: FixScale }),
);

/**
 * The views of this file take effect only through this list, so a new skill has to be entered here
 * as well.
 */
export const ShowMonsterSkill = together(
  ShowMonsterSkill_107,
  ShowMonsterSkill_110,
  ShowMonsterSkill_111,
  ShowMonsterSkill_113,
  ShowMonsterSkill_115,
  ShowMonsterSkill_116,
  ShowMonsterSkill_117,
  ShowMonsterSkill_119,
  ShowMonsterSkill_121,
  ShowMonsterSkill_122,
  ShowMonsterSkill_123,
  ShowMonsterSkill_125,
  ShowMonsterSkill_126,
  ShowMonsterSkill_127,
  ShowMonsterSkill_128,
  ShowMonsterSkill_129,
  ShowMonsterSkill_130,
);
