/*
 * Opens the cultivation dialog for the structure at the player's station, and the goods panel when
 * there is no cultivation profile or no such structure. The dialog's actions go out as CULTIVATION
 * commands.
 */
import { useGame, usePending, useSend } from "../harbour/shell/world";
import { CultivationDialog } from "../inventory/cultivation/CultivationDialog";
import { requestResourceFocus } from "../maps/resource-search/focus";
import { lazy } from "../ui/lazy";
import { useUntilSeen } from "../ui/useUntilSeen";
import { bagOf } from "./hudState";
import type { PanelProps } from "./panel";

const GoodsPanel = lazy(() => import("./GoodsPanel"));

/** A bench, a greenhouse or a bed of the shared world. */
export default function CultivationPanel({ station, close }: PanelProps) {
  const { you, worldStructures = [] } = useGame();
  const pending = useUntilSeen(usePending());
  const send = useSend();
  // Looked up on each render, so a structure that leaves the world's list while the panel is open
  // leads to the goods panel.
  const structure = worldStructures.find(({ id }) => id === station.structureId);
  // Else an invisible panel would hold the player.
  if (!you.cultivation || !structure) return <GoodsPanel station={station} close={close} />;
  return (
    <CultivationDialog
      key={structure.id}
      profile={you.cultivation}
      structure={structure}
      pending={pending}
      stock={{ bag: bagOf(you), houseStorage: you.houseStorage, hasBuiltHouse: Boolean(you.homeBuilt) }}
      onAction={(action, done) => send("CULTIVATION", { ...action, structure_id: structure.id }, done)}
      onFindResource={(focusId) => {
        // The focus is requested first, then the panel closes to give way to the search.
        requestResourceFocus(focusId);
        close();
      }}
      onClose={close}
    />
  );
}
