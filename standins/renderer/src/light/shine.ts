import { AdditiveBlending, DoubleSide, ShaderMaterial } from "three";
import { air } from "./air";

interface Column {
  /** In metres. */
  high: number;
  /** How strong it is, as an expression in `up`, from 0 at its foot to 1, and `seconds`. */
  fade: string;
  /** How much nearer to the eye it counts, in metres. */
  nearerM?: number;
  /** Seen from the side it has no edges. */
  isSoft?: boolean;
}

/** Light without a body: a sign on the ground, or a column that rises. */
export function shine(colour: number, strength: number, column?: Column): ShaderMaterial {
  const ink = [(colour >> 16) / 255, ((colour >> 8) & 255) / 255, (colour & 255) / 255];
  const { high = 1, fade = "1.0", nearerM = 0, isSoft = false } = column ?? {};
  return new ShaderMaterial({
    uniforms: { seconds: air.seconds, ink: { value: ink }, strength: { value: strength } },
    vertexShader: /* glsl */ `
      varying float up, facing;
      void main() {
        up = position.y / ${high.toFixed(1)};
        vec4 eye = modelViewMatrix * vec4(position, 1.0);
        facing = ${isSoft ? "dot(normalize(normalMatrix * normal), normalize(eye.xyz))" : "1.0"};
        gl_Position = projectionMatrix * eye;
        vec4 nearer = projectionMatrix * vec4(eye.xyz * max(0.1, 1.0 - ${nearerM.toFixed(1)} / length(eye.xyz)), 1.0);
        gl_Position.z = nearer.z / nearer.w * gl_Position.w;
      }`,
    fragmentShader: /* glsl */ `
      uniform vec3 ink;
      uniform float strength, seconds;
      varying float up, facing;
      void main() {
        float fade = ${fade};
        gl_FragColor = vec4(ink, strength * fade * facing * facing);
      }`,
    transparent: true,
    depthWrite: false,
    side: DoubleSide,
    ...(column && { blending: AdditiveBlending }),
  });
}
