#include "Orvane2/Alerts/Prizes.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(ItemBasicGroupViewController, Engine::Component)
    MEMBER(rewardItemBasicViews)
END

void ItemBasicGroupViewController::UpdateItemGroupViewWithParseObjects(
    const std::vector<SharedModel::ParseObject>* rewards) {
    for (size_t i = 0; i < rewardItemBasicViews.size(); ++i) {
        const bool isThere = rewards && i < rewards->size();
        rewardItemBasicViews[i]->Object().SetActive(isThere);
        if (isThere) rewardItemBasicViews[i]->UpdateUI((*rewards)[i]);
    }
}

}  // namespace Orvane2
