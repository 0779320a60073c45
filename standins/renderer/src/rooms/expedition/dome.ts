/*
 * Builds the Observatory's dome from stacked rings. A drum with pillars carries tiers that follow
 * a quarter of an ellipse, from the drum's top to the crown, and gilded bars trace the same curve
 * over them. Tiers and bars share the angles of each step, which keeps the gold on the surface.
 */
import { INK } from "../../buildings/parts";
import { Sculpture, type Triple } from "../../shapes/Sculpture";

const { PI, sin, cos } = Math;

const MARBLE = 0xf2ecdf;
const DRUM = { radius: 5.2, high: 3.4 };
const PILLARS = 14;
const RIBS = 10;
const TIERS = 6;
/** From its foot to the top of the blue. */
const CROWN = { radius: 5.5, high: 5.2 };

/** The dome of the Observatory, as one sees it from the sea and behind its door. */
export function greatDome(): Sculpture {
  const dome = new Sculpture()
    .rod(6.3, 0.4, [0, 0, 0], MARBLE, { grain: 0.06 }, 20)
    .rod(DRUM.radius - 0.3, DRUM.high, [0, 0.3, 0], 0xe7dfce, { fade: 0.14 }, 20)
    .rod(CROWN.radius + 0.3, 0.5, [0, DRUM.high, 0], MARBLE, { grain: 0.06 }, 20);
  for (let pillar = 0; pillar < PILLARS; pillar++) {
    // The half step puts the pillars to either side of due +z, so none stands in the middle of the
    // front.
    const angle = ((pillar + 0.5) / PILLARS) * PI * 2;
    const at: Triple = [sin(angle) * DRUM.radius, 0.3, cos(angle) * DRUM.radius];
    dome.rod(0.3, DRUM.high, at, MARBLE, { fade: 0.14 }, 8, 0.86);
  }
  for (let tier = 0; tier < TIERS; tier++) {
    // Each tier takes 15 degrees of the curve. The first narrows to cos 15 / cos 0, about 0.97 of
    // its width, and the last closes to a point.
    const [foot, top] = [tier, tier + 1].map((end) => (end / TIERS) * (PI / 2)) as [number, number];
    const [out, up] = [cos(foot) * CROWN.radius, DRUM.high + sin(foot) * CROWN.high];
    const high = DRUM.high + sin(top) * CROWN.high - up;
    dome.rod(
      out,
      high,
      [0, up, 0],
      tier % 2 ? 0x4d7f96 : 0x47788f,
      { grain: 0.05 },
      20,
      cos(top) / cos(foot),
    );
    for (let rib = 0; rib < RIBS; rib++) {
      const angle = ((rib + 0.5) / RIBS) * PI * 2;
      const at = (rise: number): Triple => [
        sin(angle) * cos(rise) * CROWN.radius,
        DRUM.high + sin(rise) * CROWN.high,
        cos(angle) * cos(rise) * CROWN.radius,
      ];
      beam(dome, at(foot), at(top), 0.16, INK.gold);
    }
  }
  const top = DRUM.high + CROWN.high;
  return dome.ball([0.9, 0.9, 0.9], [0, top - 0.2, 0], INK.gold, {}, 1).rod(0.12, 2, [0, top, 0], INK.gold);
}

/** A straight bar from one point to another. */
export function beam(place: Sculpture, from: Triple, to: Triple, thick: number, colour: number): void {
  const [dx, dy, dz] = [to[0] - from[0], to[1] - from[1], to[2] - from[2]];
  const length = Math.hypot(dx, dy, dz);
  // A bar grows upward from its start, so it is first tilted off the vertical and then turned
  // towards its end. The two points must differ, as the length is a divisor.
  const turn: Triple = [Math.acos(dy / length), Math.atan2(dx, dz), 0];
  place.box([thick, length, thick], from, colour, { turn });
}
