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
    void CollectResources();  // by a touch

    void OnEnable() override;
    void OnDisable() override { _float.Stop(); }
    COMPONENT

private:
    int _quantity = 0;
    Engine::Tween _float;
};

}  // namespace Orvane2
