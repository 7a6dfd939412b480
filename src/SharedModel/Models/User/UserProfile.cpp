#include "SharedModel/Models/User/UserProfile.h"

#include "SharedModel/AssetIdSet.h"
#include "SharedModel/Constant.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

std::string UserProfile::UserNameOnly() const {
    const std::string& name = Self().UserName.Value();
    if (name.empty()) return "(Unknown)";
    if (!Self().UserNameSequence) return name;
    return name.substr(0, name.rfind("#" + std::to_string(*Self().UserNameSequence)));
}

SharedModel::MatchingStatus UserProfile::MatchingStatus() const {
    const UserType type = Self().UserType;
    if (type == UserType::UserTypeAlliance || type == UserType::Mission || type == UserType::Banned)
        return SharedModel::MatchingStatus::Excluded;
    const bool isSilent = Self().LastHeartBeatDate < Core::Clock::UtcNow().AddDays(-30);
    return isSilent ? SharedModel::MatchingStatus::Inactive : SharedModel::MatchingStatus::Active;
}

std::shared_ptr<ORVUser> UserProfile::HideSensitiveInfo() const {
    const ORVUser& user = Self();
    auto copy = std::make_shared<ORVUser>();
    copy->UserName = user.UserName;
    copy->Id = user.Id;
    copy->TwitterUsername = user.TwitterUsername;
    copy->CreationDate = user.CreationDate;
    copy->LastLoginDate = user.LastLoginDate;
    copy->UserType = user.UserType;
    copy->ProfileImageUrl = user.ProfileImageUrl;
    copy->Trophy = user.Trophy;
    copy->LastHeartBeatDate = user.LastHeartBeatDate;
    copy->LanguageKey = user.LanguageKey;
    copy->TipStatus = user.TipStatus;
    copy->AllianceId = user.AllianceId;
    copy->AllianceMembership = user.AllianceMembership;
    copy->CrewReceived = user.CrewReceived;
    copy->CrewDonated = user.CrewDonated;
    copy->LastRewardActionDate = user.LastRewardActionDate;
    copy->UnlockedCharacterDesignIds = user.UnlockedCharacterDesignIds;
    copy->UnlockedShipDesignIds = user.UnlockedShipDesignIds;
    copy->Status = user.Status;
    copy->LastCatalogPurchaseDate = user.LastCatalogPurchaseDate;
    copy->ChallengeLosses = user.ChallengeLosses;
    copy->ChallengeWins = user.ChallengeWins;
    copy->LastVipClaimDate = user.LastVipClaimDate;
    copy->BoostEndDate = user.BoostEndDate;
    copy->UpdateDate = user.UpdateDate;
    copy->CaptainCharacterDesignId = user.CaptainCharacterDesignId;
    copy->CurrentShipDesignId = user.CurrentShipDesignId;
    copy->PVPAttackWins = user.PVPAttackWins;
    copy->PVPAttackLosses = user.PVPAttackLosses;
    copy->PVPAttackDraws = user.PVPAttackDraws;
    copy->PVPDefenceWins = user.PVPDefenceWins;
    copy->PVPDefenceLosses = user.PVPDefenceLosses;
    copy->PVPDefenceDraws = user.PVPDefenceDraws;
    copy->DailyPVPAttacks = user.DailyPVPAttacks;
    return copy;
}

std::string UserProfile::ProfileImageFullUrl() const {
    return Services().Assets->ProfilePictureUrl(Self().ProfileImageUrl);
}

AssetIdSet UserProfile::GetPreloadAssetIdSet() const {
    return Self().Ship ? Self().Ship->GetPreloadAssetIdSet() : AssetIdSet();
}

int UserProfile::RankMemberId() const { return Self().Id; }
bool UserProfile::IsValidForRank() const { return !Self().UserName.IsNullOrEmpty(); }
double UserProfile::RankScore() const { return Self().Trophy; }

SharedModel::AlliancePermissions UserProfile::AlliancePermissions() const {
    return SharedModel::AlliancePermissions(Self().AllianceMembership);
}

bool UserProfile::CanAccessMissionAccounts() const {
    if (Self().UserType == UserType::Administrator || Self().UserType == UserType::Mission) return true;
    const std::string staffSuffix = Services().Client->StaffEmailSuffix();
    return !staffSuffix.empty() && Self().Email.Value().ends_with(staffSuffix);
}

std::shared_ptr<Item> UserProfile::Korrin() {
    if (const std::shared_ptr<SharedModel::Ship> ship = Services().Client->Ship())
        for (const std::shared_ptr<Item>& item : Each(ship->Items))
            if (item->ItemDesignId == Constant::KORRIN_ITEM_DESIGN_ID) return item;
    return nullptr;
}

int UserProfile::Supplies() {
    if (Services().Client->StationLogin()) throw Core::NotSupportedError("A station does not tell its supplies.");
    return 0;
}

Text UserProfile::GetUserName() const { return Self().UserName; }
int UserProfile::GetTrophy() const { return Self().Trophy; }

int UserProfile::GetUserLevel() const {
    const ShipDesign* design =
        Self().Ship ? Self().Ship->ShipDesign() : ShipDesign::FindById(Self().CurrentShipDesignId);
    return design ? design->ShipLevel : 1;
}

int UserProfile::GetPvpAttackWins() const { return Self().PVPAttackWins; }
int UserProfile::GetPvpAttackLosses() const { return Self().PVPAttackLosses; }
int UserProfile::GetPvpAttackDraws() const { return Self().PVPAttackDraws; }
int UserProfile::GetPvpDefenceWins() const { return Self().PVPDefenceWins; }
int UserProfile::GetPvpDefenceLosses() const { return Self().PVPDefenceLosses; }
int UserProfile::GetPvpDefenceDraws() const { return Self().PVPDefenceDraws; }
std::optional<int> UserProfile::GetAllianceId() const { return Self().AllianceId; }

// A player seen from afar has the fleet's id, but not its record.
Text UserProfile::GetAllianceName() const {
    return Self().AllianceId && Self().Alliance ? Self().Alliance->AllianceName : "";
}

std::optional<int> UserProfile::GetAllianceSpriteId() const {
    return Self().AllianceId && Self().Alliance ? Self().Alliance->AllianceSpriteId : 0;
}

SharedModel::AllianceMembership UserProfile::GetAllianceMembership() const { return Self().AllianceMembership; }
Text UserProfile::GetTenvoId() const { return Self().TenvoId; }

Character* UserProfile::GetCaptainCharacter() const {
    return Self().Ship ? Self().Ship->GetCaptainCharacter() : Self().CaptainCharacter.get();
}

SharedModel::Ship* UserProfile::GetShip() const { return Self().Ship.get(); }
std::optional<int> UserProfile::GetUserId() const { return Self().OwnerUserId; }

// ---- Named, but read by nobody ----

bool UserProfile::IsAllianceFounder() const {
    return Self().AllianceId && Self().AllianceMembership == AllianceMembership::FleetAdmiral;
}

bool UserProfile::CanUpdateAllianceInfo() const {
    return IsAllianceFounder() || (Self().AllianceId && Self().AllianceMembership == AllianceMembership::ViceAdmiral);
}

void UserProfile::SetSupplies(int) { Supplies(); }

std::string UserProfile::GetLanguage() { return Services().Texts->SystemLanguage(); }

}  // namespace SharedModel
