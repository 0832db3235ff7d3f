import { SettingHelp, type SettingHelpProps } from '../../kit/controls/SettingHelp';
import styles from './BinHelp.module.css';

export function BinHelp(props: SettingHelpProps) {
  return <SettingHelp className={styles.help} {...props} />;
}
