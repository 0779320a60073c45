/*
 * Draws what upgrades add to a building whose basic shape is already there. `TIERS` maps a
 * template id to a function that takes the sculpture and its tier and adds parts to it in place;
 * it keeps no state, so all steps up to the given tier are drawn each time. `raised` makes such a
 * function from two steps, `guildworks` from a roof position and a front corner. Positions are
 * metres in the building's own frame and fit the shape beneath, so a wall or roof that moves needs
 * new numbers here.
 */
import { PLANTS } from "../scenery/plants";
import { Sculpture, type Triple } from "../shapes/Sculpture";
import { around, barrel, casement, crate, darker, flag, INK, lamp, saddle, trough } from "./parts";

const { PI, sin, cos } = Math;

/** Adds what a building has got since it was placed. A third tier keeps what the second brought. */
type Raise = (building: Sculpture, tier: number) => void;

const BRASS = 0xd9a94e;
const SEA_GLASS = 0x9fe6dd;

/** Both the second and the third tier, each in its own words. */
const raised =
  (second: (building: Sculpture) => void, third: (building: Sculpture) => void): Raise =>
  (building, tier) => {
    // Thresholds and not equality: tier 3 runs both steps in order, tier 1 none, and a tier above
    // 3 looks like 3.
    if (tier >= 2) second(building);
    if (tier >= 3) third(building);
  };

/**
 * The great workplaces grow by five tiers. `ridge` is the top of their roof: there stands the lantern tower that
 * one sees from afar.
 */
const guildworks =
  (ridge: Triple, [halfX, halfZ]: readonly [number, number]): Raise =>
  (hall, tier) => {
    if (tier >= 2) {
      for (const x of [-1, 1]) {
        // The pillar ends at 1.3 and the lamp's iron plate starts at 1.29, so the lamp sits on it
        // without a gap.
        hall.box([0.5, 1.5, 0.5], [x * halfX, -0.2, halfZ], INK.stone, { grain: 0.18 });
        hall.with(lamp([x * halfX, 1.32, halfZ], 1.5));
      }
      hall.with(flag([halfX, 1.6, halfZ], 2.6, INK.gold));
    }
    if (tier >= 3) {
      const [x, y, z] = ridge;
      // The tower starts 0.7 below the ridge, so that the sloping roof leaves no gap under it, and
      // ends at y + 0.8.
      hall.box([1.7, 1.5, 1.7], [x, y - 0.7, z], INK.lime);
      for (const side of [0, 1, 2, 3]) {
        const turn = (side * PI) / 2;
        // 0.85 is half the tower's width, which puts the window on its face; the same `turn` makes
        // it look outwards.
        const pane: Triple = [x + sin(turn) * 0.85, y, z + cos(turn) * 0.85];
        hall.with(casement(INK.darkTimber, 0.8, 0.55, false), pane, turn);
      }
      // The one part that a higher tier does not keep: from tier 4 on, the gallery and the glass
      // lantern take its place at the same height.
      if (tier < 4) hall.hip([2.3, 1.1, 2.3], [x, y + 0.8, z], INK.teal, { grain: 0.1 }, 0.08);
    }
    if (tier >= 4) {
      const [x, y, z] = ridge;
      // The slab reaches from y + 0.8 to y + 0.96, where the glass begins. The dome starts at y +
      // 1.6, below the glass top at y + 1.96, and so closes over it.
      hall.box([2.1, 0.16, 2.1], [x, y + 0.8, z], INK.darkTimber);
      hall.rod(0.75, 1, [x, y + 0.96, z], SEA_GLASS, { glow: 0.8, grain: 0.2 }, 8);
      hall.ball([2, 1.5, 2], [x, y + 1.6, z], INK.copper, { grain: 0.1 }, 2);
      for (const side of [-1, 1]) hall.with(barrel([side * (halfX - 0.9), 0.1, halfZ + 0.1]));
    }
    if (tier >= 5) {
      // The spire rises from y + 3.05 to y + 4.35; on a ridge at 5.3 its tip is at 9.65.
      const [x, y, z] = ridge;
      hall
        .ring(1.05, 0.09, [x, y + 2.25, z], INK.gold, { turn: [PI / 2, 0, 0], glow: 0.4 }, 20)
        .cone(0.22, 1.3, [x, y + 3.05, z], INK.gold, { glow: 0.4 }, 6)
        .ball([0.5, 0.5, 0.5], [x, y + 3, z], 0xfff2c4, { glow: 1 });
      // The banners hang 0.3 in front of the pillars' line, and their gold lozenge lies a little
      // further out, so that it shows on the cloth.
      for (const side of [-1, 1])
        hall
          .box([0.95, 2.3, 0.06], [side * (halfX - 0.1), 1.75, halfZ + 0.3], INK.coral, { sway: 0.05 })
          .box([0.4, 0.4, 0.08], [side * (halfX - 0.1), 2.8, halfZ + 0.32], INK.gold, {
            turn: [0, 0, PI / 4],
          });
    }
  };

