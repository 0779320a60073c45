/*
 * Judges the graph of a draft in two steps: first its shape, then the routes through it. The shape
 * checks all run and report on their own, and their answers decide together whether the second
 * step may start, because the branch analysis relies on unique nodes, links with two real ends and
 * an order without cycles. Errors leave through the report callback, while the return value
 * carries only example branches. A draft with an unsound shape gets an empty list of examples.
 */
import { containsForbiddenCode, soloSubstitutePredicate } from "./checks";
import type { AdventureDraft, AdventureStation, Report } from "./draft";
import {
  type AdventureBranch,
  type AdventureGraph,
  type AdventureNode,
  analyseAdventureBranches,
  enumerateAdventureBranches,
  orderAdventureGraph,
} from "./graph";
import { ADVENTURE_LIMITS } from "./tables";

/** How many branches a validation names. */
const BRANCH_EXAMPLES = 64;

/**
 * The flag is true only when at least one more branch exists than the list holds. An empty list
 * with a false flag also stands for a graph whose branches were not looked at.
 */
export interface BranchExamples {
  selectableBranches: AdventureBranch[];
  branchExamplesTruncated: boolean;
}

/** Judges the graph. Its branches are looked at only when its shape is sound. */
export function checkProgression(draft: AdventureDraft, report: Report): BranchExamples {
  const { nodes, links } = draft;
  // When two stations share an id the later one stays; checkObjects reports the duplicate.
  const stations = new Map(draft.stations.map((station) => [station.stationId, station]));
  const areNodesSound = checkNodes(nodes, stations, report);
  const areLinksSound = checkLinks(draft, report);
  // Built even when the links are unsound, because links with a missing end are dropped while
  // ordering. The degree checks below therefore count only links that join two existing nodes.
  const graph = orderAdventureGraph(nodes, links);
  // A node on a cycle, or behind one, never runs out of links to wait for and is missing from the
  // order. With links A to B, B to C and C to B, the order holds only A, and 1 differs from 3.
  const isAcyclic = graph.order.length === nodes.length;
  if (!isAcyclic) report("GRAPH_CYCLE", "The objective graph must be acyclic.");
  const areChoicesSound = checkDegrees(nodes, graph, report);
  const [start, finish] = [ofType(nodes, "Start"), ofType(nodes, "Finish")];
  const isSound = areNodesSound && areLinksSound && isAcyclic && areChoicesSound;
  // The counts are tested again here because checkNodes reports a wrong number of Starts or
  // Finishes without answering false. The branch step needs exactly one Finish to aim at.
  if (!isSound || start.length !== 1 || finish.length !== 1) {
    return { selectableBranches: [], branchExamplesTruncated: false };
  }
  return checkBranches(graph, finish[0].nodeId, stations, report);
}

function ofType(nodes: readonly AdventureNode[], type: AdventureNode["type"]): AdventureNode[] {
  return nodes.filter((node) => node.type === type);
}

/**
 * Answers false only for a duplicate id or an unknown type, the faults that would mislead the
 * graph step. Other issues are reported but leave the answer true, so the branches may still be
 * examined.
 */
function checkNodes(
  nodes: readonly AdventureNode[],
  stations: ReadonlyMap<string, AdventureStation>,
  report: Report,
): boolean {
  const nodeIds = new Set<string>();
  const usedStations = new Set<string>();
  let isSound = true;
  for (const node of nodes) {
    const { nodeId, type } = node;
    if (nodeIds.has(nodeId)) {
      report("DUPLICATE_NODE_ID", `Duplicate node ID ${nodeId}.`, nodeId);
      isSound = false;
    }
    nodeIds.add(nodeId);
    if (type === "Objective") {
      checkObjective(node, stations.get(node.stationId ?? ""), usedStations, report);
    } else if (!["Start", "Choice", "All", "Finish"].includes(type)) {
      report("UNKNOWN_NODE_TYPE", `Node ${nodeId} has an unsupported type.`, nodeId);
      isSound = false;
    }
    checkNodeContent(node, report);
  }
  if (ofType(nodes, "Start").length !== 1) {
    report("START_NODE_COUNT", "The graph must have exactly one Start.");
  }
  if (ofType(nodes, "Finish").length !== 1) {
    report("FINISH_NODE_COUNT", "The graph must have exactly one Finish.");
  }
  return isSound;
}

/**
 * Receives the same usedStations set for every objective of one checkNodes run, which is how reuse
 * of a station shows up.
 */
function checkObjective(
  { nodeId, stage }: AdventureNode,
  station: AdventureStation | undefined,
  usedStations: Set<string>,
  report: Report,
): void {
  if (!station) {
    report("OBJECTIVE_MISSING_STATION", `Objective ${nodeId} must link to a placed station.`, nodeId);
    return;
  }
  const { stationId } = station;
  if (station.stage !== stage) {
    report("OBJECTIVE_STAGE_MISMATCH", `Objective ${nodeId} must use a station in its stage.`, nodeId);
  }
  // The issue falls on the later objective: if two objectives use one station, the first passes
  // and the second is reported.
  if (usedStations.has(stationId)) {
    const message = `Station ${stationId} serves more than one objective.`;
    report("DUPLICATE_STATION_OBJECTIVE", message, nodeId);
  }
  usedStations.add(stationId);
}

/**
 * Each field is tested on its own, so a single node can collect up to five issues. None of them
 * affects whether the branches are examined.
 */
