/*
 * Draws the dialog in which an owner plans journeys at a chart house, and in which other players
 * see who made it. The outer component finds the house in the game state and chooses between the
 * maker credits and the inner desk; visitors get the credits at once, an owner only on request.
 * The desk shows one of two views: the editor while a draft is held, otherwise the buttons, the
 * picker and the picked chart. Draft and pick are local to the desk, so a visit to the credits
 * unmounts it and clears the pick. Game data flows in through hooks, and the lens upgrade goes out
 * as a message.
 */
import { DISCOVERY_LENS_COMPONENTS } from "@brindova/content/game/hearts-charts";
import { homeInfrastructureBlocker } from "@brindova/content/guilds";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { useState } from "react";
import { MakerCredits } from "../../credits/MakerCredits";
import { useShellServices } from "../../harbour/shell/shell";
import { openWorldMap } from "../../harbour/shell/view";
import { useGame, useNotice, usePending, useSend } from "../../harbour/shell/world";
import { ComponentStockLine, componentStock } from "../../home/parts/ComponentStockLine";
import { useI18n } from "../../i18n";
import { HomeUnits } from "../../inventory/HomeUnits";
import { meetsRequirements } from "../../inventory/materials";
import type { SignalContext } from "../../social/chat/signalChoice";
import { PickField } from "../../ui/choices";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { StatusLine } from "../../ui/StatusLine";
import { ChartDraftEditor } from "./ChartDraftEditor";
import { type ChartDraft, planTitle } from "./drafts";
import { SavedChart } from "./SavedChart";
import "./chart-house.css";

interface ChartHouseDeskProps {
  station: { structureId: string | null };
  close(): void;
  openSignals?(context: SignalContext): void;
}

/** Where its owner writes charts. Everybody else reads who made the house. */
export default function ChartHouseDesk({ station, close, openSignals }: ChartHouseDeskProps) {
  const { t } = useI18n();
  const { worldStructures = [], you } = useGame();
  const notice = useNotice();
  // Counts for the owner alone. Visitors get the credits whatever it holds, and the way back is
  // drawn only for the owner, who has charts to go back to.
  const [isReading, readCredits] = useState(false);
  // The house is looked up anew at each render, so the dialog vanishes when the structure leaves
  // the list. The early return has to stay below the hooks, because React needs them called in the
  // same order every time.
  const house = worldStructures.find(({ id }) => id === station.structureId);
  if (!house) return null;
  const isOwner = house.ownerId === you.id;
  return (
    <Dialog
      title={
        house.tier === 2
          ? t("chart.titleTier2", {}, "Chart House Tier II")
          : t("chart.titleTier1", {}, "Chart House Tier I")
      }
      label={t("chart.desk", {}, "Chart House desk")}
      closeLabel={t("chart.close", {}, "Close Chart House")}
      shape="side"
      onClose={close}
    >
      {isOwner && isReading && (
        <HudButton look="quiet" onPress={() => readCredits(false)}>
          {t("project.backCharts", {}, "Back to charts")}
        </HudButton>
      )}
      {!isOwner || isReading ? (
        <MakerCredits objectId={house.id} notice={notice || undefined} />
      ) : (
        <>
          {notice && <StatusLine>{notice}</StatusLine>}
          <Desk house={house} close={close} openSignals={openSignals} readCredits={() => readCredits(true)} />
        </>
      )}
    </Dialog>
  );
}

/**
 * Both callbacks are passed through from the dialog; readCredits flips state that lives one level
 * up, since the credits replace this whole component.
 */
interface DeskProps extends Pick<ChartHouseDeskProps, "close" | "openSignals"> {
  house: WorldStructure;
  readCredits(): void;
}

/**
 * Stands in for a player without chart house data. With both lists empty the picker stays hidden
 * and the survey hint appears, so the desk needs no separate branch for that case.
 */
const NOTHING = { known: [], plans: [], lightcraft: false };

/**
 * The owner's working view. Hooks come before the branch on the draft, and the editor takes over
 * the whole view, so a new chart can be started only after the draft is put away.
 */
