#pragma once
#include "Core/OrderedMap.h"
#include "Engine/Canvas/Graphic.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "TenvoEngine/Layout/CollapsiblePanel.h"
#include "TenvoEngine/States/MultiUIStateController.h"

// What makes a room better than its design, on its page: how much in all, and, unfolded, what of it comes from where.
namespace Orvane2 {

ENUM(BonusCellType, DefenceBonus = 0, EfficiencyBonus = 1, DamageBonus = 2)

class RoomBonusCell : public Engine::Component {
public:
    BonusCellType bonusCellType{};
    Engine::Handle<Engine::Label> bonusTitle, bonusValue;
    Engine::Handle<Engine::Object> bonusCollapsibleButton;  // unfolds what the bonus is made of
    Engine::Handle<TenvoEngine::CollapsiblePanel> bonusCollapsiblePanel;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> uiStateController;  // folded, unfolded
    Engine::Handle<Engine::Label> roomBonusValue, crewBonusValue, comboBonusValue;

    SharedModel::BonusType CellBonusType() const;
    void UpdateRoomBonusCell(int percentage);
    void ToggleCollapsible();
    void OnStart() override;
    COMPONENT

private:
    void Close();
};

class RoomBonusCellsController : public Engine::Component {
public:
    std::vector<Engine::Handle<RoomBonusCell>> roomBonusCells;

    // As multipliers: 1.25 is 25 % more. A cell without a total keeps what it shows.
    using Bonuses = Core::OrderedMap<SharedModel::BonusType, double>;
    void UpdateRoomBonusCells(const Bonuses& totals, const Bonuses& combos, const Bonuses& crew, double baseDefence);
    COMPONENT
};

}  // namespace Orvane2
