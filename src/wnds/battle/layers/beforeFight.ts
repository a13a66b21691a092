// What the player goes through before the first step of a battle: skills against a dominator, the bonuses of the level, a hero, and
// the picks of his talents. Keys that hold the world say what is due; the smallest one has its turn.
import type { SBDBossBattleMgr, SBDWorld } from '../../../data/struct_battle';
import { E_BattleSkillSelType, E_BattleType } from '../../../shared/enums';
import { pages } from '../../utils/pages';
import { SHOW_CHAPTER_BUFF, WAIT_HERO_PICK, WAIT_TALENT_PICK } from '../data/bossSetUp';
import { BDChapterBuff } from '../data/buff/BDChapterBuff';
import { openSelectSkillWnd } from './skillPicks';

/** Every frame until all is done. */
export function selectSkillCheck(world: SBDWorld): void {
  const battle = world.bossBattle;
  if (!battle) return;
  if (battle.param.playType === E_BattleType.Quick) battle.skipDialogDone = true;
  if (pages.chapterBuff.isOpen || pages.dominatorSkills.isOpen) return;
  if (battle.skipDialogDone && !battle.dominatorSkillSelectDone) {
    if (pages.dominatorSkills.wnd) {
      pages.dominatorSkills.open(world);
      return;
    }
    battle.dominatorSkillSelectDone = true;
  }
  if (showBonuses(world, battle) || pickHero(world, battle)) return;
  pickByTalent(world, battle);
}

const firstKey = (world: SBDWorld): string | undefined => world.getPauseGameKeys()[0];

// Each of the following is true when it has opened a window.

function showBonuses(world: SBDWorld, battle: SBDBossBattleMgr): boolean {
  if (!battle.dominatorSkillSelectDone || battle.showChapterBuffDone || firstKey(world) !== SHOW_CHAPTER_BUFF) return false;
  if (pages.chapterBuff.wnd) {
    pages.chapterBuff.open(world);
    return true;
  }
  BDChapterBuff.active(world);
  world.removePauseGame(SHOW_CHAPTER_BUFF);
  battle.showChapterBuffDone = true;
  return false;
}

function pickHero(world: SBDWorld, battle: SBDBossBattleMgr): boolean {
  if (!battle.showChapterBuffDone || battle.firstPayHeroSelectDone) return false;
  if (battle.param.fms.selectSkillWnd) {
    if (firstKey(world) !== WAIT_HERO_PICK) return false;
    if (openSelectSkillWnd(world, E_BattleSkillSelType.FirstPay, 1)) return true;
  }
  battle.firstPayHeroSelectDone = true;
  world.removePauseGame(WAIT_HERO_PICK);
  return false;
}

/** One pick after the other; the battle waits for all of them, unless it never waits for picks. */
function pickByTalent(world: SBDWorld, battle: SBDBossBattleMgr): void {
  if (!battle.firstPayHeroSelectDone || battle.talentSkillSelectDone) return;
  if (battle.param.fms.selectSkillWnd) {
    const isHeld = !battle.param.fms.selectSkillNotStopBattle;
    if (isHeld && (firstKey(world) !== WAIT_TALENT_PICK || world.pauseGame.size() !== 1)) return;
    const picks = battle.getTalentSkill(0)?.selectThreeTimes ?? 0;
    if (picks > 0 && openSelectSkillWnd(world, E_BattleSkillSelType.Talent, picks)) return;
  }
  battle.talentSkillSelectDone = true;
  world.removePauseGame(WAIT_TALENT_PICK);
}
