// People who speak to the player, from head to chest, and photos of the wishes that he has made come true.
import { CUSTOMERS } from '../../assets/tables/customer';
import { HEROES } from '../../assets/tables/heroes';
import { PLOTS } from '../../assets/tables/plot';
import { customerLook, PLAYER_LOOKS, portrait } from './belongings';
import { type Look, ROBES } from './heads';
import { heroLook } from './heroes';
import { PAINTS, shape, svg } from './svg';

const figure = (look: Look): string => portrait(look, 480, 600);

/** Whoever had the wish stands before it. */
function photo(id: number): string {
  // The id picks the colours in turn, so neighbouring ids look different as long as neighbouring
  // robes do. It must be a whole number from 0 up, or there is no paint to take apart.
  const [light, base] = PAINTS[ROBES[id % ROBES.length]];
  const heart = 'M180 290Q50 190 76 116q34-60 104 12 70-72 104-12 26 74-104 174z';
  const back = `<rect x="6" y="6" width="588" height="428" rx="18" fill="#fffdf3" stroke="#8a6236" stroke-width="6"/><rect x="30" y="30" width="540" height="380" rx="10" fill="${light}"/>`;
  // Ends at 330 + 80 = 410, the lower edge of the light field, and has its width of 540.
  const ground = `<path d="M30 330q270-60 540 0v80H30z" fill="${base}" fill-opacity=".5"/>`;
  return svg(600, 440, ['pink'], back + ground + shape('url(#a)', PAINTS.pink[2], heart, 8));
}

export function speakerPictures(): Record<string, string> {
  const icons = 'images/dynamic_icon';
  // A plot with a project goes to another folder than one without. Within one folder ids must be
  // unique, or the later picture replaces the earlier.
  return Object.fromEntries([
    [`${icons}/player_full`, figure(PLAYER_LOOKS[0])],
    ...CUSTOMERS.map(({ id }) => [`${icons}/customer/${id}`, figure(customerLook(id))]),
    ...HEROES.map(({ id }) => [`images/new_guide/guide_hero_${id}`, figure(heroLook(id))]),
    ...PLOTS.map(({ id, project }) => [`${icons}/${project ? 'wish_project' : 'wish'}/${id}`, photo(id)]),
  ]);
}
