/*
 * Shows a live character in an empty box, using a stage whose module is imported only after the
 * component has mounted. The stage arrives later as state, and its arrival runs the three effects
 * that hand over appearance, facing and walking. From then on each effect runs again only when its
 * own value changes.
 */
import type { CharacterAppearance } from "@brindova/content/characters";
import { useEffect, useRef, useState } from "react";
import { useI18n } from "../i18n";
import type { PreviewStage } from "./PreviewStage";

export interface CharacterPreviewProps {
  appearance: CharacterAppearance;
  /** In quarter turns. */
  facing?: number;
  walking?: boolean;
  className?: string;
}

/** The live figure where the game's renderer is not loaded. Without WebGL the box stays empty. */
export function WebGLCharacterPreview({
  appearance,
  facing = 0,
  walking = false,
  className = "",
}: CharacterPreviewProps) {
  const { t } = useI18n();
  const box = useRef<HTMLDivElement>(null);
  const [stage, setStage] = useState<PreviewStage | null>(null);

  useEffect(() => {
    let opened: PreviewStage | null = null;
    let isGone = false;
    // Unmounting can come before the import ends. The cleanup then finds `opened` still null, so
    // the late stage is disposed of here.
    void openStage(box.current).then((made) => {
      opened = made;
      if (isGone) made?.dispose();
      else setStage(made);
    });
    return () => {
      isGone = true;
      opened?.dispose();
    };
  }, []);

  // As text, an equal appearance in a new object does not dress the figure again.
  const look = JSON.stringify(appearance);
  useEffect(() => void stage?.dress(JSON.parse(look)), [stage, look]);
  useEffect(() => stage?.face(facing), [stage, facing]);
  useEffect(() => stage?.walk(walking), [stage, walking]);

  return (
    <div
      ref={box}
      role="img"
      className={className}
      aria-label={t("char.preview", {}, "Live 3D character preview")}
    />
  );
}

async function openStage(box: HTMLElement | null): Promise<PreviewStage | null> {
  try {
    const { PreviewStage: Stage } = await import("./PreviewStage");
    return box?.isConnected ? new Stage(box) : null;
  } catch {
    return null;
  }
}
