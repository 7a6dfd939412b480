#pragma once
#include "Core/Record.h"

// Records as XML: one element whose attributes are the members. Enumerations are written as names. What is read may
// also hold records, lists and maps, as elements that are named like their members; entries of a map go by their "Id".
namespace Core {

std::string WriteXml(const RecordType& type, const void* record, std::string_view element);

// The element, or all elements of a name below the root, as the JSON text of their records. A malformed text, or one
// about something else, is a FormatError.
std::string XmlToJson(const RecordType& type, std::string_view xml, std::string_view element);
std::string XmlListToJson(const RecordType& type, std::string_view xml, std::string_view root,
                          std::string_view element);

template <class T>
std::string ToXml(const T& record, std::string_view element) {
    return WriteXml(T::Type(), &record, element);
}
template <class T>
std::shared_ptr<T> FromXml(std::string_view xml, std::string_view element) {
    return FromJson<T>(XmlToJson(T::Type(), xml, element));
}
template <class T>
std::vector<std::shared_ptr<T>> ListFromXml(std::string_view xml, std::string_view root, std::string_view element) {
    std::vector<std::shared_ptr<T>> records;
    ReadJson(XmlListToJson(T::Type(), xml, root, element), records);
    return records;
}

}  // namespace Core
