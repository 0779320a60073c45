import type { StudioDesign } from "@brindova/content/studio/design";
import { studioTarget } from "@brindova/content/studio/targets";
import { type DOMAttributes, useEffect, useState } from "react";
import { looksLike, PNG_PREFIX, previewRequest } from "./previewRequest";
import "./preview.css";

interface StudioObjectPreviewProps {
  /** Its textures bring their pictures. */
  design: StudioDesign;
  night: boolean;
  /** In degrees. */
  angle: number;
  /** What hears the presses of whoever paints on it. */
  brush?: DOMAttributes<HTMLElement>;
}

/** The real object in its new look, drawn by the game's renderer. It takes one request: show one preview at a time. */
export function StudioObjectPreview({ design, night, angle, brush }: StudioObjectPreviewProps) {
  const picture = usePicture(design, night, angle);
  const label = studioTarget(design.targetId)?.label ?? "Design";
  return (
    <figure className={brush ? "studio-preview is-canvas" : "studio-preview"} {...brush}>
      {picture ? (
        <img src={picture} alt={`${label} ${night ? "nightlight" : "daylight"} preview`} draggable={false} />
      ) : (
        <figcaption>Loading object preview…</figcaption>
      )}
    </figure>
  );
}

/** The latest picture stays until the next one is there. */
function usePicture(design: StudioDesign, night: boolean, angle: number): string {
  const [look, setLook] = useState(design);
  if (look !== design && !looksLike(look, design)) setLook(design);
  const [picture, setPicture] = useState("");
  useEffect(() => {
    const request = previewRequest(look, night, angle);
    const text = JSON.stringify(request);
    const ask = () => {
      const bridge = window.__brindovaGodot;
      if (bridge && bridge.studioPreviewJson !== text) bridge.studioPreviewJson = text;
      if (bridge?.studioPreviewResult === request.id) {
        setPicture(bridge.studioPreviewPng && PNG_PREFIX + bridge.studioPreviewPng);
      } else {
        frame = requestAnimationFrame(ask);
      }
    };
    let frame = requestAnimationFrame(ask);
    return () => {
      cancelAnimationFrame(frame);
      const bridge = window.__brindovaGodot;
      if (bridge?.studioPreviewJson === text) bridge.studioPreviewJson = "";
    };
  }, [look, night, angle]);
  return picture;
}
