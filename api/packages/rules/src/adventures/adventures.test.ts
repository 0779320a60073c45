/*
 * Exercises adventures from their graph up to the published package. Small graphs written as text
 * test ordering, progress and the judgement of branches. Whole drafts are made by copying the
 * first reference adventure and changing one thing, so that an expected error can be put down to
 * that change. The review tests then combine a draft with a proof of play and look at what is
 * missing or at the digest of the package built. Two tables at the end cover party sizes and the
 * search for code in text.
 */
import { describe, expect, test } from "vitest";
import { containsForbiddenCode, rosterSizesForCapacity } from "./checks";
import type { AdventureDraft } from "./draft";
import {
  type AdventureLink,
  type AdventureNode,
  type AdventureNodeType,
  advanceAdventure,
  analyseAdventureBranches,
  enumerateAdventureBranches,
  orderAdventureGraph,
} from "./graph";
import { REFERENCE_ADVENTURES } from "./reference";
import { adventureManifestDigest, adventureReviewGate, buildAdventurePackage } from "./review";
import { validateAdventure } from "./validate";

/**
 * The first reference adventure is the baseline for the draft and review tests. Its ids, such as
 * "n-choice" and "st-mirror-1", and its positions in arrays are relied on below, so reordering its
 * nodes or links breaks cases here.
 */
const [{ draft: SUNSPIRE, proof: PROOF }] = REFERENCE_ADVENTURES;
const TYPES: Record<string, AdventureNodeType> = {
  S: "Start",
  C: "Choice",
  A: "All",
  F: "Finish",
  O: "Objective",
};

/** Nodes are named by their type's first letter; "S>C C>O1" links them. */
function graphOf(text: string) {
  // The whole word serves as the link's id: "C>O1" becomes a link with that id, from C to O1.
  const links: AdventureLink[] = text.split(" ").map((linkId) => {
    const [fromNodeId, toNodeId] = linkId.split(">");
    return { linkId, fromNodeId, toNodeId };
  });
  // A node linked several times is made once, in order of first mention: "S>F S>O1" gives S, F,
  // O1. The order given to the graph is thus not the one expected back.
  const ids = [...new Set(links.flatMap(({ fromNodeId, toNodeId }) => [fromNodeId, toNodeId]))];
  // Only the first letter sets the type, so C and C1 are both choices. Each node gets a station
  // named after it, which is why progress below is told as "at-O1".
  const nodes: AdventureNode[] = ids.map((nodeId) => ({
    nodeId,
    type: TYPES[nodeId[0]],
    label: "",
    stage: 1,
    stationId: `at-${nodeId}`,
    boardX: 0,
    boardY: 0,
  }));
  return { nodes, links, graph: orderAdventureGraph(nodes, links) };
}

