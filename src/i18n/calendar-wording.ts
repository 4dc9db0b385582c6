import type { Dayjs } from "dayjs";

type Day = "lastWeek" | "lastDay" | "sameDay" | "nextDay" | "nextWeek" | "sameElse";

/** How a date near now is told, as formats of the date library. A function gives the finished text. */
type CalendarWording = Record<Day, string | ((this: Dayjs) => string)>;

/** "Last" before a weekday: the names from Monday to Friday are feminine. */
const lastInPortuguese = (date: Dayjs) =>
  date.day() === 0 || date.day() === 6 ? "[Último] dddd" : "[Última] dddd";

const portuguese: CalendarWording = {
  lastWeek() {
    return this.format(`${lastInPortuguese(this)} [às] LT`);
  },
  lastDay: "[Ontem às] LT",
  sameDay: "[Hoje às] LT",
  nextDay: "[Amanhã às] LT",
  nextWeek: "dddd [às] LT",
  sameElse: "L",
};

/** "a la 1:05", but "a las 2:05". */
const spanish = (day: string) =>
  function (this: Dayjs): string {
    return this.format(`${day} ${this.hour() === 1 ? "[a la]" : "[a las]"} LT`);
  };

/** "Last" before each weekday, Sunday first, in languages of which the date library knows nothing. */
const lastByWeekday: { readonly [language: string]: readonly string[] } = {
  "it-IT": ["Scorsa", "Scorso", "Scorso", "Scorso", "Scorso", "Scorso", "Scorso"],
  "ru-RU": ["Прошлое", "Прошлый", "Прошлый", "Прошлая", "Прошлый", "Прошлая", "Прошлая"],
  "sr-SP": ["Prošla", "Prošli", "Prošli", "Prošla", "Prošli", "Prošli", "Prošla"],
  uk: ["Минула", "Минулий", "Минулий", "Минула", "Минулий", "Минула", "Минула"],
};

/** "Last", where it changes with the weekday. */
export function lastBefore(weekday: number, language: string): string | undefined {
  return Object.hasOwn(lastByWeekday, language) ? lastByWeekday[language]![weekday] : undefined;
}

/** "Last Monday", in languages in which no one word before the weekday says it. */
export function lastWeekday(date: Dayjs): string | undefined {
  switch (date.locale()) {
    case "es":
      return date.format("dddd [pasado]");
    case "fr":
      return date.format("dddd [dernier]");
    case "pt":
    case "pt-br":
      return date.format(lastInPortuguese(date));
  }
}

export const calendarWording = {
  "en-gb": {
    lastWeek: "[Last] dddd [at] LT",
    lastDay: "[Yesterday at] LT",
    sameDay: "[Today at] LT",
    nextDay: "[Tomorrow at] LT",
    nextWeek: "dddd [at] LT",
    sameElse: "L",
  },
  de: {
    lastWeek: "[Letzten] dddd [um] LT [Uhr]",
    lastDay: "[Gestern um] LT [Uhr]",
    sameDay: "[Heute um] LT [Uhr]",
    nextDay: "[Morgen um] LT [Uhr]",
    nextWeek: "dddd [um] LT [Uhr]",
    sameElse: "L",
  },
  es: {
    lastWeek: spanish("[El] dddd [pasado]"),
    lastDay: spanish("[Ayer]"),
    sameDay: spanish("[Hoy]"),
    nextDay: spanish("[Mañana]"),
    nextWeek: spanish("[El] dddd"),
    sameElse: "L",
  },
  fr: {
    lastWeek: "dddd [dernier à] LT",
    lastDay: "[Hier à] LT",
    sameDay: "[Aujourd’hui à] LT",
    nextDay: "[Demain à] LT",
    nextWeek: "dddd [à] LT",
    sameElse: "L",
  },
  pt: portuguese,
  "pt-br": portuguese,
} satisfies Record<string, CalendarWording>;
