import { heroSkills } from './data/actors/heros';
import { mapEffects } from './data/map/mapEffects';
import { weapons } from './data/player_weapon';
import { monsterSkills } from './data/skill/monster';
import { battleSkills } from './data/skill/selects';
import { members } from './data/slots';

members.battleSkills = battleSkills;
members.heroSkills = heroSkills;
members.mapEffects = mapEffects;
members.monsterSkills = monsterSkills;
members.weapons = weapons;
