/*
 * Draws one card with two tables from the game's content: what a city needs to reach each era, and
 * what each civic landmark costs and gives. Each table sits in its own labelled Sideways wrapper.
 * Thresholds such as citizens and contributors are printed with a plus sign, so 5 reads as "5+".
 */
import { CITY_ERAS, CIVIC_PROJECTS, type CivicProject } from "@brindova/content/cities";
import { ContentTable, Sideways, TableCard } from "../../ui/ContentTables";

export const Cities = () => (
  <TableCard
    title="City Eras (Era I–VI) & 10 Cooperative Civic Landmarks"
    subtitle="Public Trust Treasury funds can only build civic landmarks or pay supply contracts"
  >
    <Sideways label="City eras">
      <ContentTable
        rows={CITY_ERAS}
        columns={[
          [
            "City Era",
            ({ era, name }) => (
              <strong>
                Era {era} · {name}
              </strong>
            ),
          ],
          ["Distinct Citizens", ({ minCitizens }) => `${minCitizens}+`],
          ["Landmarks Built", ({ minCivicProjects }) => minCivicProjects],
          ["Trades Represented", ({ minTradeDiversity }) => minTradeDiversity],
          ["Settlement Milestone", ({ summary }) => summary],
        ]}
      />
    </Sideways>
    <Sideways label="Civic landmarks">
      <ContentTable
        rows={CIVIC_PROJECTS}
        columns={[
          ["Civic Landmark", ({ name }) => <strong>{name}</strong>],
          ["Era", ({ eraRequired }) => `Era ${eraRequired}+`],
          ["Contributors", ({ minContributors }) => `${minContributors}+ citizens`],
          ["Materials", ({ requiredMaterials }) => materials(requiredMaterials)],
          [
            "Treasury Cost",
            ({ treasuryCost }) => <strong className="one-line">{treasuryCost} Crowns</strong>,
          ],
          ["City Benefit", ({ benefit }) => benefit],
        ]}
      />
    </Sideways>
  </TableCard>
);

/**
 * Shortens the three amounts to one line: 40, 20 and 5 become "40W · 20S · 5G". It may stand below
 * Cities because it is called only when the table is drawn, after the module has run.
 */
const materials = ({ Vurozore, Shorestone, Vudadorov }: CivicProject["requiredMaterials"]) =>
  `${Vurozore}W · ${Shorestone}S · ${Vudadorov}G`;
