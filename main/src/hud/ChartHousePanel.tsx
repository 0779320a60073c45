/*
 * Puts the maker credits of the station's structure into a dialog, together with the shell's
 * current notice.
 */
import { MakerCredits } from "../credits/MakerCredits";
import { useShell } from "../harbour/shell/store";
import { useI18n } from "../i18n";
import { buildingName } from "../i18n/content-names";
import { Dialog } from "../ui/Dialog";
import type { PanelProps } from "./panel";

/** What everybody can read at a Chart House: who made it. */
export default function ChartHousePanel({ station, close }: PanelProps) {
  const { t } = useI18n();
  const notice = useShell((state) => state.notice);
  // The credits are looked up by this id, so a station without a structure shows no dialog at all.
  if (!station.structureId) return null;
  return (
    <Dialog
      title={buildingName(t, "CHART_HOUSE", "Chart House")}
      closeLabel="Close Chart House"
      onClose={close}
    >
      <MakerCredits objectId={station.structureId} notice={notice || undefined} />
    </Dialog>
  );
}
