#pragma once
#include "SharedModel/Models/ParseObject.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace Orvane2 {

// A place for each prize, the first one first. Those that are left over stay empty.
class ItemBasicGroupViewController : public Engine::Component {
public:
    std::vector<Engine::Handle<TenvoEngine::ResourcesCostUIController>> rewardItemBasicViews;
    void UpdateItemGroupViewWithParseObjects(const std::vector<SharedModel::ParseObject>* rewards);  // or null
    COMPONENT
};

}  // namespace Orvane2
