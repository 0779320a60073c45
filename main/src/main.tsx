import { createRoot } from "react-dom/client";
import { AppRouter } from "./app/AppRouter";
import { listenForDeepLinks } from "./app/deep-links";
import { I18nProvider } from "./i18n";
import { initI18n } from "./i18n/loader";
import { syncRuntimeConfigInBackground } from "./network/account";
import { keepPressesInTheirRow } from "./ui/rowPresses";
import "./styles/play.css";

initI18n();
keepPressesInTheirRow();
void listenForDeepLinks();
queueMicrotask(syncRuntimeConfigInBackground);

const root = document.getElementById("root");
if (root) {
  createRoot(root).render(
    <I18nProvider>
      <AppRouter />
    </I18nProvider>,
  );
}
