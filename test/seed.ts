// Every test file meets the same luck each time, in the client and in the server beside it. SEED=7 tries another one.
let state = Number(process.env.SEED ?? 1);

Math.random = () => {
  state = (state + 0x9e3779b9) | 0;
  const once = Math.imul(state ^ (state >>> 16), 0x21f0aaad);
  const twice = Math.imul(once ^ (once >>> 15), 0x735a2d97);
  return ((twice ^ (twice >>> 15)) >>> 0) / 2 ** 32;
};
