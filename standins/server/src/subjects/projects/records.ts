import type { PaintFinish } from "@brindova/content/crafting/joinery";
import type { ProjectSite } from "@brindova/content/home-projects/sites";
import type { ProjectSlotId } from "@brindova/content/home-projects/slots";
import type {
  ProjectBlueprint,
  ProjectJobMode,
  ProjectRight,
  ProjectSlotSignal,
} from "@brindova/content/home-projects/vocabulary";
import type { ItemId } from "@brindova/content/items/ids";
import type { HomeProject, HomeProjectSlot } from "@brindova/protocol/families/homeProject";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import type { FittedPart } from "../parts/parts";

/** A building that its owner puts up with others, before it stands. */
export interface SharedProject
  extends Pick<HomeProject, "label" | "presetLabel" | "includesExpansion" | "hallId" | "upgradeHallId"> {
  id: string;
  /** Rises with every change. */
  revision: number;
  /** When somebody last did something on it. */
  workedAt: number;
  ownerId: string;
  templateId: ProjectBlueprint;
  site: ProjectSite & Pick<HomeProject["site"], "rotation">;
  status: "open" | "cancelled";
  /** Helpers may finish it too. */
  authorized: boolean;
  places: readonly Place[];
  members: readonly Member[];
  proposals: readonly { id: string; accountId: string; site: SharedProject["site"] }[];
  /** The accounts that want no notices of it. */
  quiet: readonly string[];
}

/** A place for one part. */
export interface Place {
  id: ProjectSlotId;
  noticeId: string;
  /** What was asked of the others here, where it does not follow from the place itself. */
  signal?: ProjectSlotSignal;
  finish?: PaintFinish;
  /** What the part is made from. */
  supplies: readonly Supply[];
  /** The part, once there is one. */
  part?: Supply;
  /** Who fitted it. */
  fitterId?: string;
  job?: Job;
}

export interface Supply {
  id: string;
  /** To whom it goes back. */
  accountId: string;
  itemId: ItemId;
  qty: number;
  /** With its look and its maker. */
  part?: FittedPart;
  /** It came from other players, and stays with whoever gets it back. */
  isBought?: boolean;
}

export interface Job {
  id: string;
  mode: ProjectJobMode;
  holderId?: string;
  claimId?: string;
  /** When somebody else may have it, if its holder doesn't work on it until then. */
  expiresAt?: number;
  quote?: NonNullable<HomeProjectSlot["job"]>["quote"];
}

export interface Member {
  /** Of the invitation. */
  id: string;
  accountId: string;
  rights: readonly ProjectRight[];
  expiresAt: number;
  accepted: boolean;
}

declare module "../../world/records" {
  interface WorldRecord {
    projects: readonly SharedProject[];
  }
  interface PlacedStructure extends Pick<WorldStructure, "communityHall" | "lookout"> {}
}
