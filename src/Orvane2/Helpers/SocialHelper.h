#pragma once
#include "Engine/Object.h"
#include "Engine/Routine.h"
#include "SharedModel/Models/User/IUserProfile.h"

// What a player asks of another one, with the question before and the news after it. Nothing happens for a profile
// without a user. The news belong to the screen that asks: once it is gone, there are none.
namespace Orvane2::SocialHelper {

using Screen = Engine::Handle<Engine::Object>;

// True when the request went out. `answered` hears of the player's answer, before anything is sent.
Engine::Operation<bool> ShowFriendRequestAlert(Screen screen, std::optional<int> userId, std::string userName,
                                               std::function<void()> answered = {});
inline Engine::Operation<bool> ShowFriendRequestAlert(Screen screen, const SharedModel::IUserProfile& profile,
                                                      std::function<void()> answered = {}) {
    return ShowFriendRequestAlert(screen, profile.GetUserId(), profile.GetUserName().Value(), std::move(answered));
}
// True when the user is blocked.
Engine::Operation<bool> ShowBlockAlert(Screen screen, int userId);
// True when the player sent a report, whatever became of it.
Engine::Operation<bool> ShowReportUserAlert(Screen screen, std::optional<int> userId, std::string userName);
inline Engine::Operation<bool> ShowReportUserAlert(Screen screen, const SharedModel::IUserProfile& profile) {
    return ShowReportUserAlert(screen, profile.GetUserId(), profile.GetUserName().Value());
}

// The same for one line of a chat.
Engine::Operation<bool> ShowReportMessageAlert(int messageId, std::string userName);

}  // namespace Orvane2::SocialHelper
