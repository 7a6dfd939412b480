#include "Core/Numbers.h"
#include "Engine/Net/NetTimer.h"
#include "LocalServer/Battles.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Leagues.h"
#include "LocalServer/Matchmaking.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Routes.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/ToolMessages.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/RewardVideoIntention.h"

namespace LocalServer {

static void TellBothSides(Call& call, const BattleBook& book, const auto& push) {
    for (const auto& side : *book.Battle->BattleShips) call.Tell(side->UserId.value_or(0), push);
}

// Whether the one who asks takes part in it: a draw before it has begun means that nobody will come, and a duel that
// waits is fought without its captain for a while.
static void TellOfPresence(Call& call, const BattleBook& duel, OutcomeType state) {
    AllPlayersBattleSceneLoadedResponse news;
    news.Battle = CopyOf(*duel.Battle);
    news.Battle->OutcomeType = state;
    for (const int captain : CaptainsOf(duel))
        if (captain != call.UserId) call.Tell(captain, news);
}

// Who did not come to their last duel.
static std::set<int> Absent;

static void CallOff(Call& call, BattleBook& duel) {
    constexpr double patience = 60;  // seconds that each game waits for the other one
    const bool hasWaited = duel.LoadedUserIds.contains(call.UserId) &&
                           duel.Battle->BattleDate.AddSeconds(patience) <= Core::Clock::UtcNow();
    for (const int captain : CaptainsOf(duel))
        if (hasWaited && !duel.LoadedUserIds.contains(captain)) Absent.insert(captain);
    TellOfPresence(call, duel, OutcomeType::Draw);
    ForgetBattle(call.Realm, duel);
}

// Who was absent is met only when nobody better has come for a while.
static bool WouldMeet(Player& player, bool hasWaited, int otherId) {
    const Friend* const link = LinkTo(player, otherId);
    return (!link || link->FriendType != FriendType::Ignore) && (hasWaited || !Absent.contains(otherId));
}

// Who looks for a duel, and whether for a while.
static std::map<int, bool> Seekers;

static void LookForDuel(Call& call) {
    Require(call.Connections.IsOnline(call.UserId), "An online battle needs an open connection.");
    Require(call.Me().HasShip(), "You have no ship yet.");
    RequireFree(call);
    const bool hasWaited = Seekers.erase(call.UserId) > 0;
    std::erase_if(Seekers, [&](const auto& other) {
        return !call.Connections.IsOnline(other.first) || !IsFree(call.Realm, other.first);
    });
    for (const auto [id, hasOtherWaited] : Seekers) {
        Player& first = call.Realm.PlayerOf(id);
        if (!WouldMeet(call.Me(), hasWaited, id) || !WouldMeet(first, hasOtherWaited, call.UserId)) continue;
        Seekers.erase(id);
        const OpenedBattle duel = OpenDuel(first, call.Me());
        One2OneMatchmakingReadyResponse ready;
        ready.WssMessageType = WssMessageType::One2OneOnlineReady;
        duel.Announce(ready);
        return TellBothSides(call, duel.Book, ready);
    }
    Seekers[call.UserId] = hasWaited;
}

static void ServeOnlineBattles(Router& router) {
    router.Serve<OnlineMatchMakingRequest>([](Call& call, const auto& request, auto& response) {
        constexpr double patience = 15;  // seconds
        response.TicketId = request.RequestId;
        LookForDuel(call);
        const auto lookAgain = [&realm = call.Realm, &connections = call.Connections, userId = call.UserId] {
            if (!Seekers.contains(userId)) return;
            Call again(realm, connections, userId, {});
            again.Answer([&] { return LookForDuel(again), again.Save(), ""; });
            again.TellOthers();
        };
        Engine::CallBetweenRequests(patience, lookAgain);
    });
    // Also for whoever has lost the connection.
    router.Serve<CancelOne2OneMatchMakingRequest>([](Call& call, const auto&, auto&) {
        Seekers.erase(call.UserId);
        std::vector<BattleBook*> left;
        for (const auto& [id, book] : call.Realm.Battles.All())
            if (!book->IsAccepted && !book->UserMissionId && CaptainsOf(*book).contains(call.UserId))
                left.push_back(book.get());
        for (BattleBook* book : left) CallOff(call, *book);
        const BattleBook* const running = OpenBattleOf(call.Realm, call.UserId);
        if (running && !running->IsOver() && !call.Connections.IsOnline(call.UserId))
            TellOfPresence(call, *running, OutcomeType::Waiting);
    });
    // The battle begins for both when the second one is ready. Whoever came back in that moment has missed the news,
    // and asks again.
    router.Serve<BattleSceneLoadedRequest>([](Call& call, const auto& request, auto& response) {
        BattleBook& duel = BattleCommandedBy(call.Realm, request.BattleId, call.UserId);
        Require(duel.Battle->BattleType == BattleType::OnlinePVP, "There is no such battle.");
        call.Realm.Battles.Touch(duel);
        Absent.erase(call.UserId);
        const bool isNew = duel.LoadedUserIds.insert(call.UserId).second;
        response.ReadyPlayerIds = duel.LoadedUserIds;
        if (duel.IsOver() || duel.LoadedUserIds != CaptainsOf(duel)) return;
        if (isNew) BeginDuel(call.Realm, duel);
        AllPlayersBattleSceneLoadedResponse begin;
        begin.Battle = duel.Battle;
        if (isNew) TellBothSides(call, duel, begin);
        else call.Tell(call.UserId, begin);
    });
}

// ---- Commands ----

static int ShipOf(const BattleBook& book, int userId) {
    for (const auto& side : *book.Battle->BattleShips)
        if (side->UserId == userId) return side->ShipId;
    return 0;
}

// In an online battle a command takes effect when it has reached both sides.
static int FrameFor(const BattleBook& book, int frame) {
    if (book.Battle->BattleType != BattleType::OnlinePVP) return frame;
    const double seconds = (Core::Clock::UtcNow() - book.Battle->BattleDate).TotalSeconds();
    return std::max(frame, static_cast<int>(seconds * Battle::FramesPerSecond) + Battle::FramesPerSecond);
}

static constexpr size_t MostCommands = 1000;  // a long battle has about a hundred

template <class Request>
static void ServeCommand(Router& router) {
    router.Serve<Request>([](Call& call, const auto& request, auto& response) {
        response.Command = request.Command;
        BattleBook& book = BattleCommandedBy(call.Realm, request.BattleId, call.UserId);
        if (book.IsOver()) return;  // nobody is alarmed in the middle of a battle
        std::vector<Command>& commands = call.Realm.Battles.Touch(book).Commands[ShipOf(book, call.UserId)];
        Require(commands.size() < MostCommands, "No battle needs so many commands.");
        response.Command.Frame = FrameFor(book, request.Command.Frame);
        commands.push_back(response.Command);
        MakeManualCommandResponse push;
        push.WssMessageType = WssMessageType::OnlineBattleManualCommand;
        push.MessageArgument = std::to_string(book.Id);
        push.UserId = call.UserId;
        push.Command = response.Command;
        if (book.Battle->BattleType == BattleType::OnlinePVP) TellBothSides(call, book, push);
        else call.TellOtherDevices(push);
    });
}

// ---- The end ----

// An online battle goes by the commands as they were told to both sides; elsewhere the sender's own book counts, for
// its own ship.
static void TakeCommands(Realm& realm, BattleBook& book, int userId, const ManualCommandBook& sent) {
    const int shipId = ShipOf(book, userId);
    const std::vector<Command>* const own = sent.Find(shipId);
    if (!own || book.Battle->BattleType == BattleType::OnlinePVP) return;
    Require(own->size() < MostCommands, "No battle needs so many commands.");
    realm.Battles.Touch(book).Commands.Set(shipId, *own);
}

// What happened on the ground cannot be seen again, and a ship that was lent to somebody's story has not fought.
static bool IsInHistoryOf(const BattleBook& book, int userId) {
    if (!book.IsOver() || book.Battle->BattleType == BattleType::GroundBattle) return false;
    return book.UserMissionId ? book.UserId == userId : ShipOf(book, userId) != 0;
}

template <class Request>
static FinalizeBattleResponse End(Call& call, const Request& request) {
    BattleBook& book = BattleCommandedBy(call.Realm, request.BattleId, call.UserId);
    Require(book.IsAccepted || book.UserMissionId, "This battle has not begun.");
    if (!book.IsOver()) TakeCommands(call.Realm, book, call.UserId, request.ManualCommands);
    FightBetweenRequests(call.Realm, book);
    FinalizeBattleResponse end = Conclude(call.Realm, book, call.UserId);
    if (book.AwaitedUserIds.erase(call.UserId)) call.Realm.Battles.Touch(book);
    return end;
}

void ServeBattles(Router& router) {
    router.Serve<OfflineMatchMakingRequest>([](Call& call, const auto& request, auto& response) {
        RequireFree(call);
        ForgetSearches(call.Me());
        Player& opponent = FindOpponent(call.Me());
        // A search within a league has its price. The client has asked whether korrin may cover what is missing.
        const UserLeague* const standing = StandingOf(call.Realm, call.UserId);
        if (standing) Pay(call.Me(), OrBlank(standing->LeagueDesign()).MatchCostObject(), true);
        Search(call.Me(), opponent).Announce(response);
    });
    // Begins an attack. Whoever asks again comes back to the battle, and gets its orders so far.
    router.Serve<AcceptBattleRequest>([](Call& call, const auto& request, auto& response) {
        // What was found is forgotten after a while, and when the player looks again from another device.
        Require(call.Realm.Battles.Find(request.BattleId), "Your opponent has sailed on.");
        BattleBook& book = BattleCommandedBy(call.Realm, request.BattleId, call.UserId);
        const bool begins = !book.IsAccepted && book.Battle->BattleType == BattleType::PVP;
        const bool isReturn = book.IsAccepted && !book.IsOver();
        response.BattleShipDetails =
            begins ? BeginAttack(call.Realm, call.Realm.Battles.Touch(book)) : DetailsOf(call.Realm, book.Id);
        response.Battle = CopyOf(*book.Battle);
        if (!isReturn) return;
        response.Battle->Commands = Core::ToJson(book.Commands);
        TellOfPresence(call, book, OutcomeType::Playing);
        const auto isHere = [&](int captain) { return call.Connections.IsOnline(captain); };
        if (!std::ranges::all_of(CaptainsOf(book), isHere)) response.Battle->OutcomeType = OutcomeType::Waiting;
    });
    router.Serve<RejectBattleRequest>([](Call& call, const auto& request, auto&) {
        if (!call.Realm.Battles.Find(request.BattleId)) return;  // forgotten already
        BattleBook& book = BattleCommandedBy(call.Realm, request.BattleId, call.UserId);
        Require(!book.IsAccepted && !book.IsOver(), "This battle has begun.");
        if (book.Battle->BattleType == BattleType::PVP)
            call.Me().Refused[book.Battle->BattleShips->back()->UserId.value_or(0)] = Core::Clock::UtcNow();
        CallOff(call, book);
    });
    constexpr ServeOptions withOrders{.LongestMessage = 128 << 10};
    ServeCommand<MakeManualCommandRequest>(router);
    ServeCommand<AddGroundBattleManualCommandRequest>(router);

    router.Serve<FinalizeBattleRequest>(
        [](Call& call, const auto& request, auto& response) {
            response = End(call, request);
            response.RequestId = request.RequestId;
        },
        withOrders);
    router.Serve<FinalizeGroundBattleRequest>(
        [](Call& call, const auto& request, auto& response) { response.StoryNodes = End(call, request).StoryNodes; },
        withOrders);

    router.Serve<QueryBattleHistoryRequest>([](Call& call, const auto& request, auto& response) {
        for (const auto& [id, book] : call.Realm.Battles.All())
            if (IsInHistoryOf(*book, call.UserId)) response.Battles.push_back(book->Battle);
        std::ranges::reverse(response.Battles);
        response.Battles = Page(std::move(response.Battles), request.Skip);
    });
    router.Serve<QueryBattleShipDetailsRequest>([](Call& call, const auto& request, auto& response) {
        BattleOf(call.Realm, request.BattleId, call.UserId);
        response.BattleShipDetails = DetailsOf(call.Realm, request.BattleId);
    });
    // An advertisement was seen to its end. Only the spoils of a victory are promised for that.
    router.Serve<FakeMediationRequest>([](Call& call, const auto& request, auto&) {
        const auto battleId = Core::TryParseInt(request.CustomerData.Value());
        const auto promise = Core::EnumName(RewardVideoIntention::DoubleRewardForBattle);
        if (request.Placement != promise || !battleId || !DoubleSpoils(call.Realm, *battleId, call.Me()))
            throw Refusal("Nothing is promised for this.", ORVErrorCode::AdsRewardFailed);
    });
    ServeOnlineBattles(router);
}

}  // namespace LocalServer
