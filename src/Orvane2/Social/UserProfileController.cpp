#include "Orvane2/Social/UserProfileController.h"

#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(UUserProfileController, Engine::Component)
    MEMBERS(profileIcon, profileTitle, profileLevel)
END

void UUserProfileController::UpdateUI(const SharedModel::IUserProfile& profile) const {
    profileTitle->SetText(profile.GetUserName());
    profileLevel->SetText(std::to_string(profile.GetUserLevel()));
    LoadAsset(*profileIcon, ConfigAsset<AssetConfig>().DefaultProfileIconAssetId);
}

}  // namespace Orvane2
