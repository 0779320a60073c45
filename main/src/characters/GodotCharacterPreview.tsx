/*
 * Puts a canvas on the page and keeps one PreviewChannel for it, through which the game's renderer
 * delivers the pictures.
 */
import { useEffect, useRef } from "react";
import { useI18n } from "../i18n";
import { PreviewChannel } from "./PreviewChannel";
import type { CharacterPreviewProps } from "./WebGLCharacterPreview";

/** The live figure inside the game, drawn by the game's renderer. */
export function GodotCharacterPreview({
  appearance,
  facing = 0,
  walking = false,
  className = "",
}: CharacterPreviewProps) {
  const { t } = useI18n();
  const canvas = useRef<HTMLCanvasElement>(null);
  const channel = useRef<PreviewChannel | null>(null);

  // Has to stand before the next effect: React runs them in order, so the channel exists when the
  // first look is written to it.
  useEffect(() => {
    if (!canvas.current) return;
    const opened = new PreviewChannel(canvas.current);
    channel.current = opened;
    return () => opened.dispose();
  }, []);

  useEffect(() => {
    if (channel.current) {
      // The channel takes the look as text, hence the JSON.
      Object.assign(channel.current, { appearance: JSON.stringify(appearance), facing, walking });
    }
  }, [appearance, facing, walking]);

  return (
    <div role="img" className={className} aria-label={t("char.preview", {}, "Live 3D character preview")}>
      <canvas ref={canvas} />
    </div>
  );
}
