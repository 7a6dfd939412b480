#pragma once
#include "SharedModel/Models/StringParseObject.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"

namespace Orvane2 {

class ItemBasicView;

// What is attached to a mail, an objective or an achievement.
struct MailItemModel {
    SharedModel::BaseParseObject ItemParseObject;
    bool IsRewardClaimed = false;
};

class MailMessageItemCellController : public TenvoEngine::GenericBasicDataDrivenCellController<MailItemModel> {
public:
    Engine::Handle<ItemBasicView> itemMailBoxView;
    COMPONENT

protected:
    void UpdateUi(const MailItemModel& item, int index) override;
};

class MailMessageItemContentController : public TenvoEngine::GenericBasicDataDrivenController<MailItemModel> {
public:
    float leastWidth = 0;                                                  // of each
    void Show(const SharedModel::ParseObjectList& items, bool isClaimed);  // those that are no items are left out
    void OnRectangleChanged() override { MakeRoom(); }
    COMPONENT

private:
    void MakeRoom();
};

}  // namespace Orvane2
