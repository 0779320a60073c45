import { LiveContentTable, TABLE_IDS } from "../src/docs/LiveContentTable";

/** Every table that the guide draws from the game's content. */
export function GuideTables() {
  return (
    <main className="makers">
      <h1>The guide's tables</h1>
      <h2>As they stand below a chapter's texts</h2>
      {TABLE_IDS.map((id) => (
        <section key={id} id={id}>
          <h3>{id}</h3>
          <LiveContentTable tableKey={id} />
        </section>
      ))}
    </main>
  );
}
