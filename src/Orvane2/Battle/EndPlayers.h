#pragma once
#include "Engine/Canvas/Effects.h"
#include "Engine/Template.h"
#include "Orvane2/Battle/EndAnimation.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/UserProfileController.h"
#include "TenvoEngine/Widgets/TextWidgets.h"

// Who fought, and how they stand now.
namespace Orvane2 {

// One of the two players.
class EndScreenPlayerStatsController : public UUserProfileController {
public:
    Engine::Handle<Engine::Label> trophyCountTextLabel;
    Engine::Handle<Engine::Object> trophyCountContainer;  // is there only when trophies are at stake
    Engine::Handle<TenvoEngine::CountDiffController> trophyCountDiffHelper;

    void ShowTrophies(int before, int after, ResultsAnimationController& step);
    COMPONENT
};

// A player in the ranking.
class EndScreenLeaderboardCell : public UUserProfileController {
public:
    Engine::Handle<Engine::Label> rankPositionLabel, trophyCountLabel;
    Engine::Handle<TenvoEngine::MultiUIStateController> trophyCountUIController;  // 0 where they have risen, or else 1
    void UpdateCell(const SharedModel::LeaderboardUserData& row);
    COMPONENT
};

// The player's row in the ranking goes from its place before the battle to the one after it.
class EndScreenLeaderboardScrollController : public Engine::Component {
public:
    using Rows = DataController::Records<SharedModel::LeaderboardUserData>;
    struct Ranks {
        int Before = 0, After = 0;
        bool HasMoved() const { return Before > 0 && After > 0 && Before != After; }
    };

    Engine::Handle<Engine::CanvasGroup> strip;
    Engine::Handle<Engine::Object> rows;
    Engine::TemplateLink rowTemplate;
    Engine::Handle<EndScreenLeaderboardCell> userLeaderboardCell;
    Engine::Handle<TenvoEngine::CountDiffController> rankPositionDiffController;
    Engine::Handle<Engine::Gradient> shineImage;  // runs over the player's row once it has its place

    // Those around both places; nothing where they are the same.
    static DataController::Fetched<Rows> FetchRows(Ranks ranks);
    void UpdateEndScreenLeaderboard(Rows players, Ranks ranks, int trophiesBefore, ResultsAnimationController& step);
    COMPONENT
};

}  // namespace Orvane2
