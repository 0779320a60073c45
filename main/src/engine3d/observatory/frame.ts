/*
 * Builds one plain frame for the renderer out of a render record, without keeping anything between
 * calls. Cells and world points become local x and z, labels pass through toldHere, and each
 * control gets a pose with the height of its model and the point to aim at. Stations are made
 * first, because their ids decide which of the record's targets are let through. The tide and
 * stone parts are added when the encounter has them, and they use the same helpers for places and
 * running work.
 */
import {
  AFFINITY_PEDESTALS,
  OBSERVATORY_BAY_CELLS,
  OBSERVATORY_ROOM,
  observatoryFixture,
  starsShown,
} from "@brindova/content/expeditions/observatory";
import {
  repairStationsForRoutes,
  STONE_APRON,
  STONE_ENTRY,
  STONE_LANE_LAYOUTS,
  STONE_LANES,
  STONE_STOPS,
  TIDE_CONTROL_CELLS,
  TIDE_LIFT_BOARD_CELL,
  TIDE_LIFT_HEIGHT_M,
  TIDE_LIFT_LANDING,
  TIDE_LIFT_RETURN_CELL,
  TIDE_REGULATOR_CELL,
  TIDE_TERRACE,
  tideLiftHeightAt,
} from "@brindova/content/expeditions/observatory-controls";
import { type OpenSite, openSiteOf } from "@brindova/content/expeditions/site";
import type { CellPoint, CellRect } from "@brindova/content/expeditions/types";
import { MAZE_CELL_SIZE } from "@brindova/content/tunnel-maze/cells";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { Point } from "@brindova/content/world-geography/units";
import { toldHere } from "../../i18n/told";
import type {
  CellArea,
  ControlPose,
  FlatSpot,
  ObservatoryFrame,
  OpenSiteFrame,
  Spot,
  StoneSupportFrame,
  TideFlowFrame,
} from "../frameTypes";
import type { LeverState, ObservatoryRenderRecord, StoneSupportState, TideFlowState } from "../renderState";
import { isHeldBy } from "./controls";
import {
  controlKey,
  controlModelPlacement,
  controlPose,
  isStoneControl,
  isTideControl,
  stoneSupportControlPose,
  tideFlowControlPose,
} from "./poses";
import { toObservatoryLocal } from "./space";
import { holdControlStatus } from "./status";

/** What the renderer is told of the observatory and of everything that can be worked at in it. */
export function buildObservatoryFrame(record: ObservatoryRenderRecord): ObservatoryFrame {
  // All ages and statuses in the frame are measured against this one time. An effect stamped later
  // than it gets age 0 rather than a negative one.
  const { encounter, now, reducedMotion } = record;
  const { id, contentVersion, fixtureDigest, seed, band, stage, closed, bays, finale, effect } = encounter;
  const { repair, tideFlow, stoneSupport } = encounter;
  // Names, cells, sequences and dependencies are matched to the bays by index, so the order of
  // encounter.bays must be that of the layout.
  const layout = observatoryFixture(seed, band);
  const poseOf = (control: string) => controlPose(control, encounter, layout);
  const site = openSiteOf(encounter);
  // The stations of an open site replace the hall's fixed, repair and relay stations altogether.
  const stations = site ? standing(site.stations) : stationsOf(layout.stations, repair, poseOf);
  return {
    site: site && siteFrame(site, record.people),
    id,
    contentVersion,
    fixtureDigest,
    seed,
    band,
    stage,
    closed,
    routeTitle: layout.routeTitle,
    repairCompleted: repair?.completed ?? [],
    now,
    reducedMotion,
    targets: targetsOf(record, new Set(stations.map((station) => station.id)), poseOf),
    tideFlow: tideFlow ? tideFlowFrame(tideFlow, record) : undefined,
    stoneSupport: stoneSupport ? stoneSupportFrame(stoneSupport, record) : undefined,
    stations,
    room: { ...OBSERVATORY_ROOM, ...cornerOf(OBSERVATORY_ROOM) },
    bays: bays.map((bay, index) => ({
      ...bay,
      name: toldHere(layout.bayNames[index] ?? ""),
      ...middleOf(OBSERVATORY_BAY_CELLS[index]),
      sequence: starsShown(bay, layout.sequences[index]),
      dependencies: layout.bayDependencies[index] ?? [],
      holder: holderOf(bay, record),
      status: holdControlStatus(bay, now),
    })),
    finale: { ...finale, holder: holderOf(finale, record), status: holdControlStatus(finale, now) },
    effect: { ...effect, age: Math.max(0, now - effect.at) },
  };
}

/**
 * Undefined when nobody holds the lever, when it has latched, or when the holder is not among the
 * record's people.
 */
