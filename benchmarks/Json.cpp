#include <simdjson.h>

#include "Promise.h"
#include "SharedModel/Models/Designs/ItemDesign.h"

using namespace SharedModel;

static const std::string& Designs() {
    static const std::string text = [] {
        OrderedMap<int, std::shared_ptr<ItemDesign>> items;
        for (int id = 1; id <= 20'000; ++id) {
            ItemDesign& item = *items.Set(id, std::make_shared<ItemDesign>());
            item.Id = id;
            item.ItemDesignName = "Storm Lens " + std::to_string(id);
            item.ItemDesignDescription = "It bends the light of far suns, and cooks love it for the crust.";
            item.GasCost = id * 7;
            item.ManufactureCost = "gas:500|item:55x2";
        }
        return Core::ToJson(items);
    }();
    return text;
}
static OrderedMap<int, std::shared_ptr<ItemDesign>> Read() {
    OrderedMap<int, std::shared_ptr<ItemDesign>> items;
    Core::ReadJson(Designs(), items);
    return items;
}

PROMISE("20,000 designs from JSON, against simdjson's own parse", "times", 2.0) {
    Designs();
    const double parse = Benchmarks::Microseconds([] {
        simdjson::dom::parser parser;
        Benchmarks::Keep(parser.parse(Designs()).error());
    });
    return Benchmarks::Microseconds([] { Benchmarks::Keep(Read()); }) / parse;
}

PROMISE("20,000 designs to JSON, against reading them", "times", 1.0) {
    const auto items = Read();
    const double read = Benchmarks::Microseconds([] { Benchmarks::Keep(Read()); });
    return Benchmarks::Microseconds([&] { Benchmarks::Keep(Core::ToJson(items)); }) / read;
}
