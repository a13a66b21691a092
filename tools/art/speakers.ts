// People who speak to the player, from head to chest, and photos of the wishes that he has made come true.
import { CUSTOMERS } from '../../assets/tables/customer';
import { HEROES } from '../../assets/tables/heroes';
import { PLOTS } from '../../assets/tables/plot';
import { E_HeroConfigId } from '../../src/shared/enums';
import { CURATOR, customerLook, portrait } from './belongings';
import type { Head } from './heads';
import { HERO_LOOKS } from './heroes';
import { PAINTS, type PaintName, shape, svg } from './svg';

const CLOTHES: readonly PaintName[] = ['blue', 'green', 'red', 'purple', 'orange', 'teal', 'brown'];
const heroLook = (id: number): Head => HERO_LOOKS[E_HeroConfigId[id] as keyof typeof E_HeroConfigId] ?? {};
const figure = (look: Head, id: number): string => portrait(look, CLOTHES[id % CLOTHES.length], 480, 600);

/** Whoever had the wish stands before it. */
function photo(id: number): string {
  const [light, base] = PAINTS[CLOTHES[id % CLOTHES.length]];
  const heart = 'M180 290Q50 190 76 116q34-60 104 12 70-72 104-12 26 74-104 174z';
  const back = `<rect x="6" y="6" width="588" height="428" rx="18" fill="#fffdf3" stroke="#8a6236" stroke-width="6"/><rect x="30" y="30" width="540" height="380" rx="10" fill="${light}"/>`;
  const ground = `<path d="M30 330q270-60 540 0v80H30z" fill="${base}" fill-opacity=".5"/>`;
  return svg(600, 440, ['pink'], back + ground + shape('url(#a)', PAINTS.pink[2], heart, 8));
}

export function speakerPictures(): Record<string, string> {
  const icons = 'images/dynamic_icon';
  return Object.fromEntries([
    [`${icons}/player_full`, figure(CURATOR, 2)],
    ...CUSTOMERS.map(({ id }) => [`${icons}/customer/${id}`, figure(customerLook(id), id)]),
    ...HEROES.map(({ id }) => [`images/new_guide/guide_hero_${id}`, figure(heroLook(id), id)]),
    ...PLOTS.map(({ id, project }) => [`${icons}/${project ? 'wish_project' : 'wish'}/${id}`, photo(id)]),
  ]);
}
