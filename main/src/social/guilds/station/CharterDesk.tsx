import { GUILD_ENDEAVOR_TEMPLATES, GUILD_HEARTH_BOONS } from "@brindova/content/guilds";
import { useState } from "react";
import { useGame } from "../../../harbour/shell/world";
import { amountOf, useI18n, withPlainDigits } from "../../../i18n";
import { PickField } from "../../../ui/choices";
import { Disclosure } from "../../../ui/Disclosure";
import { HudButton } from "../../../ui/HudButton";
import { PlayerText } from "../../../ui/PlayerText";
import { auditText } from "./auditText";
import type { StationProps } from "./GuildStation";

const GIFT_CROWNS = 25;

export function CharterDesk({ work }: StationProps) {
  const { t, locale } = useI18n();
  const { data, busy, act } = work;
  return (
    <>
      <p>{t("guild.trustHelp")}</p>
      <div className="item-actions">
        <HudButton
          disabled={busy}
          onPress={() => act("station", { action: "donate", quantity: GIFT_CROWNS })}
        >
          {t("guild.donate25")}
        </HudButton>
        <HudButton disabled={busy} onPress={() => act("station", { action: "rank" })}>
          {t("guild.upgradeCharter")}
        </HudButton>
        <HudButton disabled={busy} onPress={() => act("chapterhouse", { action: "upgrade" })}>
          {t("guild.upgradeHouse")}
        </HudButton>
      </div>
      <h3>{t("guild.endeavors")}</h3>
      {data?.endeavors.map(({ _id, templateId, currentUnits, targetUnits }) => (
        <p key={_id}>{`${t(`guild.endeavor.${templateId}`)}: ${currentUnits}/${targetUnits}`}</p>
      ))}
      <div className="item-actions">
        {GUILD_ENDEAVOR_TEMPLATES.map(({ id }) => (
          <HudButton
            key={id}
            disabled={busy}
            onPress={() => act("station", { action: "endeavor", templateId: id })}
          >
            {t(`guild.endeavor.${id}`)}
          </HudButton>
        ))}
      </div>
      <h3>{t("guild.boons")}</h3>
      <div className="item-actions">
        {GUILD_HEARTH_BOONS.map(({ id, seals }) => (
          <HudButton key={id} disabled={busy} onPress={() => act("station", { action: "boon", boonId: id })}>
            {`${t(`guild.boon.${id}`)} · ${amountOf(locale, seals, t("guild.seal"))}`}
          </HudButton>
        ))}
      </div>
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
