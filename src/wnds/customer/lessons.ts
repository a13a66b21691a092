// Lessons about the book of customers, their gifts and skills.
import { CDCustomer } from '../../data/excel';
import { E_BIZCustomerType, E_Guide_Main, E_Guide_Short, E_Guide_Short_2 } from '../../shared/enums';
import { isNodeShown } from '../new_guide/guideNodes';
import { guideFacts } from '../new_guide/lessonHooks';
import { lesson } from '../new_guide/lessons';
import { end, explain, inOrder, press, show, tip, tips, ZONE } from '../new_guide/stages';
import { pages } from '../utils/pages';

// The condition is a function, so the state of the book is read when the lesson is considered, not
// when this module loads.
explain(E_Guide_Short.CustomerCollection, () => pages.customerBook.isOnTop(), 202001, 202002);

// Success is declared when the reward is taken, before the last two tips. The stage after that may
// still leave, if the customer's page has been closed in the meantime.
lesson(E_Guide_Main.Short, E_Guide_Short.RecSendGiftToCustomerReward, {
  // The button has to be on screen as well as the gift sent, because the stages point at that very
  // node.
  ready: () => guideFacts.sendCustomerGiftDone && isNodeShown('sel_receive_customer_gift_reward'),
  stages: inOrder([
    tip(220001),
    press('sel_receive_customer_gift_reward'),
    (s) => s.light('receive_customer_gift_reward').clicked('receive_customer_gift_reward', () => s.succeed().next()),
    // The reward lies over the page, and may lead elsewhere.
    (s) => s.when(() => !pages.customerInfo.isOpen, s.leave).until(() => pages.customerInfo.isOnTop(), s.next),
    ...tips(220002, 220003),
    end,
  ]),
});

const { Zhanzhao } = E_BIZCustomerType;

// Ready once the book is on top, this customer has an entry with the player, and the player holds
// at least one of his gifts: holdings of 0 and 3 are enough, 0 and 0 are not. Without a gift the
// later presses could not be carried out.
lesson(E_Guide_Main.Short_2, E_Guide_Short_2.Customer_Skill_Show, {
  ready: (player) =>
    pages.customerBook.isOnTop() &&
    !!player.business.customerMgr.getTypeInfo(Zhanzhao) &&
    !!CDCustomer.getData(Zhanzhao)?.giftItem.some((id) => player.getRes(id) > 0),
  stages: inOrder([
    press('guide_customer_to_click_customer', { param: Zhanzhao }),
    show('guide_customer_show_skill_zone', 500001, ZONE),
    // The first gift may be chosen already.
    (s) => {
      // The press on the gift is set up first. The light then tells whether that gift is chosen
      // already: if so the stage moves on at once, if not tip 500002 asks for the press.
      s.clicked('guide_customer_send_gift');
      s.light('guide_customer_send_gift', {}, undefined, (_node, isChosen) => (isChosen ? s.next() : s.tip(500002)));
    },
    press('send_gift_to_customer'),
    end,
  ]),
});
