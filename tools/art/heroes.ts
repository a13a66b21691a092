// What the heroes look like.
import { E_HeroConfigId } from '../../src/shared/enums';
import { type Head, head } from './heads';

export const HERO_LOOKS: Partial<Record<keyof typeof E_HeroConfigId, Head>> = {
  SunWuKong: { skin: 'tan', hair: ['spiky', 'auburn', 'bob'], worn: ['circlet'], paints: ['gold'], mouth: 'grin' },
  CaoCao: { hair: ['part', 'ink'], beard: 'goatee', worn: ['knot'], paints: ['blue'], eyes: 'fierce', mouth: 'flat' },
  YaDianNa: { hair: ['bangs', 'gold', 'long'], worn: ['helmet'], paints: ['gold', 'red'], eyes: 'soft' },
  ChangE: { hair: ['part', 'ink', 'long'], worn: ['moon'], paints: ['gold'], eyes: 'soft', mouth: 'small' },
  BoSaiDong: { skin: 'tan', hair: ['swept', 'teal', 'long'], beard: 'full', worn: ['crown'], paints: ['gold'], eyes: 'fierce' },
  BeiDuoFen: { hair: ['spiky', 'silver', 'bob'], eyes: 'fierce', mouth: 'flat' },
  DaErWen: { hair: ['sides', 'silver'], beard: 'full', eyes: 'happy' },
  MoZhaTe: { hair: ['swept', 'cream', 'curls'], eyes: 'happy', mouth: 'grin' },
  ShangYang: { hair: ['part', 'ink'], beard: 'moustache', worn: ['official'], paints: ['dark'], eyes: 'calm', mouth: 'flat' },
  SuoEr: { skin: 'tan', hair: ['part', 'gold', 'long'], beard: 'bristles', worn: ['wings'], paints: ['silver', 'cream'], eyes: 'fierce' },
  NeZha: { hair: ['bangs', 'ink'], worn: ['buns'], paints: ['red'], mouth: 'grin' },
  FanGao: { hair: ['short', 'orange'], beard: 'bristles', worn: ['straw', 'bandage'], paints: ['gold', 'blue'] },
  PanGu: { skin: 'dusky', hair: ['spiky', 'ink', 'long'], beard: 'full', worn: ['horns'], paints: ['cream'], eyes: 'fierce' },
  NvWa: { hair: ['part', 'purple', 'long'], worn: ['leaves'], paints: ['green'], eyes: 'soft', mouth: 'small' },
  FuXi: { skin: 'tan', hair: ['part', 'ink', 'long'], beard: 'long', worn: ['leaves'], paints: ['green'], eyes: 'calm' },
  HouYi: { skin: 'tan', hair: ['spiky', 'ink', 'tail'], worn: ['band'], paints: ['orange'], eyes: 'fierce' },
  AiDiSheng: { hair: ['swept', 'silver'], eyes: 'happy', worn: ['glasses'], paints: ['dark'] },
  LvBu: { hair: ['part', 'ink', 'long'], worn: ['feathers'], paints: ['gold', 'red'], eyes: 'fierce', mouth: 'flat' },
  DiaoChan: { hair: ['part', 'ink', 'long'], worn: ['flower'], paints: ['pink'], eyes: 'soft', mouth: 'small' },
  WuZeTian: { hair: ['part', 'ink', 'long'], worn: ['crown'], paints: ['gold'], eyes: 'soft', mouth: 'small' },
  AnTuSheng: { hair: ['part', 'auburn', 'bob'], eyes: 'happy' },
  BaoZheng: {
    skin: 'dusky',
    hair: ['none', 'ink'],
    beard: 'long',
    worn: ['official', 'crescent'],
    paints: ['dark', 'gold'],
    eyes: 'fierce',
    mouth: 'flat',
  },
  WuSong: { skin: 'tan', hair: ['spiky', 'ink'], beard: 'bristles', worn: ['band'], paints: ['red'], eyes: 'fierce', mouth: 'grin' },
  LiuBei: { hair: ['part', 'ink'], beard: 'goatee', worn: ['knot'], paints: ['green'], eyes: 'happy' },
  LiBai: { hair: ['swept', 'ink', 'long'], worn: ['knot'], paints: ['blue'], eyes: 'calm' },
  NiuDun: { hair: ['part', 'silver', 'curls'], eyes: 'open', mouth: 'flat' },
  ZhuGeLiang: { hair: ['part', 'ink'], beard: 'goatee', worn: ['scholar'], paints: ['teal'], eyes: 'calm' },
  GuanYu: { skin: 'tan', hair: ['part', 'ink'], beard: 'long', worn: ['cap'], paints: ['green'], eyes: 'fierce', mouth: 'flat' },
  ZhouSi: { hair: ['swept', 'silver', 'curls'], beard: 'full', worn: ['laurel'], paints: ['gold'], eyes: 'fierce' },
  AiYinSiTan: { hair: ['spiky', 'silver'], beard: 'moustache', eyes: 'happy' },
  QinShiHuang: { hair: ['part', 'ink'], beard: 'goatee', worn: ['beads'], paints: ['dark'], eyes: 'fierce', mouth: 'flat' },
  FuErMoSi: { hair: ['short', 'auburn'], worn: ['deerstalker'], paints: ['brown', 'orange'], eyes: 'calm' },
  HuaMuLan: { hair: ['bangs', 'ink', 'tail'], worn: ['band'], paints: ['red'], eyes: 'soft' },
  DaJi: { hair: ['bangs', 'pink', 'long'], worn: ['ears'], paints: ['cream'], eyes: 'soft', mouth: 'small' },
};

export function heroIcons(): Record<string, string> {
  return Object.fromEntries(
    Object.entries(HERO_LOOKS).map(([name, look]) => [`hero/${E_HeroConfigId[name as keyof typeof E_HeroConfigId]}`, head(look)]),
  );
}
