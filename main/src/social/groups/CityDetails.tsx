/*
 * Shows one city in full: its treasury, landmark projects, supply contracts, the academy once that
 * project is complete, and the latest entries of its chronicle. Whoever looks sees the figures,
 * while forms and action buttons are drawn for citizens only. The forms read from and write to the
 * shared `inputs`, and an action turns the typed text into numbers and sends a command with the
 * city's id. The totals come straight from `city`, so they move only when a new one is passed in.
 */
import { CIVIC_PROJECTS, type CivicProject, type CivicProjectId } from "@brindova/content/cities";
import type { ScrollId } from "@brindova/content/items/ids";
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { hasLearnedScroll } from "@brindova/content/scrolls/knowledge";
import type { City } from "@brindova/protocol/worldLists";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { PlayerText } from "../../ui/PlayerText";
import { clockTime } from "../../ui/times";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { CityContracts } from "./CityContracts";
import { CityField } from "./CityField";
import { scrollsIn, typedWithin } from "./cityValues";
import type { CityInputs } from "./useCityInputs";

interface CityDetailsProps {
  city: City;
  inputs: CityInputs;
}

/** All that a city shows to whoever looks at it, and lets its citizens do. */
export function CityDetails(props: CityDetailsProps) {
  const { t } = useI18n();
  const { city } = props;
  // The landmarks come from the content table and not from the city, so those that nobody has
  // begun are listed as well.
  return (
    <>
      <Treasury {...props} />
      <section>
        <h3>{t("city.landmarks", {}, "Civic Landmark Projects")}</h3>
        <ul>
          {(Object.keys(CIVIC_PROJECTS) as CivicProjectId[]).map((id) => (
            <Landmark key={id} projectId={id} {...props} />
          ))}
        </ul>
      </section>
      <CityContracts {...props} />
      {city.completedProjects.includes("ACADEMY") && <Academy {...props} />}
      {city.chronicle.length > 0 && <Chronicle city={city} />}
    </>
  );
}

/**
 * The figures are open to everyone, and the donation form is added for citizens.
 */
function Treasury({ city, inputs }: CityDetailsProps) {
  const { t } = useI18n();
  const pending = useUntilSeen(usePending());
  const send = useSend();
  const { name, treasuryCoins, citizenCount, completedProjects, tradeDiversity, isCitizen } = city;
  // Read on each render with the bounds 0 and 50,000. The same number disables the button at 0 and
  // is sent on a press, so the check and the command can't disagree.
  const coins = typedWithin(inputs.donation, 0, 50_000);
  return (
    <section>
      <h3>
        <PlayerText>{name}</PlayerText>
        {` · ${t("city.publicTreasury", {}, "Public Trust Treasury")}`}
      </h3>
      <b>{t("city.coins", { coins: treasuryCoins }, "{{coins}} Cr")}</b>
      <p>
        {t(
          "city.size",
          { citizens: citizenCount, landmarks: completedProjects.length, trades: tradeDiversity },
          "{{citizens}} citizens · {{landmarks}} landmarks · {{trades}} trades",
        )}
      </p>
      {isCitizen && (
        <div className="city-form">
          <CityField
            label={t("city.donation", {}, "Treasury donation Crowns")}
            value={inputs.donation}
            change={(donation) => inputs.set({ donation })}
          />
          <HudButton
            disabled={pending || coins === 0}
            onPress={() => send("CITY_TREASURY_DONATE", { city_id: city.id, coins })}
          >
            {t("city.donate", {}, "Donate Crowns")}
          </HudButton>
        </div>
      )}
    </section>
  );
}

/**
 * The three amounts belong to the shared inputs and not to one landmark: 20 typed as wood here
 * shows as 20 in the form of each other landmark too.
 */
