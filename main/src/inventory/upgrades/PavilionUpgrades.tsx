/*
 * Shows a shared pavilion's level, what its next level still needs, its open machine bays and its
 * contributors. PavilionUpgrades derives one stage string from the structure and hands it to
 * NextLevel and EquipmentBays, whose buttons use it to tell when a request has changed the
 * pavilion. NextLevel turns required, paid and owned amounts into lines, and from those come the
 * offers, the expected reward and a LevelLine for each material.
 */
import { buildingDefinition } from "@brindova/content/buildings/requirements";
import { nextUpgrade, upgradeCostItems } from "@brindova/content/buildings/upgrades";
import { machinesOfBuilding } from "@brindova/content/machines";
import { offersOf, poolLines, poolRewards } from "@brindova/rules/play/pooling";
import { type Translate, useI18n } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import { useItemNames } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { ownedCount } from "../crafting/workplace";
import { type PavilionGroup, useGoods } from "../goods";
import { EquipmentBays } from "./EquipmentBays";
import { GiveButtons, type GiveProps } from "./GiveButtons";
import { HallOfMakers } from "./HallOfMakers";
import "./upgrades.css";

/**
 * Falls back to the raw template id when the building has no definition, so a name is still passed
 * to the translation.
 */
export function pavilionName(t: Translate, templateId: string): string {
  return buildingName(t, templateId, buildingDefinition(templateId)?.name ?? templateId);
}

/** A crafting pavilion belongs to everybody: here all give for its next level, and for the machines that it lacks. */
export function PavilionUpgrades(props: PavilionGroup) {
  const { templateId, tier = 1, machines = [], upgradeProgress } = props.structure;
  const { t } = useI18n();
  // Tier 2 with one machine m gives "2,m". A new level or a newly built machine changes the
  // string, while a gift that finishes neither leaves it as it was.
  const stage = [tier, ...machines].join();
  return (
    <div className="pavilion-upgrades">
      <header>
        <h3>
          {t(
            "upgrade.levelOf",
            { name: pavilionName(t, templateId), level: `${tier}/5` },
            "{{name}} · Level {{level}}",
          )}
        </h3>
        <span className="tag">{t("upgrade.public", {}, "Public Outdoor Pavilion")}</span>
      </header>
      <NextLevel {...props} stage={stage} />
      <EquipmentBays {...props} stage={stage} />
      <HallOfMakers progress={upgradeProgress} nextLevel={Math.min(5, tier + 1)} />
    </div>
  );
}

function NextLevel(props: PavilionGroup & Pick<GiveProps, "stage">) {
  const { structure, stage, isForLevel = false, onContribute } = props;
  const goods = useGoods();
  const { t, locale } = useI18n();
  const { pending } = goods;
  // Holds the button that gives everything, which could otherwise be pressed again for the level
  // that follows. The lines get the plain pending instead, because GiveButtons does its own
  // waiting.
  const isBusy = useUntilSeen(pending, stage);
  const { templateId, tier = 1, machines = [], upgradeProgress } = structure;
  // Nothing is returned after the last level, and the closing message then takes the place of the
  // pool.
  const next = nextUpgrade(templateId, tier);
  if (!next) {
    return (
      <p>
        <b>{t("upgrade.lastLevel", {}, "Grand Masterworks (Level 5)")}</b> —{" "}
        {t(
          "upgrade.pinnacle",
          {},
          "This public pavilion has reached its pinnacle and stands permanently in Public Trust.",
        )}
      </p>
    );
  }
  // Requirements in the pavilion's own progress come before the cost from the content. Before any
  // progress exists, the content's cost applies and nothing counts as paid.
  const pool = {
    required: upgradeProgress?.required ?? upgradeCostItems(next),
    paid: upgradeProgress?.paid ?? {},
  };
  const lines = poolLines(pool, (itemId) => ownedCount(goods, itemId));
  const offers = offersOf(lines);
  // Worked out from the offers, so it is the reward for giving everything at once and not for the
  // smaller gifts on the lines.
  const { xp, credit } = poolRewards(offers);
  // Compares counts only: three possible machines and two built means that one is lacking. The
  // next level then starts folded, unless the view was opened for levelling.
  const lacksMachines = machinesOfBuilding(templateId).length > machines.length;
  return (
    // Whoever comes to an empty bay finds that first, and doesn't give away what its machine takes.
    <Disclosure
      startsOpen={isForLevel || !lacksMachines}
      summary={
        <span>
          <b>
            {t(
              "upgrade.nextLevel",
              { level: next.tier, name: told(locale, next.name) },
              "Next Level {{level}}: {{name}}",
            )}
          </b>{" "}
          — {told(locale, next.benefit)}
        </span>
      }
    >
      <ul>
        {lines.map((line) => (
          <LevelLine key={line.itemId} line={line} stage={stage} pending={pending} give={onContribute} />
        ))}
      </ul>
      <footer>
        <span>
          {offers.length > 0
            ? t(
                "upgrade.reward",
                { xp, credit },
                "Contributing all available grants +{{xp}} XP · +{{credit}} Maker Credit",
              )
            : t("upgrade.nothingToGive", {}, "Gather or craft any needed material to contribute.")}
        </span>
        <HudButton
          look="primary"
          pending={isBusy}
          disabled={offers.length === 0}
          onPress={() => onContribute(offers)}
        >
          {t("upgrade.giveAll", {}, "Contribute All Available")}
        </HudButton>
      </footer>
    </Disclosure>
  );
}

/**
 * Takes the same props as GiveButtons and passes them on whole, adding the material's progress in
 * front of the buttons.
 */
function LevelLine(props: GiveProps) {
  const nameOf = useItemNames();
  const { t } = useI18n();
  const { itemId, paid, required, owned } = props.line;
  // 5 of 40 is 12.5 and shows as 13%. The cap keeps an overpaid line, such as 45 of 40, at 100,
  // because the number also sets the width of the bar.
  const percent = Math.min(100, Math.round((paid / required) * 100));
  return (
    <li>
      <ItemArt itemId={itemId} size={22} />
      <span>
        <b>{nameOf(itemId)}</b>
        <small>
          {paid}/{required} ({percent}%) · {t("upgrade.youHave", { count: owned }, "You have {{count}}")}
        </small>
        <i className={percent === 100 ? "pool-bar is-full" : "pool-bar"}>
          <i style={{ inlineSize: `${percent}%` }} />
        </i>
      </span>
      <GiveButtons {...props} />
    </li>
  );
}
