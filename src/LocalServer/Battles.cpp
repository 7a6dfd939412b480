#include "LocalServer/Battles.h"

#include <cmath>

#include "Core/Format.h"
#include "Core/Log.h"
#include "Core/Random.h"
#include "Core/Strings.h"
#include "LocalServer/Call.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Leagues.h"
#include "LocalServer/Mails.h"
#include "LocalServer/Matchmaking.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Ranking.h"
#include "LocalServer/Settle.h"
#include "LocalServer/Speaker.h"
#include "LocalServer/Story.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GameLogic/GameState.h"
#include "SharedModel/GameLogic/RulesOfBattle.h"
#include "SharedModel/GroundBattleLogic/GroundBattleLogic.h"
#include "SharedModel/Helpers/BattleFile.h"
#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/VipDesign.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace LocalServer {

// ---- The beginning ----

static bool IsDuel(const BattleBook& book) { return book.Battle->BattleType == BattleType::OnlinePVP; }

// Whether nobody will come to a battle any more that has not begun.
static bool IsStale(const BattleBook& book) {
    const double minutes = book.UserMissionId ? 7 * 24 * 60 : IsDuel(book) ? 2 : 10;
    const bool isWaiting = !book.IsAccepted && !book.IsOver();
    return isWaiting && book.Battle->BattleDate.AddMinutes(minutes) < Core::Clock::UtcNow();
}

// A duel that counted. Until some hours have passed, its captains have no other such duel.
static bool HasPaidLately(const BattleBook& book) {
    constexpr double hours = 8;
    return IsDuel(book) && book.IsOver() && !book.IsFriendly &&
           book.Battle->BattleDate.AddHours(hours) > Core::Clock::UtcNow();
}

static void ForgetOldBattles(Realm& realm) {
    std::map<int, size_t> kept;
    std::vector<BattleBook*> books, gone;
    for (const auto& [id, book] : realm.Battles.All()) books.push_back(book.get());
    std::ranges::reverse(books);
    for (BattleBook* book : books) {
        bool isKept = (!book->IsOver() && !IsStale(*book)) || HasPaidLately(*book);
        if (book->IsOver())
            for (const std::shared_ptr<BattleShip>& side : *book->Battle->BattleShips) {
                const auto player = realm.Players().find(side->UserId.value_or(0));
                const bool hasLog = player != realm.Players().end() && IsPerson(player->second->User());
                const bool defends = side == book->Battle->BattleShips->back();
                isKept |= hasLog && (kept[player->first]++ < BattlesKept || (defends && IsFreshAttack(*book)));
            }
        if (!isKept) gone.push_back(book);
    }
    for (BattleBook* book : gone) ForgetBattle(realm, *book);
}

void ForgetBattle(Realm& realm, BattleBook& book) {
    realm.Note(0, BattleShipDetail::Type(), book.Id, nullptr);
    realm.Battles.Remove(book);
}

// Without its ships.
static BattleBook& AddBook(Realm& realm, std::shared_ptr<Battle> battle, int userId) {
    ForgetOldBattles(realm);
    auto book = std::make_shared<BattleBook>();
    book->UserId = userId;
    book->Battle = battle;
    BattleBook& added = realm.Battles.Add(book);
    battle->Id = added.Id;
    battle->RandomSeed = Core::Random::Any().Next(1, 1 << 30);
    battle->BattleDate = Core::Clock::UtcNow();
    return added;
}

static void Enter(const BattleDetails& details, Battle& battle) {
    battle.BattleShips = MakeList<BattleShip>();
    for (const std::shared_ptr<BattleShipDetail>& detail : details) {
        detail->BattleShip->BattleId = battle.Id;
        battle.BattleShips->push_back(detail->BattleShip);
    }
}

static void Keep(Realm& realm, const BattleDetails& details, int battleId) {
    realm.Note(0, BattleShipDetail::Type(), battleId, [file = BattleFile::Write(details)] { return file; });
}

