/*
 * Shows what the player can do with a chosen target and what they have already committed.
 * ContextPanel passes the game, the power choice from the shell store and the HUD clock to
 * contextModel, and its parts draw from the one model that comes back. Ways writes a new power
 * choice to the store, which leads to a new model on the next render. OwnAction and the release
 * button act on the game instead.
 */
import { HEART_ABILITIES } from "@brindova/content/game/hearts-charts";
import { isUsable } from "@brindova/content/usables";
import type { GameTarget } from "@brindova/protocol/gameState";
import type { ReactNode } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { PowerFamilyMark, powerIcon } from "../../home/powers";
import { useI18n } from "../../i18n";
import { abilityName } from "../../i18n/ability-name";
import { heartName } from "../../i18n/content-names";
import { told } from "../../i18n/told";
import { crewmatesOf } from "../../scene/whereabouts";
import { HudButton } from "../../ui/HudButton";
import { Meter } from "../../ui/Meter";
import { Shelf } from "../../ui/Shelf";
import { useHudClock } from "../useHudClock";
import { actionButtonLabel, targetActionIcon } from "./actionLabel";
import { Contribution } from "./Contribution";
import { GatewayList } from "./GatewayList";
import {
  type ContextModel,
  contextModel,
  isSpecialistWork,
  needsPartner,
  needsRest,
  ownerName,
  sourceDescription,
  sourceRole,
} from "./model";
import { SecondChannelPermission } from "./SecondChannelPermission";
import "./context.css";

/** What can be done with the thing that the player has chosen, and the way to let go of what they are doing. */
export function ContextPanel({ target, done }: { target: GameTarget | undefined; done?: string }) {
  const { t, locale } = useI18n();
  const game = useGame();
  const send = useSend();
  const now = useHudClock(game);
  const choice = useShell((state) => state.powerChoice);
  // The same now goes in here and on to the parts below, so that whatever depends on time is
  // judged by one moment within a render.
  const model = contextModel(t, game, target, choice, now);
  const { elsewhere, progress, canRelease } = model;
  // The panel also works without a target: elsewhere then supplies the title, and the release
  // button depends on canRelease alone. With neither, the title is empty.
  return (
    <Shelf
      corner
      done={done}
      label={t("context.title", {}, "Contextual interaction")}
      title={told(locale, target?.label ?? elsewhere ?? "")}
      className={target && isSpecialistWork(target) ? "unasked context-specialist" : "unasked"}
      actions={
        canRelease && (
          <HudButton
            aria-label={
              elsewhere
                ? t("context.releaseTo", { elsewhere }, "Release my contribution to {{elsewhere}}")
                : t("context.releaseMine", {}, "Release my contribution")
            }
            onPress={() => send("INTERACT_STOP", {})}
          >
            {t("context.release", {}, "Release")}
          </HudButton>
        )
      }
    >
      {target && <TargetUses target={target} model={model} now={now} />}
      {elsewhere && (
        <p>
          {game.you.interaction
            ? t(
                "context.operatingElsewhere",
                { elsewhere },
                "You are operating {{elsewhere}}. Release stops your contribution there.",
              )
            : t(
                "context.reservedElsewhere",
                { elsewhere },
                "Your contribution is reserved at {{elsewhere}}. Release stops your contribution there.",
              )}
        </p>
      )}
      {progress && <Meter label={progress.label} value={progress.share} max={1} text="" />}
      <CommittedSources sources={model.sources} />
    </Shelf>
  );
}

interface TargetUsesProps {
  target: GameTarget;
  model: ContextModel;
  now: number;
}

function TargetUses({ target, model, now }: TargetUsesProps) {
  const { t, locale } = useI18n();
  const { id, action, state, destination, powers = [] } = target;
  const { power, isWorking, isWaiting } = model;
  const isGate = isUsable(id, "waygate");
  const isBusy = isWorking || isWaiting;
  // While the player works, Contribution, OwnAction and GatewayList are all gone. While they wait,
  // the state line and the ways are hidden, yet the rest remains. A gate gets GatewayList in place
  // of OwnAction, with the prefix cut from its id: "waygate:north" is passed as "north".
  return (
    <>
      {state && action !== "SALVAGE" && !isBusy && <p>{told(locale, state)}</p>}
      {(destination === "OBSERVATORY" || id === "observatory-door") && (
        <p>
          {t(
            "context.observatoryNote",
            {},
            "Observatory run · ~10–15 min · Leave any time; unfinished runs forfeit completion rewards while saved balances stay intact.",
          )}
        </p>
      )}
      {powers.length > 0 && !isBusy && <Ways target={target} power={power} />}
      {power && !isWorking && <Contribution target={target} model={model} now={now} />}
      {!power && !isWorking && !isGate && <OwnAction target={target} isResting={model.restMs > 0} />}
      {isGate && !isWorking && <GatewayList gateId={id.slice("waygate:".length)} />}
      <SecondChannelPermission target={target} />
    </>
  );
}

