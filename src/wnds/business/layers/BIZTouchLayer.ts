// Takes the gestures on a business screen: they move and scale the view, or tap somebody.

import type { VenueActor } from '../../../data/struct_business';
import { type Point, Vector2 } from '../../../engine';
import { E_BIZConfig } from '../../../shared/enums';
import { MapTouchLayer } from '../../kit/MapTouchLayer';
import { GuideMain } from '../../new_guide/GuideMain';
import { BIZCamera } from '../common/BIZCamera';
import { BIZPathFind } from '../data/BIZPathFind';
import { businessHooks } from '../data/businessHooks';
import { BIZTouch } from '../data/venue/BIZTouch';

const WHEEL_STEP = 0.25;
/** On the screen, at any zoom: a finger that moves so far pans the view, and taps nobody who moves along. */
const STILL = 16.8;

export class BIZTouchLayer extends MapTouchLayer {
  constructor(venue: VenueActor) {
    const way = new Vector2();
    super(
      venue,
      venue.venue,
      {
        touchStart(place) {
          if (E_BIZConfig.IS_DRAW_GRID || businessHooks.isEditorMode()) logCell(venue, place);
          way.set(0, 0);
          BIZTouch.touchStart(place, venue);
        },
        touchMove(place, delta) {
          // Lessons hold the view still.
          if (!GuideMain.guideState.inGuide && way.addSelf(delta).length() >= STILL) BIZTouch.letGo();
          BIZCamera.touchMove(place, venue, delta);
        },
        touchEnd: (place) => BIZTouch.touchEnd(place, venue),
        zoomInAndOut: (touch) => BIZCamera.zoomInAndOut(touch, venue),
        tranToScale: (scale) => BIZCamera.tranToScale(venue, scale),
      },
      WHEEL_STEP,
    );
  }
}

/** For whoever fills in the tables. */
function logCell(venue: VenueActor, place: Point): void {
  const inGrid = BIZPathFind.convertPosToPF(venue, place);
  const { row, col } = BIZPathFind.getRowCol(venue, place);
  if (inGrid) console.log(`grid (${inGrid.x}, ${inGrid.y}), layer (${place.x}, ${place.y}), row ${row}, col ${col}`);
}
