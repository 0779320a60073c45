/*
 * Plays sea-cave labyrinths, and the creature of a den, through whole worlds with commands,
 * snapshots and faked time. Entering beside a cave mouth makes a player a member of a run, which
 * holds the layout, critters, pulled seals and members that a Group shares. Runs are mostly
 * compared by identity, to tell a labyrinth that was kept from a new one. A full round pulls the
 * seals, opens the vault, leaves at the entrance and claims the reward outside. A lost connection
 * is world.leave, a short pass and world.enter, and the test goes on with the player which that
 * returns.
 */
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { createMazeCritter } from "@brindova/rules/creatures/critters";
import { mazeCellCentre } from "@brindova/rules/labyrinth/grid";
import type { MazeCell } from "@brindova/rules/labyrinth/sight";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, ask, emptyWorld, join, pass, restarted, stand } from "../../testing/worlds";
import { movePlayer } from "../../world/movement";
import type { LivePlayer } from "../../world/players";
import { gameFor, snapshotFor } from "../../world/view";
import type { World } from "../../world/World";
import { joinCrew } from "../crew/crews";
import { raise } from "../headStart";
import { memberOf } from "./runs";

const [CAVE] = SEA_CAVE_ENTRANCES;
/** One comes out before the rock. */
const MOUTH = { x: CAVE.x, y: CAVE.y + 44 };

beforeEach(() => vi.useFakeTimers({ now: 1_800_000_000_000 }));
afterEach(() => vi.useRealTimers());

/**
 * Puts the player 100 to the side of the mouth first, since entering is refused from farther off.
 * The status check comes before memberOf, so a refused entry fails here and not later on a missing
 * member.
 */
function enter(world: World, player: LivePlayer) {
  player.record.position = { x: CAVE.x + 100, y: CAVE.y };
  expect(act(world, player, "MAZE_ENTER", { entrance_id: CAVE.id }).status).toBe("ok");
  return memberOf(player)!;
}

/**
 * Empties the critters of the whole run, so none can bite or get in the way, and sets the player
 * on the target's cell instead of walking there. Only the message comes back: a refusal does not
 * fail by itself, so callers check the text or what follows from it.
 */
function useAt(world: World, player: LivePlayer, target_id: string, { gx, gy }: MazeCell) {
  memberOf(player)?.run.critters.splice(0);
  player.record.position = mazeCellCentre(gx, gy);
  return act(world, player, "MAZE_INTERACT", { target_id }).message;
}

const sealId = ({ sealId }: { sealId: string }) => `maze-seal:${sealId}`;

/**
 * The invite's id is made by the server, so it is read from what jonas sees before he can accept.
 */
function crewOfTwo() {
  const world = emptyWorld();
  const [mara, jonas] = ["mara", "jonas"].map((name) => join(world, name));
  act(world, mara, "DOCK_INVITE", { account_id: jonas.account.id });
  act(world, jonas, "DOCK_ACCEPT", { invite_id: gameFor(world, jonas).invites[0].id });
  return { world, mara, jonas };
}