function Desk({ house, close, openSignals, readCredits }: DeskProps) {
  const shell = useShellServices();
  const { t } = useI18n();
  const { known, plans, lightcraft } = useGame().you.chartHouse ?? NOTHING;
  // Null means the list is shown. A new chart starts as a bare kind with no stops, while editing
  // puts the saved plan itself in here, which brings its id and revision along.
  const [draft, setDraft] = useState<ChartDraft | null>(null);
  const [chosenId, choose] = useState("");
  // A house without a tier counts as tier 1: no trail button, and the lens upgrade is offered.
  const { id: structureId, tier = 1 } = house;
  // The plans may include charts that belong to others; those are left out of the picker and can't
  // be opened here.
  const own = plans.filter(({ owned }) => owned);
  // Only the id is remembered, so the plan is the current one after every save. Once a chart is
  // deleted nothing matches, the picker falls back to its first option and the details disappear.
  const plan = own.find(({ id }) => id === chosenId);
  if (draft) {
    return (
      <>
        <ChartDraftEditor
          structureId={structureId}
          draft={draft}
          known={known}
          // The player may have begun another one meanwhile.
          saved={() => setDraft((now) => (now === draft ? null : now))}
        />
        <HudButton onPress={() => setDraft(null)}>{t("project.backCharts", {}, "Back to charts")}</HudButton>
      </>
    );
  }
  // The desk closes first to make room for the signals. Where no openSignals was passed in, the
  // press does nothing beyond closing.
  const signal = (chartId: string) => {
    close();
    const label = t("signals.sharedChart", {}, "Shared chart");
    openSignals?.({ target: { kind: "chart", id: chartId }, label });
  };
  return (
    <>
      <div className="chart-actions">
        <HudButton look="primary" onPress={() => setDraft({ kind: "route", stops: [] })}>
          {t("chart.newRoute", {}, "New route")}
        </HudButton>
        {tier >= 2 && (
          <HudButton onPress={() => setDraft({ kind: "trail", stops: [] })}>
            {t("chart.newTrail", {}, "New trail")}
          </HudButton>
        )}
        <HudButton
          onPress={() => {
            close();
            openWorldMap(shell);
          }}
        >
          {t("hud.map", {}, "World Map")}
        </HudButton>
        <HudButton onPress={readCredits}>{t("project.credits", {}, "Maker credits")}</HudButton>
      </div>
      {own.length > 0 && (
        <PickField
          label={t("chart.yourCharts", {}, "Your charts")}
          options={[
            { id: "", label: t("chart.chooseSaved", {}, "Choose a saved chart") },
            ...own.map((one) => ({ id: one.id, label: planTitle(t, one, known) })),
          ]}
          picked={plan?.id ?? ""}
          pick={choose}
        />
      )}
      {known.length === 0 && (
        <p>
          {t(
            "chart.surveyHelp",
            {},
            "Survey nearby posts and discover Waygates to add places to your charts.",
          )}
        </p>
      )}
      {plan && (
        <SavedChart
          key={plan.id}
          structureId={structureId}
          tier={tier}
          plan={plan}
          known={known}
          edit={() => setDraft(plan)}
          signal={() => signal(plan.id)}
        />
      )}
      {tier < 2 && <DiscoveryLenses structureId={structureId} />}
      {lightcraft && <p>{t("chart.lensesFitted", {}, "Lightcraft · Lens installation recorded")}</p>}
    </>
  );
}

/**
 * Offers the step to tier 2 and is drawn only below it. The button needs both a free
 * infrastructure unit and the components in stock; the structure id is all that is sent.
 */
function DiscoveryLenses({ structureId }: { structureId: string }) {
  const { t } = useI18n();
  const { you } = useGame();
  const pending = usePending();
  const send = useSend();
  const stock = componentStock(you);
  const used = you.homeInfrastructure?.used;
  // An unknown count blocks nothing, but a count of 0 is still checked, hence the comparison with
  // undefined instead of a test for truth. The 1 is the extra unit that the lenses take up.
  const blocker = used === undefined ? null : homeInfrastructureBlocker(used, 1);
  return (
    <section aria-label={t("chart.lensUpgrade", {}, "Discovery lens upgrade")}>
      <h3>{t("chart.lenses", {}, "Discovery lenses")}</h3>
      <p>
        {t(
          "chart.lensesHelp",
          {},
          "Fit lenses to author trails with up to three stops. Uses one more home infrastructure unit.",
        )}
      </p>
      <ComponentStockLine stock={stock} needs={DISCOVERY_LENS_COMPONENTS} />
      {blocker && <p role="status">{blocker}</p>}
      {blocker && <HomeUnits />}
      <HudButton
        pending={pending}
        disabled={blocker !== null || !meetsRequirements(stock, DISCOVERY_LENS_COMPONENTS)}
        onPress={() => send("BUILD_UPGRADE", { structure_id: structureId })}
      >
        {t("chart.fitLenses", {}, "Fit discovery lenses")}
      </HudButton>
    </section>
  );
}
