/** From the middle to both sides, the lower side first. */
export function slotOrder(count: number): number[] {
  const middle = Math.floor(count / 2);
  const slots = [middle];
  for (let away = 1; slots.length < count; away++)
    slots.push(...[middle - away, middle + away].filter((slot) => slot >= 0 && slot < count));
  return slots;
}
