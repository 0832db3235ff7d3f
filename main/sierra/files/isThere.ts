import { exists } from '../../platform/exists';
import { patientLook } from './patientLook';

/** Whether a folder is there, and answers. */
export const isThere = patientLook(exists, false);
