/** `Object.assign` whose fields the compiler knows: a renamed or mistyped one is an error. Without a target nothing happens. */
export function assign<T extends object | null | undefined>(target: T, fields: Partial<NoInfer<NonNullable<T>>>): T {
  return target && Object.assign(target, fields);
}