describe("the graph", () => {
  // F is mentioned second in the first graph and still comes last. In the second, O1 and O2 wait
  // for each other, so neither gets a place.
  test("orders its nodes, the end last, and leaves a cycle out", () => {
    const ids = (text: string) => graphOf(text).graph.order.map(({ nodeId }) => nodeId);
    expect(ids("S>F S>O1 O1>O2")).toEqual(["S", "O1", "O2", "F"]);
    expect(ids("S>F O1>O2 O2>O1")).toEqual(["S", "F"]);
  });

  test("a meeting point waits for an open choice, but not for a route that was not taken", () => {
    const { graph } = graphOf("S>C S>O1 C>O2 C>O3 O1>A O2>A A>F");
    // `done` holds station ids, while `decisions` maps a choice to the node picked after it.
    // `most` caps how many nodes may become active in one call.
    const after = (decisions: Record<string, string>, done: string[], most = 32) =>
      advanceAdventure(graph, [], new Set(done), decisions, most);
    // O1 is finished, yet A stays shut: C is undecided, and O2 may still turn out to be needed.
    expect(after({}, ["at-O1"]).active).toEqual(["S", "C", "O1"]);
    // Picking O3 cancels O2, so A has only O1 left to wait for and opens, and F after it. The six
    // activations are the six active nodes.
    expect(after({ C: "O3" }, ["at-O1"])).toEqual({
      active: ["S", "C", "O1", "O3", "A", "F"],
      cancelled: ["O2"],
      pending: [],
      activations: 6,
    });
    // With room for two, S and C use it up. O1 is reported as pending instead of being dropped.
    expect(after({}, [], 2)).toMatchObject({ active: ["S", "C"], pending: ["O1"], activations: 2 });
  });

  test("a choice may bear the name of a built-in property", () => {
    const { nodes, links } = graphOf("S>C C>O1 C>O2 O1>F O2>F");
    // The quotes in the pattern limit the change to values that are exactly "C": node ids and link
    // ends are renamed, while the type "Choice" and link ids such as "S>C" stay. A decision stored
    // under this name in an ordinary object would set its prototype and be lost.
    const renamed = JSON.parse(JSON.stringify({ nodes, links }).replaceAll('"C"', '"__proto__"'));
    const graph = orderAdventureGraph(renamed.nodes, renamed.links);
    const keys = [...enumerateAdventureBranches(graph, "F", () => true)].map(({ branchKey }) => branchKey);
    expect(keys).toEqual(["__proto__=O1", "__proto__=O2"]);
  });

  // The columns are the graph, the nodes out of reach, the branch that misses the end and the
  // branch that can't be played alone. "main" is the key where no choice exists. In the last row
  // O3 has two ways in, of which one choice opens just one, and that one must be enough.
  test.each([
    ["every route arrives", "S>C C>O1 C>O2 O1>F O2>F", [], undefined, undefined],
    ["one route misses the end", "S>C C>O1 C>O2 O1>F", [], "C=O2", undefined],
    ["nothing leads to the end", "S>O1 O2>F", ["O2", "F"], "main", undefined],
    ["a route needs company", "S>C C>O1 C>O9 O1>F O9>F", [], undefined, "C=O9"],
    ["two choices later both must hold", "S>C C>C1 C>O1 C1>O2 C1>O3 O1>F O2>F", [], "C=C1&C1=O3", undefined],
    ["excluded routes never meet", "S>C C>O1 C>O2 O1>O3 O2>O3 O3>F", [], undefined, undefined],
  ])("judges all choices at once: %s", (_, text, unreachable, deadEnd, missingSolo) => {
    // O9 stands for the only node that needs company; the other nodes pass as doable alone.
    const analysis = analyseAdventureBranches(graphOf(text).graph, "F", ({ nodeId }) => nodeId !== "O9");
    expect(analysis).toEqual({
      unreachable,
      ...(deadEnd && { deadEnd }),
      ...(missingSolo && { missingSolo }),
    });
  });

  test("the judgement agrees with playing every branch", () => {
    // Two independent choices of two ways each make four branches. With O1 and O4 picked, O3 is
    // cancelled, so A opens on O1 alone and the end is still reached.
    const { graph } = graphOf("S>C S>C1 C>O1 C>O2 C1>O3 C1>O4 O1>A O3>A A>F O2>F O4>O5");
    const branches = [...enumerateAdventureBranches(graph, "F", ({ nodeId }) => nodeId !== "O5")];
    expect(branches.map(({ branchKey, reachesFinish }) => [branchKey, reachesFinish])).toEqual([
      ["C=O1&C1=O3", true],
      ["C=O1&C1=O4", true],
      ["C=O2&C1=O3", true],
      ["C=O2&C1=O4", true],
    ]);
    // O5 hangs on O4 alone, so the key names C1 and leaves C out, whereas playing the branches
    // lists both choices each time.
    expect(analyseAdventureBranches(graph, "F", ({ nodeId }) => nodeId !== "O5")).toEqual({
      unreachable: [],
      missingSolo: "C1=O4",
    });
  });
});

/** The reference adventure with one thing changed. */
function changed(change: (draft: AdventureDraft) => void): AdventureDraft {
  // A deep copy, because the reference is shared: a label changed in place would carry over into
  // later tests.
  const draft = structuredClone(SUNSPIRE) as AdventureDraft;
  change(draft);
  return draft;
}

/** Six or seven choices in a row, each with two ways to the next. */
function chainOf(choices: number): AdventureDraft {
  const steps = Array.from({ length: choices }, (_, index) => `C${index}`);
  // Each choice leads on directly or by way of its own A node. Two choices give "S>C0 C0>A0 C0>C1
  // A0>C1 C1>A1 C1>F A1>F", and each further one doubles the branches.
  const links = steps.flatMap((id, index) => {
    const next = steps[index + 1] ?? "F";
    return [`${id}>A${index}`, `${id}>${next}`, `A${index}>${next}`];
  });
  const { nodes, links: made } = graphOf(["S>C0", ...links].join(" "));
  // Only nodes and links are replaced. Map, props and stations stay those of the reference and
  // don't fit the new nodes, so look at the branches of the result, not at its errors.
  return changed((draft) => Object.assign(draft, { nodes, links: made }));
}

