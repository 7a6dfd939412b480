#pragma once
#include <string_view>

namespace SharedModel {

// By hashes of it the device remembers what its player has seen of a model: they are the same in every run.
int ModelHash(std::string_view text);

}  // namespace SharedModel
