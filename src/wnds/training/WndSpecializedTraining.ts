// The training devices of a hall: a list of all, and for each either who would like to train or who does.

import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { CDSpecialTraining } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { DeviceTraining, ExpendItem, SpecificTraining } from '../../data/struct';
import type { E_BIZVenueType } from '../../shared/enums';
import { SDDevice } from '../../shared/server_data/SDDevice';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { GameIconUtils } from '../utils/GameIconUtils';
import { TrainingCustomerSelect } from './TrainingCustomerSelect';
import { TrainingDoingPage } from './TrainingDoingPage';
import { TrainingSelectPage } from './TrainingSelectPage';
import { isBusy } from './trainings';

/**
 * One field, device, decides which of the three pages shows. showDevice sets it and draws; changes
 * in the followed data draw again without touching it.
 */
export class WndSpecializedTraining extends PrefabUIWnd {
  override fullScreen = true;
  private venueType = 0;
  /** Null while the list shows. */
  private device: CDSpecialTraining | null = null;
  /**
   * Does nothing until initPrefabUI has built the pages, so a call of showDevice before that just
   * stores the row.
   */
  private draw = (): void => {};

  override init(venueType: E_BIZVenueType): void {
    this.venueType = venueType;
    this.loadUIPrefab('ui/training/specialized_training');
  }

  override initPrefabUI(): void {
    const { venueType } = this;
    const hall = MyServer.sdPlayer.business.getVenue(venueType);
    // Without a hall, or with a level of 0, the look of level 1 is used.
    const look = (hall && SDDevice.getCurrentSuitShowLevel(hall)) || 1;
    const backdrop = GameIconUtils.getVenueSpr(venueType, 'stage');
    fill(this, { bg_node: backdrop, hall_pic: GameIconUtils.getDeviceSuitSpr(venueType, look) });
    // Goes back one step at a time: from a device to the list, and from the list out of the
    // window.
    this.click('btn_back', () => (this.device ? this.showDevice(null) : this.close()));
    const list = new TrainingSelectPage(this.need('training_select_page'), venueType, (row) => this.showDevice(row));
    const customers = new TrainingCustomerSelect(this.need('training_customer_select'), venueType);
    // The page calls this after waiting for the server, and the window may have been destroyed by
    // then.
    const doing = new TrainingDoingPage(this.need('training_doing_page'), () => this.destroyed || this.showDevice(null));
    // A device's page follows its record: an invitation turns it to the training.
    this.draw = () => {
      // Both pages are called each time, one of them or both with null, since null is what hides a
      // page. An idle device goes to the customers, a busy one to the training, and no device
      // leaves just the list.
      const { device } = this;
      const isTraining = !!device && isBusy(device);
      list.root.active = !device;
      customers.show(isTraining ? null : device);
      doing.show(isTraining ? device : null);
    };
    follow(this.need('main_box'), this.draw, SpecificTraining, DeviceTraining, ExpendItem);
  }

  showDevice(row: CDSpecialTraining | null): void {
    this.device = row;
    this.draw();
  }
}
