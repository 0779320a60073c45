import type { ReactNode } from "react";
import { HudButton } from "./HudButton";
import "./content-tables.css";

/** A column's heading, and what it says of a row. */
export type Column<Row> = readonly [heading: string, cell: (row: Row) => ReactNode];

/** A list, or a content table in its own order. */
type Rows<Row> = readonly Row[] | Readonly<Record<string, Row>>;

interface ContentTableProps<Row> {
  rows: Rows<Row>;
  columns: readonly Column<Row>[];
}

export function ContentTable<Row>({ rows, columns }: ContentTableProps<Row>) {
  return (
    <table className="content-table">
      <thead>
        <tr>
          {columns.map(([heading]) => (
            <th key={heading} scope="col">
              {heading}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {Object.entries(rows).map(([key, row]) => (
          <tr key={key}>
            {columns.map(([heading, cell]) => (
              <Cell key={heading} heading={heading}>
                {cell(row)}
              </Cell>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}

/** In characters: "Lv 10+" and "100% Critter-Proof" stay on one line. */
const ONE_LINE = 18;

function Cell({ heading, children }: { heading: string; children: ReactNode }) {
  const isShort = typeof children === "string" && children.length <= ONE_LINE;
  return (
    <td data-heading={heading} className={isShort ? "one-line" : undefined}>
      {children}
    </td>
  );
}

interface SidewaysProps {
  /** Names it for those who scroll it with the keyboard. No landmark: a page can show one table twice. */
  label: string;
  children: ReactNode;
}

/** Scrolls sideways what is wider than its place. */
export function Sideways({ label, children }: SidewaysProps) {
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it only while it has the focus
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for controls
    <div role="group" className="content-sideways" aria-label={label} tabIndex={0}>
      {children}
    </div>
  );
}

interface TableCardProps {
  title: string;
  /** The line beside the title, or a row of buttons. */
  subtitle?: ReactNode;
  children: ReactNode;
}

/** The tables are in English in every language of the guide. */
export function TableCard({ title, subtitle, children }: TableCardProps) {
  return (
    <div className="content-card" lang="en" dir="ltr">
      <div className="content-card-head">
        <strong>{title}</strong>
        {typeof subtitle === "string" ? <span>{subtitle}</span> : subtitle}
      </div>
      {children}
    </div>
  );
}

interface CardTableProps<Row> extends ContentTableProps<Row>, Omit<TableCardProps, "children"> {
  /** Stands below the table, inside the card. */
  children?: ReactNode;
}

export function CardTable<Row>({ title, subtitle, rows, columns, children }: CardTableProps<Row>) {
  return (
    <TableCard title={title} subtitle={subtitle}>
      <Sideways label={title}>
        <ContentTable rows={rows} columns={columns} />
      </Sideways>
      {children}
    </TableCard>
  );
}

interface PlainTableProps<Row> extends ContentTableProps<Row> {
  lead: string;
}

export function PlainTable<Row>({ lead, rows, columns }: PlainTableProps<Row>) {
  return (
    <div className="content-card content-card--plain" lang="en" dir="ltr">
      <p>{lead}</p>
      <ContentTable rows={rows} columns={columns} />
    </div>
  );
}

interface ChipGridProps extends Omit<TableCardProps, "children"> {
  chips: readonly (readonly [label: string, value: string])[];
}

export function ChipGrid({ title, subtitle, chips }: ChipGridProps) {
  return (
    <TableCard title={title} subtitle={subtitle}>
      <dl className="content-chips">
        {chips.map(([label, value]) => (
          <div key={`${label} ${value}`}>
            <dt>{label}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
    </TableCard>
  );
}

interface FilterButtonsProps<Id extends string> {
  /** What they choose from. */
  label: string;
  filters: readonly (readonly [id: Id, label: string])[];
  active: Id;
  choose(id: NoInfer<Id>): void;
}

export function FilterButtons<Id extends string>({ label, filters, active, choose }: FilterButtonsProps<Id>) {
  return (
    <fieldset className="content-filters" aria-label={label}>
      {filters.map(([id, text]) => (
        <HudButton key={id} pressed={id === active} onPress={() => choose(id)}>
          {text}
        </HudButton>
      ))}
    </fieldset>
  );
}

export function Tag({ bright = false, children }: { bright?: boolean; children: ReactNode }) {
  return <span className={bright ? "tag tag--bright" : "tag"}>{children}</span>;
}

/** The first of what a thing takes: this level or any above it. */
export const levelFrom = (level: number) => `Lv ${level}+`;
