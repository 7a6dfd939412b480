#pragma once
#include "Core/Record.h"

// Texts for the tests that go through every record.
namespace Core {

inline void WriteSample(const ValueType& type, JsonWriter& writer, int depth);

// An object that holds a value other than the default for every member that is both read and written.
inline void WriteSampleRecord(const RecordType& record, JsonWriter& writer, int depth) {
    writer.BeginObject();
    for (const Member& member : record.Members()) {
        if (member.Flags & NoJson.Flags || member.Type->Kind >= ValueKind::Action) continue;
        const bool isRecord =
            member.Type->Record || (member.Type->Element && member.Type->Element->Kind == ValueKind::Record);
        if (isRecord && depth == 0) continue;
        writer.Key(member.Key);
        WriteSample(*member.Type, writer, depth - 1);
    }
    writer.EndObject();
}

inline void WriteSample(const ValueType& type, JsonWriter& writer, int depth) {
    if (type.Get) return WriteSample(*type.Element, writer, depth);
    switch (type.Kind) {
        case ValueKind::Bool: return writer.Write(true);
        case ValueKind::Int32:
        case ValueKind::Int64:
        case ValueKind::UInt16:
        case ValueKind::Enum: return writer.Write(3);
        case ValueKind::Float:
        case ValueKind::Double: return writer.Write(2.5);
        case ValueKind::Text: return writer.Write("lamp");
        case ValueKind::Date: return writer.Write("2026-12-23T03:53:49.5Z");
        case ValueKind::Record: return WriteSampleRecord(type.Record(), writer, depth);
        case ValueKind::List:
            writer.BeginList();
            if (depth > 0 && type.Element->Kind < ValueKind::Action) WriteSample(*type.Element, writer, depth);
            return writer.EndList();
        case ValueKind::Map: writer.BeginObject(); return writer.EndObject();
        default: return writer.WriteNull();
    }
}

}  // namespace Core
