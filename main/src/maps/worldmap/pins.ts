/*
 * Finds out what a press on the world map means and describes it as a pin with a title, a subtitle
 * and a place. The markers are first turned into candidates, which leaves out what the layers
 * hide, and each candidate keeps the object it came from. A pressed label is matched to that
 * object by identity; without a match the closest candidate within reach wins, and failing that
 * the tile under the press. The other functions write the pins for each kind of place, and some of
 * their wording is exported.
 */
import { PLACED_GATHERING_CIRCUITS } from "@brindova/content/gathering-circuits/placed";
import { SEA_CAVE_ENTRANCES, type SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import { type TileRef, tileAtPoint, tileRefCenter } from "@brindova/content/world-geography/tiles";
import { type Point, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { t } from "../../i18n";
import { toldHere } from "../../i18n/told";
import { waypointName } from "../../i18n/waypoint-name";
import { placeOnWorldMap, type QuestStepGuidance } from "../questStep";
import { circuitPin, hitGatheringCircuit } from "./circuits";
import { type MapPin, tilesAway } from "./MapPin";
import {
  type HouseRelation,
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

/**
 * What the map shows at one moment. An empty list of landmarks has a meaning of its own: the
 * player's houses are then taken from the structures instead.
 */
export interface MapMarkers {
  player: Point;
  relations: MapRelations;
  layers: MapLayers;
  structures: readonly MapStructure[];
  landmarks: readonly WorldLandmark[];
  peers: readonly MapPeer[];
  cities: readonly MapCity[];
  hasCircuits: boolean;
  groupWaypoint?: (Point & { label?: string }) | null;
  companionMeeting?: (Point & { name: string }) | null;
  questGuidance?: QuestStepGuidance | null;
}

/** A place that can be pressed. The bias decides between those that lie close together. */
interface Candidate {
  /**
   * The source object itself. Labels have to hand back this same object, since a copy with equal
   * fields would not be found.
   */
  of: object;
  pin: MapPin;
  /**
   * Pixels taken off the distance when scores are compared; it does not widen the reach.
   */
  bias: number;
}

/**
 * In screen pixels, so the reach feels the same at every zoom.
 */
const HIT_RADIUS = 18;

export function tilePin(tile: TileRef): MapPin {
  const { x, y } = tileRefCenter(tile);
  return { kind: "tile", title: t("map.tile", { id: tile.id }, "Tile {{id}}"), subtitle: "", wx: x, wy: y };
}

/** What the label under a press names, else the marker there, else the tile. */
export function pinAt(view: WorldMapView, x: number, y: number, markers: MapMarkers, named?: object): MapPin {
  // The order matters: a name beats any marker under the press, and the distance counts only when
  // the name led nowhere.
  const { player } = markers;
  const shown = candidates(markers);
  // Circuits are not among the candidates, so a named one is looked up in the placed list, without
  // asking hasCircuits.
  const namedCircuit = PLACED_GATHERING_CIRCUITS.find((circuit) => circuit === named);
  if (namedCircuit) return circuitPin(namedCircuit, player);
  // Only shown candidates are searched, so the name of something on a hidden layer does not open
  // its pin.
  const pinOfName = shown.find(({ of }) => of === named)?.pin;
  if (pinOfName) return pinOfName;
  // Where many names share a place, some stand far from it.
  const landmark = markers.landmarks.find((one) => one === named);
  // Reached by a landmark that gave no candidate, such as a craft quarter. The tile is taken from
  // the landmark's own place and not from the press.
  if (landmark) return tilePin(tileAtPoint(landmark.x, landmark.y));
  let best: { pin: MapPin; score: number } | undefined;
  const offer = (pin: MapPin, distance: number, bias: number) => {
    // The lower score wins and on a tie the earlier offer stays. An explorer 5 pixels away scores
    // 5 - 4 = 1, a house 3 pixels away 3 - 2 = 1, and the explorer, offered first, is kept.
    const score = distance - bias;
    if (distance <= HIT_RADIUS && (!best || score < best.score)) best = { pin, score };
  };
  for (const { pin, bias } of shown) {
    const at = mapWorldToScreen(view, pin.wx, pin.wy);
    offer(pin, Math.hypot(at.x - x, at.y - y), bias);
  }
  // Circuits are offered last, with a bias of 1: above a plain cave's 0, but below the 2 of a cave
  // to which the player is led.
  const circuit = markers.hasCircuits && hitGatheringCircuit(view, x, y, player.x, player.y, HIT_RADIUS);
  if (circuit) offer(circuit.pin, circuit.distance, 1);
  if (best) return best.pin;
  const point = mapScreenToWorld(view, x, y);
  // A press may fall below the foot of the world. The height itself is already one past the last
  // row, hence the 1 taken off.
  return tilePin(tileAtPoint(point.x, Math.min(point.y, WORLD_DIMENSIONS.height - 1)));
}

/**
 * Lists the places that can be pressed just now. Its order settles ties in pinAt, so explorers
 * come before houses and houses before cities and caves.
 */
function candidates(markers: MapMarkers): Candidate[] {
  const { player, relations, layers, structures, landmarks, peers, cities } = markers;
  const shownPeers = peers
    .map((peer) => ({ peer, role: peerMapRole(peer, relations) }))
    .filter(({ role }) => isPeerShown(role, layers));
  // Landmarks bring cabins of their own, so adding the structures as well would offer the player's
  // house twice.
  const ownHouses = landmarks.length === 0 && layers.homes ? structures : [];
  return [
    ...shownPeers.map(({ peer, role }) => ({ of: peer, pin: peerPin(peer, role, player), bias: 4 })),
    ...ownHouses
      .filter((structure) => isOwnHouse(structure, relations))
      .map((house) => ({ of: house, pin: ownHousePin(house, player), bias: 2 })),
    ...landmarks.flatMap((landmark) => {
      // A landmark that is hidden or has no pin of its own gives nothing and drops out of the
      // list.
      const found = landmarkCandidate(landmark, markers);
      return found ? [{ of: landmark, ...found }] : [];
    }),
    ...cities.map((city) => ({ of: city, pin: cityPin(city, player), bias: 1 })),
    ...SEA_CAVE_ENTRANCES.map((cave) => ({ of: cave, pin: cavePin(cave), bias: 0 })),
    ...goals(markers),
  ];
}

/** Where the player is led. */
function goals(markers: MapMarkers): Candidate[] {
  const { questGuidance, groupWaypoint, companionMeeting, layers, player } = markers;
  const found: Candidate[] = [];
  const add = (of: object, at: Point, name: string) => {
    // A cave tells more of itself, and a quarry lies right beside one.
    const cave = SEA_CAVE_ENTRANCES.find(({ x, y }) => x === at.x && y === at.y);
    // The cave's pin replaces the plain one, and its bias of 2 lifts it over a quarry's 1. With
    // both right under the press the scores are -2 and -1, so the cave wins.
    const pin = cave ? cavePin(cave) : placePin(at, tilesAway(player, at), name);
    found.push({ of, pin, bias: cave ? 2 : 0 });
  };
  // Guidance that has no place on the world map adds no goal.
  const step = questGuidance && placeOnWorldMap(questGuidance);
  // The candidate stands for the whole guidance and not for its point, because the label on the
  // map names the guidance.
  if (step) add(questGuidance, step, toldHere(questGuidance.label));
  // Of the three goals only this one obeys a layer; the story and the companion are offered
  // whatever the layers say.
  if (groupWaypoint && layers.group) add(groupWaypoint, groupWaypoint, waypointName(t, groupWaypoint));
  if (companionMeeting) add(companionMeeting, companionMeeting, toldHere(companionMeeting.name));
  return found;
}

/** Those of players keep their names. */
export const landmarkName = ({ templateId, ownerName }: WorldLandmark) =>
  templateId === "CRAFT_QUARTER" || ownerName === "Expedition Cutter" ? toldHere(ownerName) : ownerName;

/** "Lv 1–2" */
export const levelRange = (place: { levelRange: string }) =>
  t("vitals.levelShort", { level: place.levelRange.replace("Lv ", "") }, "Lv {{level}}");

/**
 * A named place is still of the kind "tile"; only its title and subtitle tell it from a bare one.
 */
const placePin = ({ x, y }: Point, subtitle: string, title: string): MapPin => ({
  kind: "tile",
  title,
  subtitle,
  wx: x,
  wy: y,
});

/**
 * Has no default case, so a role added to PeerRole needs its own case here.
 */
function roleName(role: PeerRole): string {
  switch (role) {
    case "leader":
      return t("map.role.leader", {}, "Group Leader");
    case "group":
      return t("map.role.group", {}, "Group Member");
    case "guild":
      return t("map.role.guild", {}, "Guild Member");
    case "friend":
      return t("map.role.friend", {}, "Friend");
    case "other":
      return t("map.role.other", {}, "Explorer");
  }
}

const levelText = (level: number) => t("vitals.levelShort", { level }, "Lv {{level}}");
const tierText = (tier: number) => t("map.tier", { tier }, "Tier {{tier}}");

export const yourHouse = () => t("map.yourHouse", {}, "Your House");
export const houseOf = (name: string) => t("map.houseOf", { name }, "{{name}}'s House");

/**
 * Used in the subtitle, where houses of strangers become a homestead; the owner's name is in the
 * title.
 */
function houseKind(relation: HouseRelation): string {
  if (relation === "self") return yourHouse();
  return relation === "guild"
    ? t("map.guildMemberHouse", {}, "Guild Member House")
    : t("map.homestead", {}, "Homestead");
}

function peerPin(peer: MapPeer, role: PeerRole, player: Point): MapPin {
  // A level that is missing or 0 is falsy and is filtered out below, so no empty part is left
  // between the dots.
  const facts = [roleName(role), peer.level && levelText(peer.level), tilesAway(player, peer)];
  return {
    kind: "peer",
    title: tagged(peer.guildTag, peer.name || peer.username || roleName("other")),
    subtitle: facts.filter(Boolean).join(" · "),
    wx: peer.x,
    wy: peer.y,
    peerId: peer.id,
  };
}

function ownHousePin(house: MapStructure, player: Point): MapPin {
  const subtitle = `${t("map.yourHomestead", {}, "Your Homestead")} · ${tilesAway(player, house)}`;
  return { kind: "house", title: yourHouse(), subtitle, wx: house.x, wy: house.y };
}

/**
 * Chooses the pin by templateId and checks the matching layer. The result is undefined both for a
 * hidden landmark and for a template that has no pin.
 */
function landmarkCandidate(landmark: WorldLandmark, markers: MapMarkers): Omit<Candidate, "of"> | undefined {
  const { relations, layers, player } = markers;
  const { templateId, ownerName, guildTag, tier, x, y } = landmark;
  const place = { wx: x, wy: y };
  const away = tilesAway(player, landmark);
  if (templateId === "CABIN") {
    const relation = houseRelation(landmark, relations);
    // A guild mate's cabin follows the guild layer; the player's own and those of strangers follow
    // the homes layer.
    if (!(relation === "guild" ? layers.guild : layers.homes)) return undefined;
    const title = relation === "self" ? yourHouse() : houseOf(tagged(guildTag, ownerName));
    const subtitle = `${houseKind(relation)} · ${tierText(tier)} · ${away}`;
    return { pin: { kind: "house", title, subtitle, ...place }, bias: 2 };
  }
  // With the layer off this falls through to the undefined at the end, and so does the gateway
  // below.
  if (templateId === "GUILD_CHAPTERHOUSE" && layers.guild) {
    const subtitle = `${t("map.guildHall", {}, "Guild Hall")} · ${tierText(tier)} · ${away}`;
    const title = t("map.chapterhouse", { name: ownerName }, "{{name}} Chapterhouse");
    return { pin: { kind: "guild_hall", title, subtitle, ...place }, bias: 2 };
  }
  if (templateId === "WAYGATE_PORTAL" && layers.waygates) {
    const subtitle = `${t("map.foundGateway", {}, "Discovered Gateway")} · ${away}`;
    return { pin: { kind: "waygate", title: toldHere(ownerName), subtitle, ...place }, bias: 0 };
  }
  return undefined;
}

function cityPin(city: MapCity, player: Point): MapPin {
  // The city's name is shown as it is, while the name of its era goes through toldHere.
  const { name, era, eraName, citizenCount, x, y } = city;
  const facts = [
    t("map.era", { era, name: toldHere(eraName) }, "Era {{era}} ({{name}})"),
    t("map.citizens", { citizens: citizenCount }, "{{citizens}} citizens"),
    tilesAway(player, city),
  ];
  const subtitle = facts.join(" · ");
  return { kind: "city", title: name, subtitle, wx: x, wy: y };
}

export function cavePin(cave: SeaCaveEntrance): MapPin {
  // The pin carries a detail text but no distance, so it needs no player and goals can use it
  // unchanged.
  const { name, recommendedLevel, description, x, y } = cave;
  const subtitle = t(
    "map.seaCave",
    { level: recommendedLevel },
    "Public Sea-Cave · Recommended Lv {{level}}",
  );
  return { kind: "cave", title: toldHere(name), subtitle, detail: toldHere(description), wx: x, wy: y };
}
