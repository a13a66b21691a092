/** The heroes' special skills. */
import { E_HeroConfigId } from '../../../../../shared/enums';
import { BDNeZha } from './BDNeZha';

export const heroSkills = {
  [E_HeroConfigId.NeZha]: BDNeZha,
};
