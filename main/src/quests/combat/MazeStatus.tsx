/*
 * Shows how far a labyrinth run has come: the name of its entrance, the seals, the vault and a
 * hint for the fight. The seals are laid out by MAZE_SEAL_ORDER and matched by id with those of
 * the maze, so even an unseen seal has its place.
 */
import {
  MAZE_SEAL_ORDER,
  MAZE_SEALS,
  type MazeSealId,
  type MazeTierId,
} from "@brindova/content/tunnel-maze/tables";
import { type Translate, useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { MazeCombatHint } from "./SwatControls";
import "./combat.css";

interface MazeStatusProps {
  /**
   * Spelled out field by field, so that the component asks for no more of a run than it shows or
   * passes on to the hint.
   */
  maze: {
    entranceName: string;
    tier: MazeTierId;
    /** Those that the player has seen. */
    seals: readonly { sealId: string; pulled: boolean }[];
    vault: { unlocked: boolean; claimed: boolean };
    critters: readonly { state: string }[];
    swatCooldownUntil: number;
  };
}

/** What is still to be done in a labyrinth. */
export function MazeStatus({ maze }: MazeStatusProps) {
  const { t, locale } = useI18n();
  const { entranceName, seals, vault } = maze;
  // Counted among the seen seals but told against the full number, so unseen ones count as still
  // to be pulled.
  const pulled = seals.filter((seal) => seal.pulled).length;
  // Claimed is asked first, because a vault that is both unlocked and claimed should tell the
  // player to get out.
  const vaultState = vault.claimed
    ? t("maze.vaultClaimed", {}, "Strongbox Secured — Escape!")
    : vault.unlocked
      ? t("maze.vaultUnlocked", {}, "Deep Vault: Unbarred!")
      : `${t("maze.seals", {}, "Seals")} ${pulled}/${MAZE_SEAL_ORDER.length}`;
  return (
    <div className="maze-hud-status">
      <b>{told(locale, entranceName)}</b>
      <ul>
        {MAZE_SEAL_ORDER.map((id) => {
          const { symbol, colorHex } = MAZE_SEALS[id];
          const seal = seals.find(({ sealId }) => sealId === id);
          // No entry means unseen, and an entry that isn't pulled means seen. The style sheet can
          // tell the three apart by data-seal.
          const state = seal?.pulled ? "pulled" : seal ? "seen" : "unseen";
          return (
            <li key={id} data-seal={state} style={{ borderColor: colorHex }}>
              {`${symbol} ${sealWord(t, id)}${seal?.pulled ? " ✓" : ""}`}
            </li>
          );
        })}
        <li>{vaultState}</li>
      </ul>
      <MazeCombatHint maze={maze} />
    </div>
  );
}

/** There is no room for "Sun Seal". */
function sealWord(t: Translate, id: MazeSealId): string {
  if (id === "SUN") return t("maze.sun", {}, "Sun");
  // Gale is what remains after Sun and Tide and isn't tested for, so a further seal would need a
  // line of its own here.
  return id === "TIDE" ? t("maze.tide", {}, "Tide") : t("maze.gale", {}, "Gale");
}