function checkNodeContent(node: AdventureNode, report: Report): void {
  const { nodeId } = node;
  if (node.customScript || containsForbiddenCode(node.label)) {
    report("FORBIDDEN_CODE", `Node ${nodeId} contains forbidden code.`, nodeId);
  }
  if (node.externalUrl) {
    report("FORBIDDEN_EXTERNAL_URL", `Node ${nodeId} contains an external URL.`, nodeId);
  }
  if (node.generativeNpcPrompt) {
    report("FORBIDDEN_GENERATIVE_NPC", `Node ${nodeId} contains a generative prompt.`, nodeId);
  }
  if (node.economyWrite) {
    report("FORBIDDEN_ECONOMY_WRITE", `Node ${nodeId} attempts an economy write.`, nodeId);
  }
  if (node.checkoutTrigger) {
    report("FORBIDDEN_CHECKOUT_TRIGGER", `Node ${nodeId} attempts to trigger checkout.`, nodeId);
  }
}

/**
 * A duplicate or dangling link makes the answer false. A backward link is reported but leaves it
 * true, since the branch analysis never reads stages; a link within one stage is fine.
 */
function checkLinks({ nodes, links }: AdventureDraft, report: Report): boolean {
  const nodesById = new Map(nodes.map((node) => [node.nodeId, node]));
  const linkIds = new Set<string>();
  const connections = new Set<string>();
  let isSound = true;
  for (const { linkId, fromNodeId, toNodeId } of links) {
    // Encoding the pair as JSON keeps ids with separators apart: joined by a comma, "a,b" to "c"
    // and "a" to "b,c" would look the same.
    const connection = JSON.stringify([fromNodeId, toNodeId]);
    // A route of a choice is known by the node it leads to, so two links between the same nodes
    // could not be told apart as options.
    if (linkIds.has(linkId) || connections.has(connection)) {
      report("DUPLICATE_LINK", `Link ${linkId} duplicates an ID or connection.`, linkId);
      isSound = false;
    }
    linkIds.add(linkId);
    connections.add(connection);
    const [from, to] = [nodesById.get(fromNodeId), nodesById.get(toNodeId)];
    if (!from || !to) {
      report("DANGLING_LINK", `Link ${linkId} references a missing node.`, linkId);
      isSound = false;
    } else if (to.stage < from.stage) {
      const message = `Link ${linkId} moves backward from stage ${from.stage} to ${to.stage}.`;
      report("BACKWARD_STAGE_LINK", message, linkId);
    }
  }
  return isSound;
}

/** How many links may lead to and from a node. Answers whether the choices are sound. */
function checkDegrees(
  nodes: readonly AdventureNode[],
  { incoming, outgoing }: AdventureGraph,
  report: Report,
): boolean {
  const { minAllInputs, maxAllInputs, minChoiceOutputs, maxChoiceOutputs } = ADVENTURE_LIMITS;
  let areChoicesSound = true;
  for (const { nodeId, type, optional } of nodes) {
    // An objective whose only link dangles counts 0 outputs here, and so gets an output issue
    // besides the one for the link.
    const [inputs, outputs] = [incoming.get(nodeId)!.length, outgoing.get(nodeId)!.length];
    if (type === "Start" && inputs > 0) {
      report("START_HAS_INCOMING", "Start cannot have incoming links.", nodeId);
    }
    if (type === "Finish" && outputs > 0) {
      report("FINISH_HAS_OUTGOING", "Finish cannot have outgoing links.", nodeId);
    }
    if (type === "Objective" && outputs !== (optional ? 0 : 1)) {
      const message = "Progression objectives need one success link. Optional badge objectives are leaves.";
      report("OBJECTIVE_OUTPUT_COUNT", message, nodeId);
    }
    if (type === "All" && (inputs < minAllInputs || inputs > maxAllInputs)) {
      report("ALL_INPUT_COUNT", "All needs two to four distinct inputs.", nodeId);
    }
    if (type === "Choice" && (outputs < minChoiceOutputs || outputs > maxChoiceOutputs)) {
      report("CHOICE_OUTPUT_COUNT", "Choice needs two or three distinct routes.", nodeId);
      // Only this fault holds back the branch step. Enumeration follows each route of an open
      // choice, so a choice without routes would yield no branch, and each further route
      // multiplies their number.
      areChoicesSound = false;
    }
  }
  return areChoicesSound;
}

/**
 * Errors come from the analysis, which covers all combinations at once; enumeration only supplies
 * examples. Cutting the examples short therefore hides no error.
 */
function checkBranches(
  graph: AdventureGraph,
  finishId: string,
  stations: ReadonlyMap<string, AdventureStation>,
  report: Report,
): BranchExamples {
  const isSoloCompletable = soloSubstitutePredicate(stations);
  const { unreachable, deadEnd, missingSolo } = analyseAdventureBranches(graph, finishId, isSoloCompletable);
  for (const nodeId of unreachable) {
    report("UNREACHABLE_NODE", `Node ${nodeId} cannot activate from Start.`, nodeId);
  }
  // The key is one example, not a list of all failing outcomes. It names just the choices that
  // matter and reads "main" when none do.
  if (deadEnd !== undefined) {
    report("BRANCH_UNREACHABLE_FINISH", `Choice outcome "${deadEnd}" cannot reach Finish.`);
  }
  if (missingSolo !== undefined) {
    report("BRANCH_NOT_SOLO_COMPLETABLE", `Choice outcome "${missingSolo}" lacks solo coverage.`);
  }
  const selectableBranches: AdventureBranch[] = [];
  // Branches are made one at a time, and the one after the limit is produced only to learn that it
  // exists. Six two-way choices in a row give exactly 64 branches and no truncation; a seventh
  // gives 128, of which 64 are kept.
  for (const branch of enumerateAdventureBranches(graph, finishId, isSoloCompletable)) {
    if (selectableBranches.length === BRANCH_EXAMPLES) {
      return { selectableBranches, branchExamplesTruncated: true };
    }
    selectableBranches.push(branch);
  }
  return { selectableBranches, branchExamplesTruncated: false };
}
