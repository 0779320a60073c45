/*
 * Shows the maps with made-up positions around one fixed player at the cove. WorldMapScreen puts
 * the small map and the world map together, and LabyrinthMapScreen does the same for a maze taken
 * from the sample snapshot. Each screen keeps only whether its large map is open; the small map's
 * button opens it and the modal closes it.
 */
import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { computeCharacterStatsView, createStarterStats } from "@brindova/content/stats/record";
import { busySnapshot } from "@brindova/protocol/testing/snapshots";
import { useState } from "react";
import { MazeMapModal } from "../src/maps/labyrinth-map";
import { MiniMap } from "../src/maps/minimap";
import { WorldMapModal } from "../src/maps/worldmap";
import type { MapPeer } from "../src/maps/worldmap/relations";

const ignore = () => {};
const PLAYER = { playerX: DRIFTLINE_COVE.x, playerY: DRIFTLINE_COVE.y, playerHeading: -0.6, cameraYaw: 0.4 };
/**
 * Takes offsets from the player, so all samples move along if PLAYER does. at(-500, 700) lies 500
 * lower in x and 700 higher in y.
 */
const at = (dx: number, dy: number) => ({ x: PLAYER.playerX + dx, y: PLAYER.playerY + dy });

/**
 * One peer for each relation the map can be given here: the group's leader, another member of the
 * wing, a guild mate, a friend and a stranger who has only a username. Ruben counts as a guild
 * mate because his guildId equals the `playerGuildId` passed below.
 */
const PEERS: MapPeer[] = [
  {
    id: "1",
    name: "Anselm",
    ...at(-60_000, 20_000),
    isGroupLeader: true,
    inWing: true,
    canVisit: true,
    level: 9,
  },
  { id: "2", name: "Tove", ...at(-90_000, -52_000), inWing: true },
  { id: "3", name: "Ruben", ...at(-150_000, 90_000), guildId: "reeds", guildTag: "REED", level: 12 },
  { id: "4", name: "Ilse", ...at(-30_000, 80_000), isFriend: true },
  { id: "5", username: "wanderer", ...at(-200_000, 10_000) },
];
const stats = { ...createStarterStats("Shipwright"), level: 4, hp: 61, stamina: 12, xp: 210 };

/** A group on the starting coast, without a renderer behind the map. */
export function WorldMapScreen() {
  // Open from the start, so the large map is what one sees first. After closing it, the small map
  // can open it again.
  const [open, setOpen] = useState(true);
  const { worldLandmarks: landmarks } = busySnapshot().game;
  return (
    <main style={{ padding: 12 }}>
      <MiniMap
        {...PLAYER}
        structures={[{ ...at(-500, 700), templateId: "CABIN" }]}
        peers={[
          { ...at(1400, 1200), inWing: true },
          { ...at(-9000, 100), isFriend: true },
        ]}
        questGuidance={{ label: "The old pier", hint: "Walk west.", mode: "walk", point: at(-20_000, 9000) }}
        vitals={{ stats: computeCharacterStatsView(stats, "Shipwright", null) }}
        onOpenWorldMap={() => setOpen(true)}
      />
      <WorldMapModal
        {...PLAYER}
        open={open}
        landmarks={landmarks}
        playerId="0"
        playerGuildId="reeds"
        characterLevel={4}
        peers={PEERS}
        cities={[
          {
            id: "1",
            name: "Saltmere",
            era: 2,
            eraName: "Harbours",
            citizenCount: 31,
            ...at(-260_000, 120_000),
          },
        ]}
        groupWaypoint={{ ...at(-120_000, 60_000), label: "Old pier" }}
        isPlayerGroupLeader
        onSetGroupWaypoint={ignore}
        onClearGroupWaypoint={ignore}
        onGuidePeer={ignore}
        onVisitPeer={ignore}
        onClose={() => setOpen(false)}
      />
    </main>
  );
}

/** The small map inside a sea-cave. */
export function LabyrinthMapScreen() {
  // Starts closed, unlike the world map, because the small map is the subject here.
  const [open, setOpen] = useState(false);
  const { tunnelMaze: canned } = busySnapshot().game;
  // The snapshot's maze may be absent, and then the modal is left out too. Otherwise a copy is
  // made with the player's place in the maze set to 340, 300.
  const tunnelMaze = canned && { ...canned, x: 340, y: 300 };
  return (
    <main style={{ padding: 12 }}>
      <MiniMap
        {...PLAYER}
        tunnelMaze={tunnelMaze}
        onOpenWorldMap={ignore}
        onOpenMazeMap={() => setOpen(true)}
      />
      {tunnelMaze && <MazeMapModal open={open} tunnelMaze={tunnelMaze} onClose={() => setOpen(false)} />}
    </main>
  );
}
