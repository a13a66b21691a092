/*
 * Shows the player's level: how far the experience has come, what the next level raises and what
 * it opens. Experience is read once when the window is created, and the current and next level's
 * data are derived from it, so the three parts agree with each other but do not follow later
 * gains. The prefab is loaded first and filled when it is there. At the last level there is no
 * next level's data, and each part has its own answer to that.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDBlockBuilding, CDChapterShowConfig, CDPlayerProperty, CDVenue } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Color } from '../../engine';
import { E_ResId } from '../../shared/enums';
import { CEBossReward } from '../../shared/excel_extend/chapter';
import { CEPlayerLevel } from '../../shared/excel_extend/player';
import { SDRes } from '../../shared/server_data/SDRes';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { showFigure } from '../kit/figure';
import { fill } from '../kit/fill';
import { turn } from '../kit/motions';
import { GameIconUtils } from '../utils/GameIconUtils';

const PLAIN = new Color(90, 47, 47);
const RISING = new Color(47, 127, 30);

export class WndPlayerLevelInfo extends PrefabUIWnd {
  /**
   * Must stay above the two configs: fields are initialised in order, and both are looked up with
   * this number.
   */
  private readonly exp = SDRes.getResNum(MyServer.sdPlayer, E_ResId.Experience);
  private readonly curConfig = CEPlayerLevel.getConfig(this.exp);
  private readonly nextConfig = CEPlayerLevel.getNextConfig(this.exp);

  override init(): void {
    this.loadUIPrefab('ui/setting/player_level_info');
  }

  override initPrefabUI(): void {
    closable(this);
    this.initLevelShow();
    this.initEffectShow();
    this.initUnlockFunction();
  }

  /**
   * Progress is counted from the start of the current level, not from zero. With 150 experience
   * between levels at 100 and 300 the bar stands at 50 / 200 = 0.25, and 150 are left. At the last
   * level the bar is full and a text replaces the number.
   */
  private initLevelShow(): void {
    const { exp, curConfig: current, nextConfig: next } = this;
    const start = current?.exp ?? 0;
    showFigure(this.need('player_picture'), GameIconUtils.getPlayerSkeletonUrl(), { action: 'Idle' });
    turn(this.need('sky/light'));
    const [here, top] = [this.need('here'), this.need('next_step')];
    // Who has reached the last level stands on the upper step.
    if (!next) [here.x, here.y] = [top.x, top.y];
    fill(this, {
      level: current?.level ?? 0,
      next_step: !!next,
      next_level: next?.level ?? '',
      progress: next ? Math.min((exp - start) / (next.exp - start), 1) : 1,
      left_text: !!next,
      left_num: next ? next.exp - exp : '已满级',
    });
  }

  private initEffectShow(): void {
    const { curConfig: current, nextConfig: next } = this;
    // A missing level, or an attribute that the level's map does not hold, gives 0 instead of
    // undefined.
    const total = (level: number | undefined, id: number): number => (level && CEPlayerLevel.addAttrNumMap.get(level)?.get(id)) || 0;
    // One row for each attribute of the next level, or of the current one at the last level, then
    // two rows for the limits. Three attributes make five rows.
    const rows: (readonly [icon: string, text: string, now: number, next: number | undefined])[] = [
      ...((next ?? current)?.propertyType ?? []).map(
        (id) =>
          [
            GameIconUtils.getPlayerAttrUrl(id),
            CDPlayerProperty.getData(id)?.type ?? '',
            total(current?.level, id),
            total(next?.level, id),
          ] as const,
      ),
      ['images/uis/player/devices', '设施数量上限', current?.deviceMax ?? 0, next?.deviceMax],
      ['images/uis/player/hero_level', '格斗家等级上限', current?.heroLevelMax ?? 0, next?.heroLevelMax],
    ];
    copies(this.need('effect_list'), this.need('effect_item'), rows, (cell, [icon, text, num, then = 0]) => {
      fill(cell, { icon, text, num, next_num: [then, !!next], arrow: !!next });
      const label = cell.child('next_num');
      // A value that stays the same keeps the plain colour: 20 to 20 is PLAIN, 20 to 25 is RISING.
      if (label) label.color = then === num ? PLAIN : RISING;
    });
  }

  /** The first boss level, hall and shop that open with the next level. */
  private initUnlockFunction(): void {
    // 0 stands for no next level here, and the check on hasSome relies on it.
    const level = this.nextConfig?.level ?? 0;
    const opens = ({ needPlayerLevel }: { readonly needPlayerLevel: number }): boolean => needPlayerLevel === level;
    // Several boss levels may need the same player level; the first in the map is shown.
    const boss = CEBossReward.playerLevelMap.get(level)?.getValues()[0];
    const chapter = CDChapterShowConfig.getData(boss?.chapterId)?.name ?? '';
    const venue = CDVenue.dataMap.getValues().find(opens);
    const building = CDBlockBuilding.dataMap.getValues().find(opens);
    // The keys are the names of the nodes to fill, so they must match the prefab. An undefined
    // entry means that nothing of this kind opens.
    const places: Record<string, readonly [icon: string, name: string] | undefined> = {
      chapter_box: boss && [GameIconUtils.getPlanetSpr(boss.chapterId), `${chapter}第${boss.bossLevel}关`],
      venue_box: venue && [GameIconUtils.getVenueSpr(venue.id, 'icon'), venue.name],
      building_box: building && [GameIconUtils.getBuildingSpr(building.id, 'icon'), building.name],
    };
    // The level is tested too, because at the last level `opens` compares with 0 and would find a
    // hall or shop that needs no level.
    const hasSome = level > 0 && Object.values(places).some(Boolean);
    fill(this, { unlock_function: hasSome, title: `${level}级解锁` });
    for (const [box, place] of Object.entries(places)) fill(this.need(box), { '': !!place, icon: place?.[0], name: place?.[1] });
  }
}
