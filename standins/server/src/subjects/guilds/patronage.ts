/*
 * Lets an officer at the desk either pledge the guild to a city or give Crowns from its Trust to
 * the city pledged earlier. Both ways pass the same two checks first and end in changed. A gift
 * needs a pledge on record, since its city comes from the guild and not from the wish.
 */
import type { GuildPatronageBody } from "@brindova/protocol/rest/guilds";
import type { Of } from "@brindova/protocol/schema";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { amend, cityWith } from "../cities/city";
import { requireStation } from "./chapterhouse";
import { helpEndeavor } from "./endeavors";
import { book, changed, requireOfficer, type Standing } from "./guild";

/** What a guild's Trust does for a city. */

const PLEDGE_MS = 7 * 24 * 60 * 60_000;

export function patronize(
  world: World,
  player: LivePlayer,
  standing: Standing,
  wish: Of<typeof GuildPatronageBody>,
): void {
  requireOfficer(standing);
  const { guild } = standing;
  const { patronage } = guild;
  requireStation(world, player, guild, "desk");
  const now = Date.now();
  if (wish.action === "pledge") {
    cityWith(world, wish.cityId);
    // A city ends with its last citizen.
    const stands = world.record.cities.some(({ id }) => id === patronage?.cityId);
    // A pledge holds until seven days have gone by, even against naming the same city again. It
    // can be replaced at once when its city is no longer among the world's cities.
    if (patronage && stands && now - patronage.pledgedAt < PLEDGE_MS) {
      throw new Refusal("INVALID_STATE", "Pledges can change once every seven days.", 409);
    }
    guild.patronage = { cityId: wish.cityId, pledgedAt: now };
    book(guild, player, "civic_pledge");
  } else {
    const { crowns } = wish;
    if (!patronage) throw new Refusal("INVALID_STATE", "Pledge a city first.", 409);
    const city = cityWith(world, patronage.cityId);
    // This keeps the Trust from falling below zero: of 50 Crowns, a gift of 50 leaves 0, and one
    // of 51 is refused.
    if (guild.trustCrowns < crowns) {
      throw new Refusal("INVALID_STATE", `The Trust holds ${guild.trustCrowns} Crowns.`, 409);
    }
    guild.trustCrowns -= crowns;
    const treasuryCoins = city.treasuryCoins + crowns;
    amend(world, city, { treasuryCoins }, player, `Gave ${crowns} Crowns for ${guild.name}.`);
    book(guild, player, "civic_donate", { crowns });
    helpEndeavor(world, player, crowns, "patronage");
  }
  changed(world, guild);
}
