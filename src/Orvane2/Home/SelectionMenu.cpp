#include "Orvane2/Home/SelectionMenu.h"

#include <algorithm>

#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Crew/GymGains.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Home/Inventory.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/ModuleEntityBase.h"
#include "Orvane2/Ships/Rooms/Room3dOverlay.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"
#include "TenvoEngine/Theme.h"
#include "TenvoEngine/Widgets/NotificationMsgController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(SelectionMenu, Engine::Component)
    MEMBERS(frame, canvasGroup, directionContainers)
END

void SelectionMenu::OnStart() {
    for (const auto& side : directionContainers)
        side->OnSelectionMenuItemClickedDelegate.Add(
            [this](EntitySelectionEnum action) { OnMenuItemSelected(action); });
    _selectionChanged = Selection::Follow(*this, [this] { ShowSelection(); });
    ShowSelection();
}

// On a phone the menu would lie over somebody whom the guide wants to be carried.
static bool IsToBeCarried() {
    const SharedModel::TaskGuideBlock* const step = Others().Guide->CurrentTaskGuideBlock();
    return step && step->GuideActionType == TutorialGuideActionType::DragCrewToMiningLaser;
}

static std::vector<SelectionOption> OptionsOf(const GameEntity* picked) {
    if (IsToBeCarried()) return {};
    if (const auto* const room = dynamic_cast<const RoomEntity*>(picked)) return OptionsFor(*room->Room);
    if (const auto* const person = dynamic_cast<const CharacterEntityBase*>(picked))
        return OptionsFor(*person->CharacterModel());
    if (const auto* const module = dynamic_cast<const ModuleEntityBase*>(picked))
        return OptionsFor(*module->ItemModel());
    return {};
}

static void TellGuide(TutorialGuideActionType action) { Others().Guide->PlayerActionIn(action); }

// Whoever taps a room with the sign for missing air reads what it means.
static void TellOfMissingAir(const GameEntity* picked) {
    const auto* const room = dynamic_cast<const RoomEntity*>(picked);
    if (!room || !room->room3dOverlay || !room->room3dOverlay->oxygenWarningIcon->IsActiveSelf()) return;
    if (auto* const notice = GameScreen::Part<TenvoEngine::NotificationMsgController>())
        notice->ShowMessage(SharedModel::Translate("No air comes here. It needs a way to a Greenhouse."), 5.0f);
}

void SelectionMenu::ShowSelection() {
    constexpr double GrowTime = 0.12;
    _shown.clear();
    const std::vector<SelectionOption> options = OptionsOf(Selection::Picked());
    frame->SetActive(!options.empty());
    if (options.empty()) return;
    TenvoEngine::Theme::PlaySound("Click");
    TellOfMissingAir(Selection::Picked());
    using enum TutorialGuideActionType;
    if (dynamic_cast<const RoomEntity*>(Selection::Picked())) TellGuide(SelectBedroom);
    if (const auto* const person = dynamic_cast<const CharacterEntityBase*>(Selection::Picked())) {
        Others().Sounds->Speak(person->CharacterModel()->Design(), false);
        Others().Guide->PlayerActionIn({HighlightCharacter, SelectNewCrew});
    }
    Show(options);
    _grow.Stop();
    _grow = Engine::Tween::Value(0, 1, GrowTime, [this](float part) { canvasGroup->SetAlpha(part); }, &Object());
}

