/*
 * Links project screens to the world around the player. useProjectSend narrows the general send to
 * HOME_PROJECT requests. useProjectGuide tries three answers in turn: it starts the interaction
 * when the project is in reach, marks the way when its target is among the game's targets, and
 * otherwise tells how far off it is.
 */
import { projectSlotTarget } from "@brindova/content/home-projects/sites";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import type { CommandPayloads } from "@brindova/protocol/commands";
import { planeDistance } from "@brindova/rules/game/tiles";
import { useShellServices } from "../harbour/shell/shell";
import { guideTo } from "../harbour/shell/view";
import { useActor, useGame, usePlaceOnMap, useSend } from "../harbour/shell/world";
import { blueprintName, useProjectLabels } from "./labels";

export type ProjectSend = (request: CommandPayloads["HOME_PROJECT"], succeeded?: () => void) => void;

export function useProjectSend(): ProjectSend {
  const send = useSend();
  return (request, succeeded) => send("HOME_PROJECT", request, succeeded);
}

/** Opens a project for whoever is there, and tells all others the way. */
export function useProjectGuide(leave: () => void): (projectId: string) => void {
  const shell = useShellServices();
  const { targets, you } = useGame();
  const actor = useActor();
  const place = usePlaceOnMap();
  const send = useSend();
  const { t } = useProjectLabels();
  return (projectId) => {
    const project = you.homeProjects?.find(({ id }) => id === projectId);
    // An unknown id ends here, before leave is called, so the screen stays as it was.
    if (!project) return;
    const target = projectSlotTarget(project.id, project.site, project.templateId);
    // From here on the screen is left whichever branch follows.
    leave();
    if (actor && planeDistance(actor, target) <= target.range) {
      send("INTERACT_START", { target_id: target.id });
    } else if (targets.some(({ id }) => id === target.id)) {
      guideTo(shell, target.id);
      const name = blueprintName(project);
      shell.notices.notify(t("project.walkToMarkedSite", { name }, "Walk to the marked {{name}} project."));
    } else if (place) {
      // The distance comes in world units, so it is divided by the size of a tile and rounded:
      // 12.4 tiles are told as 12.
      const tiles = Math.round(planeDistance(place, target) / TILE_SIZE);
      shell.notices.notify(t("project.siteDistance", { tiles }, "The project is {{tiles}} tiles away."));
    }
  };
}
