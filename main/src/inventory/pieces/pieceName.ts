import { CREATOR_FINISHES, type CreatorFinishId } from "@brindova/content/configured-crafts";
import { told } from "../../i18n/told";

/** As its maker called it, and with its finish, unless that is the plain one. */
export function pieceName(
  locale: string,
  { customName, finishId }: { customName: string; finishId: CreatorFinishId },
): string {
  return finishId === "natural"
    ? customName
    : `${customName} · ${told(locale, CREATOR_FINISHES[finishId].name)}`;
}
