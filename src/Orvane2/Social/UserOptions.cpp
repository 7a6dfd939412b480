#include "Orvane2/Social/UserOptions.h"

#include "Orvane2/Helpers/SocialHelper.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Panels/MenuPanel.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(PopUpUserOptionUi, PopUpUiAbstract)
    ACTION(OnUserProfileClicked)
    ACTION(OnInspectClicked)
    ACTION(OnReportClicked)
END

PopUpUiController& PopUpsOver(const Engine::Object& touched) {
    return *touched.GetInParents<TenvoEngine::MenuPanel>()->Object().GetInChildren<PopUpUiController>(true);
}

void PopUpUserOptionUi::OnUserProfileClicked() {
    OpenPlayerProfile(Line->SenderUserId);
    OnCloseAction();
}

void PopUpUserOptionUi::OnInspectClicked() {
    ShowInspectShip(Line->SenderUserId);
    OnCloseAction();
}

Engine::Routine PopUpUserOptionUi::OnReportClicked() {
    if (Line->SenderUserId == Player().Id) co_return;
    if (co_await SocialHelper::ShowReportMessageAlert(Line->MessageId, Line->SenderName.Value())) OnCloseAction();
}

}  // namespace Orvane2
