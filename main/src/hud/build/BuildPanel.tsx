import { useGame } from "../../harbour/shell/world";
import { carriedBy } from "../hudState";
import type { PanelProps } from "../panel";
import { BuildCatalogue } from "./BuildCatalogue";
import { StarterHeartChooser } from "./StarterHeartChooser";

/** What can be built, and with what. */
export default function BuildPanel({ close }: PanelProps) {
  const { you } = useGame();
  const { used, capacity } = carriedBy(you);
  const { Vurozore, Vudadorov } = you.inventory;
  return (
    <>
      <p>
        <b>
          Wood {Vurozore} · Stone {you.stone ?? 0} · Glass {Vudadorov} · Pack {used}/{capacity}
        </b>
      </p>
      <p>Collect Wood and Stone, preview your placement, and build in stages as materials arrive.</p>
      <section>
        <h3>{you.homeBuilt ? "Your House" : "Build your House"}</h3>
        <p>
          {you.homeBuilt
            ? "Use the door to step inside."
            : "Every building takes Wood, Stone, and active construction time. Carry what fits in your pack, start building until resources are used up, then gather more to finish."}
        </p>
      </section>
      {you.homeBuilt && !you.assembly && <StarterHeartChooser />}
      <p>Choose any building plan, then tap anywhere on valid solid land to stake and construct it.</p>
      <BuildCatalogue close={close} />
      {!(you.homeBuilt && !you.assembly) && <StarterHeartChooser />}
    </>
  );
}
