import { heroSkills } from './data/actors/heros';
import { weapons } from './data/player_weapon';
import { members } from './data/slots';

members.heroSkills = heroSkills;
members.weapons = weapons;
