/*
 * Joins two socket ends in memory, so that a test can play the server. Whatever one end does
 * reaches the handlers as work on the shared clock, `latencyMs` later. Each end goes from
 * connecting to closed on its own, and the scheduled work checks the state again when it falls
 * due, since it may have changed on the way.
 */
import type { ManualClock } from './ManualClock';
import type { Socket, SocketData } from './types';

/** One end of a connection inside the program, on a test's clock. */
export class MemorySocket implements Socket {
  onOpen: (() => void) | null = null;
  onMessage: ((data: SocketData) => void) | null = null;
  onClose: ((code: number, reason: string) => void) | null = null;
  onError: (() => void) | null = null;
  private state: 'connecting' | 'open' | 'closing' | 'closed' = 'connecting';
  private peer: MemorySocket | null = null;

  constructor(
    private readonly clock: ManualClock,
    private readonly latencyMs: number,
  ) {}

  /** Both ends open on the clock's next move. */
  static pair(clock: ManualClock, latencyMs: number): [client: MemorySocket, server: MemorySocket] {
    const ends: [MemorySocket, MemorySocket] = [new MemorySocket(clock, latencyMs), new MemorySocket(clock, latencyMs)];
    const [client, server] = ends;
    client.peer = server;
    server.peer = client;
    // The clock runs work of equal due time in the order it was asked for, so the server is open
    // before the client's `onOpen` can send.
    for (const end of [server, client]) clock.after(latencyMs, () => end.open());
    return ends;
  }

  send(data: SocketData): void {
    if (this.state !== 'open') return;
    const { peer } = this;
    // What arrives at an end that is no longer open is lost without an error.
    this.clock.after(this.latencyMs, () => peer?.state === 'open' && peer.onMessage?.(data));
  }

  close(code = 1000, reason = ''): void {
    this.end(code, reason);
    this.peer?.end(code, reason);
  }

  /** The connection breaks without a word from either side. */
  fail(): void {
    // Asked for before the close, so at the same due time `onError` comes ahead of `onClose` with
    // 1006.
    this.clock.after(this.latencyMs, () => this.state !== 'closed' && this.onError?.());
    this.close(1006);
  }

  private open(): void {
    // The opening from `pair` stays on the clock after an early close; this keeps it from reviving
    // the end.
    if (this.state !== 'connecting') return;
    this.state = 'open';
    this.onOpen?.();
  }

  private end(code: number, reason: string): void {
    // Whoever is refused never sees it open.
    if (this.state === 'connecting') this.state = 'closing';
    this.clock.after(this.latencyMs, () => {
      // Closing twice schedules two works; the first to run sets the code and reason, and
      // `onClose` is told once.
      if (this.state === 'closed') return;
      this.state = 'closed';
      this.onClose?.(code, reason);
    });
  }
}
