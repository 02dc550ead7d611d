import { phone } from '../phone';
import { clearFiles } from '../phone_files';
import { settings } from '../settings';
import { unsentKeys } from '../unsent';

/**
 * Leaves nothing of whoever used the phone before: no record, password or file. Only unsent work stays, for its
 * author, and the record of the phone itself, which is still the same.
 */
export async function forgetUser(): Promise<void> {
  const kept = [settings.DeviceInfoKey, ...unsentKeys()];
  for (const key of phone.store.keys()) if (!kept.includes(key)) phone.store.remove(key);
  // A file or password that the phone can't delete must not stop the sign-in.
  await Promise.allSettled([
    clearFiles(),
    ...['Login_Info', 'Branch_Login_Info'].map((name) => phone.credentials.remove(name)),
  ]);
}
