import { GreaterDepth, type ShaderMaterial } from "three";
import { paint } from "./paint";

/**
 * Whoever is behind the rock of a cave is seen through it as a flat figure. Rock is drawn first and the figure next, when
 * nothing else can hide it; then come all other things, and the person where they show.
 */
export const BEFORE_PEOPLE = { rock: -2, figure: -1 };

export function figurePaint(bones: number): ShaderMaterial {
  const material = paint({ bones });
  material.fragmentShader = "void main() { gl_FragColor = vec4(0.7, 0.88, 0.9, 1.0); }";
  material.depthFunc = GreaterDepth;
  material.depthWrite = false;
  return material;
}