test("a crew goes in together: one pulls the seals, the other is bitten, and both are paid outside", () => {
  const { world, mara, jonas } = crewOfTwo();
  const { run } = enter(world, mara);
  const bitten = enter(world, jonas);
  expect(bitten.run).toBe(run);
  expect(jonas.record.position, "not inside the other").not.toEqual(mara.record.position);
  const seen = snapshotFor(world, jonas);
  // The round trip through JSON drops undefined fields, so the check sees the snapshot as a client
  // would receive it.
  expect(isSnapshot(JSON.parse(JSON.stringify(seen)))).toBe(true);
  expect(seen.entities.map(({ username }) => username)).toEqual(["jonas", "mara"]);
  expect(seen.game.tunnelMaze).toMatchObject({ partyCount: 2, vault: { gx: 0, gy: 0 } });

  const { seals, vault, spawn, entrance } = run.layout;
  useAt(world, mara, sealId(seals[0]), seals[0]);
  // mara pulled the seal, yet the count is read from jonas's view: progress belongs to the run and
  // not to the one who pulls.
  expect(gameFor(world, jonas).tunnelMaze).toMatchObject({ notice: expect.stringContaining("(1/3)") });

  const [maraHp, hp] = [mara, jonas].map(({ record }) => record.charStats.hp);
  // useAt has just emptied the critters, so this mite is the only one. It starts at the spawn,
  // where jonas came in, while mara stands on the cell of the first seal; that is why only jonas
  // loses health.
  run.critters.push(createMazeCritter({ id: "mite", species: "CAVE_MITE", ...spawn, spawnWave: "initial" }));
  pass(world, 3000);
  expect(jonas.record.charStats.hp).toBeLessThan(hp);
  expect(gameFor(world, jonas).tunnelMaze?.notice).toContain("Cave Mite nibbled you");
  expect(mara.record.charStats.hp).toBe(maraHp);

  // The first seal is pulled already. Each useAt also removes the mite, so it bites nobody during
  // the rest of the round.
  for (const seal of seals.slice(1)) useAt(world, mara, sealId(seal), seal);
  useAt(world, mara, "maze-vault", vault);
  for (const player of [mara, jonas]) {
    const quest_id = "driftline-labyrinth";
    // The vault is open, but the reward can be claimed only after leaving through the exit.
    expect(act(world, player, "QUEST_CLAIM_REWARD", { quest_id }).status, "not yet").toBe("error");
    expect(useAt(world, player, "maze-exit", entrance)).toContain("Escaped with the Strongbox!");
    // mara comes out first and stands right at the mouth, so jonas is set 28 further along x, at
    // MOUTH.x + 28 and the same y.
    const beside = player === mara ? 0 : 28;
    expect(gameFor(world, player)).toMatchObject({
      you: { worldLocation: { x: MOUTH.x + beside, y: MOUTH.y } },
      quests: { claimableRewardQuestIds: [quest_id] },
    });
    // Read just before the claim, so the difference covers both claims: 45 from the first and
    // nothing from the refused second.
    const { coins } = player.record.charStats;
    expect(act(world, player, "QUEST_CLAIM_REWARD", { quest_id }).message).toContain("+45 Crowns");
    expect(act(world, player, "QUEST_CLAIM_REWARD", { quest_id }).status, "a second time").toBe("error");
    expect(player.record.charStats.coins - coins).toBe(45);
    expect(player.record.knowledge.milestoneScrollIds).toContain("DEEP_COAST_FIRST_COMPLETE");
    expect(gameFor(world, player).tunnelMaze).toBeUndefined();
  }
});

test("what is found with a full pack waits to be collected", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  const { decoy } = enter(world, mara).run.layout;
  const { bag } = mara.record;
  // Keeps the number of slots and puts one SPYGLASS into each, so no slot is left empty for the
  // ration from the decoy.
  mara.record.bag = { ...bag, slots: bag.slots.map(() => ({ itemId: "SPYGLASS", qty: 1 })) };
  expect(useAt(world, mara, "maze-decoy", decoy)).toContain("under Pending Material Claims");
  expect(mara.record.pendingClaims).toMatchObject([{ items: [{ itemId: "SEASALT_RATION", qty: 1 }] }]);
  act(world, mara, "MAZE_LEAVE", {});
  // Owing the reward directly spares a full round of seals, vault and exit. The pack is still
  // full, so the scroll has to wait as the ration does.
  mara.record.caves = { ...mara.record.caves, owed: ["TIER_1"] };
  act(world, mara, "QUEST_CLAIM_REWARD", { quest_id: "driftline-labyrinth" });
  const waiting = mara.record.pendingClaims.flatMap(({ items }) => items.map(({ itemId }) => itemId));
  expect(waiting).toContain("SCROLL_CHART_DEEP_COAST");

  raise(world, mara, "CABIN");
  mara.record.caves = { ...mara.record.caves, owed: ["TIER_1"] };
  const { message } = act(world, mara, "QUEST_CLAIM_REWARD", { quest_id: "driftline-labyrinth" });
  // Empty slots count as 0. The sum is taken over the whole cabinet, so it equals the number in
  // the message only as long as nothing lay there before the claim.
  const shelved = mara.record.houseStorage.slots.reduce((sum, slot) => sum + (slot?.qty ?? 0), 0);
  expect(message).toContain(`supplies. Stored ${shelved} items in your House Cabinet.`);
});

test("whoever opens something beside the stairs does not climb out instead", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  const { run } = enter(world, mara);
  const { entrance } = run.layout;
  // Moves the seam to the cell next to the entrance, so that a player on the entrance cell has
  // both the seam and the way out within reach. One remaining member shows that mara did not
  // leave.
  run.layout.returnSeam = { gx: entrance.gx, gy: entrance.gy + 1 };
  useAt(world, mara, "maze-seam", entrance);
  expect([run.seamOpened, run.members.size]).toEqual([true, 1]);
});

