/*
 * Lays out the side menu from the pieces that `NavBar` passes down: brand, account, primary
 * action, page links by group, and a foot with the tools. It holds no state; `collapsed` comes in
 * as a prop and each click goes back out through a callback. The shared pieces are built once,
 * then placed in one of two feet, a single column when collapsed or a profile row with tools
 * beside it.
 */
import { ChevronsLeft, ChevronsRight } from 'lucide-react';
import { PAGES, type PageInfo } from '../../journal/pages';
import { IconButton } from '../../kit/buttons/IconButton';
import { Logo } from '../../kit/Logo';
import { ModeButton } from './ModeButton';
import type { MenuProps } from './NavBar';
import { PageLink } from './PageLink';
import { ProfileButton } from './ProfileButton';
import styles from './SideMenu.module.css';

/** The menu down the left side of the window. */
export function SideMenu(props: MenuProps) {
  const { activePage, onNavigate, collapsed, help } = props;

  // Keeps the order of `PAGES` within a group. Journal and Review are drawn as headed sections,
  // App in the foot; a page of any other group would not show up in this menu.
  const links = (group: PageInfo['group']) =>
    PAGES.filter((page) => page.group === group).map((page) => (
      <PageLink
        key={page.id}
        page={page}
        active={page.id === activePage}
        collapsed={collapsed}
        className={styles.link}
        onOpen={() => onNavigate(page.id)}
      />
    ));
  const data = <div className={styles.data}>{props.data}</div>;
  // Arrow and label tell what a click will do, while `aria-expanded` tells the present state.
  const collapse = (
    <IconButton
      icon={collapsed ? ChevronsRight : ChevronsLeft}
      label={collapsed ? 'Expand the menu' : 'Collapse the menu'}
      aria-expanded={!collapsed}
      className={styles.collapse}
      onClick={props.onToggleCollapsed}
    />
  );
  const profile = <ProfileButton profile={props.profile} collapsed={collapsed} onOpen={props.onOpenProfile} />;

  return (
    <nav className={styles.menu} aria-label="Main" data-collapsed={collapsed || undefined}>
      <span className={styles.brand} title={collapsed ? 'Kestrune' : undefined}>
        <Logo />
        {!collapsed && 'Kestrune'}
      </span>
      {props.account}
      {props.primary}
      {(['Journal', 'Review'] as const).map((group) => (
        <section key={group} className={styles.group} aria-label={group}>
          {!collapsed && <h2>{group}</h2>}
          {links(group)}
        </section>
      ))}
      {collapsed ? (
        <div className={styles.foot}>
          {collapse}
          <ModeButton />
          {help}
          {data}
          {links('App')}
          {profile}
        </div>
      ) : (
        <div className={styles.foot}>
          {data}
          {links('App')}
          <div className={styles.profile}>
            {profile}
            <div className={styles.tools}>
              <ModeButton />
              {help}
              {collapse}
            </div>
          </div>
        </div>
      )}
    </nav>
  );
}