OpenedBattle OpenBattle(Realm& realm, std::shared_ptr<Battle> battle, BattleDetails details) {
    BattleBook& book = AddBook(realm, std::move(battle), details.front()->BattleShip->UserId.value_or(0));
    Enter(details, *book.Battle);
    Keep(realm, details, book.Id);
    return {book, std::move(details)};
}

Text DetailsFileOf(const Realm& realm, int battleId) { return realm.ReadOne(0, BattleShipDetail::Type(), battleId); }

static BattleDetails ReadDetails(const Realm& realm, const BattleBook& book) {
    return BattleFile::Read(DetailsFileOf(realm, book.Id), book.Battle->BattleDate);
}

BattleDetails DetailsOf(const Realm& realm, int battleId) {
    return ReadDetails(realm, Found(realm.Battles.Find(battleId), "There is no such battle."));
}

// A battle has a clock of its own: what the hours have built, mended and charged is there when it begins, and nothing
// comes later. What it uses up is counted from 0. Whoever is lent to the fleet fights elsewhere.
static void BringUpToNow(Ship& ship) {
    const DateTime now = Core::Clock::UtcNow();
    ship.UpdateShipHp(now);
    for (const std::shared_ptr<Room>& room : Each(ship.Rooms))
        if (RoomLayout* const place = ship.GetRoomLayout(room->Id); place && place->AmmoLayout)
            place->AmmoLayout->AmmoUsed = {};
    for (const std::shared_ptr<Character>& member : Each(ship.Characters)) {
        RoomLayout* const place = ship.GetCharacterRoomLayout(member->Id);
        if (!place) continue;
        member->UpdateProgress(ship.IsRoomConnectedToOxygen(place->Id, false));
        if (member->IsCharacterOwned() && !member->DeploymentExpired()) place->CharacterLayouts.Erase(member->Id);
    }
    if (Room* const core = ship.HyperspaceRoom()) {
        core->Manufactured = core->FtlChargeForJumps(now);
        core->ManufactureStartDate = now;
    }
}

BattleDetails MakeDetails(Player& attacker, Player& defender) {
    for (Player* const player : {&attacker, &defender}) {
        Require(player->HasShip(), "This player has no ship.");
        Settle(*player), WithFleet(*player);
    }
    BattleDetails details = BattleShipDetail::CreateShipBattleDetail(
        {std::make_shared<BattleShip>(attacker.Ship(), ShipGroupType::Attacking),
         std::make_shared<BattleShip>(defender.Ship(), ShipGroupType::Defending)},
        {attacker.SharedShip(), defender.SharedShip()});
    const auto bringUpToNow = [](Player& player, const BattleShipDetail& detail) {
        const SpeakerScope speaks(player);  // what the crew wears is looked up aboard the speaker's ship
        BringUpToNow(*detail.Ship);
    };
    bringUpToNow(attacker, *details.front()), bringUpToNow(defender, *details.back());
    return details;
}

// Who beats a stronger opponent gains more; who loses against one loses less. Much weaker ones are worth next to
// nothing, or it would pay to flee from all others.
static int TrophiesAtStake(const ORVUser& winner, const ORVUser& loser) {
    return std::clamp(25 + (loser.Trophy - winner.Trophy) / 25, 1, 50);
}

static void SetStakes(BattleShip& side, Player& own, Player& other) {
    ParseObject win = other.Ship().GetBattleLootResourceParseObject(), loss;
    win.AddTrophy(TrophiesAtStake(own.User(), other.User()));
    const VipDesign* const standing = own.User().CurrentVipDesign();
    const int xp = 20 * own.Ship().ShipLevel();
    win.AddXp(standing ? standing->ApplyToXpReceived(xp) : xp);
    win.Add(VictoryBonus(own));
    loss.AddTrophy(std::min(TrophiesAtStake(other.User(), own.User()), own.User().Trophy));
    side.WinRewards = win.ToParseString(false);
    side.LoseRewards = loss.ToParseString(false);
}

