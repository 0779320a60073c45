/*
 * Starts the makers' page; with `texts=longest` in the address it first awaits the longest texts,
 * so that they are registered before the first render.
 */
import { createRoot } from "react-dom/client";
import { I18nProvider } from "../src/i18n";
import { speakOfEverything } from "../src/i18n/loader";
import { giveFocusBack } from "../src/ui/focusBack";
import "../src/styles/shared.css";
import { speakAtLength } from "./longestTexts";
import { MakersPage } from "./MakersPage";

void speakOfEverything();
giveFocusBack();
if (location.search.includes("texts=longest")) await speakAtLength();

const root = document.getElementById("root");
if (root) {
  createRoot(root).render(
    <I18nProvider>
      <MakersPage />
    </I18nProvider>,
  );
}
