/*
 * Answers the studio's requests, which arrive as JSON text on the bridge, with a PNG written back
 * to the same bridge. A changed text is parsed, its textures are decoded asynchronously, and the
 * object is then built, rendered and laid over a backdrop in one synchronous step. The text itself
 * serves as the ticket: an answer is written only while the bridge still holds the text it was
 * made for. Geometry, materials and textures are made anew for each picture, while the camera and
 * the capture buffers are shared.
 */
import { STUDIO_CANVAS } from "@brindova/content/studio/limits";
import {
  type BufferGeometry,
  CanvasTexture,
  Mesh,
  PerspectiveCamera,
  RepeatWrapping,
  Scene,
  ShaderMaterial,
  Texture,
  Vector2,
  Vector3,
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
  /**
   * Measured on the STUDIO_CANVAS from its top left corner, before SHARPNESS enlarges them.
   */
  strokes: readonly { x: number; y: number; radius: number; color: string }[];
  /**
   * Base64 PNGs without the data URL prefix. The index decides which part of the object gets the
   * picture.
   */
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
    // The materials read the camera's inverse world matrix while they are built, before a render
    // would have brought it up to date.
    this.#camera.updateMatrixWorld();
  }

  draw(renderer: WebGLRenderer, bridge: GodotBridge): void {
    const text = bridge.studioPreviewJson;
    if (text === this.#asked) return;
    // Remembered before parsing, so a text that cannot be read is tried once and not on every
    // frame.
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
    // Another request may have come in while the pictures were decoding, and then this answer is
    // dropped. Nothing is awaited after the check, so the text cannot change before the result is
    // written.
    if (bridge.studioPreviewJson === text) {
      bridge.studioPreviewPng = this.#picture(renderer, request, patterns);
      // Set after the picture, so whoever sees the new id finds the picture that belongs to it.
      bridge.studioPreviewResult = request.id;
    }
    for (const pattern of patterns) pattern?.dispose();
  }

  #picture(renderer: WebGLRenderer, request: StudioRequest, patterns: readonly (Texture | null)[]): string {
    // "#ff8800" loses its first sign and is read as 0xff8800. A missing or unreadable colour gives
    // NaN and falls back to grey.
    const [main, accent, trim] = [0, 1, 2].map(
      (index) => Number.parseInt(request.colors[index]?.slice(1) ?? "", 16) || 0x8c8c8c,
    );
    // A target without an entry yields no parts, which leaves a picture of the backdrop and its
    // dabs.
    const parts = STUDIO_OBJECTS[request.target]?.([main!, accent!, trim!]) ?? [];
    const scene = new Scene();
    const [width, height] = [WIDTH * SHARPNESS, HEIGHT * SHARPNESS];
    const dabs = dabsOf(request, width, height);
    const paint = new CanvasTexture(dabs);
    // The shader adds dab.rgb without multiplying it by dab.a, so the colours must arrive already
    // multiplied.
    paint.premultiplyAlpha = true;
    const meshes = parts.map((part, slot) => {
      const geometry = part.geometry();
      const material = studioMaterial(request.night, patterns[slot] ?? null, geometry, paint, this.#camera);
      return new Mesh(geometry, material);
    });
    for (const mesh of meshes) {
      // The object turns and the camera stays, because the dabs are projected from that fixed
      // front view.
      mesh.rotation.y = (request.angle * Math.PI) / 180;
      scene.add(mesh);
    }
    const pixels = this.#capture.take(renderer, scene, this.#camera, width, height);
    for (const mesh of meshes) {
      mesh.geometry.dispose();
      mesh.material.dispose();
    }
    paint.dispose();
    return finish(pixels, dabs, request);
  }
}

/** The dabs as they were painted, on the object as it is seen from the front. */
function dabsOf({ strokes }: StudioRequest, width: number, height: number): HTMLCanvasElement {
  const sheet = document.createElement("canvas");
  sheet.width = width;
  sheet.height = height;
  const pen = sheet.getContext("2d")!;
  // Later strokes cover earlier ones, and the rest of the sheet stays transparent. A stroke at x
  // 100 with radius 10 lands at 200 with radius 20.
  for (const { x, y, radius, color } of strokes) {
    pen.fillStyle = color;
    pen.beginPath();
    pen.arc(x * SHARPNESS, y * SHARPNESS, radius * SHARPNESS, 0, Math.PI * 2);
    pen.fill();
  }
  return sheet;
}

/** Puts the object before its backdrop. What was painted beside it is there only from the front. */
function finish(
  pixels: Uint8Array<ArrayBuffer>,
  dabs: HTMLCanvasElement,
  { night, angle }: StudioRequest,
): string {
  const { width, height } = dabs;
  const layer = document.createElement("canvas");
  const sheet = document.createElement("canvas");
  layer.width = sheet.width = width;
  layer.height = sheet.height = height;
  // putImageData replaces pixels instead of blending them, so the object gets a layer of its own
  // that drawImage can lay over the sky. The copy also detaches it from the buffer that Capture
  // uses again.
  layer.getContext("2d")!.putImageData(new ImageData(new Uint8ClampedArray(pixels), width, height), 0, 0);
  const pen = sheet.getContext("2d")!;
  const sky = pen.createLinearGradient(0, 0, 0, height);
  sky.addColorStop(0, night ? "#1a2b4a" : "#cfe8ea");
  sky.addColorStop(1, night ? "#33475f" : "#f4ecd8");
  pen.fillStyle = sky;
  pen.fillRect(0, 0, width, height);
  // Full turns such as 360 count as the front too. The sheet goes beneath the object, whose own
  // dabs are already in its pixels.
  if (angle % 360 === 0) pen.drawImage(dabs, 0, 0);
  pen.drawImage(layer, 0, 0);
  return sheet.toDataURL("image/png").slice("data:image/png;base64,".length);
}

