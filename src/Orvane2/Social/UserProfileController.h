#pragma once
#include "Engine/Canvas/Graphic.h"
#include "SharedModel/Models/User/IUserProfile.h"

namespace SharedModel {
struct Alliance;
struct BattleShipDetail;
}  // namespace SharedModel
namespace TenvoEngine {
class CountDiffController;
class ResourcesCostUI;
}  // namespace TenvoEngine

namespace Orvane2 {

class CharacterHead;
struct SocialChatCellData;

using Profile = std::shared_ptr<const SharedModel::IUserProfile>;

int UserIdOf(const SharedModel::IUserProfile& profile);  // 0 for nobody in particular

// The head of a list row or a panel that stands for somebody. Parts that a template leaves out are not shown.
class UProfileController : public Engine::Component {
public:
    Engine::Handle<Engine::Image> profileBackground, profileIcon, profileSubIcon;
    Engine::Handle<Engine::Label> profileTitle, profileSubTitle, profileLevel;
    Engine::Handle<Engine::Object> subInfoContainer;  // what tells of the fleet

    virtual void OnProfileClicked() {}  // for a button in the template
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    void ShowFleet(std::optional<int> allianceId, std::optional<int> spriteId, const Core::Text& name) const;
};

// A player: the face of their captain in a ring that tells whether it is a friend or the player, their name, level and
// fleet. A tap opens their card.
class UUserProfileController : public UProfileController {
public:
    bool usernameCode = false;  // shows the name with its number
    Engine::Handle<CharacterHead> captain;

    virtual void UpdateUI(const Profile& profile);
    void UpdateUI(const SocialChatCellData& line);             // who says it
    void UpdateUI(const SharedModel::BattleShipDetail& side);  // as the player went into that battle
    const Profile& User() const { return _user; }
    void OnProfileClicked() override;
    COMPONENT

private:
    void ShowFace(std::shared_ptr<SharedModel::Character> leader, const Core::Text& portraitUrl);
    Engine::Routine ShowPortrait(std::string url);

    Profile _user;
    Engine::Routine _portrait;
};

// With their standing among all players.
class UPlayerProfileInfoController : public UUserProfileController {
public:
    Engine::Handle<Engine::Label> trophyCount, rankLabel;
    using UUserProfileController::UpdateUI;
    void UpdateUI(const Profile& profile) override;
    COMPONENT
};

// A row of a board.
class UUserRankProfileController : public UUserProfileController {
public:
    Engine::Handle<TenvoEngine::ResourcesCostUI> trophyCostUi;
    Engine::Handle<Engine::Label> rankNumberTxt;
    Engine::Handle<TenvoEngine::CountDiffController> trophyChangeStateUiController;  // since the period before
    using UUserProfileController::UpdateUI;
    void UpdateUI(const Profile& profile) override;
    COMPONENT
};

// A member of a fleet, with their rank in its colour.
class UUserAllianceMemberProfileController : public UUserProfileController {
public:
    Engine::Handle<Engine::Label> memberRoleTitleTxt;
    using UUserProfileController::UpdateUI;
    void UpdateUI(const Profile& profile) override;
    COMPONENT
};

// A fleet: its flag, its name and its score.
class UFleetProfileController : public UProfileController {
public:
    Engine::Handle<Engine::Label> fleetScoreView;
    void UpdateUI(const SharedModel::Alliance& fleet) const;
    COMPONENT
};

}  // namespace Orvane2