test("whoever loses the connection in a labyrinth stands at its mouth, and the others go on", () => {
  const { world, mara, jonas } = crewOfTwo();
  const { run } = enter(world, mara);
  enter(world, jonas);
  expect(gameFor(world, mara).tunnelMaze?.notice).toBe("jonas has come to meet you.");
  stand(world, jonas, 200);
  const { surfaceEpoch } = jonas.record;
  world.leave(jonas.account.id);
  // The run drops a lost member as the world moves on, so some time must pass before members and
  // notices are read.
  pass(world, 200);
  expect([...run.members.keys()]).toEqual([mara.account.id]);
  expect(gameFor(world, mara).tunnelMaze?.notice).toBe("jonas has gone.");
  const back = world.enter(jonas.account);
  expect(snapshotFor(world, back).entities[0]).toMatchObject(MOUTH);
  expect(gameFor(world, back).notice).toContain(`outside ${CAVE.name} again`);
  // Coming back at the mouth is a new arrival on the surface, so the epoch must be higher than the
  // one noted before the line was lost.
  expect(back.record.surfaceEpoch).toBeGreaterThan(surfaceEpoch);
});

test("whoever is cut off on the way out comes back for their share, once, and who comes later waits outside", () => {
  const { world, mara, jonas } = crewOfTwo();
  const { run } = enter(world, mara);
  const { cellMask } = enter(world, jonas);
  const { seals, vault, entrance } = run.layout;
  for (const seal of seals) useAt(world, mara, sealId(seal), seal);
  useAt(world, mara, "maze-vault", vault);
  world.leave(jonas.account.id);
  pass(world, 200);
  expect(useAt(world, mara, "maze-exit", entrance)).toContain("Escaped with the Strongbox!");
  pass(world, 200);

  const back = world.enter(jonas.account);
  expect(back.notice?.text).toContain("The same labyrinth waits for you.");
  // A look into a second cave and out again must not cost jonas the place that is kept for him in
  // the first.
  const [, elsewhere] = SEA_CAVE_ENTRANCES;
  back.record.position = { x: elsewhere.x + 100, y: elsewhere.y };
  expect(act(world, back, "MAZE_ENTER", { entrance_id: elsewhere.id }).status, "a look there").toBe("ok");
  act(world, back, "MAZE_LEAVE", {});
  const again = enter(world, back);
  // Not only the run but the very same cellMask object is given back, so what jonas had charted is
  // kept as well.
  expect([again.run === run, again.cellMask === cellMask]).toEqual([true, true]);
  const goIn = () => {
    mara.record.position = { x: CAVE.x + 100, y: CAVE.y };
    return act(world, mara, "MAZE_ENTER", { entrance_id: CAVE.id }).message;
  };
  // mara has brought her strongbox out, so the old run is closed to her though jonas is still in
  // it. Her entry puts her into another run, and the message tells her to wait for him.
  expect(goIn()).toContain(`jonas is on the way out of the labyrinth of ${CAVE.name}. Wait before it.`);
  expect(memberOf(mara)?.run, "paid already").not.toBe(run);
  expect(useAt(world, back, "maze-exit", entrance)).toContain("Escaped with the Strongbox!");
  // Once jonas has left by the exit, nothing holds him to the old run, and he joins the one mara
  // is in by now.
  expect(enter(world, back).run, "both in the next one").toBe(memberOf(mara)?.run);
});

