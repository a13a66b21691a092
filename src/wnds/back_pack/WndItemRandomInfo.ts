import { PackInfo } from './PackInfo';

/** Packs in which the player finds one of many things. */
export class WndItemRandomInfo extends PackInfo {
  protected override readonly layout = 'ui/back_pack/item_random_info';
}
