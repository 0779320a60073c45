import { useCallback, useEffect, useRef, useState } from "react";
import type { Shell } from "../../harbour/shell/shell";
import { order } from "./link";

export interface Hold {
  isHeld: boolean;
  press(): void;
  release(): void;
}

/**
 * Takes a building down for as long as one holds on. Every step that the scene sends names the building, so the server
 * sees at once when one lets go.
 */
export function useHold(shell: Shell, buildingId: string): Hold {
  const { model } = shell;
  const [isHeld, setHeld] = useState(false);
  const held = useRef(false);
  const hold = useCallback((on: boolean) => {
    held.current = on;
    setHeld(on);
  }, []);

  const letGo = useCallback(() => {
    if (model.dismantleHeld === buildingId) model.dismantleHeld = undefined;
  }, [model, buildingId]);

  const release = useCallback(() => {
    hold(false);
    letGo();
    model.sendInput(0, 0);
  }, [hold, letGo, model]);

  const press = () => {
    if (held.current) return;
    // First the steps and then the command: a step without the building would end it again.
    model.dismantleHeld = buildingId;
    const isTaken = order(shell, "BUILD_DISMANTLE", { structure_id: buildingId }, ({ status }) => {
      if (status !== "ok") letGo();
    });
    if (isTaken) hold(true);
    else letGo();
  };

  useEffect(() => {
    window.addEventListener("blur", release);
    return () => {
      window.removeEventListener("blur", release);
      release();
    };
  }, [release]);
  return { isHeld, press, release };
}
