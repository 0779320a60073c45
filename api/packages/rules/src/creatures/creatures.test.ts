/*
 * Drives maze creatures, swats and the coastal den by a clock that the tests advance themselves,
 * so timing results follow from the `now` passed in. The maze cases share one straight corridor
 * and small builders for creatures and players. Ticks and swats change a creature in place, which
 * is why a case builds a fresh one where it needs an untouched state.
 */
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { describe, expect, test } from "vitest";
import { coastalEncounterView, createCoastalEncounter, tickCoastalEncounter } from "./coastal";
import { type CritterTarget, createMazeCritter, swatCandidates, tickMazeCritter } from "./critters";
import { recentStrikes, resolveSwat, strikeResultText } from "./swat";

/**
 * Row 1 is open from column 1 to column 18: cells 21 to 38 hold 1, and the rest, borders included,
 * hold 0.
 */
const corridor = {
  width: 20,
  height: 3,
  cells: Array.from({ length: 60 }, (_, cell) => Number(cell > 20 && cell < 39)),
};
/**
 * Column 5 puts the creature at x = 5 * 32 + 16 = 176, and row 1 at y = 48, where the players
 * stand too.
 */
const nibbler = (gx = 5, id = "a") =>
  createMazeCritter({ id, species: "TUNNEL_NIBBLER", gx, gy: 1, spawnWave: "initial" });
const player = (x: number, id = "p"): CritterTarget => ({ id, x, y: 48, distractedUntil: 0, invulnUntil: 0 });
const anySight = () => true;

describe("a creature of the labyrinth", () => {
  test("notices somebody, comes, winds up, and bites only the one it meant", () => {
    const critter = nibbler();
    const target = player(critter.x + 100);
    let now = 0;
    const tick = (targets: CritterTarget[]) => {
      now += 50;
      return tickMazeCritter(corridor, undefined, critter, targets, now, 50);
    };
    let outcome: ReturnType<typeof tick>;
    // The limit of 5000 turns a windup that never comes into a failed expectation instead of an
    // endless loop.
    while (!outcome && now < 5000) outcome = tick([target]);
    expect(outcome).toEqual({ windup: true });
    expect(critter).toMatchObject({ state: "windup", windupTargetId: "p" });
    // Goes past the end of the windup. The bystander at distance 0 is spared because the lunge
    // looks for the id "p", which is no longer among the targets.
    now += 600;
    const bystander = player(critter.x, "b");
    expect(tick([bystander])).toBeUndefined();
    expect(critter.state).toBe("lunge");
  });

  test("bites once, leaves the distracted alone, and does not leave its ground", () => {
    const critter = nibbler();
    const near = player(critter.x + 10);
    expect(tickMazeCritter(corridor, undefined, critter, [near], 1000, 50)).toEqual({ windup: true });
    expect(tickMazeCritter(corridor, undefined, critter, [near], 1700, 50)).toEqual({ bite: near });
    const calm = nibbler();
    const baited = { ...near, distractedUntil: 9999 };
    expect(tickMazeCritter(corridor, undefined, calm, [baited], 1000, 50)).toBeUndefined();
    expect(calm.state).toBe("patrol");
    // The spread keeps patrolOrigin at x = 176, so at x = 600 the creature is beyond its leash and
    // turns back although a player stands 10 units away.
    const strayed = { ...nibbler(), x: 600, gx: 18 };
    tickMazeCritter(corridor, undefined, strayed, [player(590)], 1000, 50);
    expect(strayed.state).toBe("patrol");
    expect(strayed.x).toBeLessThan(600);
  });

  test("can be perceived when it is near, awake and in sight", () => {
    const near = [nibbler(7, "b"), nibbler(3, "a"), { ...nibbler(6, "c"), hp: 0 }, nibbler(15, "d")];
    const later = { ...nibbler(5, "e"), spawnWave: "escape" };
    const from = { x: 5 * 32 + 16, y: 48 };
    const ids = (withLater: boolean) =>
      swatCandidates([...near, later], withLater, from, corridor).map(({ id }) => id);
    // Seen from x = 176, "a" at 112 and "b" at 240 are both 64 away, so the id decides. "c" has no
    // hp, "d" is 320 away, and "e" at distance 0 counts once later waves are admitted.
    expect([ids(false), ids(true)]).toEqual([
      ["a", "b"],
      ["e", "a", "b"],
    ]);
  });
});

describe("a swat", () => {
  test("wounds, interrupts and drives off", () => {
    const critter = { ...nibbler(), state: "windup" as const };
    const actor = { x: critter.x + 70, y: critter.y };
    const swat = resolveSwat([critter], actor, "nearest", anySight, 100, 0, "STONE_HATCHET");
    expect(swat).toMatchObject({ ok: true, cooldownUntil: 520 });
    expect(swat.ok && swat.impact).toMatchObject({ damage: 2, hp: 0, interrupted: true, defeated: true });
    expect(critter).toMatchObject({ state: "flee", fleeUntil: 1900 });
    expect(strikeResultText(swat.ok ? swat.impact : null)).toBe("Creature driven off.");
  });

  // Three rows carry a cooldown of 999, still running at time 100, and so pin the order of the
  // checks: range, then sight, then cooldown.
  test.each([
    ["nearest", 80, anySight, 0, "out-of-range"],
    ["a", 80, anySight, 999, "out-of-range"],
    ["a", 20, () => false, 999, "blocked"],
    ["a", 20, anySight, 999, "cooldown"],
    ["b", 20, anySight, 0, "unavailable"],
  ])("at %s from %d is refused: %#", (target, distance, canSee, cooldown, reason) => {
    const critter = nibbler();
    const actor = { x: critter.x + distance, y: critter.y };
    expect(resolveSwat([critter], actor, target, canSee, 100, cooldown)).toEqual({ ok: false, reason });
  });

  test("is shown for a moment, the last dozen of them", () => {
    // At 1400 the strike of time 0 is exactly 1400 old and drops out; of the 15 others the last 12
    // remain, from 1003 to 1014.
    const strikes = [0, ...Array.from({ length: 15 }, (_, index) => 1000 + index)].map((at) => ({ at }));
    expect(recentStrikes(strikes, 1400).map(({ at }) => at)).toEqual(strikes.slice(-12).map(({ at }) => at));
    expect(recentStrikes([{ at: 0 }], 1399)).toHaveLength(1);
  });
});

test("the creature of the den bites who stays, and recovers when everybody has left", () => {
  const { x, y } = NIBBLER_HOLLOW.center;
  const visitor = { id: "p", x: x + 24, y };
  let ids = 0;
  const newId = () => `id-${++ids}`;
  const bites: [string, number][] = [];
  // A new encounter is built when no state is passed, so the loop has to hand the previous one
  // back in to let time add up.
  const tick = (now: number, state = createCoastalEncounter(0, newId), players = [visitor]) =>
    tickCoastalEncounter(state, players, now, newId, (id, damage) => bites.push([id, damage]));
  let state = tick(0);
  for (let now = 50; now <= 1500; now += 50) state = tick(now, state);
  expect(bites).toEqual([["p", 10]]);
  expect(coastalEncounterView(state, visitor, 1500)).toMatchObject({ visitId: "id-2", creature: { hp: 3 } });
  expect(coastalEncounterView(state, { ...visitor, x: x + 112 }, 1500).visitId).toBeUndefined();
  // With nobody left in the den, one tick brings the creature from 1 hp back to 3 and to the
  // centre.
  state.creature.hp = 1;
  expect(tick(1550, state, []).creature).toMatchObject({ hp: 3, x, y });
});
