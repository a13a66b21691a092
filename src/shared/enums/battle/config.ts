// Tuning numbers and switches of the battle. They are plain numbers, read by name; tests may change them.
// Times are ms of world time, lengths world units. A switch is on when it is not 0.

const WORLD_FPS = 60;

/** Heroes have HP of their own, fall and stand up again; without it nothing hits them, and skills take and heal the player's. */
export const HERO_HAVE_HP: boolean = true;

export const E_BattleConfig = {
  WORLD_FPS,
  WORLD_DT: 1000 / WORLD_FPS, // never rounded: the steps would drift away from the frames
  WORLD_DT_SECOND: 1 / WORLD_FPS,
  PERCENT_BASE: 10000, // rates of tables and records are over this

  // Rules
  ActorDeadTime: 1000, // the longest death animation; some skills wait 500 for their last effect
  AttackDistanceRelative: 1, // reaches are measured from the attacker's edge
  BattleSkillNormalLevel: 5, // the next level is the breakthrough
  BattleSkillTypeMaxCount: 6, // active families held at once, and as many passive ones
  BattleWeaponNormalLevel: 5, // from here on weapons show their upgraded pictures
  BossBornShowTime: 2000,
  BossPalingRadius: 40, // a post of the fence around the boss
  BossZoneRadius: 600,
  CloseSkillSelect: 0,
  DefActionPlayTime: 500, // of an action without an animation
  DefDeadPlayAniTime: 618,
  DefHurtDuration: 500,
  HeroAttackAddMp: 10,
  HeroSpecialSkillCD: 1000,
  HeroSpecialSkillStartId: 100, // normal attacks lie below it, special skills above
  MapPropLimitCount: 5, // props of one kind on the field
  MonsterBlinkMoveDuration: 3000, // between two checks whether a distant monster jumps ahead

  // Where heroes stand around the player, and in the formation of nine
  HeroHoldTheLine: 0,
  HeroHoldTheLineDistance: 120,
  HeroHoldTheLineFollow: 100,
  HeroHoldTheLineInRing: 0,
  HeroHoldTheLineDistance_9_HeroCount: 9,
  HeroHoldTheLineDistance_9_Near: 120,
  HeroHoldTheLineDistance_9_Far: 220,
  HeroHoldTheLineFollow_9: 100,
  HeroHoldTheLineDistance_9_Scale: 0.8,
  HeroHoldTheLineDistance_9_OpenSkillSel: 0, // its picks are for heroes who are not yet on the field; there the whole team is

  // The idle battle behind a cover: monsters stay outside of an ellipse, players and heroes inside
  AutoBattleCoverMode: 0,
  AutoBattleCoverModeViewScale: 1.3,
  AutoBattleCoverModeA: 260,
  AutoBattleCoverModeB: 180,

  // View
  PlayerSkeletonScale: 0.3,
  HeroSkeletonScale: 0.3,
  SummonedSkeletonScale: 0.3,
  MonsterSkeletonScale: 0.3,
  PosZAddYRatio: 1, // how far a unit of height lifts the picture
  MaxZIndex: 10000, // depth is this minus the height on the screen; the business scene's pointer must lie above it
  MapTypeUIOffset: 120, // room for the top bar beyond the map's border
  ShowActorAction: 1,
  ShowSkillEffect: 1,
  USE_CAMERA: 0, // needed when WORLD_FPS is below 60, or crowds step twice for each world step
  HaveAutoBattle: 0, // the main screen shows the idle battle
  StatsSkillAndHeroPower: 1, // collect the damage for the result screen
  DebugMapMoveMaxScale: 1, // a moving border spans at least the screen times this, in every build

  // Development: all 0 in a release
  DebugBattleBug: 0, // plays on by itself to find faults
  DebugBattleBugGiveAllSkill: 0,
  DebugBattleBugSpeed: 0,
  DebugDefWorldRunSpeed: 0,
  DebugHeroAllStar: 0, // heroes from the start, whom nothing stuns and who soon stand up again
  DebugHeroBornAuto: 0,
  DebugHeroUnDead: 0,
  DebugLevelUpResMonsterDropRate: 0, // a fraction, together with DebugMonsterGenerate
  DebugMapBorderType: 0,
  DebugMapEffectId: 0,
  DebugMapId: 0,
  DebugMapMoveWidth: 0,
  DebugMapMoveHeight: 0,
  DebugMapPropId: 0,
  DebugMapPropDuration: 0,
  DebugMonsterDeadQuick: 0,
  DebugMonsterGenerate: 0, // a monster's id
  DebugMonsterUnDead: 0, // 2: only bosses
  DebugPlayerInSuperMode: 0, // 2: only the local player
  DebugSelectSkillId: 0,
  DebugShowWarnZone: 0,
  DebugTimeExtremeMapPropId: 0,
};

/** Battle skills that a development build gives at the start, and their families. Empty in a release. */
export const TEST_SEL_SKILL_ID_LIST: number[] = [];
export const TEST_SEL_SKILL_BELONG_ID_LIST: number[] = [];
