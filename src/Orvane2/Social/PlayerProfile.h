#pragma once
#include "Orvane2/Accounts/AccountCells.h"
#include "Orvane2/Social/UserProfileController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

// All about a player: OpenPlayerProfile() in Menus/Openers.h.
namespace SharedModel {
struct ORVSharedUser;
}

namespace Orvane2 {

class CharacterEntityUI;
class PlayerDealings;

// Of somebody else; ends with the server's answer.
Engine::Routine OpenInspectPanelWithUserId(int userId);

// A part of the profile.
class PlayerProfileStatsContainer : public Engine::Component {
public:
    virtual void InitProfileStatsContainer(const Profile& user) = 0;
    static const Core::RecordType& Type();
    void OwnTable() const {}
};

// Who they are, and where they stand among all players.
class PlayerProfileBanner : public PlayerProfileStatsContainer {
public:
    Engine::Handle<UUserProfileController> userProfileController;
    Engine::Handle<Engine::Label> trophiesCount, rank, fleetRank, league;
    Engine::Handle<Engine::Image> leagueIcon;
    void InitProfileStatsContainer(const Profile& user) override;
    COMPONENT

private:
    Engine::Routine ShowOwnStanding();
    void ShowStanding(const SharedModel::ORVSharedUser& user);
};

// In front of their crew.
class PlayerProfileCaptainView : public PlayerProfileStatsContainer {
public:
    Engine::Handle<CharacterEntityUI> captainCharacterEntity;
    void InitProfileStatsContainer(const Profile& user) override;
    COMPONENT
};

struct PVPStatsContainer {
    int Wins = 0, Losses = 0, Draws = 0;
};

class PVPStatsController : public Engine::Component {
public:
    Engine::Handle<Engine::Label> pvpStatsWonCount, pvpStatsLoseCount, pvpStatsDrawnCount;
    Engine::Handle<Engine::Image> wonPart, undefeatedPart;  // of all battles; the second one lies below the first
    void InitPVPStats(const PVPStatsContainer& stats);
    COMPONENT
};

class PlayerProfilePVPStatsController : public PlayerProfileStatsContainer {
public:
    Engine::Handle<PVPStatsController> attackStatsController, defenceStatsController;
    void InitProfileStatsContainer(const Profile& user) override;
    COMPONENT
};

// The player's own one leads to their accounts and to the settings.
class PlayerProfileMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "PlayerProfileMenuPanel";

    std::vector<Engine::Handle<PlayerProfileStatsContainer>> profileStatsContainers;
    Engine::Handle<Engine::Object> ownButtons;
    Engine::Handle<PlayerDealings> dealings;  // with somebody else

    void InitPanel(const Profile& user);
    Engine::Routine OnTenvoButtonClick();
    void OnLogOutButtonClick();
    void OnSettingsButtonClick();
    COMPONENT

private:
    std::vector<LinkedAccount> _loginUsers;
};

}  // namespace Orvane2
