/*
 * Holds the English privacy policy as data, without markup. privacy-policy.tsx draws the title,
 * the date and the introduction, then the sections in the order given here, and the contact
 * section at the end. Order carries meaning: a part belongs to the subheading before it simply
 * because it follows it. The support address and website are not written here, since the page adds
 * them from the settings below the contact text.
 */
import type { PolicyText } from "./policy-text.ts";

/**
 * Some sentences rely on where things are drawn: "the last update above" needs the date before the
 * introduction, and "the address below" needs the contact section at the end. The texts also serve
 * as React keys, so two equal paragraphs in the introduction, two equal headings, two equal parts
 * in one section or two equal items in one list would clash. A subheading takes a single paragraph
 * as its text; where a list or more paragraphs follow, as under "Your account", it stands without
 * text and they come as separate parts after it. The sentence that leads into a list is likewise a
 * part of its own.
 */
export const englishPolicy: PolicyText = {
  title: "Quelby Privacy Policy",
  lastUpdate: "Last updated: December 2026",
  introduction: [
    "Quelby Ltd (“we”, “us”) makes this app for people who work on site. This policy explains what information the app collects when you use it, what it is used for, who gets to see it, and what you can decide yourself.",
    "In most cases you use the app because your organisation asked you to. Your organisation decides what you record with it and how long that is kept; we keep and process it on your organisation's behalf.",
    "We may change this policy. The date of the last update above shows when we last did. If you go on using the app after a change, the new version applies to you.",
    "The store from which you installed the app has a privacy policy of its own. This policy does not cover what the store collects.",
  ],
  sections: [
    {
      heading: "What we collect",
      parts: [
        "The app collects information in several ways: you type it in, your organisation gives it to us, or your device provides it while you work.",
        {
          subheading: "Personal data",
          text: "Your name, your e-mail address, your job title, your picture and your teams, and whatever you write or attach while you work: answers in reports, comments, notes, signatures, photos, videos and files. You don't have to give any of it, but without it some parts of the app will not work for you.",
        },
        {
          subheading: "Derivative data",
          text: "Our servers record what your use of the app brings with it: the times at which you signed in and sent data, the pages that you opened, the actions that you took, and your network address.",
        },
        {
          subheading: "Geo-location",
          text: "If you allow it, the app uses your position while it is open: to show the locations near you, and to note where a report was made. You can withdraw the permission in the settings of your device at any time.",
        },
        {
          subheading: "Access to device features",
          text: "The app asks before it uses your camera, your photo library, your microphone or your device's storage. It uses them only to take or choose what you want to attach, to scan codes, and to keep your work on the device until it has been sent.",
        },
        {
          subheading: "Device data",
          text: "The kind of device that you use, its operating system and its version, the version of the app, the language that you set, and technical details of errors. They help us to find and repair faults.",
        },
        {
          subheading: "Push notifications",
          text: "If you allow them, we send messages to your device about work that concerns you. For this the device is registered under a code that is made from your e-mail address and cannot be turned back into it. You can switch the messages off in the settings of your device.",
        },
        {
          subheading: "Data from third parties",
          text: "Your organisation may give us information about you, such as your name, your e-mail address and your teams, so that your account is ready when you first sign in. If you sign in through another service, that service tells us who you are.",
        },
      ],
    },
    {
      heading: "What we use it for",
      parts: [
        "Knowing who you are and what you are working on lets the app show you the right things. We use your information to:",
        {
          numbered: true,
          list: [
            "create your account, sign you in and keep your account safe;",
            "show you your tasks, locations and reports, also when there is no network;",
            "pass your reports, comments and files on to the colleagues they are meant for;",
            "tell you about work that concerns you, by push notification or e-mail;",
            "answer you when you ask for help;",
            "find faults and misuse, and repair or stop them;",
            "understand how the app is used, and make it better.",
          ],
        },
      ],
    },
    {
      heading: "Who gets to see it",
      parts: [
        "We do not sell your information. We share it only in these cases:",
        {
          subheading: "Legal obligations",
          text: "When the law requires it, or when it is needed to protect somebody's rights, property or safety.",
        },
        {
          subheading: "Service providers",
          text: "Companies that work for us, for example by running servers, storing files, delivering messages or collecting error reports. They may use your information only for that work.",
        },
        {
          subheading: "Other users",
          text: "Colleagues in your organisation see your name, your picture and what you record and write in the app, as far as their rights allow.",
        },
        {
          subheading: "Affiliates",
          text: "Companies that belong to the same group as we do. We require them to keep to this policy.",
        },
        {
          subheading: "Business partners",
          text: "Partners through whom your organisation bought the app may see what they need in order to support it.",
        },
        {
          subheading: "Sale or bankruptcy",
          text: "If our company is sold, merged or wound up, your information may pass to whoever takes over the service. They remain bound by this policy.",
        },
        "We are not responsible for what third parties do with information that you give them yourself, for instance on web sites that you open from the app.",
      ],
    },
    {
      heading: "Tracking technologies",
      parts: [
        {
          subheading: "Cookies and web beacons",
          text: "The page on which you sign in uses cookies to recognise you. The app itself keeps what it needs in the storage of your device. We may use small invisible pictures, called web beacons, to end your session when you log out and to see whether an e-mail has arrived. You can refuse cookies in your browser; you may then have to sign in more often.",
        },
      ],
    },
    {
      heading: "Security of your information",
      parts: [
        "We protect your information with technical and organisational measures: it is encrypted on its way to our servers, and only people who need it for their work can reach it. No measure is perfect, and no way of sending data can be guaranteed against every attack. Please keep your password to yourself, and log out of devices that other people use.",
      ],
    },
    {
      heading: "Children under 13",
      parts: [
        "The app is made for people at work. We do not knowingly collect information from children under 13. If you learn that a child has given us information, please tell us, and we will delete it.",
      ],
    },
    {
      heading: "What you can decide",
      parts: [
        { subheading: "Your account" },
        "You can see or change the information in your account at any time:",
        {
          list: [
            "open the settings of the app and change your details there;",
            "ask your organisation's administrator;",
            "write to us at the address below.",
          ],
        },
        "If you ask for it, your organisation or we will close your account and delete its information from our active databases. We may keep some of it to prevent fraud, to solve problems, to help with an investigation, or because the law requires it.",
        { subheading: "E-mails and other messages" },
        "If you no longer want to hear from us, you can:",
        {
          list: [
            "switch off notifications in the settings of your device;",
            "follow the link at the end of an e-mail from us;",
            "write to us at the address below.",
          ],
        },
        "If you no longer want messages from third parties, please ask them directly.",
      ],
    },
  ],
  contact: {
    heading: "Contact us",
    text: "If you have a question or a comment about this policy, please write to us:",
  },
};