describe("a draft", () => {
  test("without a fault names its branches and what a review must cover", () => {
    // The branches are taken out so that the rest can be compared in full, where a stray warning
    // would fail the test.
    const { selectableBranches, ...rest } = validateAdventure(SUNSPIRE);
    expect(rest).toEqual({
      valid: true,
      errors: [],
      warnings: [],
      branchExamplesTruncated: false,
      maxStageUsed: 3,
      previewStationIds: ["st-mirror-1", "st-gust-2"],
      requiredRosterSizes: [1, 2, 4, 8, 16],
    });
    expect(selectableBranches).toMatchObject([
      { branchKey: "n-choice=n-obj-mirror", stationIds: ["st-mirror-1", "st-bell-3", "st-lantern-4"] },
      { branchKey: "n-choice=n-obj-gust", stationIds: ["st-gust-2", "st-bell-3", "st-lantern-4"] },
    ]);
    expect(selectableBranches.every((branch) => branch.reachesFinish && branch.completableSolo)).toBe(true);
  });

  const wall = { propId: "wall", label: "", assetKind: "approved_env", assetOwnerId: "" } as const;
  // Sixteen tiles of column 13, enough to cut the exit off. In the case of the prop over the edge
  // it stands there as well, yet only the bounds error is expected: that proves that paths aren't
  // walked once a prop lies outside.
  const barrier = { ...wall, x: 13, y: 0, width: 1, height: 16, blocksMovement: true };

  // biome-ignore format: a case a line
  test.each<[string, (draft: AdventureDraft) => void, string[]]>([
    ["a huge map, and looks no further", (d) => { d.mapWidth = 65; d.nodes = []; }, ["MAP_SIZE_LIMIT"]],
    ["content of half a byte", (d) => { d.processedContentBytes = 0.5; }, ["CONTENT_SIZE_LIMIT"]],
    ["half a player", (d) => { d.declaredCapacity = 2.5; }, ["CAPACITY_LIMIT"]],
    ["code in several labels, once", (d) => { d.props[0].label = d.links[1].branchLabel = "JavaScript:x"; }, ["FORBIDDEN_EXTERNAL_OR_SCRIPT"]],
    ["code in a node", (d) => { d.nodes[0].label = "eval (1)"; }, ["FORBIDDEN_CODE n-start"]],
    ["a reward in Crowns", (d) => { d.rewards.crownsGranted = 1; }, ["FORBIDDEN_ECONOMY_REWARD"]],
    ["two walls in one place", (d) => { d.props.push({ ...d.props[0], propId: "twin" }); }, ["OVERLAPPING_FOOTPRINT twin"]],
    ["another creator's prop", (d) => { d.props[2].assetOwnerId = "x"; }, ["UNLICENSED_ASSET prop-lantern-bench"]],
    ["a mechanism to come", (d) => { d.stations[0].moduleId = "TIDE_FLOW"; }, ["UNQUALIFIED_MODULE st-mirror-1"]],
    ["a wrong footprint", (d) => { d.stations[1].width = 1; }, ["INVALID_STATION_FOOTPRINT st-gust-2"]],
    ["a station only for two", (d) => { d.stations[0].soloSubstituteEnabled = false; }, ["MISSING_SOLO_SUBSTITUTE st-mirror-1", "BRANCH_NOT_SOLO_COMPLETABLE"]],
    ["a prop over the edge, and walks no map", (d) => { d.props.push(barrier, { ...barrier, propId: "far", x: 24 }); }, ["PROP_OUT_OF_BOUNDS far"]],
    ["a way back in time", (d) => { d.nodes[6].stage = 1; }, ["BACKWARD_STAGE_LINK l-7"]],
    ["a link into nothing, and judges no branch", (d) => { d.links[6].toNodeId = "x"; }, ["DANGLING_LINK l-7", "OBJECTIVE_OUTPUT_COUNT n-obj-lantern"]],
    ["a wall that opens at the second stage", (d) => { d.props.push({ ...barrier, clearsAtStage: 2 }); }, ["EXIT_UNREACHABLE"]],
    ["a station on the arrival tile, once", (d) => { Object.assign(d.stations[0], d.spawnTile); }, ["SPAWN_BLOCKED"]],
    ["a station behind walls", (d) => { d.props.push({ ...barrier, x: 18, y: 7, height: 3, width: 3 }); }, ["STATION_UNREACHABLE st-lantern-4"]],
  ])("is refused for %s", (_, change, expected) => {
    const { errors } = validateAdventure(changed(change));
    // Errors are compared as a whole and in order, as "CODE entity" or as the bare code where no
    // entity is named. A second error caused by the same change therefore has to be listed in its
    // row.
    expect(errors.map(({ code, entityId }) => (entityId ? `${code} ${entityId}` : code))).toEqual(expected);
  });

  test("names at most 64 of its branches", () => {
    // Six choices make 2^6 = 64 branches, which just fit; seven make 128, of which 64 are named.
    // Exactly 64 must not count as truncated.
    const named = [6, 7].map((choices) => validateAdventure(chainOf(choices)));
    expect(named.map(({ selectableBranches }) => selectableBranches.length)).toEqual([64, 64]);
    expect(named.map(({ branchExamplesTruncated }) => branchExamplesTruncated)).toEqual([false, true]);
  });
});