function parse(text: string): StudioRequest | null {
  if (!text) return null;
  try {
    return JSON.parse(text) as StudioRequest;
  } catch {
    // Without a request, draw leaves the previous picture and id on the bridge.
    return null;
  }
}

async function readTexture(base64: string): Promise<Texture | null> {
  if (!base64) return null;
  try {
    const image = new Image();
    image.src = `data:image/png;base64,${base64}`;
    // The material needs the width and height of the picture, which are known once it is decoded.
    await image.decode();
    const texture = new Texture(image);
    texture.wrapS = texture.wrapT = RepeatWrapping;
    texture.needsUpdate = true;
    return texture;
  } catch {
    // One unreadable picture leaves its part plain. A rejection here would fail Promise.all and
    // with it the whole answer.
    return null;
  }
}

/** Lays a picture over a part, upright and unmirrored on each of its sides, and the dabs on what the front shows. */
function studioMaterial(
  night: boolean,
  pattern: Texture | null,
  part: BufferGeometry,
  paint: Texture,
  front: PerspectiveCamera,
): ShaderMaterial {
  part.computeBoundingBox();
  const box = part.boundingBox!;
  // The longest edge scales all directions, so a picture is not stretched to fit each side. On a
  // part 2 wide and 1 high, the height covers only 0.25 to 0.75 of a square picture.
  const size = box.getSize(new Vector3());
  // A picture twice as wide as high gives a shape of 2 by 1: it keeps its proportions and shows
  // only the middle half of its width.
  const wide = pattern ? pattern.width / pattern.height : 1;
  // The dabs are looked up through the front camera with the unturned position, so they stick to
  // the surface when the mesh turns, and the step drops them where a face looks away from that
  // camera. A negative alpha in the vertex colour means glow: -0.9 adds 0.9 * 0.95 = 0.855 of the
  // base colour at night and 0.18 by day. The alpha written is 1, which sets the object apart from
  // the cleared ground.
  return new ShaderMaterial({
    uniforms: {
      pattern: { value: pattern },
      night: { value: night ? 1 : 0 },
      paint: { value: paint },
      front: { value: front.projectionMatrix.clone().multiply(front.matrixWorldInverse) },
      eye: { value: front.position },
      middle: { value: box.getCenter(new Vector3()) },
      span: { value: Math.max(size.x, size.y, size.z) },
      shape: { value: new Vector2(Math.max(1, wide), Math.max(1, 1 / wide)) },
    },
    defines: pattern ? { PATTERN: 1 } : {},
    side: 2,
    vertexShader: /* glsl */ `
      attribute vec4 color;
      uniform mat4 front;
      varying vec4 ink, place;
      varying vec3 spot, own, facing;
      void main() {
        ink = color;
        spot = position;
        own = normal;
        place = front * vec4(position, 1.0);
        facing = normalize(mat3(modelMatrix) * normal);
        gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
      }`,
    fragmentShader: /* glsl */ `
      uniform float night;
      uniform sampler2D pattern;
      uniform sampler2D paint;
      uniform vec3 middle, eye;
      uniform vec2 shape;
      uniform float span;
      varying vec4 ink, place;
      varying vec3 spot, own, facing;
      void main() {
        vec3 base = ink.rgb;
        // Cloth has two faces in one place: both show what the side has that one looks at.
        vec3 outward = gl_FrontFacing ? own : -own;
        #ifdef PATTERN
          vec3 side = abs(own);
          vec3 off = (spot - middle) / span;
          // The slopes of a roof count as walls: over both together, one would show half the picture, upside down.
          vec2 at = side.y > 0.9 ? vec2(off.x, -off.z)
            : side.x > side.z ? vec2(-sign(outward.x) * off.z, off.y) : vec2(sign(outward.z) * off.x, off.y);
          vec4 cloth = texture2D(pattern, at / shape + 0.5);
          base = mix(base, cloth.rgb, cloth.a);
        #endif
        float glow = max(0.0, -ink.a);
        vec3 day = vec3(0.58, 0.6, 0.64) + vec3(0.52, 0.48, 0.4) * max(0.0, dot(facing, normalize(vec3(0.5, 0.8, 0.7))));
        vec3 dark = vec3(0.42, 0.48, 0.64) + vec3(0.3, 0.32, 0.42) * max(0.0, dot(facing, normalize(vec3(0.5, 0.8, 0.7))));
        vec4 dab = texture2D(paint, place.xy / place.w * 0.5 + 0.5) * step(0.0, dot(outward, eye - spot));
        vec3 lit = base * mix(day, dark, night) + base * glow * mix(0.2, 0.95, night);
        gl_FragColor = vec4(lit * (1.0 - dab.a) + dab.rgb, 1.0);
      }`,
  });
}
