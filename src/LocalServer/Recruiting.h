#pragma once
#include <string>

namespace SharedModel {
struct CharacterDesign;
struct DrawDesign;
struct Ship;
}  // namespace SharedModel

// Who comes for a drink.
namespace LocalServer {

const SharedModel::CharacterDesign& DrawOne(const SharedModel::Ship& ship, const SharedModel::DrawDesign& draw);

std::string DrawRatesPage();  // for browsers: how likely everybody is

}  // namespace LocalServer
