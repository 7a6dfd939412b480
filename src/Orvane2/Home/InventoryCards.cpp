#include "Orvane2/Home/InventoryCards.h"

#include <cmath>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Tween.h"
#include "Engine/World.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Helpers/Experience.h"
#include "Orvane2/Helpers/Times.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

DESCRIBE(InventoryCard, TenvoEngine::GenericGridDataDrivenCellController)
END

DESCRIBE_COMPONENT(InventoryRoomCard, InventoryCard)
    MEMBERS(picture, title, count)
END

DESCRIBE_COMPONENT(InventoryCrewCard, InventoryCard)
    MEMBERS(person, title, level, experience, rarity, loan, loanBar, loanTime)
END

DESCRIBE_COMPONENT(InventoryItemCard, InventoryCard)
    MEMBERS(slot, title, rarity)
END

void InventoryCard::OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) {
    if (PointerTaken::IsSo()) return;
    const double now = Engine::World::Current().Time();
    if (action == Engine::PointerAction::BeginDrag) {
        Selection::Pick(nullptr);
        _dragBegin = now;
    }
    const auto& list = Object().Get<TenvoEngine::ScrollableObject>()->ScrollRect;
    const bool isOut = list && event.Place.y > Engine::ScreenBounds(list->Object()).Max().y;
    const bool isFlick = now - _dragBegin < ShortestDrag();
    if (isOut && !isFlick && std::abs(event.Place.x - event.Start.x) < FarthestAside()) TakeOut();
}

float InventoryCard::FarthestAside() const { return Engine::Canvas::Screen().x * 50 / 480; }

// ---- Rooms ----

void InventoryRoomCard::UpdateCell(const TenvoEngine::Item& item, int index) {
    InventoryCard::UpdateCell(item, index);
    _data = item.As<RoomInventoryData>();
    const SharedModel::RoomDesign& design = _data.RoomRef->Design();
    LoadAsset(*picture, design.ImageAssetDesign());
    title->SetText(design.RoomFullNameWithLevel());
    count->SetText(std::to_string(_data.StoredRoomCount));
}

void InventoryRoomCard::CellClicked() {
    const SharedModel::RoomDesign& design = _data.RoomRef->Design();
    TenvoEngine::AlertController::ShowBasicAlert(design.RoomName.Value(), design.RoomDescription.Value());
}

float InventoryRoomCard::FarthestAside() const { return Engine::ScreenBounds(Object()).Width; }
void InventoryRoomCard::TakeOut() { Deeds::PlaceStoredRoom(_data.RoomRef->Id); }

// ---- Crew ----

void InventoryCrewCard::UpdateCell(const TenvoEngine::Item& item, int index) {
    InventoryCard::UpdateCell(item, index);
    _character = item.As<std::shared_ptr<SharedModel::Character>>();
    _shown.Cleanup();
    _shown.AddTracker(_character, [this] { Dress(); });
    Dress();
}

void InventoryCrewCard::Dress() {
    person->Show(_character);
    title->SetText(_character->FullName());
    level->SetText(std::to_string(_character->Level));
    experience->SetFillAmount(ExperienceOf(*_character));
    rarity->SetRarityColor(_character->Design().Rarity);
    _loan.Stop();
    _loan = FollowLoan();
}

Engine::Routine InventoryCrewCard::FollowLoan() {
    loan->SetActive(_character->IsOwnCrewDonatedToFleet());
    while (loan->IsActiveSelf()) {
        const auto [timeLeft, partOver] = LoanOf(*_character);
        loanTime->SetText(timeLeft);
        loanBar->SetFillAmount(partOver);
        if (_character->DeploymentExpired()) co_return;
        co_await Engine::Wait(1);
    }
}

void InventoryCrewCard::CellClicked() {
    TenvoEngine::Theme::PlaySound("RoomSelection");
    Engine::Tween::Pulse(Object(), 1.1f, 0.15);
    TenvoEngine::AlertController::ShowBasicAlert(_character->FullName(),
                                                 _character->Design().CharacterDesignDescription.Value());
}

void InventoryCrewCard::TakeOut() { Deeds::CarryStoredCharacter(_character); }

// ---- Things ----

void InventoryItemCard::UpdateCell(const TenvoEngine::Item& item, int index) {
    InventoryCard::UpdateCell(item, index);
    _data = item.As<ItemInventoryData>();
    const SharedModel::ItemDesign& design = *_data.Item->ItemDesign();
    LoadAsset(*slot->iconSelected, design.ProfileImageAssetDesign());
    slot->UpdateQuantity(_data.Quantity);
    title->SetText(design.ItemDesignName);
    rarity->SetRarityColor(design.Rarity);
}

void InventoryItemCard::CellClicked() { OpenItemOptions(_data.Item); }

void InventoryItemCard::OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) {
    if (_data.Item->ItemDesign()->ItemSubType == SharedModel::ItemSubType::Module)
        InventoryCard::OnPointer(action, event);
}

void InventoryItemCard::TakeOut() { Deeds::CarryModule(_data.Item, Deeds::Inventory); }

}  // namespace Orvane2
