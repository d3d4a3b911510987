/*
 * Runs the checks of playsIn with Firefox as the browser.
 */
import { playsIn } from './playsIn';

playsIn('Firefox');
