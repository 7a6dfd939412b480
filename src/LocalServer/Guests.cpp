#include "LocalServer/Guests.h"

#include <ranges>

#include "Core/Files.h"
#include "Core/Random.h"
#include "LocalServer/Neighbours.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"

namespace LocalServer {

struct SmallTalk {
    std::vector<Text> LobbyLines;
    RECORD
};
DESCRIBE(SmallTalk)
    MEMBERS(LobbyLines)
END

Guests::Guests(const Router& router, Realm& realm, Connections& connections, const std::string& assets)
    : _router(router),
      _realm(realm),
      _connections(connections),
      _lines(Core::FromJson<SmallTalk>(Core::ReadFile(assets + "/neighbours.json"))->LobbyLines) {}

template <class Request>
void Guests::Ask(const Guest& guest, Request request) {
    _router.Ask(_realm, _connections, guest.UserId, std::move(request));
}

static double AnyFrom(double least, double most) { return least + (most - least) * Core::Random::Any().NextDouble(); }

static DateTime In(double least, double most) { return Core::Clock::UtcNow().AddSeconds(AnyFrom(least, most)); }

// One comes in at either end of the room.
static EngineVector3 AnyEntrance() { return {Core::Random::Any().Next(2) ? 150.0 : -150.0, 0, AnyFrom(-30, 0)}; }

void Guests::GoOn() {
    constexpr size_t most = 6;
    const DateTime now = Core::Clock::UtcNow();
    const bool isAnybodyThere = !_connections.ListenersOf(ChannelNameHelper::LobbyChannel()).empty();
    std::erase_if(_guests, [&](const Guest& guest) {
        const bool isGone = !isAnybodyThere || (guest.IsLeaving && now >= guest.NextDeed);
        if (isGone) Ask(guest, UnsubscribeFromLobbyRequest());
        return isGone;
    });
    if (!isAnybodyThere) return;
    for (Guest& guest : _guests)
        if (now >= guest.NextDeed) Act(guest);
    if (_guests.size() < most && now >= _nextArrival) Invite();
}

void Guests::Invite() {
    std::vector<int> free;
    for (const auto& [id, player] : _realm.Players())
        if (IsNeighbour(player->User()) && !std::ranges::count(_guests, id, &Guest::UserId)) free.push_back(id);
    if (free.empty()) return;
    // Rather somebody who looks like nobody there.
    Guest guest{.NextDeed = In(1, 2), .End = In(60, 240)};
    for (int tries = 0; tries < 5; ++tries) {
        guest.UserId = Core::Random::Any().OneOf(free);
        const Character* const captain = _realm.PlayerOf(guest.UserId).Ship().GetCaptainCharacter();
        guest.Looks = captain ? captain->CharacterDesignId : 0;
        if (!std::ranges::count(_guests, guest.Looks, &Guest::Looks)) break;
    }
    JoinLobbyRequest request;
    request.UserPosition = AnyEntrance();
    Ask(_guests.emplace_back(guest), request);
    _nextArrival = In(4, 15);
}

// After the last one that anybody has said there, also when the server has begun anew since.
const Text& Guests::NextLine() const {
    for (const Message* const said : _realm.ChatLines.Group(ChannelNameHelper::LobbyChannel()) | std::views::reverse)
        if (const auto line = std::ranges::find(_lines, said->MessageValue); line != _lines.end())
            return line + 1 == _lines.end() ? _lines.front() : line[1];
    return _lines.front();
}

// Until then Old Tern speaks to them.
bool Guests::HaveAllSigned() const {
    return std::ranges::all_of(_connections.ListenersOf(ChannelNameHelper::LobbyChannel()), [this](int userId) {
        return _realm.PlayerOf(userId).User().IsTutorialStatusChecked(static_cast<int>(TutorialStatus::SetUsername));
    });
}

void Guests::Act(Guest& guest) {
    guest.NextDeed = In(4, 12);
    const DateTime now = Core::Clock::UtcNow();
    guest.IsLeaving = now >= guest.End;
    if (!guest.IsLeaving && now >= _nextTalk && HaveAllSigned()) {  // one after the other
        _nextTalk = In(8, 20);
        SendMessageToLobbyRequest line;
        line.Text = NextLine();
        return Ask(guest, line);
    }
    UpdateLobbyCoordinateRequest step;
    // Not before the doors along the back wall.
    step.UserPosition = guest.IsLeaving ? AnyEntrance() : EngineVector3{AnyFrom(-130, 110), 0, AnyFrom(-35, 15)};
    Ask(guest, step);
}

}  // namespace LocalServer
