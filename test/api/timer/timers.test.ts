/*
 * Checks the game clock, timers, end-of-frame calls and delayed destruction, all of which advance
 * with the frame. The device's clock is a variable here; each played frame moves it, tells ITimer,
 * updates the system timer and then runs the calls put off to the end. The tests mostly count runs
 * after a number of frames. Clock and system timer are shared by the tests, so each one registers
 * its timers for owners of its own.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { Api } from '../../../src/api/system/Api';
import { DestroyedObj } from '../../../src/api/system/DestroyedObj';
import { AutoRecover } from '../../../src/api/timer/AutoRecover';
import { AutoRecoverObject } from '../../../src/api/timer/AutoRecoverObject';
import { CallLater } from '../../../src/api/timer/CallLater';
import { ITimer } from '../../../src/api/timer/ITimer';
import { Timer } from '../../../src/api/timer/Timer';
import { platform } from '../../../src/engine';

let device = 1_700_000_000_000;
platform.now = () => device;

/** One frame as the game runs it. */
function frame(ms = 20): void {
  // The clock has to move before ITimer is told of the frame. Timers run before the put-off calls,
  // so what a timer puts off still runs in the same frame.
  device += ms;
  ITimer.markFrameUpdate(ms);
  Timer.sysTimer.update(ITimer.getFrameTime());
  CallLater.sysCallLater.update();
}

function counter() {
  const owner = { count: 0 };
  // add is bound to this one count, whichever object it is registered for.
  return { owner, add: () => void owner.count++ };
}

describe('timers', () => {
  test('delays, intervals and frames', () => {
    const counts = { once: 0, loop: 0, tick: 0, after3: 0, every2: 0 };
    const count = (name: keyof typeof counts): void => void counts[name]++;
    ITimer.once(50, counts, count, 'once', undefined, false);
    ITimer.loop(40, counts, count, 'loop', undefined, false);
    ITimer.loop(1, counts, count, 'tick', undefined, false);
    // These two share owner and method and still stay side by side, each with its own argument.
    // Without arguments the later one replaces the earlier, as a test below shows.
    ITimer.frameOnce(3, counts, count, 'after3');
    ITimer.frameLoop(2, counts, count, 'every2');
    expect(counts).toEqual({ once: 0, loop: 0, tick: 0, after3: 0, every2: 0 });
    frame();
    frame();
    // 40 ms have passed. The 1 ms loop runs at most once a frame and stands at 2; the 50 ms delay
    // has to wait for the frame at 60 ms.
    expect(counts).toEqual({ once: 0, loop: 1, tick: 2, after3: 0, every2: 1 });
    frame();
    frame();
    expect(counts).toEqual({ once: 1, loop: 2, tick: 4, after3: 1, every2: 2 });
    frame(500); // a gap does not bring the missed runs
    expect(counts).toEqual({ once: 1, loop: 3, tick: 5, after3: 1, every2: 2 });
    ITimer.clearAll(counts);
    frame(500);
    expect(counts.tick).toBe(5);
  });

  test("the game's time goes on when the device's clock is set back", () => {
    const { owner, add } = counter();
    ITimer.once(50, owner, add);
    const before = ITimer.getServerTime();
    // The next frame finds the clock almost an hour back. It counts as a step of 0 ms instead of a
    // negative one, so game time stands still and the delay does not grow.
    device -= 3_600_000;
    frame();
    expect([owner.count, ITimer.getDt(), ITimer.getServerTime()]).toEqual([0, 0, before]);
    frame(50);
    expect([owner.count, ITimer.getServerTime()]).toEqual([1, before + 50]);
  });

  test('a timer replaces that of the same owner and method', () => {
    const { owner, add } = counter();
    const first = ITimer.once(0, owner, add);
    ITimer.once(0, owner, add);
    // A timer of another kind replaces the pending one too: had the delay survived, the next frame
    // would count 2.
    ITimer.frameLoop(1, owner, add);
    expect(first?.getId()).toBeLessThan(0);
    frame();
    expect(owner.count).toBe(1);
    ITimer.clear(owner, add);
    frame();
    expect(owner.count).toBe(1);
  });

  test('cancelled calls never run, not even when due in the same update', () => {
    const { owner, add } = counter();
    const others = [counter(), counter()];
    // Registered first, so it runs first and cancels two timers that are due in this same update.
    // last is declared further down but is set by the time this runs. The delay of 0 ms added here
    // waits for the next update.
    ITimer.frameOnce(1, owner, () => {
      ITimer.clearAll(others[0].owner);
      last?.destroy();
      ITimer.once(0, owner, add);
    });
    ITimer.frameOnce(1, others[0].owner, others[0].add);
    const last = ITimer.frameOnce(1, others[1].owner, others[1].add);
    const loop = ITimer.frameLoop(1, {}, () => loop?.destroy());
    frame();
    expect([owner.count, others[0].owner.count, others[1].owner.count]).toEqual([0, 0, 0]);
    frame();
    expect(owner.count).toBe(1);
    expect(loop?.getId()).toBeLessThan(0);
  });

  test('a method that throws does not hold up the others', () => {
    const { owner, add } = counter();
    const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
    ITimer.frameOnce(1, {}, () => {
      throw new Error('broken');
    });
    ITimer.frameOnce(1, owner, add);
    frame();
    expect([owner.count, errors.mock.calls.length]).toEqual([1, 1]);
    // A null method is reported and does not throw.
    ITimer.loop(1, owner, null);
    expect(errors.mock.lastCall).toEqual(['try to start loop with method undefined']);
    errors.mockRestore();
  });

  test('a world timer keeps its own time', () => {
    let worldTime = 0;
    const world = new Timer(() => worldTime);
    const { owner, add } = counter();
    ITimer.once(100, owner, add, null, world);
    ITimer.frameLoop(1, owner, add, [0], world);
    // Five seconds of game time leave these timers alone; they move only with world.update.
    frame(5000);
    expect(owner.count).toBe(0);
    // The assignment sets the world's clock and passes the same time to update. Two updates run
    // the frame loop twice and the 100 ms delay once, 3 in all, and the last step is 100 - 40 =
    // 60.
    world.update((worldTime = 40));
    world.update((worldTime = 100));
    expect([owner.count, world.delta]).toEqual([3, 60]);
    // Has to reach timers on any Timer, not just those on the system's.
    Api.offAll(owner);
    world.update((worldTime = 200));
    expect(owner.count).toBe(3);
    ITimer.frameLoop(1, owner, add, null, world);
    world.destroy();
    world.update(300);
    expect(owner.count).toBe(3);
  });

  test('the server corrects the clock without touching running delays', () => {
    const { owner, add } = counter();
    ITimer.once(50, owner, add);
    const hour = 3_600_000;
    // Server time jumps back by an hour, yet the next frame is a step of 20 ms: delays count the
    // time that passes, not the server's time.
    ITimer.setServerTime(device - hour);
    expect(ITimer.getServerTime()).toBe(device - hour);
    frame();
    expect([owner.count, ITimer.getDt()]).toEqual([0, 20]);
    ITimer.setServerTime(device + hour, device - 30); // the answer to a request made 30 ms ago
    expect(ITimer.getServerTime()).toBe(device + hour + 30);
    frame();
    expect(owner.count).toBe(0);
    frame();
    expect(owner.count).toBe(1);
  });
});

