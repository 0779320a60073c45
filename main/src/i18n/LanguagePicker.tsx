/*
 * Draws a labelled select with the languages on offer and switches the whole interface through the
 * i18n provider, which holds the chosen locale; the picker keeps no state of its own.
 */
import { useI18n } from "./provider";

interface LanguagePickerProps {
  /**
   * Ties the label to the select, so two pickers on one page need different ids.
   */
  id?: string;
  className?: string;
  /** Keeps the label for assistive technology only. */
  compact?: boolean;
  onLocaleChange?(code: string): void;
}

export function LanguagePicker({
  id = "brindova-language-picker",
  className = "",
  compact = false,
  onLocaleChange,
}: LanguagePickerProps) {
  const { locale, options, setLocale, t } = useI18n();
  const choose = (code: string) => {
    // The provider is told first, and the caller's callback runs after that.
    setLocale(code);
    onLocaleChange?.(code);
  };
  return (
    <div className={`wb-lang-picker${compact ? " wb-lang-picker--compact" : ""} ${className}`.trimEnd()}>
      <label htmlFor={id}>{t("common.language", {}, "Language")}</label>
      <select
        id={id}
        value={locale}
        aria-label={t("common.selectLanguage", {}, "Select language")}
        onChange={(event) => choose(event.target.value)}
      >
        {options.map((option) => (
          <option key={option.code} value={option.code} lang={option.code} dir={option.dir}>
            {option.label}
          </option>
        ))}
      </select>
    </div>
  );
}
