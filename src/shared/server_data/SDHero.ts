/** The rules of heroes: what they are worth in battle, and what they bring to the business. */
import { SDHeroAttribute } from './SDHeroAttribute';

export class SDHero extends SDHeroAttribute {}
