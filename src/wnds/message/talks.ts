// Talks on the phone, as the tables have them and as the player has answered them.
import { CDAgentRecord, CDCustomer, CDCustomerMassage, CDHeroBase, CDHeroMassage } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { Message, MessageContent } from '../../data/struct';
import { E_MessageSenderType } from '../../shared/enums';
import { CECustomerMessage, CEHeroMessage } from '../../shared/excel_extend/talk';
import { GameIconUtils } from '../utils/GameIconUtils';

export type Line = CDHeroMassage | CDCustomerMassage;
export type Sender = Pick<Message, 'senderId' | 'senderType'>;

const isHero = ({ senderType }: Sender): boolean => senderType === E_MessageSenderType.Hero;

export const linesOf = (sender: Sender, sectionId: number): readonly Line[] =>
  (isHero(sender) ? CEHeroMessage : CECustomerMessage).sectionMap.get(sectionId) ?? [];

export const lineOf = (sender: Sender, id: number): Line | null =>
  isHero(sender) ? CDHeroMassage.getData(id) : CDCustomerMassage.getData(id);

export const isPlayers = ({ senderId }: Line): boolean => Number(senderId) <= 0;
export const isChoice = ({ optionA, optionB }: Line): boolean => !!optionA && !!optionB;

/** What the player has answered; a line without an answer counts as the second one. */
export const answerTo = (talk: MessageContent, { id }: Line): 1 | 2 => (talk.getOptions(id) === 1 ? 1 : 2);
export const textOf = (talk: MessageContent, line: Line): string =>
  isPlayers(line) && isChoice(line) ? [line.optionA, line.optionB][answerTo(talk, line) - 1] : line.text;

export interface Contact {
  readonly name: string;
  readonly signature: string;
  readonly icon: string;
  /** From head to chest. */
  readonly figure: string;
  readonly isGuest: boolean;
}
export function contactOf(sender: Sender): Contact {
  const { senderId } = sender;
  if (!isHero(sender)) {
    const { name = '', petPhrase = '' } = CDCustomer.getData(senderId) ?? {};
    return {
      name,
      signature: petPhrase,
      icon: GameIconUtils.getCustomerHeadUrl(senderId),
      figure: GameIconUtils.getCustomerImgUrl(senderId),
      isGuest: true,
    };
  }
  const signature = CDAgentRecord.getData(senderId)?.petPhrase ?? '';
  return {
    name: CDHeroBase.getData(senderId)?.name ?? '',
    signature,
    icon: GameIconUtils.getHeroIcon(senderId),
    figure: GameIconUtils.getHeroDrawingSpr(senderId),
    isGuest: false,
  };
}

// ---- order ----

/** So many of those who wait are listed. After as many rewards the badge on the phone lets the player alone for a while. */
export const contactNoDealLimit = 5;
const contactDealLimit = 15;

const isOpen = ({ recvRewardTime }: MessageContent): boolean => recvRewardTime <= 0;
/** A reward of the contact's waits. */
export const isNeedDeal = (thread: Message): boolean => thread.getMessageListValues().some(isOpen);

/** Open talks first, then the latest. */
const sortHistoryList = (a: MessageContent, b: MessageContent): number =>
  Number(isOpen(b)) - Number(isOpen(a)) || b.createTime - a.createTime;
export const sortedTalks = (thread: Message): MessageContent[] => thread.getMessageListValues().toSorted(sortHistoryList);

/**
 * Who has waited longest comes first, up to five; below them stand those with whom all is settled, the latest first. The one to whom
 * the player is led is the first of those who wait, or the last of the others.
 */
export function getContactList(threads: readonly Message[], isGuided: (thread: Message) => boolean): Message[] {
  const guided = (a: Message, b: Message): number => Number(isGuided(b)) - Number(isGuided(a));
  const pending = threads.filter(isNeedDeal).sort((a, b) => guided(a, b) || a.updateTime - b.updateTime);
  const done = threads.filter((thread) => !isNeedDeal(thread)).sort((a, b) => guided(b, a) || b.updateTime - a.updateTime);
  return [...pending.slice(0, contactNoDealLimit), ...done.slice(0, contactDealLimit)];
}

export const allThreads = (): Message[] => {
  const { messageMgr } = MyServer.sdPlayer;
  return [...messageMgr.getHeroMessageValues(), ...messageMgr.getCustomerMessageValues()];
};
