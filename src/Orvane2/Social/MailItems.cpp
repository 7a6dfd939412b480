#include "Orvane2/Social/MailItems.h"

#include <algorithm>

#include "Orvane2/Items/ItemCards.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(MailMessageItemCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(itemMailBoxView)
END

DESCRIBE_COMPONENT(MailMessageItemContentController, TenvoEngine::BasicDataDrivenPanel)
    MEMBER(leastWidth)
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
    MakeRoom();
}

// What has no room beside the others is a swipe away. A large amount needs more of it.
void MailMessageItemContentController::MakeRoom() {
    constexpr float Digit = 7, Plate = 10;  // as small as one can read it, and what is around it
    float least = leastWidth;
    for (const MailItemModel& item : CellDatas()) {
        const size_t digits = std::to_string(item.ItemParseObject.Quantity).size();
        least = std::max(least, Digit * static_cast<float>(digits) + Plate);
    }
    const float needed = least * static_cast<float>(CellDatas().size());
    contentContainer->SetSize({std::max(needed - Object().Rectangle().Width, 0.0f), 0});
}

}  // namespace Orvane2
