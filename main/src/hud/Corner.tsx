import { useShell } from "../harbour/shell/store";
import { useGame } from "../harbour/shell/world";
import type { SignalContext } from "../social/chat/signalChoice";
import { PlacementShelf } from "./build/PlacementShelf";
import { isInside } from "./hudState";
import { ExplorerCard } from "./people/ExplorerCard";

/** The shelf in the corner, for what the player is doing or has chosen outside. The first that fits has it. */
export function Corner({ openSignals }: { openSignals(context: SignalContext): void }) {
  const { you } = useGame();
  const preview = useShell((state) => state.preview);
  if (isInside(you)) return null;
  return preview ? <PlacementShelf preview={preview} /> : <ExplorerCard openSignals={openSignals} />;
}
