#include "Core/Format.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Stage/Stage.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "Orvane2/Deeds/PlacingHint.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Session/InputController.h"
#include "Orvane2/Ships/ModuleEntityBase.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Rooms/RoomSelectionEffectController.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/FixedIds.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2::Deeds {

using SharedModel::Translate;

static bool HasFreeSlot(const RoomEntity& room) {
    return static_cast<int>(room.RoomLayout()->ItemLayouts.size()) < room.ModuleCapacity();
}

// Whether it is a room for modules at all: a passage is none, and what comes from the inventory needs a high one.
// Another room gives its own only where people have left some space.
static bool CouldStandIn(const RoomEntity& room, int fromRoomId) {
    using enum RoomCrewPlaceValidFailReason;
    const RoomCrewPlaceValidFailReason full = room.GetCrewValidPlacement();
    const bool hasSpace = fromRoomId == Inventory
                              ? full != SingleGridRoom && SharedModel::OrBlank(room.RoomDesign()).Rows > 1
                              : full == None;
    return room.RoomLayout() && hasSpace;
}

static void TellWhyNot(const RoomEntity& room) {
    using SharedModel::ResearchManager, SharedModel::ResearchDesign;
    std::string text;
    if (!ResearchManager::GetHighestCompletedResearchOfType(SharedModel::ResearchDesignType::ModuleCapacity)) {
        const std::string name =
            SharedModel::OrBlank(ResearchDesign::FindById(SharedModel::FixedIds::ModuleResearch)).ResearchName.Value();
        text = Core::FormatText(Translate("You must research {0} before you can use this module."),
                                ColorHelper::Highlighted(name));
    } else {
        text = Translate(room.ModuleCapacity() < 1 ? "This room doesn't support Modules."
                                                   : "This room has reached maximum Module capacity.");
    }
    TenvoEngine::AlertController::ShowBasicAlert("Module", text);
}

// The module on the pointer, and the frame around the room below it. The one that stands in its slot is hidden
// meanwhile.
class ModuleInHand {
public:
    ModuleInHand(ShipMainEntity& ship, std::shared_ptr<SharedModel::Item> item, ModuleEntityBase* original)
        : _ship(&ship),
          _view(&CreateModuleByType(ModuleEntityType::Inventory, ship.characterLayer.TryGet())),
          _original(original) {
        if (_original) _original->Object().SetActive(false);
        _view->Initialize(std::move(item), nullptr);
        Engine::SetSortingLayer(_view->Object(), 1);
    }
    ModuleInHand(const ModuleInHand&) = delete;
    ~ModuleInHand() {
        if (_view) _view->Object().Destroy();
        if (_original) _original->Object().SetActive(true);
        if (_ship) _ship->selectionEffect->Reset();
    }

    // Gives the room below.
    RoomEntity* Move(int fromRoomId) {
        using enum FadeSpriteStyleEnum;
        const Engine::Vector2 place =
            Engine::Pointers::PointOn(*_ship->characterLayer, InputController::ScreenPosition());
        _view->Object().SetPosition({place.x, place.y, 0});
        RoomEntity* const below = _ship->GetRoomEntityBaseTouchOrMousePosition();
        if (below == _below.TryGet()) return below;
        _below = below;
        const bool fits = below && CouldStandIn(*below, fromRoomId) &&
                          (below->RoomId == fromRoomId || HasFreeSlot(*below));  // it may go back
        _ship->selectionEffect->HighlightRoomEntity(below, RoomSelectionEffectState::Moving,
                                                    fits ? RoomPlaceValid : RoomPlaceInvalid);
        return below;
    }
    bool IsThere() const { return _ship && _view; }

private:
    Engine::Handle<ShipMainEntity> _ship;
    Engine::Handle<ModuleEntityBase> _view, _original;
    Engine::Handle<RoomEntity> _below;
};

Engine::Routine CarryModule(std::shared_ptr<SharedModel::Item> item, int fromRoomId) {
    if (IsForbidden(&SharedModel::AlliancePermissions::canDeployCrew)) co_return;
    // Its room may hold others of its kind, with the same number.
    auto* const picked = fromRoomId == Inventory ? nullptr : dynamic_cast<ModuleEntityBase*>(Selection::Picked());
    Selection::Pick(nullptr);
    Engine::Handle<RoomEntity> below;
    {
        const PointerTaken taken;
        ModuleInHand hand(*ShipMainEntity::OnStage(), item, picked);
        // What was chosen in a menu waits for the press that puts it down.
        std::optional<PlacingHint> hint;
        if (!Engine::Input::IsPointerDown()) {
            hint.emplace("Tap the room where it shall stand");
            if (auto* const camera = GameScreen::Part<CameraControllerMain>()) camera->ShowWholeShip();
        }
        for (bool wasPressed = !hint; !wasPressed || PointerTaken::IsPressedOn(); co_await Engine::NextFrame()) {
            if (!hand.IsThere() || PointerTaken::IsGivenUp()) co_return;
            below = hand.Move(fromRoomId);
            wasPressed |= Engine::Input::IsPointerDown();
        }
    }
    if (PointerTaken::IsGivenUp() || !below || below->RoomId == fromRoomId || !CouldStandIn(*below, fromRoomId))
        co_return;
    if (!HasFreeSlot(*below)) {
        TellWhyNot(*below);
        co_return;
    }
    MoveModule(fromRoomId, below->RoomId, item->Id);
    TenvoEngine::Theme::PlaySound(fromRoomId == Inventory ? "equip" : "Arm");
}

}  // namespace Orvane2::Deeds
