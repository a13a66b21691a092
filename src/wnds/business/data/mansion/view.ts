// What the player sees of the mansion, with a margin in which somebody can stand unseen. In the mansion's units.
import { WndMgr } from '../../../../api/nodes/wnd/WndMgr';
import type { VenueActor } from '../../../../data/struct_business';
import { E_BIZConfig } from '../../../../shared/enums';

const { VisitorMaxWidth } = E_BIZConfig;

export const getViewMiddle = ({ venue }: VenueActor): number => (venue.node ? -venue.node.x / venue.viewSale : 0);
export const getHalfView = ({ venue }: VenueActor): number => (WndMgr.sw / 2 + VisitorMaxWidth) / venue.viewSale;
/** From the middle to where people are out of every view. */
export const getFarEnd = ({ width }: VenueActor): number => Math.max(WndMgr.sw, width) / 2 + VisitorMaxWidth;
