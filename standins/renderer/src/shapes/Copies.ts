import {
  type BufferGeometry,
  Color,
  DynamicDrawUsage,
  InstancedMesh,
  type Material,
  type Matrix4,
} from "three";

/** Copies of one shape that are placed anew for every picture. */
export class Copies {
  readonly mesh: InstancedMesh;

  /** What comes after so many is left out. */
  constructor(shape: BufferGeometry, material: Material, most: number) {
    this.mesh = new InstancedMesh(shape, material, most);
    this.mesh.instanceMatrix.setUsage(DynamicDrawUsage);
    this.mesh.setColorAt(0, WHITE);
    this.mesh.frustumCulled = false;
    this.begin();
  }

  begin(): void {
    this.mesh.count = 0;
  }

  put(place: Matrix4, ink = WHITE): void {
    const { mesh } = this;
    if (mesh.count >= mesh.instanceMatrix.count) return;
    mesh.setColorAt(mesh.count, ink);
    mesh.setMatrixAt(mesh.count++, place);
  }

  end(): void {
    this.mesh.visible = this.mesh.count > 0;
    this.mesh.instanceMatrix.needsUpdate = true;
    this.mesh.instanceColor!.needsUpdate = true;
  }

  /** With shape and material. */
  dispose(): void {
    this.mesh.geometry.dispose();
    (this.mesh.material as Material).dispose();
    this.mesh.dispose();
  }
}

const WHITE = new Color(1, 1, 1);
