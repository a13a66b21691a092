// Lessons about the book of customers and their gifts.
import { E_Guide_Main, E_Guide_Short } from '../../shared/enums';
import { isNodeShown } from '../new_guide/guideNodes';
import { guideFacts } from '../new_guide/lessonHooks';
import { lesson } from '../new_guide/lessons';
import { end, explain, inOrder, press, tip, tips } from '../new_guide/stages';
import { pages } from '../utils/pages';

explain(E_Guide_Short.CustomerCollection, () => pages.customerBook.isOnTop(), 202001, 202002);

lesson(E_Guide_Main.Short, E_Guide_Short.RecSendGiftToCustomerReward, {
  ready: () => guideFacts.sendCustomerGiftDone && isNodeShown('sel_receive_customer_gift_reward'),
  stages: inOrder([
    tip(220001),
    press('sel_receive_customer_gift_reward'),
    (s) => s.light('receive_customer_gift_reward').clicked('receive_customer_gift_reward', () => s.succeed().next()),
    (s) => s.until(() => pages.customerInfo.isOnTop(), s.next),
    ...tips(220002, 220003),
    end,
  ]),
});
