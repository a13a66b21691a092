// Chat, friends, mails and phone messages.

export enum E_ChatType {
  Group = 0,
  Private = 1,
}

export enum E_ChatContentType {
  Text = 1,
  Card = 2, // JSON with the text to show and the activity that it is about
  MeetingStar = 3, // an invitation to the meeting-star event
}

export enum E_FriendAction {
  Add = 1,
  AddPass = 2,
  AddReject = 3,
  Delete = 4,
  Block = 5,
  RemoveBlock = 6,
  SendGift = 7,
  RecvGift = 8,
  OnClickRecvAndSend = 9,
  online = 10,
  offline = 11,
}

export enum E_FriendListType {
  Friend = 1,
  Invite = 2, // applications
  Block = 3, // the black list
  EnumCount = 4,
}

export enum E_FriendStatus {
  None = 0,
  Friend = 1,
  Invite = 2,
  Block = 3,
  BeingBlock = 4,
  EnumCount = 5,
}

export enum E_MailSenderType {
  System = 1,
  Player = 2,
}

export enum E_MessageSenderType {
  Hero = 1,
  Customer = 2,
}

export enum E_MessageType {
  RecruitHero = 101,
  ActiveHeroAgentTag = 102,
  PlayerCultivation = 103,
  Chat = 104,
  UnlockCustomer = 201,
  CompleteCustomerEvent = 202,
  CompleteAddFavorability = 203,
}

/** What a player's info shows; nothing is told apart yet. */
export enum E_PlayerInfoShowType {}
