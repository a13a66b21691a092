/**
 * What a customer carries while one of his skills or events lasts. Many show an icon over his head: the part owns its node,
 * which the view of the venue `nodeVenueId` has made. Times are ms of world time.
 */
import type { SceneNode } from '../../engine';
import type { CDInteractEvent, CDNeedEvent } from '../excel';
import { businessRecord, flag, link, num, own, ref, slot } from '../runtimeRecord';
import { GameReward } from '../struct';

export class SBIZCusGiveTips extends businessRecord('SBIZCusGiveTips', {
  resNum: num,
  giveDone: flag,
  arriveTime: num, // at the place where he gives it
  arriveStopTime: num, // ms that he stands there; 0 stands for 618
  node: slot<SceneNode>(),
  nodeVenueId: num,
}) {}

/** Has just paid more because of a hero. */
export class SBIZCusHeroSkill18 extends businessRecord('SBIZCusHeroSkill18', {
  node: slot<SceneNode>(),
  skillType: num, // E_BIZJobSkillType
  destroyTime: num,
}) {}

export class SBIZCusIndividualNeeds extends businessRecord('SBIZCusIndividualNeeds', { venueType: num, deviceType: num, gotoPos: flag }) {}
export class SBIZCusInteractiveNeeds extends businessRecord('SBIZCusInteractiveNeeds', { todo: flag }) {}

/** A bubble that waits for an answer. */
export class SBIZCusInteractEvent extends businessRecord('SBIZCusInteractEvent', {
  createTime: num,
  config: link<CDInteractEvent>(),
  callBack: ref<() => void>(), // what he does when it is over
  infoId: num, // of its announcement
  headShowNodeId: num,
  pathId: num, // of the way that it interrupted
  lastMoveState: num,
}) {}

/** Calls other customers. */
export class SBIZCusInvite extends businessRecord('SBIZCusInvite', {
  lastTime: num,
  unRecruit: num, // still to be called
  starLevel: num, // theirs at most
  node: slot<SceneNode>(),
  nodeVenueId: num,
}) {}

/** Pays when he leaves the hall. */
export class SBIZCusLeaveVenue extends businessRecord('SBIZCusLeaveVenue', {
  node: slot<SceneNode>(),
  nodeVenueId: num,
  reward: own(() => GameReward),
}) {}

/** Pays again and again. */
export class SBIZCusLoopAddRes extends businessRecord('SBIZCusLoopAddRes', {
  lastTime: num,
  unAdd: num, // payments left
  resId: num,
  resNum: num, // of each
  stopMove: flag, // stands still for it
}) {}

export class SBIZCusOrientedEvent extends businessRecord('SBIZCusOrientedEvent', {
  createTime: num,
  config: link<CDNeedEvent>(),
  deviceId: num, // that met the need
  deviceLevel: num,
  callBack: ref<() => void>(),
  infoId: num,
  resultSet: flag,
  success: num, // 1 met, -1 not met, 0 open
}) {}

/** Has paid more because of a hero of his camp. */
export class SBIZCusSkillCampHeroGiveRes extends businessRecord('SBIZCusSkillCampHeroGiveRes', {
  node: slot<SceneNode>(),
  nodeVenueId: num,
}) {}

export class SBIZCusSpecialComing extends businessRecord('SBIZCusSpecialComing', {
  node: slot<SceneNode>(),
  nodeVenueId: num,
  comeType: num, // E_BIZCustomerSpecialCome
}) {}

/** Is on his way because of a skill (E_BIZCustomerSkillType): to a shop … */
export class SBIZCusToStreetBuilding extends businessRecord('SBIZCusToStreetBuilding', {
  node: slot<SceneNode>(),
  nodeVenueId: num,
  skillType: num,
  buildingType: num,
}) {}

/** … to the street … */
export class SBIZCusToStreet extends businessRecord('SBIZCusToStreet', { node: slot<SceneNode>(), nodeVenueId: num, skillType: num }) {}

/** … or to a hall. */
export class SBIZCusToVenue extends businessRecord('SBIZCusToVenue', { node: slot<SceneNode>(), nodeVenueId: num, skillType: num }) {}
