#pragma once
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Session/ModelUpdateTracker.h"

namespace Orvane2 {

// Somebody on a canvas: in a menu, on a card, in a list. They stand on the lower edge of their rectangle, idle, and
// wear what their record says. A template has them as {"Use": "Characters/UI", "Name": "Person"}.
class CharacterEntityUI : public CharacterEntityBase {
public:
    // Now, or in place of whoever stands there. Nobody for null: a player without a ship has no captain.
    void Show(std::shared_ptr<SharedModel::Character> character);
    void Show(const SharedModel::CharacterDesign& design);  // somebody of that kind
    void SetColor(Engine::Color color);                     // black leaves only the outline
    void Appear();                                          // out of points of light
    void OnDestroy() override { _record.Cleanup(); }
    COMPONENT

protected:
    void LoadCharacter() override;
    std::string_view FigureTemplate() const override { return "Characters/CanvasFigure"; }

private:
    void FollowRecord();

    ModelUpdateTracker _record{*this};
    Engine::Color _color;
};

}  // namespace Orvane2
