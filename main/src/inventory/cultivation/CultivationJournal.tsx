/*
 * Shows a gardener's rank, goals and stock in a fold-out, computed afresh from the profile with no
 * state of its own. Milestones and expertise accomplishments come from two tables and are merged
 * into one list, in that order, with a tick on those reached. Below it stand the totals and a
 * count by kind of flower.
 */
import { CRAFT_EXPERTISE_RANKS } from "@brindova/content/crafting/expertise";
import {
  CULTIVATION_ACCOMPLISHMENTS,
  CULTIVATION_MILESTONES,
  FLOWER_KIND_TABLE,
  hasCultivationFirstRank,
} from "@brindova/content/cultivation";
import type { CultivationProfile } from "@brindova/protocol/families/cultivation";
import { amountOf, useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { Disclosure } from "../../ui/Disclosure";
import "../crafting/crafting.css";

/** What a gardener has reached, and has in stock. */
export function CultivationJournal({ profile }: { profile: CultivationProfile }) {
  const { t, locale } = useI18n();
  const { accomplishments, expertise, beds, flowers, placedCount } = profile;
  // A profile without expertise can still have the first rank, worked out by
  // hasCultivationFirstRank. Otherwise it is 0, which must also be an index into the rank names.
  const rank = expertise?.rank ?? (hasCultivationFirstRank(profile) ? 1 : 0);
  const earned: readonly string[] = expertise?.accomplishments ?? [];
  // The two kinds of goal are recorded differently: milestones as entries looked up by id,
  // accomplishments as a list of ids.
  const goals = [
    ...Object.entries(CULTIVATION_MILESTONES).map(([id, label]) => ({
      id,
      label,
      isReached: Boolean(accomplishments[id]),
    })),
    ...Object.entries(CULTIVATION_ACCOMPLISHMENTS).map(([id, label]) => ({
      id,
      label,
      isReached: earned.includes(id),
    })),
  ];
  // Kinds follow the table's order, not that of the flowers held. Three flowers of one kind give a
  // single entry with count 3, and kinds with none are dropped.
  const stock = Object.entries(FLOWER_KIND_TABLE)
    .map(([kind, { name }]) => ({ name, count: flowers.filter((flower) => flower.kind === kind).length }))
    .filter(({ count }) => count > 0);
  return (
    <Disclosure
      summary={t(
        "garden.journal",
        { rank: told(locale, CRAFT_EXPERTISE_RANKS[rank]) },
        "Cultivation · {{rank}}",
      )}
    >
      <ul className="craft-goals">
        {goals.map(({ id, label, isReached }) => (
          <li key={id}>
            {told(locale, label)}
            {isReached && " ✓"}
          </li>
        ))}
      </ul>
      <p>
        {t(
          "garden.stock",
          { beds: beds.length, flowers: flowers.length, placed: placedCount },
          "{{beds}} Planter Beds · {{flowers}} flowers in stock · {{placed}} displayed",
        )}
      </p>
      {stock.length > 0 && (
        <p>{stock.map(({ name, count }) => amountOf(locale, count, told(locale, name))).join(" · ")}</p>
      )}
    </Disclosure>
  );
}
