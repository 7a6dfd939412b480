#pragma once
#include "Engine/Canvas/Graphic.h"
#include "SharedModel/Models/User/IUserProfile.h"

namespace Orvane2 {

// The head of a list row that stands for a player.
class UUserProfileController : public Engine::Component {
public:
    Engine::Handle<Engine::Image> profileIcon;
    Engine::Handle<Engine::Label> profileTitle, profileLevel;
    void UpdateUI(const SharedModel::IUserProfile& profile) const;
    COMPONENT
};

}  // namespace Orvane2
