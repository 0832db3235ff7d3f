// Runs an installed package's command with the program's own Node: node scripts/run.mjs vitest run shared/time
import { installPackages, runPackage } from './prepare.mjs';

installPackages();
runPackage(...process.argv.slice(2));
