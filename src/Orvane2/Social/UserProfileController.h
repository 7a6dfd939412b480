#pragma once
#include "Engine/Canvas/Graphic.h"
#include "SharedModel/Models/User/IUserProfile.h"

namespace SharedModel {
struct BattleShipDetail;
}

namespace Orvane2 {

class CharacterHead;

// The head of a list row or a panel that stands for a player. Parts that a template leaves out are not shown.
class UUserProfileController : public Engine::Component {
public:
    Engine::Handle<Engine::Image> profileIcon;
    Engine::Handle<CharacterHead> captain;
    Engine::Handle<Engine::Label> profileTitle, profileSubTitle, profileLevel;
    Engine::Handle<Engine::Object> subInfoContainer;  // what tells of the fleet

    void UpdateUI(const SharedModel::IUserProfile& profile) const;
    void UpdateUI(const SharedModel::BattleShipDetail& side) const;  // as the player went into that battle
    COMPONENT

private:
    void Show(std::string_view name, int level, const Core::Text& fleet) const;
};

}  // namespace Orvane2
