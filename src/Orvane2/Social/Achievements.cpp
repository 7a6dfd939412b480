#include "Orvane2/Social/Achievements.h"

#include <fmt/format.h>

#include <algorithm>

#include "Engine/Tween.h"
#include "Orvane2/Deeds/Flights.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Helpers/TaskHelpers.h"
#include "Orvane2/Services/Badges.h"
#include "Orvane2/Services/Guide.h"
#include "SharedModel/DesignManagers/AchievementDesignManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"

namespace Orvane2 {

using SharedModel::Achievement, SharedModel::AchievementDesign, SharedModel::ParseObject, SharedModel::Translate;
using State = LadderAchievementCellViewState;

DESCRIBE_COMPONENT(LadderAchievementCellViewController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(_achievementUIStateControllerEx, rewardItemContentController, achievementProgressUI, achievementTitle,
            achievementDesc, collectButton, sails, kind)
    ACTION(OnClaimClicked)
END

DESCRIBE_COMPONENT(LadderAchievementScrollViewController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(LadderAchievementController, Engine::Component)
    MEMBERS(achievementScrollViewController)
END

static State StateOf(const std::shared_ptr<Achievement>& achievement) {
    if (!achievement) return State::Progress;
    return achievement->IsCollectable() ? State::Collectable
           : achievement->Collected     ? State::Collected
                                        : State::Progress;
}

// What floats in the bottle tells the chain.
static int KindOf(const AchievementDesign& design) {
    constexpr int kinds = 8, betweenChains = 10;
    return design.OrderIndex / betweenChains % kinds;
}

void LadderAchievementCellViewController::UpdateUi(const AchievementDesign* const& design, int) {
    kind->UpdateUIState(KindOf(*design));
    achievementTitle->SetText(Translate(design->AchievementTitle));
    achievementDesc->SetText(Translate(design->AchievementDescription));
    rewardItemContentController->Object().SetActive(!design->RewardString.IsNullOrEmpty());
    rewardItemContentController->UpdateRewards(ParseObject::Parse(design->RewardString).GetAllCostRewards());
    ShowProgress();
    _changes.Cleanup();
    _changes.AddTracker(design->CacheRelatedAchievement(), [this] { ShowProgress(); });
}

void LadderAchievementCellViewController::ShowProgress() {
    const std::shared_ptr<Achievement> achievement = CurData->CacheRelatedAchievement();
    const int done = achievement ? achievement->ProgressValue : 0, goal = CurData->AchievementGoal;
    const State state = StateOf(achievement);
    const float part = static_cast<float>(done) / static_cast<float>(std::max(goal, 1));
    achievementProgressUI->SetCurrentBarProgress(state == State::Progress ? std::clamp(part, 0.0f, 1.0f) : 1);
    achievementProgressUI->barText->SetText(fmt::format("{}/{}", done, goal));
    _achievementUIStateControllerEx->UpdateUIState(static_cast<int>(state), true);
    // The guide's first achievement, on which it waits.
    constexpr int aLongerHull = 4;
    if (CurData->Id == aLongerHull && Others().Guide->RunningGuide() && state == State::Collectable &&
        !collectButton->Get<GuideRequireObject>())
        AddGuideRequireObject(*collectButton, TutorialGuideActionType::CollectAchievement, TargetPosition::Right,
                              {.IndicatorFollowObject = true});
}

Engine::Routine LadderAchievementCellViewController::OnClaimClicked() {
    const AchievementDesign* const design = CurData;
    if (!co_await AchievementHelper::AchievementClaim(design->Id)) co_return;
    Others().Badges->RefreshBadge(BadgeType::CollectableAchievement);
    Deeds::FlyToStores(ParseObject::Parse(design->RewardString), rewardItemContentController->Object().WorldPosition());
    ShowProgress();
    constexpr double raising = 1;
    sails->SetScale({1, 0, 1});
    Engine::Tween::Scale(*sails, Engine::Vector3(1), raising);
}

// Each time the player comes: what was claimed stays until then, and the next one of its chain is there from then on.
void LadderAchievementController::OnEnable() {
    achievementScrollViewController->UpdateData(SharedModel::AchievementDesignManager::LadderAchievementDataList());
    achievementScrollViewController->ScrollRect()->SetNormalizedPosition({0, 1});
}

}  // namespace Orvane2
