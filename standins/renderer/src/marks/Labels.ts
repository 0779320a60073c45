import { makeWay, type SeenText } from "@brindova/content/make-way";
import {
  BUILDING_NAME,
  type Cover,
  dropUnderCards,
  nameLinePerM,
  readableMiddle,
} from "@brindova/content/name-size";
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

interface Hung extends SeenText {
  sprite: Sprite;
  /** It goes down where cards would hide it. */
  isSign: boolean;
  /** How far it has gone down, in its own heights. */
  lowered: number;
}

/** Names and captions that hang in the air. Texts are drawn once and kept while somebody shows them. */
export class Labels {
  readonly #group: Group;
  readonly #written = new Map<string, Lettering>();
  readonly #hung: Hung[] = [];
  readonly #inView: Hung[] = [];
  #used = 0;
  #linePerM = 0;
  #covers: readonly Cover[] = [];

  constructor(group: Group) {
    this.#group = group;
  }

  /** Names stand beside the covers. */
  begin(covers: readonly Cover[]): void {
    // Before anything is written: a sprite without its text is drawn as a white box.
    if (this.#written.size > 160) this.#forget();
    this.#covers = covers;
    this.#linePerM = nameLinePerM(window.innerHeight);
    this.#used = 0;
  }

  /** Hangs a text at a point until the next `begin`. */
  hang(text: string, x: number, y: number, z: number, eye: Vector3, strong = false): void {
    if (!text) return;
    const { texture, aspect } = this.#letters(text, strong);
    const hung = this.#next();
    const { sprite } = hung;
    hung.strong = strong;
    hung.modest = false;
    hung.isSign = false;
    const lines = text.split("\n").length;
    const height =
      lines * this.#linePerM * Math.min(40, Math.max(4, eye.distanceTo(sprite.position.set(x, y, z))));
    sprite.scale.set(height * aspect, height, 1);
    if (sprite.material.map === texture) return;
    sprite.material.map = texture;
    sprite.material.needsUpdate = true;
  }

  /** A sign that is there to be read: it goes down under cards that leave it no room. */
  hangSign(text: string, x: number, y: number, z: number, eye: Vector3): void {
    const before = this.#used;
    this.hang(text, x, y, z, eye, true);
    if (this.#used > before) this.#hung[before].isSign = true;
  }

  /** The name of a place, which makes way for all others. */
  hangPlace(text: string, x: number, y: number, z: number, eye: Vector3): void {
    const before = this.#used;
    this.hang(text, x, y, z, eye);
    if (this.#used > before) this.#hung[before].modest = true;
  }

  end(camera: PerspectiveCamera): void {
    this.#inView.length = 0;
    for (let index = 0; index < this.#hung.length; index++) {
      const hung = this.#hung[index];
      hung.sprite.visible = index < this.#used && look(hung, camera, this.#covers);
      if (hung.sprite.visible) this.#inView.push(hung);
    }
    makeWay(this.#inView);
    for (const { sprite, raised, lowered } of this.#inView) {
      sprite.visible = raised !== null;
      sprite.center.y = lowered - (raised ?? 0);
    }
  }

  dispose(): void {
    this.#forget();
    for (const { sprite } of this.#hung) sprite.material.dispose();
  }

  #next(): Hung {
    let hung = this.#hung[this.#used];
    if (!hung) {
      const sprite = new Sprite(
        new SpriteMaterial({ transparent: true, depthWrite: false, depthTest: false }),
      );
      sprite.renderOrder = 20;
      const unseen = { distance: 0, left: 0, bottom: 0, width: 0, height: 0, raised: 0, lowered: 0 };
      hung = { sprite, strong: false, isSign: false, ...unseen };
      this.#hung.push(hung);
      this.#group.add(sprite);
    }
    this.#used++;
    return hung;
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
    for (const { sprite } of this.#hung) sprite.material.map = null;
  }
}

const seen = new Vector3();

/**
 * Sets the text where it can be read whole, also beside the edge of the screen. No where its point is out of view: there
 * it would be cut, or seem to name something else.
 */
function look(hung: Hung, camera: PerspectiveCamera, covers: readonly Cover[]): boolean {
  const { position, scale, center } = hung.sprite;
  const distance = -seen.copy(position).applyMatrix4(camera.matrixWorldInverse).z;
  if (distance <= 0) return false;
  const halfView = (Math.tan((camera.fov * Math.PI) / 360) * camera.aspect) / camera.zoom;
  const across = seen.x / distance;
  const beside = hung.modest ? BUILDING_NAME.besideM / distance : 0;
  if (Math.abs(across) > halfView + beside) return false;
  hung.distance = distance;
  hung.width = scale.x / distance;
  hung.height = scale.y / distance;
  hung.bottom = seen.y / distance;
  const perPx = (2 * halfView) / window.innerWidth;
  const bottom = window.innerHeight / 2 - hung.bottom / perPx;
  const box = {
    middle: (across + halfView) / perPx,
    half: hung.width / perPx / 2,
    top: bottom - hung.height / perPx,
    bottom,
  };
  const dropPx = hung.isSign ? dropUnderCards(box, window.innerWidth, covers) : 0;
  box.top += dropPx;
  box.bottom += dropPx;
  hung.bottom -= dropPx * perPx;
  hung.lowered = (dropPx * perPx) / hung.height;
  const middle = readableMiddle(box, window.innerWidth, covers) * perPx - halfView;
  hung.left = middle - hung.width / 2;
  center.set(0.5 + (across - middle) / hung.width, 0);
  return true;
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
