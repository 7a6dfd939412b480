#include "Orvane2/Yard/ShipLayoutPanel.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "Core/Format.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/ResearchOperations.h"
#include "Orvane2/Api/ShipOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Services/Galaxy.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/LayoutPictures.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using SharedModel::Ship, SharedModel::ShipLayout, SharedModel::Translate;
using TenvoEngine::AlertController, TenvoEngine::Theme;

DESCRIBE_COMPONENT(ShipLayoutCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(uiStateController, advancedInputField, shipLayoutProfileImage, shipLayoutEffect, indicatorLoading,
            resourcesCostUI, loadButton, saveButton, unlockButton, addLayoutBtnGo, preloadLayoutGo)
    ACTION(OnLoadLayoutClicked)
    ACTION(OnSaveLayoutClicked)
    ACTION(OnDeleteLayoutClicked)
    ACTION(OnBuyLayoutClicked)
    ACTION(OnUnlockClicked)
    ACTION(OnEditLayoutNameBegin)
    ACTION(OnEditLayoutNameEnd)
END

DESCRIBE_COMPONENT(ShipLayoutList, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(ShipLayoutMenuPanel, TenvoEngine::MenuPanel)
    MEMBERS(layouts)
END

static bool IsGranted(const SharedModel::LayoutResult& result) {
    if (!result.IsSuccess) AlertController::ShowBasicAlert("Oops", result.Message);
    return result.IsSuccess;
}

// ---- A card ----

void ShipLayoutCellController::UpdateUi(const ShipLayoutSlot& slot, int index) {
    enum State { Free, Saved, Locked, Present };
    const bool isPresent = slot.Layout && slot.Layout == PlayersShip().ActiveLayout();
    uiStateController->UpdateUIState(slot.Unlock ? Locked : isPresent ? Present : slot.Layout ? Saved : Free, true);
    if (slot.Unlock) resourcesCostUI->UpdateUI(slot.Unlock->CostParseObject());
    if (!slot.Layout) return;
    if (!advancedInputField->IsSelected()) advancedInputField->SetValue(slot.Layout->Name.Value(), false);
    const bool isSame = std::exchange(_shownId, slot.Layout->Id) == slot.Layout->Id;
    if (!isSame) _drawnFrom.reset();
    saveButton->SetInteractable(_drawnFrom != PlayersShip().ActiveLayout()->Id);
    if (isSame) return;
    ShowPicture(LayoutPicture(PlayersShip().Id, slot.Layout->Id));
    CaptureShipLayoutImage(slot.Layout, index);  // the hull, its paint and its rooms may be others since then
}

void ShipLayoutCellController::ShowPicture(const std::shared_ptr<Engine::Texture>& picture) {
    shipLayoutProfileImage->Object().SetActive(picture != nullptr);
    indicatorLoading->SetActive(!picture);
    if (!picture) return;
    const auto sprite = std::make_shared<Engine::Sprite>();
    sprite->Texture = picture;
    sprite->PixelSize = {picture->Width, picture->Height};
    shipLayoutProfileImage->SetSprite(sprite);
}

// Not all cards build their ships in the same frame.
Engine::Routine ShipLayoutCellController::CaptureShipLayoutImage(std::shared_ptr<ShipLayout> layout, int framesLater,
                                                                 bool isNew) {
    co_await Engine::Frames(framesLater);
    const auto picture = co_await CaptureLayout(PlayersShip(), *layout);
    if (!Data().Layout || Data().Layout->Id != layout->Id) co_return;
    indicatorLoading->SetActive(false);
    if (!picture) co_return;
    isNew |= !shipLayoutProfileImage->Object().IsActive();
    ShowPicture(picture);
    if (isNew) PlayRevealEffect();
}

void ShipLayoutCellController::PlayRevealEffect() {
    const auto show = [this](float there) { shipLayoutEffect->FullGlowDissolveFadeEffect(there); };
    Engine::Tween::Value(0, 1, 0.5, show, &Object()).Ease(Engine::Easing::Linear);
}

void ShipLayoutCellController::PlaySaveEffect() {
    constexpr float Bright = 2.5f;
    constexpr double Half = 0.15;
    const auto shine = [this](float brightness) { shipLayoutEffect->BrightnessEffect(brightness); };
    Engine::Tween::Value(1, Bright, Half, shine, &Object()).OnComplete([this, shine] {
        Engine::Tween::Value(Bright, 1, Half, shine, &Object());
    });
}

// Empty while the player looks at the ship.
static std::string_view OtherView() {
    switch (Others().Galaxy->ViewState()) {
        case GalaxyViewState::Galaxy: return "Galaxy";
        case GalaxyViewState::StarSystem: return "StarSystem";
        case GalaxyViewState::Planet: return "Planet";
        case GalaxyViewState::Ship: return "";
    }
    return "";
}

namespace {
// Who was on the ship, and what its rooms had loaded.
struct Before {
    std::vector<std::shared_ptr<SharedModel::Character>> Crew;
    SharedModel::ParseObject Ammo = AmmoAboard();

    Before() {
        for (const auto& member : SharedModel::Each(PlayersShip().Characters))
            if (!member->IsOwnCrewDonatedToFleet() && PlayersShip().GetCharacterRoomLayout(member->Id))
                Crew.push_back(member);
    }
    static SharedModel::ParseObject AmmoAboard() {
        SharedModel::ParseObject ammo;
        for (const auto& [roomId, place] : PlayersShip().ActiveLayout()->RoomLayouts())
            if (place->AmmoLayout) ammo.Add(place->AmmoLayout->TotalAmmo());
        return ammo;
    }
};
}  // namespace

// Old plans may show rooms where the hull has no place for them, and none for people who came later, or for a rack.
static void TellWhatWasStored(const SharedModel::RoomLayoutMap& planned, const Before& before) {
    std::string rooms, people, shots;
    for (const auto& [roomId, place] : planned) {
        const SharedModel::Room* const room = PlayersShip().GetRoom(roomId);
        if (room && !PlayersShip().FindRoomLayout(roomId)) rooms += "\n" + room->Design().RoomNameOnly();
    }
    for (const auto& member : before.Crew)
        if (PlayersShip().GetCharacter(member->Id) && !PlayersShip().GetCharacterRoomLayout(member->Id))
            people += (people.empty() ? "\n" : ", ") + member->FullName();
    const SharedModel::ParseObject left = Before::AmmoAboard();
    for (const SharedModel::ParseEntity& kind : before.Ammo.Items) {
        const SharedModel::ItemDesign& design = SharedModel::OrBlank(kind.ItemDesign());
        const int sold = kind.count - left.ItemCount(kind.designId);
        if (sold > 0 && !design.ManufactureCost.IsNullOrEmpty())
            shots += fmt::format("{}{} × {}", shots.empty() ? "\n" : ", ", sold, Translate(design.ItemDesignName));
    }
    std::string text;
    const auto add = [&](std::string_view title, const std::string& names) {
        if (!names.empty()) text += (text.empty() ? "" : "\n\n") + Translate(title) + names;
    };
    add("On your shelf, with their crew:", rooms);
    add("Ashore, until you call them from your shelf:", people);
    add("Sold, as no room holds them now:", shots);
    if (text.empty()) return;
    const bool isAboutPeople = rooms.empty() && shots.empty();
    AlertController::ShowBasicAlert(isAboutPeople ? "Not everybody is in this plan" : "Not everything fits", text);
}

// By the ids of the layouts, also when the panel was closed and opened again meanwhile.
static std::map<int, bool> isLoading;

// Whatever moves with it comes with the answer, also for whoever has left meanwhile.
static Engine::Routine Load(int layoutId, SharedModel::RoomLayoutMap planned) {
    if (isLoading[layoutId]) co_return;
    const Asking asking(isLoading[layoutId]);
    const Before before;
    if (!(co_await LoadShipLayout(layoutId)).IsSuccess) co_return;
    if (auto* const camera = GameScreen::Part<CameraControllerMain>(); camera && OtherView().empty())
        camera->EnterRotateMode();
    TellWhatWasStored(planned, before);
}

Engine::Routine ShipLayoutCellController::OnLoadLayoutClicked() {
    Theme::PlaySound("RoomSelection");
    if (const std::string_view view = OtherView(); !view.empty()) {
        AlertController::ShowBasicAlert(
            "Can't load layout",
            Core::FormatText(Translate("You can't load layout while in {0} view."), Translate(view)));
        co_return;
    }
    const ShipLayout& layout = *Data().Layout;
    const auto change = PlayersShip().ValidateShipLayoutChange(layout);
    if (change.IsSuccess && change.ApplicablePercentage >= 1) {
        const AskingButton asking(*loadButton);
        co_await Load(layout.Id, layout.RoomLayouts());
        co_return;
    }
    const auto& blocking = change.ConflictingRoomLayouts;
    const SharedModel::Room* const room = blocking.empty() ? nullptr : PlayersShip().GetRoom(blocking[0]->Id);
    AlertController::ShowBasicAlert(
        "Can't load layout",
        room ? Core::FormatText(Translate("The current room {0} can't be replaced."),
                                ColorHelper::ColorString(room->Design().RoomNameOnly(), *Engine::Color::Parse("Lamp")))
             : change.Message.Value());
}

// The player may have chosen it before they were asked about it.
static bool IsTakenUp(const ShipLayout& layout) {
    return isLoading[layout.Id] || layout.ShipLayoutType != SharedModel::ShipLayoutType::TEMPLATE;
}

// What a plan tells of the ship. Ammunition comes and goes by itself.
static std::string PlanIn(const ShipLayout& layout) {
    SharedModel::ShipLayoutJson plan;
    Core::ReadJson(layout.Json->ToJson(), plan);
    for (const auto& [roomId, place] : plan.RoomLayouts) place->AmmoLayout = {};
    return plan.ToJson();
}

// Once is enough, until the ship has another layout.
Engine::Routine ShipLayoutCellController::OnSaveLayoutClicked() {
    if (Data().Layout == PlayersShip().ActiveLayout()) {
        AlertController::ShowBasicAlert("Can't save layout", "You can't save the current layout to default one.");
        co_return;
    }
    Theme::PlaySound("RoomSelection");
    _drawnFrom = PlayersShip().ActiveLayout()->Id;
    saveButton->SetInteractable(false);
    if (co_await Save(Data().Layout)) co_return;
    _drawnFrom.reset();
    saveButton->SetInteractable(true);
}

Engine::Operation<bool> ShipLayoutCellController::Save(std::shared_ptr<ShipLayout> layout) {
    if (PlanIn(*layout) != PlanIn(*PlayersShip().ActiveLayout()) &&
        !co_await AlertController::ShowConfirmedAlert("Draw over this plan?",
                                                      "It shows another ship than the present one, and will be gone."))
        co_return false;
    if (IsTakenUp(*layout)) co_return false;
    const auto before = layout->Json;
    if (!IsGranted(PlayersShip().SaveShipLayout(layout->Id)) ||
        !co_await UndoIfRefused(SaveShipLayout(layout->Id), [layout, before](Ship&) { layout->Json = before; }))
        co_return false;
    PlaySaveEffect();
    CaptureShipLayoutImage(layout, 0, true);
    co_return true;
}

Engine::Routine ShipLayoutCellController::OnDeleteLayoutClicked() {
    Theme::PlaySound("Click");
    const std::shared_ptr<ShipLayout> layout = Data().Layout;
    if (!co_await AlertController::ShowBinaryDismissOptionAlert(
            [](TenvoEngine::SimpleAlert& alert) {
                AddTitleElement(alert, Translate("Delete ShipLayout"));
                AddDescriptionElement(alert, Translate("Do you want to delete this ship layout?"));
            },
            TenvoEngine::AlertType::Normal, "Yes", "Cancel") ||
        IsTakenUp(*layout))
        co_return;
    if (const auto deleted = PlayersShip().DeleteShipLayout(layout->Id); deleted.IsSuccess)
        UndoIfRefused(DeleteShipLayout(layout->Id), [](Ship&) {});  // it is told anew, unless it is gone
    else AlertController::ShowErrorAlert("Delete ShipLayout Error", deleted.Message);
}

// The requests do not say which place they mean: a second one waits for the answer to the first, also when the panel
// was closed and opened again meanwhile.
static bool isDrawing = false, isUnlocking = false;

// The new place takes the present arrangement.
static Engine::Routine DrawShip() {
    if (isDrawing) co_return;
    const Asking asking(isDrawing);
    co_await BuyShipLayout();
}

Engine::Routine ShipLayoutCellController::OnBuyLayoutClicked() {
    Theme::PlaySound("RoomSelection");
    const auto showDrawing = [this](bool on) {
        addLayoutBtnGo->SetActive(!on);
        preloadLayoutGo->SetActive(on);
    };
    showDrawing(true);
    co_await DrawShip();
    showDrawing(false);
}

static Engine::Routine Unlock(const SharedModel::ResearchDesign& place) {
    if (isUnlocking) co_return;
    const SharedModel::PurchaseResult purchase = co_await Deeds::AgreeOnPrice(
        place.CostParseObject(), "Unlock Ship Layout", "Do you want to unlock this ship layout?");
    // Another device may have unlocked it meanwhile: the request would buy the next one.
    if (!purchase.IsSuccess || isUnlocking || SharedModel::ResearchManager::HasCompletedResearch(place.Id)) co_return;
    const Asking asking(isUnlocking);
    co_await ResearchShipLayout(Deeds::Reserve(purchase));
}

Engine::Routine ShipLayoutCellController::OnUnlockClicked() {
    Theme::PlaySound("RoomSelection");
    const AskingButton asking(*unlockButton);
    co_await Unlock(*Data().Unlock);
}

void ShipLayoutCellController::OnEditLayoutNameBegin() { Theme::PlaySound("RoomSelection"); }

void ShipLayoutCellController::OnEditLayoutNameEnd(const std::string& name) {
    Theme::PlaySound("RoomSelection");
    const std::shared_ptr<ShipLayout> layout = Data().Layout;
    if (!layout) return;  // another device has deleted it meanwhile
    const SharedModel::Text before = layout->Name;
    const std::string& shown = before.Value();
    if (advancedInputField->EndReason != Engine::TextEndReason::Done || name == shown)
        return advancedInputField->SetValue(shown, false);
    if (name.empty()) {
        AlertController::ShowBasicAlert("Layout Name is not valid", "Please choose another name!");
        return advancedInputField->SetValue(shown, false);
    }
    if (IsGranted(PlayersShip().EditShipLayoutName(layout->Id, name)))
        UndoIfRefused(EditShipLayout(layout->Id, name), [layout, before](Ship&) { layout->Name = before; });
}

// ---- The panel ----

void ShipLayoutMenuPanel::OnStart() {
    auto* const camera =
        dynamic_cast<CameraControllerRig*>(TenvoEngine::GameSceneControllerExtension::CurrentCameraController());
    if (camera && OtherView().empty()) {  // a closed hull shows nothing of a new layout
        camera->EnterPanMode(false);
        camera->SetZoom(CameraControllerRig::WholeShip);
    }
    _shown.AddTracker(DataController::Instance()->Ship(), [this] { UpdateUI(); });
    UpdateUI();
}

void ShipLayoutMenuPanel::UpdateUI() {
    // Each keeps its place, whichever the ship has now: a second tap must not load the one before again.
    std::vector<ShipLayoutSlot> slots;
    for (const auto& layout : SharedModel::Each(PlayersShip().ShipLayouts)) slots.push_back({layout});
    const size_t places = 1 + static_cast<size_t>(PlayersShip().GetShipLayoutCapacity());
    slots.resize(std::max(slots.size(), places));
    if (const auto* const next = SharedModel::ResearchManager::GetNextAvailableResearchDesignByType(
            SharedModel::ResearchDesignType::ShipLayout))
        slots.push_back({nullptr, next});
    layouts->UpdateData(std::move(slots));
}

}  // namespace Orvane2
