/*
 * Draws the guide tables whose rows are plain lists: first steps, controls, languages and places
 * to click. Their components take no props; they hand CardTable the rows and a list of columns,
 * each a heading with a function that draws the cell from a row. One map ties table ids to these
 * components, and both the test for a basic table and the drawing read it, so the two cannot
 * disagree.
 */
import { localeOptions } from "../i18n/locales";
import { CardTable, Tag } from "../ui/ContentTables";
import { CONTROLS_REFERENCE, ONBOARDING_STEPS, PROXIMITY_SHELVES } from "./basics";

const FirstSteps = () => (
  <CardTable
    title="First Steps on Radiroziz Evez"
    subtitle="From castaway shoreline arrival to your first Safe House and Workshop"
    rows={ONBOARDING_STEPS}
    columns={[
      ["Milestone", ({ step }) => <strong>{step}</strong>],
      ["What to Do", ({ goal }) => goal],
      ["What It Unlocks", ({ reward }) => reward],
    ]}
  />
);

const Controls = () => (
  <CardTable
    title="Controls & Shortcuts (Desktop & Touch)"
    subtitle="Physical stations (Farm Plots, Silos, Barns, Cabinets, Workbenches, Market Stores) open when you stand beside them and click"
    rows={CONTROLS_REFERENCE}
    columns={[
      ["Action", ({ action }) => <strong>{action}</strong>],
      ["Keyboard & Mouse", ({ desktop }) => desktop],
      ["Touch / Mobile", ({ touch }) => touch],
    ]}
  />
);

/**
 * The native name carries its own lang and dir, so a right-to-left name is shaped and spoken
 * properly inside an otherwise English table.
 */
const Languages = () => (
  <CardTable
    title="Supported Languages & Script Direction"
    subtitle="Switch languages anytime using the Language Picker in the header or Settings"
    rows={localeOptions("en")}
    columns={[
      ["Locale Code", ({ code }) => <code>{code}</code>],
      [
        "Native Name",
        ({ code, dir, label }) => (
          <strong lang={code} dir={dir}>
            {label}
          </strong>
        ),
      ],
      [
        "Script Direction",
        ({ dir }) => <Tag>{dir === "rtl" ? "RTL (Right-to-Left)" : "LTR (Left-to-Right)"}</Tag>,
      ],
    ]}
  />
);

const Stations = () => (
  <CardTable
    title="Where to Go for Every Action"
    subtitle="Walk up to objects in the 3D world and click them directly"
    rows={PROXIMITY_SHELVES}
    columns={[
      ["What to Click", ({ station }) => <strong>{station}</strong>],
      ["Where It Is", ({ location }) => location],
      ["How to Open", ({ range }) => <Tag>{range}</Tag>],
      ["What You Can Do There", ({ purpose }) => purpose],
    ]}
  />
);

/**
 * Adding an id here makes it basic everywhere: LazyGuideTables and LiveContentTable both ask
 * isBasicGuideTable before they load anything.
 */
const TABLES = new Map([
  ["ONBOARDING_STEPS", FirstSteps],
  ["CONTROLS_REFERENCE", Controls],
  ["SUPPORTED_LOCALES", Languages],
  ["PROXIMITY_SHELVES", Stations],
]);

/** These tables need no game content, so the page shows them at once. */
export const isBasicGuideTable = (tableId: string) => TABLES.has(tableId);

/**
 * An id outside the map draws nothing instead of failing.
 */
export function GuideBasicsTables({ tableKey }: { tableKey: string }) {
  const Table = TABLES.get(tableKey);
  return Table ? <Table /> : null;
}
