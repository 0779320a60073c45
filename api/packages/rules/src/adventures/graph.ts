import { FALSE, type Predicate, RoutePredicates, TRUE } from "./predicates";

/** How an authored adventure moves on: from its Start over objectives, choices and meeting points to its Finish. */

export type AdventureNodeType = "Start" | "Objective" | "Choice" | "All" | "Finish";

export interface AdventureNode {
  nodeId: string;
  type: AdventureNodeType;
  label: string;
  stage: number;
  /** Of an objective: the station that completes it. */
  stationId?: string;
  /** Of an objective: leads nowhere and earns a badge. */
  optional?: boolean;
  /** On the graph board, in its pixels. */
  boardX: number;
  boardY: number;
  /** Each of these is refused. */
  customScript?: string;
  externalUrl?: string;
  generativeNpcPrompt?: string;
  economyWrite?: unknown;
  checkoutTrigger?: unknown;
}

export interface AdventureLink {
  linkId: string;
  fromNodeId: string;
  toNodeId: string;
  /** Names the route of a choice. */
  branchLabel?: string;
}

export interface AdventureGraph {
  /** Every node after those that lead to it. What stands on a cycle is missing. */
  order: readonly AdventureNode[];
  incoming: ReadonlyMap<string, readonly AdventureLink[]>;
  outgoing: ReadonlyMap<string, readonly AdventureLink[]>;
}

/** The node that each choice leads to, by the id of the choice. Only the record's own entries count. */
export type ChoiceDecisions = Readonly<Record<string, string>>;

export interface AdventureBranch {
  branchKey: string;
  choiceDecisions: ChoiceDecisions;
  reachesFinish: boolean;
  completableSolo: boolean;
  /** Of the objectives on this branch. */
  stationIds: readonly string[];
}

type SoloTest = (node: AdventureNode) => boolean;

export function orderAdventureGraph(
  nodes: readonly AdventureNode[],
  links: readonly AdventureLink[],
): AdventureGraph {
  const nodesById = new Map(nodes.map((node) => [node.nodeId, node]));
  const incoming = new Map<string, AdventureLink[]>(nodes.map(({ nodeId }) => [nodeId, []]));
  const outgoing = new Map<string, AdventureLink[]>(nodes.map(({ nodeId }) => [nodeId, []]));
  for (const link of links) {
    const [from, to] = [outgoing.get(link.fromNodeId), incoming.get(link.toNodeId)];
    if (!from || !to) continue;
    from.push(link);
    to.push(link);
  }

  const waitsFor = new Map([...incoming].map(([nodeId, inputs]) => [nodeId, inputs.length]));
  const queue = nodes.filter(({ nodeId }) => waitsFor.get(nodeId) === 0);
  for (const { nodeId } of queue) {
    for (const { toNodeId } of outgoing.get(nodeId)!) {
      const left = waitsFor.get(toNodeId)! - 1;
      waitsFor.set(toNodeId, left);
      if (left === 0) queue.push(nodesById.get(toNodeId)!);
    }
  }
  const isEnd = (node: AdventureNode) => node.type === "Finish" && outgoing.get(node.nodeId)!.length === 0;
  const order = [...queue.filter((node) => !isEnd(node)), ...queue.filter(isEnd)];
  return { order, incoming, outgoing };
}

export interface AdventureProgress {
  active: string[];
  /** Nodes that no chosen route leads to any more. */
  cancelled: string[];
  /** Nodes that could start, but not in this pass. */
  pending: string[];
  /** How many nodes started in this pass. */
  activations: number;
}

/** Lets a running adventure move on by one pass. */
export function advanceAdventure(
  { order, incoming, outgoing }: AdventureGraph,
  activeIds: Iterable<string>,
  completedStationIds: ReadonlySet<string>,
  decisions: ChoiceDecisions,
  maxActivations: number,
  ignoreStations = false,
): AdventureProgress {
  const active = new Set(activeIds);
  const cancelled: string[] = [];
  const pending: string[] = [];
  const states = new Map<AdventureLink, "arrived" | "cancelled">();
  let activations = 0;

  for (const node of order) {
    const { nodeId, type, stationId } = node;
    const inputs = incoming.get(nodeId)!.map((link) => states.get(link));
    const isCut = inputs.length > 0 && inputs.every((state) => state === "cancelled");
    if (isCut) cancelled.push(nodeId);
    const arrives = inputs.includes("arrived") && (type !== "All" || !inputs.includes(undefined));
    if ((type === "Start" || arrives) && !active.has(nodeId)) {
      if (activations < maxActivations) {
        active.add(nodeId);
        activations++;
      } else {
        pending.push(nodeId);
      }
    }

    const isDone =
      type !== "Objective" ||
      ignoreStations ||
      (stationId !== undefined && completedStationIds.has(stationId));
    const decision = type === "Choice" ? decisionOf(decisions, nodeId) : undefined;
    for (const link of outgoing.get(nodeId)!) {
      const isChosen = type !== "Choice" || decision === link.toNodeId;
      if (isCut) states.set(link, "cancelled");
      else if (!active.has(nodeId)) continue;
      else if (isChosen && isDone) states.set(link, "arrived");
      else if (!isChosen && decision !== undefined) states.set(link, "cancelled");
    }
  }
  return { active: [...active], cancelled, pending, activations };
}

