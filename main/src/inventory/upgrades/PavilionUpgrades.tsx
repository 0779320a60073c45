import { buildingDefinition } from "@brindova/content/buildings/requirements";
import { nextUpgrade, upgradeCostItems } from "@brindova/content/buildings/upgrades";
import { itemDefinition } from "@brindova/content/items/catalog";
import { type MachineDefinition, machinesOfBuilding } from "@brindova/content/machines";
import type { Material } from "@brindova/rules/play/materials";
import { offersOf, type PoolLine, poolLines, poolRewards } from "@brindova/rules/play/pooling";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { ownedCount } from "../crafting/workplace";
import type { Goods, PavilionGroup } from "../InventoryScreen/props";
import { HallOfMakers } from "./HallOfMakers";
import "./upgrades.css";

type Props = Pick<Goods, "bag" | "houseStorage" | "hasBuiltHouse" | "pending"> & PavilionGroup;

export function pavilionName(templateId: string): string {
  return buildingDefinition(templateId)?.name ?? templateId;
}

/** A crafting pavilion belongs to everybody: here all give for its next level, and for the machines that it lacks. */
export function PavilionUpgrades(props: Props) {
  const { templateId, tier = 1, upgradeProgress } = props.structure;
  return (
    <div className="pavilion-upgrades">
      <header>
        <h3>
          {pavilionName(templateId)} · Level {tier}/5
        </h3>
        <span className="tag">Public Outdoor Pavilion</span>
      </header>
      <NextLevel {...props} />
      <Bays {...props} />
      <HallOfMakers progress={upgradeProgress} nextLevel={Math.min(5, tier + 1)} />
    </div>
  );
}

function NextLevel(props: Props) {
  const { structure, pending, onContribute } = props;
  const { templateId, tier = 1, upgradeProgress } = structure;
  const next = nextUpgrade(templateId, tier);
  if (!next) {
    return (
      <p>
        <b>Grand Masterworks (Level 5)</b> — This public pavilion has reached its pinnacle and stands
        permanently in Public Trust.
      </p>
    );
  }
  const pool = {
    required: upgradeProgress?.required ?? upgradeCostItems(next),
    paid: upgradeProgress?.paid ?? {},
  };
  const lines = poolLines(pool, (itemId) => ownedCount(props, itemId));
  const offers = offersOf(lines);
  const { xp, credit } = poolRewards(offers);
  return (
    <section>
      <p>
        <b>
          Next Level {next.tier}: {next.name}
        </b>{" "}
        — {next.benefit}
      </p>
      <ul>
        {lines.map((line) => (
          <LevelLine key={line.itemId} line={line} pending={pending} give={onContribute} />
        ))}
      </ul>
      <footer>
        <span>
          {offers.length > 0
            ? `Contributing all available grants +${xp} XP · +${credit} Maker Credit`
            : "Gather or craft any needed material to contribute."}
        </span>
        <HudButton
          look="primary"
          pending={pending}
          disabled={offers.length === 0}
          onPress={() => onContribute(offers)}
        >
          Contribute All Available
        </HudButton>
      </footer>
    </section>
  );
}

const nameOf = (itemId: string) => itemDefinition(itemId)?.name ?? itemId;

interface LineProps {
  line: PoolLine;
  pending?: boolean;
  give(materials: readonly Material[]): void;
}

function LevelLine({ line, pending, give }: LineProps) {
  const { itemId, paid, required, owned } = line;
  const percent = Math.min(100, Math.round((paid / required) * 100));
  return (
    <li>
      <ItemArt itemId={itemId} size={22} />
      <span>
        <b>{nameOf(itemId)}</b>
        <small>
          {paid}/{required} ({percent}%) · You have {owned}
        </small>
        <i className={percent === 100 ? "pool-bar is-full" : "pool-bar"}>
          <i style={{ inlineSize: `${percent}%` }} />
        </i>
      </span>
      <GiveButtons line={line} pending={pending} give={give} />
    </li>
  );
}

/** One, some, or all that the player can give. */
function GiveButtons({ line: { itemId, left, offer }, pending, give }: LineProps) {
  if (left === 0) return null;
  const some = Math.min(10, Math.max(1, offer));
  const amounts = [
    { id: "one", label: "+1", qty: 1 },
    { id: "some", label: `+${some}`, qty: some },
    { id: "all", label: `Give ${offer}`, qty: offer },
  ];
  return (
    <span className="pool-give">
      {amounts.map(({ id, label, qty }) => (
        <HudButton
          key={id}
          aria-label={`${label} ${nameOf(itemId)}`}
          pending={pending}
          disabled={offer < 1}
          onPress={() => give([{ itemId, qty }])}
        >
          {label}
        </HudButton>
      ))}
    </span>
  );
}

function Bays(props: Props) {
  const { templateId, machines = [] } = props.structure;
  const bays = machinesOfBuilding(templateId);
  const open = bays.filter(({ id }) => !machines.some((built) => built === id));
  return (
    <section>
      <h3>Equipment Bays (Cooperative Pooling)</h3>
      {bays.length === 0 && <p>No configurable equipment bays for this pavilion.</p>}
      {bays.length > 0 && open.length === 0 && (
        <p>All equipment bays built ({bays.map(({ name }) => name).join(" · ")}).</p>
      )}
      {open.map((machine) => (
        <Bay key={machine.id} machine={machine} {...props} />
      ))}
    </section>
  );
}

function Bay({ machine, ...props }: Props & { machine: MachineDefinition }) {
  const { structure, pending, onContributeMachine, onBuildMachine } = props;
  const { id, name, purpose, cost } = machine;
  const progress = structure.machineProgress?.find(({ machineId }) => machineId === id);
  const required = { VUROZORE: cost.Vurozore, SHORESTONE: cost.Shorestone, VUDADOROV: cost.Vudadorov };
  const lines = poolLines({ required, paid: progress?.paid ?? {} }, (itemId) => ownedCount(props, itemId));
  const offers = offersOf(lines);
  const sum = (field: "left" | "offer") => lines.reduce((total, line) => total + line[field], 0);
  const canFinish = sum("left") > 0 && sum("offer") >= sum("left");
  return (
    <article className="pavilion-bay">
      <p>
        <b>{name}</b> {purpose}
      </p>
      <ul>
        {lines.map((line) => (
          <li key={line.itemId}>
            <ItemArt itemId={line.itemId} size={18} />
            <span>
              {nameOf(line.itemId)}: {line.paid}/{line.required} (have {line.owned})
            </span>
            {onContributeMachine && (
              <GiveButtons line={line} pending={pending} give={(gift) => onContributeMachine(id, gift)} />
            )}
          </li>
        ))}
      </ul>
      <footer>
        {onContributeMachine && (
          <HudButton
            look="primary"
            pending={pending}
            disabled={offers.length === 0}
            onPress={() => onContributeMachine(id, offers)}
          >
            Contribute Toward {name}
          </HudButton>
        )}
        {onBuildMachine && canFinish && (
          <HudButton pending={pending} onPress={() => onBuildMachine(id)}>
            Finish Now
          </HudButton>
        )}
      </footer>
    </article>
  );
}
