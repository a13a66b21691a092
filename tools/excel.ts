/**
 * Writes the configuration file, and beside it the list of forbidden words: `node tools/run.mjs tools/excel.ts [FILE]`. Data that breaks a reference or an
 * assumption of the code is refused, naming table, row and column.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import data from '../assets/tables';
import { FORBIDDEN_WORDS } from '../assets/tables/words';
import { Byte } from '../src/api/struct/Byte';
import { writeExcel } from '../src/data/excelFile';
import { faultsIn } from './tables/rows';

const [, , out = '.build/assets/excel.bin'] = process.argv;
const faults = faultsIn(data);
if (faults.length) {
  console.error([...faults.slice(0, 100), `${faults.length} faults in the configuration data, nothing written`].join('\n'));
  process.exit(1);
}
const tables = new Map(data.map(({ table }) => [table, data.flatMap((part) => (part.table === table ? part.rows : []))]));
const file = writeExcel([...tables].map(([table, rows]) => ({ table, rows })));
mkdirSync(dirname(out), { recursive: true });
writeFileSync(out, file);
const words = new Byte();
words.writeUint16(FORBIDDEN_WORDS.length);
for (const word of FORBIDDEN_WORDS) words.writeString(word);
writeFileSync(join(dirname(out), 'sensitive_word.bin'), new Uint8Array(words.__getBuffer(), 0, words.length));
console.log(`${out}: ${tables.size} tables, ${data.reduce((sum, one) => sum + one.rows.length, 0)} rows, ${file.length} bytes`);
