#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace SharedModel {

// Lists of ids as records store them: "12,34". Blanks, stray commas and anything that is no number are passed over.
std::vector<int> ParseIds(std::string_view text);
std::string JoinIds(const std::vector<int>& ids);

}  // namespace SharedModel
