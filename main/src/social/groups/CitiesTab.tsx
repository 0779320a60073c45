/*
 * Lists the cities of the game state, lets a player who belongs to none found or join one, and
 * shows the details of the selected city below the list. What is typed and which city is inspected
 * live in `inputs`, which comes from the parent, so only the armed state of the buttons is held
 * here. Founding and joining are sent as commands, and the list follows from the game state and
 * not from the press.
 */
import type { City } from "@brindova/protocol/worldLists";
import { useGame, usePending, usePlaceOnMap, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { useArmed } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { PlayerText } from "../../ui/PlayerText";
import { CityDetails } from "./CityDetails";
import { CityField } from "./CityField";
import { citizenName, selectedCity, tilesTo } from "./cityValues";
import type { CityInputs } from "./useCityInputs";
import "./cities.css";
import { KeptList } from "../../ui/KeptList";

interface CitiesTabProps {
  /** From `useCityInputs`, held by the drawer around the tabs. */
  inputs: CityInputs;
  /** Closes the drawer. */
}

/** The cities that players found together, and what one can do for one's own. */
export default function CitiesTab({ inputs }: CitiesTabProps) {
  const { t } = useI18n();
  const { cities = [] } = useGame();
  // Citizenship of a single city is enough to hide both the founding form and the join button on
  // every card.
  const isCitizen = cities.some((city) => city.isCitizen);
  // Cards are marked by comparing objects, not ids, so this has to be an element of the same
  // `cities` array.
  const selected = selectedCity(cities, inputs.cityId);
  return (
    <section aria-label={t("city.section", {}, "Coastal Cities and Civic Charter")} className="cities">
      {!isCitizen && <Founding inputs={inputs} />}
      <section>
        <h3>{`${t("city.chartered", {}, "Chartered Cities")} (${cities.length})`}</h3>
        {selected ? (
          <p>{t("city.selected", { name: `\u2068${selected.name}\u2069` }, "Selected: {{name}}")}</p>
        ) : (
          <p>{t("city.none", {}, "No chartered settlements nearby yet.")}</p>
        )}
        <KeptList>
          {cities.map((city) => (
            <CityCard
              key={city.id}
              city={city}
              isSelected={city === selected}
              canJoin={!isCitizen}
              inspect={() => inputs.set({ cityId: city.id })}
            />
          ))}
        </KeptList>
      </section>
      {selected && <CityDetails city={selected} inputs={inputs} />}
    </section>
  );
}

/**
 * The button stays disabled while a command is pending or the trimmed name has fewer than two
 * characters. Its label changes once it is armed, because the next press sends `CITY_FOUND`.
 */
function Founding({ inputs }: CitiesTabProps) {
  const { t } = useI18n();
  const pending = usePending();
  const send = useSend();
  // The length check, the arming and the command all use the trimmed name, so " Bo " counts as two
  // characters and is sent as "Bo", while the field keeps the spaces that were typed.
  const name = inputs.name.trim();
  // The founder is its first citizen, who can't leave it either.
  const [isSure, askToFound] = useArmed(name);
  return (
    <section>
      <h3>{t("city.found", {}, "Found a Coastal City")}</h3>
      <CityField
        isText
        label={t("city.newName", {}, "New city name")}
        placeholder={t("city.namePlaceholder", {}, "Settlement name (House + Workshop required)…")}
        value={inputs.name}
        change={(text) => inputs.set({ name: text })}
      />
      <HudButton
        icon="build"
        look="primary"
        disabled={pending || name.length < 2}
        {...askToFound(() => send("CITY_FOUND", { name }))}
      >
        {isSure
          ? t("city.joinSure", {}, "Press again to stay for good")
          : t("city.charter", {}, "Charter Settlement")}
      </HudButton>
    </section>
  );
}

/**
 * `canJoin` speaks of the player and not of this city: it has the same value on each card.
 */
interface CityCardProps {
  city: City;
  isSelected: boolean;
  canJoin: boolean;
  inspect(): void;
}

/**
 * Inspecting only writes the city's id into the shared inputs, so it works while a command is
 * pending. Joining sends a command and therefore waits for `pending`.
 */
function CityCard({ city, isSelected, canJoin, inspect }: CityCardProps) {
  const { t, locale } = useI18n();
  const place = usePlaceOnMap();
  const pending = usePending();
  const send = useSend();
  // Nobody can leave a city again, nor found one of their own then.
  const [isSure, askToJoin] = useArmed();
  const { id, name, era, eraName, founderName, citizenCount, treasuryCoins, isCitizen } = city;
  // The last entry is falsy while there is no `place` to measure from. It is filtered out before
  // joining, or the line would end in a stray separator.
  const about = [
    t("city.founder", { name: citizenName(founderName) }, "Founder: {{name}}"),
    t("city.citizens", { citizens: citizenCount }, "Citizens: {{citizens}}"),
    t("city.treasury", { coins: treasuryCoins }, "Treasury: {{coins}} Cr"),
    place && t("people.tilesAwayShort", { count: tilesTo(city, place) }, "{{count}}t away"),
  ];
  return (
    <li className="city-card">
      <b>
        <PlayerText>{name}</PlayerText>
      </b>
      <span className="city-badge" data-joined={isCitizen || undefined}>
        {t("city.era", { era, name: told(locale, eraName) }, "Era {{era}}: {{name}}")}
      </span>
      <p>{about.filter(Boolean).join(" · ")}</p>
      <div className="item-actions">
        <HudButton pressed={isSelected} onPress={inspect}>
          {isSelected ? t("city.inspecting", {}, "Inspecting") : t("city.inspect", {}, "Inspect")}
        </HudButton>
        {canJoin && (
          <HudButton disabled={pending} {...askToJoin(() => send("CITY_JOIN", { city_id: id }))}>
            {isSure
              ? t("city.joinSure", {}, "Press again to stay for good")
              : t("city.join", {}, "Become Citizen")}
          </HudButton>
        )}
      </div>
    </li>
  );
}
