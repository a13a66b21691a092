// The names of all sounds. `tools/sound` has a recipe for each; a name without one does not compile.

/** Begin in a battle, several at once. The first battle loads them before it begins. */
export const battleSounds = [
  'bomber',
  'boss_impact',
  'boss_jump',
  'collect_exp',
  'dahuoji',
  'defeat',
  'explosion',
  'fashepaodan',
  'fashequantao',
  'fasheshuiliu',
  'feidan',
  'fuhuquan',
  'hanbingshexian',
  'heidong',
  'hit_enemy',
  'huidao',
  'huigun',
  'huijian',
  'icesword',
  'jiguang',
  'kuaisuchuquan',
  'leiyun',
  'liansuoshandian',
  'libai_skill',
  'longjuanfeng',
  'luoshi',
  'magic_explosion',
  'pao_pao_qiang',
  'player_hit',
  'quantao_putong',
  'shejian',
  'shuizhu',
  'skill_aiyinsitan',
  'skill_beiduofen',
  'skill_daji',
  'skill_fuermosi',
  'skill_guanyu',
  'skill_huamulan',
  'skill_lvbu',
  'skill_niudun',
  'skill_pangu',
  'skill_qinshihuang_1',
  'skill_qinshihuang_2',
  'skill_sunwukong',
  'skill_wusong',
  'skill_zhugeliang',
  'suoer_leiyun',
  'tanshe',
  'xuanzhuancilun',
  'xzhan',
  'zhenditiequan',
  'zhongwuzadi',
] as const;
export type BattleSound = (typeof battleSounds)[number];

/** Answer a touch or go with what people and devices do, again and again. They are loaded when the player is at home. */
export const commonSounds = [
  '2048_reset',
  'clean_up',
  'click',
  'click_device',
  'click_di_pi_xiao_hei',
  'collect',
  'countdown',
  'dianjizhuangzhi',
  'fashezhuangzhi',
  'mini_random',
  'mini_rolling',
  'mini_starflying',
  'quick_fight_crash',
  'quick_fight_sprint',
  'service_complete',
  'shoot_1',
  'shoot_2',
  'shunyi',
  'small_game/barbecue/jinggao',
  'small_game/basketball/dianji',
  'small_game/link_and_see/game_click',
  'small_game/link_and_see/xiaochu',
  'small_game/mining/soil',
  'small_game/mining/stone',
  'small_game/stick_pin/diufeidao',
  'small_game/stick_pin/mingzhong',
  'spin',
  'takephoto',
  'weather_rain',
  'weather_thunder',
  'zhaolan',
] as const;
export type CommonSound = (typeof commonSounds)[number];

/** Celebrate, or tell that something has happened. Each is loaded when it is first asked for. */
export type MomentSound =
  | 'build_complete'
  | 'build_music'
  | 'business_skill_upgrade'
  | 'collect_tokens'
  | 'customer_favorability_up'
  | 'customers_coming'
  | 'develop_complete'
  | 'enhance_1'
  | 'enhance_yinengshi'
  | 'five_attr_increase'
  | 'hope_complete'
  | 'little_star_upgrade'
  | 'manual_fight_lost'
  | 'manual_fight_success'
  | 'mini_lossresource'
  | 'mini_randomevent'
  | 'mini_starfall'
  | 'open_chest'
  | 'open_redenvelope'
  | 'quick_fight_get_reward'
  | 'quick_fight_success'
  | 'recruiting'
  | 'reward'
  | 'small_game/barbecue/chenggong'
  | 'small_game/barbecue/shibai'
  | 'small_game/basketball/jinqiu'
  | 'star_upgrade'
  | 'three_sel_1'
  | 'unlock_device'
  | 'unlock_weapon';

export type EffectName = BattleSound | CommonSound | MomentSound;
export type MusicName = 'login' | 'BGM_home' | 'BGM_street' | 'BGM_battle' | 'monopoly_main' | 'monopoly_street';
