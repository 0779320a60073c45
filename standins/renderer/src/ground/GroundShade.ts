import { CanvasTexture, ClampToEdgeWrapping, LinearFilter, Vector3 } from "three";
import { air } from "../light/air";

export interface Caster {
  x: number;
  z: number;
  /** Half its width. */
  radius: number;
  height: number;
  /** Trodden earth around it, in metres beyond its walls; nothing for plants. */
  yard?: number;
  /** How far its lamps reach at night, in metres. */
  lampM?: number;
}

const PIXELS = 512;
const AREA_M = 150;
/** How far the player may walk, and how far the sun may turn, before the shadows are drawn anew. */
const STEP_M = 18;
const SUN_STEP = 0.997;

/**
 * Soft shadows and trodden earth around the player, painted flat from above: red is shade, green is earth, blue is
 * lamplight. The ground
 * reads them with one look-up, so shadows cost nothing extra, whatever draws the picture.
 */
export class GroundShade {
  readonly #canvas = document.createElement("canvas");
  readonly #brush = document.createElement("canvas");
  readonly #earth = document.createElement("canvas");
  readonly #lamplight = document.createElement("canvas");
  readonly #texture: CanvasTexture;
  readonly #sun = new Vector3();
  #casters: readonly Caster[] = [];
  #stale = true;
  readonly uniforms;

  constructor() {
    this.#canvas.width = this.#canvas.height = PIXELS;
    softDisc(this.#brush, "255,0,0");
    softDisc(this.#earth, "0,255,0");
    softDisc(this.#lamplight, "0,0,255");
    this.#texture = new CanvasTexture(this.#canvas);
    this.#texture.wrapS = this.#texture.wrapT = ClampToEdgeWrapping;
    this.#texture.minFilter = this.#texture.magFilter = LinearFilter;
    this.#texture.generateMipmaps = false;
    this.#texture.flipY = false;
    this.uniforms = { shadeMap: { value: this.#texture }, shadeArea: { value: new Vector3(0, 0, AREA_M) } };
  }

  cast(casters: readonly Caster[]): void {
    this.#casters = casters;
    this.#stale = true;
  }

  /** The picture stays as it is, only its place has other numbers now. */
  shift(dx: number, dz: number): void {
    const area = this.uniforms.shadeArea.value;
    area.x += dx;
    area.y += dz;
    this.#casters = this.#casters.map((caster) => ({ ...caster, x: caster.x + dx, z: caster.z + dz }));
  }

  /** Paints when something moved enough to be seen. */
  follow(x: number, z: number): void {
    const area = this.uniforms.shadeArea.value;
    const moved = Math.hypot(x - area.x, z - area.y) > STEP_M;
    if (!this.#stale && !moved && this.#sun.dot(air.sunDirection.value) > SUN_STEP) return;
    this.#stale = false;
    if (moved) area.set(x, z, AREA_M);
    this.#sun.copy(air.sunDirection.value);
    this.#paint();
  }

  dispose(): void {
    this.#texture.dispose();
  }

  #paint(): void {
    const pen = this.#canvas.getContext("2d");
    if (!pen) return;
    const area = this.uniforms.shadeArea.value;
    const scale = PIXELS / AREA_M;
    const sun = this.#sun;
    const away = Math.atan2(-sun.z, -sun.x);
    const stretch = Math.min(1.9, Math.hypot(sun.x, sun.z) / Math.max(0.12, sun.y));
    pen.setTransform(1, 0, 0, 1, 0, 0);
    pen.globalCompositeOperation = "source-over";
    pen.globalAlpha = 1;
    pen.fillStyle = "#000";
    pen.fillRect(0, 0, PIXELS, PIXELS);
    pen.globalCompositeOperation = "lighter";
    for (const { x, z, radius, height, yard, lampM = 0 } of this.#casters) {
      const atX = (x - area.x) * scale + PIXELS / 2;
      const atZ = (z - area.y) * scale + PIXELS / 2;
      const reach = (radius + height * 2 + (yard ?? 0)) * scale;
      if (atX < -reach || atZ < -reach || atX > PIXELS + reach || atZ > PIXELS + reach) continue;
      if (lampM > 0) {
        const side = lampM * scale;
        pen.setTransform(1, 0, 0, 1, atX, atZ);
        pen.globalAlpha = 0.7;
        pen.drawImage(this.#lamplight, -side, -side, side * 2, side * 2);
      }
      if (yard !== undefined) {
        const side = (radius + yard) * 1.5 * scale;
        pen.setTransform(1, 0, 0, 1, atX, atZ);
        pen.globalAlpha = 0.8;
        pen.drawImage(this.#earth, -side, -side, side * 2, side * 2);
      }
      const length = height * stretch * 0.5;
      pen.globalAlpha = 0.85;
      pen.setTransform(Math.cos(away), Math.sin(away), -Math.sin(away), Math.cos(away), atX, atZ);
      pen.drawImage(
        this.#brush,
        -radius * 1.3 * scale,
        -radius * 1.25 * scale,
        (radius * 2.6 + length) * scale,
        radius * 2.5 * scale,
      );
    }
    // The map's rim is stretched over all that lies outside.
    pen.setTransform(1, 0, 0, 1, 0, 0);
    pen.globalCompositeOperation = "source-over";
    pen.globalAlpha = 1;
    pen.strokeStyle = "#000";
    pen.lineWidth = 4;
    pen.strokeRect(0, 0, PIXELS, PIXELS);
    this.#texture.needsUpdate = true;
  }
}

function softDisc(canvas: HTMLCanvasElement, colour: string): void {
  canvas.width = canvas.height = 64;
  const pen = canvas.getContext("2d");
  if (!pen) return;
  const soft = pen.createRadialGradient(32, 32, 8, 32, 32, 32);
  soft.addColorStop(0, `rgba(${colour},1)`);
  soft.addColorStop(0.55, `rgba(${colour},0.75)`);
  soft.addColorStop(1, `rgba(${colour},0)`);
  pen.fillStyle = soft;
  pen.fillRect(0, 0, 64, 64);
}
