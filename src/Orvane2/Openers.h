#pragma once
#include <memory>

#include "Core/Enum.h"

namespace SharedModel {
struct Battle;
}

// The ways into the menus from what stands on the ship. They are where their panels are.
namespace Orvane2::Home {

void OpenRoomShop();
void OpenRoomProfileMenu(int roomId);
void OpenRoomAiMenuPanel(int roomId);
void OpenArmoryMenuPanel(int roomId);
void OpenResearchMenuPanel();
void OpenCharacterProfileMenuPanel(int characterId);
void OpenCharacterAiMenuPanel(int characterId);
void OpenGymMenuPanel(int characterId);
void OpenFleetCreateOrJoinPanel();
void OpenFleetCommandMenuPanel();
// The crew that members of a fleet lend each other.
ENUM(FleetPopupViewType, None = 0, Donation = 1, Borrow = 2)
void OpenFleetCharacterDisplayPanel(FleetPopupViewType type);
void OpenCharacterDraw();  // where new crew is hired

void OpenBankMenuPanel();

// To an opponent, who may be somebody that plays now, or to the ships of a battle of the past.
void DoPvP(std::shared_ptr<SharedModel::Battle> replay, bool isOnline);
void ShowInspectShip(int userId);  // of another player

void TellComingSoon();

}  // namespace Orvane2::Home
