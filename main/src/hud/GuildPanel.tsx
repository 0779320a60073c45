/*
 * Loads the guild hub on demand, shows a status line until its code has arrived, and passes it the
 * player's id and location in the world.
 */
import { Suspense } from "react";
import { useGame } from "../harbour/shell/world";
import { useI18n } from "../i18n";
import { lazy } from "../ui/lazy";
import { StatusLine } from "../ui/StatusLine";

const GuildHub = lazy(() => import("../social/guilds/GuildHub"));

export function GuildPanel() {
  const { t } = useI18n();
  const { you } = useGame();
  const loading = <StatusLine>{t("guild.loading", {}, "Opening the charter…")}</StatusLine>;
  return (
    <Suspense fallback={loading}>
      <GuildHub youId={you.id} location={you.worldLocation} />
    </Suspense>
  );
}