export interface BranchAnalysis {
  /** Nodes that start under no combination of choices. */
  unreachable: string[];
  /** Choices that miss the Finish, as a branch key. */
  deadEnd?: string;
  /** Choices that need an objective which nobody can do alone, as a branch key. */
  missingSolo?: string;
}

/** Judges all combinations of choices at once. */
export function analyseAdventureBranches(
  { order, incoming, outgoing }: AdventureGraph,
  finishId: string,
  isSoloCompletable: SoloTest,
): BranchAnalysis {
  const choices = order.filter(({ type }) => type === "Choice").map(({ nodeId }) => nodeId);
  const routes = new RoutePredicates(choices.map((id) => outgoing.get(id)!.map((link) => link.toNodeId)));
  const links = new Map<AdventureLink, { arrived: Predicate; cancelled: Predicate }>();
  const unreachable: string[] = [];
  const soloGaps: Predicate[] = [];
  let finished = FALSE;

  for (const node of order) {
    const { nodeId, type } = node;
    const inputs = incoming.get(nodeId)!.map((link) => links.get(link)!);
    const isCut = inputs.length > 0 ? routes.all(inputs.map(({ cancelled }) => cancelled)) : FALSE;
    const arrives = routes.any(inputs.map(({ arrived }) => arrived));
    const settled = () => inputs.map(({ arrived, cancelled }) => routes.any([arrived, cancelled]));
    const active = type === "Start" ? TRUE : type === "All" ? routes.all([arrives, ...settled()]) : arrives;
    if (active === FALSE) unreachable.push(nodeId);
    if (type === "Objective" && !isSoloCompletable(node)) soloGaps.push(active);
    if (nodeId === finishId) finished = active;
    for (const link of outgoing.get(nodeId)!) {
      const route = type === "Choice" ? routes.route(choices.indexOf(nodeId), link.toNodeId) : TRUE;
      links.set(link, {
        arrived: routes.all([active, route]),
        cancelled: routes.any([isCut, routes.all([active, routes.not(route)])]),
      });
    }
  }

  const keyOf = (predicate: Predicate, wantTrue: boolean) =>
    branchKeyOf([...routes.witness(predicate, wantTrue)].map(([choice, to]) => [choices[choice], to]));
  const soloGap = routes.any(soloGaps);
  return {
    unreachable,
    ...(finished !== TRUE && { deadEnd: keyOf(finished, false) }),
    ...(soloGap !== FALSE && { missingSolo: keyOf(soloGap, true) }),
  };
}

/** Every way through the adventure, one at a time: their number doubles with each choice. */
export function* enumerateAdventureBranches(
  graph: AdventureGraph,
  finishId: string,
  isSoloCompletable: SoloTest,
  decisions: ChoiceDecisions = {},
): Generator<AdventureBranch, void> {
  const { order, outgoing } = graph;
  const pass = advanceAdventure(graph, [], new Set(), decisions, order.length, true);
  const active = new Set(pass.active);
  const open = order.find(
    ({ nodeId, type }) =>
      type === "Choice" && active.has(nodeId) && decisionOf(decisions, nodeId) === undefined,
  );
  if (open) {
    for (const { toNodeId } of outgoing.get(open.nodeId)!) {
      const decided = { ...decisions, [open.nodeId]: toNodeId };
      yield* enumerateAdventureBranches(graph, finishId, isSoloCompletable, decided);
    }
    return;
  }
  const objectives = order.filter(({ nodeId, type }) => type === "Objective" && active.has(nodeId));
  const stationIds = objectives.flatMap(({ stationId }) => (stationId === undefined ? [] : [stationId]));
  const reachesFinish = active.has(finishId);
  yield Object.freeze({
    branchKey: branchKeyOf(Object.entries(decisions)),
    choiceDecisions: Object.freeze({ ...decisions }),
    reachesFinish,
    completableSolo: reachesFinish && objectives.every(isSoloCompletable),
    stationIds: Object.freeze([...new Set(stationIds)]),
  });
}

/** A creator may call a choice "constructor". */
function decisionOf(decisions: ChoiceDecisions, choiceId: string): string | undefined {
  return Object.hasOwn(decisions, choiceId) ? decisions[choiceId] : undefined;
}

function branchKeyOf(decisions: readonly (readonly [choiceId: string, toNodeId: string])[]): string {
  return decisions.map(([choiceId, toNodeId]) => `${choiceId}=${toNodeId}`).join("&") || "main";
}
