#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/GroundBattleLogic/GroundBattlePlayer.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

GenderType CharacterRecord::GenderType() const { return Design().GenderType; }

std::string CharacterRecord::FullName() const {
    const SharedModel::CharacterDesign& design = Design();
    const std::string& name = design.CharacterDesignName.Value();
    if (Core::Contains(design.Tags, "firstname")) return CharacterName.Value() + " " + name;
    if (Core::Contains(design.Tags, "lastname")) return name + " " + CharacterName.Value();
    return name;
}

bool CharacterRecord::IsStarsMaxed() const { return Stars >= Design().GetMaximumStar(); }

const GamePlayerBase* CharacterRecord::Side() const {
    if (GamePlayer) return GamePlayer;
    return GroundBattlePlayer;
}
DateTime CharacterRecord::Now() const {
    const GamePlayerBase* side = Side();
    return side ? side->Now() : Core::Clock::UtcNow();
}
DateTime CharacterRecord::ServerNow() const {
    const GamePlayerBase* side = Side();
    return side ? side->Now() : DateTimeHelper::UtcNow();
}
bool CharacterRecord::IsAvailable() const { return ServerNow() >= AvailableDate; }

TimeSpan CharacterRecord::DeploymentTimeLeft() const {
    if (!DeploymentDate) return {};
    const TimeSpan duration = TimeSpan::FromSeconds(Services().Client->DonateDuration());
    return std::max(duration - (ServerNow() - *DeploymentDate), TimeSpan{});
}
bool CharacterRecord::DeploymentExpired() const { return DeploymentTimeLeft() <= TimeSpan{}; }

bool CharacterRecord::IsOwnedByPlayer() const {
    const std::shared_ptr<SharedModel::Ship> ship = Services().Client->Ship();
    return ship && ship->Id == OwnerShipId;
}
bool CharacterRecord::IsBorrowedCrew() const { return OwnerShipId != ShipId && !IsOwnedByPlayer(); }
bool CharacterRecord::IsOwnCrewDonatedToFleet() const { return !IsBorrowedCrew() && !DeploymentExpired(); }
bool CharacterRecord::IsOwnCrewNotDonated() const { return !IsBorrowedCrew() && DeploymentExpired(); }
std::shared_ptr<Ship> CharacterRecord::Ship() const { return Services().Client->GetShip(ShipId); }
bool CharacterRecord::IsOnboard(const SharedModel::Ship& ship) const { return ship.GetCharacterLayout(Id); }

AssetIdSet CharacterRecord::GetPreloadAssetIdSet() const { return Design().GetPreloadAssetIdSet(); }

// ---- Named, but read by nobody ----

std::string CharacterRecord::CharacterFullNameWithLevel() const {
    return Design().CharacterDesignName.Value() +
           Services().Texts->Colour(" " + Core::FormatText(Translate("Lv{0}"), Level), 1);
}

std::shared_ptr<Character> CharacterRecord::CharacterFromLegacyString(std::string_view text) {
    const size_t colon = std::min(text.find(':'), text.size());
    auto character = std::make_shared<Character>();
    character->CharacterDesignId = Core::ParseInt(text.substr(0, colon));
    character->Level = Core::ParseInt(text.substr(std::min(colon + 1, text.size())));
    return character;
}

}  // namespace SharedModel
