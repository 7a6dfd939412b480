#pragma once
#include "Core/Text.h"

namespace Engine {

// What a template says, in the player's language. The game sets how; what code says is translated there.
inline Core::Text (*InterfaceText)(const Core::Text& english) = [](const Core::Text& english) { return english; };

}  // namespace Engine