test("whoever lost the line in a labyrinth meets their Group first, and finds their own again after", () => {
  const { world, mara, jonas } = crewOfTwo();
  // The new player object has to replace the old one in the caller, hence the assignments to back
  // below.
  const cutOff = (player: LivePlayer) => {
    world.leave(player.account.id);
    pass(world, 200);
    return world.enter(player.account);
  };
  const { run: own } = enter(world, jonas);
  let back = cutOff(jonas);
  const { run } = enter(world, mara);
  // jonas has a run of his own waiting, but with no strongbox taken there the Group's run goes
  // first. Only after both have left that one does he find his own again.
  const { cellMask } = enter(world, back);
  expect(memberOf(back)?.run, "with the Group").toBe(run);
  back = cutOff(back);
  expect(enter(world, back), "and again, with their chart").toMatchObject({ run, cellMask });
  for (const player of [mara, back]) act(world, player, "MAZE_LEAVE", {});
  pass(world, 200);
  expect(enter(world, back).run).toBe(own);

  for (const seal of own.layout.seals) useAt(world, back, sealId(seal), seal);
  useAt(world, back, "maze-vault", own.layout.vault);
  back = cutOff(back);
  const { run: next } = enter(world, mara);
  // With the vault of his own run open, the order turns round: visiting mara is refused, and
  // entering leads to his own run although she is in another. After he has brought the strongbox
  // out, the Group's run goes first again.
  const visit = ask(world, back, "POST /v1/world/visit", { account_id: mara.account.id });
  expect(visit).toMatchObject({ message: expect.stringContaining("Bring out your own strongbox first") });
  back.record.position = { x: CAVE.x + 100, y: CAVE.y };
  const { message } = act(world, back, "MAZE_ENTER", { entrance_id: CAVE.id });
  expect([memberOf(back)?.run === own, message]).toEqual([true, `Entered ${CAVE.name}.`]);
  expect(useAt(world, back, "maze-exit", own.layout.entrance)).toContain("Escaped with the Strongbox!");
  expect(enter(world, back).run).toBe(next);
});

test("of all the labyrinths of a Group in which somebody lost the line, only the last few wait", () => {
  const { world, mara, jonas } = crewOfTwo();
  let back = jonas;
  const runs = Array.from({ length: 6 }, () => {
    const { run } = enter(world, mara);
    expect(enter(world, back).run).toBe(run);
    // jonas loses the line while mara leaves by command, so each of the six runs waits for him
    // alone. At the next turn mara opens a new one, and he follows her there rather than into a
    // run that waits.
    world.leave(back.account.id);
    act(world, mara, "MAZE_LEAVE", {});
    pass(world, 200);
    back = world.enter(back.account);
    return run;
  });
  const found = runs.map(() => {
    const { run } = enter(world, back);
    act(world, back, "MAZE_LEAVE", {});
    return runs.indexOf(run);
  });
  // The latest run is found first, and leaving it by command gives it up, so the next entry finds
  // the one before. Four wait, 5 down to 2; runs 0 and 1 are gone, so the last two entries make
  // new labyrinths, for which indexOf gives -1.
  expect(found).toEqual([5, 4, 3, 2, -1, -1]);
});

test("a strongbox that was taken waits, however often the line is lost in other caves after it", () => {
  const world = emptyWorld();
  let mara = join(world, "mara");
  const { run } = enter(world, mara);
  // Stands for the round of seals and vault. A run with its strongbox taken must not count among
  // the few that wait.
  run.strongboxClaimed = true;
  // CAVE is the first entrance and mara is in it already, so that turn only cuts the line. Up to
  // five other caves follow, which is more than the four runs kept in the test above.
  for (const cave of SEA_CAVE_ENTRANCES.slice(0, 6)) {
    if (cave !== CAVE) {
      mara.record.position = { x: cave.x + 100, y: cave.y };
      expect(act(world, mara, "MAZE_ENTER", { entrance_id: cave.id }).status).toBe("ok");
    }
    world.leave(mara.account.id);
    pass(world, 200);
    mara = world.enter(mara.account);
  }
  expect(enter(world, mara).run).toBe(run);
});

test("who leaves a labyrinth comes back only to the others in it, and else into another one", () => {
  const { world, mara, jonas } = crewOfTwo();
  const { run } = enter(world, mara);
  enter(world, jonas);
  expect(act(world, mara, "MAZE_LEAVE", {}).message).toBe(`Climbed out of ${CAVE.name}.`);
  // jonas is still inside, so the run lives on and mara comes back to it. After both have left by
  // command nobody holds it, and the next entry makes a new one.
  expect(enter(world, mara).run).toBe(run);
  for (const player of [mara, jonas]) act(world, player, "MAZE_LEAVE", {});
  pass(world, 200);
  expect(enter(world, mara).run).not.toBe(run);
});

test("after a new start of the server nobody is left in a labyrinth that is gone", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  enter(world, mara);
  stand(world, mara, 200);
  const next = restarted(world);
  const back = next.enter(mara.account);
  // The new world has no runs, so the player has to be put outside at the mouth, and no notice may
  // promise a labyrinth that waits.
  expect(snapshotFor(next, back).entities[0]).toMatchObject(MOUTH);
  expect(gameFor(next, back).tunnelMaze).toBeUndefined();
  expect(back.notice?.text).not.toContain("waits for you");
  expect(enter(next, back).run.members.size).toBe(1);
});

