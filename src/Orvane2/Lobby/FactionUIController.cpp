#include "Orvane2/Lobby/FactionUIController.h"

#include "Core/Random.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using namespace SharedModel;

DESCRIBE_COMPONENT(FactionUIController, Engine::Component)
    MEMBERS(factionLeader)
END

RaceEnum FactionUIController::PlayerFaction() {
    const auto& ship = DataController::Instance()->Ship();
    const Race* const race = ship ? OrBlank(ship->ShipDesign()).CurrentRace() : nullptr;
    return race ? race->FactionEnum() : RaceEnum::None;
}

void FactionUIController::InitialiseFactionUI() {
    static constexpr int leaders[] = {
        Constant::PirateFactionLeaderCharacterDesignId, Constant::FederationFactionLeaderCharacterDesignId,
        Constant::ZelvariFactionLeaderCharacterDesignId, Constant::GrayFactionLeaderCharacterDesignId};
    const RaceEnum faction = PlayerFaction();
    const int number = faction == RaceEnum::None ? Core::Random::Any().Next(4) : static_cast<int>(faction);
    const CharacterDesign* const leader = CharacterDesign::FindById(leaders[number]);
    factionLeader->Object().SetActive(leader);
    if (!leader) return;
    factionLeader->SetFigureOf(*leader);
    factionLeader->InitCharacter(leader->BuildCharacterLookJsonForDesign());
    factionLeader->SetSkeletonAnimation(AnimationOf(CharacterState::IdleNoWeapon), {});
    factionLeader->SetSkeletonAnimation(AnimationOf(CharacterState::EyesBlinking), {.TrackIndex = 1});
}

}  // namespace Orvane2
