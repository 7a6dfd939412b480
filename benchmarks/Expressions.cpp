#include "Promise.h"
#include "SharedModel/Helpers/Expression.h"

using namespace SharedModel;

PROMISE("a requirement text known before", "µs", 1.0) {
    const std::string_view requirement = "shiplevel >= 5 && (isvip || item:123x2) && research:45 && mission:12";
    const Expression::Words words = [](const Expression::Word& word) {
        return word.Name == "shiplevel" ? 7 : word.Name == "isvip" ? 0 : 2;
    };
    return Benchmarks::Microseconds([&] { Benchmarks::Keep(Expression::IsMet(requirement, words)); });
}
