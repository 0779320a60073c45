/*
 * Decides what a player sees beside a hall about its Lookout Walk: nothing, a button that opens
 * the running project, a status line, or the form that plans a new one. LookoutWalkPlanner settles
 * who may plan, and reads the hall's board only for a player who isn't the owner, while no Walk
 * stands or is under way. Once that is settled it mounts Plan, which looks for ground through
 * freeSite and sends the site it found along with the request to open the project.
 */
import { BUILDING_TEMPLATES } from "@brindova/content/game/templates";
import { LOOKOUT_PARTS, lookoutNeighbourSites } from "@brindova/content/home-projects/sites";
import type { HomeProject } from "@brindova/protocol/families/homeProject";
import type { HallBoardView } from "@brindova/protocol/rest/halls";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import { useMemo } from "react";
import { useGame, usePending } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { useHallView } from "../../social/chat/hall/useHallView";
import { HALL_BOARD_PATH } from "../../social/hall";
import { HudButton } from "../../ui/HudButton";
import { useProjectSend } from "../useProject";
import { PartsList } from "./PartsList";

interface LookoutWalkPlannerProps {
  hall: WorldStructure;
  /** The Walk that is being built here. */
  project?: HomeProject;
  guide(projectId: string): void;
}

const READ_EVERY_MS = 5000;
const NEIGHBOURHOOD_TILES = 24;

/** A Lookout Walk beside an expanded hall, for its owner and its neighbours. */
export function LookoutWalkPlanner({ hall, project, guide }: LookoutWalkPlannerProps) {
  const { t, locale } = useI18n();
  const { worldStructures = [], you } = useGame();
  const stands = worldStructures.some(({ lookout }) => lookout?.hallId === hall.id);
  // The owner may plan without being a member, and a Walk that stands or is being built leaves
  // nothing to plan. In those cases the path below is null and membership isn't asked about.
  const asks = !stands && !project && hall.ownerId !== you.id;
  const path = asks ? `${HALL_BOARD_PATH}?hall=${encodeURIComponent(hall.id)}` : null;
  const { view, error } = useHallView<HallBoardView>(path, READ_EVERY_MS);
  // Nothing may return before this line, because the hooks above have to run in the same order on
  // each render.
  if (stands) return null;
  if (project) {
    return (
      <HudButton onPress={() => guide(project.id)}>
        {t("hall.openLookoutWalk", {}, "Open Lookout Walk")}
      </HudButton>
    );
  }
  // Plan stays away until a view arrives that names the player as a member. An error is told
  // first; after that, a view without membership asks the player to join, and no view at all means
  // that the answer is still awaited.
  if (asks && !view?.member) {
    const join = t("hall.joinToPlan", {}, "Join this neighbourhood from Events to plan its Lookout Walk.");
    return (
      <p role="status">
        {told(locale, error) ||
          (view ? join : t("hall.checkingAccess", {}, "Checking neighbourhood access…"))}
      </p>
    );
  }
  return <Plan hall={hall} structures={worldStructures} />;
}

function Plan({ hall, structures }: { hall: WorldStructure; structures: readonly WorldStructure[] }) {
  const { t } = useI18n();
  const pending = usePending();
  const send = useProjectSend();
  // A square and not a circle, with its edges included: for a hall at x 100, structures from x 76
  // to x 124 count. Only these are handed to the placement check.
  const near = structures.filter(
    ({ x, y }) => Math.abs(x - hall.x) <= NEIGHBOURHOOD_TILES && Math.abs(y - hall.y) <= NEIGHBOURHOOD_TILES,
  );
  // The same buildings come anew with every snapshot, and the ground is slow to look at.
  const layout = near.map(({ id, x, y, rotation }) => [id, x, y, rotation].join()).join(";");
  // biome-ignore lint/correctness/useExhaustiveDependencies: the layout says all that counts of the buildings
  const site = useMemo(() => freeSite(hall, near), [hall.id, layout]);
  // Without a free site there is nothing to send, so the button is left out altogether instead of
  // being disabled.
  if (!site) {
    return (
      <p>{t("hall.lookoutWalkHelp", {}, "The Lookout Walk needs clear, dry approaches beside this Hall.")}</p>
    );
  }
  return (
    <>
      <PartsList label={t("hall.lookoutWalkParts", {}, "Required Lookout parts")} parts={LOOKOUT_PARTS} />
      <HudButton
        look="primary"
        disabled={pending}
        onPress={() => send({ action: "open", template_id: "LOOKOUT_WALK", lookout_hall_id: hall.id, site })}
      >
        {t("hall.planLookoutWalk", {}, "Plan Lookout Walk")}
      </HudButton>
    </>
  );
}

type Site = Pick<WorldStructure, "x" | "y" | "rotation">;

/**
 * Takes the first candidate beside the hall that the placement rules don't refuse, in the order
 * that lookoutNeighbourSites gives them. The result is undefined when each one is refused.
 */
function freeSite(hall: WorldStructure, structures: readonly WorldStructure[]): Site | undefined {
  const { version } = BUILDING_TEMPLATES.LOOKOUT_WALK;
  // The id serves this check alone. Position and rotation are spread over it for each candidate,
  // and only those go into the request.
  const walk = { id: "lookout-walk", templateId: "LOOKOUT_WALK", version } as const;
  const sites = lookoutNeighbourSites(hall) as Site[];
  return sites.find((site) => !openLandPlacementError(structures, { ...walk, ...site }));
}
