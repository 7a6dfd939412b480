#include "Orvane2/Crew/ProfileEquipment.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Assets/ConfigAsset.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemCategoryDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Extensions/StringHelper.h"

namespace Orvane2 {

using SharedModel::Character, SharedModel::CharacterStatDesign, SharedModel::EquipmentTag, SharedModel::Item;
using SharedModel::ItemDesign, SharedModel::ItemSubType, SharedModel::Translate;

DESCRIBE_COMPONENT(ItemNiche, Engine::Component)
    MEMBERS(itemImage, rarityUIController, notches)
END

DESCRIBE_COMPONENT(EquipmentCell, Engine::Component)
    MEMBERS(niche, typeImage, itemAssignmentUIController, equipmentAvailable, starsNeeded, frame)
    ACTION(OnCellClick)
END

DESCRIBE_COMPONENT(EquipmentCellController, Engine::Component)
    MEMBERS(equipmentTags, equipmentSlotTemplate, showsLocks)
END

DESCRIBE_COMPONENT(ProfileInventoryCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(niche, itemsEquippedCount, enhancementStatContainer, primaryStatEnhanceIcon, primaryStatEnhanceValue, frame)
END

DESCRIBE_COMPONENT(ProfileInventoryCellController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(CharacterInventoryController, Engine::Component)
    MEMBERS(itemTypeHeaderTitleText, itemTypeHeaderIcon, itemInventoryCellController, inventoryStatsScreen,
            profileItemInfoPanel, itemIcon, itemName, itemType, itemDescription, itemStats, wearer, wearerName,
            equipButton, equipButtonState)
    ACTION(OnEquipButtonPress)
END

void ItemNiche::Show(const ItemDesign& design) {
    LoadAsset(*itemImage, design.ProfileImageAssetDesign());
    rarityUIController->SetRarityColor(design.Rarity);
    int steps = static_cast<int>(design.Rarity);
    for (const auto& notch : notches->Children()) notch->SetActive(steps-- > 0);
}

// ---- Slots ----

void EquipmentCell::AssignItemType(ItemSubType type) {
    _type = type;
    LoadAsset(*typeImage, ConfigAsset<AssetConfig>().GetEquipmentIconSprite(type));
}

void EquipmentCell::AssignItem(const ItemDesign* design) {
    itemAssignmentUIController->UpdateUIState(
        static_cast<int>(design ? ItemAssignedState::Assigned : ItemAssignedState::Unassigned), true);
    if (design) niche->Show(*design);
    equipmentAvailable->SetActive(!design && SharedModel::Ship::HasItemsOfTypeAvailable(_type));
}

void EquipmentCell::Lock(int stars) {
    itemAssignmentUIController->UpdateUIState(static_cast<int>(ItemAssignedState::Locked), true);
    starsNeeded->SetText(std::to_string(stars));
    equipmentAvailable->SetActive(false);
}

void EquipmentCell::OnCellClick() {
    if (const auto pressed = Pressed) pressed();
}

ItemSubType EquipmentCellController::EquipmentToItemSubType(EquipmentTag tag) {
    switch (tag) {
        case EquipmentTag::armor: return ItemSubType::EquipmentBody;
        case EquipmentTag::drone: return ItemSubType::EquipmentDrone;
        case EquipmentTag::pet: return ItemSubType::EquipmentPet;
        case EquipmentTag::pants: return ItemSubType::EquipmentLeg;
        case EquipmentTag::weapon: return ItemSubType::EquipmentWeapon;
        case EquipmentTag::headress: return ItemSubType::EquipmentHead;
        case EquipmentTag::accessory: return ItemSubType::EquipmentAccessory;
        default: return ItemSubType::None;
    }
}

static std::string NameOf(EquipmentTag tag) {
    if (tag == EquipmentTag::headress) return "Headdress";  // the tag is spelt like that in the designs
    return TenvoEngine::FirstCharToUpper(Core::EnumName(tag));
}

void EquipmentCellController::OnWake() {
    for (const EquipmentTag tag : equipmentTags) {
        _cells.push_back(&equipmentSlotTemplate->Instantiate<EquipmentCell>(&Object()));
        _cells.back()->AssignItemType(EquipmentToItemSubType(tag));
    }
}

// They open at 0, 1, 3, 5, 7… stars, the last ones with all the stars that there are.
static int StarsFor(size_t slot, const Character& character) {
    return std::min(std::max(2 * static_cast<int>(slot) - 1, 0), character.Design().GetMaximumStar());
}

// The things of a guest are on another ship.
static std::vector<const SharedModel::ItemDesign*> WornBy(Character& character) {
    const std::shared_ptr<SharedModel::Ship> ship = character.Ship();
    std::vector<const SharedModel::ItemDesign*> worn;
    if (character.IsOwnedByPlayer()) {
        if (ship)
            for (const Item* const item : character.ListItems(*ship)) worn.push_back(item->ItemDesign());
        return worn;
    }
    const SharedModel::CharacterLayout* layout = ship ? ship->GetCharacterLayout(character.Id) : nullptr;
    if (!layout) layout = character.CharacterLayout.get();
    if (layout)
        for (const SharedModel::ItemLayout& entry : layout->ItemLayouts) worn.push_back(entry.ItemDesign());
    return worn;
}

void EquipmentCellController::AssignCharacter(Character& character, const std::function<void(ItemSubType)>& pressed) {
    const std::vector<EquipmentTag> slots = character.Design().ListOrderedEquipmentTags(),
                                    open = character.ListUnlockedEquipmentSlot();
    const std::vector<const SharedModel::ItemDesign*> worn = WornBy(character);
    for (size_t i = 0; i < _cells.size(); ++i) {
        EquipmentCell& cell = *_cells[i];
        const EquipmentTag tag = equipmentTags[i];
        const auto slot = std::ranges::find(slots, tag);
        cell.Object().SetActive(slot != slots.end());
        if (slot == slots.end()) continue;
        if (showsLocks && std::ranges::find(open, tag) == open.end()) {
            cell.Lock(StarsFor(static_cast<size_t>(slot - slots.begin()), character));
            cell.Pressed = [tag] {
                TenvoEngine::AlertController::ShowBasicAlert(
                    Core::FormatText(Translate("{0} Equipment"), Translate(NameOf(tag))),
                    "You have not unlocked this equipment slot.");
            };
            continue;
        }
        const auto typeOf = [](const auto* design) { return SharedModel::OrBlank(design).ItemSubType; };
        const auto thing = std::ranges::find(worn, cell.CellItemType(), typeOf);
        cell.AssignItem(thing == worn.end() ? nullptr : *thing);
        cell.Pressed = nullptr;  // it may have been locked for somebody else
        if (!character.IsOwnedByPlayer()) {
            cell.equipmentAvailable->SetActive(false);
            cell.Pressed = [] {
                TenvoEngine::AlertController::ShowBasicAlert("Borrowed Crew",
                                                             "Borrowed crew wear what their own ship gave them.");
            };
        } else if (pressed) {
            cell.Pressed = [pressed, type = cell.CellItemType()] { pressed(type); };
        }
    }
}

void EquipmentCellController::Select(std::optional<ItemSubType> type) {
    for (const auto& cell : _cells) cell->frame->SetActive(type == cell->CellItemType());
}

// ---- The things that fit into a slot ----

std::string ProfileInventoryCell::GetItemQuantityEquippedCountString(int available, int quantity) {
    return available > 0 ? fmt::format("{}/{}", available, quantity)
                         : fmt::format("<color=Coral>0</color>/{}", quantity);
}

// In the stat's own measure.
static std::string ValueOf(const CharacterStatDesign& stat, double points) {
    return Core::FormatNumber(points * stat.ValuePerPoint, "0.##");
}

// Each stat that it raises.
static std::string StatsText(const Item& item) {
    std::vector<std::string> stats;
    for (const auto& [type, points] : item.ListStatsEnhancementPoint())
        if (const CharacterStatDesign* const stat = CharacterStatDesign::GetFromStatEnhancementType(type);
            stat && points != 0)
            stats.push_back(fmt::format("+{} {}", ValueOf(*stat, points), stat->Name.Value()));
    return Core::Join(stats, "  ");
}

void ProfileInventoryCell::UpdateUi(const ProfileInventoryCellData& row, int) {
    const ItemDesign& design = SharedModel::OrBlank(row.CellItem->ItemDesign());
    niche->Show(design);
    itemsEquippedCount->SetText(GetItemQuantityEquippedCountString(row.ItemAvailableCount, row.CellItem->Quantity));
    const CharacterStatDesign* const stat = CharacterStatDesign::GetFromStatEnhancementType(design.EnhancementType);
    enhancementStatContainer->SetActive(stat);
    if (!stat) return;
    LoadAsset(*primaryStatEnhanceIcon, ConfigAsset<AssetConfig>().GetItemStatSprite(design.EnhancementType));
    primaryStatEnhanceValue->SetText(ValueOf(*stat, design.EnhancementPoint));
}

void ProfileInventoryCellController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    GenericBasicDataDrivenController::CellClicked(cell);
    CellSelected();
}

void CharacterInventoryController::OnWake() {
    itemInventoryCellController->CellSelected.Add([this] { ShowSelected(); });
}

static std::string TitleOf(ItemSubType type) {
    for (const EquipmentTag tag : {EquipmentTag::headress, EquipmentTag::pants, EquipmentTag::weapon,
                                   EquipmentTag::drone, EquipmentTag::pet, EquipmentTag::accessory})
        if (EquipmentCellController::EquipmentToItemSubType(tag) == type) return NameOf(tag);
    return NameOf(EquipmentTag::armor);
}

void CharacterInventoryController::DisplayInventory(std::shared_ptr<Character> character, ItemSubType type) {
    _character = std::move(character), _type = type;
    itemTypeHeaderTitleText->SetText(Translate(TitleOf(type)));
    LoadAsset(*itemTypeHeaderIcon, ConfigAsset<AssetConfig>().GetEquipmentIconSprite(type));
    equipButton->SetInteractable(true);  // whoever left while the server thought about it did not see the answer
    itemInventoryCellController->CurSelectedIndex = -1;
    InventoryPanelUpdate();
}

void CharacterInventoryController::Select(const Item* item) {
    const auto rows = itemInventoryCellController->CellDatas();
    const auto found = std::ranges::find(rows, item, [](const auto& row) { return row.CellItem.get(); });
    if (found == rows.end()) return;
    itemInventoryCellController->CurSelectedIndex = static_cast<int>(found - rows.begin());
    InventoryPanelUpdate();
}

void CharacterInventoryController::InventoryPanelUpdate() {
    std::vector<ProfileInventoryCellData> rows;
    for (const std::shared_ptr<Item>& item : SharedModel::Each(PlayersShip().Items))
        if (SharedModel::OrBlank(item->ItemDesign()).ItemSubType == _type)
            rows.push_back({item, std::max(item->QuantityAvailable(), 0)});
    itemInventoryCellController->UpdateData(std::move(rows));
    ShowSelected();
}

const Item* CharacterInventoryController::Selected() const {
    const auto rows = itemInventoryCellController->CellDatas();
    const auto index = static_cast<size_t>(itemInventoryCellController->CurSelectedIndex);
    return index < rows.size() ? rows[index].CellItem.get() : nullptr;
}

const Item* CharacterInventoryController::Worn() const {
    for (const Item* const item : _character->ListItems(PlayersShip()))
        if (SharedModel::OrBlank(item->ItemDesign()).ItemSubType == _type) return item;
    return nullptr;
}

// Putting it on takes off what is worn now; what is worn already can only come off.
StatChanges CharacterInventoryController::ChangesOf(const Item& item) const {
    StatChanges changes;
    const auto add = [&](const Item& one, int sign) {
        for (const auto& [type, points] : one.ListStatsEnhancementPoint())
            if (const CharacterStatDesign* const stat = CharacterStatDesign::GetFromStatEnhancementType(type))
                changes[stat->Id] += sign * points;
    };
    const Item* const worn = Worn();
    if (worn) add(*worn, -1);
    if (worn != &item) add(item, 1);
    return changes;
}

void CharacterInventoryController::ShowSelected() {
    const Item* const item = Selected();
    profileItemInfoPanel->SetActive(item);
    equipButton->Object().SetActive(item);
    inventoryStatsScreen->UpdateCharacterStatus(_character, item ? ChangesOf(*item) : StatChanges());
    if (!item) return;
    const ItemDesign& design = SharedModel::OrBlank(item->ItemDesign());
    const auto* const category = SharedModel::ItemCategoryDesign::FindById(design.ItemCategoryDesignId);
    LoadAsset(*itemIcon, design.ProfileImageAssetDesign());
    itemName->SetText(design.ItemDesignName);
    itemType->SetText(category ? category->Name : SharedModel::Text(""));
    itemDescription->SetText(design.ItemDesignDescription);
    itemStats->SetText(StatsText(*item));
    equipButtonState->UpdateUIState(item == Worn() ? Remove : Equip);

    const Character* const holder =
        item->QuantityAvailable() < 1 ? SharedModel::CharacterBLL::WearerOf(PlayersShip(), *item) : nullptr;
    wearer->Object().SetActive(holder);
    wearerName->SetText(holder ? Core::FormatText(Translate("{0} wears it now."), holder->FullName()) : "");
    if (holder) wearer->Show(Deeds::CrewMember(holder->Id));
}

Engine::Routine CharacterInventoryController::OnEquipButtonPress() {
    const Item* const item = Selected();
    if (!item) co_return;
    const AskingButton asking(*equipButton);
    const bool isDone = item == Worn() ? co_await Deeds::UnequipItem(_character->Id, item->Id)
                                       : co_await Deeds::EquipItem(_character->Id, item->Id);
    if (isDone && Dressed) Dressed();
}

}  // namespace Orvane2
