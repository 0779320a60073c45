/*
 * Shows the player's building materials and discovery stamps in a dialog. The counts are read from
 * the game's inventory through useGame, and the panel itself changes nothing but asks to be
 * closed. Materials are drawn from one list of rows, while stamps have a section of their own
 * because they are not spent.
 */
import { useGame } from "../harbour/shell/world";
import { useI18n } from "../i18n";
import { nameOfItem } from "../i18n/item-names";
import { HudDialog } from "../ui/Dialog";
import { ResourceKindIcon } from "./materials";

/** What somebody on the home islands has to build with, and what they have discovered. */
export function MaterialsPanel({ close }: { close(): void }) {
  const { t } = useI18n();
  const { Vurozore, Vudadorov, Stamp } = useGame().you.inventory;
  // The kind serves both as the React key and as the choice of icon, so it must be unique in this
  // list. Counts are grouped in the English way whatever the language: 12500 becomes 12,500.
  const resources = [
    {
      kind: "wood",
      name: nameOfItem(t, "VUROZORE"),
      count: Vurozore,
      about: t("mat.woodDesc", {}, "Timber for coastal building."),
    },
    {
      kind: "glass",
      name: t("hud.seaGlassWon", {}, "Vudadorov"),
      count: Vudadorov,
      about: t("mat.glassDesc", {}, "Sea-glass and crystal lens materials."),
    },
  ];
  return (
    <HudDialog title={t("hud.inventory", {}, "Inventory")} close={close}>
      <ul className="hud-list">
        {resources.map(({ kind, name, count, about }) => (
          <li key={kind}>
            <ResourceKindIcon kind={kind} />
            <span>
              <b>{name}</b>
              <small>{about}</small>
            </span>
            <b>{count.toLocaleString("en")}</b>
          </li>
        ))}
      </ul>
      <section>
        <h3>
          <ResourceKindIcon kind="stamp" /> {t("mat.discoveryStamps", {}, "Discovery Stamps")}
        </h3>
        <p>{t("mat.stampsDesc", {}, "Progress from discoveries. Stamps are not spent.")}</p>
        <b role="img" aria-label={t("mat.stampCount", { count: Stamp }, "{{count}} discovery Stamps")}>
          {Stamp}
        </b>
      </section>
      <p>{t("mat.savedAccount", {}, "Saved to your account.")}</p>
    </HudDialog>
  );
}
