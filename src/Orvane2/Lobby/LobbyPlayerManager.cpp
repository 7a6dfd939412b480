#include "Orvane2/Lobby/LobbyPlayerManager.h"

#include <glm/geometric.hpp>

#include "Orvane2/Api/LobbyOperations.h"
#include "Orvane2/Api/UserOperations.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/User/LobbyUser.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using namespace SharedModel;
using Engine::Vector3;

DESCRIBE_COMPONENT(LobbyPlayerManager, TenvoEngine::SingletonBase)
    MEMBERS(characterSpawnParent, kioskRadius)
END

void LobbyPlayerManager::SingletonAwake() { TenvoEngine::GameSceneControllerExtension::RegisterPlayerManager(this); }

std::shared_ptr<ORVSharedUser> LobbyPlayerManager::CurrentUser() const { return _currentUser; }

// ---- The player ----

static EngineVector3 ToRecord(Vector3 place) { return {place.x, place.y, place.z}; }
static Vector3 FromRecord(const EngineVector3& place) {
    return {static_cast<float>(place.X), static_cast<float>(place.Y), static_cast<float>(place.Z)};
}

void LobbyPlayerManager::SubscribeToLobby() {
    _currentUser = std::make_shared<LobbyUser>();
    _currentUser->UserId = DataController::Instance()->User()->Id;
    Orvane2::SubscribeToLobby();
}

void LobbyPlayerManager::UnsubscribeFromLobby() { Orvane2::UnsubscribeFromLobby(); }

void LobbyPlayerManager::SetCurrentPlayerName(std::string name) {
    _currentUser->UserName = name;
    _currentPlayerEntity->SetPlayerName(std::move(name));
    JoinLobby(*_currentUser);
    constexpr auto step = TutorialStatus::SetUsername;
    if (!DataController::Instance()->User()->IsTutorialStatusChecked(static_cast<int>(step))) SetTutorialStatus(step);
}

void LobbyPlayerManager::SendCharacterLooks(std::shared_ptr<SharedModel::CharacterLookJson> looks, GenderType gender) {
    _currentUser->CharacterLookJson = looks;
    _currentUser->GenderType = gender;
    UpdateCharacterLooks(gender, std::move(looks));
    SetTutorialStatus(TutorialStatus::SetCharacterLooks);
}

void LobbyPlayerManager::SendCurrentPlayerPosition(Vector3 position) {
    if (!UpdatePlayerPosition || glm::distance(FromRecord(_currentUser->UserPosition), position) <= 1) return;
    _currentUser->UserPosition = ToRecord(position);
    UpdateLobbyPlayerPosition(_currentUser->UserPosition);
}

// ---- All of them ----

CharacterEntityLobby& LobbyPlayerManager::GenerateCharacterEntity(int userId, std::shared_ptr<Character> character,
                                                                  std::optional<Vector3> place) {
    auto& figure = dynamic_cast<CharacterEntityLobby&>(CharacterController::InitCharacter(
        CharacterEntityType::LobbySceneCharacter, std::move(character), *characterSpawnParent));
    figure.TeleportToDestination(false, place.value_or(Vector3(-45, 0, 0)));
    _characterEntityDict.Set(userId, &figure);
    if (userId == _currentUser->UserId) {
        _currentPlayerEntity = &figure;
        _currentUser->UserPosition = ToRecord(figure.Object().WorldPosition());
    }
    LobbySceneController& scene = *LobbySceneController::Instance();
    scene.lobbyHideObjects.push_back(&figure.Object());
    figure.Object().SetActive(scene.LobbySceneShowing());
    return figure;
}

std::vector<Engine::Handle<CharacterEntityLobby>> LobbyPlayerManager::GetCharacterEntities(bool includePlayer) const {
    std::vector<Engine::Handle<CharacterEntityLobby>> all;
    for (const auto& [userId, figure] : _characterEntityDict)
        if (figure && (includePlayer || userId != _currentUser->UserId)) all.push_back(figure);
    return all;
}

}  // namespace Orvane2
