// What the special guests show in the mansion: their halos, what the beauty says, and their offers.

import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { MathUtils } from '../../../api/math/MathUtils';
import { MyImage } from '../../../api/nodes/MyImage';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { MyServer } from '../../../data/MyServer';
import { AutoConsumeVitality } from '../../../data/struct';
import { type NpcActor, SBIZNpcDialog, type SBIZWorld } from '../../../data/struct_business';
import { animate, type Point, Prefab, type SceneNode } from '../../../engine';
import {
  E_BIZActorEvent,
  E_BIZConfig,
  E_BIZNpcType,
  E_BIZWorldEvent,
  E_BIZZIndex,
  E_BuyItemType,
  E_ResBuyMethod,
  E_ResId,
} from '../../../shared/enums';
import { SDExpendItem } from '../../../shared/server_data/SDExpendItem';
import { SDManagePrivilege } from '../../../shared/server_data/SDManagePrivilege';
import { maySell, openSale } from '../../kit/Poster';
import { GameIconUtils, resIcon } from '../../utils/GameIconUtils';
import { pages } from '../../utils/pages';
import { seenMarks } from '../../utils/seenMarks';
import type { BIZBaseLayer } from '../layers/BIZBaseLayer';
import { say } from '../layers/bubbles';

/**
 * Turns the events of special guests into things to see on the layer and pages to open.
 * initNpcListener has to run once per layer; from then on the world's events drive everything.
 * Halos and bubbles hang on timers of their own nodes and watch the guest's uniqId, so they go
 * when he does. beautyOffer stands apart: it gives its caller a check to run after each visitor
 * won.
 */
const { ShanYaoAiMeiLi, JianMeiXiaoLiZi } = E_BIZNpcType;
/**
 * Lowest opacity of the pulse, out of 255: 93.84 is 36.8 percent, 173.4 is 68 percent.
 */
const HALO = { beauty: 93.84, coach: 173.4 };
const SPEAK_MS = 3000;
const SILENT_MS = 1000;
const SPEECH_DY = 50;

export function initNpcListener(layer: BIZBaseLayer): void {
  const { world } = layer.venueActor;
  showBeauty(layer, world);
  showCoach(layer, world);
  world.on(E_BIZWorldEvent.NpcWatchAD, layer, (npc: NpcActor) => void offer(npc));
}

/** It pulses on the ground. */
function addHalo(layer: BIZBaseLayer, name: string, { x, y }: Point, faintest: number): MyImage {
  const halo = new MyImage(`images/business/npc/${name}`);
  layer.layers[E_BIZZIndex.Bg].addChild(halo.pos(x, y));
  animate(
    halo,
    [
      { to: { opacity: faintest }, in: 1 },
      { to: { opacity: 255 }, in: 1 },
    ],
    { times: Infinity },
  );
  return halo;
}

/** As long as she works for the player's vitality. */
function showBeauty(layer: BIZBaseLayer, world: SBIZWorld): void {
  let halo: MyImage | null = null;
  const check = (): void => {
    // Called on every change of her vitality, also when there is no halo or it has gone already.
    if (!halo?.isValid || MyServer.sdPlayer.business.autoConsumeVitality.vitality > 0) return;
    halo.destroy();
    // Told to the world because her speech bubble is a separate node that listens for it.
    world.dispatch(E_BIZWorldEvent.NPC_AML_Halo_Destroy);
  };
  IAsync.on(AutoConsumeVitality.TOTAL_EVENT_ID, layer, check);
  world.on(E_BIZWorldEvent.NPC_AML_Halo, layer, (npc: NpcActor) => {
    // The event may come again while the halo is there; a second one would lie on top of it. After
    // it has been destroyed, a new one may follow.
    if (halo?.isValid) return;
    halo = addHalo(layer, 'aml_halo', npc, HALO.beauty);
    follow(halo, npc, 0);
    addNpcTalkTip(layer, npc);
    // Her vitality may be used up already, with no further change to report it.
    check();
  });
}

/** It stays where he has begun. He tells of it in every step. */
function showCoach(layer: BIZBaseLayer, world: SBIZWorld): void {
  let shownFor = 0;
  world.on(E_BIZWorldEvent.NPC_HCZ_Halo, layer, (npc: NpcActor) => {
    const show = layer.actorShows.get(npc.uniqId);
    const { uniqId } = npc;
    // If his node is not there yet, nothing is noted, and the next step tries again. Once noted,
    // the same visit gets no second halo, even after the first has gone.
    if (!show || shownFor === uniqId) return;
    shownFor = uniqId;
    // The position is read once, and no follow is set up, which is why this halo stays behind
    // while he walks.
    const halo = addHalo(layer, 'hcz_halo', show.showNode, HALO.coach);
    ITimer.loop(200, halo, () => {
      // Ends with his departure or as soon as the actor stands for somebody else.
      if (!npc.isSame(uniqId) || npc.npc.mainState === E_BIZConfig.NPCLeaveState) halo.destroy();
    });
  });
}

