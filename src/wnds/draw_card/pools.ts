// The card pools as the player has them.
import { CDDrawBasic, type CDLuckyDraw } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { LuckDrawInfo } from '../../data/struct';
import { E_CardPoolType } from '../../shared/enums';
import { CELuckDraw } from '../../shared/excel_extend/draw';

const { Special, Special2, NormalWeapon, FeastWeapon } = E_CardPoolType;

/** With a featured hero, and only for a while. */
export const isLimited = (pool: E_CardPoolType): boolean => pool === Special || pool === Special2;
export const isWeaponPool = (pool: E_CardPoolType): boolean => pool === NormalWeapon || pool === FeastWeapon;

/**
 * Gives an info in any case, a newly created one if the player has none for the pool. The
 * functions below need no null check for that reason, and isPoolThere tells the two cases apart by
 * cardPoolId.
 */
export const drawInfo = (pool: E_CardPoolType): LuckDrawInfo =>
  MyServer.sdPlayer.luckDrawMgr.getLuckDrawInfo(pool) ?? LuckDrawInfo.create();
export const isPoolThere = (pool: E_CardPoolType): boolean => drawInfo(pool).cardPoolId > 0;
/**
 * Falls back to a blank row in the same way.
 */
export const poolRow = (pool: E_CardPoolType): CDDrawBasic => CDDrawBasic.getData(drawInfo(pool).cardPoolId) ?? new CDDrawBasic();

/**
 * Looked up by the player's current cardPoolId and not by the kind of pool, so the same kind can
 * give other entries later. An unknown id gives an empty list.
 */
export const entriesOf = (pool: E_CardPoolType): CDLuckyDraw[] => CELuckDraw.cardPool.get(drawInfo(pool).cardPoolId) ?? [];
export const featuredOf = (pool: E_CardPoolType): CDLuckyDraw[] => CELuckDraw.upCardPool.get(drawInfo(pool).cardPoolId) ?? [];
