/**
 * Defines the shape of a policy; a part is a paragraph, a subheading or a list, told apart by
 * being a string or by its property name.
 */
export type PolicyPart =
  string | { subheading: string; text?: string } | { list: string[]; numbered?: boolean };

export type PolicyText = {
  title: string;
  /**
   * The whole line as printed, including its "Last updated" words; it is not parsed as a date.
   */
  lastUpdate: string;
  introduction: string[];
  sections: { heading: string; parts: PolicyPart[] }[];
  /**
   * The text should lead up to an address, because the page puts the support e-mail and website
   * right after it.
   */
  contact: { heading: string; text: string };
};
