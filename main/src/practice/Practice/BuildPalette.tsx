/*
 * Draws the list of blueprints a player can pick from and the bar that moves, turns, places or
 * cancels the picked one. Neither component keeps the preview itself. A press on a blueprint hands
 * a suggested spot to the caller through choose, and the preview comes back as a prop that marks
 * the pressed button and feeds the bar. Requirements are checked against the player's level and
 * finished structures, while costs and times are worked out for the Shipwright.
 */
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { checkBuildingRequirements } from "@brindova/content/buildings/requirements";
import { BUILDING_TEMPLATES } from "@brindova/content/game/templates";
import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import { effectiveBuildCost } from "@brindova/rules/specializations";
import { useMemo } from "react";
import { type Translate, useI18n, withPlainDigits } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import { told } from "../../i18n/told";
import { BuildingPicture } from "../../ui/BuildingPicture";
import { HudButton } from "../../ui/HudButton";
import type { PlacementPreview, PracticeSnapshot } from "../types";
import {
  PALETTE,
  PRACTICE_BLUEPRINTS,
  type PracticeBlueprint,
  previewRefusal,
  suggestSpot,
} from "./blueprints";

/**
 * A divisor for build times, so a larger factor means a shorter wait. It must come from the same
 * specialization that costLine names for the cost, or the two halves of the line would describe
 * different players.
 */
const { buildSpeedFactor } = SPECIALIZATION_DEFINITIONS.Shipwright;

interface BuildPaletteProps {
  snapshot: PracticeSnapshot;
  preview: PlacementPreview | null;
  choose(preview: PlacementPreview): void;
  findItem(itemId: string): void;
}

/** What can be built, with what it takes. What cannot be built yet says why. */
export function BuildPalette({ snapshot, preview, choose, findItem }: BuildPaletteProps) {
  const { position, structures, characterStats } = snapshot;
  // Unfinished sites do not count towards requirements. Being a set, it holds a template once even
  // when several such buildings stand.
  const built = new Set(structures.filter(({ complete }) => complete).map(({ templateId }) => templateId));
  const { t } = useI18n();
  const resources = [
    { label: t("practice.findWood", {}, "Find Wood"), itemId: "VUROZORE" },
    { label: t("practice.findStone", {}, "Find Stone"), itemId: "SHORESTONE" },
    { label: t("practice.findGlass", {}, "Find Glass"), itemId: "VUDADOROV" },
  ];
  return (
    <section className="practice-palette" aria-label={t("practice.plans", {}, "Coastal building blueprints")}>
      <ul>
        {PALETTE.map((blueprint) => (
          <li key={blueprint.id}>
            <BlueprintButton
              blueprint={blueprint}
              level={characterStats.level}
              built={built}
              selected={preview?.templateId === blueprint.id}
              choose={() => choose(suggestSpot(blueprint.id, position, structures))}
            />
          </li>
        ))}
      </ul>
      <div className="practice-find">
        {resources.map(({ label, itemId }) => (
          <HudButton key={itemId} look="quiet" icon="compass" onPress={() => findItem(itemId)}>
            {label}
          </HudButton>
        ))}
      </div>
    </section>
  );
}

interface BlueprintButtonProps {
  blueprint: PracticeBlueprint;
  level: number;
  /**
   * Template ids of finished structures, in the form checkBuildingRequirements takes.
   */
  built: ReadonlySet<string>;
  selected: boolean;
  choose(): void;
}

function BlueprintButton({ blueprint: { id, label }, level, built, selected, choose }: BlueprintButtonProps) {
  // The entry is taken apart at once, so a blueprint id without one in the hierarchy would throw
  // during rendering.
  const { tier, purpose } = BUILDING_HIERARCHY[id];
  const { t, locale } = useI18n();
  // The empty default keeps reason a string for told. It is shown when the requirements are not
  // met, both as the tooltip and in place of the cost.
  const { ok: met, reason = "" } = checkBuildingRequirements(id, level, built);
  return (
    <HudButton
      className="practice-blueprint"
      title={told(locale, met ? purpose : reason)}
      disabled={!met}
      pressed={selected}
      onPress={choose}
    >
      <BuildingPicture templateId={id} size={44} />
      <span>
        <b>{`T${tier} · ${buildingName(t, id, label)}`}</b>
        <small>{met ? costLine(t, locale, id) : told(locale, reason)}</small>
      </span>
    </HudButton>
  );
}

/**
 * Joins cost and time into one translated line. With 4 wood, 2 stone, 1 glass and 6 seconds the
 * English text reads "4W 2S 1G · 6s".
 */
function costLine(t: Translate, locale: string, id: PracticeBlueprint["id"]): string {
  const { Vurozore, Shorestone, Vudadorov } = effectiveBuildCost(id, "Shipwright");
  // At most one decimal is kept: 10000 ms at a factor of 1.5 is 6.666… seconds and shows as 6.7 in
  // English, while an even 6 shows without a decimal.
  const inTenths = new Intl.NumberFormat(withPlainDigits(locale), { maximumFractionDigits: 1 });
  const seconds = inTenths.format(BUILDING_TEMPLATES[id].buildTimeMs / buildSpeedFactor / 1000);
  // The space belongs to the glass part, because the template has none before it. Without glass
  // the line then closes up as "4W 2S · 6s".
  const glass = Vudadorov > 0 ? ` ${Vudadorov}G` : "";
  return t(
    "practice.cost",
    { wood: Vurozore, stone: Shorestone, glass, seconds },
    "{{wood}}W {{stone}}S{{glass}} · {{seconds}}s",
  );
}

interface PlacementBarProps {
  preview: PlacementPreview;
  structures: PracticeSnapshot["structures"];
  move(preview: PlacementPreview): void;
  place(preview: PlacementPreview): void;
  cancel(): void;
}

export function PlacementBar({ preview, structures, move, place, cancel }: PlacementBarProps) {
  const { t, locale } = useI18n();
  // Undefined means that the spot will do. The Place button tests for exactly that, so whatever
  // else comes back blocks placing. The check runs again when the structures or the preview
  // change, not with every render.
  const refusal = useMemo(() => previewRefusal(structures, preview), [structures, preview]);
  // A template that is not among the blueprints goes by its id.
  const label = PRACTICE_BLUEPRINTS.find(({ id }) => id === preview.templateId)?.label ?? preview.templateId;
  // A quarter turn that wraps round: 180 becomes 270, and 270 becomes 360 % 360 = 0. The cast is
  // needed because arithmetic yields a plain number, not one of the permitted rotations.
  const turned = ((preview.rotation + 90) % 360) as PlacementPreview["rotation"];
  return (
    <section className="practice-placement" aria-label={t("practice.preview", {}, "Placement preview")}>
      <p role="status">
        {t(
          "practice.tapToMove",
          { name: buildingName(t, preview.templateId, label) },
          "{{name}} · tap land to move",
        )}
        {refusal && <span className="practice-refusal">{` · ${told(locale, refusal)}`}</span>}
      </p>
      <HudButton
        aria-label={t("practice.rotate", {}, "Rotate structure")}
        onPress={() => move({ ...preview, rotation: turned })}
      >
        ↻
      </HudButton>
      <HudButton look="primary" disabled={refusal !== undefined} onPress={() => place(preview)}>
        {t("practice.place", {}, "Place")}
      </HudButton>
      <HudButton aria-label={t("practice.cancelPlacement", {}, "Cancel placement")} onPress={cancel}>
        ✕
      </HudButton>
    </section>
  );
}
