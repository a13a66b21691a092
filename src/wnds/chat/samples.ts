/*
 * Fills `SDChat` with made-up people and messages, then opens the chat window on the world,
 * private or guild page, or on a private page without partners. The data has to be in place before
 * the window opens, since the window picks its page and partner from it.
 */
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { sample } from '../../samples';
import { E_ChatContentType } from '../../shared/enums';
import { samplePeople } from '../friend/samples';
import { SDChat } from './SDChat';
import { WndChatMain } from './WndChatMain';

const { Text, Card, MeetingStar } = E_ChatContentType;
/**
 * `who` is a place in the list of people; -1 finds nobody there, so the message becomes the
 * player's own.
 */
const WORDS: readonly (readonly [who: number, contentType: E_ChatContentType, content: string])[] = [
  [0, Text, '早上好！'],
  [1, Text, '新来的格斗家好强，一拳就把沙袋打穿了'],
  [2, Card, '{"param":3,"content":"极限挑战缺人，来一起热热身！"}'],
  [-1, Text, '等我十分钟'],
  [4, Text, '<b>不要当真</b>'],
  [3, MeetingStar, '{"id":"1","configId":1}'],
  [-1, Text, '又满座了，今天的汤锅从早煮到晚，格斗家们都吃饱了才练'],
];

function fillIn(): void {
  const people = samplePeople(12);
  SDChat.msgListMap.clear();
  // Emptied and filled in place, so whoever holds this array sees the new partners.
  SDChat.privateChatList.splice(0, Infinity, ...people.slice(0, 7));
  const now = ITimer.getServerTime();
  const me = { playerId: MyServer.sdPlayer.playerId, nickname: '我', level: 12 };
  const log = WORDS.map(([who, contentType, content], i) => {
    const sender = people[who] ?? me;
    return { chatId: 'world', chatType: 0, contentType, content, createTime: now + i, sender };
  });
  SDChat.msgListMap.set('world', log);
  SDChat.msgListMap.set(people[0].playerId, log.slice(0, 4));
  SDChat.unReadMsgNumMap.set(people[2].playerId, 3);
}

sample('chat/world', () => {
  fillIn();
  WndChatMain.open('world');
});
sample('chat/private', () => {
  fillIn();
  WndChatMain.open('private');
});
sample('chat/guild', () => {
  fillIn();
  // Without a guild id the window would fall back to the world page.
  MyServer.sdPlayer.guildMgr.guildId = 'g1';
  SDChat.msgListMap.set('guild', SDChat.msgListMap.get('world')?.slice(0, 2) ?? []);
  WndChatMain.open('guild');
});
sample('chat/nobody', () => {
  // A partner remembered from another sample would be handed to `SDChat.addToPrivateChat` on
  // opening.
  WndChatMain.forget();
  SDChat.privateChatList.length = 0;
  WndChatMain.open('private');
});
