#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Orvane2/Battle/BattleSceneController.h"
#include "TenvoEngine/Widgets/DivisionBars.h"

namespace SharedModel {
struct Room;
struct Ship;
}  // namespace SharedModel

namespace Orvane2 {

// Power as a row of lamps. Those that an order will change blink until it is carried out.
class PowerBar : public TenvoEngine::DivisionBarUIController {
public:
    Engine::Color damagedPowerColor;

    struct Lamps {
        int Lit = 0, Ordered = 0, Whole = 0, All = 0;
        bool operator==(const Lamps&) const = default;
    };
    void Show(const Lamps& lamps);
    COMPONENT

protected:
    bool VerifyUpdatePowerBar(float, int) const override { return false; }  // Show has looked
    Engine::Color GetTargetCellColor(Engine::Object& cell, float count) override;

private:
    Lamps _lamps;
};

// The frame by which an order that is given now has been carried out, as far as that was possible. Orders among players
// come back from the server first.
int LastFrameOfOrder();

// The power of the player's ship: what is free, and what goes to the rooms.
class PowerControls : public TenvoEngine::TenvoBehaviour {
public:
    // ---- Of the template ----
    Engine::Handle<PowerBar> bar;
    Engine::Handle<Engine::Label> freeText, allText;

    int FreePower() const;                             // that no order has claimed
    int PowerOf(const SharedModel::Room& room) const;  // as ordered
    // One unit more or less for a room. It takes as many as it has whole hit points left.
    bool CanStep(const SharedModel::Room& room, int by) const;
    void Step(const SharedModel::Room& room, int by);

    void Update() override;
    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    COMPONENT

private:
    struct Order {
        const SharedModel::Room* Room;
        int Power, LastFrame;  // when it must have been carried out, as far as that was possible
    };
    std::vector<Order> _orders;
};

// Gives the room of its cell power or takes it: a unit for each tap, and all that comes free while it is held.
class PowerButton : public Engine::Component, public Engine::IPointerHandler {
public:
    int by = 1;
    double powerHoldTime = 0.4;

    void Update() override;
    unsigned HandledActions() const override;
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    COMPONENT

private:
    const SharedModel::Room& Target() const;
    Engine::Routine Hold();
    Engine::Routine _hold;
};

}  // namespace Orvane2
