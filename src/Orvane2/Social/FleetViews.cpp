#include "Orvane2/Social/FleetViews.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numeric>

#include "Core/Random.h"
#include "Engine/Assets/AssetFiles.h"
#include "Engine/Text/AsTyped.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Social/AllianceManager.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Constant.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Alliance.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

using SharedModel::Alliance, SharedModel::Translate;

DESCRIBE_COMPONENT(FleetHouse, Engine::Graphic)
    MEMBERS(walls, flag)
END

DESCRIBE_COMPONENT(FleetProfileView, Engine::Component)
    MEMBERS(icon, nameText, typeText, descriptionText, memberCountText, trophyText, scoreText, minTrophyText, house)
    ACTION(ShowWords)
END

DESCRIBE_COMPONENT(FleetFlagScrollCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(flagImage, mark)
END

DESCRIBE_COMPONENT(FleetFlagScrollViewController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(FleetIconSelectPanel, TenvoEngine::MenuPanel)
    MEMBERS(fleetIconList)
    ACTION(OnSaveClicked)
END

DESCRIBE_COMPONENT(PopUpAllianceFlagOptionUi, PopUpUiAbstract)
    MEMBERS(flags)
END

DESCRIBE_COMPONENT(FleetFieldEditInputController, Engine::Component)
    MEMBERS(fieldValueText, valueChangeScale)
    ACTION(OnValueChangePress)
END

DESCRIBE_COMPONENT(FleetEditView, Engine::Component)
    MEMBERS(nameInput, descriptionInput, iconImage, privateToggle, minTrophyFieldEditController, editInteractable)
END

static void ShowFlag(Engine::Image& image, int spriteId) {
    LoadAsset(image, &AllianceManager::GetAllianceIconAsset(spriteId));
}

// ---- Houses ----

void FleetHouse::Show(const Alliance& fleet) {
    LoadAsset(*walls, fmt::format("FleetHouse_{}", fleet.AllianceSpriteId));
    ShowFlag(*flag, fleet.AllianceSpriteId);
    std::vector<size_t> windows(static_cast<size_t>(fleet.MaxMemberCount));
    std::iota(windows.begin(), windows.end(), 0);
    Core::Random order(static_cast<uint64_t>(fleet.Id));
    for (size_t i = 0; i < windows.size(); ++i)
        std::swap(windows[i], windows[static_cast<size_t>(order.Next(static_cast<int>(i), fleet.MaxMemberCount))]);
    _isLit.assign(windows.size(), false);
    windows.resize(std::min(windows.size(), static_cast<size_t>(fleet.QualifyMemberCount)));
    for (const size_t window : windows) _isLit[window] = true;
    Changed();
}

// Who is at home is seen where a window is large enough.
static void PaintSomebody(Engine::Painter& painter, const Engine::Rectangle& pane, size_t window) {
    static const Engine::Color shade = *Engine::Color::Parse("#5A2E38"), curtain = *Engine::Color::Parse("#B4503E");
    const auto shape = [&](float x, float y, float width, float height, Engine::Color color, float radius) {
        painter.Fill({pane.X + x * pane.Width, pane.Y + y * pane.Height, width * pane.Width, height * pane.Height},
                     color, Engine::Vector4(radius, radius, 0, 0) * pane.Width);
    };
    const auto person = [&](float x, float size) {
        shape(x - size / 2, 0, size, size * 0.45f, shade, size / 2);
        painter.Fill(Engine::Rectangle{pane.X + (x - size * 0.3f) * pane.Width, pane.Y + size * 0.4f * pane.Height,
                                       size * 0.6f * pane.Width, size * 0.6f * pane.Width},
                     shade, size * 0.3f * pane.Width);
    };
    switch (window * 7 % 5) {
        case 0: return person(0.45f, 0.8f);
        case 1: return person(0.3f, 0.6f), person(0.72f, 0.5f);
        case 2: return shape(0, 0, 0.3f, 1, curtain, 0), shape(0.7f, 0, 0.3f, 1, curtain, 0);
        case 3: return person(0.6f, 0.7f);
        default: return;
    }
}

void FleetHouse::Paint(Engine::Painter& painter) const {
    constexpr size_t floors = 5;
    constexpr float leastWithPeople = 12;
    static const Engine::Color lit = *Engine::Color::Parse("#FFCF7A"), dark = *Engine::Color::Parse("#121A30"),
                               frame = *Engine::Color::Parse("#8A5A3C"), darkFrame = *Engine::Color::Parse("#3A4262");
    const Engine::Rectangle& wall = Object().Rectangle();
    const size_t columns = (_isLit.size() + floors - 1) / floors;
    const Engine::Vector2 space = wall.Size() / Engine::Vector2(columns, floors),
                          size = space * Engine::Vector2(0.66f, 0.74f);
    const float line = size.x * 0.09f;
    for (size_t i = 0; i < _isLit.size(); ++i) {
        const Engine::Vector2 corner =
            wall.Min() + space * Engine::Vector2(i % columns, floors - 1 - i / columns) + (space - size) / 2.0f;
        const Engine::Rectangle pane{corner.x, corner.y, size.x, size.y};
        painter.Fill({pane.X - line, pane.Y - line, pane.Width + 2 * line, pane.Height + 2 * line},
                     _isLit[i] ? frame : darkFrame, line);
        painter.Fill(pane, _isLit[i] ? lit : dark);
        if (size.x < leastWithPeople) continue;
        if (_isLit[i]) PaintSomebody(painter, pane, i);
        painter.Fill({pane.Center().x - line / 2, pane.Y, line, pane.Height}, _isLit[i] ? frame : darkFrame);
    }
}

// ---- What a fleet says about itself ----

void FleetProfileView::ShowWords() {
    if (!_words.empty()) TenvoEngine::AlertController::ShowBasicAlert(_name, _words);
}

void FleetProfileView::UpdateUi(const Alliance& fleet) {
    const auto show = [](const Engine::Handle<Engine::Label>& label, std::string text) {
        if (label) label->SetText(std::move(text));
    };
    if (icon) ShowFlag(*icon, fleet.AllianceSpriteId);
    _name = Engine::AsTyped(fleet.AllianceName.Value());
    _words = Engine::AsTyped(fleet.AllianceDescription.Value());
    show(nameText, _name);
    show(typeText, Translate("Type: ") + Translate(fleet.RequiresApproval ? "Private" : "Public"));
    show(descriptionText, _words);
    show(memberCountText, fmt::format("{}/{}", fleet.QualifyMemberCount, fleet.MaxMemberCount));
    show(trophyText, std::to_string(fleet.Trophy));
    show(scoreText, std::to_string(fleet.Score));
    show(minTrophyText, std::to_string(fleet.MinTrophyRequired));
    if (house) house->Show(fleet);
}

// ---- Flags ----

void FleetFlagScrollCellController::UpdateUi(const int& spriteId, int) { ShowFlag(*flagImage, spriteId); }

void FleetFlagScrollViewController::Show(int currentSpriteId) {
    std::vector<int> flags;
    const auto isDrawn = [](int id) {
        const auto& name = AllianceManager::GetAllianceIconAsset(id).AssetDesignName;
        return !Engine::AssetFiles::Catalog()->FindAll(name.Value()).empty();
    };
    for (int id = 1; isDrawn(id); ++id) flags.push_back(id);
    CurSelectedIndex = static_cast<int>(std::ranges::find(flags, currentSpriteId) - flags.begin());
    UpdateData(std::move(flags));
}

void FleetFlagScrollViewController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    GenericBasicDataDrivenController::CellClicked(cell);
    OnFlagSelected(dynamic_cast<FleetFlagScrollCellController&>(cell).Data());
}

void FleetIconSelectPanel::OnStart() {
    fleetIconList->OnFlagSelected = [this](int spriteId) { _currentSelectedFleetIcon = spriteId; };
    fleetIconList->Show(_currentSelectedFleetIcon);
}

void FleetIconSelectPanel::OnSaveClicked() {
    if (OnSaveFleetIcon) OnSaveFleetIcon(_currentSelectedFleetIcon);
    CloseMenu();
}

void PopUpAllianceFlagOptionUi::Show(int spriteId, std::function<void(int)> picked) {
    flags->OnFlagSelected = [this, picked = std::move(picked)](int chosen) {
        picked(chosen);
        OnCloseAction();
    };
    flags->Show(spriteId);
}

// ---- Editing ----

void FleetFieldEditInputController::Initialise(int value) {
    _value = value;
    fieldValueText->SetText(std::to_string(value));
}

void FleetFieldEditInputController::OnValueChangePress(bool increase) {
    const int steps = static_cast<int>(std::nearbyint(static_cast<double>(_value) / valueChangeScale));
    Initialise(std::max(0, steps + (increase ? 1 : -1)) * valueChangeScale);
}

void FleetEditView::UpdateUI(const Alliance& fleet) {
    nameInput->CharacterLimit = SharedModel::Constant::FleetNameLength;
    nameInput->SetValue(fleet.AllianceName.Value());
    descriptionInput->SetValue(fleet.AllianceDescription.Value());
    OnFlagSelected(fleet.AllianceSpriteId);
    minTrophyFieldEditController->Initialise(fleet.MinTrophyRequired);
    privateToggle->SetOn(fleet.RequiresApproval);
}

SharedModel::UpdateAllianceRequest FleetEditView::GetUpdateAlliance() const {
    SharedModel::UpdateAllianceRequest request;
    request.AllianceName = nameInput->Value();
    request.AllianceDescription = descriptionInput->Value();
    request.AllianceSpriteId = _currentSpriteId;
    request.MinTrophyRequired = minTrophyFieldEditController->FieldValue();
    request.RequiresApproval = privateToggle->IsOn();
    return request;
}

void FleetEditView::OnFlagSelected(int spriteId) {
    _currentSpriteId = spriteId;
    ShowFlag(*iconImage, spriteId);
}

}  // namespace Orvane2