// Now and then there is a piece of equipment in the loot, the rarer ones seldom.
static void AddFind(BattleShip& side, const Ship& ship) {
    constexpr int oneIn = 5;
    if (Core::Random::Any().Next(oneIn)) return;
    std::vector<const ItemDesign*> pieces;
    int chances = 0;
    for (const ItemDesign* design : ItemDesign::AllDesignsList()) {
        if (!Core::Contains(design->Tags.Value(), "PVP Battle") || design->MinShipLevel > ship.ShipLevel()) continue;
        pieces.push_back(design);
        chances += design->DropChance;
    }
    if (chances < 1) return;
    int left = Core::Random::Any().Next(chances);
    const auto found =
        std::ranges::find_if(pieces, [&](const ItemDesign* piece) { return (left -= piece->DropChance) < 0; });
    ParseObject win = ParseObject::Parse(side.WinRewards);
    win.AddItemReward((*found)->Id, 1);
    side.WinRewards = win.ToParseString(false);
}

static std::optional<int> AnyBackground() {
    std::vector<int> fitting;
    for (const Background* background : Background::AllDesignsList())
        if (background->IsActive && (background->BackgroundType == BackgroundType::Battle ||
                                     background->BackgroundType == BackgroundType::Both))
            fitting.push_back(background->Id);
    if (fitting.empty()) return {};
    return Core::Random::Any().OneOf(fitting);
}

static BattleDetails DetailsWithStakes(Player& attacker, Player& defender) {
    BattleDetails details = MakeDetails(attacker, defender);
    SetStakes(*details.front()->BattleShip, attacker, defender);
    SetStakes(*details.back()->BattleShip, defender, attacker);
    return details;
}

static std::shared_ptr<Battle> BattleOfPlayers(BattleType type) {
    auto battle = std::make_shared<Battle>();
    battle->BattleType = type;
    battle->BackgroundId = AnyBackground();
    return battle;
}

void ForgetSearches(Player& attacker) {
    Realm& realm = attacker.Realm();
    std::vector<BattleBook*> earlier;
    for (const auto& [id, book] : realm.Battles.All())
        if (book->UserId == attacker.Id() && !book->IsAccepted && book->Battle->BattleType == BattleType::PVP)
            earlier.push_back(book.get());
    for (BattleBook* book : earlier) {
        attacker.Refused[book->Battle->BattleShips->back()->UserId.value_or(0)] = Core::Clock::UtcNow();
        ForgetBattle(realm, *book);
    }
}

OpenedBattle Search(Player& attacker, Player& defender) {
    BattleBook& book = AddBook(attacker.Realm(), BattleOfPlayers(BattleType::PVP), attacker.Id());
    BattleDetails details = DetailsWithStakes(attacker, defender);
    Enter(details, *book.Battle);
    return {book, std::move(details)};
}

// Two friends could let each other win as often as they like, and whoever has none could make accounts that give up. So
// one duel of two captains counts, and a few of each; those that follow soon are fought for nothing.
OpenedBattle OpenDuel(Player& first, Player& second) {
    constexpr int most = 5;
    Realm& realm = first.Realm();
    const std::set<int> captains = {first.Id(), second.Id()};
    std::map<int, int> counted;
    bool isFriendly = false;
    for (const auto& [id, book] : realm.Battles.All()) {
        if (!HasPaidLately(*book)) continue;
        const std::set<int> earlier = CaptainsOf(*book);
        for (const int captain : earlier) isFriendly |= ++counted[captain] >= most && captains.contains(captain);
        isFriendly |= earlier == captains;
    }
    const BattleDetails details = DetailsWithStakes(first, second);
    if (isFriendly)
        for (const auto& detail : details) detail->BattleShip->WinRewards = detail->BattleShip->LoseRewards = "";
    OpenedBattle duel = OpenBattle(realm, BattleOfPlayers(BattleType::OnlinePVP), details);
    duel.Book.AwaitedUserIds = captains;
    duel.Book.IsFriendly = isFriendly;
    return duel;
}

