export default function Vavivid({ initialMode }: { initialMode: string }) {
  return <main className="opening">{initialMode}</main>;
}
