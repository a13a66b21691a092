import { PackInfo } from './PackInfo';

/** Packs from which the player chooses one thing. */
export class WndItemShowInfo extends PackInfo {
  protected override readonly layout = 'ui/back_pack/item_show_info';
}
