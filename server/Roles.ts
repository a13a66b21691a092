import { closeSync, copyFileSync, existsSync, openSync, readFileSync, renameSync, statSync, writeFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { Player } from '../src/data/struct';
import { platform } from '../src/engine';
import { notesOf } from './kept';
import { leaveWorld } from './world';

/** One account's player on one server. */
export interface Role {
  readonly account: string;
  readonly serverId: string;
  readonly player: Player;
  /** Texts that the client keeps here under its own keys. */
  readonly storage: Record<string, string>;
  /** What its last deeds came to, by their numbers: a client that has missed an answer asks again. */
  readonly answers: [deed: number, result: object][];
}

const SAVE_AFTER = 1000;

/** What players share has a copy with each of them in the file. */
export const beforeSaving: ((role: Role) => unknown)[] = [];

function saved(role: Role): object {
  for (const note of beforeSaving) note(role);
  return { ...role, player: role.player.stringify(false), notes: notesOf(role.player) };
}

type Saved = Role & { readonly notes?: object };

/** Everybody has a line of his own, so that no text grows with their number; older files have one for all. */
function* readAll(file: string): Generator<Saved> {
  const bytes = readFileSync(file);
  if (!/\]\s*$/.test(bytes.toString('latin1', bytes.length - 9))) throw new Error('it ends too early');
  for (let start = 0; start < bytes.length; ) {
    const end = bytes.indexOf('\n', start) + 1 || bytes.length;
    yield* JSON.parse(`[${bytes.toString('utf8', start, end).replace(/^\[|[,\]]\s*$/g, '')}]`) as Saved[];
    start = end;
  }
}

function writeAll(file: string, texts: readonly string[]): void {
  const to = openSync(`${file}.new`, 'w');
  try {
    for (const [i, text] of texts.entries()) writeFileSync(to, `${i ? ',\n' : '['}${text}`);
    writeFileSync(to, texts.length ? ']' : '[]');
  } finally {
    closeSync(to);
  }
  renameSync(`${file}.new`, file);
}

/** All players, in memory, and in a file when there is a name for it. */
export class Roles {
  readonly all: Role[] = [];
  private isSaving = false;
  /** As they stand in the file. */
  private readonly texts = new Map<Role, string>();

  /** `mark` goes into the ids of new players: devices remember much by them, also when the server has forgotten everybody. */
  constructor(
    private readonly file = '',
    private readonly mark = '',
  ) {
    if (!file || !existsSync(file)) return;
    const older = join(dirname(file), `old.${basename(file)}`);
    try {
      for (const one of readAll(file)) {
        const text = JSON.stringify(one);
        const { player: record, notes, ...rest } = one;
        const player = Player.create(record);
        Object.assign(notesOf(player), notes);
        const role = { ...rest, answers: rest.answers ?? [], player };
        this.all.push(role);
        this.texts.set(role, text);
      }
    } catch (error) {
      const hint = existsSync(older) ? `; as it was at an earlier start it lies in ${older}` : '';
      throw new Error(`the players' file ${file} cannot be read: ${(error as Error).message}${hint}`);
    }
    this.keepCopy(older);
    // Who was in the game when the server ended has left it then.
    const { mtimeMs } = statSync(file);
    for (const { player } of this.all) leaveWorld(player, Math.max(Math.floor(mtimeMs), player.playerInfo.loginTime));
  }

  /** Of a file that could be read. The server starts without it, too. */
  private keepCopy(older: string): void {
    try {
      copyFileSync(this.file, `${older}.new`);
      renameSync(`${older}.new`, older);
    } catch (error) {
      console.error(`the players' file ${this.file} cannot be copied: ${(error as Error).message}`);
    }
  }

  find(account: string, serverId: string): Role | null {
    return this.all.find((one) => one.account === account && one.serverId === serverId) ?? null;
  }

  newId(serverId: string): string {
    return `${serverId}_${this.mark}${this.all.length + 1}`;
  }

  add(account: string, serverId: string, player: Player): Role {
    const role = { account, serverId, player, storage: {}, answers: [] };
    this.all.push(role);
    return role;
  }

  /** Soon, and once for many changes. */
  save(): void {
    if (!this.file || this.isSaving) return;
    this.isSaving = true;
    platform.after(SAVE_AFTER, () => {
      this.isSaving = false;
      this.write();
    });
  }

  /** The game goes on when it fails, but nobody should pay then: it tells whether `payer` is safe, or everybody. */
  write(payer?: Role): boolean {
    if (!this.file) return true;
    const lost = this.all.filter((role) => !this.note(role));
    try {
      writeAll(
        this.file,
        this.all.flatMap((role) => this.texts.get(role) ?? []),
      );
      return payer ? !lost.includes(payer) : !lost.length;
    } catch (error) {
      console.error(`NOTHING IS SAVED: the players' file ${this.file} cannot be written: ${(error as Error).message}`);
      return false;
    }
  }

  /** Whose record cannot be written stays in the file as he was, and the others are saved. */
  private note(role: Role): boolean {
    try {
      this.texts.set(role, JSON.stringify(saved(role)));
      return true;
    } catch (error) {
      console.error(`NOT SAVED: the player ${role.player.playerId} cannot be written: ${(error as Error).message}`);
      return false;
    }
  }
}
