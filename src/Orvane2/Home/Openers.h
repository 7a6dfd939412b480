#pragma once
#include "Core/Enum.h"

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

void TellComingSoon();

}  // namespace Orvane2::Home
