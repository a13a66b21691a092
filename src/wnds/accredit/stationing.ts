// What the windows about stationed heroes share: their cards, their order, and the buttons that send them to work.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDHeroBase, CDJobSkill } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { CEJobSkillLevel } from '../../shared/excel_extend/street';
import { SDHero } from '../../shared/server_data/SDHero';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { BUILDING, EMPTY, Place, VENUE } from './Place';

export const LOCK = 'images/common/icon/lock';
const PLUS = 'images/common/btn/plus';

/** Who is here comes first, then who is free, then who ranks higher. */
export function sortHeroListForMansion(place: Place, rank: readonly ((heroId: number) => number)[]): number[] {
  const here = place.heroes;
  const keys = [(id: number) => +here.includes(id), (id: number) => +!place.isElsewhere(id), ...rank];
  const order = (a: number, b: number): number => keys.reduce((found, key) => found || key(b) - key(a), 0) || a - b;
  return [...MyServer.sdPlayer.heroMgr.getHeroKeys()].sort(order);
}

export const levelOf = (heroId: number): number => MyServer.sdPlayer.heroMgr.getHero(heroId)?.level ?? 0;
export const scoreOf = (heroId: number): number => Number(CDHeroBase.getData(heroId)?.score) || 0;

/** The card with a tag for each place where the hero is. */
export function showStationed(cell: SceneNode, heroId: number, isSelected: boolean): void {
  GameItemUtils.showHero(cell, heroId);
  const { [VENUE]: venues, [BUILDING]: buildings } = SDHero.getHeroAccreditPlace(MyServer.sdPlayer, heroId);
  const places = [...venues.map((id) => new Place(VENUE, id)), ...buildings.map((id) => new Place(BUILDING, id))];
  fill(cell, { selected: isSelected, tag_list: places.length > 0 });
  copies(NodeUtils.need(cell, 'tag_list'), NodeUtils.need(cell, 'battle_in'), places, (tag, { name }) => fill(tag, { text: name }));
}

/** The place's slots, and what can be done here with the selected hero. A tap on a slot selects who works there, or fills it. */
export function showSeats(
  root: SceneNode,
  place: Place,
  selected: number,
  select: (heroId: number) => unknown,
  station: () => unknown,
): void {
  const { sdPlayer } = MyServer;
  const isHere = place.heroes.includes(selected);
  const isElsewhere = !isHere && place.isElsewhere(selected);
  const isFree = selected > 0 && !isHere && !isElsewhere;
  copies(NodeUtils.need(root, 'hero_select_box'), NodeUtils.need(root, 'slot'), place.seats, (cell, heroId, slot) => {
    const isTaken = heroId > 0;
    const fillSlot = (): unknown => (place.isLocked(slot) ? SuspendTip.add('该位置尚未解锁') : isFree && station());
    fill(cell, {
      '': () => (isTaken ? select(heroId) : fillSlot()),
      quality_bg: isTaken ? [GameIconUtils.getHeroQuality(sdPlayer, heroId, 1), true] : null,
      hero: isTaken ? GameIconUtils.getHeroIcon(heroId) : place.isLocked(slot) ? LOCK : PLUS,
    });
    NodeUtils.need(cell, 'hero').scale = isTaken ? 1 : 0.5;
  });
  const isNobodyLeft = SDHero.getAccreditOtherHero(sdPlayer, place.kind, place.id) >= sdPlayer.heroMgr.getHeroKeys().length;
  fill(root, {
    btn_rest: isHere,
    btn_accredit: isFree,
    tips: isElsewhere && [isNobodyLeft ? '所有格斗家都在其他地点工作' : '该格斗家正在其他地点工作', true],
  });
}

/** Sends the hero to the first free slot, or takes him off. */
export function toggleStation(place: Place, heroId: number): Promise<boolean> {
  const wasHere = place.heroes.includes(heroId);
  return place.inTurn(async () => {
    // Asked for once more while the answer was on its way.
    if (place.heroes.includes(heroId) !== wasHere) return false;
    if (wasHere) return place.rest(heroId);
    const slot = place.freeSlot;
    if (slot >= 0) return place.put(slot, heroId);
    SuspendTip.add(place.seats.includes(EMPTY) ? '其他位置尚未解锁，请先卸下已派驻的格斗家' : '已满员，请卸下已派驻的格斗家后再操作');
    return false;
  });
}

/** Skills of the hero's highest work level, with the level at which they are in force; 0 while they are not. */
export function workSkills(heroId: number): { skill: CDJobSkill; level: number; opensAt: number }[] {
  const levels = CEJobSkillLevel.heroLevelMap.get(heroId);
  const owned = SDHero.getHeroJobSkill(MyServer.sdPlayer, heroId);
  return (levels?.getValues().at(-1)?.jobSkill ?? []).flatMap((id) => {
    const skill = CDJobSkill.getData(id);
    const opensAt = levels?.getValues().find(({ jobSkill }) => jobSkill.includes(id))?.skillLevel ?? 1;
    return skill ? { skill, level: owned.get(id) ?? 0, opensAt } : [];
  });
}

export function showWorkSkill(cell: SceneNode, { skill, level, opensAt }: ReturnType<typeof workSkills>[number]): void {
  const text = GameDescUtils.getHeroJobSkillDesc(skill, level || 1);
  fill(cell, {
    work_icon: level ? GameIconUtils.getHeroJobSkillIcon(skill.skillIcon) : LOCK,
    skill_desc: level ? `<color=#512811>${text}</color>` : `<color=#84664a>${text}\n（经营技能${opensAt}级解锁）</color>`,
  });
}
