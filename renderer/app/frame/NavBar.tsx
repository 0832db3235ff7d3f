import type { ReactNode } from 'react';
import type { PageId } from '../../journal/pages';
import { type NavPosition, useNavCollapsed } from '../../kit/display/navPosition';
import { useProfile } from '../../settings/profile/profile';
import { openSection } from '../../settings/settingsSections';
import { SideMenu } from './SideMenu';
import { TopMenu } from './TopMenu';

type NavBarProps = {
  position: NavPosition;
  activePage: PageId;
  onNavigate: (page: PageId) => void;
  data: ReactNode;
  help: ReactNode;
  account: ReactNode;
  primary: ReactNode;
};

/** What either form of the menu shows. */
export type MenuProps = Omit<NavBarProps, 'position'> & {
  collapsed: boolean;
  onToggleCollapsed: () => void;
  profile: ReturnType<typeof useProfile>[0];
  onOpenProfile: () => void;
};

export function NavBar({ position, ...props }: NavBarProps) {
  const [collapsed, setCollapsed] = useNavCollapsed();
  const [profile] = useProfile();
  const Menu = position === 'left' ? SideMenu : TopMenu;
  return (
    <Menu
      {...props}
      collapsed={collapsed}
      onToggleCollapsed={() => setCollapsed((now) => !now)}
      profile={profile}
      onOpenProfile={() => {
        // Only written, never held here: a view would store a section at start, and Settings would open on that one.
        openSection('profile');
        props.onNavigate('settings');
      }}
    />
  );
}
