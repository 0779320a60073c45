import { useEffect, useRef } from "react";
import { GodotLoader } from "../src/engine3d/godotLoader";
import { createGodotBridge } from "../src/engine3d/mailbox";
import { VisualStudioTab } from "../src/studio/VisualStudioTab";

/** The sketch pad, with a renderer that draws nothing but its object. */
export function StudioScreen() {
  const place = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const canvas = document.createElement("canvas");
    const loader = new GodotLoader(place.current!, canvas, createGodotBridge());
    void loader.start(() => {});
    return () => loader.dispose();
  }, []);
  return (
    <main style={{ blockSize: "100vh", padding: 16, overflow: "auto" }}>
      <h1>Artisan Studio</h1>
      <div ref={place} hidden />
      <VisualStudioTab creatorId="local-castaway" creatorName="Castaway" />
    </main>
  );
}
