// What each call from outside has to pass, whichever of the servers it is for.
import { E_MsgCode } from '../src/shared/enums';
import type { LocalServer } from './LocalServer';

/** By their names: services that only developers may ask for, and fields that only they may fill in. */
const COMMANDS = /^gm_cmd\/|ByDev$|^shop\/PaySuccess$|^\/trouble$/;
const OPTIONS = /^test[A-Z]/;

/** No client's lists come near. */
const LONGEST_LIST = 1000;

/** `Success` lets it in. */
export function refusalOf({ trouble, isDevelopment }: LocalServer, name: string, request: object): E_MsgCode {
  const wished = trouble.refusals.get(name);
  if (wished) return wished;
  const isCommand = COMMANDS.test(name) || Object.keys(request).some((field) => OPTIONS.test(field));
  if (isCommand && !isDevelopment) return E_MsgCode.NoPermission;
  return isSound(request) ? E_MsgCode.Success : E_MsgCode.ParamError;
}

/** Numbers that can be counted with, and lists that have an end and fit each other. */
function isSound(value: unknown): boolean {
  if (typeof value === 'number') return Math.abs(value) <= Number.MAX_SAFE_INTEGER;
  if (typeof value !== 'object' || value === null) return true;
  if (Array.isArray(value)) return value.length <= LONGEST_LIST && value.every(isSound);
  return Object.values(value).every(isSound) && isPaired(Object.entries(value));
}

/** Where a record holds ids and how many there are of each, the two lists run side by side. */
function isPaired(fields: [name: string, value: unknown][]): boolean {
  const lists = (ending: RegExp): number[][] => fields.flatMap(([name, value]) => (ending.test(name) ? [value as number[]] : []));
  const ids = lists(/idArr$/i);
  return lists(/(?:num|count)Arr$/i).every(
    (counts) => counts.every((one) => one >= 0) && ids.every(({ length }) => length === counts.length),
  );
}
