/*
 * Offers the starter hearts until one is fitted, then shows what the house's hearts give. The game
 * state decides between the two: an assembly that no longer awaits its heart leads to
 * FittedHearts. On open land a heart can be mounted only from beside the door, and after fitting
 * the view is turned towards the house before the panel closes. The place of a heart comes from
 * HEART_FITTINGS and is not chosen by the player.
 */
import { HEART_REACH } from "@brindova/content/first-steps";
import { HEART_FITTINGS } from "@brindova/content/game/home-island";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { useShellServices } from "../../harbour/shell/shell";
import { useActor, useGame, usePending, useSend } from "../../harbour/shell/world";
import { PowerFamilyMark, STARTER_HEARTS } from "../../home/powers";
import { useI18n } from "../../i18n";
import { heartName, heartTitle, powerName } from "../../i18n/content-names";
import { builtStructures } from "../../scene/buildings/own";
import { HudButton } from "../../ui/HudButton";
import { StatusLine } from "../../ui/StatusLine";
import { awaitsHeart, isInside, type You } from "../hudState";

/** The free heart of a new house; once it is fitted, what the hearts of the house give. `close` lets one see it there. */
export function StarterHeartChooser({ close }: { close?(): void }) {
  const { model } = useShellServices();
  const game = useGame();
  const actor = useActor();
  const pending = usePending();
  const send = useSend();
  const { t } = useI18n();
  const { you } = game;
  const { assembly } = you;
  const house = builtStructures(game).find(({ id }) => id === you.homeLocation?.structureId);
  if (assembly && !awaitsHeart(you)) return <FittedHearts you={you} />;
  // An assembly that still awaits its heart has settled the choice, so only its own template is
  // offered. Without an assembly all starter hearts can be chosen.
  const offered = assembly
    ? STARTER_HEARTS.filter(({ templateId }) => templateId === assembly.templateId)
    : STARTER_HEARTS;
  // Measured to the door, not to the middle of the house. Without a house or an actor this is no
  // boolean, hence the Boolean() below.
  const isNear = house && actor && planeDistance(actor, structureDoor(house).door) <= HEART_REACH;
  // Off the open world there is no condition. On open land one must be near the door, outside, and
  // not in a skiff.
  const canMount = !you.openWorld || (Boolean(isNear) && !isInside(you) && !you.skiff);
  const fit = (template_id: keyof typeof HEART_FITTINGS) => {
    const { x: cell_x, y: cell_y, rotation } = HEART_FITTINGS[template_id];
    // The same command as for buildings, with cell and rotation taken from the fitting. What
    // follows is handed to send as a callback rather than run at once.
    send("BUILD_PLACE", { island_id: you.homeId, template_id, cell_x, cell_y, rotation }, () => {
      // The island panel passes no close, so there the view isn't turned and the chooser stays
      // open.
      if (!close) return;
      if (house) {
        const { outward } = structureDoor(house);
        // The outward direction of the door is reversed to face the house: (0, 1) becomes (0, -1).
        model.lookTowards = { x: -outward.x, y: -outward.y };
      }
      close();
    });
  };
  return (
    <section>
      <h3>{t("build.starterHeart", {}, "Mount your free starter heart")}</h3>
      <p>
        {t(
          "build.starterHeartHelp",
          {},
          "Choose the contribution installed on your House. Different families combine their actions.",
        )}
      </p>
      {!canMount && (
        <StatusLine tone="warning">
          {t(
            "build.starterHeartLater",
            {},
            "Complete your House and stand beside its doorway to mount a heart.",
          )}
        </StatusLine>
      )}
      <ul className="hud-list">
        {offered.map(({ templateId, family, description }) => (
          <li key={templateId}>
            <PowerFamilyMark family={family} />
            <span>
              <b>{heartTitle(t, family)}</b>
              <br />
              {description(t)}
              <small>
                {t(
                  "build.heartFreeStarter",
                  { units: HEART_FITTINGS[templateId].infrastructureUnits },
                  "Free starter · {{units}} of 6 infrastructure units · one channel",
                )}
              </small>
            </span>
            <HudButton pending={pending} disabled={!canMount} onPress={() => fit(templateId)}>
              {t("build.fitHeart", { family: heartName(t, family) }, "Fit {{family}} heart")}
            </HudButton>
          </li>
        ))}
      </ul>
    </section>
  );
}

function FittedHearts({ you: { assembly, homeWorks = [] } }: { you: You }) {
  const { t } = useI18n();
  // Installed works take precedence and are listed one by one. The assembly is described only
  // while there are no such works; testing for it here also lets the code below rely on it.
  if (homeWorks.length > 0 || !assembly) {
    return (
      <ul className="hud-list">
        {homeWorks.map(({ id, family }) => (
          <li key={id}>
            <PowerFamilyMark family={family} /> {heartName(t, family)} · {powerName(t, family)}
          </li>
        ))}
      </ul>
    );
  }
  const { family, templateId } = assembly;
  return (
    <section>
      <h3>
        <PowerFamilyMark family={family} />{" "}
        {t("build.heartFitted", { family: heartName(t, family) }, "{{family}} heart fitted")}
      </h3>
      <p>
        {t(
          "build.heartChannel",
          { power: powerName(t, family) },
          "{{power}} · one independently committed channel",
        )}
      </p>
      <p>
        {t(
          "build.heartProtected",
          { units: HEART_FITTINGS[templateId].infrastructureUnits },
          "Protected starter · {{units}} of 6 infrastructure units",
        )}
      </p>
    </section>
  );
}
