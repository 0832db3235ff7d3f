/*
 * Holds the guides of the help window as plain data: an id, a title and a ready-made body for
 * each. HelpDialog maps over the list to make its topic buttons, then finds the chosen guide by id
 * and shows its body. The bodies are elements built once, when the module loads, so they are the
 * same at every opening and can't depend on state or props. The guide to order notes has a module
 * of its own, because its examples are shared with a test.
 */
import type { ReactNode } from 'react';
import { noteTagsGuide } from './noteTagsGuide';

/**
 * The id is both the value that HelpDialog searches for and the React key of the button and the
 * page, so it must be unique: with a duplicate, the search would stop at the first one. It must
 * not be 'support' either, since that button relies on finding no guide. HelpDialog takes its page
 * as a plain string, so the compiler doesn't notice a renamed id; a caller that still passes the
 * old one gets the support page. The title serves as button label, page heading and dialog title.
 */
type Guide = { id: string; title: string; body: ReactNode };

/**
 * The order here is the order of the buttons under "Guides". With the page 'r-values', for
 * example, the search passes three entries and stops at the fourth, "Results in R"; an unknown id
 * passes all seven and yields undefined. The texts quote menus, buttons and settings word for
 * word, so a renamed label has to be changed here too: "Import new Trades lists automatically" and
 * "Ask before importing", for instance, are the labels of the switches in ImportCard. Nothing
 * links the two, so neither the compiler nor the test of the example notes would tell of a
 * difference.
 */
export const GUIDES: readonly Guide[] = [
  {
    id: 'sierra-import',
    title: 'Import trades from Sierra Chart',
    body: (
      <>
        <p>Sierra Chart can save its list of finished trades as a text file. Kestrune reads that file.</p>
        <ol>
          <li>
            In Sierra Chart, open <b>Trade → Trade Activity Log</b> and click the <b>Trades</b> tab.
          </li>
          <li>Pick the account and the dates you want.</li>
          <li>
            Choose <b>File → Save Log As → Text File</b> and save it anywhere.
          </li>
          <li>
            In Kestrune, choose <b>Data → Import Trades list…</b> and pick the file.
          </li>
        </ol>
        <p>
          You can import the same file again at any time. Trades that are already in your journal are skipped, and
          trades that you deleted stay deleted. Positions that were still open when the file was saved are left out;
          import again after they close.
        </p>
      </>
    ),
  },
  {
    id: 'auto-import',
    title: 'Import automatically',
    body: (
      <>
        <p>Kestrune can watch the folder where you save your Trades lists and import each new one by itself.</p>
        <ol>
          <li>
            Open <b>Settings → Import</b> and switch on <b>Import new Trades lists automatically</b>.
          </li>
          <li>Choose the folder to watch. If you have imported a Trades list by hand, its folder is chosen already.</li>
          <li>Save your Trades list from Sierra Chart into that folder. Its trades arrive within a few seconds.</li>
        </ol>
        <p>
          With <b>Ask before importing</b> on, Kestrune first shows you which files are new and how many trades each one
          brings. Switch it off to have them imported without a question.
        </p>
      </>
    ),
  },
  { id: 'note-tags', title: 'Tag trades automatically', body: noteTagsGuide },
  {
    id: 'r-values',
    title: 'Results in R',
    body: (
      <>
        <p>
          R is a trade’s result measured against what you risked on it. Risk $100 and make $200, and the trade made 2R;
          lose the $100, and it made -1R. That makes trades of different sizes comparable.
        </p>
        <ul>
          <li>
            R needs the trade’s initial risk. It comes from the trade’s stop. Add a missing stop, or type the risk
            itself, with <b>Edit trade</b>.
          </li>
          <li>
            The <b>$</b> and <b>R</b> buttons in the filter bar switch your results between dollars and R.
          </li>
          <li>
            <b>Settings → Risk → R-value</b> decides whether R counts commissions (net) or leaves them out (gross).
          </li>
          <li>
            A trade without a stop or a risk shows a dash and stays out of totals in R, unless you set a{' '}
            <b>Default risk</b> in <b>Settings → Risk</b>.
          </li>
        </ul>
      </>
    ),
  },
  {
    id: 'backups',
    title: 'Backups and restore',
    body: (
      <>
        <p>A backup is a folder that holds your whole journal: trades, notes, settings and screenshots.</p>
        <ul>
          <li>
            <b>Settings → Backup → Back up daily</b> makes one each day while Kestrune is open. <b>Back up now</b> makes
            one at once.
          </li>
          <li>
            <b>Keep</b> sets how many backups stay. The oldest ones are removed, but never the last copy of a
            screenshot.
          </li>
          <li>
            <b>Restore</b> puts the journal back as it was in that backup. Kestrune first makes a safety copy of the
            journal as it is now, so you can go back. It stays for 30 days.
          </li>
        </ul>
        <p>
          A backup on the same disk doesn’t help when the disk fails. Keep a copy of the backup folder elsewhere, on
          another drive or in a cloud folder.
        </p>
      </>
    ),
  },
  {
    id: 'move-pc',
    title: 'Move to another PC',
    body: (
      <>
        <p>Your journal moves with a backup.</p>
        <ol>
          <li>
            On the old PC, choose <b>Settings → Backup → Back up now</b>.
          </li>
          <li>Copy the newest folder in your backup folder to the new PC, on a USB drive for example.</li>
          <li>Install Kestrune on the new PC. Use the same version or a newer one.</li>
          <li>
            In <b>Settings → Backup</b>, set <b>Backup folder</b> to the folder that holds the copy.
          </li>
          <li>
            Choose <b>Restore</b> beside the backup.
          </li>
          <li>
            Set up Sierra Chart and the Kestrune Fillwire study again, and check the folders in <b>Settings</b>: they
            may be elsewhere on this PC.
          </li>
        </ol>
        <p>
          A restore replaces the journal on the new PC; it doesn’t merge the two. The window’s own arrangement (panes,
          columns, colours, profile) stays behind. CSV, JSON and PDF exports are for reading and can’t be brought back
          in.
        </p>
      </>
    ),
  },
  {
    id: 'reports',
    title: 'PDF reports',
    body: (
      <>
        <p>There are five ways to a PDF:</p>
        <ul>
          <li>
            <b>Data → Export PDF report</b> covers all trades that pass the filter.
          </li>
          <li>
            On the <b>Trades</b> page, tick some trades and choose <b>Export PDF</b> to report on those only.
          </li>
          <li>
            On the <b>Reports</b> page, <b>Export PDF</b> saves the month or week on show.
          </li>
          <li>
            Open a day and choose <b>Share as PDF</b> for its result, running P&L and trades.
          </li>
          <li>
            <b>Data → Daily P&L PDF…</b> makes a card of one day’s P&L to share.
          </li>
        </ul>
        <p>
          <b>Settings → PDF reports</b> sets the colours, the order of the trades and what to leave out.
        </p>
      </>
    ),
  },
];
