/** What nobody shall call himself or say. Lower case. */
export const FORBIDDEN_WORDS = ['代充', '代练', '低价充值', '外挂', '私服', '刷钻石', '加微信', '加qq', '买卖账号', '混蛋', '白痴', '去死'];
