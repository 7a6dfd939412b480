#include "LocalServer/Somebody.h"

#include "Core/Strings.h"
#include "LocalServer/Market.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Speaker.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/Apis/GalaxyMessages.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Apis/MissionMessages.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/ItemTypes.h"

namespace LocalServer {

Somebody::Somebody(TrialServer& server, PeopleReport& report, const LocalServer::Habits& habits, std::string name)
    : Habits(habits), Name(std::move(name)), _server(server), _report(report), _dice(Core::Random::Any().NextBits()) {}

Engine::WaitFor Somebody::Pause(double seconds) {
    return {[&server = _server, seconds](const Engine::Resumable& state) {
        server.After(seconds, [state] { Engine::RoutineState::Resume(state); });
    }};
}

// ---- An evening ----

void Somebody::Play() { _evening = SpendEvening(); }

void Somebody::LoseConnection() {
    _evening.Stop(), _fight.Stop();
    _games.clear();
}

Engine::Routine Somebody::SpendEvening() {
    SignIn();
    ReadMails();
    CollectRewards();
    KeepHouse();
    co_await Pause(60);
    GoToMarket();
    Talk();
    MeetFleet();
    Travel();
    for (int fight = 0; fight < Habits.Fights; ++fight) {
        Ask(HeartbeatRequest());
        co_await (_fight = Fight());
        CollectRewards();
        KeepHouse();
        co_await Pause(60 + _dice.Next(120));
    }
    if (Helper || _dice.Next(3) == 0) co_await (_fight = FightLive());
    KeepHouse();
    Ask(HeartbeatRequest());
    TakeStock(false);
    for (const auto& game : _games) game->Leave();
    _games.clear();
}

void Somebody::SignIn() {
    const std::string deviceKey = Habits.Account + Name;
    for (int device = 0; device < Habits.Devices; ++device) _games.push_back(_server.SignIn(deviceKey));
    _userId = _games.front()->Me().Id();
    if (!Me().HasShip()) ComeAboard();
    for (const auto& game : _games) {
        game->Ask(GetCompleteCurrentUserRequest());
        game->Ask(SubscribeToDefaultChannelsRequest());
    }
    Ask(HeartbeatRequest());
    Ask(ListActiveLeagueSeasonsRequest());
    TakeStock(true);
}

void Somebody::ComeAboard() {
    SetStarshipNameRequest name;
    name.StarshipName = Name;
    Ask(name);
    ChooseShipRequest choice;
    choice.ShipDesignId = _dice.OneOf(FirstHulls())->Id;
    choice.GenderType = _dice.Next(2) ? GenderType::Female : GenderType::Male;
    Ask(choice);
}

void Somebody::TakeStock(bool isFirst) {
    const ORVUser& user = Me().User();
    const int week = Today() / 7;
    if (Weeks.empty() || Weeks.back().Week != week) {
        WeekTally& begun = Weeks.emplace_back();
        begun.Kind = Habits.Kind;
        begun.Week = week;
        begun.People = 1;
        begun.TrophiesBefore = user.Trophy;
    }
    WeekTally& now = Weeks.back();
    now.Evenings += isFirst;
    now.Trophies = user.Trophy;
    now.Korrin = Me().Ship().TotalKorrin();
    now.ShipLevel = Me().Ship().ShipLevel();
    const int raids = user.PVPDefenceWins + user.PVPDefenceLosses + user.PVPDefenceDraws;
    now.Raids += raids - std::exchange(_raids, raids);
    now.RaidsLost += user.PVPDefenceLosses - std::exchange(_raidsLost, user.PVPDefenceLosses);
}

// ---- What has come, and what is reached ----

void Somebody::ReadMails() {
    ArchiveMailsRequest archive;
    for (const std::shared_ptr<Message>& mail : Ask(ListMailsRequest()).Messages)
        if (!mail->IsArchived && (!mail->CarryingItemsArgumentActivity() || mail->IsRewardClaimed()))
            archive.MessageIdsToArchived.push_back(mail->Id);
    Ask(ClaimAllMailRequest());
    if (!archive.MessageIdsToArchived.empty()) Ask(archive);
}

void Somebody::CollectRewards() {
    std::vector<int> tasks, achievements;
    {
        const SpeakerScope speaks(Me());
        for (const auto& [id, task] : Me().Ship().UserTasks)
            if (!task->Collected() && task->IsReadyForCollectReward()) tasks.push_back(id);
        for (const auto& [id, achievement] : Me().Ship().UserAchievements)
            if (!achievement->Collected && achievement->IsCollectable() &&
                OrBlank(achievement->AchievementDesign()).IsAvailable())
                achievements.push_back(achievement->AchievementDesignId);
    }
    for (const int id : tasks) {
        CollectTaskRewardRequest collect;
        collect.TaskId = id;
        Ask(collect);
    }
    for (const int id : achievements) {
        CollectAchievementRewardRequest collect;
        collect.AchievementDesignId = id;
        Ask(collect);
    }
}

void Somebody::KeepHouse() {
    Ask(CollectAllRoomResourcesRequest());
    Ask(RearmAllAmmoRequest());
    std::vector<UpgradeRoomRequest> wishes;
    for (const std::shared_ptr<Room>& room : Each(Me().Ship().Rooms))
        if (const RoomDesign* const next = room->Design().NextUpgradeRoomDesign();
            next && next->MinShipLevel <= Me().Ship().ShipLevel() && !room->UpgradeRoomDesignId &&
            Me().Ship().HasEnoughItems(room->CostToBecome(*next))) {
            UpgradeRoomRequest& wish = wishes.emplace_back();
            wish.RoomId = room->Id;
            wish.UpgradeRoomDesignId = next->Id;
        }
    if (!wishes.empty()) Ask(_dice.OneOf(wishes));
}

// ---- The market ----

void Somebody::GoToMarket() {
    Buy();
    Sell();
}

void Somebody::Buy() {
    const Ship& ship = Me().Ship();
    int left = 2;
    for (const std::shared_ptr<Sale>& sale : Ask(ListMarketSalesRequest()).ActiveSales) {
        if (left < 1) return;
        const int usual = std::max(OrBlank(sale->SaleItemDesign()).MarketPrice, 1);
        if (sale->SellerShipId == ship.Id || sale->KorrinValue > ship.TotalKorrin() / 4 ||
            sale->KorrinValue > usual * 130 / 100)
            continue;
        BuyItemRequest buy;
        buy.SaleId = sale->Id;
        buy.Quantity = 1;
        if (!Ask(buy).IsSuccess()) return;
        --left;
    }
}

// Most ask about the usual price.
void Somebody::Sell() {
    const std::vector<std::shared_ptr<Item>> items = Each(Me().Ship().Items);
    for (const std::shared_ptr<Item>& item : items) {
        const ItemDesign* const design = item->ItemDesign();
        const bool isGoods = design && design->Flags & static_cast<int>(ItemDesignFlagType::AllowTrading);
        if (!isGoods || item->QuantityAvailable() < 2 || _dice.Next(3)) continue;
        SellItemRequest sell;
        sell.ItemId = item->Id;
        sell.Quantity = 1 + _dice.Next(item->QuantityAvailable() / 2);
        sell.PricePerItem = Habits.Trick == Trick::AsksMost || Helper
                                ? HighestPrice(*design, sell.Quantity)
                                : std::max(design->MarketPrice * (80 + _dice.Next(40)) / 100, 1);
        if (!Ask(sell).IsSuccess()) return;
    }
}

// ---- Other people ----

void Somebody::Talk() {
    SendMessageToChannelRequest say;
    say.ChannelName = ChannelNameHelper::RedisPublicChannel();
    say.Text = "Good evening from " + Name + ", on day " + std::to_string(Today());
    Ask(say);
    for (const std::shared_ptr<Friend>& link : std::vector(Each(Me().Desk().Friends)))
        if (link->FriendType == FriendType::Approval) {
            AcceptFriendRequestRequest accept;
            accept.FriendUserId = link->FriendUserId;
            Ask(accept);
        }
    const Somebody& other = *_dice.OneOf(Others);
    if (!other.IsKnown() || &other == this) return;
    SendPrivateChatRequest letter;
    letter.ToUserId = other._userId;
    letter.Text = "Hello " + other.Name + ". How is your ship?";
    Ask(letter);
    if (LinkTo(Me(), other._userId)) return;
    AddFriendRequest befriend;
    befriend.FriendUserId = other._userId;
    Ask(befriend);
}

void Somebody::MeetFleet() {
    if (!Me().Ship().HasRoomOfType(RoomType::Council)) return;
    const ORVUser& user = Me().User();
    if (!user.AllianceId) return FindFleet();
    if (!IsMember(user)) return;
    if (AlliancePermissions(user.AllianceMembership).canApprove) WelcomeApplicants();
    LendAndBorrow();
    if (_dice.Next(40) == 0) Ask(LeaveAllianceRequest());
}

void Somebody::FindFleet() {
    constexpr int cost = 1500;
    if (Me().Ship().TotalKorrin() > 2 * cost && _dice.Next(2)) {
        CreateAllianceRequest found;
        found.AllianceName = Name + "'s fleet";
        found.AllianceSpriteId = 1;
        found.RequiresApproval = _dice.Next(2);
        Ask(found);
        return;
    }
    ListAlliancesByRankingRequest list;
    list.Take = 50;
    std::vector<int> open;
    for (const std::shared_ptr<Alliance>& fleet : Ask(list).Alliances)
        if (fleet->MinTrophyRequired <= Me().User().Trophy && fleet->QualifyMemberCount < fleet->MaxMemberCount)
            open.push_back(fleet->Id);
    if (open.empty()) return;
    JoinAllianceRequest join;
    join.AllianceId = _dice.OneOf(open);
    Ask(join);
}

void Somebody::WelcomeApplicants() {
    for (const Player* other : MembersOf(_server.Realm(), *Me().User().AllianceId, true))
        if (!IsMember(other->User())) {
            ApproveApplicantRequest approve;
            approve.ApplicantUserId = other->Id();
            Ask(approve);
        }
}

void Somebody::LendAndBorrow() {
    int lent, most;
    if (Me().Ship().CanDonateCrewToAlliance(lent, most))
        for (const std::shared_ptr<Character>& member : Each(Me().Ship().Characters)) {
            if (member->IsCaptain() || !member->IsOwnCrewNotDonated() || _dice.Next(4)) continue;
            DonateCharacterRequest lend;
            lend.CharacterId = member->Id;
            Ask(lend);
            break;
        }
    ListCharactersGivenInAllianceRequest list;
    list.Take = 20;
    for (const std::shared_ptr<Character>& member : Ask(list).Characters)
        if (member->OwnerShipId != Me().Ship().Id && Me().Ship().BorrowedCharacters().empty()) {
            BorrowCharacterRequest borrow;
            borrow.CharacterId = member->Id;
            Ask(borrow);
            return;
        }
}

void Somebody::Travel() {
    const Ship& ship = Me().Ship();
    if (ship.IsTravelling() || _dice.Next(3)) return;
    GetNearbyShipsRequest look;
    look.StarSystemId = ship.StarSystemId;
    Ask(look);
    GoToRequest go;
    go.TargetPlanetId = _dice.OneOf(Planet::GetPlanetByStarSystemId(ship.StarSystemId))->Id;
    if (go.TargetPlanetId != ship.CurrentPlanetId) Ask(go);
}

// ---- Fights ----

static constexpr double LongestBattle = 185;  // seconds

// Without power no gun fires.
ManualCommandBook Somebody::OrdersToLose() const {
    std::vector<Command> orders;
    for (const std::shared_ptr<Room>& room : Each(Me().Ship().Rooms)) {
        if (room->RoomType() != RoomType::Weapon) continue;
        Command& order = orders.emplace_back();
        order.CommandType = BattleCommandType::SetPower;
        order.RoomId = room->Id;
        order.Frame = 1;
    }
    ManualCommandBook book;
    book.Set(Me().Ship().Id, orders);
    return book;
}

Engine::Routine Somebody::Fight() {
    constexpr int mostSearches = 5;
    WeekTally& week = Weeks.back();
    AcceptBattleRequest accept;
    for (int search = 0; search < mostSearches; ++search) {
        const auto found = Ask(OfflineMatchMakingRequest());
        if (!found.IsSuccess()) {
            ++week.InVain;
            _report.Break(Promise::FindsFights, Today(), Name, found.ErrorMessage.Value());
            co_return;
        }
        accept.BattleId = found.Battle->Id;
        const int own = found.BattleShipDetails.front()->Ship->ShipLevel(),
                  other = found.BattleShipDetails.back()->Ship->ShipLevel();
        co_await Pause(5 + _dice.Next(40));
        if (Habits.Trick == Trick::Flees && other >= own && search + 1 < mostSearches) {
            RejectBattleRequest reject;
            reject.BattleId = accept.BattleId;
            Ask(reject);
            continue;
        }
        if (const auto begun = Ask(accept); begun.IsSuccess()) {
            week.Stakes += ParseObject::Parse(begun.Battle->BattleShips->front()->WinRewards).Trophy();
            if (other > own + 1) ++week.TooStrong;
            break;
        }
        ++week.InVain;
        accept.BattleId = 0;
    }
    if (!accept.BattleId) co_return;
    co_await Pause(LongestBattle);
    FinalizeBattleRequest end;
    end.BattleId = accept.BattleId;
    if (Habits.Trick == Trick::LosesOften && ++_fights % 3 == 0) end.ManualCommands = OrdersToLose();
    const auto result = Ask(end);
    if (result.IsSuccess()) week.Count(result.OutcomeType);
}

// Whoever looks for a duel at the same time comes to it.
Engine::Routine Somebody::FightLive() {
    constexpr double patience = 30;
    if (!Ask(OnlineMatchMakingRequest()).IsSuccess()) co_return;
    co_await Pause(patience);
    std::shared_ptr<One2OneMatchmakingReadyResponse> ready;
    for (const auto& game : _games)
        if (!ready) ready = game->Heard<One2OneMatchmakingReadyResponse>(WssMessageType::One2OneOnlineReady);
    if (!ready) {
        Ask(CancelOne2OneMatchMakingRequest());
        co_return;
    }
    BattleSceneLoadedRequest loaded;
    loaded.BattleId = ready->Battle->Id;
    Ask(loaded);
    co_await Pause(patience + LongestBattle);
    FinalizeBattleRequest end;
    end.BattleId = loaded.BattleId;
    Ask(end);
}

}  // namespace LocalServer
