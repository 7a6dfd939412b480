#include "Orvane2/Social/UserProfileController.h"

#include "Engine/Text/AsTyped.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/AssetPackController.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Helpers/SpriteHelper.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/AllianceManager.h"
#include "SharedModel/Apis/LoginMessages.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Extensions/StringHelper.h"
#include "TenvoEngine/Layout/ScreenFit.h"
#include "TenvoEngine/Widgets/Costs.h"
#include "TenvoEngine/Widgets/TextWidgets.h"

namespace Orvane2 {

using SharedModel::IUserProfile, SharedModel::Translate;

DESCRIBE(UProfileController, Engine::Component)
    MEMBERS(profileBackground, profileIcon, profileSubIcon, profileTitle, profileSubTitle, profileLevel,
            subInfoContainer)
    ACTION(OnProfileClicked)
END

DESCRIBE_COMPONENT(UUserProfileController, UProfileController)
    MEMBERS(usernameCode, captain)
END

DESCRIBE_COMPONENT(UPlayerProfileInfoController, UUserProfileController)
    MEMBERS(trophyCount, rankLabel)
END

DESCRIBE_COMPONENT(UUserRankProfileController, UUserProfileController)
    MEMBERS(trophyCostUi, rankNumberTxt, trophyChangeStateUiController)
END

DESCRIBE_COMPONENT(UUserAllianceMemberProfileController, UUserProfileController)
    MEMBERS(memberRoleTitleTxt)
END

DESCRIBE_COMPONENT(UFleetProfileController, UProfileController)
    MEMBERS(fleetScoreView)
END

int UserIdOf(const IUserProfile& profile) {
    if (const auto* const user = dynamic_cast<const SharedModel::ORVUser*>(&profile)) return user->Id;
    return profile.GetUserId().value_or(0);
}

// ---- The fleet ----

void UProfileController::ShowFleet(std::optional<int> allianceId, std::optional<int> spriteId,
                                   const Core::Text& name) const {
    const bool isInFleet = allianceId.value_or(0) && !name.IsNullOrEmpty();
    if (subInfoContainer) subInfoContainer->SetActive(isInFleet);
    if (profileSubTitle) profileSubTitle->SetText(isInFleet ? Engine::AsTyped(name.Value()) : "");
    if (!profileSubIcon) return;
    profileSubIcon->Object().SetActive(isInFleet && spriteId.value_or(0));
    if (isInFleet && spriteId.value_or(0))
        LoadAsset(*profileSubIcon, &AllianceManager::GetAllianceIconAsset(*spriteId));
}

void UFleetProfileController::UpdateUI(const SharedModel::Alliance& fleet) const {
    if (profileTitle) profileTitle->SetText(Engine::AsTyped(fleet.AllianceName.Value()));
    if (profileIcon) LoadAsset(*profileIcon, &AllianceManager::GetAllianceIconAsset(fleet.AllianceSpriteId));
    if (fleetScoreView) fleetScoreView->SetText(std::to_string(fleet.Score));
}

// ---- The face ----

static Engine::Color RingOf(const Profile& profile) {
    const int userId = profile ? UserIdOf(*profile) : 0;
    const auto* const link = DataController::Instance()->GetFriendUserData(userId);
    const bool isFriend = link && link->Friend->FriendType == SharedModel::FriendType::Friend;
    return *Engine::Color::Parse(userId && userId == Player().Id ? "Lamp" : isFriend ? "Glass" : "Rail");
}

void UUserProfileController::ShowFace(std::shared_ptr<SharedModel::Character> leader, const Core::Text& portraitUrl) {
    _portrait.Stop();
    if (captain) {
        captain->Object().SetActive(leader || !profileIcon);
        captain->SetLine(RingOf(_user));
        captain->Show(leader);
    }
    if (!profileIcon) return;
    profileIcon->Object().SetActive(!captain || !leader);
    LoadAsset(*profileIcon, ConfigAsset<AssetConfig>().DefaultProfileIconAssetId);
    if (profileIcon->Object().IsActive() && !portraitUrl.IsNullOrEmpty()) _portrait = ShowPortrait(portraitUrl.Value());
}

Engine::Routine UUserProfileController::ShowPortrait(std::string url) {
    const auto picture = co_await AssetPackController::Instance()->LoadSprite(std::move(url));
    if (picture && !SpriteHelper::GetSpriteEmpty(*picture)) profileIcon->SetSprite(picture);
}

// ---- A player ----

void UUserProfileController::UpdateUI(const Profile& profile) {
    // An old summary of the player has their old fleet.
    const bool isSelf = profile && UserIdOf(*profile) == Player().Id;
    _user = isSelf ? DataController::Instance()->User() : profile;
    if (!_user) return;
    const std::string name = _user->GetUserName().Value();
    if (profileTitle)
        profileTitle->SetText(Engine::AsTyped(usernameCode ? name : TenvoEngine::GetUserNameNoNumber(name)));
    if (profileLevel) profileLevel->SetText(std::to_string(_user->GetUserLevel()));
    ShowFleet(_user->GetAllianceId(), _user->GetAllianceSpriteId(), _user->GetAllianceName());
    ShowFace(LeaderOf(*_user), _user->GetProfileImageUrl());
}

void UUserProfileController::UpdateUI(const SocialChatCellData& line) {
    UpdateUI(Profile(line.SharedUser));
    if (profileTitle) profileTitle->SetText(Engine::AsTyped(line.SenderName.Value()));
    if (!line.SharedUser) ShowFleet({}, {}, {});
}

// The record of a battle cuts long names.
void UUserProfileController::UpdateUI(const SharedModel::BattleShipDetail& side) {
    const SharedModel::ShipDesign& hull = SharedModel::OrBlank(side.Ship->ShipDesign());
    _user = side.User;
    const Core::Text name = side.User ? side.User->GetUserName() : side.BattleShip->UserName;
    if (profileTitle)
        profileTitle->SetText(Engine::AsTyped((name.IsNullOrEmpty() ? hull.ShipDesignName : name).Value()));
    if (profileLevel) profileLevel->SetText(std::to_string(hull.ShipLevel));
    if (side.BattleShip)
        ShowFleet(side.BattleShip->AllianceId, side.BattleShip->AllianceSpriteId, side.BattleShip->AllianceName);
    else ShowFleet(side.User->GetAllianceId(), side.User->GetAllianceSpriteId(), side.User->GetAllianceName());
    ShowFace(LeaderOf(*side.Ship), side.User ? side.User->GetProfileImageUrl() : nullptr);
}

void UUserProfileController::OnProfileClicked() {
    if (_user) OpenPlayerCard(_user, Object());
}

// ---- With more about them ----

static std::string RankOf(const IUserProfile& profile, std::string_view none) {
    return profile.GetRank() < 1 ? Translate(none) : std::to_string(profile.GetRank());
}

void UPlayerProfileInfoController::UpdateUI(const Profile& profile) {
    UUserProfileController::UpdateUI(profile);
    if (!profile) return;
    if (trophyCount) trophyCount->SetText(std::to_string(profile->GetTrophy()));
    if (rankLabel) rankLabel->SetText(RankOf(*profile, "---"));
}

void UUserRankProfileController::UpdateUI(const Profile& profile) {
    static const TenvoEngine::ResourcesCostUIConfig plain{.UsingFormatString = false};
    UUserProfileController::UpdateUI(profile);
    if (!profile) return;
    if (trophyCostUi) {
        trophyCostUi->Object().SetActive(profile->GetTrophy() >= 0);
        trophyCostUi->UpdateUI(profile->GetTrophy(), &plain);
    }
    if (rankNumberTxt) rankNumberTxt->SetText(RankOf(*profile, "No rank"));
    const bool hasMoved = profile->GetPreRank() >= 1 && profile->GetRank() >= 1;
    if (trophyChangeStateUiController)
        trophyChangeStateUiController->UpdateCountDifference(hasMoved ? profile->GetPreRank() - profile->GetRank() : 0);
    if (auto* const look = Object().Get<TenvoEngine::CompactLook>()) look->Show(true);  // a narrow row shows less of it
}

void UUserAllianceMemberProfileController::UpdateUI(const Profile& profile) {
    UUserProfileController::UpdateUI(profile);
    if (!profile || !memberRoleTitleTxt) return;
    const SharedModel::AllianceMembership rank = User()->GetAllianceMembership();
    // Halfway to paper: an ensign's violet cannot be read at night.
    const Engine::Color ink = Lerp(ColorHelper::GetFleetPositionColor(rank), *Engine::Color::Parse("Paper"), 0.5f);
    memberRoleTitleTxt->SetText(ColorHelper::ColorString(Translate(Core::EnumName(rank)), ink));
}

}  // namespace Orvane2
