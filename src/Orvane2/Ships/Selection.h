#pragma once
#include "Core/Event.h"
#include "Orvane2/Ships/GameEntity.h"

namespace Orvane2 {

// What the player has picked in a scene: a room, one of the crew or a module. There is one at a time.
class Selection {
public:
    // Tells from now on that something else is picked, until the follower has ended with its scene.
    [[nodiscard]] static Core::Subscription Follow(Engine::Component& follower, std::function<void()> tell) {
        return {_changed, [follower = Engine::Handle<Engine::Component>(&follower), tell = std::move(tell)] {
                    if (follower) tell();
                }};
    }

    static GameEntity* Picked() { return _picked.TryGet(); }
    static void Pick(GameEntity* entity) {  // null picks nothing
        if (entity == Picked()) return;
        if (GameEntity* const before = Picked()) before->SetSelected(false);
        _picked = entity;
        if (entity) entity->SetSelected(true);
        _changed();
    }

private:
    inline static Core::Event<> _changed;
    inline static Engine::Handle<GameEntity> _picked;
};

// Held as long as something hangs on the pointer, or waits for a finger: nothing else can be picked. Cameras stand
// still while it hangs there.
class PointerTaken {
public:
    PointerTaken() {
        ++_count;
        _isWaiting = _isGivenUp = false;
    }
    PointerTaken(const PointerTaken&) = delete;
    ~PointerTaken() { --_count; }
    static bool IsSo() { return _count; }

    void Wait(bool wait) { _isWaiting = wait; }
    static bool HoldsCamera() { return _count && !_isWaiting; }
    // The player thinks better of it: whoever carries something lets go.
    static void GiveUp() { _isGivenUp = true; }
    static bool IsGivenUp() { return _isGivenUp; }
    // As long as the mouse or the first finger holds what it carries.
    static bool IsPressedOn() {
        const auto& fingers = Engine::Input::Touches();
        return !_isGivenUp && (fingers.empty() ? Engine::Input::IsPointerDown()
                                               : fingers.front().Phase < Engine::InputEvent::Kind::PointerUp);
    }

private:
    inline static int _count = 0;
    inline static bool _isWaiting = false, _isGivenUp = false;
};

}  // namespace Orvane2
