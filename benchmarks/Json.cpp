#include <malloc.h>
#include <simdjson.h>

#include "Promise.h"
#include "SharedModel/Apis/DesignMessages.h"

using namespace SharedModel;

// A design response of all tables with 400 records each. Every member of every record stands in it, texts are filled.
static const std::string& Designs() {
    static const std::string text = [] {
        Core::JsonWriter writer;
        writer.BeginObject();
        for (const Core::Member& table : ListAllDesignsByTypeResponse::Type().Members()) {
            const Core::ValueType* map = table.Type->Element;
            if (!map || map->Kind != Core::ValueKind::Map) continue;
            writer.Key(table.Key);
            writer.BeginObject();
            for (int id = 1; id <= 400; ++id) {
                writer.Key(std::to_string(id));
                writer.BeginObject();
                writer.Key("Id");
                writer.Write(id);
                for (const Core::Member& member : map->Element->Element->Record().Members()) {
                    if (member.Type->Kind != Core::ValueKind::Text || member.Has(Core::NoRead)) continue;
                    writer.Key(member.Key);
                    writer.Write("gas:500|item:55x2");
                }
                writer.EndObject();
            }
            writer.EndObject();
        }
        writer.EndObject();
        std::string text = Core::FromJson<ListAllDesignsByTypeResponse>(writer.Out)->ToJson();
        // Of 60 texts, one ends so near the end of its page that it is copied first. This one shall not.
        text.reserve(text.size() + 4096);
        while (reinterpret_cast<uintptr_t>(text.data() + text.size()) % 4096 > 2048) text += ' ';
        return text;
    }();
    return text;
}
static std::shared_ptr<ListAllDesignsByTypeResponse> Read() {
    return Core::FromJson<ListAllDesignsByTypeResponse>(Designs());
}

PROMISE("20,800 designs of 52 tables from JSON, against simdjson's own parse", "times", 5.0) {
    // Both keep their memory: what the system charges for fresh one differs from day to day.
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, -1);
    Designs();
    simdjson::dom::parser parser;
    const double parse = Benchmarks::Microseconds([&] { Benchmarks::Keep(parser.parse(Designs()).error()); });
    // The game keeps its designs for good: to free them is no part of reading.
    std::shared_ptr<ListAllDesignsByTypeResponse> designs;
    return Benchmarks::Microseconds([&] { designs = Read(); }, [&] { designs = nullptr; }) / parse;
}

PROMISE("20,800 designs to JSON, against reading them", "times", 1.0) {
    const auto designs = Read();
    const double read = Benchmarks::Microseconds([] { Benchmarks::Keep(Read()); });
    return Benchmarks::Microseconds([&] { Benchmarks::Keep(designs->ToJson()); }) / read;
}
