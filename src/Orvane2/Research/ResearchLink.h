#pragma once
#include "Engine/Canvas/Widgets.h"

namespace SharedModel {
struct ResearchDesign;
}

namespace Orvane2 {

// A button in the place of what has to be found out first. It leads there.
class ResearchLink : public Engine::Component {
public:
    Engine::Handle<Engine::Label> title;

    void Show(const SharedModel::ResearchDesign* missing);  // null: something that nobody knows
    void Open();
    COMPONENT

private:
    const SharedModel::ResearchDesign* _missing = nullptr;
};

}  // namespace Orvane2
