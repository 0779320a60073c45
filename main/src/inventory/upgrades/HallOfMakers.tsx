/*
 * Shows who has given most towards a pavilion's next level, or an invitation when nobody has yet.
 */
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { useI18n } from "../../i18n";

/**
 * Limits the rows only. The heading counts contributors separately, so it can give a higher number
 * than the list has rows.
 */
const SHOWN = 10;

interface HallOfMakersProps {
  progress: WorldStructure["upgradeProgress"];
  nextLevel: number;
}

/** Who gave most. */
export function HallOfMakers({ progress, nextLevel }: HallOfMakersProps) {
  const { t } = useI18n();
  // The list isn't sorted here: rank #1 is whoever comes first in topContributors.
  const makers = progress?.topContributors ?? [];
  return (
    <section>
      <h3>
        {t(
          "upgrade.makers",
          { count: progress?.contributorCount ?? makers.length },
          "Hall of Makers ({{count}} contributors)",
        )}
      </h3>
      {makers.length === 0 ? (
        <p>
          {t(
            "upgrade.firstMaker",
            { level: nextLevel },
            "Be the first maker to contribute toward Level {{level}}.",
          )}
        </p>
      ) : (
        <ol className="hall-of-makers">
          {makers.slice(0, SHOWN).map(({ accountId, name, totalUnits }, index) => (
            <li key={accountId}>
              <span>
                #{index + 1} {name}
              </span>
              <span>{t("upgrade.units", { count: totalUnits }, "{{count}} units")}</span>
            </li>
          ))}
        </ol>
      )}
    </section>
  );
}
