/*
 * Renders one finished building into a picture and hands it back as text. `drawBuilding` makes a
 * structure up from the template's id, gets its shape and draws it with a renderer of its own,
 * which it gives up afterwards. `cameraBefore` fits a parallel view around the part above ground.
 */
import {
  Box3,
  Mesh,
  OrthographicCamera,
  Scene,
  ShaderMaterial,
  SRGBColorSpace,
  Vector3,
  WebGLRenderer,
} from "three";
import { buildingShape } from "../buildings/templates";
import type { FrameStructure } from "../records";

/** Small pictures of buildings for the lists of the page, drawn by `tools/chart/buildings.ts`. */

const SUN = new Vector3(0.5, 0.8, 0.7).normalize();

/** Foundations are in the earth. */
const GROUND_M = -0.15;

/**
 * Shared by all pictures. Height and normals are used untransformed, which holds as long as the
 * mesh stays at the origin, unturned. A negative fourth colour number adds glow.
 */
const material = new ShaderMaterial({
  uniforms: { sun: { value: SUN } },
  side: 2,
  vertexShader: /* glsl */ `
    attribute vec4 color;
    varying vec4 ink;
    varying vec3 facing;
    varying float up;
    void main() {
      up = position.y;
      ink = color;
      facing = normal;
      gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
    }`,
  fragmentShader: /* glsl */ `
    uniform vec3 sun;
    varying vec4 ink;
    varying vec3 facing;
    varying float up;
    void main() {
      if (up < ${GROUND_M}) discard;
      vec3 light = vec3(0.6, 0.62, 0.66) + vec3(0.56, 0.5, 0.4) * max(0.0, dot(normalize(facing), sun));
      gl_FragColor = vec4(ink.rgb * light + ink.rgb * max(0.0, -ink.a) * 0.3, 1.0);
      #include <colorspace_fragment>
    }`,
});

/** A square PNG as a data URL, seen from above the front's left corner; nothing for what has no shape of its own. */
export function drawBuilding(templateId: string, size: number): string | undefined {
  const structure = { id: "picture", templateId, x: 0, z: 0, rotation: 0, complete: true, stage: 3, tier: 1 };
  const shape = buildingShape(structure as FrameStructure);
  // Returns before a renderer exists, so a template without a shape costs no WebGL context.
  if (!shape) return undefined;
  // The drawing buffer is preserved so that `toDataURL` can still read it after the render.
  const renderer = new WebGLRenderer({ alpha: true, antialias: true, preserveDrawingBuffer: true });
  renderer.outputColorSpace = SRGBColorSpace;
  renderer.setSize(size, size);
  const mesh = new Mesh(shape.geometry(), material);
  const scene = new Scene();
  scene.add(mesh);
  const seen = new Box3().setFromObject(mesh);
  // Cuts the box where the shader discards, or hidden foundations would take up room in the
  // picture.
  seen.min.y = Math.max(seen.min.y, GROUND_M);
  renderer.render(scene, cameraBefore(seen));
  const picture = renderer.domElement.toDataURL("image/png");
  renderer.dispose();
  // Browsers allow few live contexts, so a long list of pictures would run out if each waited for
  // garbage collection. The picture must be read before this.
  renderer.forceContextLoss();
  return picture;
}

/** As near as the whole box can be seen. */
function cameraBefore(box: Box3): OrthographicCamera {
  const middle = box.getCenter(new Vector3());
  const camera = new OrthographicCamera();
  // In a parallel view only the direction changes the picture. The distance, about 67.5, just has
  // to keep the building between near and far.
  camera.position.copy(middle).add(new Vector3(-34, 30, 50));
  camera.lookAt(middle);
  // `worldToLocal` below needs the matrix to know the new position and turn.
  camera.updateMatrixWorld();
  const seen = new Box3();
  for (const x of [box.min.x, box.max.x])
    for (const y of [box.min.y, box.max.y])
      for (const z of [box.min.z, box.max.z]) {
        // The eight corners are enough, for a box reaches furthest at its corners from any side.
        seen.expandByPoint(camera.worldToLocal(new Vector3(x, y, z)));
      }
  const { x, y } = seen.getCenter(new Vector3());
  const size = seen.getSize(new Vector3());
  // The longer side decides, which keeps the view square: 12 wide and 8 high gives 6, with 2 to
  // spare above and below.
  const half = Math.max(size.x, size.y) / 2;
  Object.assign(camera, {
    left: x - half,
    right: x + half,
    bottom: y - half,
    top: y + half,
    near: 0.1,
    far: 200,
  });
  // The new bounds have no effect until the projection is rebuilt.
  camera.updateProjectionMatrix();
  return camera;
}
