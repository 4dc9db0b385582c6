/** Rules of the page's own sheet that hold everywhere, for shadow roots, which that sheet does not reach. */
export const commonStyles = new CSSStyleSheet();

commonStyles.replaceSync(`
  *, ::before, ::after { box-sizing: border-box }
  .Shared__css-has-not-loaded { visibility: hidden }
  [hidden=""] { display: none }
  :focus-visible { outline: none; box-shadow: var(--focus-ring) }
  @media (forced-colors: active) {
    :focus-visible:not([tabindex="-1"]) { outline: 3px solid !important; outline-offset: -3px }
  }
  @media (prefers-reduced-motion: reduce) {
    *, ::before, ::after {
      animation-duration: 0.01ms !important;
      animation-iteration-count: 1 !important;
      transition-duration: 0.01ms !important;
    }
  }
`);
