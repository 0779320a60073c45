import { buildingDefinition } from "@brindova/content/buildings/requirements";
import { nextUpgrade, upgradeCostItems } from "@brindova/content/buildings/upgrades";
import { machinesOfBuilding } from "@brindova/content/machines";
import { offersOf, poolLines, poolRewards } from "@brindova/rules/play/pooling";
import { useItemNames } from "../../i18n/item-names";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { ownedCount } from "../crafting/workplace";
import { type PavilionGroup, useGoods } from "../goods";
import { EquipmentBays } from "./EquipmentBays";
import { GiveButtons, type GiveProps } from "./GiveButtons";
import { HallOfMakers } from "./HallOfMakers";
import "./upgrades.css";

export function pavilionName(templateId: string): string {
  return buildingDefinition(templateId)?.name ?? templateId;
}

/** A crafting pavilion belongs to everybody: here all give for its next level, and for the machines that it lacks. */
export function PavilionUpgrades(props: PavilionGroup) {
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
      <EquipmentBays {...props} />
      <HallOfMakers progress={upgradeProgress} nextLevel={Math.min(5, tier + 1)} />
    </div>
  );
}

function NextLevel(props: PavilionGroup) {
  const { structure, isForLevel = false, onContribute } = props;
  const goods = useGoods();
  const { pending } = goods;
  const { templateId, tier = 1, machines = [], upgradeProgress } = structure;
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
  const lines = poolLines(pool, (itemId) => ownedCount(goods, itemId));
  const offers = offersOf(lines);
  const { xp, credit } = poolRewards(offers);
  const lacksMachines = machinesOfBuilding(templateId).length > machines.length;
  return (
    // Whoever comes to an empty bay finds that first, and doesn't give away what its machine takes.
    <Disclosure
      startsOpen={isForLevel || !lacksMachines}
      summary={
        <span>
          <b>
            Next Level {next.tier}: {next.name}
          </b>{" "}
          — {next.benefit}
        </span>
      }
    >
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
    </Disclosure>
  );
}

function LevelLine({ line, pending, give }: GiveProps) {
  const nameOf = useItemNames();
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
