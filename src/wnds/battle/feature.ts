import { heroSkills } from './data/actors/heros';
import { weapons } from './data/player_weapon';
import { battleSkills } from './data/skill/selects';
import { members } from './data/slots';

members.battleSkills = battleSkills;
members.heroSkills = heroSkills;
members.weapons = weapons;
