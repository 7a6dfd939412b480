#include "Orvane2/Rooms/RoomInfo.h"

#include <fmt/format.h>

#include "Core/Format.h"
#include "Core/Strings.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Rooms/RoomAttributes.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Extensions/StringHelper.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using SharedModel::AttributeModel, SharedModel::RoomDesign, SharedModel::Translate;

DESCRIBE_COMPONENT(RoomAttributeUIController, AttributeUIController)
END

DESCRIBE_COMPONENT(ComboAttributeUiView, Engine::Component)
    MEMBERS(comboIconImg, comboName, comboDesc)
    ACTION(OnInfoClicked)
END

DESCRIBE_COMPONENT(RoomInfoUiController, Engine::Component)
    MEMBERS(roomUI, roomStatController, ammoStatController, combos, comboTemplate, tabs)
    ACTION(OnTabPressed)
END

// ---- Stats ----

void RoomAttributeUIController::UpdateInfoUI(const RoomDesign& design) {
    Clean();
    for (const AttributeModel& row : RoomInfoStats(design)) AddAttributeG0(row);
}

void RoomAttributeUIController::UpdateAmmoUI(const RoomDesign& design) {
    Clean();
    for (const AttributeModel& row : RoomWeaponStats(design)) AddAttributeG0(row);
}

using Stats = std::vector<AttributeModel>;
static void ForEachPair(const Stats& rows, const Stats& others, const auto& add) {
    for (size_t i = 0; i < rows.size(); ++i) add(rows[i], others[i]);
}

void RoomAttributeUIController::UpdateComparitionInfoUI(const RoomDesign& design, const RoomDesign& other) {
    Clean();
    ForEachPair(RoomInfoStats(design), RoomInfoStats(other),
                [this](const auto& row, const auto& next) { AddComparisonAttributeG0(row, next); });
}

void RoomAttributeUIController::UpdateComparitionAmmoUI(const RoomDesign& design, const RoomDesign& other) {
    Clean();
    ForEachPair(RoomWeaponStats(design), RoomWeaponStats(other),
                [this](const auto& row, const auto& next) { AddComparisonAttributeG0(row, next); });
}

void RoomAttributeUIController::UpdateOnlyDifferenceInfoUI(const RoomDesign& design, const RoomDesign& other) {
    Clean();
    ForEachPair(RoomInfoStats(design), RoomInfoStats(other),
                [this](const auto& row, const auto& next) { AddOnlyDifferentG0(row, next); });
}

// ---- Neighbours ----

static std::string Capitalised(std::string_view word) { return TenvoEngine::FirstCharToUpper(Core::Lower(word)); }

void ComboAttributeUiView::UpdateUi(const SharedModel::RoomComboDesign& combo) {
    LoadAsset(*comboIconImg, ConfigAsset<AssetConfig>().GetAssetDesignByRoomCoboDesign(combo));
    std::string name = Translate(Capitalised(Core::EnumName(combo.BonusType)));
    const bool dependsOnIt = combo.BonusValue <= 0 || combo.RoomTag2 == "armor";  // a wall gives what it is worth
    if (!dependsOnIt) name += fmt::format(" +{}%", static_cast<int>(combo.BonusValue));
    comboName->SetText(name);
    constexpr int TagPreset = 12;
    const std::string neighbour = ColorHelper::ColorUiString(Translate(Capitalised(combo.RoomTag2.Value())), TagPreset);
    std::string description;
    if (!combo.RoomTag2.IsNullOrEmpty())
        description = Core::FormatText(Translate("When {0} {1}"), neighbour, combo.GetDirectionDescription());
    if (dependsOnIt) description += " " + Core::FormatText(Translate("Give % bonus based on {0}'s level."), neighbour);
    comboDesc->SetText(description);
}

void ComboAttributeUiView::OnInfoClicked() {
    TenvoEngine::AlertController::ShowBasicAlert(comboName->Text().Value(), comboDesc->Text().Value());
}

// ---- All of it ----

void RoomInfoUiController::ShowCard(const RoomDesign& design) {
    roomUI->UpdateProfileView(design);
    roomUI->ShowFullTitle(true);

    combos->DestroyChildren();
    for (const SharedModel::RoomComboDesign* const combo : design.RoomComboDesigns())
        comboTemplate->Instantiate<ComboAttributeUiView>(combos.TryGet()).UpdateUi(*combo);

    // The chosen tab stays as long as there is something in it. A room of one cell has only the first.
    const bool hasAmmo = !design.IsSingleGrid() && HasAmmoInfo(design), hasCombos = design.HasComboDesign();
    const bool isAnother = std::exchange(_shown, &design) != &design;
    const auto chosen = static_cast<RoomProfileTabEnum>(tabs->SelectedTab());
    using enum RoomProfileTabEnum;
    const auto press = [this](RoomProfileTabEnum tab) { OnTabPressed(static_cast<int>(tab)); };
    if (design.IsSingleGrid() && isAnother) press(RoomStat);
    else if (chosen == Ammo && !hasAmmo) press(hasCombos ? Combo : RoomStat);
    else if (chosen == Combo && !hasCombos) press(RoomStat);
    const auto show = [this](RoomProfileTabEnum tab, bool isThere) {
        tabs->tabButtons[static_cast<size_t>(tab)]->Object().SetActive(isThere);
    };
    show(Ammo, hasAmmo), show(Combo, hasCombos);
}

void RoomInfoUiController::OnTabPressed(int tab) {
    TenvoEngine::Theme::PlaySound("RoomSelection");
    tabs->TabPressed(tab);
}

void RoomInfoUiController::UpdateInfoUi(const RoomDesign& design) {
    ShowCard(design);
    roomStatController->UpdateInfoUI(design);
    ammoStatController->UpdateAmmoUI(design);
}

void RoomInfoUiController::UpdateUpgradeInfoUi(const RoomDesign& from, const RoomDesign& to) {
    ShowCard(to);
    roomStatController->UpdateComparitionInfoUI(from, to);
    ammoStatController->UpdateComparitionAmmoUI(from, to);
}

}  // namespace Orvane2
