import { hangingGardenFixture } from "./hanging-garden";
import { type LanternShoalLayout, lanternShoalFixture } from "./lantern-shoal";
import type { CellPoint, CellRect, ExpeditionStation } from "./types";

/** What one sees of the two open expeditions: their ground, what stands on it, and what has been done there. */

export interface OpenSite {
  kind: "LANTERN_SHOAL" | "HANGING_GARDEN";
  grounds: readonly OpenGround[];
  stations: readonly ExpeditionStation[];
  /** The creatures that have come out, each in its place or behind whoever leads it. */
  lanterns: readonly { index: number; cell: CellPoint; isSafe: boolean; leader?: string | null }[];
  /** Where the seeds lie, or who carries them. */
  seeds: readonly { index: number; cell: CellPoint; carrier: string | null; isPlanted: boolean }[];
  /** Stations and beds whose secret is known. */
  revealed: readonly string[];
  isInBloom: boolean;
}

/** What lies behind a crossing is seen before one can go there. */
export interface OpenGround extends CellRect {
  kind: "reef" | "refuge" | "platform" | "bridge";
  isOpen: boolean;
}

/** What a crew has found and done there, as far as it changes the ground. */
export interface SiteProgress {
  kind?: string;
  seed: number;
  band: string;
  spottedSockets?: readonly string[];
  creatures?: readonly {
    index: number;
    socketId: string;
    state: string;
    checkpoint: number;
    operator?: string | null;
  }[];
  crossings?: readonly { id: string; grown: boolean }[];
  revealedBeds?: readonly string[];
  vessels?: readonly { index: number; carrier: string | null; planted: boolean; bedId: string | null }[];
  bloomAnchored?: boolean;
}

/** Nothing for the Observatory, which is a room. */
export function openSiteOf(encounter: SiteProgress): OpenSite | undefined {
  if (encounter.kind === "LANTERN_SHOAL") return shoalSite(encounter);
  return encounter.kind === "HANGING_GARDEN" ? gardenSite(encounter) : undefined;
}

function shoalSite({ seed, band, creatures = [], spottedSockets = [] }: SiteProgress): OpenSite {
  const layout = lanternShoalFixture(seed, band);
  return {
    kind: "LANTERN_SHOAL",
    grounds: layout.terraces.map((terrace) => ({ ...terrace, isOpen: true })),
    stations: layout.stations,
    lanterns: creatures
      .filter(({ state }) => state !== "hidden")
      .map((creature) => ({
        index: creature.index,
        cell: lanternCell(layout, creature),
        isSafe: creature.state === "rescued",
        leader: creature.operator,
      })),
    seeds: [],
    revealed: spottedSockets,
    isInBloom: false,
  };
}

/** It waits in its socket, then at the last mark of the current that it was led to, and at last in the refuge. */
function lanternCell(
  { stations, creatures }: LanternShoalLayout,
  { index, socketId, state, checkpoint }: NonNullable<SiteProgress["creatures"]>[number],
): CellPoint {
  const { checkpoints = [], refugeId } = creatures[index] ?? {};
  const place = state === "rescued" ? refugeId : (checkpoints[checkpoint - 1] ?? socketId);
  return stations.find(({ id }) => id === place)?.cell ?? stations[0].cell;
}

function gardenSite(encounter: SiteProgress): OpenSite {
  const { seed, band, crossings = [], vessels = [], revealedBeds = [], bloomAnchored = false } = encounter;
  const isGrown = (id?: string) => crossings.some((crossing) => crossing.grown && crossing.id === id);
  const { terraces, bridges, stations } = hangingGardenFixture(seed, band);
  const grounds: OpenGround[] = [
    ...terraces.map(({ alwaysOpen, requiresCrossing, ...platform }) => ({
      ...platform,
      kind: "platform" as const,
      isOpen: alwaysOpen || isGrown(requiresCrossing),
    })),
    ...bridges
      .filter(({ crossingId }) => isGrown(crossingId))
      .map((bridge) => ({ ...bridge, kind: "bridge" as const, isOpen: true })),
  ];
  const open = grounds.filter(({ isOpen }) => isOpen);
  return {
    kind: "HANGING_GARDEN",
    grounds,
    lanterns: [],
    stations: stations.filter(({ cell }) => open.some((ground) => holds(ground, cell))),
    seeds: vessels.flatMap(({ index, carrier, planted: isPlanted, bedId }) => {
      const place = isPlanted ? `plant-${bedId}` : `seed-${index}`;
      const cell = stations.find(({ id }) => id === place)?.cell;
      return cell ? [{ index, carrier, isPlanted, cell }] : [];
    }),
    revealed: [...revealedBeds, ...crossings.filter(({ grown }) => grown).map(({ id }) => id)],
    isInBloom: bloomAnchored,
  };
}

function holds({ x, y, width, height }: CellRect, cell: CellPoint): boolean {
  return cell.x >= x && cell.x < x + width && cell.y >= y && cell.y < y + height;
}