/**
 * Adds a crossbar and the cloth below it, but no pole: that must already stand in `building`.
 * `height` is where the bar lies, and the cloth reaches 1.4 down from there. Cloth and hem share
 * one sway, so that they move together.
 */
function bannerPole(building: Sculpture, height: number, width: number, colour: number): void {
  building
    .box([width + 0.3, 0.09, 0.09], [0.05, height, 0], INK.darkTimber)
    .box([width, 1.4, 0.05], [0.05, height - 1.4, 0.02], colour, { sway: 0.1 })
    .box([width, 0.12, 0.06], [0.05, height - 1.3, 0.03], INK.gold, { sway: 0.1 })
    .box([0.34, 0.34, 0.07], [0.05, height - 0.85, 0.03], INK.gold, { sway: 0.08, turn: [0, 0, PI / 4] });
}

/** A trophy on steps of marble, with four lights around it. */
function monument(building: Sculpture): void {
  // The second tier of three trophies, so a change here shows on all of them. The lights stand on
  // the diagonals at radius 0.78, within the disc's 0.95.
  building.rod(0.95, 0.16, [0, -0.06, 0], 0xf2ecdf, { grain: 0.08 }, 12);
  around(
    building,
    new Sculpture().cone(0.09, 0.3, [0, 0.1, 0], 0xffe7a0, { glow: 1 }, 5),
    4,
    0.78,
    0,
    PI / 4,
  );
}

