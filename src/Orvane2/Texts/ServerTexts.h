#pragma once
#include "Core/Record.h"

// The server writes English. Its texts change into the player's language where the client takes them in, so that nobody
// who shows one has to think of it.
namespace Orvane2 {

// Also a sentence whose gaps the server has filled, as "Beatrix attacked your ship and won."
std::string TranslateFilled(std::string_view text);

// The titles, names of things and sentences in a record, and in all that it holds. People and ships keep their names.
void TranslateTexts(const Core::RecordType& type, void* record);
template <Core::Described T>
void TranslateTexts(T& record) {
    TranslateTexts(T::Type(), &record);
}

}  // namespace Orvane2
