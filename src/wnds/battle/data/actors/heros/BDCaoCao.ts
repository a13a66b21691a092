// Strikes the ground with an iron fist, the harder the more HP he has lost. Later a wave follows around it.
import { type HeroActor, SBDCaoCao, SBDCCTieQuan } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BattleSkillConfig, E_BDActorEvent, E_NumDepth } from '../../../../../shared/enums';
import { BDCollision, E_RingCorners } from '../../utils/BDCollision';
import { hitAll, openZone, setCircle, stepAll } from '../../utils/effects';
import { onHpLoss, payerOf } from '../../utils/heroes';
import { all, ms, none, rate, row, whole } from '../../utils/params';
import { search } from '../../utils/search';
import { Bonus, follow } from '../../utils/stats';
import { BDHero } from '../BDHero';
import { BDPlayer } from '../BDPlayer';
import { HERO_BLOW, heroSkill } from './heroSkill';

/**
 * Opens a fist zone at his feet on release and lets it strike after a fixed delay, together with a
 * wider wave once that is unlocked. The powers form a chain: the fist follows his attack power,
 * the wave follows the fist, and lost HP adds to the fist. Besides the usual release there is a
 * free one, chosen in canStart and remembered in releaseExcess, which isFree and effect read
 * afterwards. Zones wait in skill.tieQuan until updateTieQuan has struck with them.
 */
const { FixedSkillBuff } = E_NumDepth;
const LANDS_AFTER_MS = E_BattleSkillConfig.CaoCao_ZhenDiTieQuan_Delay;
/** Of the development drawing. */
const GREEN = 0x00ff00;
const BLUE = 0x0000ff;

export class BDCaoCao extends heroSkill('caoCao', () => SBDCaoCao, {
  facesTarget: true,
  levels: [
    all(row({ tieQuanDistance: whole }), (hero, { tieQuanPower }, [, share = 0]) =>
      follow(tieQuanPower, hero.attackPower, () => hero.attackPowerV * rate(share)),
    ),
    growWithLoss,
    (_, { tieQuanPower }, [share = 0]) => Bonus.share(tieQuanPower, FixedSkillBuff, rate(share)),
    all(row({ zhenDangBoDistance: whole }), (_, skill, [, share = 0]) => {
      skill.canReleaseZhenDangBo = true;
      // The wave follows the finished power of the fist, so whatever strengthens the fist
      // strengthens the wave as well.
      follow(skill.zhenDangBoPower, skill.tieQuanPower, () => skill.tieQuanPowerV * rate(share));
    }),
    none,
    all(row({ excessHpRate: rate, excessCd: ms }), (_, skill) => {
      skill.excess = true;
    }),
  ],
  canStart(hero, skill) {
    const isUsual = BDHero.defCheckReleaseSkill(hero);
    // Set anew at each check. The usual release goes first, so the free one is not spent while he
    // could pay.
    skill.releaseExcess = !isUsual && canExceed(hero, skill);
    return isUsual || skill.releaseExcess;
  },
  isFree: (_, { releaseExcess }) => releaseExcess,
  step(hero, skill) {
    stepAll(hero, skill, skill.tieQuan, updateTieQuan);
    if (skill.excess) skill.unExcessTime += E_BattleConfig.WORLD_DT;
  },
  effect(hero, skill) {
    // Just the free release starts the wait again; a usual one leaves the time gathered so far.
    if (skill.releaseExcess) skill.unExcessTime = 0;
    createTieQuan(hero, skill);
  },
}) {}

/** Without enough MP, now and then, while the player is low on HP. */
function canExceed(hero: HeroActor, { excess, unExcessTime, excessCdV, excessHpRate }: SBDCaoCao): boolean {
  // With full MP he does not exceed, even if something else holds back the usual release.
  if (!excess || unExcessTime < excessCdV || hero.hero.mp >= hero.hero.maxMpV || !BDHero.isIdle(hero)) return false;
  const living = BDPlayer.getCtrlPlayer(hero)?.living;
  return !!living && living.hp <= living.maxHpV * excessHpRate;
}

