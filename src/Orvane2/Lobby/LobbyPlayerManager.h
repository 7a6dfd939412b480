#pragma once
#include "Core/OrderedMap.h"
#include "Engine/Object.h"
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
    CharacterEntityLobby* CurrentPlayerEntity() const { return _currentPlayerEntity.TryGet(); }
    bool UpdatePlayerPosition = true;  // whether the others see where the player walks

    // ---- The player ----
    void SubscribeToLobby();
    void UnsubscribeFromLobby();
    void SetCurrentPlayerName(std::string name);  // from now on the others see them
    void SendCharacterLooks(std::shared_ptr<SharedModel::CharacterLookJson> looks, SharedModel::GenderType gender);
    void SendCurrentPlayerPosition(Engine::Vector3 position);

    // ---- All of them ----
    CharacterEntityLobby& GenerateCharacterEntity(int userId, std::shared_ptr<SharedModel::Character> character,
                                                  std::optional<Engine::Vector3> place = {});
    std::vector<Engine::Handle<CharacterEntityLobby>> GetCharacterEntities(bool includePlayer) const;

    COMPONENT

protected:
    void SingletonAwake() override;

private:
    std::shared_ptr<SharedModel::LobbyUser> _currentUser;
    Engine::Handle<CharacterEntityLobby> _currentPlayerEntity;
    Core::OrderedMap<int, Engine::Handle<CharacterEntityLobby>> _characterEntityDict;  // by the ids of users
};

}  // namespace Orvane2
