/*
 * Small text helpers for names, numbers and logs. The first ones cut or split a text without
 * changing its other characters, the next turn numbers into English words and endings, and
 * LogProperties walks a record's member table to print it.
 */
#include "TenvoEngine/Extensions/StringHelper.h"

#include <algorithm>

#include "Core/Strings.h"

namespace TenvoEngine {

std::string Truncate(std::string_view text, int maximumLength, std::string_view appended) {
    // The appended text is not counted: "abcdef" cut to 4 with "..." becomes "abcd...", 7
    // characters long. A negative maximum counts as 0.
    const auto length = static_cast<size_t>(std::max(maximumLength, 0));
    if (Core::Utf16Length(text) <= length) return std::string(text);
    return std::string(Core::CutToUtf16Length(text, length)).append(appended);
}

std::string FirstCharToUpper(std::string_view text) {
    std::string result(text);
    if (!result.empty()) result[0] = Core::UpperChar(result[0]);
    return result;
}

// Letters of other scripts count as letters: their bytes lie above ASCII.
static bool IsLetterOrBlank(char c) {
    return c == ' ' || static_cast<unsigned char>(c) >= 0x80 ||
           (Core::LowerChar(c) >= 'a' && Core::LowerChar(c) <= 'z');
}

std::pair<std::string, std::string> GetNonLetterSubstring(std::string_view text) {
    // "Ab 12c" gives "Ab " and "12c"; the second part is empty if nothing but letters and blanks
    // is found.
    const auto end = std::ranges::find_if_not(text, IsLetterOrBlank);
    return {{text.begin(), end}, {end, text.end()}};
}

// Cuts at the last '#', so "A#B#7" gives "A#B". Without one, rfind returns npos and the whole name
// stays. The result points into the argument, which must outlive it.
std::string_view GetUserNameNoNumber(std::string_view userName) { return userName.substr(0, userName.rfind('#')); }

std::string NumberToText(int number) {
    static constexpr std::string_view Small[] = {
        "ZERO", "ONE",    "TWO",    "THREE",    "FOUR",     "FIVE",    "SIX",     "SEVEN",     "EIGHT",    "NINE",
        "TEN",  "ELEVEN", "TWELVE", "THIRTEEN", "FOURTEEN", "FIFTEEN", "SIXTEEN", "SEVENTEEN", "EIGHTEEN", "NINETEEN"};
    static constexpr std::string_view Tens[] = {"",      "",      "TWENTY",  "THIRTY", "FORTY",
                                                "FIFTY", "SIXTY", "SEVENTY", "EIGHTY", "NINETY"};
    if (number < 0 || number > 99) return "Number out of range";
    if (number < 20) return std::string(Small[number]);
    // From 20 on, so the two empty entries are not reached. 42 gives "FORTY" and then " TWO"; 40
    // has no rest and ends here.
    std::string text(Tens[number / 10]);
    if (number % 10) text.append(" ").append(Small[number % 10]);
    return text;
}

std::string_view ToOrdinalWords(int number) {
    const int rest = number % 100, last = rest % 10;
    // 11 to 13 are exceptions in every hundred: 111 leaves 11 and gets "th", while 121 leaves 21,
    // ends in 1 and gets "st".
    if (rest >= 11 && rest <= 13) return "th";
    return last == 1 ? "st" : last == 2 ? "nd" : last == 3 ? "rd" : "th";
}

std::string LogProperties(const Core::RecordType& type, const void* record) {
    std::string lines;
    for (const Core::Member& member : type.Members()) {
        if (member.Has(Core::Secret)) continue;
        lines.append(member.Name).append(": ");
        // Each member has its own try and writer, so one that fails shows its error after its name
        // and the others are still printed.
        try {
            Core::JsonWriter writer(Core::JsonWriter::WithoutSecrets);
            member.Type->Write(member.In(record), writer);
            // Takes off the outer quotes only; escapes inside the text stay.
            if (member.Type->Kind == Core::ValueKind::Text && writer.Out.starts_with('"'))
                writer.Out = writer.Out.substr(1, writer.Out.size() - 2);
            lines += writer.Out;
        } catch (const std::exception& error) {
            lines.append("(Error: ").append(error.what()).append(")");
        }
        lines += '\n';
    }
    return lines;
}

}  // namespace TenvoEngine
