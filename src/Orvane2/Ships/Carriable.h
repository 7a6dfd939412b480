#pragma once
#include "Engine/Canvas/Pointer.h"
#include "Engine/Routine.h"
#include "Orvane2/Ships/GameEntity.h"

namespace Orvane2 {

// What the player can pick in a scene: a tap picks it, a second one lets it go. Once it is picked, or after a long
// press, it follows the pointer. The wheel lets go of whatever is picked.
class Carriable : public Engine::IPointerHandler {
public:
    unsigned HandledActions() const override;
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    virtual bool CanBePicked() const { return true; }

protected:
    virtual GameEntity& Picked() = 0;  // what is picked with it
    virtual bool CanBeCarried() const = 0;
    virtual bool CanBeDragged() const { return CanBeCarried(); }  // once it is picked, and answers
    virtual bool DragLetsGoOfOthers() const { return false; }     // which are picked when a drag begins at this one
    virtual void Carry(Engine::Vector2 grip) = 0;                 // where it was touched, in pixels

private:
    static Engine::Routine CarryAfterLongPress(Engine::Handle<GameEntity> entity, Engine::Vector2 grip);
    Engine::Routine _longPress;
};

}  // namespace Orvane2
