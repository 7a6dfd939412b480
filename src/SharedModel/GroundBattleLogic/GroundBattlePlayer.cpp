#include "SharedModel/GroundBattleLogic/GroundBattlePlayer.h"

#include <algorithm>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Item.h"

namespace SharedModel {

GroundBattlePlayer::GroundBattlePlayer(std::shared_ptr<SharedModel::BattleShipDetail> detail, ShipGroupType group) {
    GroupType = group;
    BattleShipDetail = std::move(detail);
    if (!BattleShipDetail->GroundBattleCharacters) return;
    const auto& layouts = BattleShipDetail->GroundBattleCharacterLayouts;
    for (const auto& characters : *BattleShipDetail->GroundBattleCharacters) {
        Wave& wave = PendingWaveCharacters.emplace_back();
        for (const std::shared_ptr<Character>& character : characters) {
            wave.push_back(character.get());
            if (layouts && layouts->Contains(character->Id)) character->CharacterLayout = layouts->Get(character->Id);
            if (!character->CharacterLayout || !BattleShipDetail->AllItems) continue;
            character->Items.clear();
            for (const ItemLayout& layout : character->CharacterLayout->ItemLayouts)
                if (Item* item = layout.Id > 0 ? TryGetItem(layout.Id) : nullptr) character->Items.push_back(item);
        }
    }
}

static std::vector<int> StagePlaces(size_t count) {
    switch (count) {
        case 1: return {1};
        case 2: return {1, 4};
        case 3: return {1, 2, 4};
        case 4: return {1, 2, 3, 4};
        default:
            throw Core::ArgumentError("invalid character count(" + std::to_string(count) + ") for this ground battle");
    }
}

const std::vector<int>& GroundBattlePlayer::AvailableGBPositions() const {
    const size_t onStage = CurrentOnStageCharacters.size();
    if (_availableGBPositions.empty()) _availableGBPositions = StagePlaces(onStage + DeadCharacters.size());
    else if (_availableGBPositions.size() < onStage) _availableGBPositions = StagePlaces(onStage);
    return _availableGBPositions;
}

template <class Condition>
static Character* FirstOf(const GroundBattlePlayer::Wave& wave, Condition condition) {
    const auto found = std::ranges::find_if(wave, condition);
    return found == wave.end() ? nullptr : *found;
}

Character* GroundBattlePlayer::TryGetCharacter(int characterId) const {
    for (const auto& wave : *BattleShipDetail->GroundBattleCharacters)
        for (const std::shared_ptr<Character>& character : wave)
            if (character->Id == characterId) return character.get();
    return nullptr;
}

Character* GroundBattlePlayer::GetCharacterByPosition(int index) const {
    return FirstOf(CurrentOnStageCharacters,
                   [&](const Character* character) { return character->GroundBattlePositionIndex == index; });
}

GroundBattlePlayer::Wave GroundBattlePlayer::Row() const {
    Wave row = CurrentOnStageCharacters;
    std::ranges::stable_sort(row, {}, &Character::GroundBattlePositionIndex);
    return row;
}

Item* GroundBattlePlayer::TryGetItem(int itemId) const {
    if (const List<Item>& items = BattleShipDetail->AllItems)
        for (const std::shared_ptr<Item>& item : *items)
            if (item->Id == itemId) return item.get();
    return nullptr;
}

Room* GroundBattlePlayer::TryGetRoom(int) const { throw Core::NotSupportedError("No TryGetRoom in ground battle"); }

}  // namespace SharedModel
