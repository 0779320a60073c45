/*
 * Lists the player's configured frames in a picker and lets one be disassembled. FrameFolio keeps
 * only the chosen id, and along with JOINERY_RECOVER it hands send a callback that clears the
 * choice.
 */
import { useState } from "react";
import { useI18n } from "../../../i18n";
import { told } from "../../../i18n/told";
import { PickField } from "../../../ui/choices";
import { Disclosure } from "../../../ui/Disclosure";
import { HudButton } from "../../../ui/HudButton";
import type { JoineryShelfProps } from "./JoineryShelf";
import { frameName } from "./plans";

/** Frames with a shape or a colour of their own. Each can be taken apart again. */
export function FrameFolio({ view, pending, send }: JoineryShelfProps) {
  const { t, locale } = useI18n();
  const [wish, choose] = useState("");
  // The number in a label is the position in this list, counted from 1, so it can shift once an
  // earlier frame is gone.
  const { configuredFrames: frames = [] } = view;
  if (frames.length === 0) return null;
  // Looked up anew at each render, so a frame that has left the list no longer counts as chosen
  // and its button disappears.
  const chosen = frames.find(({ id }) => id === wish);
  return (
    <Disclosure summary={t("joinery.folio", { count: frames.length }, "Fitted Frame folio ({{count}})")}>
      <div className="craft-shelf">
        <PickField
          label={t("joinery.unfitSelection", {}, "Frame to disassemble")}
          options={[
            { id: "", label: t("joinery.choose", {}, "Choose a Frame") },
            ...frames.map((frame, index) => ({
              id: frame.id,
              label: `${told(locale, frameName(frame))} ${index + 1}`,
            })),
          ]}
          picked={chosen?.id}
          pick={choose}
        />
        {chosen && (
          <HudButton
            pending={pending}
            onPress={() => send("JOINERY_RECOVER", { frame_id: chosen.id }, () => choose(""))}
          >
            {t("joinery.disassemble", {}, "Disassemble and recover inputs")}
          </HudButton>
        )}
      </div>
    </Disclosure>
  );
}
