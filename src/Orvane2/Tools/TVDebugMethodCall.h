#pragma once
#include <fmt/format.h>

#include <string>

#include "Core/OrderedMap.h"

namespace Orvane2 {

// Counts how often something is called while a fault is sought.
class TVDebugMethodCall {
public:
    static void Clear() { _calls.clear(); }

    // ---- Named, but read by nobody ----
    static std::string DoMethodCallingCount(const std::string& method) {
        return fmt::format("TVDebugMethodCall: --{}: --called: {}", method, ++_calls[method]);
    }

private:
    inline static Core::OrderedMap<std::string, int> _calls;
};

}  // namespace Orvane2
