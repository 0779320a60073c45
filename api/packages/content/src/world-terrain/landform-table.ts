/*
 * Builds the list of landforms once, when the module loads: six sets of verbs, one for each
 * anchor, turn offsets in metres into world positions, and the finished table is frozen because
 * its readers share it. Rows depend on each other through plain numbers. A route starts and ends
 * on terraces with the same offset and height, and falls join the water above and below them, so
 * moving one row means moving its partners too. Negative offsets point west and north. The verbs
 * must stand above the table, which calls them at once.
 */
import { deepFreeze } from "../table";
import {
  CINDER_ANCHOR,
  DRIFTLINE_ANCHOR,
  GLASSWASH_ANCHOR,
  HIGHWIND_ANCHOR,
  SEDGE_ANCHOR,
  STARLIGHT_ANCHOR,
} from "../world-geography/units";
import { at, type Landform, landformsAround } from "./landform-kinds";

/**
 * The valley route runs from the cove terrace at (90, 140), 4 m high, to the bluff terrace at
 * (-40, 410), 25 m high. Water forms a chain as well: the tarn at 24 m reaches south offset 378,
 * the lip of the falls lies at 368, and the pool's surface of 10 m is where the upper rapids
 * begin. Rapids and tributary both end at (-170, 200) with a surface of 4.5 m, level with the end
 * of the creek.
 */
const driftline = landformsAround("coastal-meadow", DRIFTLINE_ANCHOR);
/**
 * Its route touches three terraces, at 10, 58 and 114 m, and the waypoints there repeat their
 * centres. The pass lake's west edge is at 1290 − 46 = 1244, next to the lip at 1245; from its
 * surface at 110 m the falls drop 46 m to the pool at 64 m.
 */
const highwind = landformsAround("wind-cliffs", HIGHWIND_ANCHOR);
/**
 * The causeway links the terraces at 3.5 and 19.5 m. Its second leg goes 120 m east and 90 m
 * south, which is 150 m of way for a climb of 8 m.
 */
const sedge = landformsAround("reed-marsh", SEDGE_ANCHOR);
/**
 * The ravine route bends between the shore terrace at 6 m and the bench at 54 m; a straight line
 * would climb those 48 m in about 547 m.
 */
const cinder = landformsAround("dark-basalt", CINDER_ANCHOR);
/**
 * The route climbs from the lagoon terrace at 4 m to the overlook at 28 m. The inner lagoon lies
 * apart from it, west of the anchor.
 */
const luminous = landformsAround("luminous-reef", STARLIGHT_ANCHOR);
/**
 * The upper terrace, 36 m high, sits about 28 m from the ridge's 43 m peak and well within its
 * half width, so both landforms reach the same ground there.
 */
const pale = landformsAround("pale-shoals", GLASSWASH_ANCHOR);

/**
 * The hand-made ground near the six anchors, in metres east and south of them. The order counts: of two
 * equals the earlier one shapes a point, and channels that meet cut one after another.
 */
