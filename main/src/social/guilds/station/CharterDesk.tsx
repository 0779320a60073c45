/*
 * Draws the charter desk, where members give Crowns and officers raise the rank and the house,
 * start endeavors, light boons and support a city. CharterDesk joins the guild's state from work
 * with the player's state from useGame, and works out what is blocked. Choice shows the result as
 * a button with a note, and Patronage keeps its own choice of city. Presses return through
 * work.act under "station", "chapterhouse" or "patronage".
 */
import { nextUpgrade } from "@brindova/content/buildings/upgrades";
import { GUILD_ENDEAVOR_TEMPLATES, GUILD_HEARTH_BOONS, GUILD_RANKS } from "@brindova/content/guilds";
import type { BoonId } from "@brindova/protocol/rest/guilds";
import { boonRefusal, endeavorRefusal } from "@brindova/rules/play/guild-stations";
import { useId, useState } from "react";
import { useGame } from "../../../harbour/shell/world";
import { amountOf, useI18n, withPlainDigits } from "../../../i18n";
import { told } from "../../../i18n/told";
import { PickField } from "../../../ui/choices";
import { Disclosure } from "../../../ui/Disclosure";
import { HudButton } from "../../../ui/HudButton";
import { PlayerText } from "../../../ui/PlayerText";
import { useUntilSeen } from "../../../ui/useUntilSeen";
import { isOfficer } from "../roles";
import { auditText } from "./auditText";
import { noteOnBoon, noteOnEndeavor, noteOnHouse, noteOnRank } from "./deskNotes";
import type { StationProps } from "./GuildStation";

/**
 * The size of both gifts: from the player's coins to the Trust, and from the Trust to patronage.
 * The label keys of the two buttons end in 25 as well, so they have to change together with this
 * number.
 */
const GIFT_CROWNS = 25;

export function CharterDesk({ work, guild }: StationProps) {
  const { t, locale } = useI18n();
  const { you, worldStructures } = useGame();
  const { data, own, busy, act } = work;
  // The tier of the structure that the player is in, found by its id. It is undefined when there
  // is no such structure in the list, and the house upgrade then reckons with tier 1.
  const tier = worldStructures?.find(({ id }) => id === you.surface?.structureId)?.tier;
  // The next rank and the next storey come where the last one was, also when another officer has seen to that.
  const isRising = useUntilSeen(busy, `${guild.rank} ${tier}`);
  // Ranks count from 1 and the array from 0, so rank 1 reads index 0.
  const { boonSlots } = GUILD_RANKS[guild.rank - 1];
  // Without the minus one, the same number points at the following rank: rank 2 reads index 2, the
  // third entry. Past the last entry this is undefined, which switches the upgrade off. Both
  // lookups need GUILD_RANKS to stay in ascending order without gaps.
  const nextRank = GUILD_RANKS.at(guild.rank);
  // Missing stats count as no coins, so the gift stays off until they are there.
  const coins = you.characterStats?.coins ?? 0;
  // Gates the actions on this desk except the gift to the Trust, which any member with enough
  // coins can make.
  const decides = isOfficer(guild.role);
  // The templates of the listed endeavors, from which endeavorRefusal judges whether another one
  // may start.
  const underWay = data?.endeavors.map(({ templateId }) => templateId) ?? [];
  const { hearths } = data ?? {};
  // Gives the reason against a boon, from the guild's rank, its Seals and the boons already
  // burning. Until the hearths are known it returns null, so no reason is shown that might turn
  // out wrong. Choice uses the result both as text and as a block.
  const boonMissing = (boonId: BoonId) => {
    if (!hearths) return null;
    const burning = hearths.burning.map(({ id }) => id);
    return boonRefusal({ rank: guild.rank, seals: hearths.seals, burning }, boonId);
  };
  return (
    <>
      <p>{t("guild.trustHelp")}</p>
      {!decides && (
        <p className="guild-muted">
          {t(
            "guild.deskOfficers",
            {},
            "Everybody can contribute. The rest is up to the guildmaster and stewards.",
          )}
        </p>
      )}
      <ul className="hud-list guild-list">
        <Choice
          title={t("guild.donate25")}
          note={t(
            "guild.trustNote",
            { trust: own?.trustCrowns ?? 0, coins },
            "The Trust holds {{trust}} Crowns. You carry {{coins}}.",
          )}
          disabled={busy || coins < GIFT_CROWNS}
          choose={() => act("station", { action: "donate", quantity: GIFT_CROWNS })}
        />
        <Choice
          title={t("guild.upgradeCharter")}
          note={noteOnRank(t, guild.rank, own?.renown ?? 0, tier)}
          disabled={isRising || !decides || !nextRank || (own !== null && own.renown < nextRank.renown)}
          choose={() => act("station", { action: "rank" })}
        />
        <Choice
          title={t("guild.upgradeHouse")}
          note={noteOnHouse(t, locale, tier ?? 1, data?.depot.bins ?? [])}
          disabled={isRising || !decides || !nextUpgrade("GUILD_CHAPTERHOUSE", tier ?? 1)}
          choose={() => act("chapterhouse", { action: "upgrade" })}
        />
      </ul>
      <h3>{t("guild.endeavors")}</h3>
      {data?.endeavors.map(({ _id, templateId, currentUnits, targetUnits }) => (
        <p key={_id}>{`${t(`guild.endeavor.${templateId}`)}: ${currentUnits}/${targetUnits}`}</p>
      ))}
      <ul className="hud-list guild-list">
        {GUILD_ENDEAVOR_TEMPLATES.map((endeavor) => (
          <Choice
            key={endeavor.id}
            title={t(`guild.endeavor.${endeavor.id}`)}
            note={noteOnEndeavor(t, locale, endeavor)}
            missing={endeavorRefusal(guild.rank, underWay, endeavor.id)}
            disabled={busy || !decides}
            choose={() => act("station", { action: "endeavor", templateId: endeavor.id })}
          />
        ))}
      </ul>
      <h3>{t("guild.boons")}</h3>
      <p className="guild-muted">
        {t(
          "guild.boonsNote",
          { count: boonSlots },
          "Each burns for 24 hours, for all members. Boons at once: {{count}}. Endeavors earn the Seals.",
        )}
      </p>
      {hearths && <p>{`${t("guild.seal")}: ${hearths.seals}`}</p>}
      <ul className="hud-list guild-list">
        {GUILD_HEARTH_BOONS.map((boon) => (
          <Choice
            key={boon.id}
            title={`${t(`guild.boon.${boon.id}`)} · ${amountOf(locale, boon.seals, t("guild.seal"))}`}
            note={noteOnBoon(t, boon)}
            missing={boonMissing(boon.id)}
            disabled={busy || !decides}
            choose={() => act("station", { action: "boon", boonId: boon.id })}
          />
        ))}
      </ul>
      <Disclosure summary={t("guild.audit")}>
        <ul className="hud-list">
          {data?.audit.map((entry) => (
            <li key={entry._id}>
              <span>
                {`${new Date(entry.createdAt).toLocaleString(withPlainDigits(locale))} · `}
                <PlayerText>{entry.actorName}</PlayerText>
                {` · ${auditText(t, entry)}`}
              </span>
            </li>
          ))}
        </ul>
      </Disclosure>
      <Patronage work={work} decides={decides} />
    </>
  );
}

