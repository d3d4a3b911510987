import { type Door, openOverHud } from '../Door';

export default { open: (hud) => openOverHud(hud, 'vSettingDialog') } satisfies Door;
