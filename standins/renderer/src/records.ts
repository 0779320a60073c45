/** The part of the page's mailbox and frames that the renderer reads: both sides share one contract. */
export type * from "@brindova/main/engine3d/frameTypes";
export type { CharacterPreviewChannel, GodotBridge, TerrainOffer } from "@brindova/main/engine3d/mailbox";
