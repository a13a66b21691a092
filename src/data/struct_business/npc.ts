/** The four special guests before the mansion. Times are ms of world time. */
import type { CDNpc } from '../excel';
import { businessRecord, flag, link, list, num, numMap, own, ref, refMap, slot, text } from '../runtimeRecord';
import type { NpcActor, VisitorActor } from './actor';
import { SBIZMansionRandomMove } from './mansion';
import type { SBIZQueue } from './venue';

export class SBIZNpc extends businessRecord('SBIZNpc', {
  config: link<CDNpc>(),
  mainState: num, // 0 comes and waits, from 1 on at work, 99 leaves
  subState: num,
  clickCount: num,
  clickDone: flag,
  clickTimeInterval: num, // ms since the last tap, while it holds him
  inQueen: ref<SBIZQueue>(),
  standInQueen: flag,
  stopStandTime: num, // end of a rest
  transTime: num, // when the taps were complete
  zone: list<number>(),
  hcz: slot<SBIZNpcHcz>(), // of the next four only his own is there
  diPiXiaoHei: slot<SBIZNpcDiPiXiaoHei>(),
  xiaoLiZi: slot<SBIZNpcXiaoLiZi>(),
  aml: slot<SBIZNpcAml>(),
}) {}
export const E_SBIZNpc = SBIZNpc.index;

export class SBIZNpcHcz extends businessRecord('SBIZNpcHcz', {
  transCount: num, // customers brought so far
  lastRecruitTime: num,
}) {}
export const E_SBIZNpcHcz = SBIZNpcHcz.index;

export class SBIZNpcDiPiXiaoHei extends businessRecord('SBIZNpcDiPiXiaoHei', {
  lastDrive: num,
  selectActor: ref<VisitorActor>(), // the visitor he is after, with his `uniqId`
  selectActorId: num,
  driveActor: ref<VisitorActor>(), // the visitor he is driving away
  driveActorId: num,
}) {}
export const E_SBIZNpcDiPiXiaoHei = SBIZNpcDiPiXiaoHei.index;

export class SBIZNpcXiaoLiZi extends businessRecord('SBIZNpcXiaoLiZi', {
  lastCreate: num,
  createCount: num, // left before she goes
  rm: own(() => SBIZMansionRandomMove),
}) {}
export const E_SBIZNpcXiaoLiZi = SBIZNpcXiaoLiZi.index;

export class SBIZNpcAml extends businessRecord('SBIZNpcAml', {
  inCollect: flag,
  lastRecruitTime: num, // unread
  tipInShow: flag,
  checkShow: flag,
}) {}
export const E_SBIZNpcAml = SBIZNpcAml.index;

/** All by E_BIZNpcType. */
export class SBIZNpcMgr extends businessRecord('SBIZNpcMgr', {
  npc: numMap<number>(), // marks of those who are there, or when they last came or went
  npcActor: refMap<NpcActor, number>(),
  npcExistVisitorCount: numMap<number>(), // visitors since the last one
}) {}
export const E_SBIZNpcMgr = SBIZNpcMgr.index;

/** What a guest offers in his dialog. */
export class SBIZNpcDialog extends businessRecord('SBIZNpcDialog', {
  title: text,
  desc: text,
  icon: text,
  resUrl: text,
  resNum: text,
  callBack: ref<(accepted: number) => void>(), // 1 or 0
}) {}
export const E_SBIZNpcDialog = SBIZNpcDialog.index;
