/*
 * Gives the shape of one published edition in the catalogue and four sample editions to fill it.
 * The values that are the same for all four stand once in `common`, which each sample spreads in
 * before its own fields. The finished list is frozen through `deepFreeze`.
 */
import { deepFreeze } from "../table";
import type { StudioTarget, StudioTargetId } from "./targets";

/** An edition of a design as the worldwide catalogue tells of it. */
export interface PublishedDesign {
  productId: string;
  version: number;
  creatorId: string;
  creatorName: string;
  /**
   * Belongs to the edition, not to the creator: the samples by `maker-odo-fennick` carry 1 for the
   * pennant and 3 for the cabin, which has the higher `publishedAt`.
   */
  creatorPublishedCountAtRelease: number;
  title: string;
  targetId: StudioTargetId;
  category: StudioTarget["category"];
  primaryColor: string;
  accentColor: string;
  trimColor: string;
  /**
   * Only the number of textures; the entry holds no picture and no slot names.
   */
  textureCount: number;
  /** 64 hexadecimal digits. */
  contentSha256: string;
  publishedAt: number;
  /**
   * This and the next three fields admit a single value each, so an entry that says otherwise does
   * not compile.
   */
  cosmeticOnly: true;
  gameplayAdvantage: false;
  paidRanking: false;
  moderationStatus: "active";
  reportCount: number;
}

/**
 * `as const` keeps `true`, `false` and "active" as literal types. Widened to boolean and string,
 * they would no longer fit `PublishedDesign`.
 */
const common = {
  version: 1,
  cosmeticOnly: true,
  gameplayAdvantage: false,
  paidRanking: false,
  moderationStatus: "active",
  reportCount: 0,
} as const;

/** Made up, with digests that belong to no picture. */
export const SAMPLE_STUDIO_CATALOGUE: readonly PublishedDesign[] = deepFreeze([
  {
    ...common,
    productId: "sku-seafoam-lantern-01",
    creatorId: "maker-tansy-brook",
    creatorName: "Tansy Brook",
    creatorPublishedCountAtRelease: 0,
    title: "Seafoam Brass Vavivid Lantern",
    targetId: "LANTERN",
    category: "prop_skin",
    primaryColor: "#4f8f86",
    accentColor: "#ffe3a3",
    trimColor: "#c79a4b",
    textureCount: 1,
    contentSha256: "a1".repeat(32),
    publishedAt: 1_763_600_000_000,
  },
  {
    ...common,
    productId: "sku-cedar-cabin-02",
    creatorId: "maker-odo-fennick",
    creatorName: "Odo Fennick",
    creatorPublishedCountAtRelease: 3,
    title: "Weathered Cedar & Copper House",
    targetId: "CABIN",
    category: "cabin_facade",
    primaryColor: "#9a7a5c",
    accentColor: "#a9603c",
    trimColor: "#5f8a7a",
    textureCount: 2,
    contentSha256: "b2".repeat(32),
    publishedAt: 1_763_599_000_000,
  },
  {
    ...common,
    productId: "sku-clover-plot-03",
    creatorId: "maker-mirel-sand",
    creatorName: "Mirel Sand",
    creatorPublishedCountAtRelease: 0,
    title: "Wildflower & Flagstone Plot Dress",
    targetId: "PLOT_DRESS",
    category: "plot_dress",
    primaryColor: "#7fa35a",
    accentColor: "#b9b09a",
    trimColor: "#d68fa5",
    textureCount: 1,
    contentSha256: "c3".repeat(32),
    publishedAt: 1_763_598_000_000,
  },
  {
    ...common,
    productId: "sku-gale-pennant-04",
    creatorId: "maker-odo-fennick",
    creatorName: "Odo Fennick",
    creatorPublishedCountAtRelease: 1,
    title: "Suncrest Gale Pennant",
    targetId: "PENNANT",
    category: "prop_skin",
    primaryColor: "#d98b3a",
    accentColor: "#fff0c9",
    trimColor: "#7a5b3a",
    textureCount: 1,
    contentSha256: "d4".repeat(32),
    publishedAt: 1_763_597_000_000,
  },
]);
