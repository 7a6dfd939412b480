#include "Orvane2/Social/Mail.h"

#include <algorithm>
#include <map>

#include "Engine/Text/AsTyped.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/MailOperations.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/MailItems.h"
#include "Orvane2/Texts/ServerTexts.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using Engine::Routine, SharedModel::ParseObject;

DESCRIBE_COMPONENT(SocialMailCellViewController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(cellUiState, rewardUiState, lineThemeState, messageText, claimButton, timeStampView,
            mailMessageItemContentController)
END

DESCRIBE_COMPONENT(SocialMailScrollViewController, TenvoEngine::BasicDataDrivenPanel)
    MEMBERS(claimAllButton, deleteReadButton)
    ACTION(OnClaimAllButtonPressed)
    ACTION(OnDeleteReadMailsButtonPressed)
END

// ---- A letter ----

// The record keeps what it told at first; what had no room on board is less by now.
static SharedModel::ParseObjectList ItemsIn(const SharedModel::Message& mail) {
    SharedModel::Message present;
    present.CopyFrom(&mail);
    return present.MessageItems();
}

// By letter, until the answer: also for whoever has left the mailbox before it, and is back.
static std::map<int, bool> isClaiming;

void SocialMailCellViewController::UpdateUi(const Mail& mail, int) {
    enum Look { Letter, Parcel, EmptyParcel };
    const SharedModel::ParseObjectList items = ItemsIn(*mail);
    const bool carriesItems = mail->CarryingItemsArgumentActivity() && !items.empty(),
               isClaimed = mail->IsRewardClaimed();
    cellUiState->UpdateUIState(carriesItems ? MessageWithRewardView : MessageOnlyView);
    lineThemeState->UpdateUIState(!carriesItems ? Letter : isClaimed ? EmptyParcel : Parcel);
    if (carriesItems) {
        rewardUiState->UpdateUIState(isClaimed);
        mailMessageItemContentController->Show(items, isClaimed);
    }
    claimButton->SetInteractable(!isClaiming[mail->Id]);
    messageText->SetText(Engine::AsTyped(TranslateFilled(mail->MessageValue.Value())));
    timeStampView->UpdateUI(mail->MessageDate, TimeStampViewType::Past);
}

// ---- All of them ----

static bool HoldsSomething(const SharedModel::Message& mail) {
    return mail.CarryingItemsArgumentActivity() && !mail.IsRewardClaimed();
}

static Routine Claim(Mail mail) {
    {
        const Asking asking(isClaiming[mail->Id]);
        mail->RaiseVersion();
        ParseObject rest, taken;
        const bool fits =
            PlayersShip().HasEnoughCapacity(ParseObject::Parse(mail->ActivityArgument.Value()), rest, taken);
        if (fits || co_await ShowRewardCapacityAlert()) co_await ClaimMail(mail->Id);
    }
    mail->RaiseVersion();
}

void SocialMailScrollViewController::OnEnable() { SafeReloadData(); }

// Mail comes and changes while the player looks.
void SocialMailScrollViewController::LateUpdate() {
    if (DataController::Instance()->AllMails() != _received) SafeReloadData();
}

bool SocialMailScrollViewController::SafeReloadData() {
    std::vector<Mail> mails;
    _received = DataController::Instance()->AllMails();
    _changes.Cleanup();
    for (const Mail& mail : _received) _changes.AddTracker(mail, [this] { _received.clear(); });
    for (const Mail& mail : _received)
        if (!mail->IsArchived && mail->MessageType != SharedModel::MessageType::Private) mails.push_back(mail);
    std::ranges::stable_sort(mails, {}, [](const Mail& mail) { return mail->MessageDate; });
    const bool hasRead = std::ranges::any_of(mails, [](const Mail& mail) { return mail->IsRewardClaimed(); });
    const bool hasNew = std::ranges::any_of(mails, [](const Mail& mail) { return !mail->IsRewardClaimed(); });
    _cellDatas = std::move(mails);
    if (!GenericBasicDataDrivenController::SafeReloadData()) return false;
    deleteReadButton->SetInteractable(hasRead);
    claimAllButton->SetInteractable(hasNew);
    return true;
}

void SocialMailScrollViewController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    GenericBasicDataDrivenController::CellClicked(cell);
    const Mail mail = dynamic_cast<SocialMailCellViewController&>(cell).Data();
    if (!HoldsSomething(*mail)) ArchiveMail({mail->Id});  // it leaves when the server has agreed
    else if (!isClaiming[mail->Id]) Claim(mail);
}

Routine SocialMailScrollViewController::OnClaimAllButtonPressed() {
    claimAllButton->SetInteractable(false);
    if (!(co_await ClaimAllMail()).IsSuccess) co_return;
    SafeReloadData();
}

Routine SocialMailScrollViewController::OnDeleteReadMailsButtonPressed() {
    std::vector<int> read;
    for (const Mail& mail : CellDatas())
        if (mail->IsRewardClaimed()) read.push_back(mail->Id);
    deleteReadButton->SetInteractable(false);
    if ((co_await ArchiveMail(std::move(read))).IsSuccess) SafeReloadData();
}

}  // namespace Orvane2
