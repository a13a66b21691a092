// Small pop-ups.
import { Wnd } from '../../api/nodes/wnd/Wnd';
import { CDJobSkill } from '../../data/excel';
import { sample } from '../../samples';
import { E_BIZStreetBuilding, E_GamePlayInfo, E_SyncEvent, E_WeaponType } from '../../shared/enums';
import { E_QuestFromType, type HeroTaskNews, QuestHintBoard } from './QuestHintBoard';
import { WndActivateTalentSkill } from './WndActivateTalentSkill';
import { WndComPlayInfo } from './WndComPlayInfo';
import { WndResetWeapon } from './WndResetWeapon';
import { WndUnlockWorkSkill } from './WndUnlockWorkSkill';
import { WndVipLevelTip } from './WndVipLevelTip';

sample('notice/rules', () => WndComPlayInfo.open(E_GamePlayInfo.LimitDraw));
sample('notice/talent skill', () => WndActivateTalentSkill.open(3));
// Takes whichever skill comes first in the table, so no id has to be known here.
sample('notice/work skill', () => WndUnlockWorkSkill.open(CDJobSkill.dataMap.getValues()[0]));
sample('notice/reset weapon', () => WndResetWeapon.open(E_WeaponType.PoDao));
sample('notice/vip level', () => WndVipLevelTip.open(5));

/** The board belongs to no window; here it goes with one. */
const board = (name: string, ...hint: Parameters<typeof QuestHintBoard.add>): void =>
  sample(`notice/${name}`, () => {
    // An empty window serves as the owner: when it is destroyed, the whole board is cleared. The
    // listener is in place before the hint is added.
    Wnd.open().on(E_SyncEvent.NodeDestroy, () => QuestHintBoard.clear());
    QuestHintBoard.add(...hint);
  });
/**
 * The cast lets a sample name just the fields it is about. `news({ isDone: true })` has a building
 * and `isDone` but no `customerId`, so whatever reads the result must cope with absent fields.
 * Fields in `about` win over the default building.
 */
const news = (about: object): HeroTaskNews => ({ buildingId: E_BIZStreetBuilding.EquipmentStore, ...about }) as HeroTaskNews;
// An achievement carries its id as the second argument and no news; the two hero tasks below pass
// 0 there and describe themselves through the news object.
board('achievement done', 0, 101, E_QuestFromType.Achievement);
board('customer found', 1, 0, E_QuestFromType.heroTask, news({ customerId: 1005 }));
board("hero's task done", 1, 0, E_QuestFromType.heroTask, news({ isDone: true }));
