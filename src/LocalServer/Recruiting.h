#pragma once
#include "LocalServer/PageTexts.h"

namespace SharedModel {
struct Character;
struct CharacterDesign;
struct DrawDesign;
struct RoomLayout;
struct Ship;
}  // namespace SharedModel

// Who comes for a drink, and where they find a place.
namespace LocalServer {

class Call;

const SharedModel::CharacterDesign& DrawOne(const SharedModel::Ship& ship, const SharedModel::DrawDesign& draw);

// Into the first room that has one, as long as everybody on board has a bed. Null where they stay ashore.
SharedModel::RoomLayout* Accommodate(Call& call, const SharedModel::Character& member);

std::string DrawRatesPage(const PageTexts& texts);  // for browsers: how likely everybody is

}  // namespace LocalServer
