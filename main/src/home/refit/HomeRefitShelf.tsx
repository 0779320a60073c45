/*
 * Lets the player plan a change to the contribution fittings, look at its outcome and only then
 * commit it. The picks are collected in `wishes`, which PlanView shows and changes; planOf turns
 * them into a plan, preview sends that to the server, and the answer is kept in `shown`. While
 * `shown` is set, the outcome replaces the choices, and commit sends the same plan again with the
 * fingerprint of the preview. Refusals and failures end up in `feedback`, which both views
 * display.
 */
import { HOME_INFRASTRUCTURE_LIMIT } from "@brindova/content/guilds";
import { HEART_WORKS } from "@brindova/content/heart-works";
import { useState } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useGame, usePending } from "../../harbour/shell/world";
import { type Translate, useI18n } from "../../i18n";
import { abilityName } from "../../i18n/ability-name";
import { branchName } from "../../i18n/content-names";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import { Meter } from "../../ui/Meter";
import { Shelf } from "../../ui/Shelf";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { order } from "../manage/link";
import { PlanView, type Wishes } from "./PlanView";
import {
  branchGoal,
  branchPlan,
  componentChoices,
  firstFreeFamily,
  fittingPlan,
  flowerBeds,
  partName,
  type RefitPlan,
  type RefitPreview,
  siteFor,
  specialists,
} from "./plan";
import "./refit.css";

interface HomeRefitShelfProps {
  /** The fitting beside which it was opened. */
  selectedId?: string;
  close(): void;
}

/**
 * A plan with the answer it got, kept as a pair so that the commit sends the very plan that was
 * previewed, even if the game state has moved on since.
 */
interface Shown {
  plan: RefitPlan;
  preview: RefitPreview;
}

/** The powers of a house: up to two fittings, each with a branch. Nothing changes before it was seen. */
export function HomeRefitShelf({ selectedId, close }: HomeRefitShelfProps) {
  const { t, locale } = useI18n();
  const shell = useShellServices();
  const game = useGame();
  // The button that changes the house comes where the one was that only asked for a look.
  const pending = useUntilSeen(usePending());
  const { homeWorks = [] } = game.you;
  // Only the first render uses this. It starts from the selected fitting, or the first one if that
  // id is unknown. With no family free, `family` stays undefined, which means removal.
  const [wishes, setWishes] = useState<Wishes>(() => ({
    fittingId: (homeWorks.find(({ id }) => id === selectedId) ?? homeWorks.at(0))?.id,
    family: firstFreeFamily(homeWorks),
    parts: {},
  }));
  const [shown, show] = useState<Shown | null>(null);
  const [feedback, setFeedback] = useState("");

  // Merges, so a key given as undefined clears that wish while a key left out keeps it. The old
  // message goes too, as it spoke of the former choice.
  const change = (next: Partial<Wishes>) => {
    setWishes((before) => ({ ...before, ...next }));
    setFeedback("");
  };
  const preview = () => {
    setFeedback("");
    const plan = planOf();
    if (typeof plan === "string") setFeedback(plan);
    else if (plan) {
      order(shell, "HOME_REFIT", { ...plan, action: "preview" }, ({ status, message, data }) => {
        // An ok without `refit` data counts as a failure too, since there would be nothing to
        // display or commit.
        const refit = data?.refit as RefitPreview | undefined;
        if (status === "ok" && refit) show({ plan, preview: refit });
        else setFeedback(message || t("refit.noPreview", {}, "The fitting could not be previewed."));
      });
    }
  };
  // On failure the shelf stays on the preview and shows the message there.
  const commit = ({ plan, preview: { fingerprint } }: Shown) => {
    order(shell, "HOME_REFIT", { ...plan, action: "commit", preview: fingerprint }, ({ status, message }) => {
      if (status === "ok") close();
      else setFeedback(message || t("common.notDone", {}, "That action could not be completed."));
    });
  };

  /** The plan, or why there is none. */
  function planOf(): RefitPlan | string | undefined {
    // The wishes are tried in a fixed order: a branch for an existing fitting, then a family, then
    // removal. A family that is still wished for therefore has no effect while a branch is set.
    const { fittingId, family, branch, specialistId, parts, bedId } = wishes;
    const fitting = homeWorks.find(({ id }) => id === fittingId);
    if (branch && fitting) {
      const ready = specialists(t, fitting.family, game.you);
      // The fallback to the first specialist is the same as in the pick field, so what is
      // displayed there is what gets sent, even if the player never touched it.
      return branchPlan(fitting, branch, (ready.find(({ id }) => id === specialistId) ?? ready.at(0))?.id);
    }
    if (family) {
      // Worked out at this moment from where the player stands. It travels with the plan, so
      // moving afterwards doesn't alter what is committed.
      const site = siteFor(game, fitting);
      if (!site) return t("refit.noSite", {}, "Step beside a clear 2×2 space near your House.");
      const beds = flowerBeds(game.you);
      const bed = beds.find(({ id }) => id === bedId) ?? beds.at(0);
      const choices = componentChoices(family, game.you.homeRefitParts ?? [], parts);
      return fittingPlan(family, site, fitting, choices, bed?.id);
    }
    // A fitting can be removed only while there are two, so this plan leaves the house with one.
    return fitting && homeWorks.length === 2 ? { remove_id: fitting.id } : undefined;
  }

  const frame = {
    corner: true,
    takesFocus: true,
    title: t("manage.contributionFittings", {}, "Contribution fittings"),
    className: "refit",
    onClose: close,
    closeLabel: t("refit.close", {}, "Close contribution fittings"),
  };
  if (shown) {
    return (
      <Shelf
        {...frame}
        actions={
          <>
            <p role="status" className={shown.preview.blocked && "loss"}>
              {told(locale, feedback || (shown.preview.blocked ?? ""))}
            </p>
            <HudButton
              onPress={() => {
                show(null);
                setFeedback("");
              }}
            >
              {t("common.back", {}, "Back")}
            </HudButton>
            <HudButton
              look="primary"
              pending={pending}
              disabled={shown.preview.blocked !== undefined}
              onPress={() => commit(shown)}
            >
              {commitLabel(t, shown.plan)}
            </HudButton>
          </>
        }
      >
        <Preview {...shown} />
      </Shelf>
    );
  }
  const { fittingId, branch, family } = wishes;
  const fitting = homeWorks.find(({ id }) => id === fittingId);
  // Nothing to preview: the branch is the one the fitting has already, or no family is picked and
  // nothing can be removed. With one fitting and no family it is idle; with two and one of them
  // selected it isn't, as that means removal.
  const isIdle = branch ? fitting?.branch === branch : !family && (homeWorks.length < 2 || !fitting);
  return (
    <Shelf
      {...frame}
      actions={
        <>
          <p role="status">{told(locale, feedback)}</p>
          <span>
            {t(
              "refit.unitsUsed",
              { used: game.you.homeInfrastructure?.used ?? 3, limit: HOME_INFRASTRUCTURE_LIMIT },
              "{{used}} / {{limit}} units",
            )}
          </span>
          <HudButton look="primary" pending={pending} disabled={isIdle} onPress={preview}>
            {t("refit.previewRefit", {}, "Preview refit")}
          </HudButton>
        </>
      }
    >
      <PlanView wishes={wishes} change={change} />
    </Shelf>
  );
}

