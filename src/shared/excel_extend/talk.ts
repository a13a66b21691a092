/** Views of what is said and written: talks at the shops, chats, news and messages. */
import {
  CDCustomerMassage,
  CDHeroMassage,
  CDIrrelevantChat,
  CDIrrelevantNews,
  CDRelevantChat,
  CDRelevantNews,
  CDTalkBeforeBuy,
  CDTalkEvent,
  CDTalkExp,
} from '../../data/excel';
import { extension, listOf, rowBy, rowsBy } from './grouping';

export class CEStreetChat extends extension({
  streetChat: rowBy(CDRelevantChat, ['buildingId', 'id']),
  streetChatIr: rowBy(CDIrrelevantChat, ['buildingId', 'id']),
}) {}

export class CEStreetNews extends extension({
  streetNews: rowBy(CDRelevantNews, ['buildingId', 'id']),
  streetNewsIr: rowBy(CDIrrelevantNews, ['buildingId', 'id']),
}) {}

const news = { where: (row: { type: number }) => row.type === 2, value: (row: { id: number }) => row.id };
const luck = { ...news, where: (row: { type: number }) => row.type !== 2 };

/** Ids to draw from: hints by shop, and what hints at none. */
export class CEStreetMgrTips extends extension({
  irrelevantNews: listOf(CDIrrelevantNews, news),
  irrelevantLuck: listOf(CDIrrelevantNews, luck),
  irrelevantChat: listOf(CDIrrelevantChat, { value: (row) => row.id }),
  relevantNews: rowsBy(CDRelevantNews, ['buildingId'], news),
  relevantLuck: rowsBy(CDRelevantNews, ['buildingId'], luck),
  relevantChat: rowsBy(CDRelevantChat, ['buildingId'], { value: (row) => row.id }),
}) {}

export class CETalkBeforeBuy extends extension({
  talkMap: rowBy(CDTalkBeforeBuy, ['buildingId', 'id']),
}) {}

export class CETalkExp extends extension({
  talkExp: rowBy(CDTalkExp, ['buildingId', 'id']),
}) {}

export class CETalkEvent extends extension({
  /** Shop → group → its sections in their order. */
  buildingRelateHeroTalk: rowsBy(CDTalkEvent, ['buildingId', 'sectionGroup'], { value: (row) => row.sectionId, distinct: true }),
  /** Section → its lines. */
  sectionData: rowBy(CDTalkEvent, ['sectionId', 'id']),
  /** Section → its first line. */
  sectionConfig: rowBy(CDTalkEvent, ['sectionId'], { first: true }),
}) {
  /** The section that follows in the same group, or -1. */
  static getNextSection(sectionId: number): number {
    const first = CETalkEvent.sectionConfig.get(sectionId);
    const sections = first && CETalkEvent.buildingRelateHeroTalk.get(first.buildingId)?.get(first.sectionGroup);
    return sections?.[sections.indexOf(sectionId) + 1] ?? -1;
  }
}

export class CEHeroMessage extends extension({
  /** Type → hero → conversation → its lines. */
  message: rowsBy(CDHeroMassage, ['type', 'heroId', 'sectionId']),
  sectionMap: rowsBy(CDHeroMassage, ['sectionId']),
}) {}

export class CECustomerMessage extends extension({
  /** Type → customer → conversation → its lines. */
  message: rowsBy(CDCustomerMassage, ['type', 'customerId', 'sectionId']),
  sectionMap: rowsBy(CDCustomerMassage, ['sectionId']),
}) {}
