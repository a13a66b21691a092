/*
 * Lets the player put a flag together from a shape, an emblem and a colour. Each click changes one
 * place of a working copy and draws the preview and all three lists again. The caller gets the
 * result through the callback when the player confirms; closing in another way reports nothing.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { CDGuildFlag } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { E_GuildFlagType } from '../../shared/enums';
import { CEGuildFlag } from '../../shared/excel_extend';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { rows } from '../kit/rows';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GuildItemUtils } from './GuildItemUtils';

const { Shape, Icon, Color } = E_GuildFlagType;

/**
 * The order matters: the places are used as indexes 0, 1 and 2 and are spread into showGuildFlag.
 */
export type FlagChoice = [shape: number, emblem: number, colour: number];

export class WndGuildIconSelect extends PrefabUIWnd {
  private dataArr: FlagChoice = [0, 0, 0];

  override init(choice: FlagChoice, cb?: (choice: FlagChoice) => unknown): void {
    // A copy, so that clicks do not change the caller's array before the choice is confirmed.
    this.dataArr = [...choice];
    this.loadUIPrefab('ui/guild/guild_icon_select', () => this.show(cb));
  }

  private show(cb?: (choice: FlagChoice) => unknown): void {
    closable(this);
    const { dataArr } = this;
    // A type without pieces gives an empty list.
    const pieces = (type: E_GuildFlagType): CDGuildFlag[] => CEGuildFlag.flagTypeMap.get(type)?.getValues() ?? [];
    const choose =
      (place: number, { id }: CDGuildFlag) =>
      (): void => {
        // A click on the piece already chosen draws nothing anew. From [3, 5, 2], emblem 7 gives
        // [3, 7, 2].
        if (dataArr[place] === id) return;
        dataArr[place] = id;
        draw();
      };
    const list = (box: string, place: number, type: E_GuildFlagType, icon: (piece: CDGuildFlag) => string) => {
      const drawPiece = (cell: SceneNode, piece: CDGuildFlag): void =>
        fill(cell, { icon: icon(piece), outline: dataArr[place] === piece.id, '': choose(place, piece) });
      return rows(this.need(box), 'scroll_view_root', 'item', () => pieces(type), drawPiece, { vertical: false, cellDx: 10 });
    };
    // The colour is read at each drawing, so the shapes take on a newly chosen one.
    const shapes = list('shape_box', 0, Shape, (piece) => GameIconUtils.getGuildFlagShape(piece, dataArr[2]));
    const emblems = list('icon_box', 1, Icon, GameIconUtils.getGuildFlagIcon);
    // Uses both lists and so comes after them; choose can name it earlier because it runs on a
    // click.
    const draw = (): void => {
      GuildItemUtils.showGuildFlag(this.need('area_flag'), ...dataArr);
      shapes.show();
      emblems.show();
      copies(this.need('color_list'), this.need('color_block'), pieces(Color), (cell, piece) =>
        fill(cell, { icon: GameIconUtils.getGuildFlagColor(piece), outline: dataArr[2] === piece.id, '': choose(2, piece) }),
      );
    };
    draw();
    fill(this, {
      btn_confirm: () => {
        // Hands over the working array itself, before the window closes.
        cb?.(dataArr);
        this.close();
      },
    });
  }
}
