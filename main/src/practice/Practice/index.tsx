export default function Practice() {
  return <main className="opening">Sample</main>;
}
