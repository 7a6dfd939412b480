#pragma once
#include <string>
#include <string_view>

#include "Core/OrderedMap.h"
#include "Orvane2/Services/Others.h"

namespace Orvane2 {

struct Analytics {
    virtual ~Analytics() = default;
    virtual void Log(std::string_view event, const Core::OrderedMap<std::string, std::string>& values = {}) {}
    virtual void ProcessQueue() {}  // sends what waited for the app services
};

}  // namespace Orvane2
