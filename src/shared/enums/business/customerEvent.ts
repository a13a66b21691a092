// Events that customers bring: cases for the heroes, bubbles to answer, and needs.

export enum E_BIZEventGrade {
  Blue = 1,
  Purple = 2,
  Orange = 3, // from here on an expert event
  Red = 4,
}

export enum E_BIZEventResult {
  CLevel = 1,
  BLevel = 2,
  ALevel = 3,
  SLevel = 4,
}

export enum E_BIZEventStatus {
  None = 0, // unknown, not listed like the last two
  NotDeal = 1,
  Dealing = 2,
  DealComplete = 3,
  RecvReward = 4, // the reward was taken
  Expire = 5,
}

export enum E_BIZEventType {
  Normal = 1,
  Special = 2, // may ask for one particular hero
}

export enum E_BIZCustomerEventType {
  InteractEvent = 1,
  NeedEvent = 2,
}

/** The moments at which a bubble may appear. */
export enum E_BIZInteractEvent {
  None = 0,
  AfterRecruit = 1,
  BeforeLeaveMansion = 2,
  AfterEnterVenue = 3,
  UseDevice = 4,
  VisitStreetBuilding = 5,
  EnumCount = 6,
}

export enum E_BIZNeedEventType {
  None = 0,
  Bubbles = 1, // tied to no place
  Device = 2,
  Venue = 3,
  Street = 4,
  EnumCount = 5,
}
