// What a battle has from its play type: the parts that are switched on, and the table of its waves.
import type { HashMap } from '../../../../api/struct/HashMap';
import type { CDChapterBoss, CDChapterProp } from '../../../../data/excel';
import type { BattleFuncModuleSwitch, BattleRecordParam } from '../../../../data/struct';
import type { SBDWorld } from '../../../../data/struct_battle';
import { E_BattleMode, E_BattleType, E_PlayRule } from '../../../../shared/enums';
import {
  CEBossReward,
  CEChapterBoss,
  CEChapterProp,
  CEEnergyChapter,
  CEExerciseChapter,
  CEOutboardChapter,
  CERunChapter,
  CETimeSpaceRelics,
} from '../../../../shared/excel_extend/chapter';

const { Chapter, Quick, Tower, Arena, Gif, TimeExtreme, Dominator, MonopolyBattle, TimeSpaceRelics, BattleKing, BgHangup } = E_BattleType;

/** Battles against waves of monsters, first those that the player fights alone. */
const SOLO = [Chapter, Tower, Dominator, TimeSpaceRelics];
const WAVES = [...SOLO, TimeExtreme];
const AGAINST_PLAYERS = [Arena, MonopolyBattle, BattleKing];

type Switch = { [K in keyof BattleFuncModuleSwitch]: BattleFuncModuleSwitch[K] extends boolean ? K : never }[keyof BattleFuncModuleSwitch];

/** The play types that have a part switched on. */
const ON_FOR: Partial<Record<Switch, readonly E_BattleType[]>> = {
  levelUpRes: WAVES,
  selectSkillWnd: WAVES,
  battleSelectSkill: [...WAVES, Gif], // the showcase gives its weapon a skill
  selectSkillNotStopBattle: [TimeExtreme],
  playBossComing: WAVES,
  askSkipDialog: [Chapter, Tower, TimeSpaceRelics],
  setBossWorld: [...WAVES, ...AGAINST_PLAYERS, Quick],
  createHeroInStart: [...AGAINST_PLAYERS, Dominator, BgHangup, Quick, Gif],
  monsterBlinkMove: [...WAVES, BgHangup],
  checkClearMonster: [...WAVES, ...AGAINST_PLAYERS, BgHangup],
  pickUpMapProp: [...WAVES, BattleKing],
  autoGenerateMapProp: [...WAVES, BattleKing],
  haveGameRecord: [Tower, Dominator, TimeSpaceRelics],
  checkConfigHaveBoss: WAVES,
  toTipHeroSkillName: WAVES,
  showBattleDirArrow: [...WAVES, BattleKing],
  playerCanReborn: SOLO,
  tipHeroKillEnemyNum: SOLO,
  showPlayProgress: SOLO,
  monsterDropMapProp: WAVES,
  otherCampPlayerPickUpProp: [BattleKing],
  playerShowNickname: [BattleKing],
  heroHideShowHp: [BattleKing],
  playerAutoFaceToEnemy: [Arena, MonopolyBattle],
  // The board may be playing by itself: a raid has to come to its end without a finger on the stick.
  supportAiMove: [BgHangup, MonopolyBattle],
  heroSkillReleaseCanWait: SOLO,
};

/** How players turn to monsters by themselves. */
const FACE_MONSTERS: Readonly<Record<number, number | undefined>> = { [Quick]: 1, [Gif]: 2 };

/** Heroes hold their places and gain MP with every swing, also in the air: without one the other would leave them without any. */
const FORMATION_DEFENSE = {
  inFormationDefenseMode: true,
  normalAttackAddHeroMp: true,
  lockScreen: true,
  createHeroInStart: true,
  playerAutoFaceToMonster: 2,
  levelUpRes: false,
  selectSkillWnd: false,
};

const TABLES: Readonly<Record<number, Pick<typeof CERunChapter, 'chapters' | 'chapterDelay'> | undefined>> = {
  [Tower]: CEExerciseChapter,
  [TimeExtreme]: CERunChapter,
  [Dominator]: CEEnergyChapter,
  [TimeSpaceRelics]: CETimeSpaceRelics,
  [BgHangup]: CEOutboardChapter,
};

/** Props of the map; every other play type has those of the campaign. */
const PROPS: Readonly<Record<number, typeof CEChapterProp.chapterMap | undefined>> = {
  [Tower]: CEChapterProp.towerChapterMap,
  [TimeExtreme]: CEChapterProp.timeExtremeChapterMap,
  [Dominator]: CEChapterProp.dominatorChapterMap,
  [BattleKing]: CEChapterProp.battleKingChapterMap,
};

export class BDParamUtils {
  /** Groups of monsters in a wave. */
  static readonly MONSTER_COUNT = 4;

  /** Before the world is made. Sets every switch anew: those of a saved battle may be older than the rules. */
  static init(battleMode: E_BattleMode, param: BattleRecordParam): void {
    const { playType, chapterId, bossLevel } = param;
    const switches: Record<string, unknown> = {};
    if (battleMode === E_BattleMode.Boss) {
      for (const [name, types] of Object.entries(ON_FOR)) switches[name] = types.includes(playType);
      switches.playerAutoFaceToMonster = FACE_MONSTERS[playType];
      const rule = playType === Chapter && CEBossReward.chapters.get(chapterId)?.get(bossLevel)?.playRule;
      if (rule === E_PlayRule.FormationDefense) Object.assign(switches, FORMATION_DEFENSE);
    }
    param.fms.parse(switches);
  }

  static getChapterProps({ playType, chapterId, bossLevel }: BattleRecordParam): CDChapterProp | null {
    return (PROPS[playType] ?? CEChapterProp.chapterMap).get(chapterId)?.get(bossLevel) ?? null;
  }

  /** Row → ms from the start of the battle to its wave. */
  static getChapterDelayMap({ bossBattle }: SBDWorld): HashMap<number, number> {
    const playType = bossBattle?.param.playType ?? E_BattleType.None;
    const table = TABLES[playType];
    if (!table && playType !== Chapter && playType !== Gif) console.error(`缺失战斗出怪延迟配置：${playType}`);
    return (table ?? CEChapterBoss).chapterDelay;
  }

  /** Boss level → place in the sequence → wave, for the chapter of the battle. Null where no waves come. */
  static getChapterConfigMap(
    world: SBDWorld,
    param: BattleRecordParam | null = world.bossBattle?.param ?? null,
  ): HashMap<number, HashMap<number, CDChapterBoss>> | null {
    if (!param || AGAINST_PLAYERS.includes(param.playType)) return null;
    const { playType, chapterId } = param;
    const table = TABLES[playType];
    if (!table && ![Chapter, Quick, Gif].includes(playType)) console.error(`缺失战斗模式出怪配置：${playType}`);
    return (table ?? CEChapterBoss).chapters.get(chapterId);
  }
}
