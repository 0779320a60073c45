/*
 * Lets a player with the WORK right turn a ready part until it matches its socket, and then fit
 * it. The turning is local and nothing is sent until the fit, which carries the chosen facing
 * along. A part that is fitted, or shown to someone without that right, gets a line of text
 * instead.
 */
import { slotRotation } from "@brindova/content/home-projects/slots";
import { useState } from "react";
import { GameIcon } from "../ui/GameIcon";
import { HudButton } from "../ui/HudButton";
import { projectRef } from "./homeProjects";
import { isChartHouse, useProjectLabels } from "./labels";
import { ProjectArtwork } from "./ProjectArtwork";
import type { SlotProps } from "./SlotSupply";
import { hasSupports } from "./slots";
import { useProjectSend } from "./useProject";

/** A part that is ready: it is turned to its socket, and fitted. */
export function SlotFitting({ project, slot, pending, toggle, onFitted }: SlotProps & { onFitted(): void }) {
  const { t, turn } = useProjectLabels();
  const send = useProjectSend();
  // Starts at the rotation of the site. When the site is turned, SlotView's key makes this
  // component anew, so the facing starts over as well.
  const [facing, setFacing] = useState(project.site.rotation);
  if (slot.fitted || !project.rights.includes("WORK")) {
    return (
      <>
        <p>
          <GameIcon name="check" />{" "}
          {slot.fitted ? t("project.fitted", {}, "Fitted") : t("project.reservedPart", {}, "Part reserved")}
        </p>
        <div className="item-actions">{toggle}</div>
      </>
    );
  }
  // The facing must equal this angle before the part can be fitted. From 90 to a socket at 270
  // takes two presses, by way of 180; from 270 the next press wraps round to 0.
  const socket = slotRotation(slot.id, project.site);
  // Supports are asked for apart from the facing: a part turned rightly still can't be fitted
  // while this is false, and the text below then names the supports instead of the socket.
  const isCarried = hasSupports(project, slot, isChartHouse(project));
  const name = turn(facing);
  return (
    <>
      <HudButton
        className="project-compass"
        aria-label={t("project.rotatePart", { facing: name }, "Rotate part · {{facing}}")}
        onPress={() => setFacing(((facing + 90) % 360) as typeof facing)}
      >
        <span className="project-dial" aria-hidden="true">
          <i className="project-socket" style={{ rotate: `${socket}deg` }} />
          <i className="project-needle" style={{ rotate: `${facing}deg` }} />
          <ProjectArtwork piece={slot.id} finish={slot.finish} />
        </span>
        {name}
      </HudButton>
      <p role="status">
        {isCarried
          ? t("project.socketFacing", { facing: turn(socket) }, "Socket faces {{facing}}")
          : t("project.earlier", {}, "Fit the earlier supports first.")}
      </p>
      <div className="item-actions">
        <HudButton
          look="primary"
          disabled={pending || facing !== socket || !isCarried}
          onPress={() =>
            send({ action: "fit", ...projectRef(project), slot: slot.id, orientation: facing }, onFitted)
          }
        >
          {t("project.fitPart", {}, "Fit part")}
        </HudButton>
        {toggle}
      </div>
    </>
  );
}
