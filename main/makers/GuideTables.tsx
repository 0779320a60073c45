import { LiveContentTable, TABLE_IDS } from "../src/docs/LiveContentTable";

/** Every table that the guide draws from the game's content. */
export function GuideTables() {
  return (
    <main className="makers">
      <h1>The guide's tables</h1>
      {TABLE_IDS.map((id) => (
        <section key={id} id={id}>
          <LiveContentTable tableKey={id} />
        </section>
      ))}
    </main>
  );
}
