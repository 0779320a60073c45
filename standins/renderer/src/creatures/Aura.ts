/*
 * Places what surrounds each dragon near enough to the player: a ring of stones at its perch and,
 * closer still, motes drifting about its drawn body. Each call of animate builds the whole list
 * anew from the frame's dragons and hands it to one shared set of instances, so no mote is
 * remembered between calls. Where a mote hangs follows from its index, the clock in air.seconds,
 * the kind of mote and the body it surrounds.
 */
import { air } from "../light/air";
import { paint } from "../light/paint";
import type { FrameNpc } from "../records";
import { Instances, type Placed, ShapeStore } from "../shapes/Instances";
import { Sculpture } from "../shapes/Sculpture";

interface Motes {
  tint: number;
  /** Metres in a second; what falls has less than nothing. */
  rise: number;
  size: number;
}

/** What hangs in the air around each dragon, by the name of its effect. */
// biome-ignore format: a row a line
const MOTES: Readonly<Record<string, Motes>> = {
  sea_mist_motes:         { tint: 0xd6fff6, rise: 0.25,  size: 0.1 },
  ridge_updraft_dust:     { tint: 0xd9c6a4, rise: 0.6,   size: 0.08 },
  river_spray_ripples:    { tint: 0xbfeef0, rise: 0.9,   size: 0.07 },
  falling_canopy_leaves:  { tint: 0x9fc04f, rise: -0.5,  size: 0.13 },
  seismic_scree_dust:     { tint: 0xb9a98c, rise: 0.2,   size: 0.11 },
  wingtip_vortex_mist:    { tint: 0xf4faff, rise: 1.1,   size: 0.09 },
  rising_cinders_smoke:   { tint: 0xff8a3c, rise: 0.8,   size: 0.08 },
  rime_crystal_drift:     { tint: 0xdff6ff, rise: -0.25, size: 0.09 },
  kicked_loam_debris:     { tint: 0x8a6547, rise: -0.7,  size: 0.1 },
  pale_interior_mist:     { tint: 0xe6dcf4, rise: 0.15,  size: 0.14 },
};
const PLAIN: Motes = MOTES.sea_mist_motes!;

const COUNT = 9;
/** They crowd around a dragon that greets somebody, or flies for joy. */
const CROWD = 40;
const GREETING: ReadonlySet<string> = new Set(["interact_engaged", "celebrate_depart"]);
const REACH_M = 2.6;
const SPAN_M = 2.8;
const STONES = 5;

/** The air around dragons, and the stones on which they rest. */
export class Aura {
  readonly #paint = paint();
  /**
   * SHAPES is a const further down; this works because the arrow reads it only once a shape is
   * asked for.
   */
  readonly #shapes = new ShapeStore((shape) => SHAPES[shape]?.());
  readonly #copies = new Instances(this.#paint, this.#shapes.get);

  get group() {
    return this.#copies.group;
  }

  animate(
    npcs: readonly FrameNpc[],
    bodyOf: (id: string) => { x: number; y: number; z: number } | undefined,
    heightAt: (x: number, z: number) => number,
  ): void {
    const placed: Placed[] = [];
    for (const npc of npcs) {
      const { id, playerDist, lodDistancesM, perchX, perchZ, vfxPreset, scale } = npc;
      // Beyond near a dragon gets neither stones nor motes, and from close to near only the
      // stones. With the defaults, one 60 metres off has a roost but no motes.
      const [close = 45, near = 110] = lodDistancesM;
      if (playerDist > near) continue;
      placed.push({ shape: "roost", x: perchX, y: heightAt(perchX, perchZ), z: perchZ, scale });
      const body = playerDist < close && bodyOf(id);
      const count = GREETING.has(npc.state) ? CROWD : COUNT;
      if (body) placed.push(...motesAround(body, MOTES[vfxPreset] ?? PLAIN, scale, count));
    }
    this.#copies.place(placed);
  }

  dispose(): void {
    this.#copies.dispose();
    this.#shapes.dispose();
    this.#paint.dispose();
  }
}

function motesAround(
  body: { x: number; y: number; z: number },
  motes: Motes,
  scale: number,
  count: number,
): Placed[] {
  const { tint, rise, size } = motes;
  const now = air.seconds.value;
  return Array.from({ length: count }, (_, index) => {
    // The part of the span a mote has climbed. The remainder keeps the sign of what is divided, so
    // falling motes need 1 added: after 10 seconds at -0.5, mote 0 comes to -1.79, whose remainder
    // -0.79 becomes 0.21.
    const way = (((now * rise) / SPAN_M + index / count) % 1) + (rise < 0 ? 1 : 0);
    const angle = index * 2.4 + now * 0.3;
    // Five distances in turn, 0.5, 0.7, 0.9, 0.6 and 0.8 of the reach, keep neighbours in the list
    // off the same circle.
    const out = REACH_M * (0.5 + ((index * 7) % 5) / 10) * scale;
    // The sine in the scale is nothing at both ends of the span, so a mote has shrunk away when it
    // jumps back to its start. The 10 makes up for the ball in SHAPES being 0.1 in size.
    return {
      shape: "mote",
      tint,
      scale: size * Math.sin(way * Math.PI) * 10,
      x: body.x + Math.sin(angle) * out,
      y: body.y + 0.2 + way * SPAN_M,
      z: body.z + Math.cos(angle) * out,
    };
  });
}

const SHAPES: Readonly<Record<string, () => Sculpture>> = {
  mote: () => new Sculpture().ball([0.1, 0.1, 0.1], [0, 0, 0], 0xffffff, { glow: 1, grain: 0 }, 0),
  roost: () => {
    const roost = new Sculpture().rod(1.7, 0.5, [0, -0.25, 0], 0x8d857a, { grain: 0.2 }, 9, 0.85);
    for (let stone = 0; stone < STONES; stone++) {
      const angle = (stone / STONES) * Math.PI * 2;
      // The sizes run 0.7, 0.95, 1.2, 0.7, 0.95, which keeps the ring uneven although the stones
      // stand 72 degrees apart.
      const size = 0.7 + (stone % 3) * 0.25;
      roost.ball([size, size, size], [Math.sin(angle) * 1.75, -0.25, Math.cos(angle) * 1.75], 0xa59b8c, {
        rough: 0.3,
        fade: 0.2,
      });
    }
    for (const mark of [-0.4, 0, 0.4])
      roost.box([0.08, 0.02, 1.1], [mark, 0.26, 0], 0x5d564e, { turn: [0, 0.3, 0] });
    return roost;
  },
};
