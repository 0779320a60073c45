/*
 * Renders a record of item ids and counts as a labelled list, one chip for each entry, with the
 * items named in the player's language.
 */
import { ItemChip } from "../../ui/ItemChip";
import { useProjectLabels } from "../labels";

/** What a building takes, as chips. */
export function PartsList({ label, parts }: { label: string; parts: Readonly<Record<string, number>> }) {
  const { material } = useProjectLabels();
  return (
    <ul aria-label={label} className="project-job">
      {Object.entries(parts).map(([itemId, count]) => (
        <li key={itemId}>
          <ItemChip itemId={itemId} name={material(itemId)} count={count} />
        </li>
      ))}
    </ul>
  );
}
