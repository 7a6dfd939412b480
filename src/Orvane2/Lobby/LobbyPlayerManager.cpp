#include "Orvane2/Lobby/LobbyPlayerManager.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "Core/Random.h"
#include "Orvane2/Api/LobbyOperations.h"
#include "Orvane2/Api/UserOperations.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/Characters/DialogueController.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Lobby/LobbyCameras.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/MessageManager.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/User/LobbyUser.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace Orvane2 {

using namespace SharedModel;
using Engine::Vector3;
using TenvoEngine::ToEngineV3, TenvoEngine::ToV3;

DESCRIBE_COMPONENT(LobbyPlayerManager, TenvoEngine::SingletonBase)
    MEMBERS(characterSpawnParent, kioskRadius)
END

// ---- What the others do ----

static bool IsOfLobby(const Push& push) { return push.Channel == ChannelNameHelper::LobbyChannel(); }

void LobbyPlayerManager::SingletonAwake() { TenvoEngine::GameSceneControllerExtension::RegisterPlayerManager(this); }

void LobbyPlayerManager::Listen() {
    HearOf(WssMessageType::JOIN_CHANNEL, [this](const User& user) { InitInLobbyPlayer(user); });
    HearOf(WssMessageType::UPDATE_LOCATION, [this](const User& user) { InitInLobbyPlayer(user); });
    HearOf(WssMessageType::UPDATE_CHARACTER_LOOKS, [this](const User& user) { UpdatePlayerLooks(user); });
    HearOf(WssMessageType::UNSUBSCRIBE, [this](const User& user) { UnregisterCharacterEntity(user.UserId); });
    _news.emplace_back(Pushes(WssMessageType::SUBSCRIBE), [this](const Push& push) {
        if (IsOfLobby(push)) InitialInLobbyPlayers(push.Read<SubscribeToLobbyResponse>()->LobbyUsers);
    });
    _news.emplace_back(Pushes(WssMessageType::CHAT_MESSAGE), [this](const Push& push) {
        if (IsOfLobby(push)) OnChatMessageReceived(push);
    });
    // The server forgets whose connection broke.
    _news.emplace_back(ConnectionController::Instance()->Reconnected, [this] {
        Orvane2::SubscribeToLobby();
        if (!_currentUser->UserName.IsNullOrEmpty()) JoinLobby(*_currentUser);
    });
}

// Of the others: the player's own figure knows first. Steps and clothes are told of nowhere else.
void LobbyPlayerManager::HearOf(WssMessageType kind, std::function<void(const User&)> happened) {
    const bool needsChannel = kind == WssMessageType::JOIN_CHANNEL || kind == WssMessageType::UNSUBSCRIBE;
    _news.emplace_back(Pushes(kind), [this, needsChannel, happened = std::move(happened)](const Push& push) {
        if (needsChannel && !IsOfLobby(push)) return;
        const auto news = push.Read<SubscribeToLobbyResponse>();
        std::vector<std::shared_ptr<User>> users = news->LobbyUsers;  // who have stepped at the same time
        users.insert(users.begin(), news->User);
        for (const std::shared_ptr<User>& user : users)
            if (user && user->UserId != _currentUser->UserId) happened(*user);
    });
}

CharacterEntityLobby* LobbyPlayerManager::Find(int userId) const { return _characterEntityDict.Get(userId).TryGet(); }

// Whoever left while the connection was broken is not among them.
void LobbyPlayerManager::InitialInLobbyPlayers(const std::vector<std::shared_ptr<User>>& users) {
    std::vector<int> gone;
    for (const auto& [userId, figure] : _characterEntityDict)
        if (userId != _currentUser->UserId &&
            !std::ranges::count(users, userId, [](auto& user) { return user->UserId; }))
            gone.push_back(userId);
    for (const int userId : gone) UnregisterCharacterEntity(userId);
    for (const std::shared_ptr<User>& user : users)
        if (user->UserId != _currentUser->UserId) InitInLobbyPlayer(*user);
}

static std::shared_ptr<Character> CaptainOf(const ORVSharedUser& user) {
    auto captain = std::make_shared<Character>();
    captain->CharacterDesignId = user.CaptainDesignId;
    captain->CharacterLookJson = user.CharacterLookJson;
    return captain;
}

// On the floor, below any point of a ball.
static Vector3 AnywhereWithin(float radius) {
    const auto any = [] { return static_cast<float>(2 * Core::Random::Any().NextDouble() - 1); };
    while (true)
        if (const Vector3 place(any(), any(), any()); glm::length(place) < 1) return place * Vector3(radius, 0, radius);
}

