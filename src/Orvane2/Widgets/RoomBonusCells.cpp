#include "Orvane2/Widgets/RoomBonusCells.h"

#include "SharedModel/Helpers/RoundingHelper.h"
#include "SharedModel/ModelServices.h"

namespace Orvane2 {

using SharedModel::BonusType;

DESCRIBE_COMPONENT(RoomBonusCell, Engine::Component)
    MEMBERS(bonusCellType, bonusTitle, bonusValue, bonusCollapsibleButton, bonusCollapsiblePanel, uiStateController)
    MEMBERS(roomBonusValue, crewBonusValue, comboBonusValue)
    ACTION(ToggleCollapsible)
END

DESCRIBE_COMPONENT(RoomBonusCellsController, Engine::Component)
    MEMBERS(roomBonusCells)
END

static constexpr struct {
    BonusType Bonus;
    const char* Title;
} Kinds[] = {{BonusType::DEFENSE, "Defence Bonus:"},
             {BonusType::EFFICIENCY, "Efficiency Bonus:"},
             {BonusType::DAMAGE, "Damage Bonus:"}};

BonusType RoomBonusCell::CellBonusType() const { return Kinds[static_cast<size_t>(bonusCellType)].Bonus; }

void RoomBonusCell::OnStart() {
    bonusTitle->SetText(SharedModel::Translate(Kinds[static_cast<size_t>(bonusCellType)].Title));
    Close();
}

void RoomBonusCell::Close() {
    bonusCollapsiblePanel->Close();
    uiStateController->UpdateUIState(0);
}

void RoomBonusCell::ToggleCollapsible() {
    bonusCollapsiblePanel->Toggle();
    uiStateController->UpdateUIState(bonusCollapsiblePanel->IsOpen());
}

void RoomBonusCell::UpdateRoomBonusCell(int percentage) {
    bonusValue->SetText(std::to_string(percentage) + (percentage ? "%" : ""));
    bonusCollapsibleButton->SetActive(percentage);
    if (!percentage) Close();
}

// A bonus of 0 is none.
static int Percentage(double multiplier) {
    return multiplier == 0 ? 0 : SharedModel::ModifierHelper::ConvertMultiplierToPercentage(multiplier);
}

void RoomBonusCellsController::UpdateRoomBonusCells(const Bonuses& totals, const Bonuses& combos, const Bonuses& crew,
                                                    double baseDefence) {
    const auto show = [](Engine::Label& label, double bonus) {
        label.SetText(std::to_string(Percentage(bonus)) + "%");
    };
    for (const auto& cell : roomBonusCells) {
        const BonusType kind = cell->CellBonusType();
        if (const double* const total = totals.Find(kind)) cell->UpdateRoomBonusCell(Percentage(*total));
        if (const double* const combo = combos.Find(kind)) show(*cell->comboBonusValue, *combo);
        if (const double* const own = crew.Find(kind)) show(*cell->crewBonusValue, *own);
        // A room protects itself, but makes itself neither quicker nor stronger.
        show(*cell->roomBonusValue, kind == BonusType::DEFENSE ? baseDefence : 1);
    }
}

}  // namespace Orvane2
