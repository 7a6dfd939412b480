/*
 * Plays random deeds of two captains against a local TestServer and checks after each that no
 * goods came from nowhere or got lost. A deed sends its requests and returns an Effect, which says
 * how much may be gained and whether something may be spent. DoSomething then has LookAround fetch
 * the state again and lets Compare weigh the old totals against the new ones. Goods in mails and
 * on the market are kept apart in _rest, so that moving them about leaves the sums as they were.
 * The test at the end repeats this until its time is up, and stops at the first step with a
 * failure.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdlib>

#include "Core/Random.h"
#include "LocalServer/TestServer.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/CharacterMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/GalaxyMessages.h"
#include "SharedModel/Apis/ItemMessages.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Apis/MissionMessages.h"
#include "SharedModel/Apis/ResearchMessages.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Apis/ShopMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"
#include "SharedModel/Models/Designs/CraftRecipeDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/UserMission.h"
#include "SharedModel/World.h"

namespace LocalServer {
namespace {

using namespace SharedModel;

// Two captains who do whatever one can do, at random and often wrongly, each with two games at once. Now and then one
// of them makes an account, only to take from it. What they own together changes by what the rules say, and by nothing
// else.
class Havoc {
public:
    // Both games of a captain use one account, as the second is opened with the DeviceKey of the
    // first. LookAround comes last because it fills the User of each captain, from which every
    // deed chooses its rooms, items and crew.
    Havoc(TestServer& server, uint64_t seed) : _server(server), _chance(seed) {
        LoadWorld(CONTENT_DIR "/designs");
        for (Captain& captain : _captains) {
            const std::string account = &captain == &_captains[0] ? "captain:" : "admiral:";
            captain.Games.push_back(std::make_unique<TestPlayer>(server, account + Core::NewGuid()));
            captain.Games.push_back(std::make_unique<TestPlayer>(server, captain.Games.front()->DeviceKey));
            Prepare(*captain.Games.front());
        }
        SailToTheStory(*_captains[1].Games.front());
        LookAround();
    }

    // One step: a captain is drawn, and one time in twelve there is only sleep, which keeps books
    // of its own. Otherwise one deed is done and both ships are checked.
    void DoSomething() {
        _me = &_captains[static_cast<size_t>(_chance.Next(2))];
        // Seven times in eight the sleep stays under half an hour, otherwise it may last up to 25
        // hours, long enough for limits that count by the day to run out.
        if (_chance.Next(12) == 0) return Sleep(_chance.Next(_chance.Next(8) ? 1800 : 90'000));
        // A method that stands here twice is drawn twice as often. Done and Refused count by place
        // in this table, so the two entries of OrderAmmo have separate counts, at 0 and at 1.
        static constexpr Effect (Havoc::* deeds[])() = {
            &Havoc::OrderAmmo,  &Havoc::OrderAmmo,   &Havoc::DiscardAmmo, &Havoc::Rearm,       &Havoc::RushAmmo,
            &Havoc::BuildRoom,  &Havoc::UpgradeRoom, &Havoc::CancelWork,  &Havoc::RushWork,    &Havoc::StoreRoom,
            &Havoc::MoveRoom,   &Havoc::MoveRoom,    &Havoc::SwapRooms,   &Havoc::Collect,     &Havoc::Collect,
            &Havoc::BuyLayout,  &Havoc::SaveLayout,  &Havoc::LoadLayout,  &Havoc::LoadLayout,  &Havoc::MoveModule,
            &Havoc::MoveModule, &Havoc::Dress,       &Havoc::Undress,     &Havoc::MoveCrew,    &Havoc::Sell,
            &Havoc::BuyOffer,   &Havoc::TakeBack,    &Havoc::ReadMail,    &Havoc::BuyResource, &Havoc::BuyThing,
            &Havoc::ThrowAway,  &Havoc::MakeThing,   &Havoc::Fight,       &Havoc::Repair,      &Havoc::TakeGift,
            &Havoc::BuyOfToday, &Havoc::Refill,      &Havoc::RushMaking,  &Havoc::Archive,     &Havoc::DropLayout,
            &Havoc::TakeReward, &Havoc::SendDrone,   &Havoc::Learn,       &Havoc::Research,    &Havoc::ChangeHull,
            &Havoc::TellStory,  &Havoc::TellStory,   &Havoc::DropStories, &Havoc::Duel,        &Havoc::Crash,
            &Havoc::SellDear,   &Havoc::SellDear,    &Havoc::BuyCheap,    &Havoc::Duel};
        _deed = static_cast<size_t>(_chance.Next(static_cast<int>(std::size(deeds))));
        // Has to be reset here: a deed that finds nothing to do returns early without asking, and
        // must count as refused.
        _isDone = false;
        const Effect effect = (this->*deeds[_deed])();
        ++(_isDone ? Done : Refused)[_deed];
        // The users are still those of the last look, since the deed itself does not fetch them
        // anew. If it called PassTime, that look is the starting point instead. The shared
        // pointers keep the old users alive while LookAround replaces them.
        const std::vector<std::shared_ptr<ORVUser>> before = Users();
        const Sums held = _rest;
        LookAround();
        // Both totals are taken at the same Now(), so what rooms made since the last look is on
        // both sides and cancels out. A refused deed is held to an empty Effect, whatever it
        // returned: it may neither give nor take.
        Compare(Total(before, held), Total(Users(), _rest), _isDone ? effect : Effect());
        for (const Captain& captain : _captains) ExpectInOrder(*captain.User->Ship);
    }

    // By place in the table of deeds. Sleep is not counted.
    std::map<size_t, int> Done, Refused;
    int Raids = 0;  // of neighbours, while a captain was away

private:
    using Sums = std::map<int, int64_t>;  // by item design
    struct Captain {
        // The first one does the looking and the duels; Ask draws either of them, so the server
        // gets requests for one account from two games.
        std::vector<std::unique_ptr<TestPlayer>> Games;
        // A snapshot, replaced by each LookAround. It does not change when a request succeeds.
        std::shared_ptr<ORVUser> User;
        std::map<DateTime, int> Told;                     // how often the story, by day
        std::vector<std::pair<DateTime, int64_t>> Gifts;  // in korrin, of strangers
        std::vector<DateTime> PaidDuels;
    };
    // What may come out of nothing, and whether something may be spent. A refusal has none.
    struct Effect {
        // An upper bound for each item design, not an exact amount. Deeds with an uncertain
        // outcome put in all that might come of them.
        ParseObject Gain;
        // If false, no item may become less, apart from the rounding of gas and mineral. If true,
        // there is no lower bound for any item.
        bool IsSpending = false;
    };

    // The clock of the server as seen from here: real time plus all that was skipped. It is right
    // only as long as each PassTime of the server is also added to _passed.
    DateTime Now() const { return Core::Clock::UtcNow().AddSeconds(_passed); }
    // Looks around at once, so that the snapshots and _rest belong to the new time. References
    // into the old snapshots end here.
    void PassTime(double seconds) {
        _server.PassTime(seconds);
        _passed += seconds;
        LookAround();
    }

    // Rooms work on, and battles end: those that were left, and those of neighbours who found nobody at home.
    void Sleep(double seconds) {
        const DateTime begin = Now();
        const std::vector<std::shared_ptr<ORVUser>> before = Users();
        const Sums held = _rest;
        const auto battlesOf = [](Captain& captain) {
            return captain.Games.front()->Ask(QueryBattleHistoryRequest()).Battles;
        };
        // Battles from before the sleep are already in the books. A battle between the two
        // captains is in both histories; as its Id goes into the set the first time it is met, it
        // is counted once.
        std::set<int> known;
        for (Captain& captain : _captains)
            for (const auto& battle : battlesOf(captain)) known.insert(battle->Id);
        PassTime(seconds);
        Effect effect;
        for (Captain& captain : _captains) {
            for (const auto& battle : battlesOf(captain)) {
                if (!known.insert(battle->Id).second) continue;
                effect.IsSpending = true;
                // Uses the users from before the sleep, because what may break is what they owned
                // then.
                effect.Gain.Add(EffectOf(*battle, before).Gain);
                Raids += battle->BattleShips->back()->UserId == captain.User->Id;
            }
            // Goods that arrived by mail since the sleep began are a gain allowed to everybody.
            // Without a new battle IsSpending stays false, so a quiet night may cost nothing.
            for (const auto& mail : captain.Games.front()->Ask(ListMailsRequest()).Messages)
                if (mail->MessageDate >= begin) effect.Gain.Add(mail->ActivityArgument);
        }
        // Lies beyond the table of deeds, so that a failure during sleep can be told apart in the
        // message.
        _deed = 1000;
        // The evening is also reckoned at the present Now(): the old rooms are credited with what
        // they would have made by morning.
        Sums evening = Total(before, held), morning = Total(Users(), _rest);
        // Gas and mineral have to leave both sums. If they were missing only in the evening, all
        // of the morning's stock would look like a gain; if only in the morning, like a loss.
        if (!std::ranges::all_of(before, [](const auto& user) { return IsAtRest(*user->Ship); }))
            for (Sums* const sums : {&evening, &morning})
                sums->erase(Constant::GAS_ITEM_DESIGN_ID), sums->erase(Constant::MINERAL_ITEM_DESIGN_ID);
        Compare(evening, morning, effect);
    }
    // What is finished meanwhile makes more, and may change what ammunition is worth.
    static bool IsAtRest(const Ship& ship) {
        // Havoc has a method called Research too, but before :: only types and namespaces are
        // looked up, so Research::ResearchState still means the model.
        return !ship.UpgradeShipDesignId &&
               std::ranges::none_of(
                   *ship.Researches, [](auto state) { return state == ResearchState::Researching; },
                   &Research::ResearchState) &&
               std::ranges::all_of(ship.ActiveLayout()->RoomLayouts(),
                                   [](const auto& entry) { return !entry.second->HasBuilders(); });
    }

    // Places for layouts, a stall on the market, what recycling takes, and modules.
    void Prepare(TestPlayer& game) {
        // Called for the first captain before the second has any game. For that reason it must not
        // look around.
        EXPECT_TRUE(game.Ask(ResearchShipLayoutRequest()).IsSuccess());
        for (const int researchId : {80, 10041, 10101}) {
            AddResearchByPointRequest research;
            research.ResearchDesignId = researchId;
            game.Ask(research);  // the admiral knows some of it
            // Goes to the server directly and adds to _passed by hand. Havoc::PassTime would call
            // LookAround, which takes Games.front() of both captains, and the second has none yet
            // the first time.
            _server.PassTime(600);
            _passed += 600;
        }
        // One of each module and five of each piece of equipment priced below 10: at 9 it is
        // bought five times, at 10 not at all. What has no price above 0 is skipped. Answers are
        // not checked, so a purchase that is refused does no harm here.
        for (const ItemDesign* const item : ItemDesign::AllDesignsList()) {
            PurchaseFromShopRequest buy;
            buy.ItemDesignId = item->Id;
            const bool isIngredient = item->ItemType == ItemType::Equipment && item->OurPrice < 10;
            const int count = item->ItemType == ItemType::Module ? 1 : isIngredient ? 5 : 0;
            for (int i = 0; i < count && item->OurPrice > 0; ++i) game.Ask(buy);
        }
    }

    // Here both captains have their games, but nothing needs the snapshots yet, so time passes
    // without a look. A whole day goes by after each trip before the next is asked for.
    void SailToTheStory(TestPlayer& game) {
        for (const int planetId : {60, 81}) {
            GoToRequest trip;
            trip.TargetPlanetId = planetId;
            EXPECT_TRUE(game.Ask(trip).IsSuccess()) << planetId;
            _server.PassTime(86400);
            _passed += 86400;
        }
    }

    // ---- The books ----

    std::vector<std::shared_ptr<ORVUser>> Users() const { return {_captains[0].User, _captains[1].User}; }

    // Fetches everything anew for both captains, also for the one who did nothing, since a deed of
    // one can change what the other owns. _rest is emptied first, or the goods would add up from
    // look to look.
    void LookAround() {
        _rest.clear();
        for (Captain& captain : _captains) {
            TestPlayer& game = *captain.Games.front();
            const GetCompleteCurrentUserResponse home = game.Ask(GetCompleteCurrentUserRequest());
            captain.User = home.User;
            // A plain pointer back to the owner, valid only as long as this User lives. Whoever
            // keeps the ship must keep the user too, as the vectors from Users() do.
            captain.User->Ship->User = captain.User.get();
            if (const auto& tasks = home.ImpactedUserData->UpdatedUserTasks) captain.User->Ship->UserTasks = *tasks;
            // Mails whose reward was claimed are left out, because those goods are in the ship
            // already and would count twice.
            for (const auto& mail : game.Ask(ListMailsRequest()).Messages)
                if (!mail->IsRewardClaimed()) Add(_rest, ParseObject::Parse(mail->ActivityArgument));
            // If 5 of 8 pieces are put up for sale, the ship shows 3 and _rest shows 5; the sum is
            // still 8.
            for (const auto& sale : game.Ask(ListOwnedMarketSalesRequest()).ActiveSales)
                _rest[*sale->ItemDesignId] += sale->Quantity;
        }
    }
    static void Add(Sums& sums, const ParseObject& goods) {
        for (const ParseEntity& entry : goods.Items) sums[entry.designId] += entry.count;
    }
    // Ammunition counts as what it has cost, and what rooms have made as if it were collected.
    Sums Total(const std::vector<std::shared_ptr<ORVUser>>& users, Sums sums) const {
        // The sums come in as a copy of what is in mails and on sale, and the ships are added on
        // top. With 30 gas in a mail, 100 in the ship and 20 in a room the total is 150, and it
        // stays 150 when the room is emptied into the ship.
        const DateTime now = Now();
        for (const std::shared_ptr<ORVUser>& user : users) {
            const Ship& ship = *user->Ship;
            for (const std::shared_ptr<Item>& item : *ship.Items) sums[item->ItemDesignId] += item->Quantity;
            Add(sums, ship.ActiveLayout()->PriceOfAmmo());
            for (const std::shared_ptr<Room>& room : *ship.Rooms) {
                // A room that is not built makes nothing as time goes on, so only the amount
                // stored with it counts.
                const int made = ship.IsBuilt(*room) ? room->ManufacturedBy(now) : room->Manufactured;
                if (const int designId = ProductOf(*room)) sums[designId] += made;
            }
        }
        return sums;
    }
    // Returns 0 for a room that makes neither gas nor mineral; callers take that as nothing to
    // count.
    static int ProductOf(const Room& room) {
        const ItemType made = room.Design().ManufactureType;
        return made == ItemType::Gas       ? Constant::GAS_ITEM_DESIGN_ID
               : made == ItemType::Mineral ? Constant::MINERAL_ITEM_DESIGN_ID
                                           : 0;
    }
    // Takes the later sums by value because it adds to them. The books are of both captains
    // together, so what passes from one to the other does not show.
    void Compare(const Sums& before, Sums after, const Effect& effect) const {
        constexpr int64_t rounding = 15;  // of what rooms make
        // An item that is gone completely has no entry afterwards. With a 0 put in, 3 before and
        // none after gives a gain of -3 instead of being passed over.
        for (const auto& [designId, count] : before) after.try_emplace(designId, 0);
        for (const auto& [designId, count] : after) {
            const auto held = before.find(designId);
            const int64_t gain = count - (held == before.end() ? 0 : held->second);
            const bool isMade =
                designId == Constant::GAS_ITEM_DESIGN_ID || designId == Constant::MINERAL_ITEM_DESIGN_ID;
            // A negative count in Gain is taken as 0, so it never demands a loss. If 200 gas are
            // allowed, a gain of 215 passes and 216 fails; for other items there is no margin.
            EXPECT_LE(gain, std::max(effect.Gain.ItemCount(designId), 0) + (isMade ? rounding : 0))
                << "deed " << _deed << ", item " << designId;
            if (!effect.IsSpending)
                EXPECT_GE(gain, isMade ? -rounding : 0) << "deed " << _deed << ", item " << designId;
        }
    }
    // Returns void because ASSERT_TRUE leaves the function with a plain return. Checks the active
    // layout, not the saved ones.
    static void ExpectInOrder(const Ship& ship) {
        std::set<std::pair<int, int>> cells;
        for (const auto& [roomId, place] : ship.ActiveLayout()->RoomLayouts()) {
            const Room* const room = ship.GetRoom(roomId);
            ASSERT_TRUE(room);
            // The set refuses a cell that is already in it, which shows that two rooms overlap.
            for (const GridCell cell : LayoutRecord::BuildLayoutCoordinates(
                     place->Row, place->Column, room->Design().Rows, room->Design().Columns))
                EXPECT_TRUE(cells.emplace(cell.Row, cell.Column).second) << "two rooms on one cell";
        }
        for (const std::shared_ptr<Item>& item : *ship.Items) {
            EXPECT_GE(item->Quantity, 0);
            // Available is what remains after use, so a number below 0 means that more pieces are
            // in rooms, or worn by the crew, than the ship owns.
            EXPECT_GE(item->GetAvailableQuantity(*ship.ActiveLayout()), 0) << "a module too many";
            EXPECT_GE(item->GetAvailableQuantity(ship.GetCharacterLayouts()), 0) << "worn twice";
        }
    }

    // ---- The deeds ----

    const Ship& Mine() const { return *_me->User->Ship; }
    // The list must not be empty, as there would be no valid index to draw. The result refers into
    // the list, so the list has to outlive it.
    template <class T>
    const T& Any(const std::vector<T>& list) {
        return list[static_cast<size_t>(_chance.Next(static_cast<int>(list.size())))];
    }
    // Comes from the last snapshot. After PassTime or LookAround the reference must not be used
    // any more.
    const Room& AnyRoom() { return *Any(*Mine().Rooms); }
    const Item& AnyItem() { return *Any(*Mine().Items); }
    // Sends by either game of the captain, and half the time with a clock that is off by up to 25
    // hours. Each call overwrites _isDone, so in a deed with several requests the last one
    // decides, unless the deed sets it afterwards.
    template <class Request>
    typename Request::Response Ask(Request request) {
        // By a clock that may be wrong.
        request.ApiRequestBase::ClientDateTime =
            Core::Clock::UtcNow().AddSeconds(_passed + (_chance.Next(2) ? _chance.Next(-90'000, 90'000) : 0));
        auto response = Any(_me->Games)->Ask(request);
        _isDone = response.IsSuccess();
        return response;
    }
    // Takes whatever room comes up, suited or not. Many of these requests should be refused, and
    // then the books may not move.
    template <class Request>
    Effect AskWithRoom(Request request, Effect effect) {
        request.RoomId = AnyRoom().Id;
        // The comma sends the request first, drops the answer and returns the effect. Many deeds
        // below are written this way; whether it worked is left in _isDone.
        return Ask(request), effect;
    }

    // No gain and no spending, although goods are used up: Total counts ammunition at its price,
    // so an order only changes the form of what is owned.
    Effect OrderAmmo() {
        BuyMissileRequest order;
        std::vector<const Room*> armories;
        for (const std::shared_ptr<Room>& room : *Mine().Rooms)
            if (room->Design().CanManufactureAmmo() || room->Design().IsCarryingSingleAmmo())
                armories.push_back(room.get());
        // Nothing was asked, so _isDone is still false and the deed counts as refused.
        if (armories.empty()) return {};
        const Room& room = *Any(armories);
        const auto offers = room.Design().AvailableItemDesigns(Mine().Researches);
        if (offers.empty()) return {};
        const RoomLayout* const place = Mine().FindRoomLayout(room.Id);
        const ItemDesign& wanted = *Any(offers);
        // A room that is not in the active layout has no place, and then nothing is queued.
        const int queued = place && place->AmmoLayout ? place->AmmoLayout->AmmoManufacture.ItemCount(wanted.Id) : 0;
        order.RoomId = room.Id;
        // Names the queue as it should be, not what is added: with 3 queued and 5 drawn it says 8.
        // Drawing 0 repeats the present queue.
        order.ItemDesignString = ParseObject().AddItemReward(wanted.Id, queued + _chance.Next(8)).ToParseString(false);
        return Ask(order), Effect();
    }
    // As ammunition is in the books at its price, whatever is discarded has to come back in full,
    // or Compare finds a loss.
    Effect DiscardAmmo() {
        const Room& room = AnyRoom();
        const RoomLayout* const place = Mine().FindRoomLayout(room.Id);
        if (!place || !place->AmmoLayout) return {};
        ParseObject left = place->AmmoLayout->TotalAmmo();
        // What shall remain of each kind, from nothing up to all of it.
        for (ParseEntity& entry : left.Items) entry.count = _chance.Next(entry.count + 1);
        CancelMissileRequest discard;
        discard.RoomId = room.Id;
        discard.ItemDesignString = left.ToParseString(false);
        return Ask(discard), Effect();
    }
    Effect Rearm() {
        if (_chance.Next(2)) return Ask(RearmAllAmmoRequest()), Effect();
        return AskWithRoom(RearmAmmoRequest(), Effect());
    }
    Effect RushAmmo() { return AskWithRoom(SpeedUpBuildingMissilesUsingCreditsRequest(), {.IsSpending = true}); }

    Effect BuildRoom() {
        BuyRoomRequest build;
        // Draws until design and place fit together. If that fails 500 times, the last draw is
        // sent all the same. Mind the order of CanPlaceIntoShip, which takes the column before the
        // row.
        for (int i = 0; i < 500; ++i) {  // mostly where there is room for it
            build.RoomDesignId = Any(RoomDesign::AllDesignsList())->RootRoomDesignId;
            build.Row = _chance.Next(12);
            build.Column = _chance.Next(20);
            if (Mine().CanPlaceIntoShip(build.RoomDesignId, build.Column, build.Row)) break;
        }
        return Ask(build), Effect{.IsSpending = true};
    }
    // Draws up to 20 times for a room that has a next design within the level of the ship; a blank
    // design has the Id 0. Otherwise the last draw is sent, to be refused.
    Effect UpgradeRoom() {
        UpgradeRoomRequest upgrade;
        for (int i = 0; i < 20; ++i) {
            const Room& room = AnyRoom();
            const RoomDesign& next = OrBlank(room.Design().NextUpgradeRoomDesign());
            upgrade.RoomId = room.Id;
            upgrade.UpgradeRoomDesignId = next.Id;
            if (next.Id && next.MinShipLevel <= Mine().ShipLevel()) break;
        }
        return Ask(upgrade), Effect{.IsSpending = true};
    }
    // The pointers lead into the present snapshot, like those of AnyRoom.
    std::vector<const Room*> Unfinished() const {
        std::vector<const Room*> rooms;
        for (const auto& [roomId, place] : Mine().ActiveLayout()->RoomLayouts())
            if (place->HasBuilders()) rooms.push_back(Mine().GetRoom(roomId));
        return rooms;
    }
    Effect CancelWork() {
        const std::vector<const Room*> rooms = Unfinished();
        if (rooms.empty()) return {};
        const Room& room = *Any(rooms);
        CancelRoomUpgradeRequest cancel;
        cancel.RoomId = room.Id;
        // Half the price comes back: work that cost 300 mineral may return 150. A room that is not
        // becoming another design is reckoned by its own. There is no spending, so cancelling may
        // not cost anything.
        const RoomDesign* const next = RoomDesign::FindById(room.UpgradeRoomDesignId);
        return Ask(cancel), Effect{.Gain = room.CostToBecome(next ? *next : room.Design()) / 2};
    }
    Effect RushWork() {
        const std::vector<const Room*> rooms = Unfinished();
        SpeedUpRoomConstructionUsingCreditsRequest rush;
        // With no work going on, any room is named, so there is also a request with nothing to
        // rush.
        rush.RoomId = rooms.empty() ? AnyRoom().Id : Any(rooms)->Id;
        return Ask(rush), Effect{.IsSpending = true};
    }
    // A full store takes along what the others cannot hold.
    Effect StoreRoom() { return AskWithRoom(RemoveRoomRequest(), {.IsSpending = true}); }
    Effect MoveRoom() {
        MoveRoomRequest move;
        const auto stored = Mine().InventoryRooms();
        // Three times in four a stored room is preferred, if there is one, so that rooms find
        // their way back into the ship. Row and column begin at -1 to ask for places outside the
        // grid too.
        move.RoomId = stored.empty() || _chance.Next(4) == 0 ? AnyRoom().Id : Any(stored)->Id;
        move.Row = _chance.Next(-1, 12);
        move.Column = _chance.Next(-1, 20);
        return Ask(move), Effect();
    }
    Effect SwapRooms() {
        SwapRoomRequest swap;
        // Both may turn out to be the same room.
        swap.RoomId = AnyRoom().Id;
        swap.NewRoomId = AnyRoom().Id;
        return Ask(swap), Effect{.IsSpending = true};
    }
    // What rooms have made is in the totals already, so only the extra is a gain: if a room made
    // 100 and collecting yields 110, it is 10. The sum runs over all rooms even if just one is
    // collected, which is enough for an upper bound.
    Effect Collect() {
        Effect bonus;  // of the neighbours
        const DateTime now = Now();
        for (const std::shared_ptr<Room>& room : *Mine().Rooms)
            if (const int designId = ProductOf(*room); designId && Mine().IsBuilt(*room))
                bonus.Gain.AddItemReward(
                    designId, room->CalculateCollectingResources(Setting(), Mine(), now) - room->ManufacturedBy(now));
        if (_chance.Next(2)) return Ask(CollectAllRoomResourcesRequest()), bonus;
        return AskWithRoom(CollectResourcesRequest(), bonus);
    }

    Effect BuyLayout() { return Ask(BuyShipLayoutRequest()), Effect(); }
    Effect SaveLayout() {
        SaveShipLayoutRequest save;
        save.ShipLayoutId = Any(*Mine().ShipLayouts)->Id;
        return Ask(save), Effect();
    }
    // May also pick the layout in use. Nothing may be gained or lost by it, and ExpectInOrder then
    // looks for rooms that overlap and modules used too often.
    Effect LoadLayout() {
        LoadShipLayoutRequest load;
        load.ShipLayoutId = Any(*Mine().ShipLayouts)->Id;
        return Ask(load), Effect();
    }

    // Here -1 stands for no room. If the module sits in a room, that room is named only half the
    // time, so the server also hears of moves with a wrong origin.
    Effect MoveModule() {
        MoveItemToRoomRequest move;
        const auto modules = Mine().GetAllItemsByType(ItemType::Module);
        if (modules.empty()) return {};
        move.ItemId = Any(modules)->Id;
        move.RoomId = -1;
        for (const auto& [roomId, place] : Mine().ActiveLayout()->RoomLayouts())
            if (std::ranges::count(place->ItemLayouts, move.ItemId, &ItemLayout::Id) && _chance.Next(2))
                move.RoomId = roomId;
        move.ToRoomId = _chance.Next(4) ? AnyRoom().Id : -1;
        return Ask(move), Effect();
    }
    Effect Dress() {
        EquipItemRequest equip;
        equip.CharacterId = Any(*Mine().Characters)->Id;
        // Any item at all, also one that nobody can wear.
        equip.ItemId = AnyItem().Id;
        return Ask(equip), Effect();
    }
    Effect Undress() {
        UnequipItemRequest unequip;
        unequip.CharacterId = Any(*Mine().Characters)->Id;
        const CharacterLayout* const worn = Mine().GetCharacterLayout(unequip.CharacterId);
        // Prefers something the character really wears, or this would hardly ever succeed. With
        // nothing worn, it asks for an item that cannot be taken off.
        unequip.ItemId = worn && !worn->ItemLayouts.empty() ? Any(worn->ItemLayouts).Id : AnyItem().Id;
        return Ask(unequip), Effect();
    }
    Effect MoveCrew() {
        MoveCharacterToRoomRequest move;
        move.CharacterId = Any(*Mine().Characters)->Id;
        move.ToRoomId = _chance.Next(5) ? AnyRoom().Id : -1;
        return Ask(move), Effect();
    }

    Effect Sell() {
        SellItemRequest sell;
        const Item& item = AnyItem();
        sell.ItemId = item.Id;
        // From 0 to one more than there is: with 4 pieces, 0 to 5 are asked for. The goods go from
        // the ship to _rest, so the totals stay the same.
        sell.Quantity = _chance.Next(item.Quantity + 2);
        sell.PricePerItem = _chance.Next(20);
        return Ask(sell), Effect();
    }
    // Asks the game directly and not through Ask, which would send it for _me and change _isDone.
    std::vector<std::shared_ptr<Sale>> OffersOf(const Captain& captain) {
        return captain.Games.front()->Ask(ListOwnedMarketSalesRequest()).ActiveSales;
    }
    // The harbour takes its share.
    Effect BuyOffer() {
        // The offer may be the captain's own. Between the two of them goods and price only change
        // hands, and the books lose no more than the tax.
        const auto offers = OffersOf(_captains[static_cast<size_t>(_chance.Next(2))]);
        if (offers.empty()) return {};
        BuyItemRequest buy;
        const Sale& sale = *Any(offers);
        buy.SaleId = sale.Id;
        buy.Quantity = _chance.Next(sale.Quantity + 2);
        return Ask(buy), Effect{.IsSpending = true};
    }
    // May try the other captain's offer as well. Goods on sale are in _rest already, so to have
    // them back is no gain.
    Effect TakeBack() {
        const auto offers = OffersOf(_captains[static_cast<size_t>(_chance.Next(2))]);
        if (offers.empty()) return {};
        CollectListedItemRequest take;
        take.SaleId = Any(offers)->Id;
        return Ask(take), Effect();
    }
    // No gain here either, since rewards not yet claimed were counted with the mails.
    Effect ReadMail() { return Ask(ClaimAllMailRequest()), Effect(); }

    Effect BuyResource() {
        ConvertKorrinToItemRequest buy;
        buy.ItemDesignId = _chance.Next(2) ? Constant::GAS_ITEM_DESIGN_ID : Constant::MINERAL_ITEM_DESIGN_ID;
        // May be 0 or negative. Compare takes a negative allowance as 0, so such a purchase must
        // not bring anything.
        buy.Quantity = _chance.Next(-10, 3000);
        return Ask(buy), Effect{ParseObject().AddItemReward(buy.ItemDesignId, buy.Quantity), true};
    }
    Effect BuyThing() {
        PurchaseFromShopRequest buy;
        buy.ItemDesignId = Any(ItemDesign::AllDesignsList())->Id;
        return Ask(buy), Effect{ParseObject().AddItemReward(buy.ItemDesignId, 1), true};
    }
    Effect ThrowAway() {
        const Item& item = AnyItem();
        // Items with a design below 100 are never thrown away, and the others only one time in
        // three.
        if (item.ItemDesignId < 100 || _chance.Next(3)) return {};  // else they are soon poor
        DeleteItemRequest discard;
        discard.ItemId = item.Id;
        discard.RemainingQuantity = _chance.Next(-1, item.Quantity + 1);
        // If 5 are held and 2 shall remain, the yield of three pieces is allowed. This must be
        // reckoned before the request, from the quantity in the snapshot.
        const ParseObject dust = Recycled(OrBlank(item.ItemDesign())) * (item.Quantity - discard.RemainingQuantity);
        return Ask(discard), Effect{dust, true};
    }
    Effect MakeThing() {
        const CraftRecipeDesign& recipe = *Any(CraftRecipeDesign::AllDesignsList());
        CraftingItemRequest make;
        make.CraftRecipeDesignId = recipe.Id;
        // 0, 1 or 2 at once; the reward grows with it, and the ingredients are covered by
        // IsSpending.
        make.Quantity = _chance.Next(3);
        return Ask(make), Effect{recipe.RewardItem() * make.Quantity, true};
    }

    // Whoever wins gets what was at stake; modules that they had before it may break, also the last of a kind.
    static Effect EffectOf(const Battle& battle, const std::vector<std::shared_ptr<ORVUser>>& before) {
        Effect effect{.IsSpending = true};
        // The rewards of both sides are added, though only one can win. Every item that has a
        // broken form allows as many broken ones as are held, so two such modules allow two.
        for (const auto& side : *battle.BattleShips) effect.Gain.Add(side->WinRewards);
        for (const std::shared_ptr<ORVUser>& user : before)
            for (const std::shared_ptr<Item>& item : *user->Ship->Items)
                if (const ItemDesign* const broken = OrBlank(item->ItemDesign()).DestroyedItemDesign())
                    effect.Gain.AddItemReward(broken->Id, item->Quantity);
        return effect;
    }
    // Now and then there is a piece of equipment in the loot.
    Effect Fight() {
        // Accepting and waiting are each left out one time in four, and the finish is asked for in
        // any case, so the server also sees battles that are finished too early or were never
        // accepted.
        const OfflineMatchMakingResponse found = Ask(OfflineMatchMakingRequest());
        if (!_isDone) return {};
        AcceptBattleRequest accept;
        FinalizeBattleRequest finish;
        accept.BattleId = finish.BattleId = found.Battle->Id;
        if (_chance.Next(4)) Ask(accept);
        if (_chance.Next(4)) PassTime(200);
        Ask(finish);
        _isDone = true;  // what was left is fought to its end when its captain is next seen
        Effect effect = EffectOf(*found.Battle, Users());
        // Which piece it will be is not known here, so one of every equipment design is allowed.
        for (const ItemDesign* const item : ItemDesign::AllDesignsList())
            if (item->ItemType == ItemType::Equipment) effect.Gain.AddItemReward(item->Id, 1);
        return effect;
    }

    // ---- Strangers, of whom each is there for one deed ----

    // What everybody may pay for it; nothing where that depends on what it can be made of.
    static std::optional<int> WorthOf(const ItemDesign& design) {
        // Designs are compared by address. A design that some recipe yields has no worth here, and
        // callers then note no gift.
        for (const CraftRecipeDesign* const recipe : CraftRecipeDesign::AllDesignsList())
            if (recipe->RewardItemDesign() == &design) return {};
        // At a market price of 80 and a shop price of 100 it is worth 60; at a market price of 50
        // it is 50. The division rounds down.
        return design.OurPrice > 0 ? std::min(design.MarketPrice, design.OurPrice * 60 / 100) : design.MarketPrice;
    }
    // Adds up what strangers gave to this captain within a day. After gifts of 60 and 40 the sum
    // is 100 and passes; one korrin more fails. A bargain for the stranger is not noted, so it
    // does not make up for other gifts.
    void NoteGift(int64_t korrin) {
        constexpr int64_t most = 100;
        if (korrin > 0) _me->Gifts.emplace_back(Now(), korrin);
        int64_t sum = 0;
        // Stops six minutes short of a day, so a small difference between the clocks does not
        // count a gift that the server has already let go.
        for (const auto& [date, gift] : _me->Gifts)
            if (date.AddHours(23.9) > Now()) sum += gift;
        EXPECT_LE(sum, most);
    }
    // They pay whatever is asked.
    Effect SellDear() {
        const auto offers = OffersOf(*_me);
        if (offers.empty()) return {};
        const Sale& sale = *Any(offers);
        BuyItemRequest buy;
        buy.SaleId = sale.Id;
        buy.Quantity = _chance.Next(1, sale.Quantity + 1);
        // The stranger is a new account that lives for this one statement. The request does not go
        // through Havoc::Ask, so _isDone is set by hand.
        _isDone = TestPlayer(_server, "captain:" + Core::NewGuid()).Ask(buy).IsSuccess();
        if (!_isDone) return {};
        // With a tax of 20 percent, 3 pieces at 10 would give 30 * 80 / 100 = 24. It is rounded
        // down, but at least 1. If each piece is worth 5, the gift is 24 - 15 = 9.
        const int gain = std::max(sale.KorrinValue * buy.Quantity * (100 - Sale::TaxInPercent) / 100, 1);
        if (const auto worth = WorthOf(OrBlank(sale.SaleItemDesign()))) NoteGift(gain - *worth * buy.Quantity);
        return {ParseObject().AddKorrin(gain), true};
    }
    // They ask for next to nothing.
    Effect BuyCheap() {
        // The stranger's ship is not in the books, so what is bought from it counts as a gain from
        // outside.
        TestPlayer stranger(_server, "captain:" + Core::NewGuid());
        const auto user = stranger.Ask(GetCompleteCurrentUserRequest()).User;
        const Item& item = *Any(*user->Ship->Items);
        SellItemRequest sell;
        sell.ItemId = item.Id;
        sell.Quantity = _chance.Next(1, item.Quantity + 1);
        sell.PricePerItem = 1;
        if (!stranger.Ask(sell).IsSuccess()) return {};
        BuyItemRequest buy;
        buy.SaleId = stranger.Ask(ListOwnedMarketSalesRequest()).ActiveSales.back()->Id;
        if (Ask(buy); !_isDone) return {};
        // A piece worth 6 that is had for 1 is a gift of 5, and four of them are 20.
        if (const auto worth = WorthOf(OrBlank(item.ItemDesign()))) NoteGift((*worth - 1) * int64_t{sell.Quantity});
        return {ParseObject().AddItemReward(item.ItemDesignId, sell.Quantity), true};
    }

    // One of them gives up. Only the first duel of two captains in eight hours counts, and five of each.
    Effect Duel() {
        std::optional<TestPlayer> stranger;
        if (_chance.Next(2)) stranger.emplace(_server, "captain:" + Core::NewGuid());
        // The comparison serves as an index: it is 1 when the first captain acts and 0 when the
        // second does, which is always the other one.
        TestPlayer &first = *_me->Games.front(),
                   &second = stranger ? *stranger : *_captains[_me == &_captains[0]].Games.front();
        if (!first.Ask(OnlineMatchMakingRequest()).IsSuccess()) return {};
        // The first one is already waiting for an opponent and has to be taken out again, or a
        // later duel would find the captain still in the queue.
        if (!second.Ask(OnlineMatchMakingRequest()).IsSuccess())
            return first.Ask(CancelOne2OneMatchMakingRequest()), Effect();
        One2OneMatchmakingReadyResponse ready;
        // Each game reads its pushes until it is told that the duel is ready. The answer is reset
        // before each read, so nothing is left of the message before, and the second game cannot
        // stop at what the first one was told.
        for (TestPlayer* const game : {&first, &second})
            for (ready = {}; ready.WssMessageType != WssMessageType::One2OneOnlineReady;)
                Core::ReadJson(game->NextPush(), ready = One2OneMatchmakingReadyResponse());
        BattleSceneLoadedRequest loaded;
        MakeManualCommandRequest giveUp;
        FinalizeBattleRequest finish;
        loaded.BattleId = giveUp.BattleId = finish.BattleId = ready.Battle->Id;
        giveUp.Command = {.CommandType = BattleCommandType::Escape, .Frame = 1};
        // Both sides report that they have loaded before one gives up. Then time passes, and only
        // after that do both ask for the result.
        for (TestPlayer* const game : {&first, &second}) EXPECT_TRUE(game->Ask(loaded).IsSuccess());
        EXPECT_TRUE((_chance.Next(2) ? first : second).Ask(giveUp).IsSuccess());
        PassTime(200);
        for (TestPlayer* const game : {&first, &second}) EXPECT_TRUE(game->Ask(finish).IsSuccess());
        _isDone = true;
        Effect effect = EffectOf(*ready.Battle, Users());
        const auto& sides = *ready.Battle->BattleShips;
        // Without rewards the duel was not a paid one, and it does not count for the limits below.
        if (sides.front()->WinRewards.IsNullOrEmpty()) return effect;
        // Six minutes less than eight hours, again to leave room for the clocks.
        const DateTime lately = Now().AddHours(-7.9);
        // Stores this duel and gets the one before it in a single step. This limit is only for
        // duels of the two captains with each other.
        if (!stranger) EXPECT_LT(std::exchange(_lastPaidDuel, Now()), lately);
        // A duel with a stranger counts for the captain who fought it, one between the two
        // captains for both.
        for (Captain& captain : _captains)
            if (&captain == _me || !stranger) captain.PaidDuels.push_back(Now());
        EXPECT_LE(std::ranges::count_if(_me->PaidDuels, [&](DateTime date) { return date > lately; }), 5);
        return effect;
    }

    // All that was answered is there again.
    Effect Crash() {
        // Four times in five nothing happens, and it counts as refused.
        if (_chance.Next(5)) return {};
        // After the restart all games are opened again with their old keys, so they belong to the
        // same accounts. The empty Effect then demands that the books are what they were before.
        _server.Kill();
        _server.Start();
        for (Captain& captain : _captains)
            for (std::unique_ptr<TestPlayer>& game : captain.Games)
                game = std::make_unique<TestPlayer>(_server, game->DeviceKey);
        return _isDone = true, Effect();
    }

    // It pays ten times a day, whether it is dropped or not.
    Effect TellStory() {
        constexpr int pipes = 4;
        AcceptMissionRequest accept;
        accept.MissionDesignId = pipes;
        // The check has to come right after accepting, as the next Ask overwrites _isDone.
        if (Ask(accept); !_isDone) return {};
        ChooseOptionRequest choose;
        choose.MissionDesignId = pipes;
        // Looks up the Id that the server gave to the accepted mission, because choosing needs it
        // along with the design.
        for (const auto& mission : Ask(GetCompleteCurrentUserRequest()).UserMissions)
            if (mission->MissionDesignId == pipes) choose.UserMissionId = mission->Id;
        choose.NextNodeId = _chance.Next(2) ? "sing" : "tap";
        Ask(choose);
        const MissionDesign& design = *MissionDesign::FindById(pipes);
        // Counts for each day on the server's clock, beginning at 0 for a new date. With ten a day
        // the tenth telling still pays, and the eleventh must bring nothing.
        const bool isPaid = ++_me->Told[Now().Date()] <= design.MaxAttemptsPerDay;
        return {isPaid ? ParseObject::Parse(design.GetNode(choose.NextNodeId)->RewardString) : ParseObject()};
    }
    Effect DropStories() { return Ask(DropAllMissionRequest()), Effect(); }

    Effect Repair() {
        RepairBrokenModulesRequest repair;
        Effect effect{.IsSpending = true};
        for (const std::shared_ptr<Item>& item : *Mine().Items)
            if (item->IsBrokenModule()) {
                // Overwritten for each broken module, so the last one is repaired. The allowance
                // has one whole module for each of them, which is more than the one that is asked
                // for.
                repair.DestroyedItemId = item->Id;
                effect.Gain.AddItemReward(*item->ItemDesign()->ParentItemDesignId, 1);
            }
        repair.RoomId = -1;
        // The room has to be named if the module is built in; -1 remains if it lies in the store.
        for (const auto& [roomId, place] : Mine().ActiveLayout()->RoomLayouts())
            if (std::ranges::count(place->ItemLayouts, repair.DestroyedItemId, &ItemLayout::Id)) repair.RoomId = roomId;
        repair.Quantity = 1;
        repair.UseKorrinConvert = true;
        return Ask(repair), effect;
    }
    Effect TakeGift() {
        const PromotionDesign& pack = *Any(PromotionDesign::AllDesignsList());
        PurchaseCatalogRequest take;
        take.Argument = pack.Id;
        // Up to twice the listed reward is let through, and nothing may be spent.
        return Ask(take), Effect{ParseObject::Parse(pack.RewardString) * 2};
    }
    Effect BuyOfToday() {
        const auto offers = Ask(ListDailySalesRequest());
        const auto items = ParseObject::Parse(offers.DailySaleItems).Items;
        const auto prices = ParseObject::MultipleParse(offers.DailySalePrices.Value());
        PurchaseFromDailySaleRequest buy;
        // Items and prices are two lists in the same order, so one index serves for both.
        const auto place = static_cast<size_t>(_chance.Next(static_cast<int>(items.size())));
        buy.ItemDesignId = items[place].designId;
        buy.KorrinPrice = prices[place].Korrin();
        return Ask(buy), Effect{ParseObject().AddItemReward(buy.ItemDesignId, 1), true};
    }
    Effect Refill() { return AskWithRoom(RefillRequest(), {.IsSpending = true}); }
    Effect RushMaking() {
        SpeedUpRoomManufactureUsingCreditsRequest rush;
        const Room& room = AnyRoom();
        rush.RoomId = room.Id;
        Effect effect{.IsSpending = true};
        // Allows a full room. If 40 of 100 were made already, the true gain is only 60, as the 40
        // are in the totals.
        if (const int made = ProductOf(room)) effect.Gain.AddItemReward(made, room.Design().ManufactureCapacity);
        return Ask(rush), effect;
    }
    // With no spending allowed, goods that still wait in a mail must not disappear along with it.
    Effect Archive() {
        ArchiveMailsRequest archive;
        for (const auto& mail : Ask(ListMailsRequest()).Messages)
            if (_chance.Next(3) == 0) archive.MessageIdsToArchived.push_back(mail->Id);
        return Ask(archive), Effect();
    }
    Effect DropLayout() {
        DeleteShipLayoutRequest drop;
        // May be the layout in use.
        drop.ShipLayoutIdToDelete = Any(*Mine().ShipLayouts)->Id;
        return Ask(drop), Effect();
    }
    // Half the time for an achievement, half for a task. The tasks are those that LookAround put
    // into the ship.
    Effect TakeReward() {
        if (_chance.Next(2)) {
            const AchievementDesign& design = *Any(AchievementDesign::AllDesignsList());
            CollectAchievementRewardRequest collect;
            collect.AchievementDesignId = design.Id;
            return Ask(collect), Effect{ParseObject::Parse(design.RewardString)};
        }
        std::vector<std::shared_ptr<ORVTask>> tasks;
        for (const auto& [id, task] : Mine().UserTasks) tasks.push_back(task);
        if (tasks.empty()) return {};
        const ORVTask& task = *Any(tasks);
        CollectTaskRewardRequest collect;
        collect.TaskId = task.Id;
        Effect effect{task.TaskReward()};
        // The yield of this task depends on the planet named in its argument. Each resource found
        // there is allowed up to 750 for each level of the ship, so 2250 at level 3.
        if (task.TaskDesignId == Constant::MiningResourceTaskDesignId)
            for (const PlanetResourceJson& resource : OrBlank(Planet::FindById(task.Argument)).PlanetResources)
                effect.Gain.AddItemReward(resource.ItemDesignId, 750 * Mine().ShipLevel());
        return Ask(collect), effect;
    }
    Effect SendDrone() {
        AcceptMiningResourceTaskRequest mine;
        mine.PlanetId = Mine().CurrentPlanetId;
        return Ask(mine), Effect{.IsSpending = true};
    }
    Effect Learn() {
        UpgradeCharacterRequest learn;
        learn.CharacterId = Any(*Mine().Characters)->Id;
        learn.CharacterStatDesignId = _chance.Next(1, 12);
        return Ask(learn), Effect{.IsSpending = true};
    }
    // Either rushes a research the ship has on its list or begins any at all, whether or not it
    // can be had yet.
    Effect Research() {
        if (_chance.Next(2)) {
            SpeedUpResearchUsingCreditsRequest rush;
            rush.ResearchId = Any(*Mine().Researches)->ResearchDesignId;
            return Ask(rush), Effect{.IsSpending = true};
        }
        AddResearchRequest begin;
        begin.ResearchDesignId = Any(ResearchDesign::AllDesignsList())->Id;
        return Ask(begin), Effect{.IsSpending = true};
    }
    // An upgrade of the ship that is under way also makes IsAtRest false, so that Sleep leaves gas
    // and mineral out of its comparison.
    Effect ChangeHull() {
        if (_chance.Next(2)) return Ask(SpeedUpShipUpgradeUsingCreditsRequest()), Effect{.IsSpending = true};
        UpgradeShipRequest upgrade;
        upgrade.ShipDesignId = 4;
        upgrade.UseKorrinConvert = true;
        return Ask(upgrade), Effect{.IsSpending = true};
    }

    // Not owned; the server has to live longer than this object.
    TestServer& _server;
    // All choices of the deeds are drawn from here, so one more draw anywhere changes every step
    // that follows it for the same seed.
    Core::Random _chance;
    std::array<Captain, 2> _captains;
    // Null until the first DoSomething, so no deed may run before that.
    Captain* _me = nullptr;
    Sums _rest;  // in mails and on the market
    // In seconds, the sum of all time skipped so far, also during preparation.
    double _passed = 0;
    // Of the two captains with each other.
    DateTime _lastPaidDuel;
    size_t _deed = 0;
    bool _isDone = false;
};

// HAVOC_SECONDS=600 goes on for longer.
TEST(Server, GivesAndTakesNothingBesideTheRules) {
    // Without the variable the seed is fixed at 1 and the run takes 15 seconds. With it the seed
    // is random, and the failure message names it.
    const char* const asked = std::getenv("HAVOC_SECONDS");
    const uint64_t seed = asked ? Core::Random::Any().NextBits() : 1;
    TestServer server;
    Havoc havoc(server, seed);
    // Real time, not that of the server, so the number of steps depends on the speed of the
    // machine.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(asked ? std::atoi(asked) : 15);
    for (int step = 0; std::chrono::steady_clock::now() < end; ++step) {
        havoc.DoSomething();
        // The checks in Havoc note a failure and go on. It has to be looked for after each step,
        // or later steps would bury the one that caused it.
        if (testing::Test::HasFailure()) FAIL() << "seed " << seed << ", step " << step;
    }
    EXPECT_GT(havoc.Raids, 0);
    // At least 16 places in the table of deeds must have succeeded once. Otherwise a server that
    // refuses nearly everything would pass, since refusals leave the books alone.
    EXPECT_GT(std::ranges::count_if(havoc.Done, [](const auto& deed) { return deed.second > 0; }), 15)
        << "hardly anything was allowed";
}

}  // namespace
}  // namespace LocalServer
