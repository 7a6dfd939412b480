#pragma once
#include "Core/Record.h"

namespace LocalServer {

// The first value of that name in a query, "" where there is none.
std::string QueryValue(std::string_view query, std::string_view name);
// The query of a GET request as the JSON text of the record from which it was made: the keys are the paths of the
// values, such as "DesignSummary.RaceVersion" or "Items[0]".
std::string JsonFromQuery(const Core::RecordType& type, std::string_view query);

}  // namespace LocalServer
