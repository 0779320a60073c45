/*
 * Gathers what the placement shelves share: the plan's title, whether it may stand at its spot,
 * and the actions on it. The preview in the shell store holds position and rotation; turn and drop
 * write to it, while the other actions send its position to the game as commands. The shelves
 * spread the resulting Placement into PlacementFrame.
 */
import { BUILDING_DISPLAY_NAMES } from "@brindova/content/build-menu";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { GameState } from "@brindova/protocol/gameState";
import { fittingPlaceError } from "@brindova/rules/game/beside";
import { takesScenery } from "@brindova/rules/locomotion/scenery-guards";
import { useMemo } from "react";
import { useShellServices } from "../../../harbour/shell/shell";
import { useGame, usePending, useSend } from "../../../harbour/shell/world";
import { useI18n } from "../../../i18n";
import { buildingName } from "../../../i18n/content-names";
import { previewRefusal, previewStructure } from "../../../scene/buildings/placement";
import type { PlacementPreview } from "../../../scene/sceneModel";
import { planName } from "../catalogue";

/** Buildings that can't stand on a home island. */
const ALWAYS_ASHORE: readonly string[] = ["WAYBOARD", "PAVILION"];

type Place = CommandPayloads["BUILD_PLACE"];
type Fitting = Pick<Place, "cultivation_item_id" | "pavilion_components" | "wayboard_frame_id">;
type Project = Extract<CommandPayloads["HOME_PROJECT"], { action: "open" }>;

export interface Placement {
  preview: PlacementPreview;
  you: GameState["you"];
  title: string;
  /** Why it can't stand there. */
  refusal?: string;
  /** A tree or a rock goes once it is built there. */
  takesScenery: boolean;
  pending: boolean;
  /** The player builds one of these with others already. */
  hasProject: boolean;
  turn(): void;
  drop(): void;
  place(fitting?: Fitting): void;
  move(structureId: string): void;
  openProject(wish?: Omit<Project, "action" | "site">): void;
}

/** What all shelves of a plan on the ground have in common. */
export function usePlacement(preview: PlacementPreview): Placement {
  const { t } = useI18n();
  const { store } = useShellServices();
  const game = useGame();
  const pending = usePending();
  const send = useSend();
  const { you } = game;
  // The first refusal wins: the check against the player's own position counts only when
  // previewRefusal finds nothing. CommunityHallPlacement compares its refusal with that second
  // check to recognise it.
  const refusal =
    useMemo(() => previewRefusal(game, preview), [game, preview]) ??
    fittingPlaceError(you.worldLocation, preview);
  const { templateId, x, y, rotation } = preview;
  const { worldStructures } = game;
  const clearsGround = useMemo(
    () => takesScenery(worldStructures ?? [], previewStructure(preview)),
    [worldStructures, preview],
  );
  const drop = () => store.set({ preview: null });
  const where = { island_id: you.homeId, cell_x: x, cell_y: y, rotation };
  return {
    preview,
    you,
    refusal,
    takesScenery: you.openWorld === true && clearsGround,
    pending,
    drop,
    title: buildingName(t, templateId, BUILDING_DISPLAY_NAMES[templateId] ?? planName(templateId)),
    hasProject: (you.homeProjects ?? []).some(
      (project) =>
        project.owner && project.status === "open" && (project.templateId ?? "CHART_HOUSE") === templateId,
    ),
    // A turn from 270 gives 360, which wraps to 0, so four turns bring the plan back to its first
    // rotation.
    turn: () => store.set({ preview: { ...preview, rotation: ((rotation + 90) % 360) as typeof rotation } }),
    // The world flag is sent as true or left out. Outside the open world, only the templates in
    // ALWAYS_ASHORE carry it.
    place: (fitting) =>
      send("BUILD_PLACE", {
        ...where,
        template_id: templateId,
        ...fitting,
        ...((you.openWorld || ALWAYS_ASHORE.includes(templateId)) && { world: true as const }),
      }),
    move: (structure_id) => send("BUILD_MOVE", { ...where, structure_id, world: true }),
    // ChartHousePlacement calls this without a wish, so its command names no template; hasProject
    // likewise counts a project without a templateId as a CHART_HOUSE.
    openProject: (wish) =>
      send("HOME_PROJECT", { action: "open", site: { x, y, rotation }, ...wish }, () => {
        // The store is read afresh because the player may have chosen another plan since the
        // command was sent; a plan of a different template stays.
        if (store.get().preview?.templateId === templateId) drop();
      }),
  };
}
