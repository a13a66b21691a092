import { E_AttackTargetType } from '../../shared/enums';
import { heroSkills } from './data/actors/heros';
import { summoneds } from './data/actors/summoneds';
import { mapEffects } from './data/map/mapEffects';
import { weapons } from './data/player_weapon';
import { monsterSkills } from './data/skill/monster';
import { battleSkills } from './data/skill/selects';
import { BDSkill_290000 } from './data/skill/selects/guards';
import { attackTargetHits, members } from './data/slots';

members.battleSkills = battleSkills;
members.heroSkills = heroSkills;
members.mapEffects = mapEffects;
members.monsterSkills = monsterSkills;
members.summoned = summoneds;
members.weapons = weapons;
attackTargetHits.set(E_AttackTargetType.Statue, BDSkill_290000.receiveHit);
