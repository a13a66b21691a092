/** When a step to a diagonal neighbour is allowed, by the two cells beside it. */
export enum E_PFDiagonal {
  Always,
  Never,
  IfAtMostOneObstacle,
  OnlyWhenNoObstacles,
  Count,
}
