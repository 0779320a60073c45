import { useEffect, useMemo, useSyncExternalStore } from "react";
import { type DeskState, DraftDesk } from "./DraftDesk";

export interface StudioDraftEditor extends DeskState {
  desk: DraftDesk;
}

/** The creator's design on the desk. Another creator, name or station lays it out anew. */
export function useStudioDraft(
  creatorId: string,
  creatorName: string,
  stationId?: string,
): StudioDraftEditor {
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new name opens the desk anew as well
  const desk = useMemo(() => new DraftDesk(creatorId, stationId), [creatorId, creatorName, stationId]);
  useEffect(() => {
    void desk.open();
    return () => desk.close();
  }, [desk]);
  const state = useSyncExternalStore(desk.subscribe, () => desk.state);
  return { ...state, desk };
}
