// What the heroes look like.
import { E_HeroConfigId } from '../../src/shared/enums';
import { head, type Look } from './heads';

/**
 * The two excluded keys are members of the enum without an entry in the table below. Taking the
 * names from the enum ties the two together: a hero added there without a look here, or a look
 * under a misspelt name, fails to compile. An enum key that is no hero has to be excluded here
 * too, or the table would have to give it a look.
 */
type HeroName = Exclude<keyof typeof E_HeroConfigId, 'StartId' | 'EnumCount'>;

/**
 * Hair is a cut, a colour and, for some, a third word for its length or form, so the order within
 * the brackets counts. Fields that are left out, such as the mouth of YaDianNa, are settled in
 * `head` and not here. SunWuKong names a finished drawing and gives nothing beside it but the
 * robe. `heroLook` hands out these very objects and no copies, so a caller that changed a field
 * would change the hero for everyone who asks later.
 */
const HERO_LOOKS: Record<HeroName, Look> = {
  SunWuKong: { robe: 'red', drawn: 'assets/heros/sunwukong/head.svg' },
  CaoCao: { robe: 'blue', hair: ['part', 'ink'], beard: 'goatee', worn: ['knot'], paints: ['blue'], eyes: 'fierce', mouth: 'flat' },
  YaDianNa: { robe: 'blue', hair: ['bangs', 'gold', 'long'], worn: ['helmet'], paints: ['gold', 'red'], eyes: 'soft' },
  ChangE: { robe: 'purple', hair: ['part', 'ink', 'long'], worn: ['moon'], paints: ['gold'], eyes: 'soft', mouth: 'small' },
  BoSaiDong: {
    robe: 'teal',
    skin: 'tan',
    hair: ['swept', 'teal', 'long'],
    beard: 'full',
    worn: ['crown'],
    paints: ['gold'],
    eyes: 'fierce',
  },
  BeiDuoFen: { robe: 'dark', hair: ['spiky', 'silver', 'bob'], eyes: 'fierce', mouth: 'flat' },
  DaErWen: { robe: 'brown', hair: ['sides', 'silver'], beard: 'full', eyes: 'happy' },
  MoZhaTe: { robe: 'purple', hair: ['swept', 'cream', 'curls'], eyes: 'happy', mouth: 'grin' },
  ShangYang: { robe: 'dark', hair: ['part', 'ink'], beard: 'moustache', worn: ['official'], paints: ['dark'], eyes: 'calm', mouth: 'flat' },
  SuoEr: {
    robe: 'red',
    skin: 'tan',
    hair: ['part', 'gold', 'long'],
    beard: 'bristles',
    worn: ['wings'],
    paints: ['silver', 'cream'],
    eyes: 'fierce',
  },
  NeZha: { robe: 'red', hair: ['bangs', 'ink'], worn: ['buns'], paints: ['red'], mouth: 'grin' },
  FanGao: { robe: 'blue', hair: ['short', 'orange'], beard: 'bristles', worn: ['straw', 'bandage'], paints: ['gold', 'blue'] },
  PanGu: {
    robe: 'brown',
    skin: 'dusky',
    hair: ['spiky', 'ink', 'long'],
    beard: 'full',
    worn: ['horns'],
    paints: ['cream'],
    eyes: 'fierce',
  },
  NvWa: { robe: 'green', hair: ['part', 'purple', 'long'], worn: ['leaves'], paints: ['green'], eyes: 'soft', mouth: 'small' },
  FuXi: { robe: 'teal', skin: 'tan', hair: ['part', 'ink', 'long'], beard: 'long', worn: ['leaves'], paints: ['green'], eyes: 'calm' },
  HouYi: { robe: 'brown', skin: 'tan', hair: ['spiky', 'ink', 'tail'], worn: ['band'], paints: ['orange'], eyes: 'fierce' },
  AiDiSheng: { robe: 'dark', hair: ['swept', 'silver'], eyes: 'happy', worn: ['glasses'], paints: ['dark'] },
  LvBu: { robe: 'red', hair: ['part', 'ink', 'long'], worn: ['feathers'], paints: ['gold', 'red'], eyes: 'fierce', mouth: 'flat' },
  DiaoChan: { robe: 'purple', hair: ['part', 'ink', 'long'], worn: ['flower'], paints: ['pink'], eyes: 'soft', mouth: 'small' },
  WuZeTian: { robe: 'purple', hair: ['part', 'ink', 'long'], worn: ['crown'], paints: ['gold'], eyes: 'soft', mouth: 'small' },
  AnTuSheng: { robe: 'green', hair: ['part', 'auburn', 'bob'], eyes: 'happy' },
  BaoZheng: {
    robe: 'dark',
    skin: 'dusky',
    hair: ['none', 'ink'],
    beard: 'long',
    worn: ['official', 'crescent'],
    paints: ['dark', 'gold'],
    eyes: 'fierce',
    mouth: 'flat',
  },
  WuSong: {
    robe: 'brown',
    skin: 'tan',
    hair: ['spiky', 'ink'],
    beard: 'bristles',
    worn: ['band'],
    paints: ['red'],
    eyes: 'fierce',
    mouth: 'grin',
  },
  LiuBei: { robe: 'green', hair: ['part', 'ink'], beard: 'goatee', worn: ['knot'], paints: ['green'], eyes: 'happy' },
  LiBai: { robe: 'blue', hair: ['swept', 'ink', 'long'], worn: ['knot'], paints: ['blue'], eyes: 'calm' },
  NiuDun: { robe: 'brown', hair: ['part', 'silver', 'curls'], eyes: 'open', mouth: 'flat' },
  ZhuGeLiang: { robe: 'teal', hair: ['part', 'ink'], beard: 'goatee', worn: ['scholar'], paints: ['teal'], eyes: 'calm' },
  GuanYu: {
    robe: 'green',
    skin: 'tan',
    hair: ['part', 'ink'],
    beard: 'long',
    worn: ['cap'],
    paints: ['green'],
    eyes: 'fierce',
    mouth: 'flat',
  },
  ZhouSi: { robe: 'purple', hair: ['swept', 'silver', 'curls'], beard: 'full', worn: ['laurel'], paints: ['gold'], eyes: 'fierce' },
  AiYinSiTan: { robe: 'teal', hair: ['spiky', 'silver'], beard: 'moustache', eyes: 'happy' },
  QinShiHuang: { robe: 'dark', hair: ['part', 'ink'], beard: 'goatee', worn: ['beads'], paints: ['dark'], eyes: 'fierce', mouth: 'flat' },
  FuErMoSi: { robe: 'brown', hair: ['short', 'auburn'], worn: ['deerstalker'], paints: ['brown', 'orange'], eyes: 'calm' },
  HuaMuLan: { robe: 'red', hair: ['bangs', 'ink', 'tail'], worn: ['band'], paints: ['red'], eyes: 'soft' },
  DaJi: { robe: 'purple', hair: ['bangs', 'pink', 'long'], worn: ['ears'], paints: ['cream'], eyes: 'soft', mouth: 'small' },
};

/** Head and robe, the same on every picture of the hero. */
export const heroLook = (id: E_HeroConfigId): Look => HERO_LOOKS[E_HeroConfigId[id] as HeroName];

/**
 * Heads of all heroes in the table, by path below the icon folder and without an ending; the
 * script that writes the pictures puts `images/dynamic_icon/` before the path and `.svg` behind
 * it. A new hero gets an icon as soon as the table has a look for it, with no further list to
 * extend.
 */
export function heroIcons(): Record<string, string> {
  // Pictures are filed by number, not by name, so the enum turns each key into its value: the look
  // of NeZha goes to `hero/` and the number of `E_HeroConfigId.NeZha`. Changing the numbers in the
  // enum therefore moves the pictures. `Object.entries` gives the keys back as plain strings,
  // hence the cast before the enum is asked.
  return Object.fromEntries(Object.entries(HERO_LOOKS).map(([name, look]) => [`hero/${E_HeroConfigId[name as HeroName]}`, head(look)]));
}
