import { Color, Group, Matrix4, Quaternion, Vector3 } from "three";
import { paint } from "../light/paint";
import type { FrameNode } from "../records";
import { Copies } from "../shapes/Copies";
import { nodeLook } from "../things/nodes";
import type { Person } from "./Person";
import { CYCLE_SECONDS, STRIKES_AT, THROW } from "./poses";
import { TOOL_SHAPES, type ToolShape } from "./toolShapes";

const MOST = { tool: 24, piece: 200 };
const CHIPS = 8;
const CHIPS_FLY_S = 0.5;
const TRAIL = 5;

/** What one takes to it, and where it strikes: metres above its foot, and out from its middle. */
// biome-ignore format: a row a line
const WORK = {
  tree:  { tool: "hatchet", high: 1.1,  out: 0.3 },
  rock:  { tool: "pick",    high: 0.85, out: 0.75 },
  glass: { tool: "pick",    high: 0.6,  out: 0.4 },
  reed:  { tool: "sickle",  high: 0.55, out: 0.25 },
  clay:  { tool: "spade",   high: 0.3,  out: 0.7 },
} as const satisfies Record<string, { tool: ToolShape; high: number; out: number }>;

const STIRRED = {
  tend: { ahead: 0.7, high: 0.15, colours: [0x7a4f31, 0x7fae4a] },
  operate: { ahead: 0.55, high: 0.95, colours: [0xd9b077, 0xa86f3c] },
} as const;

/** The tools of all who gather. Where the work is too far for an arm, the tool flies there and back with each blow. */
export class Tools {
  readonly group = new Group();
  readonly #copies = new Map<ToolShape, Copies>();

  constructor() {
    const skin = paint();
    for (const shape of Object.keys(TOOL_SHAPES) as ToolShape[]) {
      const most = shape === "chip" || shape === "spark" ? MOST.piece : MOST.tool;
      const copies = new Copies(TOOL_SHAPES[shape]().geometry(), skin, most);
      this.#copies.set(shape, copies);
      this.group.add(copies.mesh);
    }
  }

  begin(): void {
    for (const copies of this.#copies.values()) copies.begin();
  }

  /** Somebody works at a thing whose foot is that high. */
  add(person: Person, isThrown: boolean, node: FrameNode, foot: number): void {
    const { form, main, second } = nodeLook(node.resource, node.sourceName);
    const { tool, high, out } = WORK[form];
    const { share } = person;
    person.hand(HELD);
    HAND.setFromMatrixPosition(HELD);
    const turn = Math.atan2(node.x - HAND.x, node.z - HAND.z);
    GOAL.set(node.x - Math.sin(turn) * out, foot + high, node.z - Math.cos(turn) * out);
    const flight = isThrown ? flightAt(share) : 0;
    if (flight === 0) this.#copies.get(tool)?.put(HELD.multiply(GRIP));
    else {
      const isBack = share > THROW.turns;
      for (let bead = 1; bead <= TRAIL; bead++) {
        const behind = flight - (isBack ? -bead : bead) * 0.055;
        if (behind <= 0 || behind >= 1) continue;
        this.#piece("spark", wayPoint(behind), 0.3 - bead * 0.04, WHITE);
      }
      if (isBack) this.#piece("chip", wayPoint(flight), 0.42, INK.set(main));
      this.#copies.get(tool)?.put(tumbling(turn, flight));
    }
    const struck = isThrown ? share - THROW.strikes : (share - STRIKES_AT + 1) % 1;
    this.#spring(struck * CYCLE_SECONDS[isThrown ? "throw" : "strike"], turn, [second, main]);
  }

  /** Earth and leaves under the hands at a bed, shavings at a bench. */
  stir(person: Person, movement: "tend" | "operate"): void {
    const { position, rotation } = person.group;
    const { ahead, high, colours } = STIRRED[movement];
    GOAL.set(
      position.x + Math.sin(rotation.y) * ahead,
      position.y + high,
      position.z + Math.cos(rotation.y) * ahead,
    );
    const struck = (person.share - STRIKES_AT + 1) % 1;
    this.#spring(struck * CYCLE_SECONDS[movement], rotation.y + Math.PI, colours);
  }

  end(): void {
    for (const copies of this.#copies.values()) copies.end();
  }

  dispose(): void {
    for (const copies of this.#copies.values()) copies.dispose();
  }

  /** Chips that spring off where the tool has struck, so many seconds ago. */
  #spring(seconds: number, turn: number, colours: readonly [number, number]): void {
    if (seconds < 0 || seconds > CHIPS_FLY_S) return;
    const part = seconds / CHIPS_FLY_S;
    if (part < 0.3) this.#piece("spark", GOAL, 0.75 * (1 - part / 0.3), WHITE);
    for (let chip = 0; chip < CHIPS; chip++) {
      const way = turn + Math.PI + (chip / (CHIPS - 1) - 0.5) * 2.6;
      const far = (1.6 + (chip % 3) * 0.7) * seconds;
      const up = (2.6 + (chip % 4) * 0.6) * seconds - 6 * seconds * seconds;
      AT.set(GOAL.x + Math.sin(way) * far, GOAL.y + up, GOAL.z + Math.cos(way) * far);
      this.#piece("chip", AT, 0.24 * (1 - part * 0.6), INK.set(colours[chip % 2]!));
    }
  }

  #piece(shape: ToolShape, at: Vector3, size: number, ink: Color): void {
    this.#copies.get(shape)?.put(PLACE.makeScale(size, size, size).setPosition(at), ink);
  }
}

/** How far from the hand a thrown tool is: 0 in it, 1 at the work. */
export function flightAt(share: number): number {
  const { leaves, strikes, turns, caught } = THROW;
  if (share < strikes) return Math.max(0, (share - leaves) / (strikes - leaves));
  return share < turns ? 1 : Math.max(0, (caught - share) / (caught - turns));
}

const SPINS = 3;
const MIDDLE_M = 0.45;

/** Between the hand and the work, in an arc. */
function wayPoint(flight: number): Vector3 {
  WAY.lerpVectors(HAND, GOAL, flight);
  WAY.y += (0.5 + 0.09 * HAND.distanceTo(GOAL)) * Math.sin(flight * Math.PI);
  return WAY;
}

function tumbling(turn: number, flight: number): Matrix4 {
  SPIN.setFromAxisAngle(EAST, 0.5 + (flight - 1) * SPINS * 2 * Math.PI);
  SPIN.premultiply(TURN.setFromAxisAngle(UP, turn));
  PLACE.makeRotationFromQuaternion(SPIN).setPosition(wayPoint(flight));
  return PLACE.multiply(FROM_MIDDLE);
}

const WHITE = new Color(1, 1, 1);
const INK = new Color();
const UP = new Vector3(0, 1, 0);
const EAST = new Vector3(1, 0, 0);
const HAND = new Vector3();
const GOAL = new Vector3();
const WAY = new Vector3();
const AT = new Vector3();
const SPIN = new Quaternion();
const TURN = new Quaternion();
const HELD = new Matrix4();
const PLACE = new Matrix4();
/** A fist holds a haft across the arm. */
const GRIP = new Matrix4().makeRotationX(Math.PI / 2);
const FROM_MIDDLE = new Matrix4().makeTranslation(0, -MIDDLE_M, 0);