static bool IsFriend(int userId) {
    const FriendUserData* const link = DataController::Instance()->GetFriendUserData(userId);
    return link && link->Friend->FriendType == FriendType::Friend;
}

// A crowd would bury Old Tern and the book. Others take the places of those who leave, with their next step, and
// friends anybody's.
bool LobbyPlayerManager::HasRoomFor(int userId) {
    constexpr size_t most = 20;
    if (_characterEntityDict.size() < most) return true;
    if (!IsFriend(userId)) return false;
    const auto stranger = std::ranges::find_if(_characterEntityDict, [this](const auto& known) {
        return known.first != _currentUser->UserId && !IsFriend(known.first);
    });
    if (stranger == _characterEntityDict.end()) return false;
    UnregisterCharacterEntity(stranger->first);
    return true;
}

void LobbyPlayerManager::InitInLobbyPlayer(const User& user) {
    if (Find(user.UserId)) return UpdatePlayerLocation(user);
    if (!HasRoomFor(user.UserId)) return;
    const Vector3 there = ToV3(user.UserPosition);
    const Vector3 place = glm::length(there) < kioskRadius ? AnywhereWithin(kioskRadius) : there;
    GenerateCharacterEntity(user.UserId, CaptainOf(user), place).SetPlayerName(user.UserName.Value());
}

void LobbyPlayerManager::UpdatePlayerLocation(const User& user) {
    CharacterEntityLobby* const figure = Find(user.UserId);
    if (!figure) return;
    const Vector3 target = ToV3(user.UserPosition);
    figure->SetDestination(target.x <= figure->Object().WorldPosition().x, target);
}

void LobbyPlayerManager::UpdatePlayerLooks(const User& user) {
    if (CharacterEntityLobby* const figure = Find(user.UserId)) figure->RefreshCharacterWithNewData(CaptainOf(user));
}

void LobbyPlayerManager::UnregisterCharacterEntity(int userId) {
    CharacterEntityLobby* const figure = Find(userId);
    if (!figure) return;
    std::erase(LobbySceneController::Instance()->lobbyHideObjects, &figure->Object());
    _characterEntityDict.Erase(userId);
    figure->Object().Destroy();
}

void LobbyPlayerManager::OnChatMessageReceived(const Push& push) {
    const ChatLine line = SocialChatCellData::Heard(push);
    CharacterEntityLobby* const speaker = Find(line->SenderUserId);
    if (speaker && !MessageManager::IsBlocked(*line)) speaker->OnMsgReceived(line->ChatMessage.Value());
}

// ---- The player ----

std::shared_ptr<ORVSharedUser> LobbyPlayerManager::CurrentUser() const { return _currentUser; }

void LobbyPlayerManager::SubscribeToLobby() {
    _currentUser = std::make_shared<User>();
    _currentUser->UserId = DataController::Instance()->User()->Id;
    Listen();
    DataController::Instance()->FetchUserFriendData();  // they are shown first
    Orvane2::SubscribeToLobby();
}

void LobbyPlayerManager::UnsubscribeFromLobby() {
    _news.clear();
    Orvane2::UnsubscribeFromLobby();
}

void LobbyPlayerManager::SetCurrentPlayerName(std::string name) {
    _currentUser->UserName = name;
    _currentUser->UserPosition = ToEngineV3(_currentPlayerEntity->Object().WorldPosition());
    _currentPlayerEntity->SetPlayerName(std::move(name));
    JoinLobby(*_currentUser);
    constexpr auto step = TutorialStatus::SetUsername;
    if (!DataController::Instance()->User()->IsTutorialStatusChecked(static_cast<int>(step))) SetTutorialStatus(step);
}

void LobbyPlayerManager::SendCharacterLooks(std::shared_ptr<CharacterLookJson> looks, GenderType gender) {
    _currentUser->CharacterLookJson = looks;
    _currentUser->GenderType = gender;
    UpdateCharacterLooks(gender, std::move(looks));
    SetTutorialStatus(TutorialStatus::SetCharacterLooks);
}

void LobbyPlayerManager::SendCurrentPlayerPosition(Vector3 position) {
    _destination = position;
    if (UpdatePlayerPosition && !_report.IsRunning()) _report = ReportPlace();
}

// A held key asks for another place in each frame: the others hear of the first at once, and of the last in any case.
Engine::Routine LobbyPlayerManager::ReportPlace() {
    constexpr double Pause = 0.2;
    constexpr float Step = 1;
    while (UpdatePlayerPosition && glm::distance(ToV3(_currentUser->UserPosition), _destination) > Step) {
        _currentUser->UserPosition = ToEngineV3(_destination);
        UpdateLobbyPlayerPosition(_currentUser->UserPosition);
        co_await Engine::Wait(Pause);
    }
}

