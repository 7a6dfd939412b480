#include "Orvane2/Social/MailItems.h"

#include <algorithm>
#include <cmath>

#include "Orvane2/Items/ItemCards.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(MailMessageItemCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(itemMailBoxView)
END

DESCRIBE_COMPONENT(MailMessageItemContentController, TenvoEngine::BasicDataDrivenPanel)
    MEMBERS(leastWidth, moreText)
END

void MailMessageItemCellController::UpdateUi(const MailItemModel& item, int) {
    itemMailBoxView->UpdateItemMailBoxUi(item.ItemParseObject.ItemDesign(), item.ItemParseObject.Quantity,
                                         item.IsRewardClaimed);
}

void MailMessageItemContentController::Show(const SharedModel::ParseObjectList& items, bool isClaimed) {
    _models.clear();
    for (const SharedModel::BaseParseObject& item : items)
        if (item.IsItem()) _models.push_back({item, isClaimed});
    ShowThoseThatFit();
}

void MailMessageItemContentController::ShowThoseThatFit() {
    const float room = leastWidth > 0 ? std::max(Object().Rectangle().Width, 0.0f) / leastWidth : INFINITY;
    const size_t shown = room < static_cast<float>(_models.size()) ? static_cast<size_t>(room) : _models.size();
    if (moreText) {
        moreText->Object().Parent()->SetActive(shown < _models.size());
        moreText->SetText("+" + std::to_string(_models.size() - shown));
    }
    UpdateData({_models.begin(), _models.begin() + static_cast<ptrdiff_t>(shown)});
}

}  // namespace Orvane2