function commitLabel(t: Translate, plan: RefitPlan): string {
  // The plans are told apart by their keys. `remove_id` wouldn't do for a removal, as a
  // replacement carries it along with `family`.
  if ("fitting_id" in plan) return t("refit.commitBranch", {}, "Refit branch");
  return "family" in plan
    ? t("refit.commitFit", {}, "Fit contribution")
    : t("refit.commitRemove", {}, "Remove fitting");
}

function Preview({ plan, preview }: Shown) {
  const { t, locale } = useI18n();
  const { used, nextUsed, branch, gained, lost, returns } = preview;
  const named = (parts: readonly string[]) =>
    parts.map((part) => told(locale, abilityName(t, part))).join(" · ");
  const uses = useUses({ plan, preview });
  const units = t(
    "refit.unitsAfter",
    { used, next: nextUsed, limit: HOME_INFRASTRUCTURE_LIMIT },
    "{{used}} → {{next}} / {{limit}} units",
  );
  return (
    <>
      <Meter
        label={t("refit.homeInfrastructure", {}, "Home infrastructure")}
        value={nextUsed}
        max={HOME_INFRASTRUCTURE_LIMIT}
        text={units}
      />
      {branch && (
        <p>{`${branchName(t, branch.family, branch.next)} · ${branchGoal(t, branch.family, branch.next)}`}</p>
      )}
      {gained.length > 0 && <p>{t("refit.gain", { parts: named(gained) }, "Gain {{parts}}")}</p>}
      {lost.length > 0 && <p>{t("refit.lose", { parts: named(lost) }, "Lose {{parts}}")}</p>}
      {uses.length > 0 && <p>{t("refit.uses", { parts: uses.join(" · ") }, "Uses {{parts}}")}</p>}
      <p>
        {returns.length > 0
          ? t(
              "refit.returns",
              {
                parts: returns
                  .map(
                    ({ item, quantity }) =>
                      `${quantity}× ${item === "PLANTER_BED" ? t("refit.planterBed", {}, "Planter Bed") : nameOfItem(t, item)}`,
                  )
                  .join(" · "),
              },
              "Returns {{parts}}",
            )
          : t("refit.returnsNothing", {}, "Returns no materials")}
      </p>
      {"site" in plan && (
        <p>{t("refit.fitOnTile", { x: plan.site.x + 1, y: plan.site.y + 1 }, "Fit on tile {{x}}-{{y}}")}</p>
      )}
    </>
  );
}

/** The names of what the change uses up. */
function useUses({ plan, preview }: Shown): string[] {
  const { t } = useI18n();
  const { homeRefitParts: parts = [] } = useGame().you;
  const flowerBed = t("refit.flowerPlanterBed", {}, "Flower Planter Bed");
  // Gives a list of one name or none, so that flatMap drops ids that are undefined or not among
  // the parts.
  const named = (id: string | undefined) => {
    const part = parts.find((one) => one.id === id);
    return part ? [partName(t, parts, part, true)] : [];
  };
  // What the server names takes precedence; otherwise the names are read off the plan.
  if (preview.uses) {
    return preview.uses.item === "PLANTER_BED" ? [flowerBed] : named(preview.uses.id);
  }
  if (!("family" in plan)) return [];
  // For a planter, `extra_id` holds the id of a flower bed. Only parts are looked up by id here,
  // so the bed gets its name through `planter`.
  const { planter, reedbinding } = HEART_WORKS[plan.family];
  return [
    ...[plan.component_id, plan.extra_id, plan.third_component_id].flatMap(named),
    ...(planter ? [flowerBed] : []),
    ...(reedbinding ? [t("refit.reedbinding", { count: reedbinding }, "{{count}}× Reedbinding")] : []),
  ];
}
