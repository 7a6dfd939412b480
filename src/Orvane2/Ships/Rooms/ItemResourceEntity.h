#pragma once
#include "Engine/Stage/Sprites.h"
#include "Engine/Tween.h"

namespace SharedModel {
struct RoomDesign;
}

namespace Orvane2 {

// What a room of the player has made, waiting to be collected. It hides while there is nothing.
class ItemResourceEntity : public Engine::Component {
public:
    Engine::Handle<Engine::SpriteRenderer> model;

    int Quantity() const { return _quantity; }
    void SetQuantity(int quantity);
    void UpdateResourceModel(const SharedModel::RoomDesign& design);

    void OnAnimateObjectTapped();  // a second tap does nothing before Reset
    void Reset();
    void ShakeHead();  // there is no room for it

    Core::Event<Engine::Object&> onTargetTapped;
    // It can fly somewhere and grow to the size of its parent on the way.
    Engine::Handle<Engine::Object> target;
    float duration = 1, delay = 0;
    Core::Event<Engine::Object&, Engine::Object&> onTargetAnimationFinish;  // itself, and where it has arrived

    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

    // ---- Named, but read by nobody ----
    void StartAnimate();

private:
    int _quantity = 0;
    bool _isTapped = false;
    Engine::Tween _float, _answer;
};

}  // namespace Orvane2
