// Somebody who can't stop on his first day. Prints how many minutes the longest of his main quests takes.
import { steps } from './goals';
import { session } from './habits';
import { clock, HOUR } from './player';

for (const kind of ['log', 'warn'] as const) console[kind] = () => {};
clock.advance(12 * HOUR);
for (let quarter = 0; quarter < 5; quarter++) await session(15);
process.stdout.write(`${60 * steps.quest.longest}`);
process.exit();
