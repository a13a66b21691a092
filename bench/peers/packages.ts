// The packages that the game is compared with. Nothing else needs them, so they are installed at the first comparison only.
import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync } from 'node:fs';
import { createRequire } from 'node:module';
import { resolve } from 'node:path';

export const PEERS = resolve('.build/peers');
const VERSIONS = { eventemitter3: '5.0.4', pathfinding: '0.4.18', 'pixi.js': '8.23.0', protobufjs: '8.8.1', rbush: '4.0.1' };

const missing = Object.entries(VERSIONS).filter(([name]) => !existsSync(`${PEERS}/node_modules/${name}`));
if (missing.length) {
  mkdirSync(PEERS, { recursive: true });
  const packages = missing.map(([name, version]) => `${name}@${version}`);
  spawnSync('npm', ['install', '--prefix', PEERS, '--no-audit', '--no-fund', ...packages], { stdio: 'inherit' });
}

const require = createRequire(`${PEERS}/`);
export const peer = <T>(name: keyof typeof VERSIONS): T => require(name) as T;
