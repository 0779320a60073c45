/*
 * Shows the journal's letter and, once pressed, waits for the next key to replace it. While it
 * listens, a key handler on the window takes every key press; a letter that can be used goes to
 * the caller through change, and the new one is displayed when it comes back as a prop. Results
 * and refusals are put in a status line for screen readers.
 */
import { useEffect, useState } from "react";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { keyAsked, keyNamed } from "../../scene/keyAsked";
import { HudButton } from "../../ui/HudButton";
import { normaliseShortcutLetter } from "./shortcut";

/** Shows the journal's key and takes another one. */
export function ShortcutButton({ letter, change }: { letter: string; change(letter: string): void }) {
  const { t, locale } = useI18n();
  const [listening, setListening] = useState(false);
  const [message, setMessage] = useState("");
  useEffect(() => {
    if (!listening) return;
    const press = (event: KeyboardEvent) => {
      event.preventDefault();
      // Keeps the key from handlers that come later, so choosing a letter does not also set off
      // what that letter does.
      event.stopImmediatePropagation();
      if (event.key === "Escape") {
        setListening(false);
        return;
      }
      if (event.shiftKey || !/^[a-z]$/.test(keyNamed(event))) {
        setMessage("Choose a letter without a modifier key.");
        // A refused key leaves it listening, so another can be tried at once.
        return;
      }
      const chosen = normaliseShortcutLetter(keyAsked(event));
      if (!chosen) {
        setMessage("That letter already controls movement or another game action. Choose another letter.");
        return;
      }
      change(chosen);
      setMessage(`Quest Journal shortcut changed to ${chosen.toUpperCase()}.`);
      setListening(false);
    };
    const letBe = () => setListening(false);
    // The capture phase lets this run before handlers on the elements inside the page. Removing it
    // needs the same true, or the listener would stay.
    window.addEventListener("keydown", press, true);
    // Whoever taps on elsewhere did not mean to change a key.
    window.addEventListener("pointerdown", letBe);
    return () => {
      window.removeEventListener("keydown", press, true);
      window.removeEventListener("pointerdown", letBe);
    };
  }, [listening, change]);
  const shown = letter.toUpperCase();
  return (
    <>
      <HudButton
        className="quest-shortcut"
        pressed={listening}
        data-key-listening={listening ? "" : undefined}
        // Not the button's name: that must hold what one sees on it.
        title={told(
          locale,
          listening
            ? "Press a letter for the Quest Journal shortcut; Escape cancels"
            : `Change Quest Journal shortcut, currently ${shown}`,
        )}
        onPointerDown={(event) => event.stopPropagation()}
        onPress={() => {
          // The button stops its own pointerdown from reaching letBe. Otherwise listening would be
          // off before the press arrived, and this toggle would turn it on again.
          setListening(!listening);
          setMessage("");
        }}
      >
        {listening
          ? t("quest.pressLetter", {}, "Press a letter…")
          : `${t("quest.shortcut", {}, "Shortcut")} ${shown}`}
      </HudButton>
      <span role="status" className="visually-hidden">
        {told(locale, message)}
      </span>
    </>
  );
}
