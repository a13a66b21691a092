// The player's own fighter, what he can do in battle, and what his school earns.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { MyServer } from '../../data/MyServer';
import { E_PlayerInfo, PlayerInfo, SettingsMgr, TalentMgr, WeaponMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_ClientWeakGuide, E_GameFeature, E_JumpType, E_PlayerPropertyId, E_RedPointType, E_ResId, E_TaskType } from '../../shared/enums';
import { SDBusiness } from '../../shared/server_data/SDBusiness';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { EARNINGS, hallIncomes, shopIncomes, showIncomes, workIncomes } from '../function/incomes';
import { showFigure } from '../kit/figure';
import { fill } from '../kit/fill';
import { follow, onChange } from '../kit/follow';
import { growStage } from '../kit/growStage';
import { Tabs } from '../kit/Tabs';
import { guideNode, weakNode } from '../new_guide/guideNodes';
import { FeatureUnLockUtils, isUnlocked } from '../utils/FeatureUnLockUtils';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { WndPlayerSkinReplace } from './skin/WndPlayerSkinReplace';
import { WndPlayerUpgradeInfo } from './WndPlayerUpgradeInfo';

const id = E_PlayerPropertyId;
const plain = String;
/**
 * For rates given as fractions, rounded down: 0.256 reads 25%. Critical damage below comes in
 * another unit, where 15000 reads 150%, so the two must not share a formatter.
 */
const share = (rate: number): string => `${Math.floor(rate * 100)}%`;

/** Damage reduction and critical chance stand under the values from which they follow. */
const ATTRIBUTES: readonly (readonly [row: number, source: E_PlayerPropertyId, text: (value: number) => string])[] = [
  [id.Health, id.Health, plain],
  [id.Attack, id.Attack, plain],
  [id.DamageReductionValue, id.DamageReduction, share],
  [id.CriticalHitValue, id.CriticalChance, share],
  [id.CriticalDamage, id.CriticalDamage, (rate) => `${rate / 100}%`],
  [id.AttackRange, id.AttackRange, plain],
  [id.AttackSpeed, id.AttackSpeed, (ms) => `${ms / 1000}秒`],
  [id.MovementSpeed, id.MovementSpeed, plain],
];

/**
 * Finds the boxes of the page, lets them grow together and hands each to its own function. Those
 * functions set up their own redrawing, so this has to run just once for a page.
 */
export function initCharacterBox(page: SceneNode): void {
  const income = NodeUtils.need(page, 'additional_box');
  const [stage, attributes, zone] = ['stage', 'attr_box', 'new_guide_zone_1'].map((name) => NodeUtils.need(page, name));
  growStage(stage, attributes, zone, income);
  initAdditionBox(income);
  initPlayerBox(NodeUtils.need(page, 'player_box'));
  initAttrBox(attributes);
  const picture = NodeUtils.need(stage, 'player_picture');
  // The skeleton's address is asked for at each drawing, so a change of `PLAYER_SKIN` brings the
  // new figure without reopening the page.
  const drawFigure = (): void => showFigure(picture, GameIconUtils.getPlayerSkeletonUrl(), { action: 'Idle' });
  follow(picture, drawFigure, [PlayerInfo, E_PlayerInfo.PLAYER_SKIN]);
  guideNode('show_player_attribute_box', income);
  guideNode('new_guide_zone_1', zone);
}

/**
 * Name and level are written once, when the page is built; unlike the attributes they follow no
 * event here.
 */
function initPlayerBox(box: SceneNode): void {
  const player = MyServer.sdPlayer;
  showSkinButton(NodeUtils.need(box, 'btn_change'));
  showAccreditButton(NodeUtils.need(box, 'btn_accredit'));
  const tellLesson = guideNode('click_player_stroll', NodeUtils.need(box, 'btn_stroll'));
  weakNode(NodeUtils.need(box, 'btn_stroll'), [E_TaskType.Dimension]);
  // The lesson is told before the jump, while this page is still the one in front.
  const stroll = (): void => {
    tellLesson();
    JumpPageUtils.storePage(E_JumpType.PlayerE);
  };
  fill(box, {
    player_id: player.playerInfo.nickname,
    player_level: `Lv.${SDPlayer.getPlayerLevel(player)}`,
    btn_stroll: stroll,
    // Opens the window that lists what the levels of the five dimensions bring.
    btn_bonus: () => WndPlayerUpgradeInfo.open(),
  });
}

/**
 * Fetches all attributes at once and spreads them over the rows. `row` names the node and `source`
 * the value to put there: the row of DamageReductionValue shows DamageReduction as a percentage.
 * An attribute missing from the map reads as 0.
 */
