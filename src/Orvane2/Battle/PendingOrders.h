#pragma once
#include "Core/OrderedMap.h"
#include "Engine/Template.h"

namespace SharedModel {
struct Command;
}

namespace Orvane2 {

class DelayRing;

// Against a player who is there, an order holds only when the server has passed it on. Until then its target has a
// mark: a ring, and the shadow of whoever is sent there.
class BattlePendingOrders : public Engine::Component {
public:
    Engine::TemplateLink markTemplate;

    void OnStart() override;
    COMPONENT

private:
    void Mark(const SharedModel::Command& order);
    void Confirm(const SharedModel::Command& order);
    Core::OrderedMap<int, Engine::Handle<DelayRing>> _marks;  // by who is ordered
};

}  // namespace Orvane2