// What happened to its captains in earlier battles is no news any more.
static void AwaitOnly(Realm& realm, BattleBook& book) {
    const std::set<int> captains = CaptainsOf(book);
    for (const auto& [id, other] : realm.Battles.All())
        if (std::erase_if(other->AwaitedUserIds, [&](int userId) { return captains.contains(userId); }))
            realm.Battles.Touch(*other);
    book.AwaitedUserIds = captains;
}

BattleDetails BeginAttack(Realm& realm, BattleBook& book, DateTime date) {
    Player& attacker = realm.PlayerOf(book.UserId);
    Player& defender = realm.PlayerOf(book.Battle->BattleShips->back()->UserId.value_or(0));
    Require(!IsStale(book), "Your opponent has sailed on.");
    Require(IsFree(realm, attacker.Id()), StillInBattle);
    Require(!IsLeftAlone(defender, date, PlayersInBattle(realm)),
            "Somebody else was faster. Look for another opponent.");
    BattleDetails details = DetailsWithStakes(attacker, defender);
    AddFind(*details.front()->BattleShip, attacker.Ship());
    Enter(details, *book.Battle);
    Keep(realm, details, book.Id);
    book.Battle->BattleDate = date;
    attacker.Refused.clear();
    AwaitOnly(realm, book);
    book.IsAccepted = true;
    return details;
}

void BeginDuel(Realm& realm, BattleBook& book) {
    constexpr double head = 3;  // seconds for the news to arrive
    AwaitOnly(realm, book);
    book.Battle->BattleDate = Core::Clock::UtcNow().AddSeconds(head);
    book.IsAccepted = true;
}

// ---- Who takes part ----

std::set<int> CaptainsOf(const BattleBook& book) {
    std::set<int> captains = {book.UserId};
    if (IsDuel(book))
        for (const std::shared_ptr<BattleShip>& side : *book.Battle->BattleShips)
            captains.insert(side->UserId.value_or(0));
    return captains;
}

BattleBook& BattleOf(Realm& realm, int battleId, int userId) {
    BattleBook& book = Found(realm.Battles.Find(battleId), "There is no such battle.");
    Require(std::ranges::any_of(*book.Battle->BattleShips, [&](const auto& side) { return side->UserId == userId; }),
            "You take no part in this battle.");
    return book;
}

BattleBook& BattleCommandedBy(Realm& realm, int battleId, int userId) {
    BattleBook& book = BattleOf(realm, battleId, userId);
    Require(CaptainsOf(book).contains(userId), "Only who attacks decides about this battle.");
    return book;
}

BattleBook* OpenBattleOf(const Realm& realm, int userId) {
    BattleBook* open = nullptr;
    for (const auto& [id, book] : realm.Battles.All())
        if (book->AwaitedUserIds.contains(userId) && !IsStale(*book)) open = book.get();
    return open;
}

bool IsFree(const Realm& realm, int userId) {
    const BattleBook* const open = OpenBattleOf(realm, userId);
    return !open || open->IsOver();
}

void RequireFree(const Call& call) { Require(IsFree(call.Realm, call.UserId), StillInBattle); }

std::set<int> PlayersInBattle(const Realm& realm) {
    std::set<int> players;
    for (const auto& [id, book] : realm.Battles.All())
        if (book->IsAccepted && !book->IsOver())
            for (const std::shared_ptr<BattleShip>& side : *book->Battle->BattleShips)
                players.insert(side->UserId.value_or(0));
    return players;
}

bool IsLeftAlone(Player& captain, DateTime date, const std::set<int>& busy) {
    return IsPerson(captain.User()) && (busy.contains(captain.Id()) || captain.Hull().ImmunityDate > date);
}

// ---- The end ----

