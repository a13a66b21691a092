/*
 * Connects the battle's parts to each other once, when the module is first loaded; it exports
 * nothing. Skills, weapons, props and windows are put into shared tables and hooks, so that code
 * that knows only those tables can reach them without importing what fills them. Whatever reads a
 * slot has to run after this module. The two bare layer imports are there only for what they do on
 * loading.
 */
import { StringUtils } from '../../api/utils/StringUtils';
import { CDPlayerWeapon } from '../../data/excel';
import { E_AttackTargetType, E_Guide_Main, E_Guide_Short } from '../../shared/enums';
import { GuideMain } from '../new_guide/GuideMain';
import { guideFacts } from '../new_guide/lessonHooks';
import { heroSkills } from './data/actors/heros';
import { summoneds } from './data/actors/summoneds';
import { BDWorld } from './data/BDWorld';
import { mapEffects } from './data/map/mapEffects';
import { propCurses } from './data/map/propCurses';
import { propWeapons } from './data/map/propWeapons';
import { poisonProps } from './data/play_type/poisonProps';
import { weapons } from './data/player_weapon';
import { monsterSkills } from './data/skill/monster';
import { battleSkills } from './data/skill/selects';
import { BDSkill_290000 } from './data/skill/selects/guards';
import { attackTargetHits, battleWindows, hooks, members } from './data/slots';
import './layers/CameraFollow';
import './layers/ShowWarnRectComponent';
import { pages } from '../utils/pages';
import { WndBattle } from './ui/WndBattle';
import { WndBattleBuffShow } from './ui/WndBattleBuffShow';
import { WndBattleGif } from './ui/WndBattleGif';
import { WndTurntable } from './ui/WndTurntable';

members.battleSkills = battleSkills;
members.heroSkills = heroSkills;
members.mapEffects = mapEffects;
members.monsterSkills = monsterSkills;
// With the same key in two of these tables, the later one wins.
members.props = { ...propWeapons, ...propCurses, ...poisonProps };
members.summoned = summoneds;
members.weapons = weapons;
StringUtils.weaponName = (id) => CDPlayerWeapon.getData(Number(id))?.name ?? String(id);
attackTargetHits.set(E_AttackTargetType.Statue, BDSkill_290000.receiveHit);

battleWindows.WndBattle = WndBattle;
battleWindows.WndBattleGif = WndBattleGif;
pages.weapon.bring(WndBattleGif);
pages.battleBuff.bring(WndBattleBuffShow);
hooks.openTurntable = (world) => void WndTurntable.open(world);
// Worked out at each call, since the step may be done meanwhile; false whenever guides are
// switched off.
hooks.teachesLightFormation = () =>
  GuideMain.GUIDE_ENABLE && !GuideMain.isStepDone(E_Guide_Main.Short, E_Guide_Short.FirstPlayLightFormation);
// Time is the world's own, so its id is kept with it.
hooks.bossHasEntered = ({ uniqId, gameTime }) => {
  guideFacts.bossShown = { worldId: uniqId, time: gameTime };
};
GuideMain.isSteering = () => !!BDWorld.bossWorld?.ctrlPlayer?.player.inTouch;
