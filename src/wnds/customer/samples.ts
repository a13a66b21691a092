// Customers, special guests, and what else the halls ask of the player.
import { Loader } from '../../api/io/Loader';
import { assign } from '../../api/utils/assign';
import { CDCustomer, CDDeviceTrashArea } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { CustomerType, NpcInfo } from '../../data/struct';
import { SBIZNpcDialog } from '../../data/struct_business';
import { SceneNode, Sprite } from '../../engine';
import { sample } from '../../samples';
import { E_BIZCustomerType, E_BIZNpcType, E_BIZStreetBuilding, E_ResId } from '../../shared/enums';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { WndNpcAdDialog } from './npc/WndNpcAdDialog';
import { WndNpcAml } from './npc/WndNpcAml';
import { WndNpcAmlGift } from './npc/WndNpcAmlGift';
import { WndCleanTrash } from './WndCleanTrash';
import { WndCustomerCollection } from './WndCustomerCollection';
import { WndCustomerInformation } from './WndCustomerInformation';
import { WndCustomerIntervalInfo } from './WndCustomerIntervalInfo';
import { WndCustomerSkillPreview } from './WndCustomerSkillPreview';
import { WndCustomerUnlockCard } from './WndCustomerUnlockCard';
import { WndGetRewardIntimate } from './WndGetRewardIntimate';
import { WndNPCInformation } from './WndNPCInformation';
import { WndPhotoResult } from './WndPhotoResult';

const { Niumowang, Zhanzhao } = E_BIZCustomerType;
const { JianMeiXiaoLiZi, ShanYaoAiMeiLi } = E_BIZNpcType;

// The guest and the customer's favorability are put into the player's data first, so that the book
// has something to show when it opens.
sample('customer/book', () => {
  const { npcMgr, customerMgr } = MyServer.sdPlayer.business;
  npcMgr.putNpcInfo(ShanYaoAiMeiLi, NpcInfo.create({ id: ShanYaoAiMeiLi }));
  customerMgr.putTypeInfo(1004, CustomerType.create({ id: 1004, favorability: 900 }));
  WndCustomerCollection.open();
});
sample('customer/information', () => {
  // Eight of each gift this customer takes, so that giving can be tried. A customer without a row
  // adds none.
  for (const gift of CDCustomer.getData(Niumowang)?.giftItem ?? []) MyServer.sdPlayer.putRes(gift, 8);
  WndCustomerInformation.open(Niumowang);
});
sample('customer/closer', () => WndGetRewardIntimate.open(Niumowang, 120, 420));
sample('customer/book level', () => WndCustomerIntervalInfo.open(2));
sample('customer/skills at the top', () => WndCustomerSkillPreview.open(Niumowang));
// The same card is sampled twice, with two different customers.
sample('customer/card', () => WndCustomerUnlockCard.open(Niumowang));
sample('customer/card of a stranger', () => WndCustomerUnlockCard.open(Zhanzhao));
sample('customer/special guest', () => WndNPCInformation.open(ShanYaoAiMeiLi));
// The offer is built by hand, with no callback set here. The guest's id goes along as the second
// argument because the dialog looks up the price by it.
sample('customer/offer', () => {
  const offer = assign(SBIZNpcDialog.create(), {
    title: '健美小李子',
    desc: '我的粉丝们马上就到，要不要让他们来武馆？',
    icon: GameIconUtils.getNpcImage(JianMeiXiaoLiZi, true),
    resUrl: resIcon(E_ResId.RecruitCustomer),
    resNum: '+5~10',
  });
  WndNpcAdDialog.open(offer, JianMeiXiaoLiZi);
});
// No actor is passed here or in the next sample: both windows take null for it, and closing them
// then raises no flag.
sample('customer/beauty', () => WndNpcAml.open());
sample('customer/beauty for good', () => WndNpcAmlGift.open());
// Takes whichever area comes first in the table, so the sample does not depend on a particular id.
sample('customer/trash', () => WndCleanTrash.open(CDDeviceTrashArea.dataMap.getValues()[0]));
sample('customer/photo', () => {
  // The result window wants a node that holds a picture, so one is made here with a sprite of its
  // own. The sprite is added before the load, which needs somewhere to put the image. The load is
  // not waited for, and the picture may appear after the window does.
  const capture = new SceneNode('capture');
  capture.add(Sprite);
  Loader.loadDynamicSprite(capture, GameIconUtils.getBuildingBackground(E_BIZStreetBuilding.EquipmentStore));
  WndPhotoResult.open(capture);
});
