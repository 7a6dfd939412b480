#include "Core/Xml.h"

#include <pugixml.hpp>

#include <sstream>

#include "Core/Numbers.h"

namespace Core {

static std::string AttributeText(const Member& member, const void* value) {
    const ValueType& type = *member.Type;
    if (type.Kind == ValueKind::Enum) return type.Enum().NameOf(*static_cast<const int*>(value));
    if (type.Kind == ValueKind::Text) return static_cast<const Text*>(value)->Value();
    JsonWriter writer;
    type.Write(value, writer);
    const bool isQuoted = writer.Out.front() == '"';
    return isQuoted ? writer.Out.substr(1, writer.Out.size() - 2) : writer.Out;
}

std::string WriteXml(const RecordType& type, const void* record, std::string_view element) {
    pugi::xml_document document;
    pugi::xml_node node = document.append_child(std::string(element).c_str());
    for (const Member& member : type.Members()) {
        const void* value = member.In(record);
        if (member.Has(NoWrite) || (member.Type->IsNull && member.Type->IsNull(value))) continue;
        node.append_attribute(std::string(member.Key).c_str()) = AttributeText(member, value).c_str();
    }
    std::ostringstream out;
    document.save(out, "", pugi::format_raw | pugi::format_no_declaration);
    return out.str();
}

static pugi::xml_node Parse(pugi::xml_document& document, std::string_view xml, std::string_view root) {
    const pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
    if (!result)
        throw FormatError("The XML text is damaged at byte " + std::to_string(result.offset) + ": " +
                          result.description());
    const pugi::xml_node node = document.document_element();
    if (node.name() != root)
        throw FormatError("The XML text holds " + std::string(node.name()) + " in place of " + std::string(root));
    return node;
}

// Attributes are texts; the readers of numbers and truths want theirs without quotes.
static void WriteAttribute(const ValueType& type, std::string_view value, JsonWriter& writer) {
    if (type.Kind == ValueKind::Bool && (value == "true" || value == "false")) return writer.Write(value == "true");
    if (type.Kind != ValueKind::Text && type.Kind != ValueKind::Date) {
        if (const std::optional<int64_t> whole = TryParseInt64(value)) return writer.Write(*whole);
        if (const std::optional<double> number = TryParseDouble(value)) return writer.Write(*number);
    }
    writer.Write(value);
}

// Behind optional values, pointers and properties.
static const ValueType& ValueOf(const ValueType& type) {
    return type.Get || (type.Kind == ValueKind::Other && type.Element) ? ValueOf(*type.Element) : type;
}

static void WriteElement(const RecordType& type, const pugi::xml_node& node, JsonWriter& writer);

static void WriteNode(const ValueType& type, const pugi::xml_node& node, JsonWriter& writer) {
    if (type.Kind == ValueKind::Record) return WriteElement(type.Record(), node, writer);
    if (type.Kind == ValueKind::List) {
        writer.BeginList();
        for (const pugi::xml_node& element : node.children()) {
            writer.Element();
            WriteNode(ValueOf(*type.Element), element, writer);
        }
        return writer.EndList();
    }
    if (type.Kind == ValueKind::Map) {
        writer.BeginObject();
        for (const pugi::xml_node& element : node.children()) {
            writer.Key(element.attribute("Id").value());
            WriteNode(ValueOf(*type.Element), element, writer);
        }
        return writer.EndObject();
    }
    WriteAttribute(type, node.text().get(), writer);
}

static void WriteElement(const RecordType& type, const pugi::xml_node& node, JsonWriter& writer) {
    writer.BeginObject();
    size_t next = 0;
    const auto begin = [&](const char* name) {
        const Member* const member = type.FindKey(name, next);
        if (member) writer.Key(member->Key);
        return member ? &ValueOf(*member->Type) : nullptr;
    };
    for (const pugi::xml_attribute& attribute : node.attributes())
        if (const ValueType* const value = begin(attribute.name())) WriteAttribute(*value, attribute.value(), writer);
    for (const pugi::xml_node& element : node.children())
        if (const ValueType* const value = begin(element.name())) WriteNode(*value, element, writer);
    writer.EndObject();
}

std::string XmlToJson(const RecordType& type, std::string_view xml, std::string_view element) {
    pugi::xml_document document;
    JsonWriter writer;
    WriteElement(type, Parse(document, xml, element), writer);
    return std::move(writer.Out);
}

std::string XmlListToJson(const RecordType& type, std::string_view xml, std::string_view root,
                          std::string_view element) {
    pugi::xml_document document;
    const std::string name(element);
    JsonWriter writer;
    writer.BeginList();
    for (const pugi::xml_node& node : Parse(document, xml, root).children(name.c_str())) {
        writer.Element();
        WriteElement(type, node, writer);
    }
    writer.EndList();
    return std::move(writer.Out);
}

}  // namespace Core