/**
 * What one button of the desk needs. A reason in missing blocks the button by itself, so disabled
 * has to cover just the remaining causes, such as a running request or a lack of office.
 */
interface ChoiceProps {
  title: string;
  note: string;
  /** Why it can't be chosen now. */
  missing?: string | null;
  disabled: boolean;
  choose(): void;
}

/**
 * Pairs a button with its note. The reason stands inside the same element as the note, and
 * aria-describedby points there, so a screen reader can tell why the button is off.
 */
function Choice({ title, note, missing, disabled, choose }: ChoiceProps) {
  const { locale } = useI18n();
  const id = useId();
  return (
    <li>
      <span id={id} className="guild-muted">
        {note}
        {missing && <small>{told(locale, missing)}</small>}
      </span>
      <HudButton disabled={disabled || Boolean(missing)} aria-describedby={id} onPress={choose}>
        {title}
      </HudButton>
    </li>
  );
}

/**
 * Pledging needs a chosen city and sends its id. The gift sends the amount alone, so it can be
 * made without choosing a city here.
 */
function Patronage({ work, decides }: Pick<StationProps, "work"> & { decides: boolean }) {
  // Once own is known, the gift is measured against the Trust and not against the player's purse:
  // 24 Crowns in the Trust block it, 25 are enough.
  const { own, busy, act } = work;
  const { t } = useI18n();
  const { cities = [] } = useGame();
  // Starts on the placeholder option, and pledging stays off as long as that one is picked.
  const [cityId, choose] = useState("");
  return (
    <Disclosure summary={t("guild.patronage")}>
      <p>{t("guild.patronageHelp")}</p>
      <PickField
        label={t("guild.city")}
        options={[
          { id: "", label: t("guild.chooseCity") },
          ...cities.map(({ id, name }) => ({ id, label: name })),
        ]}
        picked={cityId}
        pick={choose}
      />
      <div className="item-actions">
        <HudButton
          disabled={busy || !decides || cityId === ""}
          onPress={() => act("patronage", { action: "pledge", cityId })}
        >
          {t("guild.pledgeCity")}
        </HudButton>
        <HudButton
          disabled={busy || !decides || (own !== null && own.trustCrowns < GIFT_CROWNS)}
          onPress={() => act("patronage", { action: "donate", crowns: GIFT_CROWNS })}
        >
          {t("guild.patronage25")}
        </HudButton>
      </div>
    </Disclosure>
  );
}
