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
      projectWorldPoints={() => shell.model.projectWorldPoints}
      hidden={isCovered || isFree}
      onClickMember={(id) => {
        // Whoever only looks somebody up keeps their way.
        shell.model.selectTarget?.(`peer:${id}`);
        const member = people.find(({ accountId }) => accountId === id);
        if (member && own) shell.model.lookTowards = offsetBetween(game, member, own);
      }}
      onClickWaypoint={() => openWorldMap(shell)}
    />
  );
}