describe('calls for the end of the frame', () => {
  test('are merged unless they have bound arguments', () => {
    const calls: unknown[][] = [];
    const owner = {};
    const method = (...args: unknown[]): void => void calls.push(args);
    // null and 0 both stand for no arguments, so these three calls become one. [1], [2] and 3 each
    // keep a call of their own, and the plain 3 arrives as a single argument.
    for (const args of [null, [1], 0, [2], null, 3]) ITimer.callLater(owner, method, args);
    CallLater.sysCallLater.update();
    CallLater.sysCallLater.update();
    expect(calls).toEqual([[], [1], [2], [3]]);
  });

  test('may ask for more of them', () => {
    const { owner, add } = counter();
    const again = (): void => {
      add();
      // A call added while the update runs is taken up by that same update, hence the limit.
      if (owner.count < 3) ITimer.callLater(owner, again);
    };
    ITimer.callLater(owner, again);
    CallLater.sysCallLater.update();
    expect(owner.count).toBe(3);
  });

  test('run early once, and not at all for owners that are gone', () => {
    const { owner, add } = counter();
    const gone = { destroyed: false };
    ITimer.callLater(owner, add);
    // Another owner makes it a separate call. runCallLater leaves it pending, and it is dropped
    // later because its owner is destroyed by the time it would run.
    ITimer.callLater(gone, add);
    CallLater.sysCallLater.runCallLater(owner, add);
    expect(owner.count).toBe(1);
    gone.destroyed = true;
    CallLater.sysCallLater.update();
    expect(owner.count).toBe(1);
  });
});

describe('auto recover', () => {
  beforeEach(() => ITimer.init());

  test('destroys once the third frame has begun, from the start of the game on', () => {
    const early = new AutoRecoverObject().autoRecover();
    for (let i = 0; i < 10; i++) frame();
    // destroy returns false for an object that is already destroyed, which is how the test sees
    // what has been recovered.
    expect(early.destroy()).toBe(false);
    const [used, kept, renewed] = [0, 1, 2].map(() => new AutoRecoverObject().autoRecover());
    const destroyed = vi.fn();
    AutoRecover.add({ destroy: destroyed });
    AutoRecover.add(used);
    // 0 calls the recovery off. Adding renewed again a frame later starts its wait anew, so when
    // the third frame has run, only used and the plain object are gone.
    kept.autoRecover(0);
    frame();
    AutoRecover.add(renewed);
    frame();
    expect(destroyed).not.toHaveBeenCalled();
    frame();
    expect(destroyed).toHaveBeenCalledTimes(1);
    expect([used, kept, renewed].map((one) => one.destroy())).toEqual([false, true, true]);
    for (let i = 0; i < 5; i++) frame();
    expect(destroyed).toHaveBeenCalledTimes(1);
    expect(AutoRecover.remove(used)).toBe(false);
  });
});

test('a destroyed object is released everywhere, once', () => {
  const object = new DestroyedObj();
  const { owner, add } = counter();
  IAsync.on('news', object, add);
  ITimer.frameLoop(1, object, add);
  // The first destroy releases both the listener and the timer registered for the object, so
  // neither the event nor the frame may reach add.
  expect([object.destroy(), object.destroy(), object.destroyed]).toEqual([true, false, true]);
  IAsync.dispatch('news');
  frame();
  expect(owner.count).toBe(0);
});
