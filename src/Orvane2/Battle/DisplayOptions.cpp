#include "Orvane2/Battle/DisplayOptions.h"

#include <algorithm>
#include <array>

#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Battle/BattleSceneView.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "SharedModel/ModelServices.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Helpers/InputHelpers.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {

using SharedModel::Translate;
using TenvoEngine::NotificationType, TenvoEngine::TapDetector;
namespace Stored = TenvoEngine::SaveDataConfig;

DESCRIBE_COMPONENT(FilterOptionCell, Engine::Component)
    MEMBERS(filterOptionName, sign, openSign, closedSign, activeColor, inactiveColor)
    ACTION(CellClicked)
END

DESCRIBE_COMPONENT(FilterOptionsCellController, Engine::Component)
    MEMBERS(filterOptionsParent, dimBackground, hideUiButton, cellTemplate)
    ACTION(ToggleDisplayFilterOptions)
    ACTION(HideDisplay)
END

// ---- One option ----

void FilterOptionCell::Show(FilterOptionCellData option) {
    _option = std::move(option);
    const auto& choices = _option.ButtonDatas;
    const auto present = std::ranges::find(choices, true, &FilterOptionCellData::FilterButtonData::InitButtonData);
    if (present != choices.end()) _choice = static_cast<int>(present - choices.begin());
    ShowChoice();
}

void FilterOptionCell::CellClicked() {
    _choice = (_choice + 1) % std::ssize(_option.ButtonDatas);
    ShowChoice();
    _option.ButtonDatas[static_cast<size_t>(_choice)].ButtonAction();
}

void FilterOptionCell::ShowChoice() {
    const auto& choice = _option.ButtonDatas[static_cast<size_t>(std::max(_choice, 0))];
    filterOptionName->SetText(choice.ButtonName);
    filterOptionName->SetColor(choice.BtState.BtColorState == ButtonColorState::Active ? activeColor : inactiveColor);
    sign->SetColor(filterOptionName->Color());
    sign->SetPicture(choice.BtState.BtSpriteState == ButtonSpriteState::Open ? openSign : closedSign);
}

// ---- What they do ----

static BattleSceneController& Scene() { return *BattleSceneController::Instance(); }

static void ToggleCharacterHPBars(bool show) {
    for (const ShipBattleEntity* const ship : Scene().AllShips())
        for (CharacterEntityBase* const person : ship->CharacterEntities())
            if (auto* const fighter = dynamic_cast<CharacterEntityBattle*>(person)) fighter->SetCharacterHPActive(show);
}

static void ToggleRoomAccess(bool show) {
    for (const ShipBattleEntity* const ship : Scene().AllShips())
        for (RoomEntity* const room : ship->RoomEntities())
            if (auto* const view = dynamic_cast<RoomBattleEntity*>(room)) view->ShowRoomAccessUI(show);
}

static constexpr FilterButtonState Open{ButtonColorState::Active, ButtonSpriteState::Open},
    Closed{ButtonColorState::Inactive, ButtonSpriteState::Closed};

// Always, for what is selected, or never: of the three, one is true.
using ThreeWays = std::array<const TenvoEngine::Stored<bool>*, 3>;
static constexpr ThreeWays Paths{&Stored::PathAlwaysFilter, &Stored::PathSelectedFilter, &Stored::PathOffFilter},
    Targets{&Stored::TargetAimAlways, &Stored::TargetAimSelected, &Stored::TargetAimOff},
    Labels{&Stored::DamageLabelAlways, &Stored::DamageLabelSelected, &Stored::DamageLabelOff};

// The first of the stored ones tells which way holds now.
static FilterOptionCellData OptionOf(const std::array<const char*, 3>& names, const std::vector<ThreeWays>& stored,
                                     void (*apply)() = nullptr) {
    FilterOptionCellData option;
    for (size_t way = 0; way < names.size(); ++way) {
        const auto choose = [way, stored, apply] {
            for (const ThreeWays& ways : stored)
                for (size_t i = 0; i < ways.size(); ++i) *ways[i] = i == way;
            if (apply) apply();
        };
        option.ButtonDatas.push_back({Translate(names[way]), way < 2 ? Open : Closed, choose, *stored.front()[way]});
    }
    return option;
}

static std::vector<FilterOptionCellData> Options() {
    std::vector<FilterOptionCellData> options;
    const auto add = [&](const char* name, const TenvoEngine::Stored<bool>& stored, void (*apply)(bool)) {
        const auto change = [&stored, apply](bool on) {
            stored = on;
            if (apply) apply(on);
        };
        AddActiveInactiveOption(options, Translate(name), Closed, Open, change, stored);
    };
    add("Hp Bars", Stored::HpBarFilter, ToggleCharacterHPBars);
    add("Room Access", Stored::RoomAccessFilter, ToggleRoomAccess);
    options.push_back(OptionOf({"Show Target Always", "Show Target Selected", "Show Target Off"}, {Paths, Targets},
                               [] { Scene().View().RefreshCharacterPaths(); }));
    options.push_back(OptionOf({"Damage Label Always", "Damage Label Selected", "Damage Label Off"}, {Labels}));
    add("Camera Transition", Stored::CameraTransition, nullptr);
    return options;
}

void FilterOptionsCellController::OnStart() {
    for (FilterOptionCellData& option : Options())
        cellTemplate->Instantiate<FilterOptionCell>(&*filterOptionsParent).Show(std::move(option));
    hideUiButton->SetActive(Scene().IsReplay());
    _tripleTap = Core::Subscription(TapDetector::OnTripleTap, [] { ShowDisplay(true); });
    if (Stored::RoomAccessFilter) ToggleRoomAccess(true);
    Scene().BattleStarted.Add([] { ToggleCharacterHPBars(Stored::HpBarFilter); });
    // Nothing can be pressed while a ship flees, so the list would stay open.
    Scene().View().EscapeStarted.Add([this](const SharedModel::GamePlayer&, int) { DisplayFilterOptions(false); });
    Scene().BattleEnded.Add([this](ResultPanelType) {
        DisplayFilterOptions(false);
        TapDetector::IsCanvasShown = true;  // taps do not bring it back over the end
    });
    TapDetector::IsCanvasShown = true;  // whoever left while it was hidden sees it again
}

void FilterOptionsCellController::HideDisplay() {
    ShowDisplay(false);
    TenvoEngine::Hint::Show(*hideUiButton, Translate("Three quick taps bring everything back."));
}

void FilterOptionsCellController::ShowDisplay(bool show) {
    Engine::CanvasGroup& display = *BattleSceneUIController::Instance()->hud;
    display.SetAlpha(show ? 1 : 0);
    display.BlocksTouches = show && display.IsInteractable;
    TapDetector::IsCanvasShown = show;  // the taps are counted while it is hidden
}

void FilterOptionsCellController::DisplayFilterOptions(bool display) {
    if (std::exchange(_displayingOptions, display) == display) return;
    filterOptionsParent->SetActive(display);
    dimBackground->SetActive(display);
    TenvoEngine::NotificationController::Instance()->SendNotification(display ? NotificationType::BattleFilterShown
                                                                              : NotificationType::BattleFilterHidden);
}

}  // namespace Orvane2
