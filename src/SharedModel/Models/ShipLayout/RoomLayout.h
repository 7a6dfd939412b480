#pragma once
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/ShipLayout/AmmoLayout.h"

// The place of a room in a layout, with everything that is in it.
namespace SharedModel {

struct ItemDesign;
struct RoomDesign;
enum class StatsEnhancementType : int;

ENUM(RoomStatus, Normal = 0, Building = 1, Upgrading = 2)

// The extra stat of an item whose wearer is lent.
struct BorrowedCharacterItem {
    std::optional<StatsEnhancementType> BonusEnhancementType;
    std::optional<double> BonusEnhancementValue;
    RECORD
};

// A module fitted to a room, or an item worn by a crew member.
struct ItemLayout {
    int Id = 0;  // of the item
    int DesignId = 0;
    StatsEnhancementType BonusEnhancementType{};
    double BonusEnhancementValue = 0;
    std::optional<SharedModel::BorrowedCharacterItem> BorrowedCharacterItem;

    const SharedModel::ItemDesign* ItemDesign() const;
    // Layouts that take over another's entry leave the extra stat behind: it belongs to the item.
    ItemLayout WithoutBonus() const { return {Id, DesignId, {}, 0, BorrowedCharacterItem}; }
    std::string ToString() const;
    RECORD
};

// One command of a room's or a crew member's AI.
struct AILayout {
    int ActionIndex = 0;
    int ConditionTypeId = 0;
    int ActionTypeId = 0;

    const SharedModel::ActionType* ActionType() const { return ActionType::FindById(ActionTypeId); }
    const SharedModel::ConditionType* ConditionType() const { return ConditionType::FindById(ConditionTypeId); }
    RECORD
};

// A crew member in a room.
struct CharacterLayout {
    int Id = 0;
    std::vector<ItemLayout> ItemLayouts;
    std::vector<AILayout> AILayouts;
    RECORD
};

struct RoomLayout : BaseModel {
    int Row = 0, Column = 0;  // the top left cell
    SharedModel::RoomStatus RoomLayoutStatus = RoomStatus::Normal;
    bool HasBuilders() const { return RoomLayoutStatus != RoomStatus::Normal; }  // is being built or upgraded
    std::optional<DateTime> ConstructionEndDate;
    OrderedMap<int, std::shared_ptr<CharacterLayout>> CharacterLayouts;
    std::vector<ItemLayout> ItemLayouts;
    std::vector<AILayout> AILayouts;
    std::optional<std::vector<AILayout>> BattleAILayouts;  // as prepared for a battle
    std::optional<SharedModel::AmmoLayout> AmmoLayout = SharedModel::AmmoLayout{};

    bool IsCharacterOnRoomLayout(int characterId) const { return CharacterLayouts.Contains(characterId); }
    void AddToItemLayout(int itemId, int itemDesignId) { ItemLayouts.push_back({itemId, itemDesignId}); }
    // Nothing is built while the room itself is.
    void UpdateBuiltAmmo(DateTime now);
    void UpdateBuiltAmmo(const RoomDesign& roomDesign, DateTime now);
    // The seconds until the construction ends; below 0 afterwards.
    double ConstructionTimeElapsed() const;
    AssetIdSet GetPreloadAssetIdSet() const;
    std::string ToString() const;

    void CopyFrom(const RoomLayout* other);
    RECORD
};

}  // namespace SharedModel
