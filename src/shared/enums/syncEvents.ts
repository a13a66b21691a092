// Game-wide events of the synchronous bus, and the arguments that each of them carries.
// Some are questions: the asker passes a list, a listener sets its first entry, and the asker reads it on the next line.

export enum E_SyncEvent {
  None = 0,
  TouchEvent = 1,
  NodeDestroy = 2,
  NodeChangeParent = 3,
  AddImageRes = 4,
  CleanImageRes = 5,
  WndCloseBefore = 6,
  WndCloseComplete = 7,
  LabelModeUpdateCtrl = 8,
  MutualExclusionWnd_LoopCheck = 9,
  CreatePlayerNameDone = 10,
  GetAccreditedDeskPosNode = 11,
  IsInAutoBattle = 12,
  IsInBossBattle = 13,
  GuideScrollViewResetCheck = 14,
  GetVenueDeviceShowNode = 15,
  GuideRecruitCustomer = 16,
  GuideWeakAddNode = 17,
  GuideNewComplete = 18,
  ArenaChallengeUpdate = 19,
  TimeExtremeChallengeUpdate = 20,
  BattleKingChallengeUpdate = 21,
  WX_TouchEnd = 22,
  WX_Share = 23,
  ChapterUnlockComplete = 24,
  GameCustomerService = 25,
  ChapterBuffShowStart = 26,
  ChapterBuffShowComplete = 27,
  MansionActivityBtnVisible = 28,
  BattleUIInfoAdd = 29,
  ResLessCustomerProgress = 30,
  UpdateActorZIndexDone = 31,
  NewCreateBDWorld = 32,
  NewDestroyBDWorld = 33,
  NewBgHangupWorld = 34,
  SaveBattleMap = 35,
  LoadBattleMap = 36,
  SelectDevice_ClearHand = 37,
  SelectDevice_ShowHand = 38,
  SelectDevice_HandClick = 39,
  ClickPlotCustomer = 40,
  MsgSecCheck = 41,
  Count = 42,
}

// The least that the carried objects have in common; whoever extends the map may narrow them to their classes.
type AnyNode = { name: string };
type AnyActor = { uniqId: number };

export interface SyncEventArgs {
  [E_SyncEvent.TouchEvent]: [touch: object];
  [E_SyncEvent.NodeDestroy]: [node: AnyNode];
  [E_SyncEvent.NodeChangeParent]: [node: AnyNode, parent: AnyNode];
  [E_SyncEvent.AddImageRes]: [];
  [E_SyncEvent.CleanImageRes]: [];
  [E_SyncEvent.WndCloseBefore]: [wnd: AnyNode];
  [E_SyncEvent.WndCloseComplete]: [wnd: AnyNode];
  [E_SyncEvent.LabelModeUpdateCtrl]: [label: object];
  /** The kind whose turn it is to open itself (`E_MutualExclusionWnd`). */
  [E_SyncEvent.MutualExclusionWnd_LoopCheck]: [kind: number];
  [E_SyncEvent.CreatePlayerNameDone]: [player: unknown];
  [E_SyncEvent.GetAccreditedDeskPosNode]: [answer: AnyNode[]];
  [E_SyncEvent.IsInAutoBattle]: [answer: boolean[]];
  [E_SyncEvent.IsInBossBattle]: [answer: boolean[]];
  [E_SyncEvent.GuideScrollViewResetCheck]: [];
  [E_SyncEvent.GetVenueDeviceShowNode]: [deviceId: number, answer: AnyNode[]];
  [E_SyncEvent.GuideRecruitCustomer]: [notInStrongGuide?: boolean, force?: boolean];
  /** Stage 1, then 2, for every node that is offered to the weak guide. */
  [E_SyncEvent.GuideWeakAddNode]: [node: AnyNode, stage: number];
  [E_SyncEvent.GuideNewComplete]: [];
  [E_SyncEvent.ArenaChallengeUpdate]: [];
  [E_SyncEvent.WX_TouchEnd]: [touches: object];
  /** A listener that shares through a channel of its own answers true. */
  [E_SyncEvent.WX_Share]: [shareType: number, share: { query?: string }, handled: boolean[]];
  [E_SyncEvent.ChapterUnlockComplete]: [planet: AnyNode];
  /** Answer 1: the service page opens, -1: not signed in, 0: nobody offers the service. */
  [E_SyncEvent.GameCustomerService]: [answer: number[]];
  [E_SyncEvent.ChapterBuffShowStart]: [wnd: AnyNode];
  [E_SyncEvent.ChapterBuffShowComplete]: [wnd: AnyNode];
  [E_SyncEvent.MansionActivityBtnVisible]: [answer: boolean[]];
  /** With a list the message stays, and the list receives the functions that close and update it. */
  [E_SyncEvent.BattleUIInfoAdd]: [text: string, controls?: ((text?: string) => void)[]];
  /** Source 1: an item is missing, 2: a player property. A listener with a hint of its own answers true. */
  [E_SyncEvent.ResLessCustomerProgress]: [source: number, id: number, answer: boolean[]];
  [E_SyncEvent.UpdateActorZIndexDone]: [];
  [E_SyncEvent.NewCreateBDWorld]: [world: AnyActor];
  [E_SyncEvent.NewDestroyBDWorld]: [];
  [E_SyncEvent.NewBgHangupWorld]: [];
  [E_SyncEvent.SaveBattleMap]: [];
  [E_SyncEvent.LoadBattleMap]: [battleLayer: AnyNode];
  [E_SyncEvent.SelectDevice_ClearHand]: [];
  /** The hall adds the zones that it shows to the list; the second value is not read. */
  [E_SyncEvent.SelectDevice_ShowHand]: [device: AnyActor, unused: null, shown: AnyNode[]];
  [E_SyncEvent.SelectDevice_HandClick]: [device: AnyActor];
  [E_SyncEvent.ClickPlotCustomer]: [customer: AnyActor];
  /** `words` names what is objected to; it is missing when the text may be used. */
  [E_SyncEvent.MsgSecCheck]: [
    text: string,
    scene: number,
    done: (text: string, words?: string | readonly string[], suggestion?: string) => void,
  ];
}