// What was shot is gone, and so is the charge of a jump out of the battle; broken modules stay broken.
static void BringHome(Player& player, const GameState& state, const GamePlayer& side) {
    const SharedModel::Ship& fought = *side.Ship();
    Ship& ship = player.Ship();
    if (Room* const core = ship.HyperspaceRoom(); core && state.HasFled(side)) {
        core->Manufactured = 0;
        core->ManufactureStartDate = Core::Clock::UtcNow();  // it charges again from here
        player.Touch(*core);
    }
    // The damage, since a larger hull may have been finished meanwhile.
    ship.Hp = std::max(ship.FullHp() - (fought.FullHp() - fought.Hp), 0.0);
    ship.UpdateDate = Core::Clock::UtcNow();
    player.Touch(ship);
    for (const std::shared_ptr<Room>& room : Each(fought.Rooms)) {
        RoomLayout* const place = ship.GetRoomLayout(room->Id);
        if (!place || !room->RoomLayout) continue;
        if (place->AmmoLayout && room->RoomLayout->AmmoLayout)
            for (const ParseEntity& used : room->RoomLayout->AmmoLayout->AmmoUsed.Items)
                place->AmmoLayout->ConsumeAmmo(used.designId,
                                               std::min(used.count, place->AmmoLayout->Ammo.ItemCount(used.designId)));
        for (const Item* module : room->Items) {
            Item* const own = ship.GetItem(module->Id);
            if (!module->ModuleShouldBeRemoved || !own || own->IsBrokenModule()) continue;
            const auto entry = std::ranges::find(place->ItemLayouts, own->Id, &ItemLayout::Id);
            if (entry == place->ItemLayouts.end()) continue;
            const ItemDesign* const broken = OrBlank(own->ItemDesign()).DestroyedItemDesign();
            if (broken) {
                Item& stack = StackOf(player, broken->Id);
                ++player.Touch(stack).Quantity;
                *entry = {stack.Id, broken->Id};
            } else {
                place->ItemLayouts.erase(entry);
            }
            TakeFrom(player, *own, 1);
        }
        player.Touch(*place);
    }
}

static bool IsFirst(const BattleShip& side) { return side.GroupIndex == static_cast<int>(ShipGroupType::Attacking); }
static bool HasWon(const Battle& battle, bool isFirst) {
    return battle.OutcomeType == (isFirst ? OutcomeType::AttackerWon : OutcomeType::DefenderWon);
}
static bool Attacks(const BattleBook& book, const BattleShip& side) { return IsFirst(side) || IsDuel(book); }

// A side's part in the result: its trophies, its counters and what it won.
static void HandOutShare(Player& player, const BattleBook& book, const BattleShip& side, const std::set<int>& fallen) {
    const bool isFirst = IsFirst(side), attacks = Attacks(book, side);
    const bool isWon = HasWon(*book.Battle, isFirst), isLost = HasWon(*book.Battle, !isFirst);
    ORVUser& user = player.Touch(player.User());
    ParseObject win = ParseObject::Parse(side.WinRewards), loss = ParseObject::Parse(side.LoseRewards);
    if (attacks) ++(isWon ? user.PVPAttackWins : isLost ? user.PVPAttackLosses : user.PVPAttackDraws);
    else ++(isWon ? user.PVPDefenceWins : isLost ? user.PVPDefenceLosses : user.PVPDefenceDraws);
    if (attacks)
        user.WinStreak = isWon ? std::max(user.WinStreak, 0) + 1 : isLost ? std::min(user.WinStreak, 0) - 1 : 0;
    if (isWon) {
        Teach(player, win.Xp(), fallen);
        win.OptionalXp.reset();
        Receive(player, win);
    }
    if (isLost) user.Trophy = std::max(user.Trophy - loss.Trophy(), 0);
    user.HighestTrophy = std::max(user.HighestTrophy, user.Trophy);
    if (book.IsFriendly) return;
    CountBattle(player, isWon, isLost, isWon ? win.Trophy() : -loss.Trophy());
    if (isWon) Progress(player, attacks ? ObjectiveType::WinPVPBattles : ObjectiveType::DefensePVPBattles);
}

static std::string TellDefender(const ORVUser& attacker, bool isWon) {
    return Core::FormatText(isWon ? "{0} attacked your ship and won." : "{0} attacked your ship in vain.",
                            attacker.UserNameOnly());
}

