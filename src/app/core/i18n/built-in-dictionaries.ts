import de from '../../../assets/i18n/de.json';
import en from '../../../assets/i18n/en.json';
import es from '../../../assets/i18n/es.json';
import fr from '../../../assets/i18n/fr.json';
import it from '../../../assets/i18n/it.json';
import jp from '../../../assets/i18n/jp.json';
import ru from '../../../assets/i18n/ru.json';

/** Translations by English text. The values are normally texts, but the server's JSON is not checked. */
export type Dictionary = Record<string, unknown>;

/** Texts of the first screens, until the server's dictionary is loaded. */
export const builtInDictionaries: Record<string, Dictionary> = { de, en, es, fr, it, jp, ru };
