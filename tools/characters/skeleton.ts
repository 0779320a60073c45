import { table } from "@brindova/content/table";

/** Every model has these very bones, so that clips and borrowed hair fit all of them. Metres; all stand unturned. */
// biome-ignore format: a row a line
export const BONES = table({
  Hips:       { parent: null,         at: [0, 0.95, 0] },
  Spine:      { parent: "Hips",       at: [0, 1.08, 0] },
  Chest:      { parent: "Spine",      at: [0, 1.22, 0] },
  Neck:       { parent: "Chest",      at: [0, 1.42, 0] },
  Head:       { parent: "Neck",       at: [0, 1.47, 0] },
  UpperArm_L: { parent: "Chest",      at: [0.19, 1.37, 0] },
  LowerArm_L: { parent: "UpperArm_L", at: [0.245, 1.1, 0] },
  Hand_L:     { parent: "LowerArm_L", at: [0.264, 0.88, 0] },
  UpperArm_R: { parent: "Chest",      at: [-0.19, 1.37, 0] },
  LowerArm_R: { parent: "UpperArm_R", at: [-0.245, 1.1, 0] },
  Hand_R:     { parent: "LowerArm_R", at: [-0.264, 0.88, 0] },
  UpperLeg_L: { parent: "Hips",       at: [0.088, 0.92, 0] },
  LowerLeg_L: { parent: "UpperLeg_L", at: [0.092, 0.5, 0] },
  Foot_L:     { parent: "LowerLeg_L", at: [0.095, 0.09, 0] },
  UpperLeg_R: { parent: "Hips",       at: [-0.088, 0.92, 0] },
  LowerLeg_R: { parent: "UpperLeg_R", at: [-0.092, 0.5, 0] },
  Foot_R:     { parent: "LowerLeg_R", at: [-0.095, 0.09, 0] },
});

export type BoneName = keyof typeof BONES;
export const BONE_NAMES = Object.keys(BONES) as BoneName[];
