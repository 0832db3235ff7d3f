/*
 * Gives the shared help row the bin's style, unless props bring their own className.
 */
import { SettingHelp, type SettingHelpProps } from '../../kit/rows/SettingHelp';
import styles from './BinHelp.module.css';

export function BinHelp(props: SettingHelpProps) {
  return <SettingHelp className={styles.help} {...props} />;
}
