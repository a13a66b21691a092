// The machine that turns the mine's crystals into what the ability chamber's components are made of, and these components.
import { AudioMgr } from '../../../../api/audio/AudioMgr';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../../api/timer/ITimer';
import { ApiUtils } from '../../../../api/utils/ApiUtils';
import { StringUtils } from '../../../../api/utils/StringUtils';
import { CDAbilityChamberLevel } from '../../../../data/excel';
import { GameReward } from '../../../../data/struct';
import { animate, type SceneNode } from '../../../../engine';
import { E_AsyncEvent, E_BIZVenueType, E_ResId, E_TaskType } from '../../../../shared/enums';
import { SDReward } from '../../../../shared/server_data/SDReward';
import { held } from '../../../kit/amounts';
import { fill } from '../../../kit/fill';
import { follow } from '../../../kit/follow';
import { ask } from '../../../kit/requests';
import { countRes } from '../../../kit/resCounter';
import { weakNode } from '../../../new_guide/guideNodes';
import { resIcon } from '../../../utils/GameIconUtils';
import { flyToUI } from '../../../utils/itemEffects';
import { listComponents, showMaterials } from '../components';

/**
 * Sells one or ten runs of a machine that is paid in SuperCrystal. A tap passes the checks in
 * initButton, purify sends the request, and showAnime plays the machine before the reward flies to
 * its counters. isShowingAnime spans both the request and the animation and is shared by the two
 * buttons, so one purchase runs at a time. The counters of the products are delayed by the same
 * times that the animation uses, so changing one means looking at the other.
 */
const ENOUGH = ApiUtils.rgba(0xfefcf6);
const SHORT = ApiUtils.rgba(0xf15858);
const FLIGHT_MS = 318;
const { SuperCrystal, EnergyStone } = E_ResId;

/**
 * The price of one run is the first cost in the table's row for level 1: if it is 12, ten runs
 * cost 120. With no such row the price is 0.
 */
const priceOf = (count: number): number => (CDAbilityChamberLevel.getData(1)?.costMaterialsCount[0] ?? 0) * count;

export class WndMiningComponentUpgrade extends PrefabUIWnd {
  readonly animeTime = 1000;
  private isShowingAnime = false;

  override init(): void {
    this.loadUIPrefab('ui/small_game/mining_component_upgrade');
  }

  override initPrefabUI(): void {
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    this.initResList();
    listComponents(this, E_BIZVenueType.AbilityChamber);
    this.initBtnLayout();
    fill(this.need('stone_box'), { icon: resIcon(SuperCrystal) });
    countRes(this.need('stone_box/num'), SuperCrystal, { text: StringUtils.getBigNumberShow, gainSize: 0, shake: 'never' });
  }

  /** The counters wait for what flies to them. */
  private initResList(): void {
    // 1000 ms of machine work and 318 ms of flight make 1318 ms, the moment when the products land
    // on their counters.
    const delayMs = this.animeTime + FLIGHT_MS;
    fill(this.need('point_box'), { icon: resIcon(EnergyStone) });
    countRes(this.need('point_box/num'), EnergyStone, { delayMs, gainSize: 26, gainRise: 20 });
    showMaterials(this.need('material_box'), delayMs);
  }

  private initBtnLayout(): void {
    // Asked anew at each test, and the two tests are opposites, so the hint fits one button at a
    // time. At a price of 12, 119 crystals point to the single run and 120 to the ten.
    const canTen = (): boolean => held(SuperCrystal) >= priceOf(10);
    weakNode(this.initButton('btn_once', 1), [E_TaskType.AbilityGetResCount], { test: () => !canTen() });
    weakNode(this.initButton('btn_tenth', 10), [E_TaskType.AbilityGetResCount], { test: canTen });
  }

  private initButton(name: string, count: number): SceneNode {
    const price = priceOf(count);
    const isEnough = (): boolean => held(SuperCrystal) >= price;
    const button = this.click(name, () => {
      // The shortage is told even while the machine works; a tap that could be paid for is then
      // ignored without a word.
      if (!isEnough()) SuspendTip.add('能源晶石不足，快去挖矿采集吧');
      else if (!this.isShowingAnime) void this.purify(count);
    });
    const label = this.need(`${name}/price`);
    fill(label, { '': `${price}` });
    // The price is fixed when the button is set up, so only its colour has to follow the player's
    // resources.
    follow(
      button,
      () => {
        label.color = isEnough() ? ENOUGH : SHORT;
      },
      E_AsyncEvent.PlayerResUpdate,
    );
    return button;
  }

  private async purify(count: number): Promise<void> {
    // From the tap on, or the other button would pay meanwhile.
    this.isShowingAnime = true;
    const reply = await ask('business/venue/game/AbilityGetRes', { count });
    // A failed request frees the buttons at once. After a success they stay locked until the timer
    // in showAnime lets go.
    this.isShowingAnime = !!reply;
    if (!reply || this.destroyed) return;
    // Made here but destroyed in showAnime, once its keys have been read for the flights.
    const reward = GameReward.create();
    SDReward.loadFromNet(reward, reply);
    this.showAnime(reward);
  }

  /** The machine works; then what it has made flies to where it is counted. */
  private showAnime(reward: GameReward): void {
    AudioMgr.playEffect('enhance_yinengshi');
    // Five turns of 0.2 s fill the second: the needle makes 5 steps of -72 degrees, one full
    // circle, and light_2 blinks five times. The animation time should stay a multiple of 200, or
    // the count is no longer whole.
    const turns = this.animeTime / 200;
    animate(this.need('light_1'), [
      { to: { opacity: 255 }, in: 0.5 },
      { to: { opacity: 0 }, in: 0.5 },
    ]);
    animate(this.need('needle'), [{ by: { angle: -72 }, in: 0.2 }], { times: turns });
    animate(this.need('light_2'), [{ set: { opacity: 255 } }, 0.1, { set: { opacity: 0 } }, 0.1], { times: turns });
    ITimer.once(this.animeTime, this, () => {
      // The buttons are free again as the products take off, not when they land.
      this.isShowingAnime = false;
      for (const id of reward.getResKeys()) {
        // EnergyStone has its own box; the other products are looked up by a node name made from
        // their id, so those names must keep this form.
        const target = id === EnergyStone ? this.need('point_box/icon') : NodeUtils.getChildByName(this, `icon_${id}`);
        flyToUI(this.need('machine'), target, resIcon(id), 0, FLIGHT_MS / 1000, -1, 0.6);
      }
      reward.destroy();
    });
  }
}