// biome-ignore format: a row a line
export const LANDFORMS: readonly Landform[] = deepFreeze([
  driftline.ridge("driftline-bluff-ridge", 420, [[-380, 320, 24, 170], [-120, 360, 27, 185], [140, 420, 26, 175], [380, 520, 22, 165]]),
  driftline.route("driftline-valley-route", 34, [[90, 140, 4, 22], [240, 260, 11.5, 22], [170, 440, 19, 22], [-40, 410, 25, 22]]),
  driftline.terrace("driftline-cove-terrace", at(90, 140), { targetHeightM: 4, flatRadiusM: 48, blendRadiusM: 88 }),
  driftline.terrace("driftline-bluff-terrace", at(-40, 410), { targetHeightM: 25, flatRadiusM: 42, blendRadiusM: 82 }),
  driftline.terrace("driftline-west-field-terrace", at(-95, 65), { targetHeightM: 5.5, flatRadiusM: 42, blendRadiusM: 76 }),
  driftline.terrace("driftline-sunfield-terrace", at(-340, 120), { targetHeightM: 8, flatRadiusM: 34, blendRadiusM: 84 }),
  driftline.ridge("driftline-north-headland-ridge", 320, [[-480, -140, 22, 108], [-355, -55, 25, 105], [-240, 20, 17, 85]]),
  driftline.terrace("driftline-headland-plateau-terrace", at(-360, -55), { targetHeightM: 24, flatRadiusM: 28, blendRadiusM: 76 }),
  driftline.ridge("driftline-west-plateau-ridge", 420, [[-560, 230, 32, 125], [-500, 320, 33, 130], [-430, 390, 27, 115]]),
  driftline.terrace("driftline-west-plateau-terrace", at(-520, 290), { targetHeightM: 31, flatRadiusM: 36, blendRadiusM: 78 }),
  driftline.route("driftline-headland-trail-route", 28, [[-220, 160, 7, 18], [-340, 120, 8, 18], [-475, 40, 15.5, 18], [-360, -55, 24, 18]]),
  driftline.channel("driftline-creek-valley-channel", 22, [[-340, 340, 5.2, 4.1, 7], [-255, 295, 4.5, 3.4, 7.5], [-175, 210, 4.5, 3.3, 8]]),
  highwind.ridge("highwind-main-ascent", 640, [[550, -550, 52, 320], [1050, -1050, 94, 420], [1550, -1550, 124, 480], [2150, -1950, 118, 450]]),
  highwind.route("highwind-gentle-route", 48, [[180, -180, 10, 28], [250, -215, 10.5, 28], [520, -360, 27, 28], [380, -720, 45, 28], [645, -875, 57.5, 28], [720, -920, 58, 28], [800, -950, 58.5, 28], [1120, -1060, 78, 28], [1060, -1440, 98, 28], [1400, -1505, 113.5, 28], [1480, -1520, 114, 28]]),
  highwind.terrace("highwind-foothill-terrace", at(180, -180), { targetHeightM: 10, flatRadiusM: 52, blendRadiusM: 96 }),
  highwind.terrace("highwind-mid-terrace", at(720, -920), { targetHeightM: 58, flatRadiusM: 48, blendRadiusM: 92 }),
  highwind.terrace("highwind-pass-terrace", at(1480, -1520), { targetHeightM: 114, flatRadiusM: 46, blendRadiusM: 90 }),
  sedge.ridge("sedge-raised-bank-ridge", 360, [[420, 60, 19, 150], [560, 220, 21, 165], [480, 440, 18, 150]]),
  sedge.route("sedge-causeway-route", 32, [[180, 120, 3.5, 22], [240, 150, 4, 22], [360, 240, 12, 22], [470, 240, 19, 22], [530, 230, 19.5, 22]]),
  sedge.terrace("sedge-landing-terrace", at(180, 120), { targetHeightM: 3.5, flatRadiusM: 48, blendRadiusM: 88 }),
  sedge.terrace("sedge-raised-terrace", at(530, 230), { targetHeightM: 19.5, flatRadiusM: 44, blendRadiusM: 84 }),
  cinder.ridge("cinder-caldera-ridge", 480, [[180, -480, 58, 240], [460, -640, 74, 280], [740, -520, 66, 250]]),
  cinder.route("cinder-ravine-route", 38, [[160, -160, 6, 24], [230, -180, 6.5, 24], [480, -240, 24, 24], [320, -460, 40, 24], [440, -560, 53.5, 24], [510, -580, 54, 24]]),
  cinder.terrace("cinder-shore-terrace", at(160, -160), { targetHeightM: 6, flatRadiusM: 48, blendRadiusM: 88 }),
  cinder.terrace("cinder-caldera-bench", at(510, -580), { targetHeightM: 54, flatRadiusM: 44, blendRadiusM: 86 }),
  luminous.ridge("luminous-reef-ridge", 380, [[-120, -460, 28, 180], [140, -560, 33, 200], [380, -460, 26, 175]]),
  luminous.route("luminous-lagoon-route", 34, [[80, -180, 4, 22], [120, -240, 4.5, 22], [240, -380, 16, 22], [160, -490, 27.5, 22], [120, -540, 28, 22]]),
  luminous.terrace("luminous-lagoon-terrace", at(80, -180), { targetHeightM: 4, flatRadiusM: 46, blendRadiusM: 86 }),
  luminous.terrace("luminous-overlook-terrace", at(120, -540), { targetHeightM: 28, flatRadiusM: 44, blendRadiusM: 84 }),
  pale.ridge("pale-chalk-cliffs", 420, [[280, 480, 38, 200], [520, 560, 43, 220], [740, 440, 35, 195]]),
  pale.route("pale-dune-route", 36, [[220, 220, 5, 24], [280, 250, 5.5, 24], [520, 320, 20, 24], [480, 480, 35.5, 24], [500, 540, 36, 24]]),
  pale.terrace("pale-raised-beach-terrace", at(220, 220), { targetHeightM: 5, flatRadiusM: 48, blendRadiusM: 88 }),
  pale.terrace("pale-chalk-terrace", at(500, 540), { targetHeightM: 36, flatRadiusM: 44, blendRadiusM: 84 }),
  driftline.basin("driftline-bluff-tarn-basin", at(-210, 420), { surfaceM: 24, maxDepthM: 5.5, radiusM: 42, bankBlendM: 26 }),
  highwind.basin("highwind-crater-lake-basin", at(880, -840), { surfaceM: 56.5, maxDepthM: 9, radiusM: 56, bankBlendM: 32 }),
  highwind.basin("highwind-pass-lake-basin", at(1290, -1580), { surfaceM: 110, maxDepthM: 6.5, radiusM: 46, bankBlendM: 28 }),
  sedge.basin("sedge-lotus-pond-basin", at(310, 320), { surfaceM: 4.5, maxDepthM: 3.4, radiusM: 40, bankBlendM: 24 }),
  luminous.basin("luminous-inner-lagoon-basin", at(-80, -240), { surfaceM: 1.5, maxDepthM: 4, radiusM: 44, bankBlendM: 24 }),
  driftline.falls("driftline-bluff-falls-cliff", { lip: at(-210, 368), lipBedM: 23.1, lipRadiusM: 12, pool: at(-210, 326), poolSurfaceM: 10, poolDepthM: 4.8, poolRadiusM: 18, bankBlendM: 26 }),
  highwind.falls("highwind-gorge-falls-cliff", { lip: at(1245, -1580), lipBedM: 109, lipRadiusM: 14, pool: at(1180, -1580), poolSurfaceM: 64, poolDepthM: 5.5, poolRadiusM: 20, bankBlendM: 30 }),
  driftline.channel("driftline-upper-rapids-channel", 16, [[-210, 320, 10, 8.6, 7.5], [-195, 260, 7.2, 5.9, 7], [-170, 200, 4.5, 3.3, 8.5]]),
  driftline.channel("driftline-meadow-tributary-channel", 14, [[-320, 260, 11, 9.8, 6.5], [-245, 225, 7.6, 6.4, 7], [-170, 200, 4.5, 3.3, 7.5]]),
]);
