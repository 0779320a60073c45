/*
 * Puts together the build panel and picks one of two layouts, for open land or for a home island.
 * Both end up at the same catalogue, but surround it with different help and controls: plot
 * ownership on the island, house management and project sites on land. Opening the panel also ends
 * salvaging that is under way. The sections read the game state for themselves, so little more
 * than close is passed down.
 */
import { withinBuildingReach } from "@brindova/rules/game/beside";
import { useEffect } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useActor, useGame, useSend } from "../../harbour/shell/world";
import { amountOf, useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { ProjectSiteButtons } from "../../projects/ProjectSiteButtons";
import { builtStructures } from "../../scene/buildings/own";
import { HudButton } from "../../ui/HudButton";
import { awaitsHeart, carriedBy } from "../hudState";
import type { PanelProps } from "../panel";
import { BuildCatalogue } from "./BuildCatalogue";
import { PlotSection } from "./PlotSection";
import { StarterHeartChooser } from "./StarterHeartChooser";

/** What can be built, and with what. Whoever looks for it has gathered enough. */
export default function BuildPanel({ close }: PanelProps) {
  const { openWorld, interaction } = useGame().you;
  const send = useSend();
  // Reduced to a boolean so that the effect below depends on whether salvaging goes on, not on the
  // interaction object. A new game state with salvaging still under way therefore doesn't send the
  // stop again.
  const isGathering = interaction?.power === "SALVAGE";
  useEffect(() => {
    if (isGathering) send("INTERACT_STOP", {});
  }, [isGathering, send]);
  return openWorld ? <LandBuilding close={close} /> : <IslandBuilding close={close} />;
}

/** On one's own island, which lies on a claimed plot. */
function IslandBuilding({ close }: { close(): void }) {
  // Stone is left out of the stock line because island plans cost none. The heart chooser gets no
  // close here, so the panel stays open after a heart is fitted.
  const { t, locale } = useI18n();
  const nameOf = useItemNames();
  const { Vurozore, Vudadorov } = useGame().you.inventory;
  return (
    <>
      <p>
        <b>
          {amountOf(locale, Vurozore, nameOf("VUROZORE"))} ·{" "}
          {amountOf(locale, Vudadorov, nameOf("VUDADOROV"))}
        </b>
      </p>
      <p>{t("build.startHelp", {}, "Gather materials and use the placement preview to start building.")}</p>
      <PlotSection />
      <StarterHeartChooser />
      <p>
        {t(
          "build.plotHelp",
          {},
          "Choose an object, then tap a clear patch of your claimed plot. Protected paths stay open.",
        )}
      </p>
      <BuildCatalogue close={close} />
    </>
  );
}

function LandBuilding({ close }: { close(): void }) {
  const { t } = useI18n();
  const game = useGame();
  const { you } = game;
  // Decides where the heart chooser goes: above the catalogue while the house awaits its heart,
  // otherwise at the very end. The two conditions in the markup are opposites, so it is drawn
  // once; change them together.
  const isHeartFirst = awaitsHeart(you);
  const { used, capacity } = carriedBy(you);
  const { Vurozore, Vudadorov } = you.inventory;
  return (
    <>
      <ManageHouse close={close} />
      <ProjectSiteButtons close={close} />
      <p>
        <b>
          {t(
            "build.carried",
            { wood: Vurozore, stone: you.stone ?? 0, glass: Vudadorov, used, capacity },
            "Wood {{wood}} · Stone {{stone}} · Glass {{glass}} · Pack {{used}}/{{capacity}}",
          )}
        </b>
      </p>
      {isHeartFirst && <StarterHeartChooser close={close} />}
      <BuildCatalogue close={close} />
      <section>
        <h3>
          {you.homeBuilt
            ? t("build.yourHouse", {}, "Your House")
            : t("build.buildYourHouse", {}, "Build your House")}
        </h3>
        <p>
          {t(
            "build.houseHelp",
            {},
            "Collect Wood and Stone, preview your placement, and build in stages as materials arrive.",
          )}
        </p>
        <p>
          {you.homeBuilt
            ? t(
                "build.houseBuiltHelp",
                {},
                "Use the door to step inside. Hold the House to open its management controls.",
              )
            : t(
                "build.materialsHelp",
                {},
                "Every building takes Wood, Stone, and active construction time. Carry what fits in your pack, start building until resources are used up, then gather more to finish.",
              )}
        </p>
        <p>
          {t(
            "build.planHelp",
            {},
            "Choose any building plan, then tap anywhere on valid solid land to stake and construct it.",
          )}
        </p>
      </section>
      {!isHeartFirst && <StarterHeartChooser close={close} />}
    </>
  );
}

/** For whoever stands beside their house, and has hearts to change there. */
function ManageHouse({ close }: { close(): void }) {
  // Needs a known house, a known actor, at least one installed work and the actor within building
  // reach of the house. If one of these is missing, no button is drawn.
  const { t } = useI18n();
  const { store } = useShellServices();
  const game = useGame();
  const actor = useActor();
  const { homeLocation, homeWorks = [] } = game.you;
  // Without a home location the id is compared with undefined, so no structure matches and the
  // button stays away.
  const home = builtStructures(game).find(({ id }) => id === homeLocation?.structureId);
  if (!home || !actor || homeWorks.length === 0 || !withinBuildingReach(actor, home)) return null;
  const manage = () => {
    // The house becomes the held building before the panel closes, the same state that the help
    // text describes as holding the House.
    store.set({ heldBuilding: home.id });
    close();
  };
  return (
    <HudButton icon="home" onPress={manage}>
      {t("build.manageHouse", {}, "Manage House")}
    </HudButton>
  );
}
