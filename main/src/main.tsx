/*
 * Starts the game's page: the language begins to load first, page-wide helpers are set up
 * meanwhile, and the router is rendered only when the language is ready.
 */
import { createRoot } from "react-dom/client";
import { AppRouter } from "./app/AppRouter";
import texts from "./app/AppRouter?texts=at-once";
import { listenForDeepLinks } from "./app/deep-links";
import { I18nProvider } from "./i18n";
import { initI18n } from "./i18n/init";
import { syncRuntimeConfigInBackground } from "./network/account";
import { giveFocusBack } from "./ui/focusBack";
import { dropStrayTaps } from "./ui/strayTaps";
import "./styles/play.css";

const language = initI18n(texts);
dropStrayTaps();
giveFocusBack();
void listenForDeepLinks();
// Waits until the rest of this module has run.
queueMicrotask(syncRuntimeConfigInBackground);

const root = document.getElementById("root");
if (root) {
  const page = (
    <I18nProvider>
      <AppRouter />
    </I18nProvider>
  );
  void language.then(() => createRoot(root).render(page));
}
