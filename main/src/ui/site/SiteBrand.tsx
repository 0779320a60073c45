/** The way home, from every page of the site. */
export function SiteBrand({ label = "Brindova home", href = "/" }: { label?: string; href?: string }) {
  return (
    <a className="site-brand" href={href} aria-label={label}>
      <img src="/mark.svg" alt="" width="30" height="30" />
      <span>brindova</span>
    </a>
  );
}
