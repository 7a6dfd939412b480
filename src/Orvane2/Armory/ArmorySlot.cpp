#include "Orvane2/Armory/ArmorySlot.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Format.h"
#include "Engine/Render/Pictures.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Armory/ArmoryOrders.h"
#include "Orvane2/Armory/ArmoryPanels.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Helpers/LevelText.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using SharedModel::ItemDesign;

DESCRIBE_COMPONENT(ArmoryUnits, Engine::Graphic)
    MEMBER(_hangs, Core::Key("Hangs"))
END

DESCRIBE_COMPONENT(ArmorySlotViewController, Engine::Component)
    MEMBERS(stateController, ammoTitle, quantityText, timeText, lockText, itemProfileImage, progressBar, units,
            removeAmmoButton, resourcesCostUIController, lockedCostUI, ready)
    ACTION(OnAddAmmoClicked)
    ACTION(OnRemoveAmmoClicked)
    ACTION(OnCellClicked)
END

// ---- ArmoryUnits ----

void ArmoryUnits::Set(Core::Text picture, int ready, int coming, int all) {
    if (picture == _picture && ready == _ready && coming == _coming && all == _all) return;
    _picture = std::move(picture), _ready = ready, _coming = coming, _all = all;
    Changed();
}

void ArmoryUnits::Paint(Engine::Painter& painter) const {
    if (_all < 1) return;
    constexpr float CordHeight = 5, Overlap = 0.75f;
    static const Engine::Color cord = *Engine::Color::Parse("#8A6A48"), ready = *Engine::Color::Parse("Glass"),
                               coming = ready * Engine::Color{0.55f, 0.55f, 0.6f}, dark = *Engine::Color::Parse("Ink"),
                               unlit{0.42f, 0.46f, 0.62f, 0.55f};
    const Engine::Rectangle place = Object().Rectangle();
    const float height = _hangs ? place.Height - CordHeight : place.Height;
    const float width = _picture.IsNullOrEmpty() ? height * 0.6f : height;
    const auto count = static_cast<float>(_all);
    const float step = std::min(width * 1.25f, place.Width / (count + (_hangs ? 1 : 0)));
    const float left = _hangs ? place.Center().x - step * count / 2 : place.X;
    if (_hangs) painter.Fill({left - 12, place.Max().y - 1, step * count + 24, 1}, cord);
    const float size = std::min(width, step / Overlap);
    const auto sprite = _picture.IsNullOrEmpty()
                            ? nullptr
                            : Engine::Pictures::Find(_picture, Engine::Vector2(size) * painter.Sharpness());
    for (int i = 0; i < _all; ++i) {
        const float x = left + step * (static_cast<float>(i) + 0.5f);
        if (sprite) {
            const Engine::Rectangle at{x - size / 2, place.Y + (height - size) / 2, size, size};
            painter.Draw(*sprite, at, i < _ready ? Tinted(_color) : Tinted(unlit));
        } else if (_picture.IsNullOrEmpty()) {
            const float plate = std::min(width, step - 1);
            painter.Fill({x - plate / 2, place.Y, plate, height},
                         Tinted(i < _ready             ? ready
                                : i < _ready + _coming ? coming
                                                       : dark),
                         std::min(3.0f, plate / 3));
        }
    }
}

// ---- How it looks ----

// What the player has to find out, or to build, before it can be ordered.
static std::string MissingFor(const ItemDesign& design) {
    const auto* const research = SharedModel::ResearchDesign::FindById(design.RequiredResearchDesignId);
    return research ? Core::FormatText(SharedModel::Translate("Research {0}"), research->ResearchName) : "";
}

void ArmorySlotViewController::UpdateUI(const AmmoDataModel& model) {
    _model = model;
    const ItemDesign& design = *model.ItemDesign;
    const ArmorySlotViewState state = !model.Available           ? ArmorySlotViewState::Lock
                                      : !model.QueueAmmoQuantity ? ArmorySlotViewState::BuildComplete
                                                                 : ArmorySlotViewState::BuildProgress;
    stateController->UpdateUIState(static_cast<int>(state));
    ammoTitle->SetText(
        fmt::format("{} <color=Fog>{}</color>", design.ItemDesignName.Value(), LevelText(design.LevelByParentLoop())));
    LoadAsset(*itemProfileImage, design.ProfileImageAssetDesign());
    const bool isLocked = state == ArmorySlotViewState::Lock;
    (isLocked ? lockedCostUI : resourcesCostUIController)
        ->UpdateUI(design.ManufactureCostObject(), &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
    if (isLocked) return lockText->SetText(MissingFor(design));
    const int built = model.CompletedAmmoQuantity, all = model.TotalAmmoQueue();
    const bool isBuilding = state == ArmorySlotViewState::BuildProgress;
    quantityText->Object().Parent()->SetActive(all > 0);
    ready->SetActive(!isBuilding && built > 0);
    quantityText->SetText(isBuilding ? fmt::format("<color=Fog>{}/</color>{}", built, all) : std::to_string(built));
    units->Set(itemProfileImage->Picture(), built, all - built, all);
    progressBar->SetFillAmount(1 - model.BuildProgressPercentage);
    timeText->SetText(SharedModel::SharedManager::ConvertTimeToString(model.RemainBuildTime,
                                                                      SharedModel::TimeFormat::NoSuffix, true));
    const bool canRemove = built + model.QueueAmmoQuantity > 0;
    removeAmmoButton->SetInteractable(canRemove);
    removeAmmoButton->Object().GetOrAdd<Engine::CanvasGroup>().SetAlpha(canRemove);  // the other keeps its place
}

void ArmorySlotViewController::OnCellClicked() { ArmoryInfoPanel::Open(*_model.ItemDesign); }

// ---- Orders ----

void ArmorySlotViewController::Order(int count, bool useConversion) {
    ArmoryOrders::OfScene().Add(_room, *_model.ItemDesign, count, useConversion);
}

void ArmorySlotViewController::OnAddAmmoClicked() {
    const int free = _room->Design().Capacity - ArmoryOrders::OfScene().AmmoOf(*_room).CapacityUsed();
    if (free < _model.ItemDesign->ItemSpace) return ShowAmmoCapacityReachingLimit();
    TenvoEngine::Theme::PlaySound("RoomSelection");
    const SharedModel::Ship& ship = PlayersShip();
    if (ship.HasEnoughItemsWithReservedCount(_model.ItemDesign->ManufactureCostObject())) return Order(1);
    _question.Stop();
    _question = OfferKorrin();
}

// What is missing is known when all that was tapped before is paid.
Engine::Routine ArmorySlotViewController::OfferKorrin() {
    co_await ArmoryOrders::OfScene().SendNow();
    const SharedModel::PurchaseResult purchase =
        co_await Deeds::PrePurchase(_model.ItemDesign->ManufactureCostObject(), true);
    if (purchase.IsSuccess) Order(1, purchase.UseConversion);
}

void ArmorySlotViewController::OnRemoveAmmoClicked() {
    TenvoEngine::Theme::PlaySound("RoomSelection");
    if (ArmoryOrders::OfScene().AmmoOf(*_room).GetTotalAmmoObject(_model.ItemDesign->Id).count > 0) Order(-1);
}

}  // namespace Orvane2
