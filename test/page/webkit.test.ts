/*
 * Leaves all the work to playsIn, for the WebKit browser.
 */
import { playsIn } from './playsIn';

playsIn('WebKit');
