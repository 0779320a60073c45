/*
 * Shows the work at a bed that has been set out. Any technique but reed gets the flower form. A
 * reed bed asks the question of its current step, and once no step is left it offers the harvest.
 * The step is read from the structure on each render, so the view advances when the structure
 * does.
 */
import { REED_BED_STEPS } from "@brindova/content/cultivation";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import { Question } from "./CultivationLessons";
import { FlowerGrowForm } from "./FlowerGrowForm";
import type { CultivationProps } from "./station";

/** A bed that somebody has set out: flowers as at a bench, or reeds step by step. */
export function CultivationBedWork(props: CultivationProps) {
  const { structure, pending, onAction } = props;
  const { t, locale } = useI18n();
  const { technique, round } = structure.cultivation ?? {};
  if (technique !== "reed") return <FlowerGrowForm {...props} />;
  // A bed without a round starts at step 0.
  const expected_step = round?.step ?? 0;
  // Each action names the step the player was looking at, and the round's id if there is one, so
  // it is tied to the state on screen.
  const seen = { expected_step, ...(round && { item_id: round.id }) };
  const step = REED_BED_STEPS[expected_step];
  return (
    <>
      <p>{t("garden.steps", { step: expected_step }, "{{step}}/4 steps · 6 Reedfiber")}</p>
      {step ? (
        <>
          <h3>{told(locale, step.name)}</h3>
          <Question
            prompt={step}
            pending={pending}
            answer={(choice) => onAction({ action: "tend", choice, ...seen })}
          />
        </>
      ) : (
        <HudButton look="primary" pending={pending} onPress={() => onAction({ action: "harvest", ...seen })}>
          {t("garden.harvestReeds", {}, "Harvest 6 Reedfiber")}
        </HudButton>
      )}
    </>
  );
}
