#pragma once
#include "LocalServer/PageTexts.h"

namespace SharedModel {
struct CharacterDesign;
struct DrawDesign;
struct Ship;
}  // namespace SharedModel

// Who comes for a drink.
namespace LocalServer {

const SharedModel::CharacterDesign& DrawOne(const SharedModel::Ship& ship, const SharedModel::DrawDesign& draw);

std::string DrawRatesPage(const PageTexts& texts);  // for browsers: how likely everybody is

}  // namespace LocalServer
