/*
 * Shows one ranged action as a toggle over the shared readiness store, which holds a single
 * action: readying this one puts away whichever was ready before.
 */
import type { ThrowAbilityId } from "@brindova/content/throw-abilities";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { RANGED_ACTION_ICONS } from "./actions";
import { setReadiedRanged, useReadiedRanged } from "./readiness";

/** Keeps an action at the ready, or puts it away. */
export function ReadyRangedButton({ action }: { action: ThrowAbilityId }) {
  const { t } = useI18n();
  // Subscribes to the store, so the button also redraws when another action takes its place.
  const isReadied = useReadiedRanged() === action;
  return (
    <HudButton
      icon={RANGED_ACTION_ICONS[action]}
      pressed={isReadied}
      onPress={() => setReadiedRanged(isReadied ? null : action)}
    >
      {isReadied ? t("ranged.readied", {}, "Readied") : t("ranged.ready", {}, "Ready")}
    </HudButton>
  );
}
