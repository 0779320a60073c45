import type { Inventory } from "@brindova/content/items/types";
import type { ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import { MAX_LEVEL } from "@brindova/content/stats/attributes";
import type { CharacterStatsView } from "@brindova/content/stats/record";
import { vigorSpeedAt } from "@brindova/rules/inventory/consume";
import type { effectiveCharacterStats } from "@brindova/rules/specializations";
import { type Translate, useI18n } from "../../i18n";
import { Meter } from "../../ui/Meter";
import { workRates } from "./workRates";

export function CharacterSheet({ stats }: { stats: CharacterStatsView }) {
  const { t } = useI18n();
  const { level, hp, maxHp, stamina, maxStamina, fatigued, xp, xpToNext, attributes, gearBonuses } = stats;
  const isGrown = level >= MAX_LEVEL;
  const cells = [
    { key: "str", label: "STR", says: t("pack.str", {}, "Power & Carry") },
    { key: "end", label: "END", says: t("pack.end", {}, "HP & Stamina") },
    { key: "agi", label: "AGI", says: undefined },
    { key: "crf", label: "CRF", says: undefined },
    {
      key: "per",
      label: "PER",
      says: t("pack.per", { percent: stats.barterBonusPct }, "+{{percent}}% Barter"),
    },
  ] as const;
  return (
    <section
      aria-label={t("pack.attributes", {}, "Character vitals and RPG attributes")}
      className="character-sheet"
    >
      <h3>
        {t("pack.character", { level }, "Character · Lv {{level}}")}{" "}
        {stats.inSanctuary && <span className="tag">{t("pack.sanctuary", {}, "Sanctuary")}</span>}
      </h3>
      <Meter label={t("pack.health", {}, "Health")} value={Math.round(hp)} max={maxHp} tone="good" />
      <Meter
        label={t("pack.stamina", {}, "Strength / Stamina")}
        value={Math.round(stamina)}
        max={maxStamina}
        tone={fatigued ? "bad" : "plain"}
      />
      <Meter
        label={t("pack.experience", {}, "Experience")}
        value={isGrown ? 1 : xp}
        max={isGrown ? 1 : xpToNext}
        text={
          isGrown
            ? t("vitals.maxLevel", {}, "Max level")
            : t("pack.experienceSoFar", { xp, next: xpToNext }, "{{xp}}/{{next}} XP")
        }
        tone="warning"
      />
      <ul className="attributes">
        {cells.map(({ key, label, says }) => (
          <li key={key} title={says}>
            <small>{t(`pack.attribute.${key}`, {}, label)}</small>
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
    [t("pack.move", {}, "Move"), `${move}%`],
    [t("pack.chopWood", {}, "Chop Wood"), `${chopWood}%`],
    [t("pack.chipStone", {}, "Chip Stone"), `${chipStone}%`],
    [t("hud.build", {}, "Build"), `${build}%`],
    [t("pack.carryMax", {}, "Carry Max"), packBonus > 0 ? `${carryCapacity} (+${packBonus})` : carryCapacity],
    [t("pack.perk", {}, "Perk"), perkOf(t, stats)],
  ];
  return (
    <section>
      <h3>{t("pack.rates", {}, "Work & Travel Rates")}</h3>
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
function perkOf(
  t: Translate,
  { salvageBonus, buildDiscount, specialization }: WorkRatesListProps["stats"],
): string {
  if (salvageBonus > 0) return t("pack.perkYield", { count: salvageBonus }, "+{{count}} yield");
  const { buildVurozoreFactor } = SPECIALIZATION_DEFINITIONS[specialization];
  const discount = 1 - buildVurozoreFactor * (1 - buildDiscount);
  return discount > 0
    ? t("pack.perkCost", { percent: Math.round(discount * 100) }, "-{{percent}}% cost")
    : t("pack.perkWayfind", {}, "Wayfind");
}

/** What still speeds the player up, and for how long. */
export function Buffs({ bag, stats, now }: { bag: Inventory; stats?: CharacterStatsView; now: number }) {
  const { t } = useI18n();
  const secondsTo = (time = 0) => Math.ceil((time - now) / 1000);
  const rested = secondsTo(stats?.wellRestedUntil);
  const vigor = secondsTo(bag.vigorUntil);
  const speed = Math.round(100 * (vigorSpeedAt(bag, now) - 1));
  return (
    <>
      {rested > 0 && (
        <p className="tag">
          {t("pack.wellRested", { seconds: rested }, "Well Rested · {{seconds}}s (-25% exertion)")}
        </p>
      )}
      {vigor > 0 && (
        <p className="tag">
          {t("pack.seaVigor", { seconds: vigor, speed }, "Sea Vigor · {{seconds}}s (+{{speed}}% speed)")}
        </p>
      )}
    </>
  );
}
