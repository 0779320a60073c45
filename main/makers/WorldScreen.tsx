import { useEffect, useRef } from "react";
import { WorldEngine3D } from "../src/engine3d/WorldEngine3D";
import { busyPlace } from "./busy-place";

declare global {
  interface Window {
    /** For stories and for the console. */
    makersWorld?: { engine: WorldEngine3D; player: { x?: number; y?: number }; frames: number };
  }
}

/** The 3D world without a game around it. */
export function WorldScreen() {
  const place = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const parent = place.current;
    if (!parent) return;
    const engine = new WorldEngine3D(parent);
    const world = { engine, player: {}, frames: 0 };
    window.makersWorld = world;
    let last = performance.now();
    let request = requestAnimationFrame(function step(now) {
      engine.render(busyPlace(now / 1000, world.player), Math.min(0.1, (now - last) / 1000));
      last = now;
      world.frames++;
      request = requestAnimationFrame(step);
    });
    return () => {
      cancelAnimationFrame(request);
      engine.dispose();
    };
  }, []);
  return <main ref={place} style={{ position: "fixed", inset: 0 }} aria-label="World" />;
}
