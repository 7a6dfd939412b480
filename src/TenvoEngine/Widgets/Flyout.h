#pragma once
#include "Engine/Canvas/Widgets.h"

namespace TenvoEngine {

// A list that opens beside what it belongs to, over everything else on the canvas: neighbours and masks do not cut it.
// Its object is a layer over the whole screen with the plate in it; a tap beside the plate closes it.
class Flyout : public Engine::Component, public Engine::IPointerHandler {
public:
    Engine::Handle<Engine::Object> plate;
    Engine::Handle<Engine::Object> head;      // its buttons can be used meanwhile
    Engine::Handle<Engine::ScrollView> list;  // on the plate
    float MostHeight = 400;
    Engine::Signal<bool> Toggled;  // opened or closed

    bool IsOpen() const { return Object().IsActiveSelf(); }
    void Show(bool open);
    void Toggle() { Show(!IsOpen()); }
    void Close() { Show(false); }
    static Flyout* Opened() { return _opened && _opened->IsOpen() ? _opened.TryGet() : nullptr; }

    void OnWake() override { _leastWidth = plate->Placement().Size.x; }
    void LateUpdate() override;
    unsigned HandledActions() const override { return Engine::PointerAction::Down | Engine::PointerAction::Click; }
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    COMPONENT

private:
    void StandBeside(const Engine::Object& owner);
    Engine::Handle<Engine::Object> _owner;  // the parent while it is closed
    float _leastWidth = 0;                  // of the plate, which is never narrower than its owner
    inline static Engine::Handle<Flyout> _opened;
};

}  // namespace TenvoEngine