void SelectionMenu::Show(const std::vector<SelectionOption>& options) {
    _shown = options;
    std::vector<EntitySelectionEnum> actions;
    for (const SelectionOption& option : options) actions.push_back(option.Action);
    for (const auto& side : directionContainers) {
        side->UpdateMenuItems(actions);
        for (const SelectionOption& option : options)
            if (option.Cost)
                side->UpdateCostUiForMenuItem(option.Action, *option.Cost,
                                              &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
    }
}

void SelectionMenu::LateUpdate() {
    const GameEntity* const picked = Selection::Picked();
    if (frame->IsActiveSelf() && !picked) ShowSelection();  // it has left the ship
    if (!picked || !frame->IsActiveSelf()) return;
    if (const std::vector<SelectionOption> options = OptionsOf(picked); options != _shown) Show(options);
    const auto* const room = dynamic_cast<const RoomEntity*>(picked);
    canvasGroup->IsInteractable = !room || !room->Room->Locked();
}

// ---- What the buttons do ----

static void Act(EntitySelectionEnum action, const SharedModel::Room& room) {
    using enum EntitySelectionEnum;
    switch (action) {
        case RoomRemove: Deeds::StoreRoom(room.Id); break;
        case RoomUpgradeRed:
        case RoomUpgradeWhite:
        case RoomProfile:
            OpenRoomProfileMenu(room.Id);
            TellGuide(TutorialGuideActionType::OpenRoomPanel);
            break;
        case RoomRush:
        case RoomRushFree:
            Selection::Pick(nullptr);
            Deeds::RushConstruction(room.Id);
            break;
        case RoomAI: OpenRoomAiMenuPanel(room.Id); break;
        case RoomBuild:
        case RoomDroidBuild: OpenArmoryMenuPanel(room.Id); break;
        case RoomResearch: OpenResearchMenuPanel(); break;
        case RoomAlliance: OpenFleetCreateOrJoinPanel(); break;
        case RoomAllianceCommand: OpenFleetCommandMenuPanel(); break;
        case RoomCancel: Deeds::CancelConstruction(room.Id); break;
        case RoomRefillFuelRed:
        case RoomRefillFuelWhite: Deeds::RefillRoomCost(room.Id); break;
        case RoomRequest: OpenFleetCharacterDisplayPanel(FleetPopupViewType::Borrow); break;
        case RoomRecycle: GameScreen::Part<InventoryMenuPanel>()->ShowThings(); break;  // each can be taken apart there
        case RoomDeploy: TellComingSoon(); break;
        default: break;
    }
}

static void Act(EntitySelectionEnum action, const SharedModel::Character& character) {
    using enum EntitySelectionEnum;
    switch (action) {
        case CharacterRemove: Deeds::StoreCharacter(character.Id); break;
        case CharacterProfile:
        case CharacterLevelUp:
            OpenCharacterProfileMenuPanel(character.Id);
            TellGuide(TutorialGuideActionType::SelectLevelUp);
            break;
        case CharacterAI: OpenCharacterAiMenuPanel(character.Id); break;
        case CharacterTrain:
        case CharacterTrainActive:
        case CharacterTrainFinish: OpenGymMenuPanel(character.Id); break;
        case CharacterRush: RushTraining(character.Id); break;
        default: break;
    }
}

static void Act(EntitySelectionEnum action, int roomId, const SharedModel::Item& module) {
    using enum EntitySelectionEnum;
    switch (action) {
        case ModuleRemove: Deeds::MoveModule(roomId, Deeds::Inventory, module.Id); break;
        case ModuleProfile: TellComingSoon(); break;
        case ModuleRepair:
            Deeds::RepairModule(roomId, module.Id);
            Selection::Pick(nullptr);
            break;
        default: break;
    }
}

// It stays picked, with what can be done next, unless a panel opens, it leaves the ship, or is hurried or mended.
void SelectionMenu::OnMenuItemSelected(EntitySelectionEnum action) {
    GameEntity* const picked = Selection::Picked();
    if (const auto* const room = dynamic_cast<RoomEntity*>(picked)) Act(action, *room->Room);
    if (const auto* const person = dynamic_cast<CharacterEntityBase*>(picked)) Act(action, *person->CharacterModel());
    if (const auto* const module = dynamic_cast<ModuleEntityBase*>(picked))
        Act(action, module->ModuleRoomEntity() ? module->ModuleRoomEntity()->RoomId : Deeds::Inventory,
            *module->ItemModel());
}

}  // namespace Orvane2
