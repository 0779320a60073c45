import type { CommandPayloads } from "@brindova/protocol/commands";
import type { CultivationProfile } from "@brindova/protocol/families/cultivation";
import type { ResultData } from "@brindova/protocol/messages";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import type { Translate } from "../../i18n";
import type { Stock } from "../crafting/workplace";

/** A piece of garden work, as it is asked of the server at a station. */
export type CultivationAction = Omit<CommandPayloads["CULTIVATION"], "structure_id">;

/** What the dialog and all of its pieces are given. */
export interface CultivationProps {
  profile: CultivationProfile;
  structure: Pick<WorldStructure, "id" | "cultivation" | "publicTrust">;
  pending: boolean;
  /** What the player has to garden with. */
  stock?: Stock;
  onAction(action: CultivationAction, done?: (data: ResultData) => void): void;
  /** Looks for what is missing. */
  onFindResource?(focusId: string): void;
  onClose(): void;
}

export function stationTitle(
  t: Translate,
  { grade, technique }: NonNullable<WorldStructure["cultivation"]>,
): string {
  if (grade === 1) return t("garden.publicBench", {}, "Public Cultivation Bench");
  if (grade) return t("garden.greenhouse", {}, "Greenhouse");
  return technique === "reed" ? t("garden.reedBed", {}, "Reed Bed") : t("garden.gardenBed", {}, "Garden Bed");
}
