import { HEART_FITTINGS } from "@brindova/content/game/home-island";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { PowerFamilyMark, STARTER_HEARTS } from "../../harbour/shared/powers";
import type { GameplayHudProps } from "../../harbour/shell/hudProps";
import { HudButton } from "../../ui/HudButton";
import type { GatedSend } from "../GameplayHUD";
import { builtStructures, isInside } from "../hudState";

const DOOR_REACH = 160;

/** The free heart of a new house; once it is fitted, what it gives. */
export function StarterHeartChooser({ game, actor, pending, send }: GameplayHudProps & { send: GatedSend }) {
  const { you } = game;
  const { assembly } = you;
  const house = builtStructures(game).find(({ id }) => id === you.homeLocation?.structureId);
  if (assembly) {
    const { action = "", family } = STARTER_HEARTS.find(
      ({ templateId }) => templateId === assembly.templateId,
    ) ?? {
      family: assembly.family,
    };
    return (
      <section>
        <h3>
          <PowerFamilyMark family={family} /> {family} heart fitted
        </h3>
        <p>{action} · one independently committed channel</p>
      </section>
    );
  }
  const isNear = house && actor && planeDistance(actor, structureDoor(house).door) <= DOOR_REACH;
  const canMount = Boolean(isNear) && !isInside(you) && !you.skiff;
  const fit = (template_id: keyof typeof HEART_FITTINGS) => {
    const { x: cell_x, y: cell_y, rotation } = HEART_FITTINGS[template_id];
    send("BUILD_PLACE", { island_id: you.homeId, template_id, cell_x, cell_y, rotation });
  };
  return (
    <section>
      <h3>Mount your free starter heart</h3>
      <p>
        {canMount
          ? "Choose the contribution installed on your House. Different families combine their actions."
          : "Complete your House and stand beside its doorway to mount a heart."}
      </p>
      <ul className="hud-list">
        {STARTER_HEARTS.map(({ templateId, family, action, description }) => (
          <li key={templateId}>
            <PowerFamilyMark family={family} />
            <span>
              <b>
                {family} heart · {action}
              </b>
              <small>{description}</small>
              <small>
                Free starter · {HEART_FITTINGS[templateId].infrastructureUnits} of 6 infrastructure units ·
                one channel
              </small>
            </span>
            <HudButton pending={pending} disabled={!canMount} onPress={() => fit(templateId)}>
              Fit {family} heart
            </HudButton>
          </li>
        ))}
      </ul>
    </section>
  );
}