static void HandOutResult(Realm& realm, BattleBook& book, const std::set<int>& fallen, FinalizeBattleResponse& result) {
    ORVUser& attacker = realm.PlayerOf(book.UserId).User();
    const bool isWon = HasWon(*book.Battle, true);
    for (const std::shared_ptr<BattleShip>& side : *book.Battle->BattleShips) {
        Player& player = realm.PlayerOf(side->UserId.value_or(0));
        const bool isPirate = player.User().UserType == UserType::Mission;  // as weak for whoever comes next
        if (!isPirate) HandOutShare(player, book, *side, fallen);
        result.OtherShipTrophies.Set(side->ShipId, player.User().Trophy);
        // Neighbours are as good as their trophies tell, and win back from others what people take from them.
        if (IsNeighbour(player.User())) player.User().Trophy = player.User().FairTrophy;
        if (Attacks(book, *side) || isPirate) continue;
        if (IsPerson(attacker)) LearnFrom(attacker, player.User(), isWon);
        if (!IsPerson(player.User())) continue;
        Ship& ship = player.Touch(player.Ship());
        ship.ImmunityDate = std::max(ship.ImmunityDate, Core::Clock::UtcNow().AddHours(ship.ImmunityHours()));
        SendMail(player, TellDefender(attacker, isWon)).MessageDate = book.Battle->BattleEndDate;
    }
}

static constexpr const char* StillFought = "This battle is still being fought.";

// Only a fight to its end tells whether it is over by now, which is much work. So nobody asks again before it can be.
static std::map<int, DateTime> Ends;  // by battle

static void RequirePause(int battleId) {
    constexpr double shortest = 1, longest = 20;  // seconds; the clock may have been put back
    const DateTime now = Core::Clock::UtcNow();
    std::erase_if(Ends,
                  [&](const auto& entry) { return entry.second <= now || entry.second.AddSeconds(-longest) > now; });
    Require(Ends.try_emplace(battleId, now.AddSeconds(shortest)).second, StillFought);
}

// Whose time has run out, and who has not come to end it.
static bool IsOverdue(const BattleBook& book) {
    constexpr double patience = 60;  // seconds by which a game that was halted may be late
    const double length = static_cast<double>(book.Battle->EffectiveFrameLimit()) / Battle::FramesPerSecond;
    return book.IsAccepted && !book.IsOver() && !book.UserMissionId &&
           book.Battle->BattleDate.AddSeconds(length + patience) < Core::Clock::UtcNow();
}

// Orders in a live battle take effect after they were given, so its course stands once the clock has reached its end.
// Attacks take their time, too, but for what a game's clock may be ahead.
static void RequireItIsOver(const BattleBook& book, int frames) {
    const double length = static_cast<double>(frames) / Battle::FramesPerSecond, tolerance = IsDuel(book) ? 0 : 2;
    const DateTime end = book.Battle->BattleDate.AddSeconds(length - tolerance), now = Core::Clock::UtcNow();
    if (end <= now) return;
    constexpr double longestPause = 10;  // orders that come meanwhile may end it sooner
    Ends[book.Id] = std::min(end, now.AddSeconds(longestPause));
    throw Refusal(StillFought);
}

// Stories have no clock. All other battles may have ended long before anybody asks.
static DateTime EndOf(const BattleBook& book, int frames) {
    const DateTime now = Core::Clock::UtcNow();
    const double seconds = static_cast<double>(frames) / Battle::FramesPerSecond;
    return book.UserMissionId ? now : std::min(now, book.Battle->BattleDate.AddSeconds(seconds));
}

// A battle on the way to its end, from its ships as they were kept and by the orders of its book.
class Course {
public:
    Course(const Realm& realm, const BattleBook& book)
        : Battle(Core::FromJson<SharedModel::Battle>(book.Battle->ToJson())), _ships(DetailsFileOf(realm, book.Id)) {
        Battle->Commands = Core::ToJson(book.Commands);
    }

