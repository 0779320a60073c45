import { expect, test } from "vitest";
import { angleOf, cos, exp, power, sin } from "./steady-math";

/** Within a few units of the last digit of the built-in ones, which is all that engines agree on. */
test.each<[string, (x: number) => number, (x: number) => number, from: number, to: number]>([
  ["sine", sin, Math.sin, -1.5e6, 1.5e6],
  ["cosine", cos, Math.cos, -1.5e6, 1.5e6],
  ["power of e", exp, Math.exp, -60, 1],
  ["power", (x) => power(x, 1.85), (x) => x ** 1.85, 0, 1.5],
  ["angle", (x) => angleOf(x, 1 - x), (x) => Math.atan2(x, 1 - x), -3, 3],
])("the %s is exact", (_, ours, builtIn, from, to) => {
  for (let i = 0; i <= 10_000; i++) {
    const x = from + ((to - from) * i) / 10_000;
    expect(Math.abs(ours(x) - builtIn(x))).toBeLessThan(1e-15);
  }
});

test("the ends are exact too", () => {
  expect([sin(0), cos(0), exp(0), exp(-1e13), power(0, 2), power(1, 1.85)]).toEqual([0, 1, 1, 0, 0, 1]);
  expect([angleOf(0, 1), angleOf(0, -1), angleOf(0, 0)]).toEqual([0, Math.PI, 0]);
});
