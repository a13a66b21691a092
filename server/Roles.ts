import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { Player } from '../src/data/struct';
import { platform } from '../src/engine';

/** One account's player on one server. */
export interface Role {
  readonly account: string;
  readonly serverId: string;
  readonly player: Player;
  /** Texts that the client keeps here under its own keys. */
  readonly storage: Record<string, string>;
}

const SAVE_AFTER = 1000;

/** All players, in memory, and in a file when there is a name for it. */
export class Roles {
  readonly all: Role[] = [];
  private isSaving = false;

  constructor(private readonly file = '') {
    if (!file || !existsSync(file)) return;
    for (const { player, ...rest } of JSON.parse(readFileSync(file, 'utf8')) as Role[])
      this.all.push({ ...rest, player: Player.create(player) });
  }

  find(account: string, serverId: string): Role | null {
    return this.all.find((one) => one.account === account && one.serverId === serverId) ?? null;
  }

  add(account: string, serverId: string, player: Player): Role {
    const role = { account, serverId, player, storage: {} };
    this.all.push(role);
    return role;
  }

  /** Soon, and once for many changes. */
  save(): void {
    if (!this.file || this.isSaving) return;
    this.isSaving = true;
    platform.after(SAVE_AFTER, () => {
      this.isSaving = false;
      writeFileSync(`${this.file}.new`, JSON.stringify(this.all.map((one) => ({ ...one, player: one.player.stringify(false) }))));
      renameSync(`${this.file}.new`, this.file);
    });
  }
}
