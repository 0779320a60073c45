import { type PlateBox, REGION_PLATE_BOXES } from "@brindova/content/world-geography/plates";
import { LEGACY_WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import {
  Color,
  LinearMipmapLinearFilter,
  Mesh,
  MeshBasicMaterial,
  OrthographicCamera,
  PlaneGeometry,
  Scene,
  TextureLoader,
  type WebGLRenderer,
} from "three";

interface MapRequest {
  open: boolean;
  /** The view in legacy units. */
  centerX: number;
  centerY: number;
  spanX: number;
  /** The map's size on the page, in CSS pixels. */
  width: number;
  height: number;
  hoveredRegion: string;
}

const WORLD_PLATE: PlateBox = [0, 0, 1000, 750];
const ATLAS_UNIT = LEGACY_WORLD_DIMENSIONS.width / 1000;
/** From this span on, in atlas units, the plate of the whole world is fine enough. */
const WORLD_SPAN = 560;
/** Of the painted sea, for what lies beyond the world. */
const SEA = 0x467482;

/** The painted world seen from above, behind the page's map. Moving it costs no more than a frame. */
export class WorldMap {
  readonly #scene = new Scene();
  readonly #camera = new OrthographicCamera();
  readonly #sheet = new PlaneGeometry(1, 1);
  readonly #regions = new Map<string, MeshBasicMaterial>();
  readonly #materials: MeshBasicMaterial[] = [];
  #text = "";
  #request: MapRequest | null = null;

  /** Takes the page's wish; answers whether the map is open now. */
  read(text: string): boolean {
    if (text !== this.#text) {
      this.#text = text;
      this.#request = parse(text);
    }
    return this.#request?.open === true;
  }

  draw(renderer: WebGLRenderer, width: number, height: number): void {
    if (!this.#request) return;
    if (this.#materials.length === 0) this.#hangPlates();
    const { centerX, centerY, spanX, hoveredRegion } = this.#request;
    const span = spanX / ATLAS_UNIT;
    for (const [region, material] of this.#regions) {
      material.visible = span < WORLD_SPAN || region === hoveredRegion;
    }
    const halfHeight = (span * height) / width / 2;
    this.#camera.position.set(centerX / ATLAS_UNIT, -centerY / ATLAS_UNIT, 1);
    this.#camera.left = -span / 2;
    this.#camera.right = span / 2;
    this.#camera.top = halfHeight;
    this.#camera.bottom = -halfHeight;
    this.#camera.updateProjectionMatrix();
    renderer.render(this.#scene, this.#camera);
  }

  dispose(): void {
    this.#sheet.dispose();
    for (const material of this.#materials) {
      material.map?.dispose();
      material.dispose();
    }
  }

  #hangPlates(): void {
    this.#scene.background = new Color(SEA);
    this.#hang("world-master-v1", WORLD_PLATE, 0);
    for (const [region, box] of Object.entries(REGION_PLATE_BOXES)) {
      this.#regions.set(region, this.#hang(`${region}-plate-v1`, box, 1));
    }
  }

  /** Three times side by side: the world goes on over its edges. */
  #hang(name: string, [left, top, right, bottom]: PlateBox, order: number): MeshBasicMaterial {
    const material = new MeshBasicMaterial({ transparent: true, depthTest: false, opacity: 0 });
    material.map = new TextureLoader().load(`/game/atlas/${name}.webp?v=3`, (texture) => {
      texture.minFilter = LinearMipmapLinearFilter;
      material.opacity = 1;
    });
    for (const copy of [-1000, 0, 1000]) {
      const mesh = new Mesh(this.#sheet, material);
      mesh.position.set((left + right) / 2 + copy, -(top + bottom) / 2, 0);
      mesh.scale.set(right - left, bottom - top, 1);
      mesh.renderOrder = order;
      this.#scene.add(mesh);
    }
    this.#materials.push(material);
    return material;
  }
}

function parse(text: string): MapRequest | null {
  if (!text) return null;
  try {
    const request = JSON.parse(text) as MapRequest;
    return request.open && request.spanX > 0 && request.width > 0 ? request : null;
  } catch {
    return null;
  }
}
