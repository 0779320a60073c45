import type { GameplayHudProps } from "../../harbour/shell/hudProps";

/** Travels to another player. `arrived` runs only when that worked; what the server says is shown either way. */
export async function visitPeer(
  { onVisitExplorer, onNotify }: GameplayHudProps,
  accountId: string,
  arrived: () => void,
): Promise<void> {
  try {
    const said = await onVisitExplorer(accountId);
    arrived();
    if (said) onNotify(said);
  } catch (failure) {
    onNotify((failure instanceof Error && failure.message) || "Could not travel to explorer.");
  }
}
