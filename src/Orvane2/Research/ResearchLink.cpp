#include "Orvane2/Research/ResearchLink.h"

#include "Core/Format.h"
#include "Orvane2/Research/ResearchInfo.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using SharedModel::ResearchManager, SharedModel::Translate;

DESCRIBE_COMPONENT(ResearchLink, Engine::Component)
    MEMBERS(title)
    ACTION(Open)
END

void ResearchLink::Show(const SharedModel::ResearchDesign* missing) {
    _missing = missing;
    title->SetText(missing ? Core::FormatText(Translate("Research {0}"), missing->ResearchName)
                           : Translate("Requires research to unlock"));
}

// Where no menu of research is open, nobody else notices that it has ended.
Engine::Routine ResearchLink::FollowTheTime() {
    for (;; co_await Engine::Wait(1)) {
        const auto research = _missing ? ResearchManager::GetResearch(_missing->Id) : nullptr;
        if (!research || research->ResearchTimeRemaining() > 0 || !IsActive()) continue;
        if (research->ResearchState == SharedModel::ResearchState::Researching)
            ResearchManager::CompleteResearch(*research);
        if (ResearchManager::IsFinished(_missing->Id)) PlayersShip().RaiseVersion();
    }
}

void ResearchLink::Open() { ResearchInfoPanel::ShowInTree(_missing); }

}  // namespace Orvane2