/**
 * Keeps a node at the guest's position in every frame, dy above it, and destroys the node when the
 * actor is no longer the same guest.
 */
function follow(node: SceneNode, actor: NpcActor, dy: number): void {
  const { uniqId } = actor;
  ITimer.frameLoop(1, node, () => {
    if (!actor.isSame(uniqId)) node.destroy();
    else assign(node, { x: actor.x, y: actor.y + dy });
  });
}

/** She calls to her followers, now and then. */
function addNpcTalkTip(layer: BIZBaseLayer, npc: NpcActor): void {
  const { uniqId } = npc;
  // One text holds all her lines: 'a&&b' gives 'a' and 'b'.
  const lines = npc.npc.config.npcBubble.split('&&');
  Loader.loadRes('prefabs/ui/business/oriented_tip_bg', 'prefab', (_error, prefab) => {
    // While the prefab was loading, the layer may have been closed or the guest replaced.
    if (!(prefab instanceof Prefab) || !layer.isValid || !npc.isSame(uniqId)) return;
    const bubble = NodeUtils.instantiate(prefab);
    layer.layers[E_BIZZIndex.OverActor].addChild(bubble);
    // Half her height plus SPEECH_DY: for a height of 120 the bubble sits 110 above her position.
    follow(bubble, npc, npc.height / 2 + SPEECH_DY);
    npc.world.on(E_BIZWorldEvent.NPC_AML_Halo_Destroy, bubble, () => bubble.destroy());
    const speak = (): void => {
      say(bubble, MathUtils.pick(lines));
      bubble.opacity = 255;
      ITimer.once(SPEAK_MS, bubble, () => (bubble.opacity = 0));
    };
    // Each round lasts 4000 ms, 3000 with the bubble and 1000 without. The loop first fires after
    // a full round, hence the direct call after it.
    ITimer.loop(SPEAK_MS + SILENT_MS, bubble, speak);
    speak();
  });
}

/**
 * Opens the page that fits the guest: the beauty has two of her own, the others share a dialog
 * whose answer goes back to the guest as an event.
 */
function offer(npc: NpcActor): void {
  const { sdPlayer } = MyServer;
  const { id, title, information, effectArg } = npc.npc.config;
  if (id === ShanYaoAiMeiLi) {
    const { leftCount = 0 } = SDExpendItem.check(sdPlayer, E_BuyItemType.NpcAML, E_ResBuyMethod.Free);
    // The gift page appears only when her free uses are spent and customers are not recruited
    // automatically; either one alone leads to her usual page.
    if (!SDManagePrivilege.isAutoRecruitCustomer(sdPlayer) && leftCount <= 0) pages.npcAmlGift.open(npc);
    else pages.npcAml.open(npc);
    return;
  }
  const { uniqId } = npc;
  const dialog = assign(SBIZNpcDialog.create(), { title, desc: information, icon: GameIconUtils.getNpcImage(id) });
  // Replaces the icon set above and adds the range of the gain: an effectArg of 5 and 10 reads
  // '+5~10'.
  if (id === JianMeiXiaoLiZi)
    assign(dialog, {
      icon: 'images/business/npc/event_xiaolizi',
      resUrl: resIcon(E_ResId.RecruitCustomer),
      resNum: `+${effectArg[0]}~${effectArg[1]}`,
    });
  dialog.callBack = (accepted) => {
    // The dialog can outlast the guest; a late answer must not reach whoever uses the actor next.
    if (npc.isSame(uniqId)) npc.dispatch(E_BIZActorEvent.NpcWatchADResult, accepted);
  };
  pages.npcOffer.open(dialog, id);
}

/** Asked after each visitor whom the player has won: whether the beauty offers her help, once, and not to newcomers. */
export function beautyOffer(world: SBIZWorld): () => void {
  const { beauty, sale } = seenMarks;
  return () => {
    if (beauty.value || sale.isResting || !maySell() || SDManagePrivilege.isAutoRecruitCustomer(MyServer.sdPlayer)) return;
    // She has to be in the house, and her page must not be open already.
    if (pages.npcAmlGift.isOpen || !world.npcMgr.getNpc(ShanYaoAiMeiLi)) return;
    // Marked before the sale is requested, so the offer counts as made however the player leaves
    // it.
    beauty.visit();
    openSale(() => pages.npcAmlGift.open(null));
  };
}
