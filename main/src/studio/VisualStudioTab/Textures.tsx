/*
 * Imports PNG pictures for a design and lists the ones it has, each with a button to remove it. An
 * import is handed to `upload` inside `actions.run`; a removal is a plain `edit`. The file input
 * closes while an action runs or when the design holds as many textures as `STUDIO_LIMITS` allows.
 */
import type { StudioDesign } from "@brindova/content/studio/design";
import { STUDIO_LIMITS } from "@brindova/content/studio/limits";
import { useId } from "react";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import type { Actions } from "../../ui/useActions";

interface TexturesProps {
  design: StudioDesign;
  actions: Actions;
  /**
   * Removing a picture sends the whole remaining list, filtered by slot name and not by id, so the
   * same picture in another slot stays.
   */
  edit(change: Partial<StudioDesign>): void;
  upload(file: File): Promise<void>;
}

/** The pictures that the object wears, one for each of its material slots. */
export function Textures({ design: { textures }, actions, edit, upload }: TexturesProps) {
  const id = useId();
  const { t } = useI18n();
  return (
    <>
      <div className="field">
        <label htmlFor={id}>{t("studio.import", {}, "Import a PNG texture")}</label>
        <input
          id={id}
          type="file"
          accept="image/png"
          disabled={actions.isBusy || textures.length >= STUDIO_LIMITS.maxTexturesPerDesign}
          onChange={({ target }) => {
            // Has to be read before the value is cleared, because clearing it empties
            // `target.files` as well. If no file was chosen, nothing is uploaded.
            const file = target.files?.[0];
            // The same file can be chosen again.
            target.value = "";
            if (file) actions.run(() => upload(file));
          }}
        />
      </div>
      {textures.length > 0 && (
        <ul className="studio-textures">
          {textures.map(({ id: textureId, slotName, dataUrl }) => (
            <li key={textureId + slotName}>
              <img src={dataUrl} alt="" />
              <span>{slotName}</span>
              <HudButton
                look="quiet"
                onPress={() =>
                  edit({ textures: textures.filter((texture) => texture.slotName !== slotName) })
                }
              >
                {t("studio.remove", { slot: slotName }, "Remove {{slot}}")}
              </HudButton>
            </li>
          ))}
        </ul>
      )}
    </>
  );
}
