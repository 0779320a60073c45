/*
 * Shows a joiner's rank, the accomplishments earned so far and the toolkit cap, and offers a
 * layout exercise from rank 2 on. JoineryJournal sends the layout that LayoutCheck reports as a
 * JOINERY_LEARN lesson; the exercise goes away once design-demonstration is among the
 * accomplishments. FrameArt draws a single frame and also serves the preview of the joinery shelf.
 */
import { CRAFT_ACCOMPLISHMENTS, CRAFT_EXPERTISE_RANKS } from "@brindova/content/crafting/expertise";
import type { FrameConfiguration } from "@brindova/content/crafting/joinery";
import { WAYBOARD_DESIGNS, type WayboardDesign } from "@brindova/content/crafting/wayboard";
import { useState } from "react";
import { type Translate, useI18n } from "../../../i18n";
import { told } from "../../../i18n/told";
import { PickField } from "../../../ui/choices";
import { Disclosure } from "../../../ui/Disclosure";
import { HudButton } from "../../../ui/HudButton";
import { BuildingPartArt } from "../../../ui/ItemArt/BuildingPartArt";
import type { JoineryShelfProps } from "./JoineryShelf";

/** What a joiner has done for the first time. */
export function JoineryJournal({ view, pending, send }: Omit<JoineryShelfProps, "parts">) {
  const { t, locale } = useI18n();
  const { rank, accomplishments, toolkit } = view;
  // Widened to plain strings because Object.entries yields string keys, which includes would not
  // accept on a narrower element type.
  const earned: readonly string[] = accomplishments;
  return (
    <Disclosure
      summary={`${t("joinery.journal", {}, "Joinery journal")} · ${told(locale, CRAFT_EXPERTISE_RANKS[rank])}`}
    >
      <div className="craft-shelf">
        <ul className="craft-goals">
          {Object.entries(CRAFT_ACCOMPLISHMENTS).map(([id, label]) => (
            <li key={id}>
              {t(`joinery.goal.${id}`, {}, label)}
              {earned.includes(id) && <b className="gain">{t("joinery.earned", {}, "Earned")}</b>}
            </li>
          ))}
        </ul>
        <p>
          {t(
            "joinery.toolkitCap",
            { rank: told(locale, CRAFT_EXPERTISE_RANKS[toolkit?.cap ?? 1]) },
            "Toolkit cap · {{rank}}",
          )}
        </p>
        {rank >= 2 && !earned.includes("design-demonstration") && (
          <LayoutCheck
            pending={pending}
            check={(layout) => send("JOINERY_LEARN", { lesson: "layout", layout })}
          />
        )}
      </div>
    </Disclosure>
  );
}

/**
 * The Record type makes the compiler demand a label for each WayboardDesign. Labels are built from
 * t at render, so they follow its language.
 */
const layoutNames = (t: Translate): Record<WayboardDesign, string> => ({
  "flat-flat": t("joinery.layoutFlatFlat", {}, "Straight / Straight"),
  "curve-flat": t("joinery.layoutCurveFlat", {}, "Bowed / Straight"),
  "flat-curve": t("joinery.layoutFlatCurve", {}, "Straight / Bowed"),
});

/**
 * Keeps the choice to itself until the button is pressed, then passes it on without judging it.
 */
function LayoutCheck({ pending, check }: { pending: boolean; check(layout: WayboardDesign): void }) {
  const { t } = useI18n();
  const [layout, choose] = useState<WayboardDesign>("flat-flat");
  // A layout maps to two frame shapes, drawn side by side below with the sign first.
  const [sign, canopy] = WAYBOARD_DESIGNS[layout];
  return (
    <>
      <PickField
        label={t("joinery.wayboardLayout", {}, "Wayboard layout")}
        options={Object.entries(layoutNames(t)).map(([id, label]) => ({ id, label }))}
        picked={layout}
        pick={(id) => choose(id as WayboardDesign)}
      />
      <p
        role="img"
        className="craft-output"
        aria-label={t("joinery.previewWayboard", {}, "Sign and canopy preview")}
      >
        <FrameArt frame={{ shape: sign }} size={42} />
        <FrameArt frame={{ shape: canopy }} size={42} />
      </p>
      <HudButton pending={pending} onPress={() => check(layout)}>
        {t("joinery.checkLayout", {}, "Check sign and canopy")}
      </HudButton>
    </>
  );
}

/**
 * Scales the 48 by 48 drawing to size, so 42 shrinks it to 0.875. It is hidden from screen
 * readers, so callers must put it into words, as LayoutCheck does with aria-label and Preview with
 * the text beside it.
 */
export function FrameArt({ frame, size }: { frame: FrameConfiguration; size: number }) {
  return (
    <svg viewBox="0 0 48 48" width={size} height={size} aria-hidden="true">
      <BuildingPartArt itemId="FRAME" frame={frame} />
    </svg>
  );
}
