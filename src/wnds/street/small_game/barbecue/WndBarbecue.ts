// The barbecue stand: the player puts together what a customer orders, and takes it off the fire in time.
import { AudioMgr } from '../../../../api/audio/AudioMgr';
import { MathUtils } from '../../../../api/math/MathUtils';
import { Skeleton } from '../../../../api/nodes/ani/Skeleton';
import { Button } from '../../../../api/nodes/button/Button';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../../api/timer/ITimer';
import { SortUtils } from '../../../../api/utils/SortUtils';
import { CDBbqIngredient, CDCustomer } from '../../../../data/excel';
import { Align, animate, type SceneNode } from '../../../../engine';
import { E_SmallGameType } from '../../../../shared/enums';
import { fill } from '../../../kit/fill';
import { GameIconUtils } from '../../../utils/GameIconUtils';
import { Pointer } from '../Pointer';
import { SmallGameUI } from '../SmallGameUI';
import { Dish, recipePortions } from './Dish';

/**
 * Runs a timed round of barbecue orders, one after another. newGame deals a recipe and opens the
 * choice of food, bake compares the dish with the recipe, and a right dish goes on the fire until
 * the player takes it off. The pointer's position then decides about the score, and after a short
 * pause the next order follows. gameStatus ties these steps together: setStatus changes it along
 * with the visible nodes, and the handlers for food ignore taps in any status but SelectFood.
 */
export enum E_BarbecueGameStatus {
  None = 0,
  SelectFood = 1,
  Cooking = 2,
  Evaluate = 3,
  GameOver = 4,
}
const { None, SelectFood, Cooking, Evaluate } = E_BarbecueGameStatus;

const PLAY_MS = 60_000;
const RESULT_MS = 1000;
const WARNING_SECOND = 5;
/** The customer's height on screen, and what his bubble stands above his head by. */
const CUSTOMER_HEIGHT = 168;
const BUBBLE_RISE = 184.8;

const foodIcon = (food: number): string => `images/small_game/barbecue/food_${food}`;

export class WndBarbecue extends PrefabUIWnd {
  override fullScreen = true;
  gameStatus = None;
  useConfig: CDBbqIngredient | null = null;
  /**
   * The dish doesn't draw itself, so showDish has to follow a change for the skewer and the bake
   * button to match it.
   */
  readonly selectFood = new Dish();
  private gameUI!: SmallGameUI;
  private pointer!: Pointer;
  /** Orders that are still to come; when none is left they are dealt anew. */
  private orders: CDBbqIngredient[] = [];
  private customer: Skeleton | null = null;
  private customerUrl = '';
  /**
   * Starts above any second of the round, so the first frame draws the time and the step into the
   * warning is noticed.
   */
  private shownSecond = 999;

  override init(): void {
    this.loadUIPrefab('ui/small_game/barbecue/barbecue');
  }

  override initPrefabUI(node: SceneNode): void {
    this.gameUI = new SmallGameUI(node, this, [3, 6, 10]);
    this.gameUI.gameType = E_SmallGameType.Barbecue;
    this.gameUI.hideTimeShow();
    this.pointer = new Pointer(this.need('arrow_bake'), this.need('bake_progress'));
    const foods = [...this.need('meat').children, ...this.need('other_food').children].map(({ children }) => children[0]);
    // The position gives the food's number, which has to match the recipe columns: meat, other
    // food, then the two sauces. With 8 foods before them the sauces would be 9 and 10.
    for (const [i, button] of [...foods, this.need('bbq_spicy'), this.need('bbq_yoghurt')].entries())
      Button.addDefaultListener(button, () => this.useFood(i + 1));
    for (const [slot, view] of this.need('sel_item_bg').children.entries()) Button.addDefaultListener(view, () => this.unUseFood(slot));
    this.click('btn_bake', () => this.bake());
    // The button shows only while cooking, so a dish is evaluated once.
    this.click('btn_bake_over', () => this.setStatus(Evaluate));
    // Needs gameUI and pointer to exist, as setStatus stops the pointer, and has to precede
    // showFormula, as it hides the formula.
    this.newGame();
    // The first order shows how it goes.
    this.showFormula();
    this.gameUI.setTimeout(PLAY_MS);
    ITimer.frameLoop(1, node, this.showTime);
  }

  private readonly showTime = (): void => {
    const left = Math.max(this.gameUI.timeoutLeftSecond, 0);
    // Called on every frame, but there is something to draw only when the second changes.
    if (left === this.shownSecond) return;
    fill(this, { data_games_time: `${left}s` });
    const border = this.need('warn_border');
    // True just once, on the step from above 5 to 5 or below. At 4 the last shown second is 5, so
    // no second endless animation starts on the border.
    if (left <= WARNING_SECOND && this.shownSecond > WARNING_SECOND) {
      border.active = true;
      animate(border, [{ set: { opacity: 0 } }, { to: { opacity: 255 }, in: 0.3 }, { to: { opacity: 0 }, in: 0.3 }], { times: Infinity });
    }
    if (left <= 0) border.active = false;
    this.shownSecond = left;
  };

  // ---- orders ----

