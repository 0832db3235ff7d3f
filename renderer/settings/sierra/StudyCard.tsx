/*
 * Shows the switch for importing from the study, its folders, the charts that have run it and the
 * request to re-send trades. The state comes from useStudyState, which polls for it. Actions that
 * answer a new state hand their promise to take, which shows the answer without waiting for the
 * next poll. Opening a folder goes straight to the bridge, as no new state is taken from it.
 */
import { FolderOpen } from 'lucide-react';
import { kestrune } from '../../../bridge/client';
import type { StudyState } from '../../../shared/settings/study';
import { Button } from '../../kit/buttons/Button';
import { IconButton } from '../../kit/buttons/IconButton';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { SettingRow } from '../../kit/rows/SettingRow';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { CardMessage } from '../rows/CardLine';
import { FolderList } from '../rows/FolderList';
import { FolderPath } from '../rows/FolderPath';
import { SwitchRow } from '../rows/SwitchRow';
import { openSection } from '../settingsSections';
import { StudyCharts } from './StudyCharts';
import { resendText } from './studyTexts';
import { useStudyState } from './useStudyState';

/** The link with the companion study: its trades, its folders and the charts that run it. */
export function StudyCard() {
  const { polled, isResending, take } = useStudyState();
  // A failed poll leaves this null, so the card first appears with the first poll that succeeds.
  if (polled === null) return null;
  // The ages of the charts are counted from answeredAt, the time of the last poll that was shown,
  // and not from the time of the render. A chart seen 10 s before that poll keeps reading "10 s
  // ago" until the next one. The answer of an action replaces the study but leaves this time as it
  // is.
  const { study, answeredAt } = polled;
  // Undefined means that nothing stands in the way. Otherwise the text both disables the button
  // and explains it in the title. A re-send under way disables the button too, but without a
  // title.
  const whyNoResend = resendRefusal(study);
  return (
    <SettingsCard title="Sierra Chart study">
      <SwitchRow
        label="Import trades from the Kestrune Fillwire study"
        help="Closed trades appear here within seconds of leaving Sierra Chart."
        more="Add the study to each Sierra Chart chart you trade from. Trades come with the stop and target attached to the entry. A trade also in a Trades list import is kept once."
        checked={study.enabled}
        onChange={(enabled) => take(kestrune.setStudySyncEnabled(enabled))}
      />
      <SettingRow
        label="Study folders"
        help={
          <>
            <MainFolder study={study} />
            Running more than one Sierra Chart? Add each install whose charts run the study.
          </>
        }
        more="Pick the other install's folder (e.g. C:\SierraChart2), its Data folder or its Data\Kestrune folder. Trades from the study on that install's charts are imported too; its price data and screenshots are read as well (the same list as Other Sierra Chart installs under MFE / MAE)."
        below={
          <FolderList
            folders={study.folders.filter(({ path }) => path !== study.folder)}
            onOpen={(path) => kestrune.openStudyFolder(path)}
            onRemove={(path) => take(kestrune.removeStudyFolder(path))}
          />
        }
      >
        {study.found && (
          <IconButton
            icon={FolderOpen}
            label="Open the study folder"
            title="Open in File Explorer"
            onClick={() => kestrune.openStudyFolder()}
          />
        )}
        <Button onClick={() => take(kestrune.addStudyFolder())}>Add folder…</Button>
      </SettingRow>
      <SettingRow
        label="Charts"
        help={study.charts.length === 0 && 'No chart has run the study yet.'}
        below={<StudyCharts charts={study.charts} now={answeredAt} />}
      >
        {null}
      </SettingRow>
      <SettingRow
        label="Ask Sierra Chart to re-send"
        help="Each connected chart sends every trade loaded in it again."
        more="Trades missing from the journal come back; deleted ones only with “Allow deleted trades to be imported again” on."
        below={
          study.resend && (
            <p role="status" className="small">
              {resendText(study.resend)}
            </p>
          )
        }
      >
        <Button
          disabled={whyNoResend !== undefined || isResending}
          title={whyNoResend}
          onClick={() => take(kestrune.resendStudyTrades())}
        >
          Re-send
        </Button>
      </SettingRow>
      {study.problem && <CardMessage failed>{study.problem}</CardMessage>}
    </SettingsCard>
  );
}

/**
 * The path is shown whenever there is one, found or not. A study folder that isn't found has three
 * cases: with price files in the Data folder only a plain note appears, as the study has yet to
 * make its folder; a Data folder without them, or one that is absent or null, gives an error and a
 * link to the section where it is chosen.
 */
function MainFolder({ study: { folder, found, dataFolder } }: { study: StudyState }) {
  return (
    <>
      {folder !== null && <FolderPath>{folder}</FolderPath>}
      {!found &&
        (dataFolder?.hasPrices ? (
          <>
            Not there yet: the study makes it when it first runs.
            <br />
          </>
        ) : (
          <span className="error">
            {dataFolder?.found
              ? "No price files in Sierra Chart's Data folder."
              : "Sierra Chart's Data folder wasn't found."}{' '}
            <LinkButton onClick={() => openSection('mfeMae')}>Choose it under MFE / MAE.</LinkButton>
            <br />
          </span>
        ))}
    </>
  );
}

/**
 * The switch is checked before the charts, so with importing off and no chart connected the advice
 * is to turn it on first. One connected chart among several is enough, and an empty list counts as
 * no chart running.
 */
function resendRefusal({ enabled, charts }: StudyState): string | undefined {
  if (!enabled) return 'Turn on importing trades from the study first';
  return charts.some(({ connected }) => connected) ? undefined : 'No chart is running the study';
}
