import { useEffect, useRef } from "react";
import { GodotLoader } from "../src/engine3d/godotLoader";
import { createGodotBridge } from "../src/engine3d/mailbox";
import { GoodsScreen } from "./GoodsScreen";

/** The sketch pad as the sample opens it, with a renderer that draws nothing but its object. */
export function StudioScreen() {
  const place = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const canvas = document.createElement("canvas");
    const loader = new GodotLoader(place.current!, canvas, createGodotBridge());
    void loader.start(() => {});
    return () => loader.dispose();
  }, []);
  return (
    <main>
      <div ref={place} hidden />
      <GoodsScreen tab="studio" />
    </main>
  );
}
