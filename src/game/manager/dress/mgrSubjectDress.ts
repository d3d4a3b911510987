import { withRecord } from '#zuframework/manager/withRecord';
import { entriesLike, readRecord } from '#zuframework/utils/readRecord';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg } from '../core/mgrCfg';
import type { sAvatar } from './sAvatar';

declare global {
  interface Messages {
    MSG_SUBJECT_DRESS_ADDED: { avatarStr: string };
    MSG_SUBJECT_DRESS_REMOVED: { avatarStr: string };
  }
}

export interface SubjectDressEntry {
  /** In seconds. */
  addTime: number;
  avatarStr: string;
}

type TagId = number | string;

export const MAX_SAVE_SUIT_COUNT = 20;

/** Outfits that the player has saved for a tag by which stages judge. The newest of each tag comes first. */
export class mgrSubjectDress extends withRecord('subject_dress', {
  subjectDressDict: {} as Record<TagId, SubjectDressEntry[]>,
}) {
  static override place = 11;

  static override loadRecord(): void {
    super.loadRecord();
    // some saves have an object in place of the list
    const read = (saved: object) =>
      Object.values(readRecord({ ...saved }, entriesLike({ addTime: 0, avatarStr: '' })));
    this.subjectDressDict = Object.fromEntries(
      Object.entries(this.subjectDressDict).map(([tagId, saved]) => [
        tagId,
        Tools.sortArrayByField(read(saved), '-addTime'),
      ]),
    );
  }

  /** Returns the stored list itself, so don't change it. */
  static getSubjectDressArr(tagId: TagId): SubjectDressEntry[] {
    return this.subjectDressDict[tagId] ?? [];
  }

  static getAllSubjectDressArr(): SubjectDressEntry[] {
    const tagIds = Object.keys(mgrCfg.getDb('cosmetic_subject_tag_db') ?? {});
    return tagIds.flatMap((tagId) => this.getSubjectDressArr(tagId));
  }

  static getSubjectDressCount(): number {
    return this.getAllSubjectDressArr().length;
  }

  static getLeftEmptyCaseCount(tagId: TagId): number {
    return Math.max(0, MAX_SAVE_SUIT_COUNT - this.getSubjectDressArr(tagId).length);
  }

  /** If all places of the tag are taken, the oldest outfit is dropped. */
  static addDressAvatar(tagId: TagId, avatar: sAvatar): { bSuccess: boolean; tip: string } {
    const avatarStr = avatar.serializeToText();
    const saved = this.getSubjectDressArr(tagId);
    if (avatarStr && saved.some((entry) => entry.avatarStr === avatarStr))
      return { bSuccess: false, tip: '已有相同的装扮啦' };
    const kept = saved.length >= MAX_SAVE_SUIT_COUNT ? saved.slice(0, -1) : saved;
    this.subjectDressDict[tagId] = [{ addTime: Tools.time(), avatarStr }, ...kept];
    this.saveRecord();
    this.sendMsg('MSG_SUBJECT_DRESS_ADDED', { avatarStr });
    return { bSuccess: true, tip: '保存成功啦' };
  }

  /** Deletes the outfit from the first tag that has it. */
  static deleteRecordByAvatarStr(avatarStr: string): void {
    if (!avatarStr) return;
    for (const entries of Object.values(this.subjectDressDict)) {
      const index = entries.findIndex((entry) => entry.avatarStr === avatarStr);
      if (index < 0) continue;
      entries.splice(index, 1);
      this.saveRecord();
      this.sendMsg('MSG_SUBJECT_DRESS_REMOVED', { avatarStr });
      return;
    }
  }
}
