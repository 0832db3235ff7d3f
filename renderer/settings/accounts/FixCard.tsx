/*
 * A folding card that puts chosen commission rates on past trades, for one account or all of them,
 * between two dates. The fields together form one CommissionFix, which is both previewed and
 * applied over the bridge. Preview opens the plan once the fields are complete; applying from
 * there closes it, checks the fields again and sends them. The parent hears of it through
 * onApplied and can then load the changed trades.
 */
import { ChevronDown } from 'lucide-react';
import { useMemo, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import type { Account } from '../../../shared/accounts/accounts';
import type { CommissionProduct } from '../../../shared/accounts/commissionProducts';
import { withRate } from '../../../shared/accounts/commissionRates';
import type { CommissionFix } from '../../../shared/accounts/commissions';
import { localDay } from '../../../shared/time/days';
import { Button } from '../../kit/buttons/Button';
import { DateField } from '../../kit/fields/DateField';
import { FormField } from '../../kit/fields/FormField';
import { FormFields } from '../../kit/fields/FormFields';
import { SettingHelp } from '../../kit/rows/SettingHelp';
import { longWork } from '../rows/longWork';
import styles from './FixCard.module.css';
import { PreviewBox } from './PreviewBox';
import { RateTable } from './RateTable';
import { type ApplyMessage, useApply } from './useApply';
import { usePreview } from './usePreview';

type FixCardProps = {
  accounts: readonly Account[];
  products: readonly CommissionProduct[];
  onApplied: () => void;
};

/**
 * Belongs to the module and not to the component, so each mount of the card works with the same
 * one, also after the section was left and opened again.
 */
const fixing = longWork<true, ApplyMessage>();

/** Sets the rates that were really paid, for an account and a time. */
export function FixCard({ accounts, products, onApplied }: FixCardProps) {
  const [isOpen, setOpen] = useState(false);
  // Passed as a function, so the dates are worked out on mount and not on each render.
  const [fields, setFields] = useState(thisYear);
  const [problem, setProblem] = useState<string | null>(null);
  // Merges into the latest fields, so that two changes in a row don't undo each other.
  const set = (changes: Partial<CommissionFix>) => setFields((now) => ({ ...now, ...changes }));

  // New accounts come with every change of the journal: the preview then counts its trades anew.
  const inputs = useMemo(() => ({ fix: fields, accounts }), [fields, accounts]);
  // While a rate or a date is missing, usePreview gets null in place of the inputs, so no
  // half-filled fix is handed to it.
  const isComplete = fixProblem(fields) === null;
  const preview = usePreview(isComplete ? inputs : null, ({ fix }) => kestrune.previewCommissionFix(fix));
  const { apply, busy, message, clearMessage } = useApply(fixing, fields, onApplied);

  /** Says what is missing, or goes on. */
  const check = (goOn: () => void) => {
    // The result is stored even when it is null, which takes away the message of an earlier try.
    // With something missing, goOn is not called.
    const missing = fixProblem(fields);
    setProblem(missing);
    if (missing === null) goOn();
  };

  // The account list works with positions, since all accounts are stored as null. No account has
  // that name, so findIndex gives -1, the value of "All accounts"; choosing it looks up
  // accounts[-1], which is undefined and becomes null again. With two accounts, choosing the
  // second gives position 1 and stores its name.
  return (
    <section className="card" aria-label="Fix commissions">
      <h2 className={styles.title}>
        <button type="button" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
          <span data-card-title>Fix commissions on past trades</span>
          <ChevronDown className="chevron" aria-hidden />
        </button>
      </h2>
      {isOpen && (
        <>
          <div className={styles.fields}>
            <SettingHelp more="Round turn per contract. Only the commission and net P&L change; a commission you typed by hand stays. A backup is saved first.">
              Set the rate you actually paid, for an account and a date range.
            </SettingHelp>
            <FormFields>
              <FormField label="Account" span={4}>
                {(marks) => (
                  <select
                    {...marks}
                    value={accounts.findIndex(({ name }) => name === fields.account)}
                    onChange={({ target }) => set({ account: accounts[Number(target.value)]?.name ?? null })}
                  >
                    <option value={-1}>All accounts</option>
                    {accounts.map(({ name, displayName }, index) => (
                      <option key={name} value={index}>
                        {displayName}
                      </option>
                    ))}
                  </select>
                )}
              </FormField>
              <FormField label="From" span={4}>
                {(marks) => <DateField {...marks} value={fields.from} onChange={(from) => set({ from })} />}
              </FormField>
              <FormField label="To" span={4}>
                {(marks) => <DateField {...marks} value={fields.to} onChange={(to) => set({ to })} />}
              </FormField>
            </FormFields>
            <RateTable
              products={products}
              rates={fields.rates}
              placeholder={() => 'leave as is'}
              onCommit={(symbol, rate) => setFields((now) => ({ ...now, rates: withRate(now.rates, symbol, rate) }))}
            />
            <div className={styles.foot}>
              {problem && (
                <p role="alert" className="error">
                  {problem}
                </p>
              )}
              <Button
                onClick={() => {
                  // The message of the last run goes first, even if the check then finds something
                  // missing.
                  clearMessage();
                  check(preview.open);
                }}
              >
                Preview
              </Button>
            </div>
          </div>
          <PreviewBox
            plan={preview.plan}
            busy={busy || (isComplete && preview.isOld)}
            onApply={() => {
              // The fields stay editable while the plan is open, so they are checked again before
              // anything is sent. An outdated plan of complete fields counts as busy, just as a
              // running fix does.
              preview.close();
              check(() => void apply(() => kestrune.applyCommissionFix(fields)));
            }}
            onCancel={preview.close}
            message={message}
          />
        </>
      )}
    </section>
  );
}

/**
 * On 17 May 2024 the range runs from 2024-01-01 to 2024-05-17, by the local calendar. It starts
 * with all accounts and no rates, so it is incomplete until a rate is entered.
 */
function thisYear(): CommissionFix {
  const to = localDay(new Date());
  return { account: null, from: `${to.slice(0, 4)}-01-01`, to, rates: {} };
}

/**
 * Gives the first thing missing, or null when the fix can go ahead. Rates come before dates: with
 * both missing, only the rates are mentioned.
 */
function fixProblem({ from, to, rates }: CommissionFix): string | null {
  if (Object.keys(rates).length === 0) return 'Enter a rate for at least one symbol.';
  return from === '' || to === '' ? 'Choose both dates.' : null;
}
