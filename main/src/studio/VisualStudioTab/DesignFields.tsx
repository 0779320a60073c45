/*
 * Renders the inputs for a design's object, title, description and style tags. It keeps no copy of
 * the design: the inputs show what is in `design` and report partial changes through `edit`, so a
 * field moves on only when a new design comes back as a prop. Choosing an object goes through
 * `plainLookOf`, which sends the new target together with its colours and an emptied texture list
 * as one change.
 */
import { STUDIO_STYLE_TAGS, type StudioDesign } from "@brindova/content/studio/design";
import {
  isStudioDesignTarget,
  STUDIO_PERMITTED_TARGETS,
  studioTarget,
} from "@brindova/content/studio/targets";
import { useId } from "react";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { PickField } from "../../ui/choices";
import { WhereShown } from "./WhereShown";

/**
 * Kept by disabling boxes: with three tags ticked, the unticked ones lock while the ticked ones
 * stay open, so that one can be exchanged for another.
 */
const MOST_TAGS = 3;

interface DesignFieldsProps {
  design: StudioDesign;
  edit(change: Partial<StudioDesign>): void;
  isConnected: boolean;
}

/** What the design is for, and how others will find it. */
export function DesignFields({ design, edit, isConnected }: DesignFieldsProps) {
  // Both may be absent from a design. The defaults keep the text area controlled and let
  // `includes` and the spread below work on a list.
  const { targetId, title, description = "", tags = [] } = design;
  const { t, locale } = useI18n();
  const [titleId, descriptionId] = [useId(), useId()];
  // A sketch of something else stays what it is until another object is chosen.
  const objects = STUDIO_PERMITTED_TARGETS.filter(
    ({ id }) => !isConnected || isStudioDesignTarget(id) || id === targetId,
  ).map(({ id, label }) => ({ id, label: told(locale, label) }));
  return (
    <>
      <PickField
        label={t("studio.object", {}, "Object")}
        options={objects}
        picked={targetId}
        pick={(id) => edit(plainLookOf(id))}
      />
      {isConnected && <WhereShown targetId={targetId} />}
      <div className="field">
        <label htmlFor={titleId}>{t("studio.title", {}, "Design title")}</label>
        <input
          id={titleId}
          maxLength={60}
          value={title}
          onChange={(event) => edit({ title: event.target.value })}
        />
      </div>
      <div className="field">
        <label htmlFor={descriptionId}>{t("studio.description", {}, "Description")}</label>
        <textarea
          id={descriptionId}
          rows={3}
          maxLength={400}
          value={description}
          onChange={(event) => edit({ description: event.target.value })}
        />
      </div>
      <fieldset className="studio-tags">
        <legend>{t("studio.tags", {}, "Style tags")}</legend>
        {STUDIO_STYLE_TAGS.map((tag) => (
          <label key={tag} className="studio-check">
            <input
              type="checkbox"
              checked={tags.includes(tag)}
              disabled={tags.length >= MOST_TAGS && !tags.includes(tag)}
              onChange={(event) =>
                edit({ tags: event.target.checked ? [...tags, tag] : tags.filter((other) => other !== tag) })
              }
            />
            {told(locale, tag)}
          </label>
        ))}
      </fieldset>
    </>
  );
}

/** Another object starts in its own colours, with no textures: they were cut for the old one. */
function plainLookOf(id: string): Partial<StudioDesign> {
  const target = studioTarget(id);
  // For an id without a target the change is empty, so merging it leaves the design as it was.
  if (!target) return {};
  const { defaultPrimary, defaultAccent, defaultTrim } = target;
  // Title, description and tags are not named here, so they survive the change of object.
  return {
    targetId: id,
    textures: [],
    primaryColor: defaultPrimary,
    accentColor: defaultAccent,
    trimColor: defaultTrim,
  };
}
