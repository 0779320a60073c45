import type { GameplayHudProps } from "../../harbour/shell/hudProps";
import { carriedBy } from "../Dock";
import type { GatedSend } from "../GameplayHUD";
import { BuildCatalogue } from "./BuildCatalogue";
import { StarterHeartChooser } from "./StarterHeartChooser";

/** What can be built, and with what. */
export function BuildPanel(props: GameplayHudProps & { send: GatedSend; close(): void }) {
  const { you } = props.game;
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
      {you.homeBuilt && !you.assembly && <StarterHeartChooser {...props} />}
      <p>Choose any building plan, then tap anywhere on valid solid land to stake and construct it.</p>
      <BuildCatalogue {...props} />
      {!(you.homeBuilt && !you.assembly) && <StarterHeartChooser {...props} />}
    </>
  );
}
