/*
 * Supplies the wording for inviting a friend by e-mail, one block of five strings for each
 * language. invite.tsx hands the table to I18N_pick together with the current language and takes
 * the invalid text from the result when the server has rejected the address. The table is plain
 * constant data: nothing is computed or changed at run time, and the sentences have no
 * placeholders to fill in.
 */
import type { LanguageTexts } from "../../i18n/inline-texts.ts";

/**
 * The fields are required strings, so a language block that leaves one out fails the type check
 * instead of showing a gap on the page.
 */
type InviteTexts = { title: string; description: string; hint: string; button: string; invalid: string };

/**
 * In each language the description quotes the button label word for word, for example "Invite" in
 * English and "Einladen" in German. Whoever rewords a button has to change the description of that
 * language with it, or the instructions name a button that is not on the page. The keys join
 * language and region, except uk, which stands alone; they have to stay as they are because the
 * texts are looked up by them.
 */
export const inviteTexts: LanguageTexts<InviteTexts> = {
  enGB: {
    title: "Invite a friend",
    description: 'Enter your friend\'s email address in to the form below and click "Invite"',
    hint: "Email",
    button: "Invite",
    invalid: "Email address must be valid",
  },
  deDE: {
    title: "Einen Freund einladen",
    description:
      'Geben Sie die E-Mail-Adresse(n) Ihres Freundes / Ihrer Freunde in das untenstehende Formular ein und drücken Sie auf "Einladen"',
    hint: "E-Mail",
    button: "Einladen",
    invalid: "Gültige E-Mail-Adresse erforderlich",
  },
  esES: {
    title: "Invitar a un amigo",
    description: "Escriba el correo electrónico de un amigo en el campo de texto y cliquee “Invitar”",
    hint: "Correo electrónico",
    button: "Invitar",
    invalid: "El correo electrónico no es válido",
  },
  frFR: {
    title: "Inviter un ami",
    description:
      'Saisissez l\'adresse e-mail de votre ami dans le formulaire ci-dessous et cliquez sur "Inviter"',
    hint: "E-mail",
    button: "Inviter",
    invalid: "L'adresse e-mail doit être valide",
  },
  ptBR: {
    title: "Convidar um amigo",
    description: 'Escreva o Email de um amigo abaixo e clique "Convidar"',
    hint: "E-mail",
    button: "Convidar",
    invalid: "Email têm que ser válido",
  },
  ptPT: {
    title: "Convidar um amigo",
    description: 'Escreve o Email de um amigo abaixo e clica "Convidar"',
    hint: "E-mail",
    button: "Convidar",
    invalid: "Email têm que ser válido",
  },
  itIT: {
    title: "Invita un amico",
    description: 'Inserisci l\'indirizzo e-mail del tuo amico nel modulo sottostante e clicca su "Invita"',
    hint: "E-mail",
    button: "Invita",
    invalid: "L'indirizzo e-mail deve essere valido",
  },
  zhCN: {
    title: "邀请朋友",
    description: "在下面的表单中输入您朋友的电子邮件地址，然后单击“邀请”",
    hint: "邮件",
    button: "邀请",
    invalid: "必须为有效的电子邮件地址",
  },
  ruRU: {
    title: "Пригласить друга",
    description: 'Укажите адрес эл. почты своего друга в форме ниже и нажмите "Пригласить"',
    hint: "Эл. почта",
    button: "Пригласить",
    invalid: "Адрес эл. почты должен быть действительным",
  },
  srSP: {
    title: "Pozovi prijatelja",
    description: "Unesite adresu e-pošte svog prijatelja u obrazac ispod i kliknite na „Pozovi”",
    hint: "E-pošta",
    button: "Pozovi",
    invalid: "Adresa e-pošte mora da bude važeća",
  },
  elGR: {
    title: "Προσκαλέστε έναν φίλο",
    description:
      'Εισαγάγετε τη διεύθυνση email του φίλου σας στην παρακάτω φόρμα και κάντε κλικ στο "Πρόσκληση"',
    hint: "Email",
    button: "Πρόσκληση",
    invalid: "Η διεύθυνση email πρέπει να είναι έγκυρη",
  },
  uk: {
    title: "Запросити друга",
    description: 'Введіть адресу електронної пошти вашого друга у форму нижче та натисніть "Запросити"',
    hint: "Електронна пошта",
    button: "Запросити",
    invalid: "Адреса електронної пошти має бути дійсною",
  },
};
