#include "Orvane2/Helpers/EnumExtensions.h"

#include "Core/Errors.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/CurrencyItems.h"

namespace Orvane2 {

using namespace SharedModel;
using Engine::Color;

std::string ToShortString(EnhancementType type) {
    static constexpr const char* names[] = {"HP", "DMG", "PLT", "RPR", "WPN", "SCI", "ENG", "STA", "ABL", "RST"};
    const int place = static_cast<int>(type) - static_cast<int>(EnhancementType::Health);
    return Translate(place >= 0 && place < std::ssize(names) ? names[place] : "ABL");
}

template <class From>
[[noreturn]] static void Refuse(const char* argument, From value) {
    throw Core::ArgumentError(std::string(argument) + ": " + Core::EnumName(value));
}

ResourceType ToResourceType(ItemType itemType) {
    const CurrencyItem* const currency = FindCurrency(&CurrencyItem::ItemType, itemType);
    if (!currency || !currency->IsMoney()) Refuse("itemType", itemType);
    return currency->ResourceType;
}

ResourceType ToResourceType(CurrencyType currencyType) {
    if (const CurrencyItem* const currency = FindCurrency(&CurrencyItem::CurrencyType, currencyType))
        return currency->ResourceType;
    switch (currencyType) {
        case CurrencyType::Trophy: return ResourceType::Trophy;
        case CurrencyType::FtlPoint: return ResourceType::Ftl;
        default: Refuse("currencyType", currencyType);
    }
}

CurrencyType ToCurrencyType(ResourceType resourceType) {
    if (const CurrencyItem* const currency = FindCurrency(&CurrencyItem::ResourceType, resourceType))
        return currency->CurrencyType;
    switch (resourceType) {
        case ResourceType::Item: return CurrencyType::Item;
        case ResourceType::Character: return CurrencyType::Character;
        case ResourceType::Trophy: return CurrencyType::Trophy;
        case ResourceType::Ftl: return CurrencyType::FtlPoint;
        default: Refuse("resourceType", resourceType);
    }
}

// ---- Named, but read by nobody ----

Color RarityColor(Rarity rarity) {
    const std::string name = Core::EnumName(rarity);
    ColorPresets preset{};
    const bool isKnown = rarity != Rarity::None && Core::TryParseEnum(name, preset);
    return isKnown ? ColorHelper::GetColor(preset) : Color{0.3f, 0.3f, 0.3f};
}

Color MembershipColor(AllianceMembership membership) {
    switch (membership) {
        case AllianceMembership::Candidate: return ColorHelper::GetColor(ColorPresets::Common);
        case AllianceMembership::Lieutenant: return ColorHelper::GetColor(ColorPresets::Unique);
        case AllianceMembership::Major: return ColorHelper::GetColor(ColorPresets::Epic);
        case AllianceMembership::Commander: return ColorHelper::GetColor(ColorPresets::Hero);
        case AllianceMembership::ViceAdmiral: return ColorHelper::GetColor(ColorPresets::Special);
        case AllianceMembership::FleetAdmiral: return ColorHelper::GetColor(ColorPresets::Legendary);
        default: return {1, 1, 1};
    }
}

std::string ToShortString(StatsEnhancementType type) {
    static constexpr const char* names[] = {"HP",  "DMG", "PLT", "ENG",     "WPN",     "SCI", "STA",
                                            "ABL", "FIR", "ABL", "BIO DMG", "EMP DMG", "COL"};
    const int place = static_cast<int>(type) - static_cast<int>(StatsEnhancementType::Health);
    return Translate(place >= 0 && place < std::ssize(names) ? names[place] : "ABL");
}

std::string_view ToReadableString(ItemSubType type) {
    switch (type) {
        case ItemSubType::EquipmentHead: return "Head Equipment";
        case ItemSubType::EquipmentBody: return "Chest Equipment";
        case ItemSubType::EquipmentLeg: return "Leg Equipment";
        case ItemSubType::EquipmentWeapon: return "Hand Equipment";
        case ItemSubType::EquipmentPet: return "Pet";
        case ItemSubType::EquipmentAccessory: return "Accessory";
        case ItemSubType::Immunity: return "Immunity";
        case ItemSubType::Artifact: return "Material";
        case ItemSubType::Module: return "Module";
        case ItemSubType::Sticker: return "Sticker";
        case ItemSubType::Skin: return "Skin";
        case ItemSubType::AIBook: return "AI Chip";
        case ItemSubType::BlueprintShip: return "Ship Blueprint";
        case ItemSubType::BlueprintRoom: return "Room Blueprint";
        case ItemSubType::GasPack:
        case ItemSubType::MineralPack: return "Resources";
        case ItemSubType::Scratchy:
        case ItemSubType::InstantPrize: return "Prize";
        case ItemSubType::Revive:
        case ItemSubType::Consumable:
        case ItemSubType::Rename:
        case ItemSubType::InstantTraining:
        case ItemSubType::ReduceFatigue:
        case ItemSubType::ReducePrestige:
        case ItemSubType::ResetTraining:
        case ItemSubType::SpeedUpConstruction:
        case ItemSubType::IncreaseXPReward:
        case ItemSubType::IncreaseMineralReward:
        case ItemSubType::IncreaseGasReward:
        case ItemSubType::IncreaseLootReward:
        case ItemSubType::Rearm:
        case ItemSubType::Situation:
        case ItemSubType::SpeedUpResearch: return "Consumable";
        default: return "None";
    }
}

}  // namespace Orvane2
