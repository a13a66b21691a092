/** Groups of columns that many tables have. The lists of a group are parallel: equal places belong together. */
import { list, u32 } from '../table';

/** Kinds (`E_RewardType`), ids and counts. */
export const REWARDS = { rewardType: list(u32), rewardItem: list(u32), rewardNum: list(u32) };

/** Resources and their amounts. */
export const RESOURCES = { rewardItem: list(u32), rewardNum: list(u32) };

/** What a quest counts (`E_TaskType`), the parameters of that kind, and how far. */
export const CONDITION = { questType: u32, param: list(u32), target: u32 };

/** Properties of whoever gains them (`E_PlayerPropertyId` or `E_HeroAttrType`), and what is added to each. */
export const PROPERTIES = { propertyType: list(u32), propertyNum: list(u32) };
