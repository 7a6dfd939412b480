#include "Orvane2/Battle/AmmoShelf.h"

#include <algorithm>

#include "Orvane2/Services/Sounds.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"

namespace Orvane2 {

using SharedModel::ParseEntity, SharedModel::Room;

DESCRIBE_COMPONENT(BattleItemCellController, Engine::Component)
    MEMBERS(slot, chosen)
    ACTION(CellClicked)
END

DESCRIBE_COMPONENT(BattleItemGridPanelController, Engine::Component)
    MEMBERS(shelf, content, emptyTxt, cellTemplate, freeEdge)
END

// ---- One kind ----

void BattleItemCellController::Show(const Room& room, const ParseEntity& ammo) {
    _room = &room, _itemDesignId = ammo.designId;
    const SharedModel::ItemDesign& design = SharedModel::OrBlank(ammo.ItemDesign());
    Object().Name = design.ItemDesignName.Value();
    ShowAmmunition(*slot, ammo.designId);
    slot->capacityText->SetText("");
    Update();
}

void BattleItemCellController::Update() {
    const auto& items = _room->RoomLayout->AmmoLayout->Ammo.Items;
    const auto ammo = std::ranges::find(items, _itemDesignId, &ParseEntity::designId);
    slot->UpdateQuantity(ammo == items.end() ? 0 : ammo->count);
    chosen->SetActive(Object().GetInParents<BattleItemGridPanelController>()->ChosenFor(*_room) == _itemDesignId);
}

void BattleItemCellController::CellClicked() {
    if (!BattleSceneController::Instance()->TakesOrders()) return;  // one only watches
    Others().Sounds->Play(AudioType::BattleChangeAmmoGeneric);
    Object().GetInParents<BattleItemGridPanelController>()->Choose(*_room, _itemDesignId);
}

// ---- All of them ----

void BattleItemGridPanelController::Choose(const Room& room, int itemDesignId) {
    std::erase_if(_orders, [&](const Order& order) { return order.Room == &room; });
    _orders.push_back({&room, itemDesignId, LastFrameOfOrder()});
    BattleSceneController::Instance()->SetItemManualCommandAction(room.Id, itemDesignId);
}

int BattleItemGridPanelController::ChosenFor(const Room& room) const {
    const auto order = std::ranges::find(_orders, &room, &Order::Room);
    return order == _orders.end() ? room.InBattleAmmo.value_or(0) : order->ItemDesignId;
}

void BattleItemGridPanelController::Update() {
    const int frame = BattleSceneController::Instance()->GameState().FrameNumber;
    for (Order& order : _orders)  // a shocked room obeys later
        if (order.Room->EMP > 0) order.LastFrame = std::max(order.LastFrame, frame + 3);
    std::erase_if(_orders, [&](const Order& order) { return frame >= order.LastFrame; });
    RoomCell* cell = BattleActionPanelController::OnScreen()->PickedCell();
    const bool loads = cell && cell->IsAtWork() && cell->Room().Design().CanEquipItems();
    if (!loads || cell->aim->IsOn()) cell = nullptr;  // whoever aims it is past that
    if (_cell == cell) return;
    _cell = cell;
    shelf->SetActive(cell != nullptr);
    content->DestroyChildren();
    if (!cell) return;
    const auto& layout = cell->Room().RoomLayout->AmmoLayout;
    if (layout)
        for (const ParseEntity& ammo : layout->Ammo.Items)
            cellTemplate->Instantiate<BattleItemCellController>(&*content).Show(cell->Room(), ammo);
    emptyTxt->SetActive(!layout || layout->Ammo.Items.empty());
}

// It stands above its cell, but stays on the screen.
void BattleItemGridPanelController::LateUpdate() {
    if (!_cell) return;
    const Engine::Object& window = _cell->window->Object();
    const Engine::Object& screen = *Object().Parent();
    const float at = screen.ToLocal(window.ToWorld({window.Rectangle().X, 0, 0})).x - screen.Rectangle().X;
    const float last = screen.Rectangle().Width - freeEdge - shelf->Rectangle().Width;
    const Engine::Vector3 place = Object().Placement().Position;
    if (const float x = std::clamp(at, 0.0f, std::max(last, 0.0f)); x != place.x)
        Object().SetPosition({x, place.y, place.z});
}

}  // namespace Orvane2
