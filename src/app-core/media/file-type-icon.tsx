/** A sheet of paper with the file's extension on it. */
export function AppCore_FileTypeIcon({ extension }: { extension?: string | null }) {
  // Just the first dot goes: ".pdf" becomes "pdf", ".tar.gz" becomes "tar.gz". Without an
  // extension the text is empty and the sheet stays blank. A text of four or more characters is
  // fitted to a width of 34.
  const text = extension?.replace(".", "") ?? "";
  return (
    <svg width="50" height="65" viewBox="0 0 50 65" aria-hidden="true">
      <path d="M5 0h30l15 15v45a5 5 0 0 1-5 5H5a5 5 0 0 1-5-5V5a5 5 0 0 1 5-5z" fill="#dce8f7" />
      <path d="M35 0l15 15H40a5 5 0 0 1-5-5z" fill="#a9c2e0" />
      {text && (
        <text
          x="12.5"
          y="45"
          fontSize="17.5"
          fontWeight="700"
          fontFamily="var(--font-medium)"
          fill="var(--grey1)"
          textLength={text.length > 3 ? 34 : undefined}
          lengthAdjust="spacingAndGlyphs"
        >
          {text}
        </text>
      )}
    </svg>
  );
}
