// Makes one piece of equipment out of several of the colour below. The first that is put in decides which.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDEquipQuality, CDSynthesis } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { type HeroEquip, HeroEquipMgr } from '../../../data/struct';
import { animate, stopMotions } from '../../../engine';
import { E_GamePlayInfo, E_HeroEquipQuality, E_TaskType } from '../../../shared/enums';
import { WndComPlayInfo } from '../../com/WndComPlayInfo';
import { WndConfirmDialog } from '../../com/WndConfirmDialog';
import { WndGetReward } from '../../com/WndGetReward';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { fitPanel } from '../../kit/fitPanel';
import { onChange } from '../../kit/follow';
import { ask } from '../../kit/requests';
import { weakNode } from '../../new_guide/guideNodes';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { EquipList } from './EquipList';
import { HeroEquipUtils } from './HeroEquipUtils';
import { slotOrder } from './synthesisSlots';

/** Nothing can be made of this colour. */
const LIMIT = E_HeroEquipQuality.Red;
const UNFIT_OPACITY = 110;
const UNLOCK = '该装备已加锁，无法用于合成。\n需要解锁并用于合成吗？';
/**
 * Rates count hundredths of a percent: 5000 shows as 50%.
 */
const percent = (rate: number): string => `${StringUtils.toFixedWithoutEndZero(rate / 100)}%`;

/**
 * Taps and the fill button both end in place, which puts a piece into slots. Each method that
 * changes slots calls draw afterwards, and draw alone lets go of the recipe. Code that sets slots
 * elsewhere must call draw too, or the window keeps showing the old state.
 */
export class WndHeroEquipSynthesis extends PrefabUIWnd {
  override fullScreen = true;
  /**
   * Null as long as no piece is in; its colour is that of the result, one above the pieces.
   */
  private recipe: CDSynthesis | null = null;
  /**
   * Set together with the recipe from the first piece, and 0 without one.
   */
  private part = 0;
  /** A piece's id, or 0, for each place of the recipe. */
  private slots: number[] = [];
  private pieces: EquipList | null = null;

  override init(): void {
    this.loadUIPrefab('ui/hero/equip/wnd_hero_equip_synthesis');
  }

  override initPrefabUI(): void {
    this.click('button_back', () => this.close());
    this.click('btn_info', () => WndComPlayInfo.open(E_GamePlayInfo.HeroEquipSynthesis));
    this.click('btn_synthetic_one_key', () => this.fillUp());
    this.click('btn_synthesis', () => this.synthesise());
    this.pieces = new EquipList(this.need('equip_list'), {
      // Reads slots at the time of the call, so a piece that was put in drops out of the list when
      // draw shows it again. Worn pieces are left out, and a piece without a table row counts as
      // red and is left out as well.
      customerFilter: ({ id, heroId, basicConfig }) => !heroId && !this.slots.includes(id) && (basicConfig?.color ?? LIMIT) < LIMIT,
      tap: (equip) => this.pick(equip),
      customerUpdateCell: (cell, equip) => {
        fill(cell, { mark_new: false, lock: equip.isLock });
        // Fading is only a look; pick tests fits again when such a piece is tapped.
        cell.opacity = this.fits(equip) ? 255 : UNFIT_OPACITY;
      },
    });
    fitPanel(this.need('equip_list'), this.need('equip_list/scroll_view_root'));
    const quests = [E_TaskType.HeroEquipSynthesisQualityCount];
    // The two tests exclude each other: the hint belongs to the fill button until the last place
    // is taken, and to the synthesis button after that.
    weakNode(this.need('btn_synthetic_one_key'), quests, { test: () => !this.isComplete });
    weakNode(this.need('btn_synthesis'), quests, { test: () => this.isComplete });
    this.draw();
    onChange(this, () => this.dropLost(), HeroEquipMgr);
  }

  // ---- putting in and taking out ----

  private get isComplete(): boolean {
    // The recipe has to be tested as well: without one slots is empty, holds no 0 and would pass
    // for complete.
    return !!this.recipe && !this.slots.includes(0);
  }

