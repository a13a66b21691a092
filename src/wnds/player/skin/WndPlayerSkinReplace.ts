// All looks of the player: how each of them looks on him, what it adds, and how to get it.
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import { CDPlayerSkin, CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_PlayerInfo, E_SettingsMgr, PlayerInfo, SettingsMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_ClientWeakGuide, E_JumpType, E_RewardType } from '../../../shared/enums';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { closable } from '../../kit/closable';
import { showFigure } from '../../kit/figure';
import { fill } from '../../kit/fill';
import { onChange } from '../../kit/follow';
import { ask, buy } from '../../kit/requests';
import { Strip } from '../../kit/Strip';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { weakNode } from '../../new_guide/guideNodes';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { seenMarks } from '../../utils/seenMarks';
import { SKIN_ACTIONS, skinAction } from './skinActions';
import { showBonuses } from './skinCards';

/** The one in use; whoever is being led to change it sees the newest that he could put on. */
function firstShown(skins: readonly CDPlayerSkin[]): CDPlayerSkin | null {
  const player = MyServer.sdPlayer;
  // Client guides carry their number negated in questType, and the weakNode call for btn_use below
  // negates it the same way.
  const isLed = GuideWeak.quest?.questType === -E_ClientWeakGuide.ReplacePlayerSkin;
  // The last fitting row in table order wins: with looks 1, 2 and 3 owned and 1 in use, this gives
  // 3. When nobody is being led, or nothing is left to put on, the fallback is the look in use.
  const offered = isLed ? skins.findLast((skin) => skinAction(player, skin) === 'btn_use') : null;
  return offered ?? CDPlayerSkin.getData(SDPlayer.getUsePlayerSkin(player));
}

export class WndPlayerSkinReplace extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/player/player_skin_replace');
  }

  override initPrefabUI(): void {
    closable(this);
    const strip = new Strip<CDPlayerSkin>(this.need('type_list'), {
      draw: (cell, skin, isChosen) => {
        GameItemUtils.showAllForRewardType(cell, skin.id, null, E_RewardType.PlayerSkin, true);
        // One is all there is of it.
        fill(cell, { 'player_skin/item_num': false, selected: isChosen, lock: !SDPlayer.isValidPlayerSkin(MyServer.sdPlayer, skin.id) });
      },
      chosen: (skin) => this.show(skin),
      gap: 14,
    });
    GameItemUtils.setRewardItemDef(this.need('type_prefab'));
    const skins = CDPlayerSkin.dataMap.getValues();
    strip.show(skins, firstShown(skins));
    // Only the cells and the action are redrawn here. Figure, texts and bonuses come from the
    // look's row alone, so a change of the player's data can't make them stale.
    const update = (): void => {
      strip.show(skins);
      if (strip.item) this.showAction(strip.item);
    };
    // skinAction depends on which look is worn and on which are unlocked, so both are watched; a
    // look just bought or put on changes its button without reopening the window.
    onChange(this.need('actions'), update, [PlayerInfo, E_PlayerInfo.PLAYER_SKIN], [SettingsMgr, E_SettingsMgr.PLAYER_SKIN_UNLOCK]);
    weakNode(this.need('btn_use'), [-E_ClientWeakGuide.ReplacePlayerSkin]);
    // Server time is stored, so the mark doesn't depend on the clock of the device.
    seenMarks.playerSkins.value = ITimer.getServerTime();
  }

  private show(skin: CDPlayerSkin): void {
    const figure: SceneNode = this.need('skeleton_pos');
    showFigure(figure, GameIconUtils.getPlayerSkeletonUrl(skin.id), { action: 'Idle' });
    fill(this, { skin_name: skin.name, skin_text: skin.text, quality: GameIconUtils.getPlayerSkinQualityDescUrl(skin.color) });
    showBonuses(this.need('bonuses'), skin);
    this.showAction(skin);
  }

  /**
   * Called for a newly chosen look and again after each watched change, so it must set everything
   * that depends on the look and leave nothing over from the one before.
   */
  private showAction(skin: CDPlayerSkin): void {
    const action = skinAction(MyServer.sdPlayer, skin);
    const { id, goodsId, windowParam } = skin;
    const toVip = (): void => JumpPageUtils.storePage(E_JumpType.VIP, windowParam);
    // At most one of these nodes stays visible; when skinAction gives null, all of them are
    // hidden.
    for (const name of SKIN_ACTIONS) fill(this, { [name]: name === action });
    // Hidden buttons get their texts and handlers too. Without a goods row the price is a bare ￥,
    // but skinAction then doesn't choose btn_buy, so it isn't seen. For the VIP buttons
    // windowParam is the level that brings the look.
    fill(this, {
      btn_use: () => ask('settings/UsePlayerSkin', { skinId: id }),
      btn_buy: () => buy(goodsId),
      'btn_buy/text': `￥${CDShopGoods.getData(goodsId)?.buyPrice[0] ?? ''}`,
      btn_vip: toVip,
      'btn_vip/text': `大师${windowParam}获取`,
      btn_vip_later: toVip,
      'btn_vip_later/text': `大师${windowParam}获取`,
    });
  }
}
