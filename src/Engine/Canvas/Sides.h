#pragma once
#include "Engine/Object.h"

// Where a language is read from the right, rows, grids and bars of a canvas begin there. What stands at anchors stays
// in its place, since much of it belongs to a picture.
namespace Engine {

// What is directly below stands at the other side then, as the halves of a screen do; also inside of what keeps its
// sides.
class ChangesSides : public Component {
public:
    bool IsDone() const { return _isDone; }
    void OnWake() override;
    COMPONENT

private:
    bool _isDone = false;
};

// Everything below stands as it is drawn, in every language: what belongs to a picture, or to a side of a battle.
class KeepsSides : public Component {
public:
    COMPONENT
};

// A drawing that leaves room for what one reads first turns around, to leave it at the other side.
class TurnsAround : public Component {
public:
    void OnWake() override;
    COMPONENT
};

// Whether what is below begins at the right.
bool IsMirrored(const Object& object);
// Whether it has changed sides.
bool HasChangedSides(const Object& object);

}  // namespace Engine
