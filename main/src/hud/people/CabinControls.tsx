/*
 * Draws a help text and then one section for each target whose action is PRIVACY, with its label,
 * its state and a button that starts an interaction with it. The button is disabled while a
 * command is pending or the player is too far from the target; in the latter case a hint below it
 * says to walk nearer.
 */
import { planeDistance } from "@brindova/rules/game/tiles";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import { actionButtonLabel } from "../context/actionLabel";

const TABLE_REACH = 192;

/** Who may visit, decided at the table of the house. */
export function CabinControls() {
  const { t, locale } = useI18n();
  const game = useGame();
  const pending = usePending();
  const send = useSend();
  const { surface, cabinOpen } = game.you;
  return (
    <>
      <p>
        {t(
          "people.cabinHelp",
          {},
          "Tap the south doorway when standing beside it to leave. The owner chooses Private, Friends, Guild or Public visits in Guild. Visitors can enter only while the owner is online and the door is open.",
        )}
      </p>
      {game.targets
        .filter(({ action }) => action === "PRIVACY")
        .map((target) => {
          // Without a surface there is no position to measure, so nothing counts as near. The
          // limit itself is still in reach: 192 enables the button, 193 shows the hint.
          const isNear = surface !== undefined && planeDistance(surface, target) <= TABLE_REACH;
          return (
            <section key={target.id}>
              <h3>{told(locale, target.label)}</h3>
              <p>{told(locale, target.state ?? "")}</p>
              <HudButton
                disabled={pending || !isNear}
                onPress={() => send("INTERACT_START", { target_id: target.id })}
              >
                {actionButtonLabel(t, target, cabinOpen)}
              </HudButton>
              {!isNear && <p>{t("people.walkToTable", {}, "Walk near the table before changing visits.")}</p>}
            </section>
          );
        })}
    </>
  );
}
