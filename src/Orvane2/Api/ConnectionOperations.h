#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/LoginMessages.h"

namespace SharedModel {
struct OVDesignSummary;
}

// What the way to the first scene asks of the server, in its order. The player is told of what fails, and the game then
// starts anew; only the login leaves that to its caller.
namespace Orvane2 {

// Signs this device in. The server's clock and the session's token hold from then on.
AnswerTo<SharedModel::DeviceLoginRequest> UserLogin();
Engine::Operation<bool> GetLatestSettings();
// Brings the tables that changed since those of the summary, installs them and renews the cache.
Engine::Operation<bool> ListAllDesign(std::shared_ptr<SharedModel::OVDesignSummary> existingSummary);
Engine::Operation<bool> LoadDesigns();  // those of the cache, and what changed since
// The player's records refer to designs: where these are on their way, too, they come first.
Engine::Operation<bool> GetCompleteCurrentUser(std::optional<Engine::Pending<bool>> designs = {});
Engine::Operation<bool> SubscribeToDefaultChannels();

// Until when the server counts the client as alive; nothing when it does not answer: then the connection is lost.
Engine::Operation<std::optional<SharedModel::DateTime>> SendHeartBeat(SharedModel::DateTime now);

}  // namespace Orvane2
