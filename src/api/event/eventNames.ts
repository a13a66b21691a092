/** Event numbers as the texts that dispatchers know; each text is made once. */
export function eventNames(before: string, after = ''): (event: number) => string {
  const names = new Map<number, string>();
  return (event) => {
    let name = names.get(event);
    if (name === undefined) names.set(event, (name = `${before}${event}${after}`));
    return name;
  };
}
