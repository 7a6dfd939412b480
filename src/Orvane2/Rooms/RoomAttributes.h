#pragma once
#include "SharedModel/Models/AttributeModel.h"

// What can be told of a room in numbers, beside what the highest level of its kind has.
namespace SharedModel {
struct RoomDesign;
}

namespace Orvane2 {

// A row for each RoomInfoStat and each RoomWeaponStat, in their order; most rooms have a value in only some of them.
std::vector<SharedModel::AttributeModel> RoomInfoStats(const SharedModel::RoomDesign& design);
std::vector<SharedModel::AttributeModel> RoomWeaponStats(const SharedModel::RoomDesign& design);
bool HasAmmoInfo(const SharedModel::RoomDesign& design);  // whether there is a value in any of the latter

}  // namespace Orvane2
