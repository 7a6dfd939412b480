#pragma once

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

void TellComingSoon();

}  // namespace Orvane2::Home
