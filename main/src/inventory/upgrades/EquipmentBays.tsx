/*
 * Lists the machines that a pavilion can hold but hasn't got, each with its pooled cost and the
 * buttons to give towards it. EquipmentBays compares the building's machine definitions with the
 * ids already built and draws a Bay for each open one. A Bay joins the cost, what has been paid
 * and what the player owns into lines, and both its buttons and its totals come from those lines.
 */
import { type MachineDefinition, machinesOfBuilding } from "@brindova/content/machines";
import { offersOf, poolLines } from "@brindova/rules/play/pooling";
import { useI18n } from "../../i18n";
import { machineName } from "../../i18n/content-names";
import { useItemNames } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { ownedCount } from "../crafting/workplace";
import { type PavilionGroup, useGoods } from "../goods";
import { GiveButtons, type GiveProps } from "./GiveButtons";

/** The machines that a pavilion still lacks. */
export function EquipmentBays(props: PavilionGroup & Pick<GiveProps, "stage">) {
  const { templateId, machines = [] } = props.structure;
  const { t } = useI18n();
  const bays = machinesOfBuilding(templateId);
  // Keeps the order of the definitions. If none are left, the section names all machines as built,
  // and a building without bays gets a message of its own.
  const open = bays.filter(({ id }) => !machines.some((built) => built === id));
  return (
    <section>
      <h3>{t("upgrade.bays", {}, "Equipment Bays (Cooperative Pooling)")}</h3>
      {bays.length === 0 && (
        <p>{t("upgrade.noBays", {}, "No configurable equipment bays for this pavilion.")}</p>
      )}
      {bays.length > 0 && open.length === 0 && (
        <p>
          {t(
            "upgrade.allBays",
            { names: bays.map(({ id, name }) => machineName(t, id, name)).join(" · ") },
            "All equipment bays built ({{names}}).",
          )}
        </p>
      )}
      {open.map((machine) => (
        <Bay key={machine.id} machine={machine} {...props} />
      ))}
    </section>
  );
}

interface BayProps extends PavilionGroup, Pick<GiveProps, "stage"> {
  machine: MachineDefinition;
}

/**
 * The callbacks are optional: without onContributeMachine the bay shows only its costs and
 * progress, and without onBuildMachine it has no finish button.
 */
function Bay({ machine, stage, ...props }: BayProps) {
  const nameOf = useItemNames();
  const { t, locale } = useI18n();
  const { structure, onContributeMachine, onBuildMachine } = props;
  const goods = useGoods();
  const { pending } = goods;
  // Once this bay is done, the next one comes where it was.
  const isBusy = useUntilSeen(pending, stage);
  const { id, purpose, cost } = machine;
  const name = machineName(t, id, machine.name);
  const progress = structure.machineProgress?.find(({ machineId }) => machineId === id);
  // The cost uses other key names than the item ids that pooling and the item names work with, so
  // a new material in the cost must be mapped here to be counted.
  const required = { VUROZORE: cost.Vurozore, SHORESTONE: cost.Shorestone, VUDADOROV: cost.Vudadorov };
  // A machine nobody has given to has no progress entry, and then counts as paid with nothing.
  const lines = poolLines({ required, paid: progress?.paid ?? {} }, (itemId) => ownedCount(goods, itemId));
  const offers = offersOf(lines);
  const sum = (field: "left" | "offer") => lines.reduce((total, line) => total + line[field], 0);
  // With 4 and 2 units left, offers of 4 and 2 give 6 against 6 and the button appears, while
  // offers of 4 and 1 give 5 and it doesn't. A pool with nothing left doesn't show it either.
  const canFinish = sum("left") > 0 && sum("offer") >= sum("left");
  return (
    <article className="pavilion-bay">
      <p>
        <b>{name}</b> {told(locale, purpose)}
      </p>
      <ul>
        {lines.map((line) => (
          <li key={line.itemId}>
            <ItemArt itemId={line.itemId} size={18} />
            <span>
              {nameOf(line.itemId)}: {line.paid}/{line.required} (
              {t("upgrade.have", { count: line.owned }, "have {{count}}")})
            </span>
            {onContributeMachine && (
              <GiveButtons
                line={line}
                stage={stage}
                pending={pending}
                give={(gift) => onContributeMachine(id, gift)}
              />
            )}
          </li>
        ))}
      </ul>
      <footer>
        {onContributeMachine && (
          <HudButton
            look="primary"
            pending={isBusy}
            disabled={offers.length === 0}
            onPress={() => onContributeMachine(id, offers)}
          >
            {t("upgrade.giveTo", { name }, "Contribute Toward {{name}}")}
          </HudButton>
        )}
        {onBuildMachine && canFinish && (
          <HudButton pending={isBusy} onPress={() => onBuildMachine(id)}>
            {t("upgrade.finish", {}, "Finish Now")}
          </HudButton>
        )}
      </footer>
    </article>
  );
}
