export enum E_AniPlayType {
  Loop,
  /** One pass, then the animation removes itself. */
  Once,
}
