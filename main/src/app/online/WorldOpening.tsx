import { useShell } from "../../harbour/shell/store";
import { CompassEmblem } from "./account/CompassEmblem";

/** Until the world has told anything of itself. */
export function WorldOpening() {
  const link = useShell((state) => state.link);
  return (
    <p role="status" className="world-opening">
      <CompassEmblem />
      {link === "reconnecting" ? "Reconnecting" : "Connecting"}
    </p>
  );
}
