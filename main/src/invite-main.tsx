import { createRoot } from "react-dom/client";
import { InvitationPage } from "./InvitationPage";
import { I18nProvider } from "./i18n";
import { initI18n } from "./i18n/loader";
import "./styles/shared.css";

initI18n();

const root = document.getElementById("root");
if (root) {
  createRoot(root).render(
    <I18nProvider>
      <InvitationPage />
    </I18nProvider>,
  );
}
