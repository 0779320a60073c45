/*
 * Lets a player shape a figure from fixed lists of looks while a live preview shows the result.
 * The look belongs to the parent: a click builds a complete new appearance and hands it up, and
 * the new props come back down to the preview and the pressed buttons. What stays here is passing
 * state: the direction, the running and the open tab of the small layout. One table of translated
 * rows feeds both layouts, so a further part of the look is added there once.
 */
import {
  BODY_WEIGHT_OPTIONS,
  type CharacterAppearance,
  type CharacterId,
  FACIAL_HAIR_OPTIONS,
  HAIR_COLOR_OPTIONS,
  HAIR_STYLE_OPTIONS,
  OUTFIT_OPTIONS,
  SEX_OPTIONS,
  SKIN_TONE_OPTIONS,
} from "@brindova/content/characters";
import { useState } from "react";
import { useI18n } from "../i18n";
import { PickField } from "../ui/choices";
import { HudButton } from "../ui/HudButton";
import { GodotCharacterPreview } from "./GodotCharacterPreview";
import { characterForLook } from "./looks";
import { WebGLCharacterPreview } from "./WebGLCharacterPreview";
import "./characters.css";

interface CharacterPickerProps {
  /** The id of the world's character that the looks stand for. */
  value: string;
  /**
   * Follows each change of the look with the character id that `characterForLook` derives from it,
   * so a parent that stores both keeps them in step.
   */
  onChange(characterId: CharacterId): void;
  appearance: CharacterAppearance;
  onAppearanceChange(appearance: CharacterAppearance): void;
  disabled?: boolean;
  reducedMotion?: boolean;
  /** The small layout of the account's profile. */
  profile?: boolean;
  /** Where the game's renderer is not loaded. */
  standalone?: boolean;
  /** Nobody else is there to see the look. */
  alone?: boolean;
}

/**
 * An option with `hex` is shown as a colour, one without it as text.
 */
interface Choice {
  id: string;
  label: string;
  hex?: string;
}

/**
 * `part` is both the key that is read from the appearance and the key that a pick writes, so it
 * has to match the list in `options`.
 */
interface Row {
  part: keyof CharacterAppearance;
  label: string;
  options: readonly Choice[];
}

/** Shapes the player's figure, which turns and runs beside the choices. */
export function CharacterPicker({
  onChange,
  appearance,
  onAppearanceChange,
  disabled = false,
  reducedMotion = false,
  profile = false,
  standalone = false,
  alone = false,
}: CharacterPickerProps) {
  const { t } = useI18n();
  // Quarter turns, 0 to 3. The button adds one modulo 4, so after 3 comes 0 again.
  const [facing, setFacing] = useState(0);
  // Remembers the wish to run even under reduced motion; the preview gets `running &&
  // !reducedMotion`, so the figure then stands still.
  const [running, setRunning] = useState(false);
  const rows = useRows();
  const change = (part: keyof CharacterAppearance, id: string) => {
    // The cast is needed because `id` is a plain string that TypeScript cannot link to `part`. It
    // holds as long as the id comes from the options of the same row.
    const next = { ...appearance, [part]: id } as CharacterAppearance;
    onAppearanceChange(next);
    // Worked out from `next`, since `appearance` still holds the old look until the parent renders
    // again.
    onChange(characterForLook(next));
  };
  // Both previews take the same props. The Godot one depends on the game's renderer being there,
  // the WebGL one draws by itself.
  const Preview = standalone ? WebGLCharacterPreview : GodotCharacterPreview;
  // Finds the row of a part, then the option that is picked in it. An id that is in no list gives
  // undefined, which React leaves out and `join` turns into empty text.
  const labelOf = (wanted: keyof CharacterAppearance) =>
    [...rows.body, ...rows.style]
      .find(({ part }) => part === wanted)
      ?.options.find(({ id }) => id === appearance[wanted])?.label;
  const choices = { rows, appearance, change };

  return (
    <fieldset className="character-picker" disabled={disabled}>
      {!profile && (
        <>
          <legend>{t("char.customize", {}, "Customize your character")}</legend>
          {!alone && (
            <p className="character-picker__help">
              {t(
                "char.help",
                {},
                "Shape your 3D castaway. Every player sees your look in the world — change it anytime.",
              )}
            </p>
          )}
        </>
      )}
      <div className="character-picker__figure">
        <Preview
          className="character-preview"
          appearance={appearance}
          facing={facing}
          walking={running && !reducedMotion}
        />
        <p aria-live="polite">
          <strong>{labelOf("outfit")}</strong>
          <span>{[labelOf("sex"), labelOf("weight")].join(" · ")}</span>
        </p>
        <div className="character-picker__moves">
          <HudButton
            icon="rotate"
            disabled={disabled}
            aria-label={t("char.turnPreview", {}, "Turn character preview")}
            onPress={() => setFacing((facing + 1) % 4)}
          >
            {t("char.turn", {}, "Turn")}
          </HudButton>
          <HudButton
            icon="sail"
            pressed={running}
            disabled={disabled || reducedMotion}
            onPress={() => setRunning(!running)}
          >
            {running ? t("char.idle", {}, "Idle") : t("char.run", {}, "Run")}
          </HudButton>
        </div>
      </div>
      {/* biome-ignore lint/a11y/useSemanticElements: the whole form is one fieldset already */}
      <div
        role="group"
        className="character-picker__choices"
        aria-label={t("char.options", {}, "Character appearance options")}
      >
        {profile ? <ProfileChoices {...choices} /> : <FullChoices {...choices} />}
      </div>
    </fieldset>
  );
}

