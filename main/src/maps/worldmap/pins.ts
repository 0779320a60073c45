import { PLACED_GATHERING_CIRCUITS } from "@brindova/content/gathering-circuits/placed";
import { SEA_CAVE_ENTRANCES, type SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import { type TileRef, tileAtPoint, tileRefCenter } from "@brindova/content/world-geography/tiles";
import { type Point, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { STARTER_ISLAND_PLACES } from "@brindova/content/world-terrain/starter-island-features";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { toldHere } from "../../i18n/told";
import { type QuestStepGuidance, questGoal } from "../questStep";
import { circuitPin, hitGatheringCircuit } from "./circuits";
import { type MapPin, tilesAway, wayTo } from "./MapPin";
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
  questGuidance?: QuestStepGuidance | null;
}

/** A place that can be pressed. The bias decides between those that lie close together. */
interface Candidate {
  of: object;
  pin: MapPin;
  bias: number;
}

export const HIT_RADIUS = 18;

export function storyPin(guidance: QuestStepGuidance, player: Point): MapPin | undefined {
  const goal = guidance.point ?? guidance.place;
  if (!goal) return undefined;
  const place = { wx: goal.x, wy: goal.y, way: questGoal(guidance) };
  return { kind: "story", title: toldHere(guidance.label), subtitle: tilesAway(player, goal), ...place };
}

export function tilePin(tile: TileRef, player: Point): MapPin {
  const { x, y } = tileRefCenter(tile);
  const detail = tilesAway(player, { x, y });
  return {
    kind: "tile",
    title: `Tile ${tile.id}`,
    subtitle: "",
    detail,
    wx: x,
    wy: y,
    way: wayTo(player, { x, y }),
  };
}

/** What the label under a press names, else the marker there, else the tile. */
export function pinAt(view: WorldMapView, x: number, y: number, markers: MapMarkers, named?: object): MapPin {
  const { questGuidance, player } = markers;
  const story = questGuidance && storyPin(questGuidance, player);
  if (story && named === questGuidance) return story;
  const shown = candidates(markers);
  const pinOfName = shown.find(({ of }) => of === named)?.pin ?? otherPinNamed(named, markers);
  if (named && pinOfName) return pinOfName;
  let best: { pin: MapPin; score: number } | undefined;
  const offer = (pin: MapPin, distance: number, bias: number) => {
    const score = distance - bias;
    if (distance <= HIT_RADIUS && (!best || score < best.score)) best = { pin, score };
  };
  for (const { pin, bias } of shown) {
    const at = mapWorldToScreen(view, pin.wx, pin.wy);
    offer(pin, Math.hypot(at.x - x, at.y - y), bias);
  }
  if (story) {
    const at = mapWorldToScreen(view, story.wx, story.wy);
    offer(story, Math.hypot(at.x - x, at.y - y), 3);
  }
  const circuit = hitGatheringCircuit(view, x, y, player.x, player.y, HIT_RADIUS);
  if (circuit) offer(circuit.pin, circuit.distance, 1);
  if (best) return best.pin;
  const point = mapScreenToWorld(view, x, y);
  return tilePin(tileAtPoint(point.x, Math.min(point.y, WORLD_DIMENSIONS.height - 1)), player);
}

function candidates(markers: MapMarkers): Candidate[] {
  const { player, relations, layers, structures, landmarks, peers, cities } = markers;
  const shownPeers = peers
    .map((peer) => ({ peer, role: peerMapRole(peer, relations) }))
    .filter(({ role }) => isPeerShown(role, layers));
  const ownHouses = landmarks.length === 0 && layers.homes ? structures : [];
  return [
    ...shownPeers.map(({ peer, role }) => ({ of: peer, pin: peerPin(peer, role, player), bias: 4 })),
    ...ownHouses
      .filter((structure) => isOwnHouse(structure, relations))
      .map((house) => ({ of: house, pin: ownHousePin(house, player), bias: 2 })),
    ...landmarks.flatMap((landmark) => {
      const found = landmarkCandidate(landmark, markers);
      return found ? [{ of: landmark, ...found }] : [];
    }),
    ...cities.map((city) => ({ of: city, pin: cityPin(city, player), bias: 1 })),
    ...SEA_CAVE_ENTRANCES.map((cave) => ({ of: cave, pin: cavePin(cave), bias: 0 })),
  ];
}

/** What is pressed only by its name. */
function otherPinNamed(named: object | undefined, { landmarks, player }: MapMarkers): MapPin | undefined {
  const circuit = PLACED_GATHERING_CIRCUITS.find((one) => one === named);
  if (circuit) return circuitPin(circuit, player);
  const place = STARTER_ISLAND_PLACES.find((one) => one === named);
  if (place) return placePin(place, `${place.levelRange} · ${tilesAway(player, place)}`, place.name, player);
  const landmark = landmarks.find((one) => one === named);
  return landmark && placePin(landmark, tilesAway(player, landmark), landmark.ownerName, player);
}

const placePin = ({ x, y }: Point, subtitle: string, title: string, player: Point): MapPin => ({
  kind: "tile",
  title,
  subtitle,
  wx: x,
  wy: y,
  way: wayTo(player, { x, y }),
});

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

function landmarkCandidate(landmark: WorldLandmark, markers: MapMarkers): Omit<Candidate, "of"> | undefined {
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