  private fits({ basicConfig: row }: HeroEquip): boolean {
    // Before there is a recipe any piece fits. Afterwards the part must match and the colour be
    // one below the result: a recipe for colour 4 takes pieces of colour 3.
    return !this.recipe || (row?.part === this.part && row.color === this.recipe.color - 1);
  }

  private pick(equip: HeroEquip): void {
    // Recipes are looked up by the colour of the result, not by that of the piece.
    const color = (equip.basicConfig?.color ?? 0) + 1;
    if (!this.recipe && !CDSynthesis.getData(color)) {
      SuspendTip.add(`未找到合成配置：${color}`);
      return;
    }
    // A full recipe ignores further taps until a piece is taken out.
    if (!this.fits(equip) || this.isComplete) return;
    if (!equip.isLock) this.place(equip.id);
    else
      WndConfirmDialog.open('解锁确认', UNLOCK, async (answer) => {
        // A locked piece goes in only after the player agreed and the server replied. The window
        // can be closed during that wait, hence the test of destroyed.
        const isUnlocked = answer && (await ask('hero/equip/HeroEquipLock', { equipId: equip.id, isLock: false }));
        if (isUnlocked && !this.destroyed) this.place(equip.id);
      });
  }

  /** The player may have put in others while the server unlocked this one. */
  private place(id: number): void {
    const equip = HeroEquipUtils.getEquip(id);
    // fillUp leans on these tests too: it offers its whole list and lets the unfit pieces, and
    // those already in, fall through here.
    if (!equip || equip.heroId || this.slots.includes(id) || !this.fits(equip)) return;
    const isFirst = !this.recipe;
    if (isFirst) {
      // The first piece fixes the recipe, the part and the number of places until the last one is
      // taken out again.
      this.recipe = CDSynthesis.getData((equip.basicConfig?.color ?? 0) + 1);
      this.part = equip.basicConfig?.part ?? 0;
      this.slots = Array<number>(this.recipe?.expendNum ?? 0).fill(0);
      if (this.pieces) this.pieces.selPart = this.part;
    }
    // With five places the order is 2, 1, 3, 0, 4, so the second piece lands left of the middle. A
    // gap left by takeOut is filled by the same order.
    const slot = slotOrder(this.slots.length).find((one) => !this.slots[one]);
    if (slot === undefined) return;
    // The id must be written before draw runs, since draw drops a recipe that has no piece in it.
    this.slots[slot] = id;
    this.draw();
    // Only the first piece changes which ones fit, so later ones leave the scroll position alone.
    if (isFirst) this.pieces?.scrollTo(0);
  }

  private takeOut(slot: number): void {
    // The others keep their places; if this was the last piece, draw clears the recipe.
    this.slots[slot] = 0;
    this.draw();
  }

  private dropLost(): void {
    // A piece that no longer exists or is now worn by a hero gives up its place; an empty place
    // stays 0.
    this.slots = this.slots.map((id) => (HeroEquipUtils.getEquip(id)?.heroId === 0 ? id : 0));
    this.draw();
  }

  /**
   * Puts in what is needed: for the chosen recipe, else for the lowest colour that has enough. The least raised go first, and those
   * that were quenched last: that never comes back. Locked ones stay.
   */
  fillUp(): void {
    // The filter makes a new array, so sorting leaves the order of the list itself untouched.
    const free = (this.pieces?.selEquipList ?? []).filter(({ isLock }) => !isLock).sort(byLoss);
    // Colours rise through the sorted list, so the first hit is the lowest that suffices. If three
    // are needed and one part has two pieces of colour 1 and three of colour 2, colour 2 is
    // chosen.
    const first = this.recipe ? null : free.find((equip) => hasEnough(free, equip));
    if (!this.recipe && !first) SuspendTip.add('没有足够的同部位同品质装备');
    if (first) this.place(first.id);
    // No count is needed: once the places are full, place finds no free slot and returns.
    if (this.recipe) for (const { id } of free) this.place(id);
  }

  // ---- what shows ----

