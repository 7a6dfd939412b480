#include "LocalServer/Battles.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Leagues.h"
#include "LocalServer/Matchmaking.h"
#include "LocalServer/Routes.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"

namespace LocalServer {

static void TellBothSides(Call& call, const BattleBook& book, const auto& push) {
    for (const auto& side : *book.Battle->BattleShips) call.Tell(side->UserId.value_or(0), push);
}

static void ServeOnlineBattles(Router& router) {
    // Who waits for an opponent, in the order of coming.
    const auto waiting = std::make_shared<std::vector<int>>();
    router.Serve<OnlineMatchMakingRequest>([waiting](Call& call, const auto& request, auto& response) {
        Require(call.Connections.IsOnline(call.UserId), "An online battle needs an open connection.");
        response.TicketId = request.RequestId;
        std::erase_if(*waiting, [&](int id) { return id == call.UserId || !call.Connections.IsOnline(id); });
        if (waiting->empty()) return waiting->push_back(call.UserId);
        Player& first = call.Realm.PlayerOf(waiting->front());
        waiting->erase(waiting->begin());
        const OpenedBattle battle = OpenBattle(first, call.Me(), BattleType::OnlinePVP);
        One2OneMatchmakingReadyResponse ready;
        ready.WssMessageType = WssMessageType::One2OneOnlineReady;
        battle.Announce(ready);
        TellBothSides(call, battle.Book, ready);
    });
    router.Serve<CancelOne2OneMatchMakingRequest>(
        [waiting](Call& call, const auto&, auto&) { std::erase(*waiting, call.UserId); });
    // The battle begins for both when the second one is ready.
    router.Serve<BattleSceneLoadedRequest>([](Call& call, const auto& request, auto& response) {
        constexpr double head = 3;  // seconds for the news to arrive
        BattleBook& book = call.Realm.Battles.Touch(BattleOf(call.Realm, request.BattleId, call.UserId));
        const bool isNew = book.LoadedUserIds.insert(call.UserId).second;
        response.ReadyPlayerIds = book.LoadedUserIds;
        if (!isNew || book.LoadedUserIds.size() < book.Battle->BattleShips->size()) return;
        book.IsAccepted = true;
        book.Battle->BattleDate = Core::Clock::UtcNow().AddSeconds(head);
        AllPlayersBattleSceneLoadedResponse begin;
        begin.Battle = book.Battle;
        TellBothSides(call, book, begin);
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

static constexpr size_t MostCommands = 5000;

template <class Request>
static void ServeCommand(Router& router) {
    router.Serve<Request>([](Call& call, const auto& request, auto& response) {
        response.Command = request.Command;
        BattleBook& book = BattleOf(call.Realm, request.BattleId, call.UserId);
        if (book.IsOver()) return;  // nobody is alarmed in the middle of a battle
        std::vector<Command>& commands = call.Realm.Battles.Touch(book).Commands[ShipOf(book, call.UserId)];
        Require(commands.size() < MostCommands, "No battle needs so many commands.");
        response.Command.Frame = FrameFor(book, request.Command.Frame);
        commands.push_back(response.Command);
        if (book.Battle->BattleType != BattleType::OnlinePVP) return;
        MakeManualCommandResponse push;
        push.WssMessageType = WssMessageType::OnlineBattleManualCommand;
        push.UserId = call.UserId;
        push.Command = response.Command;
        TellBothSides(call, book, push);
    });
}

// ---- The end ----

// An online battle goes by the commands as they were told to both sides; elsewhere the sender's own book counts, for
// its own ship.
static void TakeCommands(BattleBook& book, int userId, const ManualCommandBook& sent) {
    const int shipId = ShipOf(book, userId);
    const std::vector<Command>* const own = sent.Find(shipId);
    if (!own || book.Battle->BattleType == BattleType::OnlinePVP) return;
    Require(own->size() < MostCommands, "No battle needs so many commands.");
    book.Commands.Set(shipId, *own);
}

// What happened on the ground cannot be seen again, and a ship that was lent to somebody's story has not fought.
static bool IsInHistoryOf(const BattleBook& book, int userId) {
    if (!book.IsOver() || book.Battle->BattleType == BattleType::GroundBattle) return false;
    return book.UserMissionId ? book.UserId == userId : ShipOf(book, userId) != 0;
}

void ServeBattles(Router& router) {
    router.Serve<OfflineMatchMakingRequest>([](Call& call, const auto& request, auto& response) {
        Player& opponent = FindOpponent(call.Me());
        // A search within a league has its price. The client has asked whether korrin may cover what is missing.
        const UserLeague* const standing = StandingOf(call.Realm, call.UserId);
        if (standing && request.LeagueSeasonId == standing->LeagueSeasonId)
            Pay(call.Me(), OrBlank(standing->LeagueDesign()).MatchCostObject(), true);
        OpenBattle(call.Me(), opponent, BattleType::PVP).Announce(response);
    });
    router.Serve<AcceptBattleRequest>([](Call& call, const auto& request, auto& response) {
        BattleBook& book = BattleOf(call.Realm, request.BattleId, call.UserId);
        Require(!book.IsOver(), "This battle is over.");
        Require(book.Battle->BattleType != BattleType::OnlinePVP, "This battle begins when both captains are there.");
        call.Realm.Battles.Touch(book).IsAccepted = true;
        response.Battle = book.Battle;
        response.BattleShipDetails = DetailsOf(call.Realm, book.Id);
    });
    router.Serve<RejectBattleRequest>([](Call& call, const auto& request, auto&) {
        BattleBook& book = BattleOf(call.Realm, request.BattleId, call.UserId);
        Require(!book.IsAccepted, "This battle has begun.");
        ForgetBattle(call.Realm, book);
    });
    ServeCommand<MakeManualCommandRequest>(router);
    ServeCommand<AddGroundBattleManualCommandRequest>(router);

    router.Serve<FinalizeBattleRequest>([](Call& call, const auto& request, auto& response) {
        BattleBook& book = BattleOf(call.Realm, request.BattleId, call.UserId);
        Require(book.IsAccepted || book.UserMissionId, "This battle has not begun.");
        if (!book.IsOver()) TakeCommands(book, call.UserId, request.ManualCommands);
        response = Conclude(call.Realm, book, call.UserId);
        response.RequestId = request.RequestId;
    });
    router.Serve<FinalizeGroundBattleRequest>([](Call& call, const auto& request, auto& response) {
        BattleBook& book = BattleOf(call.Realm, request.BattleId, call.UserId);
        response.StoryNodes = Conclude(call.Realm, book, call.UserId).StoryNodes;
    });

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
    ServeOnlineBattles(router);
}

}  // namespace LocalServer
