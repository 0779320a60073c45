import type { Inventory } from "@brindova/content/items/types";
import type { ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import { MAX_LEVEL } from "@brindova/content/stats/attributes";
import type { CharacterStatsView } from "@brindova/content/stats/record";
import type { effectiveCharacterStats } from "@brindova/rules/specializations";
import { useI18n } from "../../i18n";
import { Meter } from "../../ui/Meter";
import { workRates } from "./workRates";

const ATTRIBUTES = [
  { key: "str", label: "STR", says: "Power & Carry" },
  { key: "end", label: "END", says: "HP & Stamina" },
  { key: "agi", label: "AGI", says: "Move Speed" },
  { key: "crf", label: "CRF", says: "Build Speed" },
] as const;

export function CharacterSheet({ stats }: { stats: CharacterStatsView }) {
  const { t } = useI18n();
  const { level, hp, maxHp, stamina, maxStamina, fatigued, xp, xpToNext, attributes, gearBonuses } = stats;
  const isGrown = level >= MAX_LEVEL;
  const cells = [
    ...ATTRIBUTES,
    { key: "per", label: "PER", says: `+${stats.barterBonusPct}% Barter` } as const,
  ];
  return (
    <section aria-label="Character vitals and RPG attributes" className="character-sheet">
      <h3>
        Character · Lv {level} {stats.inSanctuary && <span className="tag">Sanctuary</span>}
      </h3>
      <Meter label="Health" value={Math.round(hp)} max={maxHp} tone="good" />
      <Meter
        label="Strength / Stamina"
        value={Math.round(stamina)}
        max={maxStamina}
        tone={fatigued ? "bad" : "plain"}
      />
      <Meter
        label="Experience"
        value={isGrown ? 1 : xp}
        max={isGrown ? 1 : xpToNext}
        text={isGrown ? t("vitals.maxLevel", {}, "Max level") : `${xp}/${xpToNext} XP`}
        tone="warning"
      />
      <ul className="attributes">
        {cells.map(({ key, label, says }) => (
          <li key={key} title={says}>
            <small>{label}</small>
            <b>{attributes[key]}</b>
            {(gearBonuses[key] ?? 0) > 0 && <span className="gain">+{gearBonuses[key]}</span>}
          </li>
        ))}
      </ul>
    </section>
  );
}

interface WorkRatesListProps {
  bag: Inventory;
  stats: ReturnType<typeof effectiveCharacterStats>;
  knowledge: ScrollKnowledge;
  carryCapacity: number;
  packBonus: number;
  now: number;
}

export function WorkRatesList(props: WorkRatesListProps) {
  const { bag, stats, knowledge, carryCapacity, packBonus, now } = props;
  const { t } = useI18n();
  const { move, chopWood, chipStone, build } = workRates(bag, stats, knowledge, now);
  const rows = [
    ["Move", `${move}%`],
    ["Chop Wood", `${chopWood}%`],
    ["Chip Stone", `${chipStone}%`],
    [t("hud.build", {}, "Build"), `${build}%`],
    ["Carry Max", packBonus > 0 ? `${carryCapacity} (+${packBonus})` : carryCapacity],
    ["Perk", perkOf(stats)],
  ];
  return (
    <section>
      <h3>Work & Travel Rates</h3>
      <dl className="work-rates">
        {rows.map(([name, value]) => (
          <div key={name}>
            <dt>{name}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
    </section>
  );
}

/** What friends add to building comes on top of one's own. */
function perkOf({ salvageBonus, buildDiscount, specialization }: WorkRatesListProps["stats"]): string {
  if (salvageBonus > 0) return `+${salvageBonus} yield`;
  const { buildVurozoreFactor } = SPECIALIZATION_DEFINITIONS[specialization];
  const discount = 1 - buildVurozoreFactor * (1 - buildDiscount);
  return discount > 0 ? `-${Math.round(discount * 100)}% cost` : "Wayfind";
}

/** What still speeds the player up, and for how long. */
export function Buffs({ bag, stats, now }: { bag: Inventory; stats?: CharacterStatsView; now: number }) {
  const secondsTo = (time = 0) => Math.ceil((time - now) / 1000);
  const rested = secondsTo(stats?.wellRestedUntil);
  const vigor = secondsTo(bag.vigorUntil);
  return (
    <>
      {rested > 0 && <p className="tag">Well Rested · {rested}s (+8% speed, -25% exertion)</p>}
      {vigor > 0 && <p className="tag">Sea Vigor · {vigor}s (+12% speed)</p>}
    </>
  );
}