    // The beginning, or a second of the battle; false at its end.
    bool GoOn() {
        try {
            if (!_logic) Begin();
            else _isOver = _isOver || !_logic->GoOn(SharedModel::Battle::FramesPerSecond);
        } catch (...) {
            _failure = std::current_exception();
            _isOver = true;
        }
        return !_isOver;
    }
    bool IsOver() const { return _isOver; }
    // After the end.
    IGameLogic& Logic() const {
        if (_failure) std::rethrow_exception(_failure);
        return *_logic;
    }

    const std::shared_ptr<SharedModel::Battle> Battle;

private:
    void Begin() {
        const BattleDetails details = BattleFile::Read(_ships, Battle->BattleDate);
        if (Battle->BattleType == BattleType::GroundBattle)
            _logic = std::make_unique<GroundBattleLogic>(Battle, details);
        else _logic = std::make_unique<GameLogic>(Battle, details);
    }

    const Text _ships;  // as they were kept: many may wait for their turn
    std::unique_ptr<IGameLogic> _logic;
    std::exception_ptr _failure;
    bool _isOver = false;
};

static std::shared_ptr<Course> Begin(const Realm& realm, const BattleBook& book) {
    if (!book.UserMissionId && !IsOverdue(book)) RequirePause(book.Id);
    return std::make_shared<Course>(realm, book);
}

// By battle and orders, for as long as anybody waits for it.
static std::weak_ptr<Course>& CourseOf(const BattleBook& book) {
    static std::map<std::pair<int, std::string>, std::weak_ptr<Course>> courses;
    std::erase_if(courses, [](const auto& entry) { return entry.second.expired(); });
    return courses[{book.Id, Core::ToJson(book.Commands)}];
}

void FightBetweenRequests(const Realm& realm, const BattleBook& book) {
    if (book.IsOver()) return;
    std::weak_ptr<Course>& known = CourseOf(book);
    std::shared_ptr<Course> course = known.lock();
    if (!course) known = course = Begin(realm, book);
    if (!course->IsOver()) throw Engine::HttpServer::SlowWork{.DoPart = [course] { return course->GoOn(); }};
}

static std::shared_ptr<Course> FightToTheEnd(const Realm& realm, const BattleBook& book) {
    std::shared_ptr<Course> course = CourseOf(book).lock();
    if (!course) course = Begin(realm, book);
    while (course->GoOn()) {
    }
    return course;
}

// Gives the ids of the crew who fell and learn nothing from it.
static std::set<int> Fight(Realm& realm, BattleBook& book) {
    std::set<int> fallen;
    const std::shared_ptr<Course> course = FightToTheEnd(realm, book);
    const std::shared_ptr<Battle> battle = course->Battle;
    if (auto* const logic = dynamic_cast<GameLogic*>(&course->Logic())) {
        const GameState& state = logic->State();
        battle->FrameNumberBattleEnds = state.FrameNumber;  // a jump out of the battle leaves that open
        // Neighbours are soon met again, and not as wrecks.
        if (Player& attacker = realm.PlayerOf(book.UserId); IsPerson(attacker.User())) {
            if (!book.UserMissionId) RequireItIsOver(book, battle->FrameNumberBattleEnds);
            BringHome(attacker, state, *state.AttackingPlayers.front());
        }
        if (!state.ShouldAddXpToDeadCharacters())
            for (const auto& [shipId, side] : state.GamePlayers)
                for (const std::shared_ptr<Character>& member : side->Ship()->DeadCharacters) fallen.insert(member->Id);
        // Who was not there to fight finds the ship as it was.
        if (IsDuel(book)) {
            const GamePlayer& other = *state.DefendingPlayers.front();
            BringHome(realm.PlayerOf(other.User()->Id), state, other);
        }
    }
    const bool isOpen = battle->OutcomeType == OutcomeType::Playing || battle->OutcomeType == OutcomeType::Waiting;
    book.Battle->OutcomeType = isOpen ? OutcomeType::Draw : battle->OutcomeType;
    book.Battle->BattleEndFrame = battle->FrameNumberBattleEnds;
    book.Battle->RulesOfBattle = RulesOfBattle;
    book.Battle->BattleEndDate = EndOf(book, battle->FrameNumberBattleEnds);
    book.Battle->Commands = battle->Commands;
    return fallen;
}

