#include "Orvane2/Social/MailItems.h"

#include <algorithm>

#include "Orvane2/Items/ItemCards.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(MailMessageItemCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(itemMailBoxView)
END

DESCRIBE_COMPONENT(MailMessageItemContentController, TenvoEngine::BasicDataDrivenPanel)
    MEMBERS(most, moreText)
END

void MailMessageItemCellController::UpdateUi(const MailItemModel& item, int) {
    itemMailBoxView->UpdateItemMailBoxUi(item.ItemParseObject.ItemDesign(), item.ItemParseObject.Quantity,
                                         item.IsRewardClaimed);
}

void MailMessageItemContentController::Show(const SharedModel::ParseObjectList& items, bool isClaimed) {
    std::vector<MailItemModel> models;
    for (const SharedModel::BaseParseObject& item : items)
        if (item.IsItem()) models.push_back({item, isClaimed});
    const size_t hidden = most > 0 ? models.size() - std::min(models.size(), static_cast<size_t>(most)) : 0;
    models.resize(models.size() - hidden);
    if (moreText) {
        moreText->Object().Parent()->SetActive(hidden > 0);
        moreText->SetText("+" + std::to_string(hidden));
    }
    UpdateData(std::move(models));
}

}  // namespace Orvane2
