// Layers of the layered numbers of the business.

export enum E_BIZNumDepth {
  Config = 0,
  Level = 1,
  Final = 2,
  EnumCount = 3,
}
