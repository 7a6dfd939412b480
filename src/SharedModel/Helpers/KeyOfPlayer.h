#pragma once
#include <string>
#include <string_view>

namespace SharedModel {

// Under which a device keeps something of the present player. Each world counts its players from the same number on: in
// a second one, whoever has the same number there is told apart by when they came.
std::string KeyOfPlayer(std::string_view name);

}  // namespace SharedModel
