import type { City } from "@brindova/protocol/worldLists";
import { useActor, useGame, usePending, useSend } from "../../harbour/shell/world";
import { HudButton } from "../../ui/HudButton";
import { PlayerText } from "../../ui/PlayerText";
import { CityDetails } from "./CityDetails";
import { CityField } from "./CityField";
import { selectedCity, tilesTo } from "./cityValues";
import type { CityInputs } from "./useCityInputs";
import "./cities.css";

interface CitiesTabProps {
  /** From `useCityInputs`, held by the drawer around the tabs. */
  inputs: CityInputs;
  /** Closes the drawer. */
}

/** The cities that players found together, and what one can do for one's own. */
export default function CitiesTab({ inputs }: CitiesTabProps) {
  const { cities = [] } = useGame();
  const isCitizen = cities.some((city) => city.isCitizen);
  const selected = selectedCity(cities, inputs.cityId);
  return (
    <section aria-label="Coastal Cities and Civic Charter" className="cities">
      {!isCitizen && <Founding inputs={inputs} />}
      <section>
        <h3>{`Chartered Cities (${cities.length})`}</h3>
        {selected ? (
          <p>
            Selected: <PlayerText>{selected.name}</PlayerText>
          </p>
        ) : (
          <p>No chartered settlements nearby yet.</p>
        )}
        <ul>
          {cities.map((city) => (
            <CityCard
              key={city.id}
              city={city}
              isSelected={city === selected}
              canJoin={!isCitizen}
              inspect={() => inputs.set({ cityId: city.id })}
            />
          ))}
        </ul>
      </section>
      {selected && <CityDetails city={selected} inputs={inputs} />}
    </section>
  );
}

function Founding({ inputs }: CitiesTabProps) {
  const pending = usePending();
  const send = useSend();
  const name = inputs.name.trim();
  return (
    <section>
      <h3>Found a Coastal City</h3>
      <CityField
        isText
        label="New city name"
        placeholder="Settlement name (House + Workshop required)…"
        value={inputs.name}
        change={(text) => inputs.set({ name: text })}
      />
      <HudButton
        icon="build"
        look="primary"
        disabled={pending || name.length < 2}
        onPress={() => send("CITY_FOUND", { name })}
      >
        Charter Settlement
      </HudButton>
    </section>
  );
}

interface CityCardProps {
  city: City;
  isSelected: boolean;
  canJoin: boolean;
  inspect(): void;
}

function CityCard({ city, isSelected, canJoin, inspect }: CityCardProps) {
  const actor = useActor();
  const pending = usePending();
  const send = useSend();
  const { id, name, era, eraName, founderName, citizenCount, treasuryCoins, isCitizen } = city;
  const away = actor ? ` · ${tilesTo(city, actor)}t away` : "";
  return (
    <li className="city-card">
      <b>
        <PlayerText>{name}</PlayerText>
      </b>
      <span className="city-badge" data-joined={isCitizen || undefined}>{`Era ${era}: ${eraName}`}</span>
      <p>
        Founder: <PlayerText>{founderName}</PlayerText>
        {` · Citizens: ${citizenCount} · Treasury: ${treasuryCoins} Cr${away}`}
      </p>
      <div className="item-actions">
        <HudButton pressed={isSelected} onPress={inspect}>
          {isSelected ? "Inspecting" : "Inspect"}
        </HudButton>
        {canJoin && (
          <HudButton disabled={pending} onPress={() => send("CITY_JOIN", { city_id: id })}>
            Become Citizen
          </HudButton>
        )}
      </div>
    </li>
  );
}
