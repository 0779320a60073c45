import type { LivePlayer } from "./players";
import { unsaved } from "./unsaved";

/** How long somebody who sleeps is seen in bed: meanwhile they cannot walk. */
const IN_BED_MS = 4000;
/** Before the foot of the bed, where one gets up. */
const BEDSIDE = Object.freeze({ x: 64, y: 96 });
/** When the player gets up, and the stay in the house for which that holds. */
const bedOf = unsaved((_player: LivePlayer) => ({ until: 0, surfaceEpoch: -1 }));

export function isInBed(player: LivePlayer): boolean {
  const { until, surfaceEpoch } = bedOf(player);
  return until > Date.now() && surfaceEpoch === player.record.surfaceEpoch;
}

export function lieDown(player: LivePlayer): void {
  player.record.position = { ...BEDSIDE };
  Object.assign(bedOf(player), { until: Date.now() + IN_BED_MS, surfaceEpoch: player.record.surfaceEpoch });
}

export function getUp(player: LivePlayer): void {
  bedOf(player).until = 0;
}
