/** An open book with a ribbon. */
export function BookIcon() {
  // Hidden from screen readers and out of the tab order, so whatever holds the icon must bring its
  // own name. Its lines take the surrounding text colour.
  return (
    <svg
      className="quest-book-icon"
      width="24"
      height="24"
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth="1.7"
      strokeLinejoin="round"
      aria-hidden="true"
      focusable="false"
    >
      <path d="M12 6.500C10 4.700 6.500 4.300 3 4.800v13.400c3.500-.5 7-.1 9 1.700 2-1.800 5.500-2.200 9-1.700V4.800c-3.500-.5-7-.1-9 1.700z" />
      <path d="M12 6.500v13.400M15.500 4.900v6l1.600-1.400 1.600 1.400v-6" />
    </svg>
  );
}
