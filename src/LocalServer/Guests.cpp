#include "LocalServer/Guests.h"

#include "Core/Files.h"
#include "Core/Random.h"
#include "LocalServer/Chat.h"
#include "LocalServer/Neighbours.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"

namespace LocalServer {

struct SmallTalk {
    std::vector<Text> LobbyLines;
    RECORD
};
DESCRIBE(SmallTalk)
    MEMBERS(LobbyLines)
END

static double AnyFrom(double least, double most) { return least + (most - least) * Core::Random::Any().NextDouble(); }

static DateTime In(double least, double most) { return Core::Clock::UtcNow().AddSeconds(AnyFrom(least, most)); }

Guests::Guests(Lobby& lobby, const std::string& assets)
    : _lobby(lobby), _lines(Core::FromJson<SmallTalk>(Core::ReadFile(assets + "/neighbours.json"))->LobbyLines) {}

// On the floor where people come in, at either side of the room.
static EngineVector3 AnyEntrance() { return {Core::Random::Any().Next(2) ? 150.0 : -150.0, 0, AnyFrom(-30, 0)}; }

void Guests::LiveOn(Call& call) {
    constexpr size_t most = 6;
    const DateTime now = Core::Clock::UtcNow();
    const bool isAnybodyThere = !call.Connections.ListenersOf(ChannelNameHelper::LobbyChannel()).empty();
    std::erase_if(_guests, [&](const Guest& guest) {
        const bool isGone = !isAnybodyThere || (guest.IsLeaving && now >= guest.NextDeed);
        if (isGone) _lobby.Leave(call, guest.UserId);
        return isGone;
    });
    if (!isAnybodyThere) return;
    for (Guest& guest : _guests)
        if (now >= guest.NextDeed) Act(call, guest);
    if (_guests.size() < most && now >= _nextArrival) Invite(call);
}

void Guests::Invite(Call& call) {
    std::vector<int> free;
    for (const auto& [id, player] : call.Realm.Players())
        if (IsNeighbour(player->User()) && !_lobby.Has(id)) free.push_back(id);
    if (free.empty()) return;
    const Guest guest{Core::Random::Any().OneOf(free), In(1, 2), In(60, 240)};
    _lobby.Enter(call, guest.UserId, AnyEntrance());
    _guests.push_back(guest);
    _nextArrival = In(4, 15);
}

void Guests::Act(Call& call, Guest& guest) {
    guest.NextDeed = In(4, 12);
    guest.IsLeaving = Core::Clock::UtcNow() >= guest.End;
    if (guest.IsLeaving) _lobby.Walk(call, guest.UserId, AnyEntrance());
    else if (Core::Random::Any().Next(3) == 0) Talk(call, guest);
    // Not in front of the doors along the back wall.
    else _lobby.Walk(call, guest.UserId, {AnyFrom(-130, 110), 0, AnyFrom(-35, 15)});
}

void Guests::Talk(Call& call, const Guest& guest) {
    const std::string channel = ChannelNameHelper::LobbyChannel();
    const ORVUser& speaker = call.Realm.PlayerOf(guest.UserId).User();
    const Text& line = _lines[_nextLine++ % _lines.size()];
    call.TellChannel(channel, PushOf(call.Realm, KeepLine(call.Realm, channel, speaker, line)));
}

}  // namespace LocalServer
