import { STUDIO_CANVAS } from "@brindova/content/studio/limits";
import {
  Mesh,
  PerspectiveCamera,
  RepeatWrapping,
  Scene,
  ShaderMaterial,
  Texture,
  type WebGLRenderer,
} from "three";
import type { GodotBridge } from "../records";
import { Capture } from "./capture";
import { STUDIO_OBJECTS } from "./studioObjects";

interface StudioRequest {
  id: string;
  target: string;
  night: boolean;
  /** Degrees around the upright axis. */
  angle: number;
  colors: readonly string[];
  strokes: readonly { x: number; y: number; radius: number; color: string }[];
  textures: readonly string[];
}

const { width: WIDTH, height: HEIGHT } = STUDIO_CANVAS;
const SHARPNESS = 2;

/** Pictures of designs for the creators' studio, one per request. */
export class StudioPicture {
  readonly #capture = new Capture();
  readonly #camera = new PerspectiveCamera(34, WIDTH / HEIGHT, 0.1, 40);
  #asked = "";

  constructor() {
    this.#camera.position.set(0, 2.6, 6.4);
    this.#camera.lookAt(0, 1.05, 0);
  }

  draw(renderer: WebGLRenderer, bridge: GodotBridge): void {
    const text = bridge.studioPreviewJson;
    if (text === this.#asked) return;
    this.#asked = text;
    const request = parse(text);
    if (request) void this.#answer(renderer, bridge, request, text);
  }

  dispose(): void {
    this.#capture.dispose();
  }

  async #answer(
    renderer: WebGLRenderer,
    bridge: GodotBridge,
    request: StudioRequest,
    text: string,
  ): Promise<void> {
    const patterns = await Promise.all(request.textures.map(readTexture));
    if (bridge.studioPreviewJson === text) {
      bridge.studioPreviewPng = this.#picture(renderer, request, patterns);
      bridge.studioPreviewResult = request.id;
    }
    for (const pattern of patterns) pattern?.dispose();
  }

  #picture(renderer: WebGLRenderer, request: StudioRequest, patterns: readonly (Texture | null)[]): string {
    const [main, accent, trim] = [0, 1, 2].map(
      (index) => Number.parseInt(request.colors[index]?.slice(1) ?? "", 16) || 0x8c8c8c,
    );
    const parts = STUDIO_OBJECTS[request.target]?.([main!, accent!, trim!]) ?? [];
    const scene = new Scene();
    const meshes = parts.map(
      (part, slot) => new Mesh(part.geometry(), studioMaterial(request.night, patterns[slot] ?? null)),
    );
    for (const mesh of meshes) {
      mesh.rotation.y = (request.angle * Math.PI) / 180;
      scene.add(mesh);
    }
    const [width, height] = [WIDTH * SHARPNESS, HEIGHT * SHARPNESS];
    const pixels = this.#capture.take(renderer, scene, this.#camera, width, height);
    for (const mesh of meshes) {
      mesh.geometry.dispose();
      mesh.material.dispose();
    }
    return finish(pixels, width, height, request);
  }
}

/** Puts the object before its backdrop and the brush strokes over both. */
function finish(
  pixels: Uint8Array<ArrayBuffer>,
  width: number,
  height: number,
  { night, strokes }: StudioRequest,
): string {
  const layer = document.createElement("canvas");
  const sheet = document.createElement("canvas");
  layer.width = sheet.width = width;
  layer.height = sheet.height = height;
  layer.getContext("2d")!.putImageData(new ImageData(new Uint8ClampedArray(pixels), width, height), 0, 0);
  const pen = sheet.getContext("2d")!;
  const sky = pen.createLinearGradient(0, 0, 0, height);
  sky.addColorStop(0, night ? "#1a2b4a" : "#cfe8ea");
  sky.addColorStop(1, night ? "#33475f" : "#f4ecd8");
  pen.fillStyle = sky;
  pen.fillRect(0, 0, width, height);
  pen.drawImage(layer, 0, 0);
  for (const { x, y, radius, color } of strokes) {
    pen.fillStyle = color;
    pen.beginPath();
    pen.arc(x * SHARPNESS, y * SHARPNESS, radius * SHARPNESS, 0, Math.PI * 2);
    pen.fill();
  }
  return sheet.toDataURL("image/png").slice("data:image/png;base64,".length);
}

function parse(text: string): StudioRequest | null {
  if (!text) return null;
  try {
    return JSON.parse(text) as StudioRequest;
  } catch {
    return null;
  }
}

async function readTexture(base64: string): Promise<Texture | null> {
  if (!base64) return null;
  try {
    const image = new Image();
    image.src = `data:image/png;base64,${base64}`;
    await image.decode();
    const texture = new Texture(image);
    texture.wrapS = texture.wrapT = RepeatWrapping;
    texture.needsUpdate = true;
    return texture;
  } catch {
    return null;
  }
}

/** Lays a pattern on a part from the side that it faces. */
function studioMaterial(night: boolean, pattern: Texture | null): ShaderMaterial {
  return new ShaderMaterial({
    uniforms: { pattern: { value: pattern }, night: { value: night ? 1 : 0 } },
    defines: pattern ? { PATTERN: 1 } : {},
    side: 2,
    vertexShader: /* glsl */ `
      attribute vec4 color;
      varying vec4 ink;
      varying vec3 spot, own, facing;
      void main() {
        ink = color;
        spot = position;
        own = normal;
        facing = normalize(mat3(modelMatrix) * normal);
        gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
      }`,
    fragmentShader: /* glsl */ `
      uniform float night;
      uniform sampler2D pattern;
      varying vec4 ink;
      varying vec3 spot, own, facing;
      void main() {
        vec3 base = ink.rgb;
        #ifdef PATTERN
          vec3 side = abs(own);
          vec2 at = side.y > max(side.x, side.z) ? spot.xz : side.x > side.z ? spot.zy : spot.xy;
          vec4 cloth = texture2D(pattern, at * 0.5);
          base = mix(base, cloth.rgb, cloth.a);
        #endif
        float glow = max(0.0, -ink.a);
        vec3 day = vec3(0.58, 0.6, 0.64) + vec3(0.52, 0.48, 0.4) * max(0.0, dot(facing, normalize(vec3(0.5, 0.8, 0.7))));
        vec3 dark = vec3(0.42, 0.48, 0.64) + vec3(0.3, 0.32, 0.42) * max(0.0, dot(facing, normalize(vec3(0.5, 0.8, 0.7))));
        gl_FragColor = vec4(base * mix(day, dark, night) + base * glow * mix(0.2, 0.95, night), 1.0);
      }`,
  });
}
