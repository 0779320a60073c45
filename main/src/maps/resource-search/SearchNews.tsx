import { useI18n } from "../../i18n";
import { SaidLine } from "../../ui/SaidLine";
import type { ResourceFocusTarget } from "./resolve";
import { whereToSearch } from "./whereToSearch";

/** Says where to search, and when it is near. On the way there the small map has the direction. */
export function SearchNews({ search }: { search: ResourceFocusTarget | null }) {
  const { t } = useI18n();
  return (
    <SaidLine about={search ? `${search.focusId} ${search.status}` : ""}>
      {search ? whereToSearch(t, search) : ""}
    </SaidLine>
  );
}
