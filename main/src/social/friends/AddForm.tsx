import { HudButton } from "../../ui/HudButton";
import type { IconName } from "../../ui/icons";

interface AddFormProps {
  value: string;
  maxLength: number;
  label: string;
  placeholder?: string;
  button: string;
  icon?: IconName;
  disabled: boolean;
  onChange(value: string): void;
  onSubmit(): void;
}

/** One field for a user name or a code, and the button beside it. */
export function AddForm(props: AddFormProps) {
  const { value, maxLength, label, placeholder = label, button, icon, disabled, onChange, onSubmit } = props;
  return (
    <form
      className="friends-add"
      onSubmit={(event) => {
        event.preventDefault();
        if (!disabled) onSubmit();
      }}
    >
      <div className="field">
        <input
          value={value}
          maxLength={maxLength}
          autoCapitalize="none"
          spellCheck={false}
          // The words before one types read as all others do.
          dir={value ? "ltr" : undefined}
          placeholder={placeholder}
          aria-label={label}
          onChange={(event) => onChange(event.target.value)}
        />
      </div>
      <HudButton icon={icon} disabled={disabled} onPress={onSubmit}>
        {button}
      </HudButton>
    </form>
  );
}