function Ways({ target, power }: { target: GameTarget; power: ContextModel["power"] }) {
  const { t } = useI18n();
  const { store } = useShellServices();
  const game = useGame();
  const { you } = game;
  const { id: targetId, label, action, powers = [] } = target;
  // These powers get the note about a partner, and their number tells below whether at least one
  // power can be used alone.
  const forTwo = powers.filter((name) => needsPartner(game, target, name));
  // Whoever is alone is not asked where only their hands can do it.
  const hasCompany = crewmatesOf(game).some(({ connected }) => connected);
  // This is false only for a target that can be worked by hand, whose powers all need a partner,
  // while no crewmate is connected. With two powers, both for two, 2 < 2 is false; if one of them
  // can be used alone, 1 < 2 is true. The buttons are rendered in both cases, but with a quieter
  // look when this is false.
  const isAsked = action === "POWER" || forTwo.length < powers.length || hasCompany;
  // With the action POWER there is no way by hand, so that button is left out and the hint needs
  // at least two powers to choose from. Choosing by hand stores a null power with the target's id
  // instead of removing the choice.
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset cannot be laid out as a row everywhere.
    <div
      role="group"
      aria-label={t("context.waysToOperate", { label }, "Ways to operate {{label}}")}
      className={isAsked ? "context-ways" : "context-ways context-aside"}
    >
      {isAsked && (action !== "POWER" || powers.length > 1) && (
        <span className="context-hint">{t("context.chooseWay", {}, "Choose how:")}</span>
      )}
      {action !== "POWER" && (
        <HudButton
          look={isAsked ? "plain" : "quiet"}
          icon={targetActionIcon(target)}
          pressed={!power}
          onPress={() => store.set({ powerChoice: { targetId, power: null } })}
        >
          <Way name={actionButtonLabel(t, target, you.cabinOpen)}>{t("context.byHand", {}, "by hand")}</Way>
        </HudButton>
      )}
      {powers.map((name) => (
        <HudButton
          key={name}
          look={isAsked ? "plain" : "quiet"}
          icon={powerIcon(name)}
          pressed={name === power}
          onPress={() => store.set({ powerChoice: { targetId, power: name } })}
        >
          <Way name={abilityName(t, name)}>
            {HEART_ABILITIES[name].affinities.map((family) => heartName(t, family)).join(" + ")}
            {forTwo.includes(name) && <> · {t("context.withPartner", {}, "needs a partner")}</>}
          </Way>
        </HudButton>
      ))}
    </div>
  );
}

/** Some powers are called like what is done with them: below stands what each way takes. */
function Way({ name, children }: { name: string; children: ReactNode }) {
  return (
    <span>
      {name} <small>{children}</small>
    </span>
  );
}

function OwnAction({ target, isResting }: { target: GameTarget; isResting: boolean }) {
  const { t } = useI18n();
  const { model } = useShellServices();
  const { you, tunnelMaze } = useGame();
  const pending = usePending();
  const send = useSend();
  const { id, action, destination } = target;
  // The first fitting branch wins. A ROUTE without a destination and a MAZE_SWAT without a
  // tunnelMaze both fall through to INTERACT_START, as do the remaining actions.
  const use = () => {
    // Travel goes through the shell's model and not through send; if the model has no travel, the
    // press does nothing.
    if (action === "ROUTE" && destination) model.travel?.(destination);
    else if (action === "MAZE_INTERACT") send("MAZE_INTERACT", { target_id: id });
    else if (action === "MAZE_SWAT" && tunnelMaze) {
      // The command takes the bare id together with the current run: "maze-critter:7" is sent as
      // "7".
      send("MAZE_SWAT_CRITTER", { critter_id: id.replace(/^maze-critter:/, ""), run_id: tunnelMaze.runId });
    } else send("INTERACT_START", { target_id: id });
  };
  // Resting, which TargetUses derives from restMs above 0, blocks only targets for which needsRest
  // holds. A pending command blocks the button for any target.
  return (
    <HudButton
      look="primary"
      icon={targetActionIcon(target)}
      disabled={pending || (isResting && needsRest(target))}
      onPress={use}
    >
      {actionButtonLabel(t, target, you.cabinOpen)}
    </HudButton>
  );
}

function CommittedSources({ sources }: Pick<ContextModel, "sources">) {
  const { t } = useI18n();
  const game = useGame();
  // Returning null keeps an empty but labelled list out of the page.
  if (sources.length === 0) return null;
  return (
    <ul
      aria-label={t("context.committedSources", {}, "Committed homestead sources")}
      className="context-sources"
    >
      {sources.map((source) => {
        // The description serves as the spoken label and, joined with the channel, as the key. Two
        // sources with the same description must therefore differ in channel for their keys to be
        // unique.
        const description = sourceDescription(t, game, source);
        return (
          <li
            key={`${description}${source.channel}`}
            aria-label={t("context.committed", { description }, "{{description}} · committed")}
          >
            <PowerFamilyMark family={source.affinity} /> {ownerName(t, game, source)} ·{" "}
            {sourceRole(t, game, source)}
          </li>
        );
      })}
    </ul>
  );
}
