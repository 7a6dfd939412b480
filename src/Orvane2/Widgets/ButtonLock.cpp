#include "Orvane2/Widgets/ButtonLock.h"

#include <algorithm>

#include "Core/Format.h"
#include "Engine/Text/InterfaceText.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/UserMission.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {

using SharedModel::Ship, SharedModel::Translate;

DESCRIBE(TargetFactionMission)
    MEMBERS(factionDesignId, targetMissionDesignId)
END

DESCRIBE_COMPONENT(ButtonLock, Engine::Component)
    MEMBERS(targetShipLevel, targetResearchDesignId, targetTaskDesignId, targetMissions, Title, Words, label)
END

void ButtonLock::OnEnable() {
    _ship.AddTracker(DataController::Instance()->Ship(), [this] { Check(); });
    Check();
}

void ButtonLock::OnDisable() {
    _ship.Cleanup();
    if (!IsEnabled()) Object().Get<TenvoEngine::DisabledReason>()->SetReason("");
}

void ButtonLock::Check() {
    using enum SharedModel::UserType;
    const SharedModel::UserType player = Player().UserType;
    const Ship& ship = PlayersShip();
    const bool isOpen = player == Administrator || player == Mission || IsOpenTo(ship);
    auto& lock = Object().GetOrAdd<TenvoEngine::DisabledReason>();
    lock.Title = Title;
    lock.SetReason(isOpen ? "" : Words.empty() ? Guidance(ship) : Translate(Words));
    if (!label) return;
    if (_usualLabel.IsNull()) _usualLabel = Engine::InterfaceText(label->Text());
    label->SetText(isOpen ? _usualLabel : Core::Text(Guidance(ship)));
}

// Null where the ship's faction has none.
static const TargetFactionMission* MissionOf(const Ship& ship, const std::vector<TargetFactionMission>& missions) {
    const std::optional<int> faction = SharedModel::OrBlank(ship.ShipDesign()).FactionDesignId;
    const auto found = std::ranges::find_if(missions, [&](const auto& one) { return one.factionDesignId == faction; });
    return found == missions.end() ? nullptr : &*found;
}

bool ButtonLock::IsOpenTo(const Ship& ship) const {
    if (targetResearchDesignId) {
        for (const auto& research : SharedModel::Each(ship.Researches))
            if (research->ResearchDesignId == targetResearchDesignId) return research->ResearchTimeRemaining() <= 0;
        return false;
    }
    if (targetTaskDesignId)
        return std::ranges::any_of(ship.UserTasks, [this](const auto& entry) {
            using enum SharedModel::TaskStatus;
            const auto status = entry.second->TaskStatus;
            return entry.second->TaskDesignId == targetTaskDesignId &&
                   (status == Finished || status == RewardCollected);
        });
    if (!targetMissions.empty()) {
        const TargetFactionMission* const target = MissionOf(ship, targetMissions);
        const auto* const mission =
            target ? DataController::Instance()->GetUserMissionByMissionDesignId(target->targetMissionDesignId)
                   : nullptr;
        return mission && mission->IsFinished;
    }
    return ship.ShipLevel() >= targetShipLevel;
}

std::string ButtonLock::Guidance(const Ship& ship) const {
    using ColorHelper::Highlighted;
    if (const auto* const research = SharedModel::ResearchDesign::FindById(targetResearchDesignId))
        return Core::FormatText(Translate("Requires {0}"), research->ResearchName);
    if (const auto* const task = SharedModel::TaskDesign::FindById(targetTaskDesignId))
        return Core::FormatText(Translate("Complete '{0}'"), task->Name);
    const TargetFactionMission* const target = MissionOf(ship, targetMissions);
    if (const auto* const mission =
            target ? SharedModel::MissionDesign::FindById(target->targetMissionDesignId) : nullptr) {
        const auto* const planet = SharedModel::Planet::FindById(mission->PlanetId);
        return planet ? Core::FormatText(Translate("Complete mission {0} on {1} planet"),
                                         Highlighted(mission->MissionTitle), Highlighted(planet->PlanetName))
                      : Core::FormatText(Translate("Complete mission '{0}'"), mission->MissionTitle);
    }
    return targetShipLevel ? Core::FormatText(Translate("Available at Lv.{0}"), targetShipLevel)
                           : Translate("Not unlocked yet!");
}

}  // namespace Orvane2
