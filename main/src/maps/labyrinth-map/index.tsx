/*
 * Shows the explored part of a labyrinth in a modal dialog, with a painted canvas, a line of facts
 * and a chip for each seal and the vault. The packed cell mask is decoded once and feeds both the
 * painting and the explored percentage. The chips and facts are rendered from the same view, so
 * that picture and text agree. The backdrop, the button and the focus trap all close it through
 * onClose.
 */
import { decodeCellMask } from "@brindova/content/tunnel-maze/codec";
import { MAZE_CHALK_LIMIT, MAZE_SEAL_ORDER, MAZE_SEALS } from "@brindova/content/tunnel-maze/tables";
import type { TunnelMazeView } from "@brindova/protocol/encounter";
import { useLayoutEffect, useMemo, useRef } from "react";
import { type Translate, useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { useModalFocusTrap } from "../../ui/focus-trap";
import { HudButton } from "../../ui/HudButton";
import { vaultState } from "../cartography/labyrinth";
import { exploredPercent, MAZE_MAP_SIZE, paintMazeMap } from "./paintMazeMap";
import "../../ui/panels.css";
import "./labyrinth-map.css";

export interface MazeMapProps {
  open: boolean;
  tunnelMaze: TunnelMazeView;
  onClose(): void;
}

/** The chart of the labyrinth that the player is in, as far as they have seen it. */
export function MazeMapModal({ open, ...map }: MazeMapProps) {
  // While closed, the inner component isn't mounted, so nothing is decoded or painted and no focus
  // is trapped.
  return open ? <OpenMazeMap {...map} /> : null;
}

function OpenMazeMap({ tunnelMaze, onClose }: Omit<MazeMapProps, "open">) {
  const { t, locale } = useI18n();
  const dialog = useRef<HTMLElement>(null);
  const canvas = useRef<HTMLCanvasElement>(null);
  const { width, height, cellMask, chalkMarks, vault } = tunnelMaze;
  const place = told(locale, tunnelMaze.entranceName);
  // Depends on the mask and the size rather than on the whole view, so a step or a moving critter
  // doesn't decode the cells again while the mask stays the same.
  const cells = useMemo(() => decodeCellMask(cellMask, width * height), [cellMask, width, height]);
  useModalFocusTrap(dialog, true, onClose);
  // A layout effect runs before the browser shows the dialog, so the canvas is never seen empty
  // first. It depends on the whole view, because marks and critters change without the mask.
  useLayoutEffect(() => {
    const pen = canvas.current?.getContext("2d");
    if (pen) paintMazeMap(pen, tunnelMaze, cells);
  }, [tunnelMaze, cells]);
  const facts = [
    `${width}×${height} ${t("maze.galleries", {}, "Galleries")}`,
    `${exploredPercent(cells)}% ${t("maze.mapped", {}, "Mapped")}`,
    `${t("maze.chalkLabel", {}, "Chalk")} ${chalkMarks.length}/${MAZE_CHALK_LIMIT}`,
  ];
  // Clicks inside the dialog bubble up to the backdrop too; only one whose target is the backdrop
  // itself closes the chart.
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: Escape and the close button do the same
    // biome-ignore lint/a11y/useKeyWithClickEvents: Escape and the close button do the same
    <div
      className="harbour-modal-backdrop wm-modal-backdrop"
      onClick={(event) => event.target === event.currentTarget && onClose()}
    >
      <section
        ref={dialog}
        role="dialog"
        aria-modal="true"
        aria-label={t("maze.chartOf", { place }, "{{place}} Fog-of-War Chart")}
        className="dialog dialog--centre wm-modal maze-map-modal"
      >
        <header className="dialog-head wm-modal-head">
          <div>
            <h2>
              {place} · {t("maze.fogChart", {}, "Fog Chart")}
            </h2>
            <p>{facts.join(" · ")}</p>
          </div>
          <HudButton
            icon="close"
            look="quiet"
            className="wm-modal-close"
            aria-label={t("maze.closeChart", {}, "Close labyrinth chart")}
            onPress={onClose}
          />
        </header>
        <div className="dialog-body">
          <canvas ref={canvas} width={MAZE_MAP_SIZE} height={MAZE_MAP_SIZE} />
          <ul className="maze-chips">
            {MAZE_SEAL_ORDER.map((sealId) => {
              const { symbol, label, colorHex } = MAZE_SEALS[sealId];
              // Seals that the view doesn't list still get their chip, as uncharted.
              const seal = tunnelMaze.seals.find((known) => known.sealId === sealId);
              // Undefined leaves the attribute out, while React would write a false as the text
              // "false".
              return (
                <li key={sealId} data-done={seal?.pulled || undefined} style={{ borderColor: colorHex }}>
                  {symbol} {told(locale, label)}: {sealText(t, seal)}
                </li>
              );
            })}
            <li data-done={vault.claimed || undefined} style={{ borderColor: "#f0cf79" }}>
              {t("maze.vaultLabel", {}, "Vault")}: {vaultText(t, vault)}
            </li>
          </ul>
        </div>
      </section>
    </div>
  );
}

/**
 * No seal means that it isn't known yet, which differs from one that is known but not pulled.
 */
function sealText(t: Translate, seal: { pulled: boolean } | undefined): string {
  if (seal?.pulled) return t("maze.released", {}, "Released ✓");
  return seal ? t("maze.spotted", {}, "Spotted") : t("maze.uncharted", {}, "Uncharted");
}

function vaultText(t: Translate, vault: TunnelMazeView["vault"]): string {
  switch (vaultState(vault)) {
    case "claimed":
      return t("maze.strongboxSecured", {}, "Strongbox Secured");
    case "unlocked":
      return t("maze.unbarred", {}, "Unbarred");
    default:
      return t("maze.locked", {}, "Locked");
  }
}
