/*
 * Adds derived fields to the rows of the dress, spine and rank tables, so that later readers find
 * them on the row itself. Everything is written into the rows that `mgrCfg` holds, so the tables
 * and the two layout files have to be loaded first. Parts receive their positions, type row, best
 * subjects and effects.
 */
import type { Point } from '#engine/math';
import { Const } from '#game/Const';
import { Tools } from '#zuframework/utils/Tools';
import { MOV_KEYS } from '#zuframework/view/node/Spine';
import { EFFECT_LAYOUT_FILE, mgrCfg, PART_POS_FILE } from '../mgrCfg';
import type { Row } from './rows';

declare module '#content' {
  interface cosmetic_part_db {
    /** By the index of the resource. */
    resourcePoses: Record<number, Point>;
    typeData: cosmetic_part_type_db;
    /** The best first. */
    topSubjectIds: number[];
  }
  interface cosmetic_part_type_db {
    containTypeDict: Record<string, boolean>;
  }
  interface collection_rank_part_config_db {
    typeLevelDict: Record<string, number>;
  }
  interface pvp_offline_human_rank_part_config_db {
    typeLevelDict: Record<string, number>;
  }
}

/** The rank tables have a column for each part type, named by its number. */
const FIRST_TYPE_COLUMN = 11;
/**
 * Both ends are included.
 */
const LAST_TYPE_COLUMN = 40;

const placeResources = (): void => {
  // Without the file, or without an entry for a resource, the position is 0, 0.
  const places = mgrCfg.getFileData(PART_POS_FILE) ?? {};
  mgrCfg.forDb('cosmetic_part_db', (_key, part) => {
    const resources = Array.isArray(part.resources) ? part.resources : [];
    part.resourcePoses = Object.fromEntries(
      resources.map(([, key], i) => [i, places[key] ?? { x: 0, y: 0 }]),
    );
  });
};

const joinTypes = (): void => {
  mgrCfg.forDb('cosmetic_part_type_db', (id, type) => {
    // A type contains itself: type 12 with subtypes 13 and 14 gets the keys 12, 13 and 14.
    const contained = [id, ...(type.subTypes || [])];
    type.containTypeDict = Object.fromEntries(contained.map((t) => [t, true]));
  });
  const tags = Object.keys(mgrCfg.getDb('cosmetic_subject_tag_db') ?? {}).map(Number);
  mgrCfg.forDb('cosmetic_part_db', (_key, part) => {
    part.typeData = mgrCfg.get('cosmetic_part_type_db', part.type)!;
    // A part has a column named by each tag's number, and a missing score counts as 0. Scores of
    // 3, 9 and 5 with a limit of 2 would keep the tags of 9 and 5.
    const scores = tags.map((id) => ({ id, score: part[id] || 0 }));
    const best = Tools.sortArrayByField(scores, '-score').slice(0, Const.MAX_SHOW_SUBJECT_NUM);
    part.topSubjectIds = best.map((tag) => tag.id);
  });
};

const joinEffects = (): void => {
  Tools.forEachMap(mgrCfg.getFileData(EFFECT_LAYOUT_FILE), (partId, effects) => {
    const part = mgrCfg.get('cosmetic_part_db', partId);
    // Effects for a part that the table lacks are skipped.
    if (part) part.effectResources = effects;
  });
};

export const joinDressTables = {
  /** A movement that a row leaves out is the idle one, `mov_1`. */
  _processSpineDb(): void {
    mgrCfg.forDb('spine_db', (_key, row) => {
      // Empty text counts as left out, too.
      for (const key of MOV_KEYS) row[key] ||= row.mov_1;
    });
  },

  loadCosmeticLayout(): void {
    placeResources();
    joinTypes();
    joinEffects();
  },

  _processCollectionRankConfigDb(): void {
    const addLevels = (_key: string, row: Row<'collection_rank_part_config_db'>) => {
      row.typeLevelDict = {};
      // An empty or 0 cell leaves its type out: 5 in column 12 and 0 in column 13 give only 12
      // with level 5.
      for (let n = FIRST_TYPE_COLUMN; n <= LAST_TYPE_COLUMN; n++) if (row[n]) row.typeLevelDict[n] = row[n];
    };
    mgrCfg.forDb('collection_rank_part_config_db', addLevels);
    mgrCfg.forDb('pvp_offline_human_rank_part_config_db', addLevels);
  },
};
