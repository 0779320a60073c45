/*
 * Builds the full render state of a crowded place from a time and some fields of the player.
 * Nodes, buildings and loot are computed once on load and shared by the states, while the people
 * are made anew on each call. No position is kept between calls: the time passed in alone moves
 * the walkers.
 */
import { CHARACTER_PRESETS, presetAppearance } from "@brindova/content/characters";
import { structureCentre } from "@brindova/content/machines";
import { CRAFT_QUARTER_BUILDINGS, DRIFTLINE_COVE } from "@brindova/content/open-land";
import { resourceNodesAround } from "@brindova/content/resource-nodes";
import type { ActorRenderRecord, WorldRenderState } from "../src/engine3d/renderState";

const CROWD = 33;
const NODE_REACH = 2000;

/** The public workshops on a busy day: 33 people, of whom a third are on their way, and all that grows around them. */
export function busyPlace(seconds: number, player: Partial<ActorRenderRecord> = {}): WorldRenderState {
  const { x, y } = DRIFTLINE_COVE;
  // `player` comes last, so its fields win over the sample's place and yaw, and the camera below
  // follows the result.
  const self = { ...person(0, x + 150, y + 560, 0), isSelf: true, yaw: 180, ...player };
  const others = Array.from({ length: CROWD - 1 }, (_, index) => {
    // In radians. Indexes 0, 3, 6 and so on gain 0.4 a second, a full round in about 15.7 seconds;
    // the others stand still.
    const turn = index * 2.4 + (index % 3 === 0 ? seconds * 0.4 : 0);
    // Grows from 60 at index 0 to about 505 at index 31; the square root keeps the crowd about
    // equally dense further out.
    const away = 60 + 40 * Math.sqrt(index * 4);
    return person(index + 1, x + 250 + Math.sin(turn) * away, y + 500 + Math.cos(turn) * away, turn);
  });
  return {
    cameraWX: self.x,
    cameraWY: self.y,
    zoom: 1.3,
    reducedMotion: false,
    characterLevel: 4,
    selfId: self.id,
    inCabin: false,
    portalNow: 1,
    actors: [self, ...others],
    nodes: NODES,
    structures: STRUCTURES,
    loot: LOOT,
    critters: [],
    worldTargets: [],
    pavilionTargets: [],
  };
}

function person(index: number, x: number, y: number, turn: number): ActorRenderRecord {
  const characterId = CHARACTER_PRESETS[index % CHARACTER_PRESETS.length].id;
  // Must pick the same people as `turn` in `busyPlace`, which passes its index plus one: persons
  // 1, 4 and 7 are its indexes 0, 3 and 6.
  const moving = index > 0 && (index - 1) % 3 === 0;
  return {
    id: `person-${index}`,
    characterId,
    displayName: `Sailor ${index}`,
    appearance: APPEARANCES[index % APPEARANCES.length],
    x,
    y,
    zM: 0,
    vzMps: 0,
    gait: "jog",
    stance: "stand",
    emote: "none",
    affinity: "Grove",
    facing: "south",
    yaw: (turn * 180) / Math.PI + 90,
    moving,
    interacting: false,
    pose: "idle",
  };
}

const APPEARANCES = CHARACTER_PRESETS.map(({ id }) => presetAppearance(id));

const NODES = resourceNodesAround(DRIFTLINE_COVE.x, DRIFTLINE_COVE.y)
  .filter(({ x, y }) => Math.hypot(x - DRIFTLINE_COVE.x, y - DRIFTLINE_COVE.y) < NODE_REACH)
  .map((node, index) => ({ ...node, variant: index % 12 }));

const STRUCTURES = CRAFT_QUARTER_BUILDINGS.map((building) => ({
  ...building,
  ...structureCentre(building),
  publicCraft: true,
  complete: true,
  stage: 3,
  tier: 1,
}));

const LOOT = Array.from({ length: 12 }, (_, index) => ({
  id: `loot-${index}`,
  kind: "resource",
  key: "Vurozore",
  x: DRIFTLINE_COVE.x + 40 * index,
  y: DRIFTLINE_COVE.y + 700 + (index % 5) * 30,
}));
