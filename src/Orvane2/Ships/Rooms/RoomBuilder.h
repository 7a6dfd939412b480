#pragma once
#include "Engine/Object.h"

namespace SharedModel {
struct RoomDesign;
}

namespace Orvane2 {

class RoomEntity;

// Makes the picture of a room, or of its building site, on the object of its view. The ship then adds its paint, its
// signs and the weapon outside.
class RoomBuilder : public Engine::Component {
public:
    // The model's container; its origin is the room's upper left corner.
    Engine::Handle<Engine::Object> modelContainer;

    void BuildBaseRoomView(RoomEntity& room);
    // When it is built, upgraded or finished.
    void ChangeRoomModel(RoomEntity& room, const SharedModel::RoomDesign& design, bool constructing);
    Engine::Object* Model() const { return _model.TryGet(); }
    COMPONENT

private:
    Engine::Handle<Engine::Object> _model;
};

}  // namespace Orvane2
