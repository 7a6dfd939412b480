#pragma once
#include "Engine/Routine.h"
#include "SharedModel/Models/User/IUserProfile.h"

// What a player asks of another one, with the question before and the news after it. Nothing happens for a profile
// without a user.
namespace Orvane2::SocialHelper {

// True when the request went out. `answered` hears of the player's answer, before anything is sent.
Engine::Operation<bool> ShowFriendRequestAlert(std::optional<int> userId, std::string userName,
                                               std::function<void()> answered = {});
inline Engine::Operation<bool> ShowFriendRequestAlert(const SharedModel::IUserProfile& profile,
                                                      std::function<void()> answered = {}) {
    return ShowFriendRequestAlert(profile.GetUserId(), profile.GetUserName().Value(), std::move(answered));
}
// True when the user is blocked.
Engine::Operation<bool> ShowBlockAlert(int userId);
// True when the player sent a report, whatever became of it.
Engine::Operation<bool> ShowReportUserAlert(std::optional<int> userId, std::string userName);
inline Engine::Operation<bool> ShowReportUserAlert(const SharedModel::IUserProfile& profile) {
    return ShowReportUserAlert(profile.GetUserId(), profile.GetUserName().Value());
}

// The same for one line of a chat.
Engine::Operation<bool> ShowReportMessageAlert(int messageId, std::string userName);

}  // namespace Orvane2::SocialHelper
