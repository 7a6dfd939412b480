#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Engine/Routine.h"

namespace SharedModel {
struct ResearchDesign;
}

namespace Orvane2 {

// A button in the place of what has to be found out first. It leads there, and tells the ship's watchers when that has
// been done.
class ResearchLink : public Engine::Component {
public:
    Engine::Handle<Engine::Label> title;

    void Show(const SharedModel::ResearchDesign* missing);  // null: something that nobody knows
    void Open();
    void OnEnable() override { FollowTheTime(); }
    COMPONENT

private:
    Engine::Routine FollowTheTime();
    const SharedModel::ResearchDesign* _missing = nullptr;
};

}  // namespace Orvane2
