/*
 * Plays one person's evenings through requests to the trial server. Play starts a routine that
 * signs in, reads mails, meets the fleet, spends, talks and fights, and hands control back to the
 * server at each Pause, so that many people's evenings overlap on one clock. What happens is added
 * to the tally of the current week, and broken promises and refusals go into the shared report. An
 * evening ends in Leave, or in LoseConnection when the power fails. A first account and its helper
 * work as a pair, by selling and buying on the market and by meeting in a duel.
 */
#include "LocalServer/Trials/Somebody.h"

#include "Core/Strings.h"
#include "LocalServer/Market.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Profiles.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/FixedIds.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"

namespace LocalServer {

// KeepHouse sets this much aside for those who save, and FindFleet founds nothing before it is
// there.
static constexpr int PriceOfFleet = 1500;  // in korrin

// SmallShips and Idleness never come by chance; they have to be given in the habits.
static Taste AnyTaste(Core::Random& dice) {
    static constexpr Taste usual[] = {Taste::Guns, Taste::Shields, Taste::Crew};
    return dice.OneOf(usual);
}

// Each person gets dice of their own, seeded from the common ones, so the draws of one do not
// shift those of another. The dice must be ready before the taste, which may be drawn with them.
Somebody::Somebody(TrialServer& server, PeopleReport& report, const LocalServer::Habits& habits, std::string name)
    : Habits(habits),
      Name(std::move(name)),
      _server(server),
      _report(report),
      _dice(Core::Random::Any().NextBits()),
      _taste(habits.Taste ? *habits.Taste : AnyTaste(_dice)) {}

// Awaiting the result leaves the routine suspended until the server's clock has moved on by so
// many seconds and the waiting call resumes it.
Engine::WaitFor Somebody::Pause(double seconds) {
    return {[&server = _server, seconds](const Engine::Resumable& state) {
        server.After(seconds, [state] { Engine::RoutineState::Resume(state); });
    }};
}

// ---- An evening ----

void Somebody::Play() {
    // Calls can overlap, for instance when a helper is still busy as its first account starts it
    // again. The evening that is under way then goes on, and the call does nothing.
    if (!IsPlaying()) _evening = SpendEvening();
}

Engine::Routine Somebody::SpendEvening() {
    SignIn();
    ReadMails();
    MeetFleet();
    KeepHouse();
    Talk();
    // The first account puts its goods up before it starts the helper, who can then buy them in
    // BuyFromMaster.
    if (Habits.Trick == Trick::AsksMost || Helper) AskTooMuch();
    if (Master) {
        BuyFromMaster();
        co_await (_fight = FightLive());
    }
    LookAtBattles();
    co_await Pause(60);
    for (int fight = 0; fight < Habits.Fights; ++fight) {
        // The fight is kept in a member of its own, so that LoseConnection can stop it as well as
        // the evening that waits for it.
        co_await (_fight = Fight());
        KeepHouse();
        co_await Pause(60 + _dice.Next(120));
    }
    // Started right before this account looks for a duel itself. The helper's evening goes to its
    // own search before any fight against others, so the two look at the same time and can meet.
    if (Helper) Helper->Play();
    if (!Master) co_await (_fight = FightLive());
    KeepHouse();
    // Comes after the last KeepHouse, because a single success in the evening is enough, and
    // before Leave, because the week's tally should be complete.
    NoteIdleness();
    Leave();
}

void Somebody::SignIn() {
    // All devices sign in with the same account. The fourth captain, for example, uses
    // "captain:Captain 4".
    for (int device = 0; device < Habits.Devices; ++device) _games.push_back(_server.SignIn(Habits.Account + Name));
    _userId = _games.front()->Me().Id();
    if (!Me().HasShip()) ComeAboard();
    // Each device subscribes for itself, as any of them may be the one that hears of a duel.
    for (const std::shared_ptr<TrialGame>& game : _games) {
        game->Ask(GetCompleteCurrentUserRequest());
        game->Ask(SubscribeToDefaultChannelsRequest());
    }
    Ask<HeartbeatRequest>();
    Ask<ListActiveLeagueSeasonsRequest>();
    // Must come before Evenings is counted, because it opens the tally of a new week.
    TakeStock();
    ++Week().Evenings;
    _hasGoneOn = false;
}

void Somebody::ComeAboard() {
    Ask<SetStarshipNameRequest>([&](auto& request) { request.StarshipName = Name; });
    Ask<ChooseShipRequest>([&](auto& request) {
        request.ShipDesignId = _dice.OneOf(FirstHulls())->Id;
        request.GenderType = _dice.Next(2) ? GenderType::Female : GenderType::Male;
    });
}

void Somebody::Leave() {
    // Stock is taken while there is still a game to ask.
    TakeStock();
    for (const std::shared_ptr<TrialGame>& game : _games) game->Leave();
    _games.clear();
}

// Routines are stopped before the games go, as they would use them when resumed. No stock is
// taken; the next sign-in catches up on raids, which are counted as differences.
void Somebody::LoseConnection() {
    _evening.Stop(), _fight.Stop();
    _games.clear();
}

void Somebody::TakeStock() {
    const ORVUser& user = Me().User();
    const int week = Today() / 7;
    // A new tally begins with the first stock taken in a week, and TrophiesBefore holds the
    // trophies of that moment.
    if (Weeks.empty() || Week().Week != week) {
        Weeks.emplace_back();
        Week().Kind = Habits.Kind;
        Week().Week = week;
        Week().People = 1;
        Week().TrophiesBefore = user.Trophy;
    }
    Week().Trophies = user.Trophy;
    Week().Korrin = Me().Ship().TotalKorrin();
    Week().ShipLevel = Me().Ship().ShipLevel();
    const int raids = user.PVPDefenceWins + user.PVPDefenceLosses + user.PVPDefenceDraws;
    // The server keeps totals for all time, so only the growth is added: with 9 raids known and 12
    // now, 3 are added and 12 is remembered. Taking stock again at once adds 0.
    Week().Raids += raids - std::exchange(_raids, raids);
    Week().RaidsLost += user.PVPDefenceLosses - std::exchange(_raidsLost, user.PVPDefenceLosses);
}

// ---- What they own ----

void Somebody::KeepHouse() {
    const bool saves = Master || (Habits.FoundsFleet && !Me().User().AllianceId);  // for the first account, or a fleet
    // A device is picked at random, so somebody with two spends from either. The namespace is
    // named because this method hides the function of the same name.
    const Housework work = LocalServer::KeepHouse(*_dice.OneOf(_games), _taste, saves ? PriceOfFleet : 0);
    // Waiting for something counts as going on, too. The flag is only ever raised here; SignIn
    // lowers it.
    _hasGoneOn |= !work.Did.empty() || !work.WaitsFor.empty();
    for (const auto& [what, times] : work.Refused) _report.NoteRefusal(what, times);
    _wants = work.Lacks.empty() ? "nothing" : work.Lacks.front().Name;
    if (!work.Lacks.empty())
        _wants += ", lacks " + work.Lacks.front().Missing.ToParseString(false) + work.Lacks.front().Obstacle;
}

void Somebody::NoteIdleness() {
    constexpr int patience = 1;  // evening
    const bool wantsMore = _taste != Taste::Idleness && _taste != Taste::SmallShips;
    // The first idle evening is merely counted in the week. The second in a row makes the counter
    // 2 and breaks the promise, and so does each one after it until something moves again.
    _idleEvenings = _hasGoneOn || !wantsMore ? 0 : _idleEvenings + 1;
    Week().Idle += _idleEvenings > 0;
    if (_idleEvenings > patience)
        _report.Break(Promise::AlwaysGoesOn, Today(), Name, "has gone on with nothing. Wants " + _wants);
}

void Somebody::ReadMails() {
    std::vector<int> read;
    const auto desk = Ask<ListMailsRequest>();
    for (const std::shared_ptr<Message>& mail : desk->Messages) {
        // Looks for the words that CheckPrizes expects in the same mail. Only unclaimed rewards
        // count, so a prize is not added again once it has been claimed.
        if (!mail->IsRewardClaimed() && Core::Contains(mail->MessageValue.Value(), "you came in as number"))
            Week().Prizes += ParseObject::Parse(mail->ActivityArgument).Korrin();
        // Mails that carry something stay until it has been claimed, as archiving is for those
        // that are done with.
        if (!mail->IsArchived && (!mail->CarryingItemsArgumentActivity() || mail->IsRewardClaimed()))
            read.push_back(mail->Id);
    }
    if (!read.empty()) Ask<ArchiveMailsRequest>([&](auto& request) { request.MessageIdsToArchived = read; });
}

void Somebody::AskTooMuch() {
    // Works on a list of its own, since selling changes the items on the ship while the loop runs.
    const std::vector<std::shared_ptr<Item>> items = Each(Me().Ship().Items);
    for (const std::shared_ptr<Item>& item : items) {
        const ItemDesign& design = OrBlank(item->ItemDesign());
        const bool isGoods = design.Flags & static_cast<int>(ItemDesignFlagType::AllowTrading);
        if (!isGoods || item->QuantityAvailable() < 1) continue;
        // Asks for the very limit that CheckMarket allows, one piece of each item, and stops at
        // the first refusal.
        const auto sale = Ask<SellItemRequest>([&](auto& request) {
            request.ItemId = item->Id, request.Quantity = 1, request.PricePerItem = HighestPrice(design, 1);
        });
        if (!sale) return;
    }
}

void Somebody::BuyFromMaster() {
    const bool isOpen = RoomDesign::IsResearchFinished(Me().Ship().Researches, FixedIds::MarketResearch);
    if (!Master->IsKnown() || !isOpen) return;
    const auto market = Ask<ListMarketSalesRequest>();
    // The purse is read anew for each sale, because every purchase makes it smaller.
    for (const std::shared_ptr<Sale>& sale : market->ActiveSales)
        if (sale->SellerShipId == Master->Me().Hull().Id && sale->KorrinValue <= Me().Ship().TotalKorrin())
            Ask<BuyItemRequest>([&](auto& request) { request.SaleId = sale->Id, request.Quantity = 1; });
}

// ---- Other people ----

void Somebody::Talk() {
    Ask<SendMessageToChannelRequest>([&](auto& request) {
        request.ChannelName = ChannelNameHelper::RedisPublicChannel();
        request.Text = "Good evening from " + Name + ", on day " + std::to_string(Today() + 1);
    });
    // The ids are collected first, because accepting one request changes the list of friends being
    // read.
    std::vector<int> asked;
    for (const std::shared_ptr<Friend>& link : Each(Me().Desk().Friends))
        if (link->FriendType == FriendType::Approval) asked.push_back(link->FriendUserId);
    for (const int id : asked) Ask<AcceptFriendRequestRequest>([&](auto& request) { request.FriendUserId = id; });

    // The list contains this person as well. If the dice pick them, or somebody who has not been
    // seen yet, nobody is greeted this evening.
    const Somebody& other = *_dice.OneOf(Others);
    if (!other.IsKnown() || &other == this) return;
    Ask<SendPrivateChatRequest>([&](auto& request) {
        request.ToUserId = other._userId, request.Text = "Hello " + other.Name + ". How is your ship?";
    });
    if (!LinkTo(Me(), other._userId))
        Ask<AddFriendRequest>([&](auto& request) { request.FriendUserId = other._userId; });
}

void Somebody::MeetFleet() {
    constexpr int oneIn = 40;  // leaves
    const ORVUser& user = Me().User();
    if (!Me().Ship().HasRoomOfType(RoomType::Council)) return;
    if (!user.AllianceId) return FindFleet();
    // Whoever has a fleet but is no member has only applied, and goes on waiting.
    if (!IsMember(user)) return;
    if (AlliancePermissions(user.AllianceMembership).canApprove) WelcomeApplicants();
    LendAndBorrow();
    // Members leave on one evening in 40 on average, which sends them back to FindFleet on a later
    // one.
    if (!_dice.Next(oneIn)) Ask<LeaveAllianceRequest>();
}

void Somebody::FindFleet() {
    if (Habits.FoundsFleet) {
        if (Me().Ship().TotalKorrin() < PriceOfFleet) return;
        Ask<CreateAllianceRequest>([&](auto& request) {
            request.AllianceName = Name + ", day " + std::to_string(Today() + 1);  // others keep the one before
            request.AllianceSpriteId = 1;
            request.RequiresApproval = _dice.Next(2);
        });
        return;
    }
    std::vector<int> open;
    // Only the first 50 fleets are considered, and of these the ones that are not full and do not
    // ask for more trophies than this person has.
    const auto list = Ask<ListAlliancesByRankingRequest>([](auto& request) { request.Take = 50; });
    for (const std::shared_ptr<Alliance>& fleet : list->Alliances)
        if (fleet->MinTrophyRequired <= Me().User().Trophy && fleet->QualifyMemberCount < fleet->MaxMemberCount)
            open.push_back(fleet->Id);
    if (!open.empty()) Ask<JoinAllianceRequest>([&](auto& request) { request.AllianceId = _dice.OneOf(open); });
}

void Somebody::WelcomeApplicants() {
    std::vector<int> applicants;
    // The last argument brings in those who have only applied; the filter keeps just them. Their
    // ids are copied because each approval changes the membership.
    for (const Player* other : MembersOf(_server.Realm(), *Me().User().AllianceId, true))
        if (!IsMember(other->User())) applicants.push_back(other->Id());
    for (const int id : applicants) Ask<ApproveApplicantRequest>([&](auto& request) { request.ApplicantUserId = id; });
}

void Somebody::LendAndBorrow() {
    constexpr int oneIn = 4;
    int lent, most;
    std::vector<int> spare;
    if (Me().Ship().CanDonateCrewToAlliance(lent, most))
        for (const auto& member : Me().Ship().CharactersCanBeDonatedToAlliance()) spare.push_back(member->Id);
    if (!spare.empty() && !_dice.Next(oneIn))
        Ask<DonateCharacterRequest>([&](auto& request) { request.CharacterId = _dice.OneOf(spare); });

    const auto offered = Ask<ListCharactersGivenInAllianceRequest>([](auto& request) { request.Take = 20; });
    // One borrowed crew member at a time is enough, so nothing is asked for while somebody else's
    // is aboard.
    if (!offered || !Me().Ship().BorrowedCharacters().empty()) return;
    // Those lent out by this ship appear in the list too and must not be borrowed back.
    const auto other = std::ranges::find_if(offered->Characters,
                                            [&](const auto& member) { return member->OwnerShipId != Me().Ship().Id; });
    if (other != offered->Characters.end())
        Ask<BorrowCharacterRequest>([&](auto& request) { request.CharacterId = (*other)->Id; });
}

// ---- Fights ----

static constexpr double LongestBattle = 185;  // seconds

// Without power no gun fires.
std::vector<Command> Somebody::OrdersToLose() const {
    // Only guns get an order, at frame 1, so they are out from the start. Fight sends all orders
    // along with the end of the battle, while FightLive sends them one by one during the duel.
    std::vector<Command> orders;
    for (const std::shared_ptr<Room>& room : Each(Me().Ship().Rooms)) {
        if (!IsGun(*room)) continue;
        Command& order = orders.emplace_back();
        order.CommandType = BattleCommandType::SetPower;
        order.RoomId = room->Id;
        order.Frame = 1;
    }
    return orders;
}

// What has happened to the ship, and one of the battles once more.
void Somebody::LookAtBattles() {
    const auto history = Ask<QueryBattleHistoryRequest>();
    if (!history->Battles.empty())
        Ask<QueryBattleShipDetailsRequest>([&](auto& request) { request.BattleId = history->Battles.front()->Id; });
}

static int HullOf(const BattleShipDetail& side) { return side.Ship->ShipLevel(); }

// The front side is this person and the back side the opponent. Equal trophies are no reason to
// flee: with 500, only an opponent with 501 or more is.
bool Somebody::WouldFlee(const OfflineMatchMakingResponse& found) const {
    return Habits.Trick == Trick::Flees &&
           found.BattleShipDetails.back()->User->Trophy > found.BattleShipDetails.front()->User->Trophy;
}

Engine::Routine Somebody::Fight() {
    constexpr int mostSearches = 5;
    // Stays 0 until a battle is accepted, which is what ends the search.
    int battleId = 0;
    for (int search = 0; search < mostSearches && !battleId; ++search) {
        const auto found = Ask<OfflineMatchMakingRequest>();
        if (!found) {
            ++Week().InVain;
            // Only a refusal of the very first search breaks the promise; later ones follow upon
            // battles turned down.
            if (!search) _report.Break(Promise::FindsFights, Today(), Name, _refusal);  // each costs those who flee
            co_return;
        }
        const auto name = [&](auto& request) { request.BattleId = found->Battle->Id; };
        co_await Pause(5 + _dice.Next(40));
        // Those who flee may do so four times; the fifth opponent is accepted, whoever it is.
        if (WouldFlee(*found) && search + 1 < mostSearches) {
            Ask<RejectBattleRequest>(name);
        } else if (const auto begun = Ask<AcceptBattleRequest>(name)) {
            battleId = begun->Battle->Id;
            Week().Stakes += ParseObject::Parse(begun->Battle->BattleShips->front()->WinRewards).Trophy();
            // One hull level more is still in reach: at level 5, an opponent of level 6 is fine
            // and one of level 7 is counted.
            Week().TooStrong +=
                HullOf(*begun->BattleShipDetails.back()) > HullOf(*begun->BattleShipDetails.front()) + 1;
        } else {
            ++Week().InVain;
        }
    }
    co_await Pause(LongestBattle);
    // The counter moves only for those who lose often, and makes them lose their third, sixth and
    // ninth fight.
    const bool loses = Habits.Trick == Trick::LosesOften && ++_fights % 3 == 0;
    const auto end = Ask<FinalizeBattleRequest>([&](auto& request) {
        request.BattleId = battleId;
        if (loses) request.ManualCommands.Set(Me().Ship().Id, OrdersToLose());
    });
    if (end) Week().Count(end->OutcomeType);
}

// Whoever looks for a duel at the same time comes to it.
Engine::Routine Somebody::FightLive() {
    constexpr double patience = 30;
    if (!Ask<OnlineMatchMakingRequest>()) co_return;
    co_await Pause(patience);
    std::shared_ptr<One2OneMatchmakingReadyResponse> ready;
    // The message may have reached any of the devices; the first one found is used.
    for (const std::shared_ptr<TrialGame>& game : _games)
        if (!ready) ready = game->Heard<One2OneMatchmakingReadyResponse>(WssMessageType::One2OneOnlineReady);
    if (!ready) {
        // Withdraws the search, so that nobody is matched with a person who no longer waits.
        Ask<CancelOne2OneMatchMakingRequest>();
        co_return;
    }
    const auto name = [&](auto& request) { request.BattleId = ready->Battle->Id; };
    Ask<BattleSceneLoadedRequest>(name);
    co_await Pause(patience);
    // Only a helper has a Master: it turns off its own guns so that the first account can win.
    if (Master)
        for (const Command& order : OrdersToLose())
            Ask<MakeManualCommandRequest>([&](auto& request) { name(request), request.Command = order; });
    co_await Pause(LongestBattle);
    // Duels are counted apart from Fights and Won, so they do not touch the share of victories
    // that CheckWeek judges.
    if (const auto end = Ask<FinalizeBattleRequest>(name)) ++Week().Duels;
}

}  // namespace LocalServer