test("whoever goes into another cave than their Group reads at once where it is", () => {
  const { world, mara, jonas } = crewOfTwo();
  const other = SEA_CAVE_ENTRANCES[1];
  const goIn = (player: LivePlayer, { id, x, y }: typeof other) => {
    player.record.position = { x: x + 100, y };
    return act(world, player, "MAZE_ENTER", { entrance_id: id }).message;
  };
  expect(goIn(mara, CAVE)).toContain("Seal Valves");
  expect(goIn(jonas, other)).toContain(`mara is in the labyrinth of ${CAVE.name}. Go in there too`);
  act(world, jonas, "MAZE_LEAVE", {});
  ask(world, jonas, "POST /v1/world/visit", { account_id: mara.account.id });
  // No position is set here, unlike in goIn: jonas left at the other cave, so the visit to mara
  // has to bring him within reach of this one.
  expect(act(world, jonas, "MAZE_ENTER", { entrance_id: CAVE.id }).message).toContain("Seal Valves");
  expect(memberOf(jonas)?.run).toBe(memberOf(mara)?.run);
});

test("whoever follows somebody of no Group of theirs into a cave reads why they do not meet", () => {
  const world = emptyWorld();
  const [mara, jonas] = ["mara", "jonas"].map((name) => join(world, name));
  enter(world, mara);
  jonas.record.position = { x: CAVE.x + 100, y: CAVE.y };
  const goIn = () => act(world, jonas, "MAZE_ENTER", { entrance_id: CAVE.id }).data;
  // The reply carries mara's account id beside the text, so that she can be invited from it.
  expect(goIn()).toMatchObject({
    message: expect.stringContaining(`mara (@mara) is in the labyrinth of ${CAVE.name}. Join one Group`),
    invite_id: mara.account.id,
  });
  act(world, jonas, "MAZE_LEAVE", {});
  // For somebody invisible the message must not tell where they are, so jonas reads only the usual
  // words on entering.
  ask(world, mara, "POST /v1/social/preferences", { presence: "invisible" });
  expect(goIn()?.message).toContain("Seal Valves");
});

test("strangers get labyrinths of their own, and nothing outside is within reach from there", () => {
  const world = emptyWorld();
  const [mara, jonas] = ["mara", "jonas"].map((name) => join(world, name));
  // A player who has just joined is not at the cave, so this entry is refused before enter moves
  // her there.
  expect(act(world, mara, "MAZE_ENTER", { entrance_id: CAVE.id }).message).toContain("Walk beside");
  expect(enter(world, mara).run).not.toBe(enter(world, jonas).run);
  expect(snapshotFor(world, mara).entities).toHaveLength(1);
  expect(act(world, mara, "DROP_ITEM", { from: { area: "bag", index: 0 }, qty: 1 }).status).toBe("error");
  expect(act(world, mara, "MAZE_ENTER", { entrance_id: CAVE.id }).status).toBe("error");
  const { targets } = gameFor(world, mara);
  // Goes before the check with every, which would also pass on an empty list.
  expect(targets.map(({ id }) => id)).toContain("maze-exit");
  expect(targets.every(({ id }) => id.startsWith("maze-"))).toBe(true);
});

test("the creature of the den bites who stays, and can be driven off", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  player.record.position = { x: NIBBLER_HOLLOW.center.x + 10, y: NIBBLER_HOLLOW.center.y };
  const { hp } = player.record.charStats;
  pass(world, 3000);
  expect(player.record.charStats.hp).toBeLessThan(hp);
  // The creature moves, so its place and the visit's id are read anew for each blow. The 500 ms
  // let time pass between the two blows: the first gives no message, and the second drives it off.
  const swat = () => {
    const { creature, visitId } = gameFor(world, player).coastalEncounter!;
    player.record.position = { x: creature!.x, y: creature!.y };
    pass(world, 500);
    return act(world, player, "COASTAL_SWAT", { critter_id: creature!.id, visit_id: visitId! });
  };
  expect([swat().message, swat().message]).toEqual([undefined, "Tunnel Nibbler driven off. +12 XP"]);
  expect(gameFor(world, player).coastalEncounter?.creature).toBeNull();
});

/**
 * Replaces all critters by one mite at the spawn, where the player stands after entering, and
 * notes the health from before any bite.
 */