export const TIERS: Readonly<Record<string, Raise>> = {
  WORKSHOP: guildworks([0, 5.3, 0], [3.4, 3.2]),
  SAWMILL: guildworks([0, 5.1, 0], [3.4, 3.3]),
  BLACKSMITH: guildworks([0, 5.2, 1.2], [3.3, 3.4]),
  FOUNDRY: guildworks([2.2, 3.6, -0.6], [3.4, 3.3]),
  BOATHOUSE: guildworks([0, 5.5, -0.6], [3.3, 3.3]),
  STUDIO_HALL: guildworks([0, 4.7, 0], [3.4, 3.3]),
  GUILD_CHAPTERHOUSE: raised(
    (hall) => {
      // One pillar, placed four times. It runs from 0.3 to 2.9 and its capital to 3.1, where the
      // beam begins; its foot is sunk into the slab, which ends at 0.35.
      const pillar = new Sculpture()
        .rod(0.2, 2.6, [0, 0.3, 0], INK.lime, {}, 8, 0.85)
        .box([0.55, 0.2, 0.55], [0, 2.9, 0], INK.gold);
      for (const x of [-3.2, -1.5, 1.5, 3.2]) hall.with(pillar, [x, 0, 3.75]);
      hall
        .box([7.6, 0.35, 1.7], [0, 0, 3.4], INK.stone, { grain: 0.12 })
        .box([7.6, 0.2, 1.5], [0, 3.1, 3.35], INK.gold);
    },
    (hall) => {
      // The tower ends at 6.9, where its roof begins. The window's z of -1.25 is the tower's
      // middle, -2.3, plus half its depth.
      hall
        .box([2.1, 6.6, 2.1], [3.5, 0.3, -2.3], INK.stone, { grain: 0.08 })
        .hip([2.9, 2.9, 2.9], [3.5, 6.9, -2.3], INK.gold, {}, 0.04)
        .with(casement(INK.gold, 0.8, 1.4, false), [3.5, 4.9, -1.25])
        .ball([0.6, 0.6, 0.6], [3.5, 9.6, -2.3], 0xfff2c4, { glow: 1 });
      for (const x of [-1.2, 1.2]) hall.with(flag([x, 6.7, 0], 1.8, INK.gold));
    },
  ),
  CHART_HOUSE: (tower, tier) => {
    // There is only one step here: tier 3 and above look like tier 2.
    if (tier < 2) return;
    tower
      .ring(0.95, 0.1, [0, 6.1, 1.75], INK.gold, {}, 20)
      .ball([1.7, 1.7, 0.26], [0, 5.25, 1.75], SEA_GLASS, { glow: 0.7 }, 2)
      .box([0.14, 0.7, 0.14], [0, 4.75, 1.75], INK.gold);
  },
  COMMUNITY_HALL: (hall, tier) => {
    if (tier < 2) return;
    // Built once, facing +z, and then set at the four corners; the trough at local z 0.35 ends up
    // on the outer side of each.
    const corner = new Sculpture()
      .rod(0.85, 0.5, [0, -0.2, 0], INK.stone, { grain: 0.14 }, 8)
      .rod(0.09, 2.6, [0, 0.2, 0], INK.darkTimber)
      .with(lamp([0, 2.6, 0], 1.7))
      .with(trough([0, 0.3, 0.35], 1));
    around(hall, corner, 4, 4.55, 0, PI / 4);
    // Coloured paper between the corners.
    for (const side of [0, 1, 2, 3]) {
      const row = new Sculpture();
      for (let paper = 0; paper < 7; paper++) {
        const x = -2.7 + paper * 0.9;
        // A hanging line as a parabola: 2.4 in the middle (x = 0), about 2.76 at the last paper (x
        // = 2.7). It would reach 2.9 at x = 3.2, close to the corner posts.
        const up = 2.9 - 0.5 * (1 - (x / 3.2) ** 2);
        // Half a turn around x makes the cones hang point down.
        row.cone(0.14, 0.3, [x, up, 0], paper % 2 ? INK.coral : INK.gold, { turn: [PI, 0, 0], sway: 0.1 }, 4);
      }
      // The row is built along x; position and turn use the same angle, so that it runs along its
      // side of the hall.
      hall.with(row, [sin((side * PI) / 2) * 3.25, 0, cos((side * PI) / 2) * 3.25], (side * PI) / 2);
    }
  },
  FARM_PLOT: raised(
    (plot) => {
      for (const side of [-1, 1])
        plot
          .box([0.34, 0.42, 3.9], [side * 1.86, -0.05, 0], INK.stone, { grain: 0.16 })
          .box([0.18, 0.02, 3.7], [side * 1.86, 0.37, 0], 0x63b9c6, { glow: 0.15 });
    },
    (plot) => cloche(plot),
  ),
  FARM_SILO: raised(
    (silo) => {
      silo.rod(1.5, 1.5, [0, 0.1, 0], INK.stone, { grain: 0.2 }, 12);
      silo.rod(1.46, 0.3, [0, 2.9, 0], INK.darkStone, { grain: 0.2 }, 12);
    },
    (silo) => {
      // The arm stands on the origin, which becomes the hub, and the cloth hangs on one side of it
      // only, as on a windmill.
      const sail = new Sculpture()
        .box([0.09, 2.2, 0.07], [0, 0, 0], INK.darkTimber)
        .box([0.55, 1.7, 0.04], [0.3, 0.4, 0], INK.sail);
      for (let arm = 0; arm < 4; arm++) {
        // Each arm gets a holder of its own to roll, so that `sail` itself stays upright for the
        // next one.
        const turned = new Sculpture().with(sail);
        silo.with(turned.rolled((arm * PI) / 2 + 0.3), [0, 4.9, 1.75]);
      }
      silo.rod(0.22, 0.6, [0, 4.9, 1.3], INK.iron, { turn: [PI / 2, 0, 0] }, 8);
    },
  ),
  FARM_BARN: raised(
    (barn) => {
      barn
        .rod(0.8, 0.26, [-2.2, 0.85, 2.7], INK.stone, { turn: [PI / 2, 0, 0], grain: 0.16 }, 14)
        .rod(0.15, 0.4, [-2.2, 0.85, 2.7], INK.darkTimber, { turn: [PI / 2, 0, 0] }, 8)
        .with(crate([2, 0, 3.1], 0.6, INK.gold));
    },
    (barn) => {
      // The box ends at 5.9 and the roof starts there; the rod begins at 6.6, inside the roof,
      // whose tip is at 6.8.
      barn.box([1.2, 1.1, 1.2], [0, 4.8, 0], INK.lime).hip([1.7, 0.9, 1.7], [0, 5.9, 0], INK.slate, {}, 0.05);
      barn
        .with(casement(INK.darkTimber, 0.5, 0.5, false), [0, 5.1, 0.6])
        .rod(0.04, 0.9, [0, 6.6, 0], INK.iron)
        .box([0.8, 0.3, 0.04], [0, 7.2, 0], BRASS);
    },
  ),
  MARKET_STORE: raised(
    (stall) => {
      stall.box([0.1, 0.1, 0.9], [1.7, 2.4, 1.6], INK.darkTimber);
      stall.box([0.08, 0.6, 0.7], [1.7, 1.75, 1.7], INK.gold).with(crate([1.4, 0.2, 1.75], 0.5, 0xe5683f));
      stall.with(crate([-1.4, 0.2, 1.75], 0.5, 0x8fb548));
    },
    (stall) => {
      const roof = new Sculpture();
      // The overhang is given as 0.2 because the default of 0.5 would carry the eaves to 1.8 from
      // the middle instead of 1.5.
      saddle(roof, [3.5, 1.2, 2.6], 3.1, INK.teal, INK.gold, 0.2);
      stall
        .with(roof)
        .with(flag([0, 4.2, 0], 1.7, INK.gold))
        .with(lamp([-1.6, 2.1, 1.8], 1.3));
    },
  ),
  WAYGATE_PORTAL: raised(
    (gate) => {
      for (const side of [-1, 1])
        gate
          .cone(0.28, 1.5, [side * 1.85, 0.3, 0.9], 0xd6ecf4, { glow: 0.7, grain: 0.3 }, 5)
          .cone(0.18, 0.8, [side * 1.55, 0.3, 1.2], 0xb6d8ee, { glow: 0.7, grain: 0.3 }, 5);
    },
    (gate) => {
      gate.ring(2.15, 0.06, [0, 1.95, 0], INK.gold, { glow: 0.7 }, 36);
      for (let star = 0; star < 7; star++) {
        // Dividing by 6 puts the first and the last of the seven stars on the ends of the arc,
        // from -0.2 to PI + 0.2. Star 3 gets PI / 2, the top, at y 3.98.
        const angle = -0.2 + (star / 6) * (PI + 0.4);
        const at: Triple = [cos(angle) * 2.15, 1.83 + sin(angle) * 2.15, 0];
        gate.ball([0.24, 0.24, 0.24], at, 0xfff7d6, { glow: 1 }, 0);
      }
    },
  ),
  FENCE_WOOD: raised(
    (fence) => {
      // Seven pickets, 0.29 apart, fill -0.87 to 0.87. They stand at z 0.08 and the logs of the
      // third tier at -0.08, so both rows stay visible.
      for (let picket = 0; picket < 7; picket++)
        fence
          .box([0.17, 0.95, 0.06], [-0.87 + picket * 0.29, 0.02, 0.08], INK.paleTimber, { grain: 0.14 })
          .cone(0.12, 0.14, [-0.87 + picket * 0.29, 0.97, 0.08], INK.paleTimber, {}, 4);
    },
    (fence) => {
      for (let log = 0; log < 6; log++)
        fence
          .rod(0.17, 1.55, [-0.85 + log * 0.34, -0.2, -0.08], INK.darkTimber, { grain: 0.2 }, 6)
          .cone(0.17, 0.32, [-0.85 + log * 0.34, 1.35, -0.08], INK.paleTimber, {}, 6);
    },
  ),
  FENCE_STONE: raised(
    (wall) => void wall.box([2, 0.16, 0.7], [0, 0.86, 0], 0xcfc6b4, { grain: 0.12 }),
    (wall) => {
      // It starts at 1.0, just inside the coping of the second tier, which ends at 1.02; the
      // blocks on top likewise start 0.02 below its upper edge.
      wall.box([2, 0.55, 0.56], [0, 1.0, 0], 0xb6b1ab, { grain: 0.16 });
      for (const x of [-0.7, 0, 0.7]) wall.box([0.42, 0.36, 0.6], [x, 1.53, 0], 0xcdc8c0, { grain: 0.1 });
    },
  ),
  LANTERN: raised(
    (post) => {
      post
        .rod(0.16, 0.9, [0, 0.1, 0], BRASS, {}, 8)
        .box([0.62, 0.09, 0.09], [-0.24, 2.3, 0], BRASS)
        .with(lamp([-0.46, 1.82, 0], 1.35));
    },
    (post) => {
      // The glass ends at 2.95, where the brass cap begins; move one and the other must follow.
      post
        .rod(0.3, 0.55, [0, 2.4, 0], SEA_GLASS, { glow: 1, grain: 0.2 }, 8)
        .cone(0.42, 0.4, [0, 2.95, 0], BRASS, {}, 8)
        .ring(0.42, 0.04, [0, 2.42, 0], BRASS, { turn: [PI / 2, 0, 0] }, 14);
    },
  ),
  MAILBOX: raised(
    (box) => {
      box
        .box([0.56, 0.09, 0.8], [0, 1.16, 0], BRASS)
        .ring(0.13, 0.03, [0, 1.52, 0.39], BRASS, {}, 12)
        .ball([0.13, 0.13, 0.13], [0, 1.72, 0], BRASS, {}, 0);
    },
    (box) => {
      box
        .box([0.8, 1.2, 0.8], [0, -0.2, 0], INK.stone, { grain: 0.14 })
        .box([0.95, 0.12, 0.95], [0, 0.95, 0], 0xd8cdb9)
        .with(lamp([0, 1.85, 0], 1.5));
    },
  ),
  BENCH: raised(
    (seat) => {
      for (const x of [-1.45, 1.45])
        seat
          .box([0.12, 0.1, 0.62], [x, 0.72, 0], INK.darkTimber)
          .ring(0.18, 0.05, [x, 0.58, 0.28], INK.darkTimber, { turn: [0, PI / 2, 0] }, 12);
      seat.box([1.1, 0.32, 0.08], [0, 1.06, -0.46], INK.gold, { turn: [-0.15, 0, 0] });
    },
    (seat) => {
      // The posts end at 2.3, exactly where the roof starts, and the roof stands 0.25 over them on
      // both sides.
      for (const x of [-1.75, 1.75])
        for (const z of [-0.75, 0.75]) seat.box([0.13, 2.4, 0.13], [x, -0.1, z], INK.lime);
      seat
        .hip([4, 0.95, 2], [0, 2.3, 0], INK.teal, { grain: 0.1 }, 0.3)
        .with(lamp([0, 1.9, 0], 1.2))
        .with(trough([0, -0.05, -0.85], 2.6));
    },
  ),
  PENNANT: raised(
    (pole) => bannerPole(pole, 2.35, 0.8, INK.teal),
    (pole) => {
      // The second tier's banner stays; this one hangs higher and is wider.
      bannerPole(pole, 3.1, 1.15, INK.coral);
      pole
        .rod(0.42, 0.4, [0, -0.15, 0], INK.stone, { grain: 0.14 }, 8)
        .cone(0.16, 0.4, [0, 3.2, 0], INK.gold, { glow: 0.4 }, 4);
    },
  ),
  FLOWERBOX: raised(
    (box) => {
      for (const x of [-0.72, 0.72]) box.box([0.09, 1.05, 0.09], [x, 0, -0.62], INK.darkTimber);
      box.with(trough([0, 0.8, -0.62], 1.5));
    },
    (box) => {
      // A hive of four rings that narrow from 0.34 to 0.13. Each is 0.16 high but only 0.15 above
      // the last, so no slit shows between them.
      for (let ring = 0; ring < 4; ring++)
        box.rod(0.34 - ring * 0.07, 0.16, [0.5, 0.55 + ring * 0.15, 0.4], INK.thatch, { grain: 0.14 }, 9);
      box.box([0.5, 0.5, 0.5], [0.5, 0.06, 0.4], INK.timber);
      // Steps of 1.7 radians scatter the bees without chance, so the same building always gives
      // the same mesh.
      for (let bee = 0; bee < 4; bee++)
        box.ball(
          [0.07, 0.06, 0.1],
          [0.5 + sin(bee * 1.7) * 0.55, 0.95 + (bee % 2) * 0.3, 0.4 + cos(bee * 1.7) * 0.5],
          0xffc83d,
          { sway: 1 },
          0,
        );
    },
  ),
  SCARECROW: raised(
    (figure) => {
      for (const x of [-0.62, -0.45, 0.45, 0.62])
        figure.rod(0.035, 0.34, [x, 0.82, 0.08], BRASS, { sway: 0.5 }, 5);
    },
    (figure) => {
      // Six vanes, 60 degrees apart. An even number lets the two colours alternate all the way
      // round, the last beside the first.
      for (let vane = 0; vane < 6; vane++) {
        const angle = (vane / 6) * PI * 2;
        figure.box([0.2, 0.42, 0.03], [sin(angle) * -0.08, 2.35, 0], vane % 2 ? BRASS : INK.coral, {
          turn: [0.35, 0, angle],
        });
      }
      figure.ball([0.16, 0.16, 0.16], [0, 2.28, 0.05], INK.gold, {}, 0);
    },
  ),
  POND: raised(
    (pool) => {
      // Fourteen stones of 0.8 cover a ring of radius 1.75, about 11 metres round: each has some
      // 0.785 of it, so they just overlap. An odd number would put two of one colour side by side.
      for (let stone = 0; stone < 14; stone++) {
        const angle = (stone / 14) * PI * 2;
        pool.box(
          [0.8, 0.55, 0.36],
          [sin(angle) * 1.75, 0, cos(angle) * 1.75],
          stone % 2 ? INK.stone : 0xc9c0b0,
          {
            turn: [0, angle, 0],
            grain: 0.12,
          },
        );
      }
      // The stones' inner faces are 1.57 from the middle, so the water at 1.62 runs under them and
      // leaves no gap.
      pool.rod(1.62, 0.08, [0, 0.38, 0], 0x5fb6c4, { grain: 0.08 }, 16);
    },
    (pool) => {
      for (const x of [-1.2, 1.2]) pool.box([0.4, 2.3, 0.5], [x, 0, -1.6], INK.stone, { grain: 0.14 });
      // The channel's front and the back of the falling water meet at z -1.25; the fall reaches
      // from 0.42, inside the pool, up into the channel's front.
      pool
        .box([3, 0.4, 0.7], [0, 2.2, -1.6], 0xc9c0b0, { grain: 0.1 })
        .box([2.8, 0.06, 0.4], [0, 2.58, -1.6], 0x6fcad2, { glow: 0.2 })
        .box([0.4, 1.95, 0.1], [0, 0.42, -1.2], 0xbfeef0, { glow: 0.3 })
        .ball([0.9, 0.24, 0.6], [0, 0.4, -1.1], 0xf4fcfc, {}, 0);
    },
  ),
  TELESCOPE: raised(
    (stand) => {
      stand
        .rod(0.85, 0.3, [0, -0.2, 0], INK.stone, { grain: 0.12 }, 10)
        .ring(0.8, 0.04, [0, 0.13, 0], BRASS, { turn: [PI / 2, 0, 0] }, 20)
        .rod(0.2, 0.2, [0, 1.92, 0.82], BRASS, { turn: [0.95, 0, 0] }, 10);
    },
    (stand) => {
      // Three hoops around one centre, each turned 0.9 further, form an open globe.
      for (const turn of [0, 0.9, 1.8])
        stand.ring(0.9, 0.035, [0, 1.45, 0], INK.gold, { turn: [0.3, turn, 0] }, 24);
      stand.ball([0.2, 0.2, 0.2], [0, 2.35, 0], 0xfff7d6, { glow: 1 });
    },
  ),
  OBSERVATORY_LENS: raised(monument, (lens) => {
    lens.ring(1.0, 0.05, [0, 1.45, 0], INK.gold, { turn: [PI / 2, 0, 0], glow: 0.6 }, 24);
    for (let ray = 0; ray < 8; ray++) {
      const angle = (ray / 8) * PI * 2;
      // The cones point up by themselves; rolling them by -angle turns each tip along (sin, cos),
      // away from the centre.
      lens.cone(0.06, 0.36, [sin(angle) * 0.72, 1.45 + cos(angle) * 0.72, 0], 0xfff2c4, {
        glow: 1,
        turn: [0, 0, -angle],
      });
    }
  }),
  LANTERN_NEST: raised(monument, (nest) => {
    for (let twig = 0; twig < 5; twig++) {
      const angle = (twig / 5) * PI * 2;
      // The lights alternate between 1.05 and 1.55 in height, so that neighbours do not crowd each
      // other.
      const at: Triple = [sin(angle) * 0.75, 1.05 + (twig % 2) * 0.5, cos(angle) * 0.75];
      // The twig starts on the axis at its light's height and is tipped towards it by about 80
      // degrees, hence the cosine around x and the negative sine around z.
      nest
        .rod(0.04, 0.8, [0, at[1], 0], INK.timber, { turn: [cos(angle) * 1.4, 0, -sin(angle) * 1.4] }, 4)
        .ball([0.26, 0.3, 0.26], at, SEA_GLASS, { glow: 1 }, 1);
    }
  }),
  SKYFLOWER: raised(monument, (flower) => {
    for (let bloom = 0; bloom < 7; bloom++) {
      // 2.4 radians is close to the golden angle, about 137.5 degrees, so the blooms climb in a
      // spiral and none stands straight above another. Heights run from 0.4 to 1.42.
      const angle = bloom * 2.4;
      const at: Triple = [sin(angle) * 0.62, 0.4 + bloom * 0.17, cos(angle) * 0.62];
      flower
        .rod(
          0.025,
          0.66,
          [0, at[1] - 0.15, 0],
          0x5c9a78,
          { turn: [cos(angle) * 1.2, 0, -sin(angle) * 1.2] },
          4,
        )
        .ball([0.34, 0.16, 0.34], at, bloom % 2 ? 0xbfd8ff : 0xf2d6ff, { glow: 0.7 }, 0);
    }
  }),
};