function holderOf(lever: LeverState, { people = [] }: ObservatoryRenderRecord): string | undefined {
  return people.find(({ id }) => isHeldBy(lever, id))?.displayName;
}

/** Where the creatures float that follow somebody, in metres from them. */
const BEHIND_LEADER: readonly FlatSpot[] = [
  { x: -1.3, z: 0.5 },
  { x: 1.3, z: 0.5 },
  { x: -2.2, z: -1 },
];

function siteFrame(
  { kind, grounds, lanterns, seeds, revealed, isInBloom }: OpenSite,
  people: ObservatoryRenderRecord["people"] = [],
): OpenSiteFrame {
  // A lantern floats beside its leader as long as that person is in the record, and otherwise
  // rests at its own cell.
  const placeOf = ({ index, cell, leader }: OpenSite["lanterns"][number]) => {
    const person = people.find(({ id }) => id === leader);
    if (!person) return middleOf(cell);
    const { x, z } = toObservatoryLocal(person.x, person.y);
    // There are three offsets, so a lantern that is led needs index 0, 1 or 2. With its leader at
    // x 4, z 2, lantern 2 floats at x 1.8, z 1.
    const aside = BEHIND_LEADER[index];
    return { x: x + aside.x, z: z + aside.z };
  };
  return {
    kind,
    revealed,
    isInBloom,
    grounds: grounds.map((ground) => ({ ...ground, ...cornerOf(ground) })),
    lanterns: lanterns.map((lantern) => {
      // The fields are picked by name, which keeps the lantern's cell and leader out of the frame.
      return { index: lantern.index, isSafe: lantern.isSafe, ...placeOf(lantern) };
    }),
    seeds: seeds.map(({ cell, ...seed }) => ({ ...seed, ...middleOf(cell) })),
  };
}

/** In the open expeditions controls stand on the ground, some of them twice for two ways to work. */
function standing(stations: OpenSite["stations"]): ObservatoryFrame["stations"] {
  return stations.map(({ id, label, action, cell }) => {
    // "ground" matches no row of the pose table and so gets the floor pose: root at 0.05, scale 1,
    // aimed at 0.7.
    return {
      id,
      label: toldHere(label),
      action,
      ...middleOf(cell),
      ...controlModelPlacement("ground"),
      requires: [],
    };
  });
}

type PoseOf = (controlId: string) => ControlPose;

/**
 * Joins the layout's stations, those for the repair routes if there is a repair, and one relay for
 * each affinity pedestal. All three get the same shape, so a repair's single requirement is
 * wrapped in a list.
 */
function stationsOf(
  fixed: ReturnType<typeof observatoryFixture>["stations"],
  repair: { routes: readonly string[] } | null | undefined,
  poseOf: PoseOf,
) {
  const repairs = repair ? repairStationsForRoutes(repair) : [];
  return [
    ...fixed.map(({ id, label, action, cell, requires }) => {
      return { id, label: toldHere(label), action, ...middleOf(cell), ...poseOf(id), requires };
    }),
    ...repairs.map(({ id, label, family, branch, cell, requires }) => ({
      id,
      label: toldHere(label),
      action: "POWER",
      repairFamily: family,
      repairBranch: branch,
      ...middleOf(cell),
      ...poseOf(id),
      requires: requires ? [requires] : [],
    })),
    ...Object.entries(AFFINITY_PEDESTALS).map(([affinity, cell]) => {
      // The pose table and the filter in targetsOf both know relays by this beginning of the id.
      const id = `relay-${affinity}`;
      const label = toldHere(`Attune ${affinity} apparatus`);
      return { id, label, action: "RELAY", ...middleOf(cell), ...poseOf(id), requires: [] };
    }),
  ];
}

/**
 * Drops targets that the observatory has no model for and places the rest. Each one stands where
 * the record says, not at its station's cell.
 */
function targetsOf(
  { targets, selectedTarget }: ObservatoryRenderRecord,
  stationIds: ReadonlySet<string>,
  poseOf: PoseOf,
): ObservatoryFrame["targets"] {
  return targets.flatMap((target) => {
    const { id, label = "", action = "", x, y } = target;
    const isTide = isTideControl(id);
    const isStone = isStoneControl(id);
    // A target stays if it is a tide or stone control, a relay, or one of the stations just built.
    // An id such as "bench" is none of these and gives an empty list, which flatMap removes.
    if (!isTide && !isStone && !id.startsWith("relay-") && !stationIds.has(id)) return [];
    // Tide controls need the target's own world point, since the ground under them may be raised.
    // Controls of the hall go through poseOf, where pressed switches and pulled levers move the
    // point to aim at.
    const pose = isStone
      ? stoneSupportControlPose(id)
      : isTide
        ? tideFlowControlPose(id, target)
        : poseOf(id);
    const selected = id === selectedTarget;
    return { id, label: toldHere(label), action, ...toObservatoryLocal(x, y), selected, ...pose };
  });
}

