/*
 * Describes how a room's placement is stored and copied, and passes ammunition updates on to its
 * ammo layout. Copying is split in two: CopyFrom rebuilds the crew and item entries by hand, and
 * the record description handles the fields not marked NoCopy. A field added to the description is
 * therefore copied along unless it is marked, and a marked one needs its own line in CopyFrom.
 */
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

#include "Core/Format.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/ConditionType.h"
#include "SharedModel/Models/Designs/ItemDesign.h"

namespace SharedModel {

DESCRIBE(BorrowedCharacterItem)
    MEMBER(BonusEnhancementType, Key("et"))
    MEMBER(BonusEnhancementValue, Key("ev"))
END

DESCRIBE(ItemLayout)
    MEMBERS(Id, DesignId, BonusEnhancementType, BonusEnhancementValue)
    MEMBER(BorrowedCharacterItem, Key("p"))
END

DESCRIBE(AILayout)
    MEMBERS(ActionIndex, ConditionTypeId, ActionTypeId)
END

DESCRIBE(CharacterLayout)
    MEMBERS(Id, ItemLayouts, AILayouts)
END

DESCRIBE(RoomLayout, BaseModel)
    MEMBERS(Row, Column, RoomLayoutStatus, ConstructionEndDate)
    MEMBER(CharacterLayouts, NoCopy)  // by CopyFrom itself
    MEMBER(ItemLayouts, NoCopy)
    MEMBER(AILayouts)
    MEMBER(BattleAILayouts, NoCopy)
    MEMBER(AmmoLayout)
    MEMBER(ImpactActionType, NoCopy)
END

const SharedModel::ItemDesign* ItemLayout::ItemDesign() const { return ItemDesign::FindById(DesignId); }

std::string ItemLayout::ToString() const {
    return Core::FormatText("======> ItemLayout: {0} {1}\n", Id, OrBlank(ItemDesign()).ItemDesignName);
}

// Drops the item's own bonus from each entry but keeps the borrowed one.
static std::vector<ItemLayout> WithoutBonus(const std::vector<ItemLayout>& layouts) {
    std::vector<ItemLayout> copies;
    for (const ItemLayout& layout : layouts) copies.push_back(layout.WithoutBonus());
    return copies;
}

// Null leaves the room as it is, version included. The crew entries are created anew, so later
// changes to the copy do not reach the source. BattleAILayouts and ImpactActionType are marked
// NoCopy and not handled here, so the target keeps its own.
void RoomLayout::CopyFrom(const RoomLayout* other) {
    if (!other) return;
    // Filled completely before it replaces the old map, so the source is still intact while it is
    // read, even if it is this very room.
    OrderedMap<int, std::shared_ptr<CharacterLayout>> characters;
    for (const auto& [id, layout] : other->CharacterLayouts)
        characters.Set(layout->Id, std::make_shared<CharacterLayout>(CharacterLayout{
                                       layout->Id, WithoutBonus(layout->ItemLayouts), layout->AILayouts}));
    CharacterLayouts = std::move(characters);
    ItemLayouts = WithoutBonus(other->ItemLayouts);
    Core::CopyRecord(Type(), this, other);
    RaiseVersion();
}

void RoomLayout::UpdateBuiltAmmo(DateTime now) {
    // An empty optional compares as less than any time, so a room without an end date passes. So
    // does one whose construction ends exactly now.
    if (AmmoLayout && !(ConstructionEndDate > now)) AmmoLayout->UpdateBuiltAmmo(now);
}

void RoomLayout::UpdateBuiltAmmo(const RoomDesign& roomDesign, DateTime now) {
    // The same gate as above, for callers that already have the room's design at hand.
    if (AmmoLayout && !(ConstructionEndDate > now)) AmmoLayout->UpdateBuiltAmmo(roomDesign, now);
}

double RoomLayout::ConstructionTimeElapsed() const {
    // Counts down: 90 seconds before the end gives 90, and 30 seconds after it gives -30. Without
    // an end date the result is 0, the same as for a construction ending at this moment.
    return ConstructionEndDate ? (*ConstructionEndDate - DateTimeHelper::UtcNow()).TotalSeconds() : 0;
}

AssetIdSet RoomLayout::GetPreloadAssetIdSet() const {
    return AmmoLayout ? AmmoLayout->GetPreloadAssetIdSet() : AssetIdSet{};
}

std::string RoomLayout::ToString() const {
    std::string text = Core::FormatText("====> RoomLayout: {0} -row: {1} -col: {2}\n=======> ItemLayout -count: {3}\n",
                                        Id, Row, Column, static_cast<int>(ItemLayouts.size()));
    for (const ItemLayout& layout : ItemLayouts) text += layout.ToString();
    return text;
}

}  // namespace SharedModel
