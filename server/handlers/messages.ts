// Heroes and customers who write to the player: when they arrive, and then now and again.
import { ITimer } from '../../src/api/timer/ITimer';
import { type CDCustomerMassage, type CDHeroMassage, CDMassageType } from '../../src/data/excel';
import { Message, MessageContent, type Player } from '../../src/data/struct';
import { E_MessageSenderType, E_MessageType, E_MsgCode } from '../../src/shared/enums';
import { CECustomerMessage, CEHeroMessage } from '../../src/shared/excel_extend/talk';
import { eachDay } from '../days';
import { grantItems } from '../goods';
import { serve } from '../serve';

const { Hero, Customer } = E_MessageSenderType;
type Line = CDHeroMassage | CDCustomerMassage;

function threadOf({ messageMgr }: Player, type: number, id: number): Message | null {
  return type === Hero ? messageMgr.getHeroMessage(id) : messageMgr.getCustomerMessage(id);
}

/** Sends the first talk of its kind that the player does not have yet. Tells whether there was one. */
export function sendMessage(player: Player, senderType: E_MessageSenderType, senderId: number, messageType: E_MessageType): boolean {
  const { messageMgr } = player;
  const source = senderType === Hero ? CEHeroMessage : CECustomerMessage;
  const thread = threadOf(player, senderType, senderId);
  const sectionId = source.message
    .get(messageType)
    ?.get(senderId)
    ?.getKeys()
    .find((section) => !thread?.getMessageList(section));
  if (!sectionId) return false;
  const now = ITimer.getServerTime();
  const known = thread ?? Message.create({ senderId, senderType });
  known.updateTime = now;
  known.isNeedDeal = true;
  known.putMessageList(sectionId, MessageContent.create({ sectionId, messageType, createTime: now }));
  if (!thread && senderType === Hero) messageMgr.putHeroMessage(senderId, known);
  else if (!thread) messageMgr.putCustomerMessage(senderId, known);
  return true;
}

/** Whoever is new introduces himself. */
export function greet(player: Player): void {
  for (const id of player.heroMgr.getHeroKeys()) if (!threadOf(player, Hero, id)) sendMessage(player, Hero, id, E_MessageType.RecruitHero);
  for (const id of player.business.customerMgr.getTypeInfoKeys())
    if (!threadOf(player, Customer, id)) sendMessage(player, Customer, id, E_MessageType.UnlockCustomer);
}

/** One of the player's heroes writes, if any has something to say. */
export function hearFromHero(player: Player, type: E_MessageType): void {
  player.heroMgr.getHeroKeys().some((id) => sendMessage(player, Hero, id, type));
}

eachDay((player) => {
  greet(player);
  hearFromHero(player, E_MessageType.Chat);
});

/** The first choice on the way through the talk that the player has not made; null at the end. */
function openChoice({ senderType }: Message, talk: MessageContent): Line | null {
  const lines: readonly Line[] = (senderType === Hero ? CEHeroMessage : CECustomerMessage).sectionMap.get(talk.sectionId) ?? [];
  for (let line: Line | undefined = lines[0]; line && !line.endMark; ) {
    const answer = talk.getOptions(line.id);
    const isChoice = line.optionA && line.optionB;
    if (isChoice && !answer) return line;
    const next: number = isChoice ? (answer === 1 ? line.optionASkip : line.optionBSkip) : line.natureSkip;
    line = lines.find(({ id }) => id === next);
  }
  return null;
}

serve('message/ReplyMessage', (player, { senderType, senderId, sectionId, option }) => {
  const thread = threadOf(player, senderType, senderId);
  const talk = thread?.getMessageList(sectionId);
  if (!thread || !talk) return E_MsgCode.DataNotFound;
  const line = openChoice(thread, talk);
  if (!line || (option !== 1 && option !== 2)) return E_MsgCode.ParamError;
  talk.putOptions(line.id, option);
  talk.msgProcess = line.id;
  return E_MsgCode.Success;
});

serve('message/RecvMessageReward', (player, { senderType, senderId, sectionId }) => {
  const thread = threadOf(player, senderType, senderId);
  const talk = thread?.getMessageList(sectionId);
  if (!thread || !talk) return E_MsgCode.DataNotFound;
  if (talk.recvRewardTime) return E_MsgCode.AlreadyReceived;
  // Choices may be open: the client plays on when an answer is lost, and never offers that choice again.
  talk.recvRewardTime = ITimer.getServerTime();
  talk.isComplete = true;
  thread.isNeedDeal = thread.getMessageListValues().some((one) => !one.recvRewardTime);
  const { rewardItem = 0, rewardNum = 0 } = CDMassageType.getData(talk.messageType) ?? {};
  return grantItems(player, [rewardItem], [rewardNum]);
});
