#pragma once
#include "Core/OrderedMap.h"
#include "Engine/Object.h"
#include "Orvane2/Api/Pushes.h"
#include "Orvane2/Social/IPlayerManager.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace SharedModel {
struct Character;
struct CharacterLookJson;
struct LobbyUser;
}  // namespace SharedModel

namespace Orvane2 {

class CharacterEntityLobby;

// Who is in the lobby: tells the others of the player, and shows what they do.
class LobbyPlayerManager : public TenvoEngine::SingletonBehaviour<LobbyPlayerManager>,
                           public TenvoEngine::IPlayerManager {
public:
    Engine::Handle<Engine::Object> characterSpawnParent;
    float kioskRadius = 30;  // of the brass rose, on which those are scattered who come without a place

    std::shared_ptr<SharedModel::ORVSharedUser> CurrentUser() const override;
    bool UpdatePlayerPosition = true;  // whether the others see where the player walks

    // ---- The player ----
    void SubscribeToLobby();
    void UnsubscribeFromLobby();
    void SetCurrentPlayerName(std::string name);  // from now on the others see them
    void SendCharacterLooks(std::shared_ptr<SharedModel::CharacterLookJson> looks, SharedModel::GenderType gender);
    void SendCurrentPlayerPosition(Engine::Vector3 position);  // where they are on the way to

    // ---- All of them ----
    // Somebody without a look came in an oilskin.
    CharacterEntityLobby& GenerateCharacterEntity(int userId, std::shared_ptr<SharedModel::Character> character,
                                                  std::optional<Engine::Vector3> place = {});
    std::vector<Engine::Handle<CharacterEntityLobby>> GetCharacterEntities(bool includePlayer) const;

    void Update() override;
    void OnDestroy() override { _news.clear(); }
    COMPONENT

    // ---- Named, but read by nobody ----
    CharacterEntityLobby* CurrentPlayerEntity() const { return _currentPlayerEntity.TryGet(); }

protected:
    void SingletonAwake() override;

private:
    using User = SharedModel::LobbyUser;
    void Listen();
    void HearOf(SharedModel::WssMessageType kind, std::function<void(const User&)> happened);
    void InitialInLobbyPlayers(const std::vector<std::shared_ptr<User>>& users);
    void InitInLobbyPlayer(const User& user);
    bool HasRoomFor(int userId);
    void UpdatePlayerLocation(const User& user);
    void UpdatePlayerLooks(const User& user);
    void UnregisterCharacterEntity(int userId);
    void OnChatMessageReceived(const Push& push);
    CharacterEntityLobby* Find(int userId) const;
    Engine::Routine ReportPlace();

    std::shared_ptr<User> _currentUser;
    Engine::Handle<CharacterEntityLobby> _currentPlayerEntity;
    Core::OrderedMap<int, Engine::Handle<CharacterEntityLobby>> _characterEntityDict;  // by the ids of users
    Engine::Vector3 _destination{0};
    Engine::Routine _report;
    std::vector<Core::Subscription> _news;
};

}  // namespace Orvane2
