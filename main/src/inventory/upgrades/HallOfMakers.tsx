import type { WorldStructure } from "@brindova/protocol/worldLists";

const SHOWN = 10;

interface HallOfMakersProps {
  progress: WorldStructure["upgradeProgress"];
  nextLevel: number;
}

/** Who gave most. */
export function HallOfMakers({ progress, nextLevel }: HallOfMakersProps) {
  const makers = progress?.topContributors ?? [];
  return (
    <section>
      <h3>Hall of Makers ({progress?.contributorCount ?? makers.length} contributors)</h3>
      {makers.length === 0 ? (
        <p>Be the first maker to contribute toward Level {nextLevel}.</p>
      ) : (
        <ol className="hall-of-makers">
          {makers.slice(0, SHOWN).map(({ accountId, name, totalUnits }, index) => (
            <li key={accountId}>
              <span>
                #{index + 1} {name}
              </span>
              <span>{totalUnits} units</span>
            </li>
          ))}
        </ol>
      )}
    </section>
  );
}
