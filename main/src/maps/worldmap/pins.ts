import { SEA_CAVE_ENTRANCES, type SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import { type TileRef, tileAtPoint, tileRefCenter } from "@brindova/content/world-geography/tiles";
import { type Point, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { type QuestGuidance, questGoal } from "../minimap/radar";
import { hitGatheringCircuit } from "./circuits";
import { type MapPin, tilesAway } from "./MapPin";
import {
  houseRelation,
  isOwnHouse,
  isPeerShown,
  type MapCity,
  type MapLayers,
  type MapPeer,
  type MapRelations,
  type MapStructure,
  type PeerRole,
  peerMapRole,
  tagged,
} from "./relations";
import { mapScreenToWorld, mapWorldToScreen, type WorldMapView } from "./view";

export interface MapMarkers {
  player: Point;
  relations: MapRelations;
  layers: MapLayers;
  structures: readonly MapStructure[];
  landmarks: readonly WorldLandmark[];
  peers: readonly MapPeer[];
  cities: readonly MapCity[];
  questGuidance?: QuestGuidance | null;
}

/** A place that can be pressed. The bias decides between those that lie close together. */
interface Candidate {
  pin: MapPin;
  bias: number;
}

export const HIT_RADIUS = 18;

const LABEL_HALF_PX = 9;
const HALF_LETTER_PX = 3.4;

/** Where the next step of the player's story is marked and named. */
export function storyOnMap(view: WorldMapView, guidance: QuestGuidance) {
  const goal = guidance.point ?? guidance.place;
  if (!goal) return undefined;
  const at = mapWorldToScreen(view, goal.x, goal.y);
  // Coasts where one begins lie at the edge of the map: the name stays whole.
  const half = guidance.label.length * HALF_LETTER_PX;
  const labelX = Math.max(half, Math.min(view.width - half, at.x));
  return { at, half, labelX, labelY: at.y - 14 };
}

export function storyPin(guidance: QuestGuidance, player: Point): MapPin | undefined {
  const goal = guidance.point ?? guidance.place;
  if (!goal) return undefined;
  const place = { wx: goal.x, wy: goal.y, way: questGoal(guidance) };
  return { kind: "story", title: guidance.label, subtitle: tilesAway(player, goal), ...place };
}

export function tilePin(tile: TileRef): MapPin {
  const { x, y } = tileRefCenter(tile);
  return { kind: "tile", title: `Tile ${tile.id}`, subtitle: "", wx: x, wy: y };
}

/** The marker under a press, else the tile. */
export function pinAt(view: WorldMapView, x: number, y: number, markers: MapMarkers): MapPin {
  const { questGuidance, player } = markers;
  const story = questGuidance && storyOnMap(view, questGuidance);
  const ofStory = questGuidance && storyPin(questGuidance, player);
  const isOnName =
    story && Math.abs(x - story.labelX) <= story.half && Math.abs(y - story.labelY) <= LABEL_HALF_PX;
  // The player's story is written over all else.
  if (ofStory && isOnName) return ofStory;
  let best: { pin: MapPin; score: number } | undefined;
  const offer = (pin: MapPin, distance: number, bias: number) => {
    const score = distance - bias;
    if (distance <= HIT_RADIUS && (!best || score < best.score)) best = { pin, score };
  };
  for (const { pin, bias } of candidates(markers)) {
    const at = mapWorldToScreen(view, pin.wx, pin.wy);
    offer(pin, Math.hypot(at.x - x, at.y - y), bias);
  }
  if (story && ofStory) offer(ofStory, Math.hypot(story.at.x - x, story.at.y - y), 3);
  const circuit = hitGatheringCircuit(view, x, y, player.x, player.y, HIT_RADIUS);
  if (circuit) offer(circuit.pin, circuit.distance, 1);
  if (best) return best.pin;
  const point = mapScreenToWorld(view, x, y);
  return tilePin(tileAtPoint(point.x, Math.min(point.y, WORLD_DIMENSIONS.height - 1)));
}

function candidates(markers: MapMarkers): Candidate[] {
  const { player, relations, layers, structures, landmarks, peers, cities } = markers;
  const shownPeers = peers
    .map((peer) => ({ peer, role: peerMapRole(peer, relations) }))
    .filter(({ role }) => isPeerShown(role, layers));
  const ownHouses = landmarks.length === 0 && layers.homes ? structures : [];
  return [
    ...shownPeers.map(({ peer, role }) => ({ pin: peerPin(peer, role, player), bias: 4 })),
    ...ownHouses
      .filter((structure) => isOwnHouse(structure, relations))
      .map((house) => ({ pin: ownHousePin(house, player), bias: 2 })),
    ...landmarks.flatMap((landmark) => landmarkCandidate(landmark, markers) ?? []),
    ...cities.map((city) => ({ pin: cityPin(city, player), bias: 1 })),
    ...SEA_CAVE_ENTRANCES.map((cave) => ({ pin: cavePin(cave), bias: 0 })),
  ];
}

const ROLE_LABELS: Record<PeerRole, string> = {
  leader: "Group Leader",
  group: "Group Member",
  guild: "Guild Member",
  friend: "Friend",
  other: "Explorer",
};

function peerPin(peer: MapPeer, role: PeerRole, player: Point): MapPin {
  const facts = [ROLE_LABELS[role], peer.level && `Lv ${peer.level}`, tilesAway(player, peer)];
  return {
    kind: "peer",
    title: tagged(peer.guildTag, peer.name || peer.username || "Explorer"),
    subtitle: facts.filter(Boolean).join(" · "),
    wx: peer.x,
    wy: peer.y,
    peerId: peer.id,
  };
}

function ownHousePin(house: MapStructure, player: Point): MapPin {
  const subtitle = `Your Homestead · ${tilesAway(player, house)}`;
  return { kind: "house", title: "Your House", subtitle, wx: house.x, wy: house.y };
}

function landmarkCandidate(landmark: WorldLandmark, markers: MapMarkers): Candidate | undefined {
  const { relations, layers, player } = markers;
  const { templateId, ownerName, guildTag, tier, x, y } = landmark;
  const place = { wx: x, wy: y };
  const away = tilesAway(player, landmark);
  if (templateId === "CABIN") {
    const relation = houseRelation(landmark, relations);
    if (!(relation === "guild" ? layers.guild : layers.homes)) return undefined;
    const title = relation === "self" ? "Your House" : `${tagged(guildTag, ownerName)}'s House`;
    const kind = { self: "Your House", guild: "Guild Member House", other: "Homestead" }[relation];
    return { pin: { kind: "house", title, subtitle: `${kind} · Tier ${tier} · ${away}`, ...place }, bias: 2 };
  }
  if (templateId === "GUILD_CHAPTERHOUSE" && layers.guild) {
    const subtitle = `Guild Hall · Tier ${tier} · ${away}`;
    return { pin: { kind: "guild_hall", title: `${ownerName} Chapterhouse`, subtitle, ...place }, bias: 2 };
  }
  if (templateId === "WAYGATE_PORTAL" && layers.waygates) {
    const subtitle = `Discovered Gateway · ${away}`;
    return { pin: { kind: "waygate", title: ownerName, subtitle, ...place }, bias: 0 };
  }
  return undefined;
}

function cityPin(city: MapCity, player: Point): MapPin {
  const { name, era, eraName, citizenCount, x, y } = city;
  const subtitle = `Era ${era} (${eraName}) · ${citizenCount} citizens · ${tilesAway(player, city)}`;
  return { kind: "city", title: name, subtitle, wx: x, wy: y };
}

export function cavePin({ name, recommendedLevel, description, x, y }: SeaCaveEntrance): MapPin {
  const subtitle = `Public Sea-Cave · Recommended Lv ${recommendedLevel}`;
  return { kind: "cave", title: name, subtitle, detail: description, wx: x, wy: y };
}