function Landmark({ city, inputs, projectId }: CityDetailsProps & { projectId: CivicProjectId }) {
  const { t, locale } = useI18n();
  const pending = useUntilSeen(usePending());
  const send = useSend();
  const plan: CivicProject = CIVIC_PROJECTS[projectId];
  const { name, eraRequired, minContributors, requiredMaterials, treasuryCost } = plan;
  // These keys must match the content table. Each is the total set against one paid amount below:
  // `Vurozore` against `paidWood`, `Shorestone` against `paidStone`, `Vudadorov` against
  // `paidGlass`.
  const { Vurozore, Shorestone, Vudadorov } = requiredMaterials;
  // A landmark may have no entry in the city's projects. The defaults on the next line then show
  // nothing paid and no helpers instead of failing.
  const project = city.projects.find((one) => one.projectId === projectId);
  const { paidWood = 0, paidStone = 0, paidGlass = 0, contributors = [] } = project ?? {};
  // Completion is taken from the city's own list and not worked out from the amounts. A card that
  // shows every material as paid keeps its form until that list names the project.
  const isComplete = city.completedProjects.includes(projectId);
  const { wood, stone, glass } = inputs;
  // The same short names label the progress line and the input fields, so the two can be matched
  // by eye.
  const [woodName, stoneName, glassName] = [
    t("city.wood", {}, "W"),
    t("city.stone", {}, "S"),
    t("city.glass", {}, "G"),
  ];
  // The bounds hold for each material on its own. Zero is allowed here, unlike in a supply
  // contract, so that one can give wood alone.
  const gift = (typed: string) => typedWithin(typed, 0, 500);
  const contribute = () =>
    send("CITY_PROJECT_CONTRIBUTE", {
      city_id: city.id,
      project_id: projectId,
      wood: gift(wood),
      stone: gift(stone),
      glass: gift(glass),
    });
  // The form needs three things at once: the landmark is unfinished, the player is a citizen and
  // the city has reached the era. In era 2, a landmark that requires era 3 shows what it needs but
  // takes nothing yet.
  return (
    <li className="city-card">
      <b>{told(locale, name)}</b>
      <span className="city-badge" data-joined={isComplete || undefined}>
        {isComplete
          ? t("city.complete", {}, "Complete")
          : t(
              "city.needs",
              { era: eraRequired, helpers: contributors.length, needed: minContributors },
              "Era {{era}}+ · {{helpers}}/{{needed}} citizens",
            )}
      </span>
      <p>
        {[
          `${woodName} ${paidWood}/${Vurozore}`,
          `${stoneName} ${paidStone}/${Shorestone}`,
          `${glassName} ${paidGlass}/${Vudadorov}`,
          t("city.treasuryCost", { coins: treasuryCost }, "Treasury {{coins}} Cr"),
        ].join(" · ")}
      </p>
      {!isComplete && city.isCitizen && city.era >= eraRequired && (
        <div className="city-form">
          <CityField label={woodName} value={wood} change={(text) => inputs.set({ wood: text })} />
          <CityField label={stoneName} value={stone} change={(text) => inputs.set({ stone: text })} />
          <CityField label={glassName} value={glass} change={(text) => inputs.set({ glass: text })} />
          <HudButton disabled={pending} onPress={contribute}>
            {t("guild.contribute", {}, "Contribute")}
          </HudButton>
        </div>
      )}
    </li>
  );
}

/**
 * Citizens add scrolls from their bag to the library and study those already in it. Others see
 * only the list of titles. A scroll the player has already learned can't be studied again.
 */
function Academy({ city, inputs }: CityDetailsProps) {
  const { t, locale } = useI18n();
  const { you } = useGame();
  const pending = useUntilSeen(usePending());
  const send = useSend();
  // A city may come without this list, which then counts as an empty library.
  const { id: city_id, isCitizen, archivedScrolls = [] } = city;
  // Scrolls the library already holds aren't offered: with A and B in the bag and A archived, only
  // B is left to pick.
  const carried = scrollsIn(you.bag).filter((id) => !archivedScrolls.includes(id));
  // A scroll that the catalogue doesn't know is shown by its id.
  const nameOf = (id: ScrollId) => told(locale, SCROLLS_BY_ID[id]?.name ?? id);
  // The id kept in the inputs may belong to a scroll that has left the bag or was archived since.
  // The first remaining one then takes its place, so the picker and the command name the same
  // scroll. With none left this is undefined and the form goes away.
  const toArchive = carried.find((id) => id === inputs.scrollId) ?? carried.at(0);
  return (
    <section>
      <h3>{t("city.academy", {}, "Era V Coastal Academy Library")}</h3>
      {isCitizen && toArchive && (
        <div className="city-form">
          <PickField
            label={t("city.scrollToArchive", {}, "Scroll to archive")}
            options={carried.map((id) => ({ id, label: nameOf(id) }))}
            picked={toArchive}
            pick={(scrollId) => inputs.set({ scrollId })}
          />
          <HudButton
            disabled={pending}
            onPress={() => send("CITY_ACADEMY_ARCHIVE_SCROLL", { city_id, scroll_id: toArchive })}
          >
            {t("city.archive", {}, "Archive Scroll")}
          </HudButton>
        </div>
      )}
      {archivedScrolls.length === 0 && (
        <p>{t("city.noScrolls", {}, "No scrolls archived in this Academy yet.")}</p>
      )}
      <ul>
        {archivedScrolls.map((scroll_id) => (
          <li key={scroll_id} className="city-card">
            <b>{nameOf(scroll_id)}</b>
            {isCitizen && (
              <HudButton
                disabled={pending || hasLearnedScroll(you.knowledge, scroll_id)}
                onPress={() => send("CITY_ACADEMY_STUDY", { city_id, scroll_id })}
              >
                {t("city.study", {}, "Study (4 Stam)")}
              </HudButton>
            )}
          </li>
        ))}
      </ul>
    </section>
  );
}

/**
 * Taken from the end of the chronicle and then reversed, so the last entry stands at the top.
 */
const SHOWN_ENTRIES = 6;

/** "Ada: Founded Driftmouth.": the name stays. */
const deedOf = (locale: string, summary: string) =>
  summary.replace(/(?<=^[^:]+: ).+/, (deed) => told(locale, deed));

/**
 * Only what follows the first colon and space of a summary is translated; a summary without them
 * stays as it is. The entries are plain text with no state of their own, so their index is enough
 * as a key.
 */
function Chronicle({ city }: { city: City }) {
  const { t, locale } = useI18n();
  return (
    <section>
      <h3>{t("city.chronicle", {}, "City Chronicle")}</h3>
      <ul>
        {city.chronicle
          .slice(-SHOWN_ENTRIES)
          .reverse()
          .map(({ at, summary }, index) => (
            <li key={index} dir="auto">{`${clockTime(at, locale)} — ${deedOf(locale, summary)}`}</li>
          ))}
      </ul>
    </section>
  );
}