  private newGame(): void {
    if (!this.orders.length) {
      // A copy, since shuffling and popping would otherwise work on the list that the table hands
      // out. Each recipe comes once before any is repeated.
      this.orders = [...CDBbqIngredient.dataMap.getValues()];
      SortUtils.shuffle(this.orders);
    }
    this.useConfig = this.orders.pop() ?? null;
    // Has to be emptied before setStatus, which draws the slots.
    this.selectFood.clear();
    fill(this, { food_name: this.useConfig?.dishName, formula: false });
    this.setStatus(SelectFood);
    this.showCustomer();
  }

  private showCustomer(): void {
    const customers = CDCustomer.dataMap.getKeys();
    const url = GameIconUtils.getCustomerSkeletonUrl(MathUtils.pick(customers)) ?? '';
    // The same figure was picked again and can stay where it is.
    if (url === this.customerUrl) return;
    const stand = this.need('customer');
    Skeleton.createAsync(
      url,
      (figure) => {
        if (!figure) return;
        // The old customer leaves only when the new one has loaded, so a slow or failed load
        // doesn't empty the stand.
        this.customer?.destroy();
        this.customer = figure;
        this.customerUrl = url;
        // A figure without a height would divide by zero, hence 120. A height of 240 gives a scale
        // of 168 / 240 = 0.7.
        const height = figure.height || 120;
        figure.scale = CUSTOMER_HEIGHT / height;
        stand.addChild(figure, 2);
        figure.play('00_Idle');
        const bubble = this.need('pop_barbecue');
        bubble.get(Align)?.destroy();
        // Adds the part of the bubble below its anchor, so its lower edge sits at BUBBLE_RISE: a
        // height of 100 with anchorY 0.5 gives 184.8 + 50 = 234.8.
        bubble.y = BUBBLE_RISE + bubble.height * bubble.anchorY;
      },
      stand,
    );
  }

  showFormula(): void {
    const list = this.need('formula');
    const template = list.children[0];
    const portions = this.useConfig ? recipePortions(this.useConfig) : [];
    // The first child is the template and has to survive; only the copies of the last order go.
    for (const entry of list.children.slice(1)) entry.destroy();
    for (const { food, count } of portions) {
      const entry = NodeUtils.instantiate(template);
      list.addChild(entry);
      fill(entry, { '': true, icon: foodIcon(food), num: `x${count}` });
    }
    list.active = true;
  }

  // ---- choosing ----

  useFood(food: number): void {
    if (this.gameStatus !== SelectFood) return;
    const refusal = this.selectFood.add(food);
    if (refusal) SuspendTip.add(refusal);
    this.showDish();
  }

  unUseFood(slot: number): void {
    if (this.gameStatus !== SelectFood) return;
    // Takes one portion off; a tap on an empty slot changes nothing.
    this.selectFood.remove(slot);
    this.showDish();
  }

  private showDish(): void {
    for (const [slot, view] of this.need('sel_item_bg').children.entries()) {
      const { food, count } = this.selectFood.slots[slot];
      fill(view, count ? { '': true, icon: foodIcon(food), num: `x${count}` } : { '': false });
    }
    // A wrong dish leaves the button lit, so the player learns of the mistake only by trying.
    this.need('btn_bake').gray = !this.useConfig || this.selectFood.checkFood(this.useConfig) === 'empty';
  }

  private bake(): void {
    // Without a recipe this is null, and none of the branches below applies.
    const check = this.useConfig && this.selectFood.checkFood(this.useConfig);
    if (check === 'empty') SuspendTip.add('请选择食材');
    if (check === 'right') this.setStatus(Cooking);
    if (check !== 'wrong') return;
    AudioMgr.playEffect('small_game/barbecue/jinggao');
    const [quarter, half] = [0.07725, 0.1545];
    animate(this.need('btn_bake'), [
      { to: { angle: 26 }, in: quarter },
      { to: { angle: -26 }, in: half },
      { to: { angle: 26 }, in: half },
      { to: { angle: -26 }, in: half },
      { to: { angle: 0 }, in: quarter },
      () => {
        // The shaking takes 0.618 in all, in which the player may have corrected the dish and
        // started to cook. Clearing it then would empty a dish already on the fire.
        if (this.gameStatus !== SelectFood) return;
        this.showFormula();
        this.selectFood.clear();
        this.showDish();
        SuspendTip.add('食材配方好像不对哦');
      },
    ]);
  }

  // ---- baking ----

  setStatus(status: E_BarbecueGameStatus): void {
    this.gameStatus = status;
    // Stopped on every change, so evaluate judges the pointer where it was halted.
    this.pointer.stop();
    if (status === Cooking) this.pointer.start();
    fill(this, {
      btn_bake: status === SelectFood,
      sel_zone: status === SelectFood,
      cooking: status !== SelectFood,
      btn_bake_over: status === Cooking,
      result: status === Evaluate,
    });
    // Both calls come after the fill, when the nodes of the new status are already shown.
    if (status === SelectFood) this.showDish();
    if (status === Evaluate) this.evaluate();
  }

  private evaluate(): void {
    const isDone = this.pointer.isInZone;
    // Taken by position: the prefab has to keep success first and failure second.
    const [success, failure] = this.need('result').children;
    success.active = isDone;
    failure.active = !isDone;
    if (isDone) this.gameUI.addScore(1);
    AudioMgr.playEffect(`small_game/barbecue/${isDone ? 'chenggong' : 'shibai'}`);
    // Until the timer ends the status stays Evaluate, so taps on food have no effect on the next
    // order.
    ITimer.once(RESULT_MS, this, () => this.newGame());
  }
}
