#include "Orvane2/Social/MailItems.h"

#include "Orvane2/Items/ItemCards.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(MailMessageItemCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(itemMailBoxView)
END

DESCRIBE_COMPONENT(MailMessageItemContentController, TenvoEngine::BasicDataDrivenPanel)
END

void MailMessageItemCellController::UpdateUi(const MailItemModel& item, int) {
    itemMailBoxView->UpdateItemMailBoxUi(item.ItemParseObject.ItemDesign(), item.ItemParseObject.Quantity,
                                         item.IsRewardClaimed);
}

void MailMessageItemContentController::Show(const SharedModel::ParseObjectList& items, bool isClaimed) {
    std::vector<MailItemModel> models;
    for (const SharedModel::BaseParseObject& item : items)
        if (item.IsItem()) models.push_back({item, isClaimed});
    UpdateData(std::move(models));
}

}  // namespace Orvane2
