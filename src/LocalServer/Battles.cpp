#include "LocalServer/Battles.h"

#include "Core/Log.h"
#include "Core/Random.h"
#include "LocalServer/Chat.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Leagues.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Ranking.h"
#include "LocalServer/Story.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GameLogic/GameState.h"
#include "SharedModel/GroundBattleLogic/GroundBattleLogic.h"
#include "SharedModel/Helpers/BrotliHelper.h"
#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Designs/VipDesign.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace LocalServer {

// ---- The beginning ----

static constexpr size_t BattlesKept = 20;

// Searches that led to nothing go, and so do the player's oldest battles.
static void ForgetOldBattles(Realm& realm, int userId) {
    std::vector<BattleBook*> gone, over;
    for (const auto& [id, book] : realm.Battles.All())
        if (book->UserId == userId) (book->IsAccepted ? over : gone).push_back(book.get());
    if (over.size() >= BattlesKept && over.front()->IsOver()) gone.push_back(over.front());
    for (BattleBook* book : gone) ForgetBattle(realm, *book);
}

void ForgetBattle(Realm& realm, BattleBook& book) {
    realm.Note(0, BattleShipDetail::Type(), book.Id, nullptr);
    realm.Battles.Remove(book);
}

OpenedBattle OpenBattle(Realm& realm, std::shared_ptr<Battle> battle, BattleDetails details) {
    const int userId = details.front()->BattleShip->UserId.value_or(0);
    ForgetOldBattles(realm, userId);
    auto book = std::make_shared<BattleBook>();
    book->UserId = userId;
    book->Battle = battle;
    BattleBook& opened = realm.Battles.Add(book);
    battle->Id = opened.Id;
    battle->RandomSeed = Core::Random::Any().Next(1, 1 << 30);
    battle->BattleDate = Core::Clock::UtcNow();
    battle->BattleShips = MakeList<BattleShip>();
    for (const std::shared_ptr<BattleShipDetail>& detail : details) {
        detail->BattleShip->BattleId = battle->Id;
        battle->BattleShips->push_back(detail->BattleShip);
    }
    realm.Note(0, BattleShipDetail::Type(), opened.Id,
               [text = BrotliHelper::CompressToBase64String(Core::ToJson(details))] { return text; });
    return {opened, std::move(details)};
}

Text DetailsFileOf(const Realm& realm, int battleId) { return realm.ReadOne(0, BattleShipDetail::Type(), battleId); }

// What has no date of its own gets that of the battle, so that the hour of reading plays no part.
static BattleDetails ReadDetails(const Realm& realm, const BattleBook& book) {
    const Core::RecordTimeScope time(book.Battle->BattleDate);
    bool isCompressed;
    BattleDetails details;
    Core::ReadJson(BrotliHelper::DecompressToStringFromBase64String(DetailsFileOf(realm, book.Id), isCompressed),
                   details);
    return details;
}

BattleDetails DetailsOf(const Realm& realm, int battleId) {
    return ReadDetails(realm, Found(realm.Battles.Find(battleId), "There is no such battle."));
}

BattleDetails MakeDetails(Player& attacker, Player& defender) {
    WithFleet(attacker), WithFleet(defender);
    return BattleShipDetail::CreateShipBattleDetail(
        {std::make_shared<BattleShip>(attacker.Ship(), ShipGroupType::Attacking),
         std::make_shared<BattleShip>(defender.Ship(), ShipGroupType::Defending)},
        {attacker.SharedShip(), defender.SharedShip()});
}

// Who beats a stronger opponent gains more; who loses against one loses less.
static int TrophiesAtStake(const ORVUser& winner, const ORVUser& loser) {
    return std::clamp(25 + (loser.Trophy - winner.Trophy) / 25, 5, 50);
}

static void SetStakes(BattleShip& side, Player& own, Player& other) {
    ParseObject win = other.Ship().GetBattleLootResourceParseObject(), loss;
    win.AddTrophy(TrophiesAtStake(own.User(), other.User()));
    const VipDesign* const standing = own.User().CurrentVipDesign();
    const int xp = 20 * own.Ship().ShipLevel();
    win.AddXp(standing ? standing->ApplyToXpReceived(xp) : xp);
    loss.AddTrophy(std::min(TrophiesAtStake(other.User(), own.User()), own.User().Trophy));
    side.WinRewards = win.ToParseString(false);
    side.LoseRewards = loss.ToParseString(false);
}