  private draw(): void {
    // Must come before the values below are read, so that an emptied recipe shows as the empty
    // state at once.
    if (this.recipe && !this.slots.some((id) => id > 0)) {
      if (this.pieces) this.pieces.selPart = 0;
      this.recipe = null;
      this.part = 0;
      this.slots = [];
    }
    const { recipe, slots, part } = this;
    const missing = slots.filter((id) => !id).length;
    const bonus = recipe ? MyServer.sdPlayer.heroMgr.heroEquipMgr.getSynthesisRateAdd(recipe.color) : 0;
    // The text names the colour of the pieces still needed, one below the result.
    const colour = CDEquipQuality.getData((recipe?.color ?? 1) - 1)?.name ?? '';
    fill(this, {
      empty_state: !recipe,
      rate_line: !!recipe,
      success_word: percent(recipe?.successRate ?? 0),
      add_word: bonus ? [`+${percent(bonus)}`, true] : null,
      complete_word: missing ? `还需要${missing}件${colour}色品质装备` : '',
    });
    // synthesise tests the same condition for itself and does not rely on the gray look.
    this.need('btn_synthesis').gray = !this.isComplete;
    copies(this.need('slot_row'), this.need('slot_item'), slots, (cell, id, slot) => {
      const equip = HeroEquipUtils.getEquip(id);
      fill(cell, {
        separator: slot < slots.length - 1,
        equip_icon: !!equip,
        def_icon_bg: !equip,
        def_icon: GameIconUtils.getHeroEquipPartIcon(part),
        '': () => equip && this.takeOut(slot),
      });
      if (equip) HeroEquipUtils.showEquipItem(NodeUtils.need(cell, 'equip_icon'), equip);
    });
    this.pieces?.show();
  }

  // ---- the synthesis ----

  private async synthesise(): Promise<void> {
    // Kept in a local because an equipment change during the request can clear this.recipe, which
    // showFailure still needs.
    const { recipe, slots } = this;
    if (!recipe || !this.isComplete) {
      SuspendTip.add('请先放满要合成的装备');
      return;
    }
    // A failure destroys those that were put in first.
    const reply = await ask('hero/equip/HeroEquipSynthesis', { idArr: slotOrder(slots.length).map((slot) => slots[slot]) });
    // Without a reply the pieces stay in their places.
    if (!reply) return;
    const showGains = (): void => WndGetReward.openIfNetRewardNotEmpty({ isSucc: true, res: reply });
    // A piece in the reward marks success. If the window is gone the tip has no place to show, so
    // the gains open directly even after a failure.
    if (reply.reward?.heroEquip || this.destroyed) showGains();
    else this.showFailure(recipe, showGains);
  }

  private showFailure({ color, failDestroyNum }: CDSynthesis, then: () => void): void {
    const tip = this.need('failed_tip');
    const bonus = MyServer.sdPlayer.heroMgr.heroEquipMgr.getSynthesisRateAdd(color);
    fill(tip, { '': true, lost_word: failDestroyNum, rate_word: percent(bonus) });
    // Ends a fade still running from an earlier failure, which would otherwise hide the tip too
    // soon.
    stopMotions(tip);
    // The tip stands, fades and is hidden, and only then do the gains open.
    animate(tip, [{ set: { opacity: 255 } }, 1, { to: { opacity: 32 }, in: 0.2 }, () => (tip.active = false), then]);
  }
}

const colourOf = ({ basicConfig }: HeroEquip): number => basicConfig?.color ?? 0;
/**
 * The arguments of cmpQuality are swapped, which turns its order round for pieces equal in colour
 * and quench level.
 */
const byLoss = (a: HeroEquip, b: HeroEquip): number =>
  colourOf(a) - colourOf(b) || a.quenchLevel - b.quenchLevel || HeroEquipUtils.cmpQuality(b, a);

function hasEnough(free: readonly HeroEquip[], { basicConfig: row }: HeroEquip): boolean {
  // A colour without a recipe needs Infinity, a number that no count reaches, so fillUp passes
  // over it.
  const needed = CDSynthesis.getData((row?.color ?? 0) + 1)?.expendNum ?? Infinity;
  return free.filter(({ basicConfig: other }) => other?.part === row?.part && other?.color === row?.color).length >= needed;
}
