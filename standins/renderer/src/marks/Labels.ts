import {
  CanvasTexture,
  type Group,
  LinearFilter,
  type PerspectiveCamera,
  Sprite,
  SpriteMaterial,
  Vector3,
} from "three";

interface Lettering {
  texture: CanvasTexture;
  /** Width over height. */
  aspect: number;
}

const TEXT_PX = 30;
const LINE_PX = 38;
/** How high one line stands in the picture, as a share of the distance at which it hangs. */
const LINE_PER_M = 0.026;

/** Names and captions that hang in the air. Texts are drawn once and kept while somebody shows them. */
export class Labels {
  readonly #group: Group;
  readonly #written = new Map<string, Lettering>();
  readonly #sprites: Sprite[] = [];
  #used = 0;

  constructor(group: Group) {
    this.#group = group;
  }

  begin(): void {
    this.#used = 0;
  }

  /** Hangs a text at a point until the next `begin`. */
  hang(text: string, x: number, y: number, z: number, eye: Vector3, strong = false): void {
    if (!text) return;
    const { texture, aspect } = this.#letters(text, strong);
    const sprite = this.#nextSprite();
    const lines = text.split("\n").length;
    const height =
      lines * LINE_PER_M * Math.min(40, Math.max(4, eye.distanceTo(sprite.position.set(x, y, z))));
    sprite.scale.set(height * aspect, height, 1);
    if (sprite.material.map === texture) return;
    sprite.material.map = texture;
    sprite.material.needsUpdate = true;
  }

  end(camera: PerspectiveCamera): void {
    this.#sprites.forEach((sprite, index) => {
      const shift = index < this.#used ? overhang(sprite, camera) : null;
      sprite.visible = shift !== null;
      sprite.center.x = 0.5 + (shift ?? 0);
    });
    if (this.#written.size > 160) this.#forget();
  }

  dispose(): void {
    this.#forget();
    for (const sprite of this.#sprites) sprite.material.dispose();
  }

  #nextSprite(): Sprite {
    let sprite = this.#sprites[this.#used];
    if (!sprite) {
      sprite = new Sprite(new SpriteMaterial({ transparent: true, depthWrite: false, depthTest: false }));
      sprite.center.set(0.5, 0);
      sprite.renderOrder = 20;
      this.#sprites.push(sprite);
      this.#group.add(sprite);
    }
    this.#used++;
    return sprite;
  }

  #letters(text: string, strong: boolean): Lettering {
    const key = `${strong} ${text}`;
    let lettering = this.#written.get(key);
    if (!lettering) {
      lettering = write(text, strong);
      this.#written.set(key, lettering);
    }
    return lettering;
  }

  #forget(): void {
    for (const { texture } of this.#written.values()) texture.dispose();
    this.#written.clear();
    for (const sprite of this.#sprites) sprite.material.map = null;
  }
}

const seen = new Vector3();

/**
 * How far a text has to move in from the edge of the screen to be read whole, as a share of its width. Nothing where its
 * point is out of view: there it would be cut, or seem to name something else.
 */
function overhang({ position, scale }: Sprite, camera: PerspectiveCamera): number | null {
  const depth = -seen.copy(position).applyMatrix4(camera.matrixWorldInverse).z;
  if (depth <= 0) return null;
  const halfView = (depth * Math.tan((camera.fov * Math.PI) / 360) * camera.aspect) / camera.zoom;
  if (Math.abs(seen.x) > halfView) return null;
  const over = Math.abs(seen.x) + scale.x / 2 - halfView;
  return over <= 0 ? 0 : (Math.sign(seen.x) * over) / scale.x;
}

function write(text: string, strong: boolean): Lettering {
  const lines = text.split("\n");
  const canvas = document.createElement("canvas");
  const pen = canvas.getContext("2d")!;
  const font = `${strong ? 700 : 600} ${TEXT_PX}px "Nunito Sans", "Noto Sans", system-ui, sans-serif`;
  pen.font = font;
  canvas.width = Math.ceil(Math.max(...lines.map((line) => pen.measureText(line).width)) + 28);
  canvas.height = lines.length * LINE_PX + 10;
  pen.font = font;
  pen.textAlign = "center";
  pen.textBaseline = "middle";
  pen.lineJoin = "round";
  pen.lineWidth = 7;
  pen.strokeStyle = "rgba(16, 46, 54, 0.82)";
  pen.fillStyle = strong ? "#ffe3a6" : "#fdf8ea";
  lines.forEach((line, row) => {
    const y = (row + 0.5) * LINE_PX + 5;
    pen.strokeText(line, canvas.width / 2, y);
    pen.fillText(line, canvas.width / 2, y);
  });
  const texture = new CanvasTexture(canvas);
  texture.minFilter = LinearFilter;
  texture.generateMipmaps = false;
  return { texture, aspect: canvas.width / canvas.height };
}
