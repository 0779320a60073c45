/*
 * Shows up to two controls for the board of a hall: a form that pins the project in toPost, and a
 * button that takes down the one in posted. They don't depend on each other, so both, one or
 * neither can be on screen. Topic and text stay in local state until the button is pressed; then
 * they go out through useProjectSend with the project's id and revision, and done is passed along
 * as the success callback.
 */
import {
  HALL_LABEL_MAX,
  HALL_PRESET_LABEL_TEXTS,
  HALL_PRESET_LABELS,
  type HallPresetLabel,
} from "@brindova/content/community-hall";
import type { HomeProject } from "@brindova/protocol/families/homeProject";
import { useId, useState } from "react";
import { usePending } from "../../harbour/shell/world";
import { toldHere } from "../../i18n/told";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { projectRef } from "../homeProjects";
import { useProjectLabels } from "../labels";
import { useProjectSend } from "../useProject";

interface PostProjectProps {
  hallId: string;
  toPost?: HomeProject;
  posted?: HomeProject;
  done(): void;
}

/** Puts one of the player's projects on the board, or takes it down. */
export function PostProject({ hallId, toPost, posted, done }: PostProjectProps) {
  const { t, name } = useProjectLabels();
  const pending = usePending();
  const send = useProjectSend();
  // One preset is picked from the start, so a post carries a preset label even when the player
  // never touches the field.
  const [topic, setTopic] = useState<HallPresetLabel>("coastal-build");
  const [text, setText] = useState("");
  // Ties the label to its input, and stays unique when the component is mounted more than once.
  const id = useId();
  // Text made of blanks alone becomes empty here and so counts as no label.
  const label = text.trim();
  return (
    <>
      {toPost && (
        <>
          <PickField
            label={t("hall.presetLabel", {}, "Safe project label")}
            options={HALL_PRESET_LABELS.map((preset) => ({
              id: preset,
              label: toldHere(HALL_PRESET_LABEL_TEXTS[preset]),
            }))}
            picked={topic}
            pick={(preset) => setTopic(preset as HallPresetLabel)}
          />
          <div className="field">
            <label htmlFor={id}>{t("hall.customLabel", {}, "Optional short board label")}</label>
            <input
              id={id}
              dir="auto"
              maxLength={HALL_LABEL_MAX}
              placeholder={t("hall.labelPlaceholder", {}, "Optional short label")}
              value={text}
              onChange={(event) => setText(event.target.value)}
            />
          </div>
          <HudButton
            look="primary"
            disabled={pending}
            onPress={() => {
              // Spreading an empty string adds no key, so the label is left out of the request
              // when there is none. "  Pier " is sent as "Pier".
              const sign = { hall_id: hallId, preset_label: topic, ...(label && { label }) };
              send({ action: "pin_board", ...projectRef(toPost), ...sign }, done);
            }}
          >
            {t("hall.pinProject", {}, "Post project")}
          </HudButton>
        </>
      )}
      {posted && (
        <>
          <p>{`${t("hall.posted", {}, "Posted on this board")}: ${name(posted)}`}</p>
          <HudButton
            disabled={pending}
            onPress={() => send({ action: "unpin_board", ...projectRef(posted) }, done)}
          >
            {t("hall.unpinProject", {}, "Remove from board")}
          </HudButton>
        </>
      )}
    </>
  );
}
