/*
 * Wraps one platform socket at a time and turns its reports into OPEN, MESSAGE, CLOSE and ERROR
 * events. Connecting drops the former socket and starts with new buffers. A frame is first added
 * to input, unless disableInput is set, and then announced with its raw data.
 */
import { platform, type Socket, type SocketData } from '../../engine';
import { NetEvent } from '../../shared/enums';
import { EventDispatcher } from '../event/EventDispatcher';
import { Byte, type ByteOrder } from '../struct/Byte';

const MAX_PORT = 65535;

/** A plain socket: frames that arrive are put behind each other in `input`, what stands in `output` goes out with `flush`. */
export class SocketBase extends EventDispatcher {
  /** Hands frames over as they are. */
  disableInput = false;
  connected = false;
  input = new Byte();
  output = new Byte();
  private order: ByteOrder = Byte.BIG_ENDIAN;
  private socket: Socket | null = null;
  /**
   * Where the next frame is written; input.pos belongs to whoever reads.
   */
  private inputEnd = 0;

  constructor(
    host = '',
    port = 0,
    private readonly byteClass: new () => Byte = Byte,
    readonly protocols: string[] = [],
  ) {
    super();
    if (host && port > 0 && port < MAX_PORT) this.connect(host, port);
  }

  get endian(): ByteOrder {
    return this.order;
  }

  set endian(order: ByteOrder) {
    this.order = this.input.endian = this.output.endian = order;
  }

  connect(host: string, port: number): void {
    this.connectByUrl(`ws://${host}:${port}`);
  }

  connectByUrl(url: string): void {
    // Cuts the old socket off first, or its late close would mark the new connection as lost.
    this.cleanSocket();
    this.input = new this.byteClass();
    this.output = new this.byteClass();
    // The new buffers do not know the chosen byte order yet; the setter passes it on to both.
    this.endian = this.order;
    this.inputEnd = 0;
    const socket = platform.connect(url, this.protocols);
    socket.onOpen = () => {
      this.connected = true;
      this.dispatch(NetEvent.OPEN);
    };
    socket.onMessage = (data) => this.receive(data);
    socket.onClose = () => {
      this.connected = false;
      this.dispatch(NetEvent.CLOSE);
    };
    socket.onError = () => void this.dispatch(NetEvent.ERROR);
    this.socket = socket;
  }

  cleanSocket(): void {
    const { socket } = this;
    this.close();
    this.connected = false;
    this.socket = null;
    if (socket) socket.onOpen = socket.onMessage = socket.onClose = socket.onError = null;
  }

  close(): void {
    try {
      this.socket?.close();
    } catch {
      // It is gone already.
    }
  }

  send(data: SocketData): void {
    this.socket?.send(data);
  }

  flush(): void {
    const { output } = this;
    if (!output.length) return;
    // Copies just the bytes written, as the buffer may be longer and output is cleared before the
    // send.
    const data = new Uint8Array(output.__getBuffer()).slice(0, output.length);
    output.clear();
    try {
      this.send(data);
    } catch (error) {
      this.dispatch(NetEvent.ERROR, error);
    }
  }

  private receive(data: SocketData): void {
    const { input } = this;
    if (!this.disableInput) {
      if (input.length && !input.bytesAvailable) {
        input.clear();
        this.inputEnd = 0;
      }
      // Writing moves pos, so the reader's place is put back afterwards. Say 10 bytes are stored
      // and 4 are read: a frame of 6 goes in at 10, inputEnd becomes 16 and pos returns to 4.
      const { pos } = input;
      input.pos = this.inputEnd;
      if (typeof data === 'string') input.writeUTFBytes(data);
      else input.writeArrayBuffer(data);
      this.inputEnd = input.pos;
      input.pos = pos;
    }
    this.dispatch(NetEvent.MESSAGE, data);
  }
}
