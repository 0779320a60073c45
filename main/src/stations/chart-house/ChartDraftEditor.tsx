/*
 * Lets the player relabel, remove and add the stops of one chart, then sends the result as a save
 * action. Edits live in local state that starts from the given draft, so nothing is sent before
 * `save`. Each change builds a new list of stops through `setStops`, and the order of that list is
 * the order that is sent. While a command is pending, the pickers are disabled and the buttons are
 * marked pending.
 */
import { WAYMARK_KIND_LABELS, type WaymarkKind } from "@brindova/content/game/hearts-charts";
import type { ChartHouseView } from "@brindova/protocol/families/voyage";
import { useState } from "react";
import { usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { chartStopLabel } from "../../maps/worldmap/charts";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { type ChartDraft, type ChartStop, placeName, placesToAdd } from "./drafts";

const LABELS = Object.keys(WAYMARK_KIND_LABELS) as WaymarkKind[];

interface ChartDraftEditorProps {
  structureId: string;
  draft: ChartDraft;
  known: ChartHouseView["known"];
  saved(): void;
}

/** A chart that is being written. It stands still while it is saved, so that nothing is drawn which would not be kept. */
export function ChartDraftEditor({ structureId, draft: first, known, saved }: ChartDraftEditorProps) {
  const { t } = useI18n();
  const pending = usePending();
  const send = useSend();
  // The given draft is only the starting value; a different one passed later is ignored while this
  // component stays mounted.
  const [draft, setDraft] = useState(first);
  const { kind, id, revision, stops } = draft;
  // Spreads the draft, so kind, id and revision survive each edit of the stops.
  const setStops = (next: readonly ChartStop[]) => setDraft({ ...draft, stops: next });
  // A falsy answer hides the picker for new stops altogether, while an empty list shows it
  // disabled with a hint to survey a landmark.
  const more = placesToAdd(draft, known);
  const isRoute = kind === "route";
  const newTitle = isRoute ? t("chart.newRoute", {}, "New route") : t("chart.newTrail", {}, "New trail");
  const editTitle = isRoute ? t("chart.editRoute", {}, "Edit route") : t("chart.editTrail", {}, "Edit trail");
  const title = id ? editTitle : newTitle;
  const save = () => {
    // Both values are needed to name an existing plan. With id `a` and revision 3 the message
    // gains `plan_id` `a` and `revision` 3; with either one missing, both are left out.
    const change = id && revision ? { plan_id: id, revision } : {};
    const chart = { structure_id: structureId, kind, stops: [...stops], ...change };
    // `saved` goes to `send` as a callback; this component neither calls it nor resets the draft
    // itself.
    send("CHART_HOUSE", { action: "save", ...chart }, saved);
  };
  return (
    <section className="chart-draft" aria-label={title}>
      <h3>{title}</h3>
      <ol>
        {stops.map((stop, index) => (
          <li key={stop.id}>
            <PickField
              label={placeName(known, stop.id) ?? t("chart.unavailableStop", {}, "Unavailable stop")}
              spoken={t("chart.labelOfStop", { number: index + 1 }, "Label for stop {{number}}")}
              options={LABELS.map((label) => ({ id: label, label: chartStopLabel(t, label) }))}
              picked={stop.label}
              disabled={pending}
              pick={(label) =>
                setStops(stops.map((one) => (one === stop ? { ...one, label: label as WaymarkKind } : one)))
              }
            />
            <HudButton
              look="quiet"
              pending={pending}
              aria-label={t("chart.removeStop", { number: index + 1 }, "Remove stop {{number}}")}
              onPress={() => setStops(stops.filter((one) => one !== stop))}
            >
              {t("guild.remove", {}, "Remove")}
            </HudButton>
          </li>
        ))}
      </ol>
      {more && (
        <PickField
          label={t("chart.addStop", {}, "Add a discovered stop")}
          options={[
            {
              id: "",
              label:
                more.length > 0
                  ? t("chart.chooseLandmark", {}, "Choose a landmark")
                  : t("chart.surveyLandmark", {}, "Survey a landmark to add it"),
            },
            ...more.map(({ id }) => ({ id, label: placeName(known, id) ?? "" })),
          ]}
          picked=""
          pick={(place) => place && setStops([...stops, { id: place, label: "landmark" }])}
          disabled={pending || more.length === 0}
        />
      )}
      <HudButton look="primary" pending={pending} disabled={stops.length === 0} onPress={save}>
        {isRoute
          ? t("chart.saveRoute", {}, "Save private route")
          : t("chart.saveTrail", {}, "Save private trail")}
      </HudButton>
    </section>
  );
}
