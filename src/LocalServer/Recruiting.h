#pragma once
#include <string>
#include <string_view>

namespace SharedModel {
struct CharacterDesign;
struct DrawDesign;
struct Ship;
}  // namespace SharedModel

// Who comes for a drink.
namespace LocalServer {

const SharedModel::CharacterDesign& DrawOne(const SharedModel::Ship& ship, const SharedModel::DrawDesign& draw);

// A page for browsers that tells how likely everybody is.
inline constexpr std::string_view DrawRatesPath = "/api/web/rate/characterdrawrate";
std::string DrawRatesPage();

}  // namespace LocalServer
