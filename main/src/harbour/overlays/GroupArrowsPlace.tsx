import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { isHouseDoor } from "@brindova/content/usables";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { cutterBerthCache } from "../../engine3d/frameRecords/cutter";
import { COASTAL_SKIFF } from "../../engine3d/sceneFrame/build";
import { personId } from "../../scene/personId";
import { offsetBetween, ownCrew, ownEntity } from "../scene/place";
import { useCovered } from "../shell/availability";
import { crewArrowMembers, explorerRoster, isCrewActive } from "../shell/roster";
import { useShellServices } from "../shell/shell";
import { useShell } from "../shell/store";
import { openWorldMap } from "../shell/view";
import { GroupArrowLayer } from "./GroupArrowLayer";

interface GroupArrowsPlaceProps {
  leftHand: boolean;
  reducedMotion: boolean;
}

/** Nothing is worked out for a player who is alone and has marked no place. */
export function GroupArrowsPlace(props: GroupArrowsPlaceProps) {
  const hasArrows = useShell(({ snapshot }) => {
    const crew = snapshot ? ownCrew(snapshot.game) : undefined;
    return crew?.group?.waypoint !== undefined || isCrewActive(crew);
  });
  return hasArrows ? <CrewArrows {...props} /> : null;
}

function CrewArrows(props: GroupArrowsPlaceProps) {
  const shell = useShellServices();
  const snapshot = useShell((state) => state.snapshot);
  const selected = useShell((state) => state.selected);
  const guidedTo = useShell((state) => state.guidedTo);
  const isCovered = useCovered("arrows");
  const isFree = useShell(({ worldView }) => worldView.mode === "free");
  if (!snapshot) return null;
  const { game } = snapshot;
  const crew = ownCrew(game);
  const own = ownEntity(snapshot);
  const people = explorerRoster(snapshot, shell.social.friends);
  return (
    <GroupArrowLayer
      {...props}
      members={crewArrowMembers(people, crew, { selected, guidedTo })}
      waypoint={crew?.group?.waypoint}
      playerPos={own}
      keptClear={own ? placesNear(game, own, [selected, guidedTo]) : []}
      projectWorldPoints={() => shell.model.projectWorldPoints}
      hidden={isCovered || isFree}
      onClickMember={(id) => {
        shell.model.selectTarget?.(personId(id));
        const member = people.find(({ accountId }) => accountId === id);
        if (member && own) shell.model.lookTowards = offsetBetween(game, member, own);
      }}
      onClickWaypoint={() => openWorldMap(shell)}
    />
  );
}

/** In world units. */
const NEAR = 640;
/** How far they reach to each side: a door, the rock around the mouth of a cave, and a boat. */
const DOOR_M = 0.6;
const CAVE_M = 4.5;
const BOAT_M = 3;

/** The boat lies in the water off the landing where players board it. */
const berthOf = cutterBerthCache();

/** Doors, caves and the player's boat nearby, with what the player has chosen or is led to. */
function placesNear(
  { targets }: GameState,
  own: Readonly<Point>,
  wanted: readonly (string | null | undefined)[],
): (Readonly<Point> & { reachM: number })[] {
  const used = targets.filter((target) => wanted.includes(target.id) || isHouseDoor(target));
  const landing = targets.find(({ id }) => id === COASTAL_SKIFF);
  const boat = landing && (berthOf(landing.x, landing.y) ?? landing);
  return [
    ...used.map(({ x, y }) => ({ x, y, reachM: DOOR_M })),
    ...(boat ? [{ x: boat.x, y: boat.y, reachM: BOAT_M }] : []),
    ...SEA_CAVE_ENTRANCES.map(({ x, y }) => ({ x, y, reachM: CAVE_M })),
  ].filter((place) => pointDistance(place, own) < NEAR);
}
