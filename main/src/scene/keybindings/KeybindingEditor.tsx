/*
 * Shows the key bindings a few at a time and lets the player replace them. Pressing a row's button
 * makes that row listen, and the next key pressed anywhere in the window becomes its key. The new
 * map goes into the state, into storage and then to the parent. Only one row listens at a time,
 * since a single state holds the listening action. Clashes are allowed but shown: each row names
 * what else its key does, be it another action or a fixed use.
 */
import { useEffect, useState } from "react";
import { type Translate, useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { PageStepper } from "../../ui/PageStepper";
import {
  actionsSharingKey,
  DEFAULT_KEYBINDINGS,
  KEYBINDING_ACTIONS,
  KEYBINDING_LABELS,
  type KeybindingAction,
  type KeybindingMap,
  keyCodeLabel,
  loadKeybindings,
  movesPlayer,
  resetKeybindings,
  saveKeybindings,
} from "./keybindings";
import "./keybindings.css";

const PER_PAGE = 3;
/**
 * Rounded up so that a part page counts: 11 actions at 3 a page make 4 pages, the last with 2
 * rows.
 */
const PAGES = Math.ceil(KEYBINDING_ACTIONS.length / PER_PAGE);

/** Lets the player give each action another key. `onChange` gets the whole new map once it is saved. */
export function KeybindingEditor({ onChange }: { onChange?(map: KeybindingMap): void }) {
  const { t } = useI18n();
  const [map, setMap] = useState(loadKeybindings);
  const [page, setPage] = useState(0);
  const [listening, setListening] = useState<KeybindingAction | null>(null);

  useEffect(() => {
    if (!listening) return;
    const capture = (event: KeyboardEvent) => {
      // Both calls come before the test for repeats, so that a held Enter or Space does not press
      // the focused button again while a row listens.
      event.preventDefault();
      event.stopPropagation();
      // The Enter that opened the row may still be held.
      if (event.repeat) return;
      // Listening ends before the test for Escape, so Escape leaves the row with its old key and
      // cannot itself be bound.
      setListening(null);
      if (event.key === "Escape") return;
      // The event's code is stored, not its sign, so a binding belongs to a place on the keyboard
      // and holds under any layout.
      const next = { ...map, [listening]: event.code };
      setMap(next);
      saveKeybindings(next);
      onChange?.(next);
    };
    // Listening in the capture phase on the window gets the key before the handlers of the
    // elements inside the page. The removal needs the same flag, or the listener would stay.
    window.addEventListener("keydown", capture, true);
    return () => window.removeEventListener("keydown", capture, true);
  }, [listening, map, onChange]);

  // Without ending the listening, a row on a page no longer shown would take the next key.
  const turn = (next: number) => {
    setListening(null);
    setPage(next);
  };
  // The defaults are already stored by resetKeybindings, so only the state and the parent are left
  // to update.
  const reset = () => {
    const defaults = resetKeybindings();
    setListening(null);
    setMap(defaults);
    onChange?.(defaults);
  };
  return (
    <section className="keybindings" aria-label={t("keys.title", {}, "Movement and Action Keybindings")}>
      <header>
        <PageStepper
          label={t("keys.pages", {}, "Key binding pages")}
          page={page}
          pages={PAGES}
          onPage={turn}
        />
        <HudButton onPress={reset}>{t("keys.reset", {}, "Reset defaults")}</HudButton>
      </header>
      <ul>
        {KEYBINDING_ACTIONS.slice(page * PER_PAGE, (page + 1) * PER_PAGE).map((action) => (
          <KeyRow
            key={action}
            action={action}
            code={map[action]}
            sharedWith={[
              ...actionsSharingKey(map, action).map((other) => labelOf(t, other)),
              ...fixedUseOf(t, map[action], map),
            ]}
            listening={listening === action}
            toggle={() => setListening(listening === action ? null : action)}
          />
        ))}
      </ul>
    </section>
  );
}

/** "(Z)" ends a hint: on a German keyboard it is Y. */
const USUAL_LETTER = /(?<=[(（]).(?=[)）]$)/;

interface KeyRowProps {
  action: KeybindingAction;
  code: string;
  /** Both happen at a press. */
  sharedWith: readonly string[];
  listening: boolean;
  toggle(): void;
}

function KeyRow({ action, code, sharedWith, listening, toggle }: KeyRowProps) {
  const { t } = useI18n();
  const label = labelOf(t, action);
  const key = keyCodeLabel(code);
  // The English hint stands in where there is no translation. Either must end in a single sign in
  // brackets for the key to be replaced below: "(Z)" becomes "(Y)" on a German keyboard, while
  // "(Shift)" stays as it is.
  const hint = t(`keys.${action}Hint`, {}, KEYBINDING_LABELS[action].hint);
  return (
    <li>
      <span>
        <strong>{label}</strong>
        <small>{hint.replace(USUAL_LETTER, keyCodeLabel(DEFAULT_KEYBINDINGS[action]))}</small>
        {sharedWith.length > 0 && (
          <small className="loss" role="status">
            {t("keys.shared", { key, actions: sharedWith.join(", ") }, "{{key}} also does: {{actions}}")}
          </small>
        )}
      </span>
      <HudButton
        look={listening ? "primary" : "plain"}
        data-key-listening={listening ? "" : undefined}
        aria-label={
          listening
            ? t("keys.pressFor", { label }, "Press a key for {{label}}")
            : t("keys.change", { label, key }, "Change key for {{label}}: {{key}}")
        }
        onPress={toggle}
      >
        {listening ? t("keys.press", {}, "Press key…") : key}
      </HudButton>
    </li>
  );
}

/** What a key does that no player can move to another one. Those of the screens give way to what moves the player. */
function fixedUseOf(t: Translate, code: string, map: KeybindingMap): string[] {
  // E and F are tested by place and before movesPlayer, so their fixed use is shown even when the
  // player sprints or jumps with them.
  if (code === "KeyE") return [t("keys.use", {}, "Use what is near")];
  if (code === "KeyF") return [t("keys.chooseNext", {}, "Choose the next thing nearby")];
  if (movesPlayer(code, map)) return [];
  // These go by what is printed on the key: on a French keyboard whose layout is known, the place
  // Semicolon is labelled M and so shows the World Map.
  switch (keyCodeLabel(code)) {
    case "I":
      return [t("hud.inventory", {}, "Inventory")];
    case "J":
      return [t("quest.journalTitle", {}, "Quest Journal")];
    case "M":
      return [t("hud.map", {}, "World Map")];
    case "Q":
      return [t("mat.drop", {}, "Drop")];
    default:
      return [];
  }
}

function labelOf(t: Translate, action: KeybindingAction): string {
  return t(`keys.${action}`, {}, KEYBINDING_LABELS[action].label);
}
