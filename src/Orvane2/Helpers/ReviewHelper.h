#pragma once
#include "Engine/Routine.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace Orvane2 {

// One question: a yes leads to the next one.
struct ReviewAlertConfig {
    Core::Text reviewTitle = "", reviewDescription = "", reviewConfirmTitle = "", reviewCancelTitle = "";
    RECORD
};

// What a player is asked once the ship has reached a level. A yes to the last question leads to the store.
struct ReviewConfig {
    int reviewId = 0;
    int reviewAtshipLevel = 0;
    std::vector<ReviewAlertConfig> reviewAlerts;
    RECORD
};

ENUM(SupportEmailType, Support = 0, Feedback = 1, Bug = 2)

// Asks players what they think of the game, each thing once, and writes their letters to us.
class ReviewHelper : public TenvoEngine::SingletonBehaviour<ReviewHelper> {
public:
    std::vector<ReviewConfig> reviewConfigs;
    std::string supportEmail = "support@orvane2.example";

    void ShowReviewPrompt(int shipLevel);
    std::string SupportEmailAddress(SupportEmailType type) const;  // with subject and body, for the mail program
    COMPONENT

    // ---- Named, but read by nobody ----
    void ToggleSupportEmail(SupportEmailType type);
    void PromptEmail();

private:
    Engine::Routine Ask(ReviewConfig review);
    Engine::Routine AskForFeedback();
    std::vector<int> _shown;  // in this run, whether they were answered or not
};

}  // namespace Orvane2
