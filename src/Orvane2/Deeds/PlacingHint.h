#pragma once
#include <string_view>

#include "Engine/Object.h"

namespace Orvane2::Deeds {

// What one reads while something waits for its place on the ship, with a button that puts it away.
class PlacingHint {
public:
    explicit PlacingHint(std::string_view text);
    PlacingHint(const PlacingHint&) = delete;
    ~PlacingHint();

private:
    Engine::Handle<Engine::Object> _hint;
};

}  // namespace Orvane2::Deeds