// ---- All of them ----

static std::shared_ptr<CharacterLookJson> LookOfNewcomers() {
    auto look = std::make_shared<CharacterLookJson>();
    look->HeaddressCharacterTraitDesignId = 281;
    look->ClothesCharacterTraitDesignId = 222;
    look->PantsCharacterTraitDesignId = 251;
    look->ShoesCharacterTraitDesignId = 271;
    return look;
}

CharacterEntityLobby& LobbyPlayerManager::GenerateCharacterEntity(int userId, std::shared_ptr<Character> character,
                                                                  std::optional<Vector3> place) {
    if (!character->CharacterDesignId && !character->CharacterLookJson)
        character->CharacterLookJson = LookOfNewcomers();
    auto& figure = dynamic_cast<CharacterEntityLobby&>(CharacterController::InitCharacter(
        CharacterEntityType::LobbySceneCharacter, std::move(character), *characterSpawnParent));
    const Vector3 start = place.value_or(Vector3(-45, 0, 0));
    figure.TeleportToDestination(start.x > 0, start);
    _characterEntityDict.Set(userId, &figure);
    if (userId == _currentUser->UserId) {
        _currentPlayerEntity = &figure;
        _currentUser->UserPosition = ToEngineV3(figure.Object().WorldPosition());
        figure.dialogueController->MarkAsOwn();
        figure.Teleported = [this](Vector3 there) { SendCurrentPlayerPosition(there); };
    }
    LobbySceneController& scene = *LobbySceneController::Instance();
    scene.lobbyHideObjects.push_back(&figure.Object());
    figure.Object().SetActive(scene.LobbySceneShowing() && (scene.ShowsOthers() || &figure == _currentPlayerEntity));
    return figure;
}

std::vector<Engine::Handle<CharacterEntityLobby>> LobbyPlayerManager::GetCharacterEntities(bool includePlayer) const {
    std::vector<Engine::Handle<CharacterEntityLobby>> all;
    for (const auto& [userId, figure] : _characterEntityDict)
        if (figure && (includePlayer || userId != _currentUser->UserId)) all.push_back(figure);
    return all;
}

// The lamps hang over the back wall, so whoever stands in front is darker.
static void Shade(const CharacterEntityLobby& figure) {
    constexpr float HalfDepth = 42.5f;
    const float away = std::clamp((HalfDepth - figure.Object().WorldPosition().z) / 2 / HalfDepth, 0.0f, 1.0f);
    const float light = 1 - 0.2f * std::round(away * 20) / 20;
    figure.CharacterAtlasController()->Object().Get<Engine::StageGraphic>()->SetColor(
        {light, light * 0.95f, light * 0.98f});
}

static bool Overlap(const Engine::Rectangle& one, const Engine::Rectangle& other) {
    const Engine::Vector2 apart = glm::abs(one.Center() - other.Center()) * 2.0f;
    return apart.x < one.Width + other.Width && apart.y < one.Height + other.Height;
}

// Where names would cover each other, the player's own stays right over them, and so does that of whoever stands in
// front. The others rise.
static void ArrangeNames(std::vector<CharacterEntityLobby*> figures, const CharacterEntityLobby* own) {
    std::ranges::stable_sort(figures, {}, [=](const CharacterEntityLobby* figure) {
        return std::pair(figure != own, figure->Object().WorldPosition().z);
    });
    std::vector<Engine::Rectangle> taken;  // from below
    for (const CharacterEntityLobby* const figure : figures) {
        const Engine::Rectangle usual = figure->dialogueController->PlaceOfName();
        Engine::Rectangle place = usual;
        for (const Engine::Rectangle& other : taken)
            if (Overlap(place, other)) place.Y = other.Max().y;
        figure->dialogueController->RaiseName(place.Y - usual.Y);
        if (place.Width > 0) taken.insert(std::ranges::upper_bound(taken, place.Y, {}, &Engine::Rectangle::Y), place);
    }
}

// From outside the house one reads no names.
void LobbyPlayerManager::Update() {
    const bool isOutside = LobbySceneController::Instance()->CameraController().initVCM->Object().IsActive();
    std::vector<CharacterEntityLobby*> seen;
    for (const auto& [userId, figure] : _characterEntityDict) {
        if (!figure || !figure->Object().IsActive()) continue;
        seen.push_back(figure.TryGet());
        figure->ShowName(!isOutside);
        if (figure != _currentPlayerEntity) Shade(*figure);
        else figure->CharacterAtlasController()->Figure().PriorityOptimisation = true;
    }
    ArrangeNames(std::move(seen), _currentPlayerEntity.TryGet());
}

}  // namespace Orvane2
