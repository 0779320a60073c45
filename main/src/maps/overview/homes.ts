import { BUILDING_TEMPLATES } from "@brindova/content/game/templates";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { turnedFootprint } from "@brindova/rules/game/structures";
import { structureAnchor } from "../../scene/structureAnchor";
import { disc } from "../cartography/shapes";
import { PAINT_SCALE } from "./brush";
import { paintStructureProp } from "./buildings";
import {
  type Chart,
  type ChartDeck,
  type ChartHome,
  type ChartPlan,
  type ChartPlayer,
  isOnCanvas,
} from "./chart";
import { FIXTURE_FOOT, HOME_DECOR_LAYOUT, paintFixtureSprite, paintMeadowInteriorGround } from "./island";
import { paintDeck } from "./moorings";
import { playerAvatarSource } from "./portraits";

/** The home islands on the chart, with what joins them, what stands on them and who walks there. */

const ISLAND = 320;
/** In pixels: smaller islands show nothing of this. */
const LEAST_ISLAND = 12;

/** Homes that stand on real land bring no ground of their own. */
function hasOwnIsland({ id }: Pick<ChartHome, "id">): boolean {
  return id !== "castaway-home" && !id.startsWith("coast-");
}

export function drawHomeGrounds(chart: Chart, homes: readonly ChartHome[]): void {
  const { pen, scale, width, height } = chart;
  for (const home of homes.filter(hasOwnIsland)) {
    const [x, y] = [chart.x(home.x), chart.y(home.y)];
    if (x + 370 * scale < 0 || y + 400 * scale < 0 || x - 60 * scale > width || y - 60 * scale > height)
      continue;
    if (ISLAND * scale < 5) disc(pen, x, y, 2.5, { fill: "#e5d5a1" });
    else {
      const ground = paintMeadowInteriorGround();
      pen.drawImage(ground, x - 48 * scale, y - 48 * scale, 416 * scale, 448 * scale);
    }
  }
}

interface Sprite {
  depth: number;
  draw(): void;
}

/** What stands further south covers what stands behind it. */
export function drawSprites(
  chart: Chart,
  homes: readonly ChartHome[],
  players: readonly ChartPlayer[],
  invalidate: () => void,
): void {
  const { pen, scale, width, height } = chart;
  if (ISLAND * scale < LEAST_ISLAND) return;
  const sprites: Sprite[] = [];
  for (const home of homes) {
    const [x, y] = [chart.x(home.x), chart.y(home.y)];
    const isPast = x > width + 400 * scale || y > height + 400 * scale;
    if (isPast || x < -700 * scale || y < -700 * scale) continue;
    if (hasOwnIsland(home)) sprites.push(...decorOf(chart, home));
    sprites.push(...buildingsOf(chart, home));
  }
  for (const player of players) {
    const [x, y] = [chart.x(player.x), chart.y(player.y)];
    if (!isOnCanvas(chart, x, y, 64)) continue;
    const draw = () => {
      const { source, sx, sy, sw, sh } = playerAvatarSource(player.characterId, invalidate);
      pen.drawImage(source, sx, sy, sw, sh, x - 22 * scale, y - 37 * scale, 44 * scale, 44 * scale);
    };
    sprites.push({ depth: player.y, draw });
  }
  sprites.sort((a, b) => a.depth - b.depth);
  for (const { draw } of sprites) draw();
}

function decorOf({ pen, scale, x, y }: Chart, home: ChartHome): Sprite[] {
  return HOME_DECOR_LAYOUT.map((item) => ({
    depth: home.y + item.y,
    draw() {
      const name = item.key === "heart" ? (home.assembly?.family ?? "Unfitted") : item.key;
      const left = x(home.x + item.x - item.width / 2);
      const top = y(home.y + item.y - item.height * FIXTURE_FOOT);
      pen.drawImage(paintFixtureSprite(name), left, top, item.width * scale, item.height * scale);
    },
  }));
}

function buildingsOf(chart: Chart, home: Pick<ChartHome, "x" | "y" | "structures">): Sprite[] {
  return home.structures.flatMap((structure) => {
    if (!Object.hasOwn(BUILDING_TEMPLATES, structure.templateId)) return [];
    const { depth } = structureAnchor(structure);
    return [{ depth: home.y + depth, draw: () => drawBuilding(chart, home, structure) }];
  });
}

function drawBuilding(
  { pen, scale, x, y }: Chart,
  home: Readonly<Point>,
  structure: ChartHome["structures"][number],
): void {
  const anchor = structureAnchor(structure);
  const picture = paintStructureProp(structure.templateId, structure.rotation);
  const width = (picture.width / PAINT_SCALE) * scale;
  const height = (picture.height / PAINT_SCALE) * scale;
  pen.drawImage(picture, x(home.x + anchor.x) - width / 2, y(home.y + anchor.y) - height / 2, width, height);
}

/** Bridges between islands, and the way ashore while they are moored. */
export function drawDecks(chart: Chart, decks: readonly ChartDeck[]): void {
  if (ISLAND * chart.scale < LEAST_ISLAND) return;
  for (const deck of decks.map(chart.near)) {
    const { picture, x, y, width, height } = paintDeck(deck);
    const { pen, scale } = chart;
    pen.drawImage(picture, chart.x(deck.x + x), chart.y(deck.y + y), width * scale, height * scale);
  }
}

/** Green where it may stand, red where it may not. */
export function drawPlan(chart: Chart, { island, structure, isAllowed }: ChartPlan): void {
  const { pen, scale } = chart;
  const home = chart.near(island);
  const { width, height } = turnedFootprint(structure);
  const ground = [
    chart.x(home.x + structure.x * TILE_SIZE),
    chart.y(home.y + structure.y * TILE_SIZE),
    width * TILE_SIZE * scale,
    height * TILE_SIZE * scale,
  ] as const;
  pen.save();
  pen.fillStyle = isAllowed ? "rgba(143, 240, 164, 0.45)" : "rgba(240, 96, 74, 0.5)";
  pen.strokeStyle = isAllowed ? "#e9ffe9" : "#ffd9cf";
  pen.lineWidth = 2;
  pen.fillRect(...ground);
  pen.strokeRect(...ground);
  pen.globalAlpha = 0.8;
  drawBuilding(chart, home, structure);
  pen.restore();
}
