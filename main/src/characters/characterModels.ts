/*
 * Loads character models and the common animation clips, and takes a finished rig apart. Both
 * loaders keep the promise and not its result, so callers that ask while a load is running share
 * it. A failure clears what was kept before it is thrown on.
 */
import type { AnimationAction, AnimationClip, AnimationMixer, Group, Material, Object3D } from "three";
import { GLTFLoader } from "three/addons/loaders/GLTFLoader.js";
import { assetUrl } from "../page/assets";

const ANIMATIONS = "/models/characters/animations.glb";

const loader = new GLTFLoader();
const modelCache = new Map<string, Promise<Group>>();
let animations: Promise<AnimationClip[]> | null = null;

/** Everybody gets the same scene: clone it before you change it. A load that failed is tried again. */
export function loadCharacterModel(path: string): Promise<Group> {
  const known = modelCache.get(path);
  if (known) return known;
  const load = loader.loadAsync(assetUrl(path)).then(
    ({ scene }) => scene,
    (error: unknown) => {
      modelCache.delete(path);
      throw error;
    },
  );
  modelCache.set(path, load);
  return load;
}

export function loadCharacterAnimations(): Promise<AnimationClip[]> {
  animations ??= loader.loadAsync(assetUrl(ANIMATIONS)).then(
    ({ animations: clips }) => clips ?? [],
    (error: unknown) => {
      animations = null;
      throw error;
    },
  );
  return animations;
}

export interface CharacterRig {
  char: Object3D;
  mixer: AnimationMixer;
  idleAction: AnimationAction;
  walkAction: AnimationAction;
  /** Made for this character alone. */
  ownedMaterials: readonly Material[];
}

/**
 * Disposes of nothing but the rig's own materials: copies made by `clone` share geometry and other
 * materials with the cached scene, which further characters still need. Without a rig there is
 * nothing to do.
 */
export function disposeCharacterRig(parent: Object3D, rig?: CharacterRig | null): void {
  if (!rig) return;
  rig.mixer.stopAllAction();
  rig.mixer.uncacheRoot(rig.char);
  parent.remove(rig.char);
  for (const material of rig.ownedMaterials) material.dispose();
}
