/*
 * Adds the four fields of a translation to BaseModel's record.
 */
#include "SharedModel/Models/Translation.h"

namespace SharedModel {

DESCRIBE(Translation, BaseModel)
    MEMBERS(SentenceKey, LanguageKey, TranslatedValue, TranslationType)
END

}  // namespace SharedModel