/** Hoops with panes between them: one still sees what grows inside. */
export function cloche(plot: Sculpture): void {
  const ribs = 5;
  for (let rib = 0; rib < ribs; rib++) {
    const z = -1.75 + rib * 0.875;
    for (let part = 0; part < 6; part++) {
      // Six straight pieces make up the arch, each turned to the angle of its middle: 15, 45, 75
      // degrees and so on.
      const angle = ((part + 0.5) / 6) * PI;
      // A box turns around its underside, so the 0.46 terms move it back by half its length to
      // centre it on the arch of half width 1.74 and height 1.6. The first piece is centred at
      // (1.68, 0.41) and therefore starts at about (1.80, -0.03), just in the ground.
      plot.box(
        [0.06, 0.92, 0.07],
        [cos(angle) * 1.74 + sin(angle) * 0.46, sin(angle) * 1.6 - cos(angle) * 0.46, z],
        SEA_GLASS,
        {
          turn: [0, 0, angle],
          glow: 0.3,
        },
      );
    }
  }
  // Three bars on the same arch, one at the top and one on each side, tie the hoops together. At
  // 3.6 they reach just past the outer hoops at ±1.75.
  for (const angle of [0.55, PI / 2, PI - 0.55])
    plot.box([0.07, 0.06, 3.6], [cos(angle) * 1.74, sin(angle) * 1.6, 0], darker(SEA_GLASS, 0.85), {
      glow: 0.2,
    });
}

/** What a greenhouse has learned: more light, then flowers that hang from its roof. */
export function gradedGreenhouse(house: Sculpture, grade: number): void {
  if (grade >= 2) {
    // The raised skylight ends at 4.45, where its roof begins.
    house.box([1.5, 0.9, 3], [0, 3.55, 0], SEA_GLASS, { glow: 0.5, grain: 0.16 });
    house.hip([2, 0.6, 3.5], [0, 4.45, 0], INK.lime, {}, 0.3);
  }
  // Grade 3 keeps what grade 2 brought; a lower grade stops here.
  if (grade < 3) return;
  // A trough is built along x; the quarter turn lays it along the side walls.
  for (const x of [-2.85, 2.85]) house.with(trough([0, 1.5, 0], 4.2), [x, 0, 0], PI / 2);
  house
    .with(PLANTS.flower!(), [0, 5.35, 0], 0, 1.1)
    .ring(0.5, 0.05, [0, 5.7, 0], INK.gold, { glow: 0.4 }, 16);
}
