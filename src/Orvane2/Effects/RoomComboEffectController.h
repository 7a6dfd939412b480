#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Tween.h"

namespace SharedModel {
enum class BonusType : int;
}

namespace Orvane2 {

// Where its arrows point.
enum class RoomComboEffectDirection { Left, Right, Up, Down };

// Over a room: what it gains by a neighbour or by its crew. Of several bonuses it tells the next one each time.
class RoomComboEffectController : public Engine::Component {
public:
    Engine::Handle<Engine::Label> comboBonusText;
    Engine::Handle<Engine::Image> iconImage;
    Engine::Handle<Engine::Object> arrows;
    Engine::Handle<Engine::CanvasGroup> canvasGroup;
    bool autoDestroy = false, autoDisable = false;  // it fades away after its time, for ever or until the next start
    double destroyTime = 2, disableTime = 2;        // seconds

    using Bonuses = Core::OrderedMap<SharedModel::BonusType, double>;  // percent
    void StartEffect(Engine::Vector2 size, RoomComboEffectDirection direction, const Bonuses& roomTotalBonus);
    COMPONENT

private:
    void UpdateUI();
    SharedModel::BonusType GetNextAvailableBonusType();

    Bonuses _roomTotalBonus;
    SharedModel::BonusType _currentBonusType{};
    Engine::Tween _flow, _end;
};

}  // namespace Orvane2
