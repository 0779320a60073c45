/*
 * Gives the owner one button for each project that isn't complete: an open one leads to its site,
 * and one in another state is reopened. Projects in which the player merely helps are left out.
 */
import { useGame, usePending } from "../harbour/shell/world";
import { HudButton } from "../ui/HudButton";
import { projectRef } from "./homeProjects";
import { useProjectLabels } from "./labels";
import { useProjectGuide, useProjectSend } from "./useProject";

/** Ways to the player's own projects, above the list of what can be built. */
export function ProjectSiteButtons({ close }: { close(): void }) {
  const { t, title, name } = useProjectLabels();
  const { you } = useGame();
  const pending = usePending();
  const send = useProjectSend();
  const guide = useProjectGuide(close);
  // Complete projects drop out here, so the second button below is left for those neither open nor
  // complete.
  const own = (you.homeProjects ?? []).filter(({ owner, status }) => owner && status !== "complete");
  // Without such a project nothing is drawn, not even the empty row.
  if (own.length === 0) return null;
  return (
    <div className="item-actions">
      {own.map((project) =>
        project.status === "open" ? (
          <HudButton key={project.id} disabled={pending} onPress={() => guide(project.id)}>
            {t("project.findNamedSite", { title: name(project) }, "Find {{title}} site")}
          </HudButton>
        ) : (
          <HudButton
            key={project.id}
            disabled={pending}
            onPress={() => send({ action: "reopen", ...projectRef(project) })}
          >
            {t("project.reopenNamed", { title: title(project) }, "Reopen {{title}}")}
          </HudButton>
        ),
      )}
    </div>
  );
}