describe("a review", () => {
  test("misses what was not played", () => {
    // Five parts of a complete proof are spoiled, and each must yield its own message. The sizes
    // are given in reverse to show that order doesn't matter: only 16 is missed. NaN and a blank
    // name count as not given.
    const { missing } = adventureReviewGate(SUNSPIRE, {
      ...PROOF,
      soloBranchKeysCompleted: ["n-choice=n-obj-gust"],
      verifiedRosterSizes: [8, 4, 2, 1],
      reconnectChecked: false,
      measuredDurationMinutes: Number.NaN,
      reviewerId: " ",
    });
    expect(missing).toEqual([
      'Creator solo completion proof missing for branch "n-choice=n-obj-mirror".',
      "Representative roster review missing for 16-player band (declared capacity 16).",
      "Disconnect/reconnect recovery review required.",
      "Measured duration in minutes must be recorded.",
      "Reviewer ID is required.",
    ]);
  });

  test("that is complete makes a package that never changes", () => {
    const options = { packageId: "adv-pkg-sunspire-16", version: 1, now: 5 };
    const built = buildAdventurePackage(SUNSPIRE, PROOF, options);
    // Narrows the type so that `pkg` can be read below, and shows the reasons if the build is
    // refused.
    if (!built.ok) throw new Error(built.errors.join("\n"));
    expect(built.pkg).toMatchObject({
      maxGuests: 15,
      publishedAt: 5,
      seedRules: { defaultSeed: "seed-adv-pkg-sunspire-16" },
    });
    // A later time of publishing must leave the digest alone, so `now` can't be part of what is
    // digested.
    const again = buildAdventurePackage(SUNSPIRE, PROOF, { ...options, now: 6 });
    expect(again.ok && again.pkg.manifestSha256).toBe(built.pkg.manifestSha256);
    const other = buildAdventurePackage(
      changed((draft) => {
        // One added character in the content is enough for another digest.
        draft.summary += "!";
      }),
      PROOF,
      options,
    );
    expect(other.ok && other.pkg.manifestSha256).not.toBe(built.pkg.manifestSha256);
  });

  test("passes every reference adventure", () => {
    for (const { draft, proof, options } of REFERENCE_ADVENTURES) {
      expect(buildAdventurePackage(draft, proof, options)).toMatchObject({ ok: true });
    }
  });

  test("signs with the digest that published packages carry", () => {
    // A fixed value is needed here: the test above compares digests made by the same code, and
    // would still pass if the way of making them changed.
    expect(adventureManifestDigest("abc")).toBe(
      "d8addf16436cd1677e8f35c5747af4a66ed82d65518985570e872b45f2ad0618",
    );
  });
});

// Fractions are rounded down and the result is held to the limits: 3.9 counts as 3, so parties of
// 1 and 2 remain, and 40 is treated as the largest capacity allowed.
test.each([
  [3.9, [1, 2]],
  [0, [1]],
  [40, [1, 2, 4, 8, 16]],
])("a capacity of %s is reviewed with parties of %s", (capacity, sizes) => {
  expect(rosterSizesForCapacity(capacity)).toEqual(sizes);
});

// The refused spellings differ from harmless words by their edges: "evaluate(x)" has letters
// between "eval" and the bracket, "medieval(x)" has them before it, and "<scripted>" runs on after
// "script". Case and extra spaces make no difference.
test.each([
  ["HTTPS://x", true],
  ["eval (x)", true],
  ["evaluate(x)", false],
  ["medieval(x)", false],
  ["new  Function", true],
  ["<scripted>", false],
  ["import(x)", true],
  ["", false],
])("whether %s is code: %s", (text, forbidden) => {
  expect(containsForbiddenCode(text)).toBe(forbidden);
});
