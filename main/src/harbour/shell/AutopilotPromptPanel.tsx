/*
 * Shows a small dialog beside a held spot on the water, from which the player sets a course or
 * claims a plot. The `autopilotPrompt` in the store decides whether it shows, and both buttons
 * clear it before they send their command. The text gives a rough distance and time, measured from
 * the crew's position.
 */
import type { Flotilla } from "@brindova/protocol/gameState";
import type { Translate } from "../../i18n";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { ownCrew } from "../scene/place";
import { interact } from "./commands";
import { useShellServices } from "./shell";
import { type AutopilotPrompt, useShell } from "./store";

/** Offers to sail to the spot on the water that was held, or to claim it. */
export function AutopilotPromptPanel() {
  const prompt = useShell((state) => state.autopilotPrompt);
  return prompt && <PromptPanel prompt={prompt} />;
}

function PromptPanel({ prompt }: { prompt: AutopilotPrompt }) {
  const { t } = useI18n();
  const shell = useShellServices();
  const game = useShell(({ snapshot }) => snapshot?.game);
  const { width, height } = useShell(({ worldView }) => worldView.size);
  const connected = useShell(({ link }) => link === "connected");
  // Without a game there is nobody to steer, and in the open world the prompt does not show even
  // if it is set.
  if (!game || game.you.openWorld) return null;
  const crew = ownCrew(game);
  // A player without a crew counts as captain, so the course button is barred just to crew members
  // who do not lead.
  const isCaptain = !crew || crew.captainId === game.you.id;
  const close = () => shell.store.set({ autopilotPrompt: null });
  return (
    <section
      role="dialog"
      aria-label={t("sail.prompt", {}, "Autopilot navigation prompt")}
      className="autopilot-prompt"
      style={promptPlace(prompt, width, height)}
    >
      <h2>{t("sail.bySkiff", {}, "Sail by skiff")}</h2>
      <HudButton
        icon="close"
        look="quiet"
        aria-label={t("sail.cancelPrompt", {}, "Cancel autopilot prompt")}
        onPress={close}
      />
      <p>
        {isCaptain
          ? voyageText(t, prompt, crew)
          : t("sail.captainOnly", {}, "Only the captain can set course")}
      </p>
      <HudButton
        look="primary"
        disabled={!isCaptain || !connected}
        onPress={() => {
          close();
          // A course takes the target coordinates of the prompt, while the claim below takes its
          // world coordinates. The two pairs are not interchangeable.
          interact(shell, "AUTOPILOT_SET", { target_x: prompt.targetX, target_y: prompt.targetY });
        }}
      >
        {t("sail.navigateHere", {}, "Navigate here")}
      </HudButton>
      <HudButton
        disabled={!connected}
        onPress={() => {
          close();
          interact(shell, "PLOT_CLAIM", { target_x: prompt.worldX, target_y: prompt.worldY });
        }}
      >
        {t("sail.claimPlot", {}, "Claim plot here")}
      </HudButton>
    </section>
  );
}

function voyageText(
  t: Translate,
  { targetX, targetY, outOfBounds }: AutopilotPrompt,
  crew?: Flotilla,
): string {
  if (outOfBounds) return t("sail.beyond", {}, "Beyond current waters · sails to edge");
  // Without a crew there is no position to measure from. The distance is then 0, and the lower
  // limits below turn it into 1 tile and 1 second.
  const distance = crew ? Math.round(Math.hypot(targetX - crew.x, targetY - crew.y)) : 0;
  // A tile is 32 units and a second covers 192, so 960 units read as 30 tiles and 5 seconds.
  const tiles = Math.max(1, Math.round(distance / 32));
  const seconds = Math.max(1, Math.round(distance / 192));
  return t("sail.distance", { count: tiles, seconds }, "{{count}} tiles · ~{{seconds}}s");
}

/** Over the spot, clear of the edges and of the controls above. */
function promptPlace({ screenX, screenY }: AutopilotPrompt, width: number, height: number) {
  // Narrow screens keep more room free at the top. At 800 by 600, a spot at 780, 50 would put the
  // box at 660, -58; the limits move it to 548, 132.
  const highest = width <= 600 ? 228 : 132;
  return {
    left: Math.max(12, Math.min(width - 252, screenX - 120)),
    top: Math.max(highest, Math.min(Math.max(highest, height - 168), screenY - 108)),
  };
}
