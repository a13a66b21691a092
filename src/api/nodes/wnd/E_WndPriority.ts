/** The stacks of windows, lowest first. */
export enum E_WndPriority {
  Normal,
  ImportantTip,
  PlayerGuide,
  TransWnd,
  LOADING,
  /** No windows: room for free nodes of the top layer. */
  GLOBAL,
  Count,
}
