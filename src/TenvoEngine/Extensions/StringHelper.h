#pragma once
#include "Core/Codec.h"
#include "Core/Record.h"

namespace TenvoEngine {

using Core::Base64Decode, Core::Base64Encode;

// Texts longer than so many characters are cut and end in `appended`.
std::string Truncate(std::string_view text, int maximumLength, std::string_view appended = "");

std::string FirstCharToUpper(std::string_view text);
// The letters and blanks at the start, and everything from the first other character on.
std::pair<std::string, std::string> GetNonLetterSubstring(std::string_view text);
// "Wick#12" is known as "Wick".
std::string_view GetUserNameNoNumber(std::string_view userName);

// "FORTY TWO"; only 0 to 99 have words.
std::string NumberToText(int number);
// The ending of an English ordinal: "st", "nd", "rd" or "th".
std::string_view ToOrdinalWords(int number);

// One line for each member of a record, for logs. Secrets are left out.
std::string LogProperties(const Core::RecordType& type, const void* record);
template <class T>
std::string LogProperties(const T* record) {
    return record ? LogProperties(Core::TableOf(*record), record) : "Object is null.";
}

}  // namespace TenvoEngine