bool DoubleSpoils(Realm& realm, int battleId, Player& winner) {
    BattleBook* const book = realm.Battles.Find(battleId);
    if (!book || !book->IsOver() || book->UserMissionId || book->IsFriendly) return false;
    for (const auto& side : *book->Battle->BattleShips) {
        if (side->UserId != winner.Id() || !HasWon(*book->Battle, IsFirst(*side))) continue;
        if (!realm.Battles.Touch(*book).DoubledFor.insert(winner.Id()).second) return false;
        ParseObject spoils = ParseObject::Parse(side->WinRewards), twice = spoils;
        spoils.OptionalTrophy.reset(), spoils.OptionalXp.reset();
        Receive(winner, spoils);
        twice.Add(spoils);
        side->WinRewards = twice.ToParseString(false);  // as the log tells it, and the end of the replay
        const BattleDetails details = ReadDetails(realm, *book);
        for (const std::shared_ptr<BattleShipDetail>& detail : details)
            if (detail->BattleShip->UserId == winner.Id()) detail->BattleShip->WinRewards = side->WinRewards;
        Keep(realm, details, book->Id);
        return true;
    }
    return false;
}

FinalizeBattleResponse Conclude(Realm& realm, BattleBook& book, int userId) {
    Player& player = realm.PlayerOf(userId);
    FinalizeBattleResponse result;
    if (book.IsOver()) {
        Core::ReadJson(book.Answer, result);
    } else {
        realm.Battles.Touch(book);
        for (const auto& side : *book.Battle->BattleShips)
            if (side->UserId) book.RanksBefore.Set(*side->UserId, TrophyRankOf(realm, *side->UserId));
        const std::set<int> fallen = Fight(realm, book);
        const bool isWon = book.Battle->OutcomeType == OutcomeType::AttackerWon;
        if (book.UserMissionId) result.StoryNodes = AfterBattle(player, book, isWon);
        else HandOutResult(realm, book, fallen, result);
        result.ImpactedUserData = nullptr;
        book.Answer = result.ToJson();
    }
    result.OutcomeType = book.Battle->OutcomeType;
    // What concerns only who asks, as it stands now, also in an answer that is given again.
    const int* const rankBefore = book.RanksBefore.Find(userId);
    result.PreRank = rankBefore ? *rankBefore : 0;
    result.AfterRank = TrophyRankOf(realm, userId);
    const SharedModel::Ship& ship = player.Ship();
    result.UpdatedTrophy = player.User().Trophy;
    result.UpdateShipHp = ship.Hp;
    result.ShipUpdateDate = ship.UpdateDate;
    result.ActiveLayout = ship.ActiveLayout();
    result.PvPStats = std::make_shared<PvPStats>(player.User());
    return result;
}

void EndOverdueBattles(Call& call) {
    Realm& realm = call.Realm;
    std::vector<int> overdue, others;
    for (const auto& [id, book] : realm.Battles.All()) {
        if (!IsOverdue(*book)) continue;
        const bool isOwn = std::ranges::count(*book->Battle->BattleShips, call.UserId, &BattleShip::UserId);
        (isOwn ? overdue : others).push_back(id);
    }
    // Nobody waits for many battles of others.
    if (overdue.empty() && !others.empty()) overdue.push_back(others.front());
    // Each for itself: one that cannot be fought any more must not keep its player out of the game.
    for (const int battleId : overdue) {
        BattleBook& book = *realm.Battles.Find(battleId);
        try {
            FightBetweenRequests(realm, book);
            Conclude(realm, book, book.UserId);
        } catch (const std::exception& error) {
            Core::LogError("Battle " + std::to_string(battleId) + " is given up: " + error.what());
            realm.Forget();
            ForgetBattle(realm, *realm.Battles.Find(battleId));
        }
        call.Save();
    }
}

}  // namespace LocalServer
