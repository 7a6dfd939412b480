#include "Orvane2/Home/Inventory.h"

#include <fmt/format.h>

#include <algorithm>
#include <ranges>

#include "Orvane2/Deeds/Flights.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Social/ChatWindow.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using SharedModel::ItemType;

DESCRIBE_COMPONENT(InventoryRoomScrollPanel, TenvoEngine::GridDataDrivenPanel)
END
DESCRIBE_COMPONENT(InventoryCharacterScrollPanel, TenvoEngine::GridDataDrivenPanel)
END
DESCRIBE_COMPONENT(InventoryItemScrollPanel, TenvoEngine::GridDataDrivenPanel)
END

DESCRIBE_COMPONENT(InventoryMenuPanel, Engine::Component)
    MEMBERS(shelf, tabs, roomScrollPanelController, characterScrollPanelController, itemScrollPanel)
    MEMBERS(countCapacityText, fabricateButton, waiting)
    ACTION(Toggle)
END

// ---- What lies there ----

// Without a building site that is being given up: it ends as soon as the server has answered.
static std::vector<std::shared_ptr<SharedModel::Room>> StoredRooms(const SharedModel::Ship& ship) {
    std::vector<std::shared_ptr<SharedModel::Room>> rooms = ship.InventoryRooms();
    std::erase_if(rooms, [](const auto& room) { return room->Locked() || Deeds::IsFlyingToInventory(room->Id); });
    return rooms;
}

static std::vector<std::shared_ptr<SharedModel::Character>> StoredCrew(const SharedModel::Ship& ship) {
    std::vector<std::shared_ptr<SharedModel::Character>> crew = ship.InventoryCharacters();
    std::erase_if(crew, [](const auto& person) { return Deeds::IsFlyingToInventory(person->Id); });
    return crew;
}

static std::vector<RoomInventoryData> InStacks(const std::vector<std::shared_ptr<SharedModel::Room>>& rooms) {
    std::vector<RoomInventoryData> rows;
    for (const std::shared_ptr<SharedModel::Room>& room : rooms) {
        const auto alike = std::ranges::find(rows, room->RoomDesignId,
                                             [](const RoomInventoryData& row) { return row.RoomRef->RoomDesignId; });
        if (alike == rows.end()) rows.push_back({room, 1});
        else ++alike->StoredRoomCount;
    }
    return rows;
}

// What people wear, modules, and things that are used once, as far as nobody has them: the rarest first. Ammunition
// lies in its rooms.
static std::vector<ItemInventoryData> StoredItems(const SharedModel::Ship& ship) {
    std::vector<ItemInventoryData> rows;
    for (const std::shared_ptr<SharedModel::Item>& item : SharedModel::Each(ship.Items)) {
        if (!item->ItemDesign()) continue;  // the host may have newer things than this game knows
        const ItemType type = item->ItemDesign()->ItemType;
        const bool isCurrency = SharedModel::IsCurrency(item->ItemDesignId);
        const int quantity = item->QuantityAvailable();
        if (quantity > 0 && !isCurrency &&
            (type == ItemType::Equipment || type == ItemType::Module || type == ItemType::None))
            rows.push_back({item, quantity});
    }
    std::ranges::stable_sort(rows, std::greater(), [](const ItemInventoryData& row) {
        const SharedModel::ItemDesign& design = *row.Item->ItemDesign();
        return std::pair(design.Rarity, design.LevelByParentLoop());
    });
    return rows;
}

// Any change of the ship may ask for it; cards are dressed anew only where they differ.
template <class List, class Row>
static void Show(List& list, std::vector<Row> rows) {
    if (!std::ranges::equal(list.CellDatas(), rows)) list.UpdateData(std::move(rows));
}

constexpr int Things = 2;  // the tab

void InventoryMenuPanel::UpdateUI() {
    const SharedModel::Ship& ship = PlayersShip();
    const std::vector<std::shared_ptr<SharedModel::Character>> crew = StoredCrew(ship);
    const std::vector<std::shared_ptr<SharedModel::Room>> rooms = StoredRooms(ship);
    waiting->SetText(std::to_string(rooms.size() + crew.size()));
    waiting->Object().Parent()->SetActive(rooms.size() + crew.size() > 0);
    if (!_isOpen) return;
    Show(*roomScrollPanelController, InStacks(rooms));
    Show(*characterScrollPanelController, crew);
    Show(*itemScrollPanel, StoredItems(ship));
    const std::string counts[] = {std::to_string(rooms.size()), std::to_string(crew.size()),
                                  fmt::format("{}/{}", ship.TotalItemSpaceUsed(), ship.ItemCapacity())};
    countCapacityText->SetText(counts[tabs->SelectedTab()]);
    fabricateButton->SetActive(tabs->SelectedTab() == Things);
}

// ---- Open and closed ----

constexpr double PanelTime = 0.22;

void InventoryMenuPanel::Toggle() {
    _isOpen = !_isOpen;
    if (_isOpen) TenvoEngine::Theme::PlaySound("RoomSelection");
    _rising.Stop();
    _rising = Engine::Tween::Value(
        _height, _isOpen ? shelf->Rectangle().Height : 0, PanelTime, [this](float height) { _height = height; },
        &Object());
    if (auto* const chat = GameScreen::Part<ChatDisplayToggle>()) chat->Object().SetActive(!_isOpen);  // it lies there
    UpdateUI();
}

void InventoryMenuPanel::ShowThings() {
    tabs->ChangeTab(Things);
    if (_isOpen) UpdateUI();
    else Toggle();
}

// The button of the open tab is locked, so the tabs tell of taps by themselves.
void InventoryMenuPanel::OnStart() {
    for (int i = 0; const auto& button : tabs->tabButtons)
        button->Object().GetOrAdd<TenvoEngine::ScrollableObject>().ClickAction.Add([this, index = i++] {
            TenvoEngine::Theme::PlaySound("RoomSelection");
            if (index == tabs->SelectedTab()) return Toggle();
            tabs->ChangeTab(index);
            UpdateUI();
        });
    UpdateUI();
}

void InventoryMenuPanel::Update() {
    constexpr float Below = -48;
    const bool isShown = _isOpen && !PointerTaken::IsSo();
    if (isShown == shelf->IsActiveSelf()) return;
    shelf->SetActive(isShown);
    shelf->SetPosition({0, Below, 0});
    Engine::Tween::Position(*shelf, Engine::Vector3(0), PanelTime);
}

}  // namespace Orvane2
