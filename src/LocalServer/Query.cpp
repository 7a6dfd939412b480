#include "LocalServer/Query.h"

#include "Core/Codec.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"

namespace LocalServer {

using Core::ValueKind, Core::ValueType;

static std::pair<std::string, std::string> Decode(std::string_view pair) {
    const size_t sign = std::min(pair.find('='), pair.size());
    return {Core::PercentDecode(pair.substr(0, sign)),
            sign < pair.size() ? Core::PercentDecode(pair.substr(sign + 1)) : ""};
}

std::string QueryValue(std::string_view query, std::string_view name) {
    for (std::string_view pair : Core::SplitKeepEmpty(query, '&'))
        if (const auto [key, value] = Decode(pair); Core::EqualsIgnoreCase(key, name)) return value;
    return "";
}

namespace {

// A value, or what its path leads through.
struct Node {
    std::string Value;
    Core::OrderedMap<std::string, std::shared_ptr<Node>> Parts;

    void Add(std::string_view path, std::string value) {
        if (path.empty()) {
            Value = std::move(value);
            return;
        }
        if (path[0] == '.' || path[0] == '[') path.remove_prefix(1);
        const size_t end = std::min(path.find_first_of(".[]"), path.size());
        std::shared_ptr<Node>& part = Parts[std::string(path.substr(0, end))];
        if (!part) part = std::make_shared<Node>();
        part->Add(path.substr(end < path.size() && path[end] == ']' ? end + 1 : end), std::move(value));
    }
};

void Write(const Node& node, const ValueType& type, Core::JsonWriter& writer);

void WriteRecord(const Node& node, const Core::RecordType& type, Core::JsonWriter& writer) {
    writer.BeginObject();
    size_t next = 0;
    for (const auto& [key, part] : node.Parts)
        if (const Core::Member* member = type.FindKey(key, next)) {
            writer.Key(member->Key);
            Write(*part, *member->Type, writer);
        }
    writer.EndObject();
}

void Write(const Node& node, const ValueType& type, Core::JsonWriter& writer) {
    if (type.Get) return Write(node, *type.Element, writer);
    switch (type.Kind) {
        case ValueKind::Record: return WriteRecord(node, type.Record(), writer);
        case ValueKind::List:
            writer.BeginList();
            for (const auto& [index, part] : node.Parts) writer.Element(), Write(*part, *type.Element, writer);
            return writer.EndList();
        case ValueKind::Map:
            writer.BeginObject();
            for (const auto& [key, part] : node.Parts) writer.Key(key), Write(*part, *type.Element, writer);
            return writer.EndObject();
        case ValueKind::Bool: return writer.Write(Core::EqualsIgnoreCase(node.Value, "true"));
        case ValueKind::Text:
        case ValueKind::Date: return writer.Write(node.Value);
        default:
            // What is no number is told by the reader of the text.
            if (Core::TryParseDouble(node.Value)) writer.Out += node.Value;
            else writer.Write(node.Value);
    }
}

}  // namespace

std::string JsonFromQuery(const Core::RecordType& type, std::string_view query) {
    Node root;
    for (std::string_view pair : Core::SplitKeepEmpty(query, '&'))
        if (!pair.empty()) {
            auto [path, value] = Decode(pair);
            root.Add(path, std::move(value));
        }
    Core::JsonWriter writer;
    WriteRecord(root, type, writer);
    return std::move(writer.Out);
}

}  // namespace LocalServer
