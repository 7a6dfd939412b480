#pragma once

namespace Orvane2 {

// The player's ship has its new hull for a moment only, and nothing should cover it yet.
bool IsHullFirstSeen();

}  // namespace Orvane2
