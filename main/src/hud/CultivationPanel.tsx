import { useGame, usePending, useSend } from "../harbour/shell/world";
import { CultivationDialog } from "../inventory/cultivation/CultivationDialog";
import type { PanelProps } from "./panel";

/** A bench, a greenhouse or a bed of the shared world. */
export default function CultivationPanel({ station, close }: PanelProps) {
  const { you, worldStructures = [] } = useGame();
  const pending = usePending();
  const send = useSend();
  const structure = worldStructures.find(({ id }) => id === station.structureId);
  if (!you.cultivation || !structure) return null;
  return (
    <CultivationDialog
      key={structure.id}
      profile={you.cultivation}
      structure={structure}
      pending={pending}
      onAction={(action, done) => send("CULTIVATION", { ...action, structure_id: structure.id }, done)}
      onClose={close}
    />
  );
}
