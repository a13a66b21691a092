// Calls ghosts of himself that shoot in all directions. As long as one is there, so does he, and as fast.
import { assign } from '../../../../../api/utils/assign';
import { type HeroActor, type SBDActor, SBDAiDiSheng, SBDAiDiShengGhost, type SummonedActor } from '../../../../../data/struct_battle';
import { E_ActorDeadType, E_BDActorEvent, E_BulletType, E_NumDepth, E_SummonedConfigId } from '../../../../../shared/enums';
import { CampBonus } from '../../utils/CampBonus';
import { setRowByHero, shootWith } from '../../utils/heroes';
import { all, more, ms, none, rate, row, whole } from '../../utils/params';
import { inSectors, towards } from '../../utils/paths';
import { base, replace } from '../../utils/stats';
import { BDActor } from '../BDActor';
import { BDSummoned } from '../BDSummoned';
import { heroSkill } from './heroSkill';

const { Config, FixedSkillBuff, SkillReplace, TimeSkillBuff } = E_NumDepth;
const DISTANCE = 128;
const SPREAD = 20;
/** Where heroes have no HP of their own. */
const HP = 999;
const { ADS_Separation } = E_SummonedConfigId;

export class BDAiDiSheng extends heroSkill('aiDiSheng', () => SBDAiDiSheng, {
  bullet: E_BulletType.Hero_AiDiSheng,
  levels: [
    all(row({ ghostDuration: ms, ghostAttackCD: ms }), (_, skill) => {
      // One ghost and single shots to begin with; fireInSeries leaves a count of 1 alone.
      skill.ghostCreateNum = skill.normalAttackBulletCount = 1;
    }),
    none,
    more({ ghostCreateNum: whole }),
    row({ normalAttackBulletCount: whole }),
    row({ ghostAddCrit: rate }),
    more({ ghostCreateNum: whole }),
  ],
  begin(hero, skill) {
    fireInSeries(hero, skill);
    // Both functions below depend on lastGhostNum, so they change their answer when the first
    // ghost comes and the last one goes. updateSeparationNum then asks for the refresh.
    replace(hero.attackCD, () => (skill.lastGhostNum > 0 ? skill.ghostAttackCD : 0));
    const value = (): number => (skill.lastGhostNum > 0 ? skill.ghostAddCrit : 0);
    crits.set(skill, new CampBonus(hero, { of: (actor) => actor.critRate, depth: TimeSkillBuff, value }));
  },
  effect: createSeparation,
  down(_, skill) {
    // Walks over a copy, because each death takes its ghost out of the map through the Dead
    // listener.
    for (const ghost of [...skill.getGhostValues()]) BDActor.dead(ghost);
  },
}) {
  /** A ghost stands still, or cannot be hurt where heroes cannot. */
  static initSeparation(ghost: SummonedActor): void {
    const { world, summoned } = ghost;
    // The owner decides: if he has a living part, the ghost stands still and can be hurt; if not,
    // it may move and is exempt from hits and healing.
    const hasHp = !!summoned.belongActor.living;
    assign(summoned, { doNotAddCount: true, canNotMove: hasHp, notHaveHp: !hasHp, notHitOrHealing: !hasHp });
    summoned.updateFunc = BDAiDiSheng.updateSeparation;
    summoned.adsGhost = SBDAiDiShengGhost.create();
    summoned.adsGhost.createTime = world.gameTime;
    // Remembered apart from belongActor, which changes to the player when the owner is destroyed.
    summoned.adsGhost.ads = summoned.belongActor;
  }

  static updateSeparation(ghost: SummonedActor): void {
    const { world, dead, summoned } = ghost;
    const { createTime = 0, ads = null } = summoned.adsGhost ?? {};
    // The duration is read anew each time, so a change also reaches ghosts already there. One
    // created at 5000 with a duration of 8000 ends in the first update after 13000. Without the
    // skill the duration counts as 0.
    const isOver = createTime + (ads?.hero?.aiDiSheng?.ghostDuration ?? 0) < world.gameTime;
    // BDSummoned.update calls this for dead units as well, so a ghost must not die twice.
    if (isOver && dead.type === E_ActorDeadType.UnDead) BDActor.dead(ghost);
  }
}

/** For his side, while there are ghosts. */
const crits = new WeakMap<SBDAiDiSheng, CampBonus>();

function fireInSeries({ releaseSkill }: SBDActor, { normalAttackBulletCount }: SBDAiDiSheng): void {
  // strikeOrShoot divides the attack interval by this number: three shots at 900 ms take 299 ms
  // each. It also makes findNormalAttackTarget go round among the candidates.
  if (normalAttackBulletCount > 1) releaseSkill.naMaxCount = normalAttackBulletCount;
}

function createSeparation(hero: HeroActor, skill: SBDAiDiSheng): void {
  const { world } = hero;
  // Has to come before BDSummoned.create, which looks up the row by this id and takes the attack
  // interval from its attackSpeed.
  setRowByHero(hero, ADS_Separation, { name: '爱迪生的分身', attackType: '射击', attackSpeed: skill.ghostAttackCD });
  const call = (angle: number): void => {
    const ghost = BDSummoned.create(world, hero, ADS_Separation);
    if (!ghost) return;
    const { uniqId } = ghost;
    skill.putGhost(uniqId, ghost);
    base(ghost.living.maxHp, hero.living?.maxHpV ?? HP);
    // Power is passed as a function of the hero's present value, whereas HP and crit values are
    // read once, when the ghost is called.
    ghost.attackPower.addSender(Config, () => hero.attackPowerV);
    base(ghost.critRate, hero.critRate.getV(FixedSkillBuff));
    // Clears what stands at this depth, so that the hero's value takes its place instead of
    // joining it.
    ghost.critPowerRate.clearSender(Config);
    base(ghost.critPowerRate, hero.critPowerRate.getV(FixedSkillBuff));
    fireInSeries(ghost, skill);
    shootWith(ghost, E_BulletType.Hero_AiDiSheng);
    ghost.normalAttackRandomDirection = true;
    // Between 128 and 148 from the hero. BDSummoned clamps the place to the map afterwards.
    Object.assign(ghost, towards(hero, angle, DISTANCE + world.dice.random(0, SPREAD)));
    ghost.on(E_BDActorEvent.Dead, ghost, () => {
      // Removed first, because the count is taken from the size of the map.
      skill.removeGhost(uniqId);
      updateSeparationNum(hero, skill);
    });
  };
  inSectors(world, skill.ghostCreateNum, call, 0.5);
  // Once after all ghosts are in, so the hero switches a single time.
  updateSeparationNum(hero, skill);
}

function updateSeparationNum(hero: HeroActor, skill: SBDAiDiSheng): void {
  const before = skill.lastGhostNum;
  skill.lastGhostNum = skill.ghost.size();
  const hasGhosts = skill.lastGhostNum > 0;
  // Only the change between none and some matters: 0 to 3 and 1 to 0 go on, 3 to 2 just stores the
  // number. It is stored before the refreshes because the functions set in begin read it.
  if (hasGhosts === before > 0) return;
  hero.normalAttackRandomDirection = hero.hero.normalAttackStopAddMp = hasGhosts;
  hero.attackCD.setRefresh(SkillReplace);
  crits.get(skill)?.refresh();
}
