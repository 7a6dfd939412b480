#pragma once

namespace Engine {

// Whether players read the interface from right to left. The game sets it with the language.
inline bool ReadsFromRight = false;

}  // namespace Engine
