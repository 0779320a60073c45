/*
 * Walks one small hall through the cases of farGoal: a far goal, a near one, unfinished work close
 * by, and a start outside.
 */
import { expect, test } from "vitest";
import { farGoal } from "./farGoal";

test("arrows lead to what is out of sight, and nobody away from their work", () => {
  const bay = { operated: true, fitted: true, dependencies: [], x: -20, z: -10 };
  const place = (id: string, x: number, z: number) => ({ id, x, z });
  const stations = [
    place("observatory-door", -48, 28),
    place("relay-Glow", 4, 16),
    place("instrument", 0, -20),
  ];
  const next = ["observatory-door", "relay-Glow"];
  const hall = { bays: [bay], stations, room: { x: -32, z: -32, width: 32, height: 28 } };
  const goalFrom = (x: number, z: number, bays: object[] = [bay]) => {
    const goal = farGoal({ ...hall, bays } as never, next, { x, z });
    return stations.find((station) => station === goal)?.id;
  };
  // The instrument is just 4 metres off but isn't among the next controls, so the relay 32 metres
  // away wins.
  expect(goalFrom(0, -16)).toBe("relay-Glow");
  expect(goalFrom(0, 12)).toBeUndefined();
  // Two metres from a bay that isn't operated yet, so no goal is given.
  expect(goalFrom(-18, -10, [{ ...bay, operated: false }])).toBeUndefined();
  expect(goalFrom(-10, 40)).toBe("observatory-door");
});
