// The parts of the framework that every frame leans on. Each function prepares its state and gives the body to measure.
import { EventDispatcher } from '../src/api/event/EventDispatcher';
import { IAsync } from '../src/api/event/IAsync';
import { DPNum } from '../src/api/struct/DPNum';
import { HashMap } from '../src/api/struct/HashMap';
import { Api } from '../src/api/system/Api';
import { CallLater } from '../src/api/timer/CallLater';
import { Timer } from '../src/api/timer/Timer';
import { bench, benchHeap } from './bench';

const TIMES = 1000;

/** 100,000 random reads of a map with 50,000 keys. */
function mapReads(): () => void {
  const map = new HashMap<number, number>();
  for (let i = 0; i < 50_000; i++) map.put(i * 3, i);
  const keys = Array.from({ length: 100_000 }, (_, i) => ((i * 7919) % 50_000) * 3);
  return () => {
    let sum = 0;
    for (const key of keys) sum += map.get(key) as number;
    if (sum !== 2_499_950_000) throw new Error(`wrong sum ${sum}`);
  };
}

/** 1,000 events with three listeners each: of a record, then on the asynchronous bus. */
function recordEvents(): () => void {
  const dispatcher = new EventDispatcher();
  const owners = [new Counter(), new Counter(), new Counter()];
  for (const owner of owners) dispatcher.on('hit', owner, owner.add);
  const values = [1, 2];
  return () => {
    for (let i = 0; i < TIMES; i++) dispatcher.dispatch('hit', values);
  };
}

function busEvents(): () => void {
  const owners = [new Counter(), new Counter(), new Counter()];
  for (const owner of owners) IAsync.on(90_001, owner, owner.add);
  return () => {
    for (let i = 0; i < TIMES; i++) IAsync.dispatch(90_001, 1, i);
  };
}

/** 1,000 reads of a layered number with ten senders; or of one that has changed each time. */
function layeredReads(changing: boolean): () => void {
  const num = DPNum.create();
  for (let i = 0; i < 10; i++) num.addSender(i % 7, () => i);
  return () => {
    let sum = 0;
    for (let i = 0; i < TIMES; i++) {
      if (changing) num.setRefresh(0, false);
      sum += num.getV(7);
    }
    if (sum !== 45 * TIMES) throw new Error(`wrong sum ${sum}`);
  };
}

/** A frame with 1,000 running timers, of which a tenth is due. */
function timerFrame(): () => void {
  let now = 0;
  const timer = new Timer(() => now);
  for (let i = 0; i < TIMES; i++) {
    const owner = new Counter();
    timer.loop(i % 10 === 0 ? 1 : 1e9, owner, owner.add);
  }
  return () => timer.update((now += 16));
}

/** 1,000 records that each ask three times for a refresh at the end of the frame. */
function refreshes(): () => void {
  const owners = Array.from({ length: TIMES }, () => new Counter());
  const queue = new CallLater();
  return () => {
    for (let i = 0; i < 3; i++) for (const owner of owners) queue.callLater(owner, owner.add);
    queue.update();
  };
}

/** The end of 1,000 nodes that nothing is bound to, while others are listening. */
function releases(): () => void {
  const owners = Array.from({ length: TIMES }, () => new Counter());
  for (let i = 0; i < 2000; i++) IAsync.on(91_000 + (i % 400), { id: i }, () => {});
  return () => {
    for (const owner of owners) Api.offAll(owner);
  };
}

class Counter {
  count = 0;

  add(): void {
    this.count++;
  }
}

const events = recordEvents();
const reads = layeredReads(false);
bench('100,000 random reads of 50,000 keys', mapReads(), { limitMs: 15 });
bench('1,000 events of a record, three listeners', events, { limitMs: 0.3 });
bench('1,000 events on the bus, three listeners', busEvents(), { limitMs: 0.3 });
bench('1,000 reads of a layered number, unchanged', reads, { limitMs: 0.02 });
bench('1,000 reads of a layered number, changed', layeredReads(true));
bench('a frame with 1,000 timers', timerFrame());
bench('3,000 requests for 1,000 refreshes', refreshes());
bench('1,000 releases of owners without bindings', releases());
benchHeap('600,000 events of a record', events);
benchHeap('600,000 reads of a layered number, changed', layeredReads(true));
