import { copyFileSync, existsSync, readFileSync, renameSync, statSync, writeFileSync } from 'node:fs';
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

/** All players, in memory, and in a file when there is a name for it. */
export class Roles {
  readonly all: Role[] = [];
  private isSaving = false;

  /** `mark` goes into the ids of new players: devices remember much by them, also when the server has forgotten everybody. */
  constructor(
    private readonly file = '',
    private readonly mark = '',
  ) {
    if (!file || !existsSync(file)) return;
    const older = join(dirname(file), `old.${basename(file)}`);
    try {
      for (const { player: record, notes, ...rest } of JSON.parse(readFileSync(file, 'utf8')) as (Role & { notes?: object })[]) {
        const player = Player.create(record);
        Object.assign(notesOf(player), notes);
        this.all.push({ ...rest, answers: rest.answers ?? [], player });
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

  /** The game goes on when it fails, but nobody should pay then. */
  write(): boolean {
    if (!this.file) return true;
    try {
      writeFileSync(`${this.file}.new`, JSON.stringify(this.all.map(saved)));
      renameSync(`${this.file}.new`, this.file);
      return true;
    } catch (error) {
      console.error(`the players' file ${this.file} cannot be written: ${(error as Error).message}`);
      return false;
    }
  }
}
