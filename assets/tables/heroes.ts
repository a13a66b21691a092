/*
 * Holds the list of heroes from which other tables are derived, and works out their street jobs.
 * The hero tables take base values, star steps and roster chests from it, and the item table makes
 * a piece for each entry, so one new line here adds rows in several places. jobOf needs no stored
 * data: each of its seven values is score * 5 plus a remainder from 0 to 10 that depends on the
 * id. A hero with id 1002 and score 3 would get 18, 19 and so on up to 24.
 */
import { E_HeroCamp, E_HeroConfigId, E_HeroRating } from '../../src/shared/enums';

const { Fighter, Exorcist, Magician } = E_HeroCamp;
const { ARank, SRank, SSRank, SSSRank } = E_HeroRating;

/**
 * What the tables share about a hero; fighting values are not kept here but computed from score
 * and attackType.
 */
export interface HeroData {
  /**
   * Other ids are built on it, such as the piece item at id + 10000, so changing it moves those
   * too.
   */
  readonly id: E_HeroConfigId;
  readonly name: string;
  readonly camp: E_HeroCamp;
  /**
   * Used as a number as well: a higher one raises attack, life and job values, and the quality of
   * the hero's piece is score + 1.
   */
  readonly score: E_HeroRating;
  /**
   * Must be one of the ATTACK_TYPES of the hero tables, whose check rejects other words. It also
   * decides between the melee and the ranged values for distance, speed and bullets.
   */
  readonly attackType: string;
  readonly petPhrase: string;
}

/**
 * Lets the list below read as a table. Name, attackType and petPhrase are all plain strings, so
 * the compiler does not notice when two of them are swapped.
 */
const hero = (
  id: E_HeroConfigId,
  name: string,
  camp: E_HeroCamp,
  score: E_HeroRating,
  attackType: string,
  petPhrase: string,
): HeroData => ({
  id,
  name,
  camp,
  score,
  attackType,
  petPhrase,
});

/**
 * Who can be recruited: camp, rating, normal attack and what the hero likes to say. Only those attack from afar whose special skill
 * gives them a bullet of their own.
 */
export const HEROES: readonly HeroData[] = [
  hero(E_HeroConfigId.SunWuKong, '孙悟空', Fighter, SSRank, '挥棍', '俺这根棍子，健身房里最长！'),
  hero(E_HeroConfigId.CaoCao, '曹操', Fighter, SRank, '打拳', '说练拳，拳就到！'),
  hero(E_HeroConfigId.YaDianNa, '雅典娜', Exorcist, SSRank, '投掷', '智慧和腹肌，我都要。'),
  hero(E_HeroConfigId.ChangE, '嫦娥', Magician, SRank, '打拳', '月亮上没有健身房，所以我下来了。'),
  hero(E_HeroConfigId.BoSaiDong, '波塞冬', Magician, SSRank, '挥枪', '游泳卡？海都是我的。'),
  hero(E_HeroConfigId.BeiDuoFen, '贝多芬', Magician, SRank, '吟唱', '命运在敲门，快去开门。'),
  hero(E_HeroConfigId.DaErWen, '达尔文', Exorcist, ARank, '投掷', '适者健身，肌者生存。'),
  hero(E_HeroConfigId.MoZhaTe, '莫扎特', Magician, ARank, '吟唱', '三岁弹琴，四岁出拳。'),
  hero(E_HeroConfigId.ShangYang, '商鞅', Fighter, ARank, '挥剑', '规矩立好了，谁也别插队。'),
  hero(E_HeroConfigId.SuoEr, '索尔', Exorcist, SSRank, '挥棍', '锤子放地上，谁都拿不走。'),
  hero(E_HeroConfigId.NeZha, '哪吒', Exorcist, SRank, '挥枪', '踩着风火轮跑步，不算作弊吧？'),
  hero(E_HeroConfigId.FanGao, '梵高', Magician, SRank, '挥棍', '把星空画在沙袋上。'),
  hero(E_HeroConfigId.PanGu, '盘古', Fighter, SSSRank, '挥刀', '这天有点低，我再撑一撑。'),
  hero(E_HeroConfigId.NvWa, '女娲', Magician, SSSRank, '吟唱', '捏个对手出来练练。'),
  hero(E_HeroConfigId.FuXi, '伏羲', Magician, SSRank, '挥棍', '算过了，今天宜锻炼。'),
  hero(E_HeroConfigId.HouYi, '后羿', Fighter, SRank, '发射', '太阳太多的时候，叫我。'),
  hero(E_HeroConfigId.AiDiSheng, '爱迪生', Exorcist, ARank, '发射', '失败一千次，就是练了一千组。'),
  hero(E_HeroConfigId.LvBu, '吕布', Fighter, SSSRank, '挥枪', '还有谁？'),
  hero(E_HeroConfigId.DiaoChan, '貂蝉', Magician, SRank, '挥棍', '跳舞也是力量训练。'),
  hero(E_HeroConfigId.WuZeTian, '武则天', Exorcist, SSSRank, '发射', '这间武馆，朕看上了。'),
  hero(E_HeroConfigId.AnTuSheng, '安徒生', Magician, ARank, '吟唱', '从前有个人，他每天都练深蹲。'),
  hero(E_HeroConfigId.BaoZheng, '包拯', Exorcist, SRank, '投掷', '谁把哑铃拿走了？升堂！'),
  hero(E_HeroConfigId.WuSong, '武松', Fighter, SRank, '打拳', '三碗不过岗，三组不够爽。'),
  hero(E_HeroConfigId.LiuBei, '刘备', Exorcist, ARank, '挥剑', '兄弟们，一起来锻炼。'),
  hero(E_HeroConfigId.LiBai, '李白', Magician, SSRank, '挥剑', '一杯下肚，剑自己会动。'),
  hero(E_HeroConfigId.NiuDun, '牛顿', Exorcist, SRank, '投掷', '苹果落下来，正好练反应。'),
  hero(E_HeroConfigId.ZhuGeLiang, '诸葛亮', Magician, SSSRank, '挥棍', '扇子一摇，胜负已分。'),
  hero(E_HeroConfigId.GuanYu, '关羽', Fighter, SSRank, '挥刀', '茶还热着，我已经练完了。'),
  hero(E_HeroConfigId.ZhouSi, '宙斯', Magician, SSSRank, '挥棍', '别碰我，有静电。'),
  hero(E_HeroConfigId.AiYinSiTan, '爱因斯坦', Exorcist, SSRank, '射击', '撸铁时的一分钟，长得像一小时。'),
  hero(E_HeroConfigId.QinShiHuang, '秦始皇', Fighter, SSSRank, '挥剑', '先统一一下哑铃的重量。'),
  hero(E_HeroConfigId.FuErMoSi, '福尔摩斯', Exorcist, SRank, '挥棍', '看你的手掌，昨天偷懒了。'),
  hero(E_HeroConfigId.HuaMuLan, '花木兰', Fighter, SSRank, '挥剑', '谁说女子不如男？'),
  hero(E_HeroConfigId.DaJi, '妲己', Magician, SRank, '吟唱', '看着我的眼睛，再做十个俯卧撑。'),
];

/** For work in the street, from sensibility on. */
export const jobOf = ({ id, score }: HeroData): number[] => Array.from({ length: 7 }, (_, i) => score * 5 + ((id * (i + 3)) % 11));
