/** How the cells of a map lie. The path finding itself knows rows and columns alone. */
export enum EPFOrientation {
  Orthogonal,
  Isometric,
  IsometricStaggered,
  EnumCount,
}
