import type { Translate } from "../../i18n";

/** What an entry of the chronicle says. Records of an unknown kind, and plain words, stand as they are. */
export function chronicleEntryText(t: Translate, body: string): string {
  const { kind, renown, templateId, contributors, seals } = recordIn(body);
  const gained = `${t("guild.renown", {}, "Renown")}: +${renown}`;
  if (kind === "mentor_milestone" && Number.isInteger(renown)) {
    return `${t("guild.mentor", {}, "Mentor")} · ${gained}`;
  }
  if (kind === "endeavor_completed" && typeof templateId === "string" && Number.isInteger(contributors)) {
    const title = t(`guild.endeavor.${templateId}`);
    const who = `${t("guild.roster", {}, "Roster")}: ${contributors}`;
    return `${title} ✓ · ${who} · ${gained} · ${t("guild.seal", {}, "Seal")}: +${seals}`;
  }
  return body;
}

function recordIn(body: string): Record<string, unknown> {
  try {
    return (JSON.parse(body) ?? {}) as Record<string, unknown>;
  } catch {
    return {};
  }
}
