#include "Orvane2/Social/UserProfileController.h"

#include "Engine/Text/AsTyped.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Extensions/StringHelper.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(UUserProfileController, Engine::Component)
    MEMBERS(profileIcon, captain, profileTitle, profileSubTitle, profileLevel, subInfoContainer)
END

void UUserProfileController::Show(std::string_view name, int level, const Core::Text& fleet) const {
    profileTitle->SetText(Engine::AsTyped(TenvoEngine::GetUserNameNoNumber(name)));
    if (profileLevel) profileLevel->SetText(std::to_string(level));
    if (profileSubTitle) profileSubTitle->SetText(Engine::AsTyped(fleet.Value()));
    if (subInfoContainer) subInfoContainer->SetActive(!fleet.IsNullOrEmpty());
    if (profileIcon) LoadAsset(*profileIcon, ConfigAsset<AssetConfig>().DefaultProfileIconAssetId);
}

void UUserProfileController::UpdateUI(const SharedModel::IUserProfile& profile) const {
    Show(profile.GetUserName().Value(), profile.GetUserLevel(), profile.GetAllianceName());
}

// The record of a battle cuts long names.
void UUserProfileController::UpdateUI(const SharedModel::BattleShipDetail& side) const {
    const SharedModel::ShipDesign& hull = SharedModel::OrBlank(side.Ship->ShipDesign());
    const Core::Text name = side.User ? side.User->GetUserName() : side.BattleShip->UserName;
    const Core::Text fleet = side.BattleShip ? side.BattleShip->AllianceName : side.User->GetAllianceName();
    Show((name.IsNullOrEmpty() ? hull.ShipDesignName : name).Value(), hull.ShipLevel, fleet);
    if (!captain) return;
    const auto leader = LeaderOf(*side.Ship);  // an inspected ship does not tell who is aboard
    captain->Object().SetActive(leader != nullptr);
    captain->Show(leader);
}

}  // namespace Orvane2
