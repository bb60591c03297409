import de from '../../../assets/i18n/de.json';
import en from '../../../assets/i18n/en.json';
import es from '../../../assets/i18n/es.json';
import fr from '../../../assets/i18n/fr.json';
import it from '../../../assets/i18n/it.json';
import jp from '../../../assets/i18n/jp.json';
import ru from '../../../assets/i18n/ru.json';

/** English text to translation. The server's dictionaries hold what its JSON holds, normally texts. */
export type Dictionary = Record<string, unknown>;

/** The texts of the first screens, there before the server has answered. */
export const builtInDictionaries: Record<string, Dictionary> = { de, en, es, fr, it, jp, ru };
