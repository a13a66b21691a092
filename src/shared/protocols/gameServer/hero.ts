// Heroes, their teams and equipment, and the meetings with stars.
import { flag, list, optional, text, uint } from '../../../api/net/kinds';
import { record } from '../../../api/net/record';
import { call, claim, lineup, PlayerSummary } from './common';

/** One condition for each seat: type 1 wants a camp, type 2 a star level. */
const Condition = record({ type: uint, value: uint });
const Meeting = record({
  configId: uint,
  createTime: uint,
  discoverer: optional(PlayerSummary),
  joinPlayerArr: list(PlayerSummary),
  conditionArr: list(Condition),
});

export const hero = {
  'hero/SaveHeroTeam': call({ teamId: uint, ...lineup }, {}),
  'hero/UseBattleTeam': call({ teamId: uint }, {}),
  /** Seats count from 0. */
  'hero/OpenBattleSeat': call({ siteNum: uint }, {}),
  'hero/InStartingTeam': call({ heroId: uint, siteNum: uint }, {}),
  'hero/OutStartingTeam': claim({ siteNum: uint }),
  /** Up to this level. */
  'hero/HeroLevelUp': call({ heroId: uint, level: uint }, {}),
  /** One step; the pieces are those that the player chose to pay for the hero's camp, or for any. */
  'hero/HeroStarUp': call({ heroId: uint, resIdArr: list(uint), resNumArr: list(uint) }, {}),
  /** The fighter who has come by today. */
  'hero/RecruitHero': claim({ heroId: uint }),
  'hero/ReceiveIntegral': call({ heroId: uint }, {}),
  'hero/RecvIntegralReward': claim({}),
  'hero/StartingTeamLevelUp': call({}, {}),
  'hero/HeroWorkLevelUp': call({ heroId: uint }, {}),
  'hero/equip/HeroEquipLock': call({ equipId: uint, isLock: flag }, {}),
  'hero/equip/HeroEquipWear': call({ heroId: uint, equipId: uint }, {}),
  'hero/equip/HeroEquipTakeOff': call({ equipId: uint }, {}),
  'hero/equip/HeroEquipLevelUp': call({ equipId: uint }, {}),
  'hero/equip/HeroEquipQuench': call({ equipId: uint }, {}),
  /** What is locked stays: keys of the random attributes. */
  'hero/equip/HeroEquipRecast': call({ equipId: uint, lockArr: list(uint) }, {}),
  'hero/equip/HeroEquipRecastConfirm': call({ isNew: flag }, {}),
  'hero/equip/HeroEquipReset': claim({ equipId: uint }),
  'hero/equip/HeroEquipSynthesis': claim({ idArr: list(uint) }),

  'meeting_star/MeetingStarGetInfo': call({ id: text }, { info: Meeting }),
  'meeting_star/MeetingStarJoin': call({ id: text, ...lineup }, {}),
  'meeting_star/MeetingStarAdvertise': claim({ id: text }),
  'meeting_star/MeetingStarRecvReward': claim({ id: text }),
};
