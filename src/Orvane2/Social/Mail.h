#pragma once
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace SharedModel {
struct Message;
}

namespace Orvane2 {

class MailMessageItemContentController;
class TimeStampView;

using Mail = std::shared_ptr<SharedModel::Message>;

// A letter at the mouth of its pipe.
class SocialMailCellViewController : public TenvoEngine::GenericBasicDataDrivenCellController<Mail> {
public:
    static constexpr int MessageWithRewardView = 0, MessageOnlyView = 1;

    // With something in it or only a letter; whether that was claimed; and what the row looks like: a letter, something
    // to claim, something claimed.
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> cellUiState, rewardUiState, lineThemeState;
    Engine::Handle<Engine::Label> messageText;
    Engine::Handle<Engine::Button> claimButton;
    Engine::Handle<TimeStampView> timeStampView;
    Engine::Handle<MailMessageItemContentController> mailMessageItemContentController;
    COMPONENT

protected:
    void UpdateUi(const Mail& mail, int index) override;
};

// The mails that were not put away, the oldest first. A tap claims what is in one, or puts it away.
class SocialMailScrollViewController : public TenvoEngine::GenericBasicDataDrivenController<Mail> {
public:
    Engine::Handle<Engine::Button> claimAllButton, deleteReadButton;

    bool SafeReloadData() override;
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    Engine::Routine OnClaimAllButtonPressed();
    Engine::Routine OnDeleteReadMailsButtonPressed();
    void OnEnable() override;
    void LateUpdate() override;
    COMPONENT

private:
    std::vector<Mail> _received;  // when they were last shown; none after one has changed
    ModelUpdateTracker _changes{*this};
};

}  // namespace Orvane2