/** A whole share of the fist's power for each whole step of HP lost since he last stood up; healing takes nothing back. */
function growWithLoss(hero: HeroActor, { tieQuanPower }: SBDCaoCao, [part = 0, share = 0]: readonly number[]): void {
  const payer = payerOf(hero);
  if (share <= 0 || !payer) return;
  tieQuanPower.addSender(FixedSkillBuff, () => {
    const { maxHpV } = payer.living;
    // With 1000 max HP and a part of 0.1 a step is 100 HP, so 350 lost HP make 3 steps. A step
    // that rounds down to 0 becomes the whole max HP instead, which avoids dividing by zero.
    const steps = Math.floor(hero.hero.lossHp / (Math.floor(maxHpV * rate(part)) || maxHpV));
    // The base is the power one depth below, so the bonus does not feed on itself. 3 steps with a
    // share of 0.5 on a base of 200 add 300. A result that is not a number becomes 0.
    return Math.floor(steps * rate(share) * tieQuanPower.getV(FixedSkillBuff - 1)) || 0;
  });
  const setLoss = (hp: number): void => {
    hero.hero.lossHp = hp;
    // The sender reads lossHp from outside the number, so each change of it has to ask for a
    // refresh.
    tieQuanPower.setRefresh(FixedSkillBuff);
  };
  onHpLoss(hero, (hp) => setLoss(hero.hero.lossHp + hp));
  hero.on(E_BDActorEvent.Reborn, hero, () => setLoss(0));
}

function createTieQuan(hero: HeroActor, skill: SBDCaoCao): void {
  const { world, x, y, halfHeight } = hero;
  const fist = SBDCCTieQuan.create();
  // A copy of the position, so the blow lands where he stood at the release even if he has moved
  // since.
  const feet = { x, y: y - halfHeight };
  fist.createTime = world.gameTime;
  openZone(world, feet, 0, fist.tieQuanZone).color = GREEN;
  setCircle(world, fist.tieQuanZone, skill.tieQuanDistanceV);
  skill.putTieQuan(fist.uniqId, fist);
  if (skill.canReleaseZhenDangBo) {
    openZone(world, feet, 0, fist.zhenDangBoZone).color = BLUE;
    setCircle(world, fist.zhenDangBoZone, skill.zhenDangBoDistanceV);
    // The wave starts to show after a third of the delay, yet it hurts together with the fist.
    fist.zhenDangBoPlayTime = world.gameTime + LANDS_AFTER_MS / 3;
  }
  hero.dispatch(E_BDActorEvent.CaoCao_ZhenDiTieQuan, fist);
}

/** With a wave everybody takes one of the two: the fist's if his middle is under it. */
function updateTieQuan(hero: HeroActor, skill: SBDCaoCao, fist: SBDCCTieQuan): boolean {
  const { gameTime } = hero.world;
  const { createTime, tieQuanZone, zhenDangBoZone, zhenDangBoPlayTime } = fist;
  if (gameTime - createTime < LANDS_AFTER_MS) {
    if (zhenDangBoPlayTime > 0 && gameTime >= zhenDangBoPlayTime) {
      // Setting the time to 0 makes the wave's event go out once.
      fist.zhenDangBoPlayTime = 0;
      hero.dispatch(E_BDActorEvent.CaoCao_ZhenDangBo, fist);
    }
    return false;
  }
  const { x, y } = tieQuanZone;
  const r = tieQuanZone.circle?.r ?? 0;
  const wave = zhenDangBoZone.circle;
  const { filterTarget } = BDPlayer;
  search((found) => hitAll(hero, BDCollision.retrieveCircle(hero, x, y, r, filterTarget, found, !wave), skill.tieQuanPowerV, HERO_BLOW));
  if (wave) {
    search((found) => {
      // The ring reaches from the fist's radius to that of the wave, so the wave leaves the inner
      // circle to the fist.
      BDCollision.retrieveRing(hero, x, y, r, wave.r, filterTarget, found, E_RingCorners.Outer);
      hitAll(hero, found, skill.zhenDangBoPowerV, HERO_BLOW);
    });
  }
  return true;
}
