// Small pop-ups.
import { CDJobSkill } from '../../data/excel';
import { sample } from '../../samples';
import { E_GamePlayInfo, E_WeaponType } from '../../shared/enums';
import { WndActivateTalentSkill } from './WndActivateTalentSkill';
import { WndComPlayInfo } from './WndComPlayInfo';
import { WndResetWeapon } from './WndResetWeapon';
import { WndUnlockWorkSkill } from './WndUnlockWorkSkill';
import { WndVipLevelTip } from './WndVipLevelTip';

sample('notice/rules', () => WndComPlayInfo.open(E_GamePlayInfo.LimitDraw));
sample('notice/talent skill', () => WndActivateTalentSkill.open(3));
sample('notice/work skill', () => WndUnlockWorkSkill.open(CDJobSkill.dataMap.getValues()[0]));
sample('notice/reset weapon', () => WndResetWeapon.open(E_WeaponType.PoDao));
sample('notice/vip level', () => WndVipLevelTip.open(5));