static std::optional<int> AnyBackground() {
    std::vector<int> fitting;
    for (const Background* background : Background::AllDesignsList())
        if (background->BackgroundType == BackgroundType::Battle || background->BackgroundType == BackgroundType::Both)
            fitting.push_back(background->Id);
    if (fitting.empty()) return {};
    return fitting[static_cast<size_t>(Core::Random::Any().Next(static_cast<int>(fitting.size())))];
}

OpenedBattle OpenBattle(Player& attacker, Player& defender, BattleType type) {
    auto battle = std::make_shared<Battle>();
    battle->BattleType = type;
    battle->BackgroundId = AnyBackground();
    const BattleDetails details = MakeDetails(attacker, defender);
    SetStakes(*details.front()->BattleShip, attacker, defender);
    SetStakes(*details.back()->BattleShip, defender, attacker);
    return OpenBattle(attacker.Realm(), battle, details);
}

BattleBook& BattleOf(Realm& realm, int battleId, int userId) {
    BattleBook& book = Found(realm.Battles.Find(battleId), "There is no such battle.");
    Require(std::ranges::any_of(*book.Battle->BattleShips, [&](const auto& side) { return side->UserId == userId; }),
            "You take no part in this battle.");
    return book;
}

// ---- The end ----

// What was shot is gone, and broken modules stay broken.
static void BringHome(Player& player, const SharedModel::Ship& fought) {
    Ship& ship = player.Ship();
    ship.Hp = fought.Hp;
    ship.UpdateDate = Core::Clock::UtcNow();
    player.Touch(ship);
    for (const std::shared_ptr<Room>& room : Each(fought.Rooms)) {
        RoomLayout* const place = ship.FindRoomLayout(room->Id);
        if (!place || !room->RoomLayout) continue;
        place->AmmoLayout = room->RoomLayout->AmmoLayout;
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

// A side's part in the result: its trophies, its counters and what it won.
static void HandOutShare(Player& player, const BattleShip& side, const std::set<int>& fallen, bool isAttacker,
                         bool isWon, bool isLost) {
    ORVUser& user = player.Touch(player.User());
    ParseObject win = ParseObject::Parse(side.WinRewards), loss = ParseObject::Parse(side.LoseRewards);
    if (isAttacker) ++(isWon ? user.PVPAttackWins : isLost ? user.PVPAttackLosses : user.PVPAttackDraws);
    else ++(isWon ? user.PVPDefenceWins : isLost ? user.PVPDefenceLosses : user.PVPDefenceDraws);
    user.WinStreak = isWon ? std::max(user.WinStreak, 0) + 1 : isLost ? std::min(user.WinStreak, 0) - 1 : 0;
    if (isWon) {
        Teach(player, win.Xp(), fallen);
        win.OptionalXp.reset();
        Receive(player, win);
    }
    if (isLost) user.Trophy = std::max(user.Trophy - loss.Trophy(), 0);
    user.HighestTrophy = std::max(user.HighestTrophy, user.Trophy);
    user.FairTrophy = user.Trophy;
    CountBattle(player, isWon, isLost, isWon ? win.Trophy() : -loss.Trophy());
    if (isWon) Progress(player, isAttacker ? ObjectiveType::WinPVPBattles : ObjectiveType::DefensePVPBattles);
}

static std::string TellDefender(const ORVUser& attacker, bool isWon) {
    return attacker.UserNameOnly() + (isWon ? " attacked your ship and won." : " attacked your ship in vain.");
}

static void HandOutResult(Realm& realm, BattleBook& book, const std::set<int>& fallen, FinalizeBattleResponse& result) {
    const OutcomeType outcome = book.Battle->OutcomeType;
    const bool hasAttackerWon = outcome == OutcomeType::AttackerWon,
               hasDefenderWon = outcome == OutcomeType::DefenderWon;
    for (const std::shared_ptr<BattleShip>& side : *book.Battle->BattleShips) {
        Player& player = realm.PlayerOf(side->UserId.value_or(0));
        const bool isAttacker = side->GroupIndex == static_cast<int>(ShipGroupType::Attacking);
        const bool isPirate = player.User().UserType == UserType::Mission;  // as weak for whoever comes next
        if (!isPirate)
            HandOutShare(player, *side, fallen, isAttacker, isAttacker ? hasAttackerWon : hasDefenderWon,
                         isAttacker ? hasDefenderWon : hasAttackerWon);
        result.OtherShipTrophies.Set(side->ShipId, player.User().Trophy);
        if (isAttacker || isPirate || book.Battle->BattleType == BattleType::OnlinePVP) continue;
        player.Touch(player.Ship()).ImmunityDate = Core::Clock::UtcNow().AddMinutes(Battle::ImmunityMinutes);
        SendMail(player, TellDefender(realm.PlayerOf(book.UserId).User(), hasAttackerWon));
    }
}

// Orders in a live battle take effect after they were given, so its course stands once the clock has reached its end.
static void RequireNobodyCanTurnIt(const Battle& fought) {
    if (fought.BattleType != BattleType::OnlinePVP) return;
    const double length = static_cast<double>(fought.FrameNumberBattleEnds) / Battle::FramesPerSecond;
    Require(fought.BattleDate.AddSeconds(length) <= Core::Clock::UtcNow(), "This battle is still being fought.");
}

// Gives the ids of the crew who fell and learn nothing from it.
static std::set<int> Fight(Realm& realm, BattleBook& book) {
    std::set<int> fallen;
    const BattleDetails details = ReadDetails(realm, book);
    const std::shared_ptr<Battle> battle = Core::FromJson<Battle>(book.Battle->ToJson());
    battle->Commands = Core::ToJson(book.Commands);
    if (battle->BattleType == BattleType::GroundBattle) {
        GroundBattleLogic logic(battle, details);
        logic.Run();
    } else {
        GameLogic logic(battle, details);
        logic.Run();
        RequireNobodyCanTurnIt(*battle);
        const GameState& state = logic.State();
        BringHome(realm.PlayerOf(book.UserId), *state.AttackingPlayers.front()->Ship());
        if (!state.ShouldAddXpToDeadCharacters())
            for (const auto& [shipId, side] : state.GamePlayers)
                for (const std::shared_ptr<Character>& member : side->Ship()->DeadCharacters) fallen.insert(member->Id);
        // Who was not there to fight finds the ship as it was.
        if (battle->BattleType == BattleType::OnlinePVP)
            BringHome(realm.PlayerOf(state.DefendingPlayers.front()->User()->Id),
                      *state.DefendingPlayers.front()->Ship());
    }
    const bool isOpen = battle->OutcomeType == OutcomeType::Playing || battle->OutcomeType == OutcomeType::Waiting;
    book.Battle->OutcomeType = isOpen ? OutcomeType::Draw : battle->OutcomeType;
    book.Battle->BattleEndFrame = battle->FrameNumberBattleEnds;
    book.Battle->BattleEndDate = Core::Clock::UtcNow();
    book.Battle->Commands = battle->Commands;
    return fallen;
}

FinalizeBattleResponse Conclude(Realm& realm, BattleBook& book, int userId) {
    Player& player = realm.PlayerOf(userId);
    FinalizeBattleResponse result;
    if (book.IsOver()) {
        Core::ReadJson(book.Answer, result);
    } else {
        for (const auto& side : *book.Battle->BattleShips)
            if (side->UserId) book.RanksBefore.Set(*side->UserId, TrophyRankOf(realm, *side->UserId));
        const std::set<int> fallen = Fight(realm, book);
        const bool isWon = book.Battle->OutcomeType == OutcomeType::AttackerWon;
        if (book.UserMissionId) result.StoryNodes = AfterBattle(player, book, isWon);
        else HandOutResult(realm, book, fallen, result);
        result.ImpactedUserData = nullptr;
        book.Answer = result.ToJson();
        realm.Battles.Touch(book);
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

void ConcludeAbandoned(Realm& realm, int userId) {
    constexpr double patience = 10;  // minutes
    const DateTime now = Core::Clock::UtcNow();
    std::vector<int> abandoned;
    for (const auto& [id, book] : realm.Battles.All()) {
        // Who comes back in the middle of a live battle does not end it for the other.
        const bool isAlone = book->Battle->BattleType != BattleType::OnlinePVP;
        const bool isLeft = (isAlone && book->UserId == userId) || book->Battle->BattleDate.AddMinutes(patience) < now;
        if (book->IsAccepted && !book->IsOver() && isLeft) abandoned.push_back(id);
    }
    // Each for itself: one that cannot be fought any more must not keep its player out of the game.
    for (const int battleId : abandoned) {
        BattleBook& book = *realm.Battles.Find(battleId);
        try {
            Conclude(realm, book, book.UserId);
        } catch (const std::exception& error) {
            Core::LogError("Battle " + std::to_string(battleId) + " is given up: " + error.what());
            realm.Forget();
            ForgetBattle(realm, *realm.Battles.Find(battleId));
        }
        for (Player* player : realm.Commit()) player->TakeChanges();
    }
}

}  // namespace LocalServer
