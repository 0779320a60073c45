import { nextUpgrade } from "@brindova/content/buildings/upgrades";
import { GUILD_ENDEAVOR_TEMPLATES, GUILD_HEARTH_BOONS, GUILD_RANKS } from "@brindova/content/guilds";
import { useId, useState } from "react";
import { useGame } from "../../../harbour/shell/world";
import { amountOf, useI18n, withPlainDigits } from "../../../i18n";
import { PickField } from "../../../ui/choices";
import { Disclosure } from "../../../ui/Disclosure";
import { HudButton } from "../../../ui/HudButton";
import { PlayerText } from "../../../ui/PlayerText";
import { auditText } from "./auditText";
import { noteOnBoon, noteOnEndeavor, noteOnHouse, noteOnRank } from "./deskNotes";
import type { StationProps } from "./GuildStation";

const GIFT_CROWNS = 25;

export function CharterDesk({ work, guild }: StationProps) {
  const { t, locale } = useI18n();
  const { you, worldStructures } = useGame();
  const { data, own, busy, act } = work;
  const tier = worldStructures?.find(({ id }) => id === you.surface?.structureId)?.tier;
  const { boonSlots } = GUILD_RANKS[guild.rank - 1];
  const nextRank = GUILD_RANKS.at(guild.rank);
  return (
    <>
      <p>{t("guild.trustHelp")}</p>
      <ul className="hud-list guild-list">
        <Choice
          title={t("guild.donate25")}
          note={t(
            "guild.trustNote",
            { trust: own?.trustCrowns ?? 0, coins: you.characterStats?.coins ?? 0 },
            "The Trust holds {{trust}} Crowns. You carry {{coins}}.",
          )}
          disabled={busy}
          choose={() => act("station", { action: "donate", quantity: GIFT_CROWNS })}
        />
        <Choice
          title={t("guild.upgradeCharter")}
          note={noteOnRank(t, guild.rank, own?.renown ?? 0)}
          disabled={busy || !nextRank || (own !== null && own.renown < nextRank.renown)}
          choose={() => act("station", { action: "rank" })}
        />
        <Choice
          title={t("guild.upgradeHouse")}
          note={noteOnHouse(t, locale, tier ?? 1, data?.depot.bins ?? [])}
          disabled={busy || !nextUpgrade("GUILD_CHAPTERHOUSE", tier ?? 1)}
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
            disabled={busy}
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
      <ul className="hud-list guild-list">
        {GUILD_HEARTH_BOONS.map((boon) => (
          <Choice
            key={boon.id}
            title={`${t(`guild.boon.${boon.id}`)} · ${amountOf(locale, boon.seals, t("guild.seal"))}`}
            note={noteOnBoon(t, boon)}
            // Whatever earns Seals earns Renown too.
            disabled={busy || own?.renown === 0}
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
      <Patronage work={work} />
    </>
  );
}

interface ChoiceProps {
  title: string;
  note: string;
  disabled: boolean;
  choose(): void;
}

function Choice({ title, note, disabled, choose }: ChoiceProps) {
  const id = useId();
  return (
    <li>
      <span id={id} className="guild-muted">
        {note}
      </span>
      <HudButton disabled={disabled} aria-describedby={id} onPress={choose}>
        {title}
      </HudButton>
    </li>
  );
}

function Patronage({ work: { busy, act } }: Pick<StationProps, "work">) {
  const { t } = useI18n();
  const { cities = [] } = useGame();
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
          disabled={busy || cityId === ""}
          onPress={() => act("patronage", { action: "pledge", cityId })}
        >
          {t("guild.pledgeCity")}
        </HudButton>
        <HudButton
          disabled={busy}
          onPress={() => act("patronage", { action: "donate", crowns: GIFT_CROWNS })}
        >
          {t("guild.patronage25")}
        </HudButton>
      </div>
    </Disclosure>
  );
}
