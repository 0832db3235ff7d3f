/*
 * Draws the main menu as brand, page links and actions from one list of pages, split by group:
 * those outside 'App' become links in the middle, those in 'App' become icon buttons among the
 * actions. Both kinds mark the active page and report a click through onNavigate. The menu keeps
 * no state: the collapsed flag comes in with the props and reaches the links and the profile
 * button, while the last button only asks for the change through onToggleCollapsed.
 */
import { ChevronsLeft, ChevronsRight } from 'lucide-react';
import { PAGES } from '../../journal/pages';
import { IconButton } from '../../kit/buttons/IconButton';
import { Logo } from '../../kit/Logo';
import { ModeButton } from './ModeButton';
import type { MenuProps } from './NavBar';
import { PageLink } from './PageLink';
import { ProfileButton } from './ProfileButton';
import styles from './TopMenu.module.css';

/** The menu across the top of the window. */
export function TopMenu(props: MenuProps) {
  const { activePage, onNavigate, collapsed } = props;
  // React would write a false data attribute out as the text "false", which a selector for the
  // bare attribute still matches; undefined leaves it off. The brand's title appears only when
  // collapsed, as its name is then not drawn.
  return (
    <nav className={styles.menu} aria-label="Main" data-collapsed={collapsed || undefined}>
      <span className={styles.brand} title={collapsed ? 'Kestrune' : undefined}>
        <Logo />
        {!collapsed && <span>Kestrune</span>}
      </span>
      <div className={styles.pages}>
        {PAGES.filter((page) => page.group !== 'App').map((page) => (
          <PageLink
            key={page.id}
            page={page}
            active={page.id === activePage}
            collapsed={collapsed}
            onOpen={() => onNavigate(page.id)}
          />
        ))}
      </div>
      <div className={styles.actions}>
        <div className={styles.data}>{props.data}</div>
        <hr className="upright" />
        <ModeButton />
        {props.help}
        {PAGES.filter((page) => page.group === 'App').map((page) => (
          <IconButton
            key={page.id}
            icon={page.icon}
            label={page.label}
            className={styles.app}
            aria-current={page.id === activePage ? 'page' : undefined}
            onClick={() => onNavigate(page.id)}
          />
        ))}
        <hr className="upright" />
        <ProfileButton
          profile={props.profile}
          collapsed={collapsed}
          className={styles.profile}
          onOpen={props.onOpenProfile}
        />
        <IconButton
          icon={collapsed ? ChevronsRight : ChevronsLeft}
          label={collapsed ? 'Expand the menu bar' : 'Collapse the menu bar to icons'}
          aria-pressed={collapsed}
          onClick={props.onToggleCollapsed}
        />
      </div>
    </nav>
  );
}
