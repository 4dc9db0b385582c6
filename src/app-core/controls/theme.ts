/** Colours of the controls for code that draws for itself. Each names a variable, so a customer's theme holds. */
export type ControlsTheme = { [setting: string]: string };

export const controlsTheme: ControlsTheme = {
  fontFamily: "var(--font-medium)",
  primaryColor: "var(--primary-color)",
  accentColor: "var(--primary-color)",
  tabsBackground: "var(--lightGrey)",
  tabsText: "var(--grey6)",
  tabsSelectedText: "var(--darkGrey)",
  checkBoxBox: "var(--grey1)",
  checkBoxLabel: "var(--grey1)",
  checkBoxTicked: "var(--green)",
  radioButtonBorder: "var(--grey1)",
  radioButtonLabel: "var(--grey1)",
  radioButtonSelected: "var(--green)",
  raisedButtonText: "var(--primary-color)",
  raisedButtonSecondary: "var(--blue)",
  chipBackground: "var(--grey6)",
};
