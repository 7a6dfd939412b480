#include "SharedModel/Helpers/UrlEncodeExtension.h"

#include "Core/Codec.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"

namespace SharedModel {

using Pairs = OrderedMap<std::string, std::string>;

static void Flatten(Core::JsonReader& reader, const std::string& path, Pairs& pairs) {
    switch (reader.Peek()) {
        case '{':
            return reader.ReadObject([&](std::string_view key) {
                Flatten(reader, path.empty() ? std::string(key) : path + "." + std::string(key), pairs);
            });
        case '[': {
            int index = 0;
            return reader.ReadList([&] { Flatten(reader, path + "[" + std::to_string(index++) + "]", pairs); });
        }
        case 'n': return;
        case 't':
        case 'f': return pairs.Add(path, reader.ReadBool() ? "True" : "False");
        case '"': return pairs.Add(path, reader.ReadText());
        default: {
            const std::string number(reader.Token());
            const bool isWhole = number.find_first_of(".e") == std::string::npos;
            pairs.Add(path, isWhole ? number : Core::ShortestDouble(reader.ReadDouble()));
        }
    }
}

// The member rules are those of the record's text, so the pairs are taken from it.
Pairs UrlEncodeExtension::ToKeyValue(const Core::RecordType& type, const void* record) {
    Pairs pairs;
    const std::string text = Core::WriteJson(type, record, Core::JsonWriter::LongDates);
    Core::JsonReader reader(text);
    Flatten(reader, "", pairs);
    return pairs;
}

std::string UrlEncodeExtension::ToFormData(const Pairs& values) {
    std::string form;
    for (const auto& [key, value] : values) {
        if (!form.empty()) form += '&';
        form += Core::PercentEncode(key) + "=" + Core::PercentEncode(value);
    }
    return Core::ReplaceAll(form, "%20", "+");
}

}  // namespace SharedModel
