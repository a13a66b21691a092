// Every test file meets the same luck each time, in the client and in the server beside it. SEED=7 tries another one.
let state = Number(process.env.SEED ?? 1);

Math.random = () => {
  state = (state + 0x9e3779b9) | 0;
  const once = Math.imul(state ^ (state >>> 16), 0x21f0aaad);
  const twice = Math.imul(once ^ (once >>> 15), 0x735a2d97);
  return ((twice ^ (twice >>> 15)) >>> 0) / 2 ** 32;
};

// What the game only tells about itself, and the complaints that tests provoke, would bury the ones that matter. LOG=1 shows all.
const PROVOKED =
  /^(can not (load res|find|get animation)|no (venue|device) show info|load ani failed|ani try to use|dynamic sprite default|addChild of a missing|a stored text is damaged|excel\.bin could not|世界聊天服务器异常|顾客 .* 离场但是)/;
if (!process.env.LOG) {
  console.log = () => {};
  for (const kind of ['warn', 'error'] as const) {
    const tell = console[kind];
    console[kind] = (...args) => PROVOKED.test(String(args[0])) || tell(...args);
  }
}