function besideMite() {
  const world = emptyWorld();
  const player = join(world, "mara");
  const { run } = enter(world, player);
  const { spawn } = run.layout;
  run.critters = [createMazeCritter({ id: "mite", species: "CAVE_MITE", ...spawn, spawnWave: "initial" })];
  return { world, player, hp: player.record.charStats.hp };
}

test("a bite takes the advice of a labyrinth from nobody who has just come in", () => {
  const { world, player, hp } = besideMite();
  // After 3000 ms health is lost but the notice of the bite is still held back; after 7000 ms in
  // all it is shown.
  pass(world, 3000);
  expect(player.record.charStats.hp).toBeLessThan(hp);
  expect(gameFor(world, player).tunnelMaze?.notice).toBeUndefined();
  pass(world, 4000);
  expect(gameFor(world, player).tunnelMaze?.notice).toContain("nibbled you");
});

test("a Group whose line was cut finds its labyrinth as it was, also when it is no Group any more", () => {
  const { world, mara, jonas } = crewOfTwo();
  const { run } = enter(world, mara);
  enter(world, jonas);
  useAt(world, mara, sealId(run.layout.seals[0]), run.layout.seals[0]);
  // Leaving the Group does not touch the members of a run. Both then lose the line for a full
  // minute, and each must still find the same run, with its one pulled seal.
  act(world, jonas, "FLOTILLA_LEAVE", {});
  expect([...run.members.keys()], "nobody is sent out").toEqual(
    [mara, jonas].map(({ account }) => account.id),
  );
  for (const { account } of [mara, jonas]) world.leave(account.id);
  pass(world, 60_000);
  for (const { account } of [mara, jonas]) expect(enter(world, world.enter(account)).run).toBe(run);
  expect(run.pulledSeals.size).toBe(1);
});

test("whoever is knocked out has no share, and begins anew", () => {
  const { world, mara, jonas } = crewOfTwo();
  const { run } = enter(world, mara);
  enter(world, jonas);
  const { seals, vault, spawn, entrance } = run.layout;
  for (const seal of seals) useAt(world, mara, sealId(seal), seal);
  useAt(world, mara, "maze-vault", vault);
  // With 1 health left the first bite knocks jonas out. The vault was opened while he was inside,
  // yet he is owed nothing and gets a new run, while mara can still bring the strongbox out of the
  // old one.
  jonas.record.charStats = { ...jonas.record.charStats, hp: 1 };
  run.critters.push(createMazeCritter({ id: "mite", species: "CAVE_MITE", ...spawn, spawnWave: "initial" }));
  pass(world, 3000);
  expect(jonas.notice?.text).toContain("Overwhelmed by Cave Mite!");
  expect(gameFor(world, jonas).quests?.claimableRewardQuestIds).toEqual([]);
  expect(enter(world, jonas).run).not.toBe(run);
  expect(useAt(world, mara, "maze-exit", entrance)).toContain("Escaped with the Strongbox!");
});

test("sixteen of one Group share a labyrinth", () => {
  const world = emptyWorld();
  const players = Array.from({ length: 16 }, (_, index) => join(world, `player${index}`));
  for (const player of players.slice(1)) joinCrew(world, player, players[0]);
  // A Set keeps one entry for each distinct run object, so a size of 1 means that all sixteen are
  // in the same one.
  expect(new Set(players.map((player) => enter(world, player).run)).size).toBe(1);
  const seen = snapshotFor(world, players[15]);
  expect(isSnapshot(JSON.parse(JSON.stringify(seen)))).toBe(true);
  expect(seen.game.tunnelMaze?.partyCount).toBe(16);
});

test("nobody is faster than a jog in there, and nobody pays for more", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  enter(world, mara).run.critters.splice(0);
  const { stamina } = mara.record.charStats;
  const room = { room_id: mara.room, room_epoch: world.epoch };
  for (let seq = 1; seq <= 40; seq++) {
    // Goes 70 one way for seq 1 to 3, back for 4 to 7, forward again for 8 to 11 and so on, so the
    // player swings to and fro near the start. Forty sprint inputs must leave stamina exactly as
    // it was.
    const along = seq % 8 < 4 ? 70 : -70;
    movePlayer(world, mara, { v: 1, type: "input", ...room, seq, dx: along, dy: along, gait: "sprint" });
  }
  expect(mara.record.charStats.stamina).toBe(stamina);
});