export function tideFlowFrame(
  tideFlow: TideFlowState,
  { targets, activities, selectedTarget }: ObservatoryRenderRecord,
): TideFlowFrame {
  const { irrigation, lift } = TIDE_CONTROL_CELLS;
  // The keys are what controlKey leaves of a target's id, so a target or a running control can be
  // looked up among the points. idleParts puts "tide-" before them to get ids back; a renamed key
  // must change in all these places.
  const cells: Record<string, CellPoint> = {
    "irrigation:valve": irrigation.valve,
    "irrigation:brace": irrigation.brace,
    "irrigation:crank": irrigation.crank,
    "lift:valve": lift.valve,
    "lift:brace": lift.brace,
    "lift:crank": lift.crank,
    "lift:regulator": TIDE_REGULATOR_CELL,
    "lift:board": TIDE_LIFT_BOARD_CELL,
    "lift:return": TIDE_LIFT_RETURN_CELL,
  };
  // The height is read at the cell's centre in world units, before the change to local ones.
  const raised = (cell: CellPoint): Spot => ({ ...middleOf(cell), y: tideLiftHeightAt(cellCenter(cell)) });
  // The state goes in first and the places are added to it. Targets "tide-lift:valve-0" and
  // "tide-lift:valve-1" give two entries with the control "lift:valve".
  return {
    ...tideFlow,
    terrace: areaOf(TIDE_TERRACE),
    landing: { ...areaOf(TIDE_LIFT_LANDING), heightM: TIDE_LIFT_HEIGHT_M },
    controlPoints: Object.fromEntries(Object.entries(cells).map(([key, cell]) => [key, raised(cell)])),
    targets: targets
      .filter(({ id }) => isTideControl(id))
      .map(({ id, label = "" }) => ({
        control: controlKey(id),
        label: toldHere(label),
        selected: id === selectedTarget,
      })),
    running: channelledTargets(activities).filter(isTideControl).map(controlKey),
  };
}

export function stoneSupportFrame(
  support: StoneSupportState,
  { targets, activities, selectedTarget, now }: ObservatoryRenderRecord,
): StoneSupportFrame {
  // Lanes keep the order of STONE_LANES, and idleParts relies on it to find a lane's name by
  // index. Unlike the tide controls, targets and operating controls keep their full ids here.
  return {
    version: support.version,
    depth: support.depth,
    now,
    entry: areaOf(STONE_ENTRY),
    apron: areaOf(STONE_APRON),
    stops: STONE_STOPS.map(middleOf),
    lanes: STONE_LANES.map((lane) => {
      const { title, bridge, landing, console, brace, winch, pin, socket } = STONE_LANE_LAYOUTS[lane];
      // These names are also the part after the colon in a stone control's id, as idleParts builds
      // it.
      const cells = { console, brace, winch, pin, socket };
      const points = Object.fromEntries(Object.entries(cells).map(([name, cell]) => [name, middleOf(cell)]));
      return {
        ...support[lane],
        title: toldHere(title),
        bridge: areaOf(bridge),
        landing: areaOf(landing),
        points,
      };
    }),
    targets: targets
      .filter(({ id }) => isStoneControl(id))
      .map(({ id, label = "" }) => ({ id, label: toldHere(label), selected: id === selectedTarget })),
    operating: channelledTargets(activities).filter(isStoneControl),
  };
}

/**
 * Gives one id for each channeling activity, so a control appears twice if two activities name it.
 * Other statuses, such as "waiting", are left out.
 */
function channelledTargets(activities: ObservatoryRenderRecord["activities"]): string[] {
  return activities.filter(({ status }) => status === "channeling").map(({ targetId }) => targetId);
}

function middleOf(cell: CellPoint): FlatSpot {
  const { x, y }: Point = cellCenter(cell);
  return toObservatoryLocal(x, y);
}

/**
 * The cell's low corner, while middleOf gives its centre. World y becomes local z in both.
 */
function cornerOf({ x, y }: CellPoint): FlatSpot {
  return toObservatoryLocal(x * MAZE_CELL_SIZE, y * MAZE_CELL_SIZE);
}

/**
 * The local x must come last to replace the column of the cell. The rect's y remains the cell row;
 * the place to draw at is x and z.
 */
function areaOf(rect: CellRect): CellArea {
  return { ...rect, ...cornerOf(rect) };
}