function initAttrBox(box: SceneNode): void {
  const draw = (): void => {
    const values = SDPlayer.getPlayerAttr(MyServer.sdPlayer);
    for (const [row, source, text] of ATTRIBUTES) fill(box, { [`${row}/value`]: text(values.get(source) ?? 0) });
  };
  // Listens to the whole records of weapons, talents and settings, not to single fields, so any
  // change there redraws all the rows.
  follow(box, draw, WeaponMgr.TOTAL_EVENT_ID, TalentMgr.TOTAL_EVENT_ID, SettingsMgr.TOTAL_EVENT_ID);
}

function showAccreditButton(button: SceneNode): void {
  const { Accredit } = E_GameFeature;
  const { venueCanAccreditHero, buildingCanAccreditHero, HeroCanUpgradeWorkSkill } = E_RedPointType;
  // The empty key stands for the button itself, which thus gets the tap handler.
  fill(button, { '': () => JumpPageUtils.storePage(E_JumpType.VenueAccredit) });
  FeatureUnLockUtils.lockFeatureBtnInMain(button, Accredit);
  // Three reasons for one badge. The feature goes along as the last argument, the same one by
  // which the button is locked above.
  RedPointUtils.setRedPoint(button, [[venueCanAccreditHero], [buildingCanAccreditHero], [HeroCanUpgradeWorkSkill]], Accredit);
}

function showSkinButton(button: SceneNode): void {
  const { PlayerSkin } = E_GameFeature;
  // Asked at each tap, so a feature unlocked while the page is open works at once. While it is
  // locked, a tap brings a short notice in place of the window.
  const isOpen = (): boolean => isUnlocked(PlayerSkin);
  fill(button, { '': () => (isOpen() ? WndPlayerSkinReplace.open() : SuspendTip.add('功能暂未解锁')) });
  GameParamUtils.auditingHideBtn(button, () => FeatureUnLockUtils.lockFeatureBtnInMain(button, PlayerSkin));
  RedPointUtils.setRedPoint(button, [[E_RedPointType.PlayerSkinCanReplace]], PlayerSkin);
  weakNode(button, [-E_ClientWeakGuide.ReplacePlayerSkin], { angle: 90, outside: true });
}

// ---- income ----

function initAdditionBox(box: SceneNode): void {
  // Two lists share one line of totals above them: fixed income by the minute, work income by the
  // hour. `fixed` and `work` read the player's data when called, so calling them again is all that
  // a refresh takes.
  const player = MyServer.sdPlayer;
  // A single total, so `showTotals` hides its second place.
  const fixed = (): void => showTotals(box, '总固定收益:', '/分', [[E_ResId.Coin, player.business.getEarnSpeed(E_ResId.Coin)]]);
  // Diamond and StarSoul are both listed even when nothing is earned, as a missing one becomes 0.
  // Both places therefore stay visible on this tab.
  const work = (): void => {
    const income = SDBusiness.getWorkTotalIncome(player);
    showTotals(
      box,
      '打工收益:',
      '/时',
      [E_ResId.Diamond, E_ResId.StarSoul].map((res) => [res, income.get(res) ?? 0]),
    );
  };
  // The keys 1 and 2 are what `total` receives, and it tells the lists apart by 1 alone.
  const sources = [
    {
      key: 1,
      button: 'tab_1',
      page: 'fixed_list',
      build: (list: SceneNode) => showIncomes(list, () => [...hallIncomes(), ...shopIncomes()], '/分'),
    },
    { key: 2, button: 'tab_2', page: 'work_list', build: (list: SceneNode) => showIncomes(list, workIncomes, '/时') },
  ];
  // Takes the tab as an argument because `tabs` has no value yet while the constructor below runs;
  // reading `tabs.key` at that point would throw.
  const total = (tab: number): void => (tab === 1 ? fixed() : work());
  const tabs = new Tabs(box, sources, 1, total);
  // A change in earnings rewrites the totals of the tab that is open; here `tabs` is set, so its
  // key can be read.
  onChange(box, () => total(tabs.key), ...EARNINGS);
}

/**
 * Fills exactly two places, however many totals come. With one total of 12.9 coins the first reads
 * 12/分 and the second is switched off. Amounts are rounded down.
 */
function showTotals(box: SceneNode, caption: string, per: string, totals: readonly (readonly [resId: E_ResId, amount: number])[]): void {
  fill(box, { 'income_layout/text': caption });
  for (const i of [0, 1]) {
    const [resId, amount] = totals[i] ?? [0, 0];
    fill(box, {
      [`income_${i + 1}`]: i < totals.length,
      [`income_${i + 1}/income_text`]: `${Math.floor(amount)}${per}`,
      [`income_${i + 1}/icon`]: resId ? resIcon(resId) : undefined,
    });
  }
}