/**
 * Built anew on each render, so the labels follow the language. The order of the rows here is
 * their order on the screen.
 */
function useRows(): Record<"body" | "style", Row[]> {
  const { t } = useI18n();
  // These options are bare ids, unlike the other lists, so their labels are made here.
  const sexes = SEX_OPTIONS.map((id) => {
    return { id, label: id === "female" ? t("char.female", {}, "Female") : t("char.male", {}, "Male") };
  });
  // The key is put together from part and id, so the id `short` of `hairStyle` would be looked up
  // as `look.hairStyle.short`, with the option's own label as the fallback text. The spread keeps
  // `hex`, without which the swatches would turn into text buttons.
  const named = (part: keyof CharacterAppearance, options: readonly Choice[]) =>
    options.map((option) => ({ ...option, label: t(`look.${part}.${option.id}`, {}, option.label) }));
  // Body and style are the two tabs of the small layout; the full layout shows them one after the
  // other.
  return {
    body: [
      { part: "sex", label: t("char.sex", {}, "Sex"), options: sexes },
      { part: "weight", label: t("char.build", {}, "Build"), options: named("weight", BODY_WEIGHT_OPTIONS) },
      {
        part: "skinTone",
        label: t("char.skinTone", {}, "Skin tone"),
        options: named("skinTone", SKIN_TONE_OPTIONS),
      },
    ],
    style: [
      {
        part: "hairStyle",
        label: t("char.hairLength", {}, "Hair length"),
        options: named("hairStyle", HAIR_STYLE_OPTIONS),
      },
      {
        part: "hairColor",
        label: t("char.hairColor", {}, "Hair color"),
        options: named("hairColor", HAIR_COLOR_OPTIONS),
      },
      { part: "outfit", label: t("char.outfit", {}, "Outfit"), options: named("outfit", OUTFIT_OPTIONS) },
      {
        part: "facialHair",
        label: t("char.facialHair", {}, "Facial hair"),
        options: named("facialHair", FACIAL_HAIR_OPTIONS),
      },
    ],
  };
}

interface ChoicesProps {
  rows: Record<"body" | "style", Row[]>;
  appearance: CharacterAppearance;
  change(part: keyof CharacterAppearance, id: string): void;
}

function ProfileChoices({ rows, appearance, change }: ChoicesProps) {
  const { t } = useI18n();
  // Doubles as the key into `rows`, so the tab names have to stay equal to the keys that `useRows`
  // returns.
  const [open, setOpen] = useState<"body" | "style">("body");
  return (
    <>
      <div className="character-picker__moves">
        <HudButton pressed={open === "body"} onPress={() => setOpen("body")}>
          {t("char.body", {}, "Body")}
        </HudButton>
        <HudButton pressed={open === "style"} onPress={() => setOpen("style")}>
          {t("char.style", {}, "Style")}
        </HudButton>
      </div>
      {rows[open].map(({ part, label, options }) => (
        <AppearanceSelect
          key={part}
          label={label}
          options={options}
          value={appearance[part]}
          change={(id) => change(part, id)}
        />
      ))}
    </>
  );
}

/**
 * Its plain buttons have no `disabled` of their own: the fieldset around them switches them off. A
 * swatch shows no text, so its label goes into `title` and, with the row's label before it, into
 * `aria-label`.
 */
function FullChoices({ rows, appearance, change }: ChoicesProps) {
  return [...rows.body, ...rows.style].map(({ part, label, options }) => (
    <div key={part} className="character-picker__row">
      <span>{label}</span>
      <div>
        {options.map((option) => (
          <button
            key={option.id}
            type="button"
            className={option.hex ? "character-swatch" : "hud-button"}
            style={option.hex ? { backgroundColor: option.hex } : undefined}
            title={option.hex && option.label}
            aria-label={option.hex && `${label} ${option.label}`}
            aria-pressed={appearance[part] === option.id}
            onClick={() => change(part, option.id)}
          >
            {option.hex ? null : option.label}
          </button>
        ))}
      </div>
    </div>
  ));
}

interface AppearanceSelectProps {
  label: string;
  options: readonly Choice[];
  value: string;
  change(id: string): void;
}

/** A list to choose from, with a dot in the chosen colour. */
export function AppearanceSelect({ label, options, value, change }: AppearanceSelectProps) {
  // Undefined when the value is not among the options or its option has no colour; then no dot is
  // drawn.
  const colour = options.find((option) => option.id === value)?.hex;
  const dot = colour && <i className="character-dot" style={{ backgroundColor: colour }} />;
  return (
    <PickField
      label={
        <>
          {dot}
          {label}
        </>
      }
      options={options}
      picked={value}
      pick={change}
    />
  );
}
