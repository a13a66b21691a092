import { CDChiefPower } from '../../src/data/excel';
import { gapless, rows } from '../../tools/tables/rows';

export default [
  rows(
    CDChiefPower,
    gapless(60, (leavel) => ({
      leavel,
      expendId: [1001],
      consumeNum: [leavel * leavel * 100],
      shareLeavelMax: leavel * 5,
      att: leavel * 20,
      blood: leavel * 200,
      crit: leavel * 10,
      critDamage: leavel * 25,
    })),
    {
      gapless: ['leavel'],
      parallel: [
        ['expendId', 'consumeNum'],
        ['propertyType', 'propertyNum'],
      ],
    },
  ),
];
