#include "Core/Log.h"
#include "Orvane2/Api/Reply.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/ReserveManager.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/GameSceneController.h"

// As much of the session as requests need, until the session itself is there: then this file goes.
namespace Orvane2 {

static std::string address;
std::string Configuration::ApiUrl() { return address; }
std::string Configuration::WebSocketUrl() { return "ws" + address.substr(4); }
void Configuration::SetCommandLineUrl(std::string url) { address = std::move(url); }

DESCRIBE_COMPONENT(DataController, TenvoEngine::SingletonBase)
END
void DataController::SingletonAwake() {}
void DataController::LateUpdate() {}
void DataController::PopulateUser(std::shared_ptr<SharedModel::ORVUser> user) {
    _session.Ship = user->Ship;
    _session.User = std::move(user);
}
void DataController::UserImpactComesIn(const SharedModel::ApiResponseBase& response) {
    if (_session.Ship) _session.Ship->UserImpactComesIn(response);
}
UserResourcesTracker::UserResourcesTracker(std::shared_ptr<SharedModel::Ship>) {}

DESCRIBE_COMPONENT(ReserveManager, TenvoEngine::SingletonBase)
END
void ReserveManager::SingletonAwake() {}
std::vector<int> ReserveManager::ReserveOutgoingObjectsValue(const SharedModel::ParseObject& cost, std::string_view key,
                                                             ReleaseMode mode, bool) {
    for (const SharedModel::ParseEntity& entry : cost.Items)
        _groups.Set(++_lastGroup, {std::string(key), mode, nullptr, -entry.count});
    return {_lastGroup};
}
int ReserveManager::GetReservedObjectValue(const SharedModel::IReserveObject&) const {
    int sum = 0;
    for (const auto& [id, group] : _groups) sum += group.Value;
    return sum;
}
void ReserveManager::ReleaseResource(const std::vector<int>& groups) {
    for (const int group : groups) _groups.Erase(group);
}
void ReserveManager::ReleaseResource(const std::vector<int>& groups, ReleaseMode state) {
    for (const int id : groups)
        if (const Group* group = _groups.Find(id); group && group->Mode == state) _groups.Erase(id);
}

DESCRIBE_COMPONENT(ConnectionController, TenvoEngine::SingletonBase)
END
void ConnectionController::SingletonAwake() {}
void ConnectionController::OnStart() {}
void ConnectionController::OnFocusChanged(bool) {}
void ConnectionController::OnPauseChanged(bool) {}
void ConnectionController::OnDestroy() {}
void ConnectionController::OnDisconnectToServer(std::string_view reason) {
    CurrentState = ConnectionState::Aborted;
    Core::LogError("[Websocket] => " + std::string(reason));
    if (auto* const scene = TenvoEngine::GameSceneController::CurrentSceneController()) scene->ReloadGame();
}

}  // namespace Orvane2

Engine::Pending<bool> TenvoEngine::AlertController::ShowErrorAlert(std::string_view, std::string_view content) {
    ErrorShown(content);
    return {};
}
Engine::Pending<bool> TenvoEngine::AlertController::ShowCollapsibleAlert(std::string_view, std::string_view content,
                                                                         std::string_view, std::string_view,
                                                                         AlertType) {
    ErrorShown(content);
    return {};
}
