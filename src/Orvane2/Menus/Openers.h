#pragma once
#include <memory>

#include "Engine/Component.h"

namespace SharedModel {
struct Battle;
struct Character;
struct IUserProfile;
struct Item;
struct ItemDesign;
}  // namespace SharedModel

// The ways into the menus. Each stands where its panel is.
namespace Orvane2 {

void OpenRoomProfileMenu(int roomId);
void OpenRoomAiMenuPanel(int roomId);
void OpenArmoryMenuPanel(int roomId);
void OpenResearchMenuPanel();
void OpenCharacterProfileMenuPanel(int characterId);
void OpenCharacterAiMenuPanel(int characterId);
void OpenGymMenuPanel(int characterId);  // where a training is over, its gains come first
// What a training has brought: copies from before and after. Without the second one the server ends the training.
void OpenGymTrainingFinish(std::shared_ptr<SharedModel::Character> before,
                           std::shared_ptr<SharedModel::Character> after);
void OpenFleetCreateOrJoinPanel();
void OpenFleetCommandMenuPanel();
// The crew that members of a fleet lend each other.
ENUM(FleetPopupViewType, None = 0, Donation = 1, Borrow = 2)
void OpenFleetCharacterDisplayPanel(FleetPopupViewType type);
void OpenCharacterDraw();  // where new crew is hired

void OpenShops();
void OpenItemDetails(const SharedModel::ItemDesign& design);
void OpenItemOptions(const std::shared_ptr<SharedModel::Item>& item);
void OpenSelling(const std::shared_ptr<SharedModel::Item>& item);  // on the market
void OpenEquipmentFor(const SharedModel::Item& item);              // at somebody who could wear it
void OpenCrafting(const SharedModel::ItemDesign* ingredient = nullptr);

// To an opponent, who may be somebody that plays now, or to the ships of a battle of the past.
void DoPvP(std::shared_ptr<SharedModel::Battle> replay, bool isOnline);
void ShowInspectShip(int userId);  // of another player

// The houses on the quay, in their order.
ENUM(SocialTabEnum, Public = 0, FLeet = 1, Friend = 2, Mail = 3, Market = 4)
void OpenSpecificSocialPanel(SocialTabEnum tab);
// A small card about somebody, beside what the player has touched; for themselves their profile.
void OpenPlayerCard(const std::shared_ptr<const SharedModel::IUserProfile>& player, const Engine::Object& beside);
void OpenPlayerProfile(int userId);  // all about them

void TellComingSoon();

// Lets templates open a menu panel that needs nothing more: {"Do": "OpenPanel", "With": "ShopMenuPanel"}. Where there
// is none of that name yet, the player is told. "OpenCharacterDraw" leads to the bar, "OpenSettings" to an alert.
class PanelOpener : public Engine::Component {
public:
    void OpenPanel(const std::string& panel);
    void OpenCharacterDraw();
    void OpenSettings();
    COMPONENT
};

// ---- Named, but read by nobody ----
void OpenBankMenuPanel();

}  // namespace Orvane2
