#pragma once
#include "Engine/Math.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/RoomTypes.h"
#include "SharedModel/Models/Ship/ShipResources.h"
#include "SharedModel/Models/User/UserTypes.h"

// What screens call the kinds of things, and which kind of one list is which of another.
namespace Orvane2 {

std::string ToShortString(SharedModel::EnhancementType type);  // "HP", in the player's language

// Those that have no counterpart are an ArgumentError.
SharedModel::ResourceType ToResourceType(SharedModel::ItemType itemType);
SharedModel::ResourceType ToResourceType(SharedModel::CurrencyType currencyType);
SharedModel::CurrencyType ToCurrencyType(SharedModel::ResourceType resourceType);

// ---- Named, but read by nobody ----
Engine::Color RarityColor(SharedModel::Rarity rarity);
Engine::Color MembershipColor(SharedModel::AllianceMembership membership);
std::string ToShortString(SharedModel::StatsEnhancementType type);
std::string_view ToReadableString(SharedModel::ItemSubType type);  // "Head Equipment"

}  // namespace Orvane2
