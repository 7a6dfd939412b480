#include "LocalServer/OtherWorlds.h"

#include <fmt/format.h>

#include <bit>
#include <filesystem>

#include "Core/Files.h"
#include "Core/Format.h"
#include "Core/Numbers.h"
#include "LocalServer/Battles.h"
#include "LocalServer/Chat.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Fleets.h"
#include "LocalServer/Leagues.h"
#include "LocalServer/Mails.h"
#include "LocalServer/Market.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Newcomers.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Settle.h"
#include "LocalServer/Speaker.h"
#include "LocalServer/Tokens.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/CharacterMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Apis/MissionMessages.h"
#include "SharedModel/Apis/ResearchMessages.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Apis/ShopMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"
#include "SharedModel/Models/Designs/DrawDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Designs/TrainingDesign.h"
#include "SharedModel/Models/Setting.h"

namespace LocalServer {

namespace {

constexpr const char* Assets = "content";

// The server without its sockets, so that players can ask for what they want, and get what they would get.
class World {
public:
    explicit World(const std::string& folder)
        : Realm(folder), _hall(_connections), _router(AllRoutes(Assets, folder + "/portraits", true, _hall)) {
        InviteNeighbours(Realm, Assets);
        for (const auto& [id, player] : Realm.Players())
            if (IsNeighbour(player->User())) Neighbours.push_back(player.get());
        for (const std::string example : {"admiral", "captain", "newcomer"}) {
            Player& player = AddPlayer(Realm, fmt::format("{}/accounts/{}.json", Assets, example));
            SetDevice(Realm, example + ":" + KeyOfResidents, player.Id());
            Residents.push_back(&player);
        }
        Realm.Commit();
    }

    // Whether it was granted. A refusal leaves everything as it was, but no record where it was.
    template <class Request>
    bool Try(const Player& player, const std::function<void(Request&)>& fill = [](Request&) {}) {
        Request request;
        fill(request);
        Call call(Realm, _connections, player.Id(), {});
        typename Request::Response response;
        Core::ReadJson(AnswerTo(Request::Route.Url, request.ToJson(), call), response);
        _refusal = response.ErrorMessage.Value();
        return response.IsSuccess();
    }
    template <class Request>
    void Ask(const Player& player, const std::function<void(Request&)>& fill = [](Request&) {}) {
        if (!Try(player, fill)) throw std::runtime_error(std::string(Request::Route.Url) + ": " + _refusal);
    }
    // What the server does by itself.
    void Do(const Player& player, const std::function<void(Call&)>& deed) {
        Call call(Realm, _connections, player.Id(), {});
        call.Me();
        deed(call);
        call.Save();
    }

    LocalServer::Realm Realm;
    std::vector<Player*> Neighbours, Residents;

private:
    // What would keep others waiting is done in parts, and then asked for anew.
    std::string AnswerTo(std::string_view path, const std::string& message, Call& call) {
        try {
            return _router.Answer(path, message, call);
        } catch (const Engine::HttpServer::SlowWork& work) {
            if (work.Do) work.Do();
            while (work.DoPart && work.DoPart()) continue;
            return AnswerTo(path, message, call);
        }
    }

    Connections _connections;
    Hall _hall;
    Router _router;
    std::string _refusal;
};

// ---- After a year ----

// In the widest letters, and like no other of the same length.
std::string LongName(int number, size_t length) {
    constexpr std::string_view latin = "MW", japanese = "鯨灯嵐港霧錨鴎艦";
    const std::string_view letters = number % 2 ? latin : japanese;
    const size_t size = number % 2 ? 1 : 3, count = letters.size() / size;
    uint64_t mixed = static_cast<uint64_t>(number + 1) * 0x9E37'79B9'7F4A'7C15;  // its lowest bits differ, too
    std::string name;
    for (; length > 0; --length, mixed = std::rotr(mixed, std::countr_zero(count)))
        name += letters.substr(mixed % count * size, size);
    return name;
}

std::string LongText(const std::string& sentence, size_t length) {
    std::string text = sentence;
    while (text.size() + sentence.size() < length) text += " " + sentence;
    return text;
}

void NameEverybody(World& world) {
    int number = 0;
    for (const auto* const players : {&world.Residents, &world.Neighbours})
        for (const Player* const player : *players)
            world.Ask<SetStarshipNameRequest>(
                *player, [&](auto& request) { request.StarshipName = LongName(number++, Constant::UsernameLength); });
    const auto offers = world.Realm.Sales.All();
    for (const auto& [id, sale] : offers) world.Realm.Sales.Remove(*sale);  // they tell the old names
    FillMarket(world.Realm);
}

void FillPurse(Player& player) {
    constexpr int fortune = 88'888'888, mostPoints = 9'999;
    for (const CurrencyItem& currency : CurrencyItems)
        player.Touch(StackOf(player, currency.DesignId)).Quantity = currency.IsMoney() ? fortune : mostPoints;
    for (const int stored : {Constant::GAS_ITEM_DESIGN_ID, Constant::MINERAL_ITEM_DESIGN_ID})
        StackOf(player, stored).Quantity = 0;
    Receive(player, ParseObject().AddGas(fortune).AddMineral(fortune));
}

// All tasks and achievements wait to be collected.
void HaveDoneAll(Player& player) {
    ORVUser& user = player.Touch(player.User());
    user.Trophy = user.HighestTrophy = 28'888;
    user.PVPAttackWins = 18'888, user.PVPAttackLosses = 8'888, user.PVPAttackDraws = 888;
    user.PVPDefenceWins = 8'888, user.PVPDefenceLosses = 8'888, user.PVPDefenceDraws = 888;
    user.CreationDate = Core::Clock::UtcNow().AddDays(-365);
    HandOutTasks(player);
    constexpr int often = 1'000'000;
    for (const TaskDesign* const task : TaskDesign::AllDesignsList())
        Progress(player, task->ObjectiveType, Core::TryParseInt(task->ObjectiveArgument.Value()).value_or(0), often);
    for (const AchievementDesign* const design : AchievementDesign::AllDesignsList())
        Progress(player, design->ObjectiveType, design->ObjectiveArgument.value_or(0), often);
}

// All that its laboratory can find out. What takes longest is still under way.
void DoResearch(World& world, Player& player) {
    const auto begin = [&](const ResearchDesign& design) {
        return world.Try<AddResearchRequest>(player, [&](auto& request) {
            request.ResearchDesignId = design.Id;
            request.UseKorrinConvert = true;
        });
    };
    constexpr int longestChain = 4;
    for (int step = 0; step < longestChain; ++step)
        for (const ResearchDesign* const design : ResearchDesign::AllDesignsList())
            if (begin(*design))
                world.Ask<SpeedUpResearchUsingCreditsRequest>(player,
                                                              [&](auto& request) { request.ResearchId = design->Id; });
    while (world.Try<ResearchShipLayoutRequest>(player)) {
    }
    while (world.Try<ResearchConstructionDroneRequest>(player)) {
    }

    const std::vector<std::shared_ptr<Research>>& done = Each(player.Ship().Researches);
    const ResearchDesign& longest = *(*std::ranges::max_element(done, {}, [](const auto& research) {
                                         return research->ResearchDesign()->ResearchTime;
                                     }))->ResearchDesign();
    if (longest.ResearchTime < 1) return;
    player.Remove(**std::ranges::find(done, longest.Id, &Research::ResearchDesignId));
    world.Realm.Commit();
    begin(longest);
}

// Rooms are being upgraded by every drone, and whoever has a place in the gym trains.
void BeginWork(World& world, Player& player) {
    std::vector<std::pair<int, int>> upgrades;  // the longest first
    for (const std::shared_ptr<Room>& room : Each(player.Ship().Rooms))
        if (const RoomDesign* const next = room->Design().NextUpgradeRoomDesign())
            upgrades.emplace_back(room->Id, next->Id);
    std::ranges::stable_sort(upgrades, std::greater(), [](const auto& upgrade) {
        return RoomDesign::FindById(upgrade.second)->ConstructionTime;
    });
    for (const auto& [roomId, designId] : upgrades)
        world.Try<UpgradeRoomRequest>(player, [&](auto& request) {
            request.RoomId = roomId, request.UpgradeRoomDesignId = designId;
            request.UseKorrinConvert = true;
        });

    std::vector<int> gyms, crew;
    for (const std::shared_ptr<Room>& room : Each(player.Ship().Rooms))
        if (room->IsTrainingRoom()) gyms.push_back(room->Id);
    for (const std::shared_ptr<Character>& member : Each(player.Ship().Characters)) crew.push_back(member->Id);
    for (const int gym : gyms)
        for (const int member : crew) {
            const bool isThere = world.Try<MoveCharacterToRoomRequest>(
                player, [&](auto& request) { request.CharacterId = member, request.ToRoomId = gym; });
            for (const TrainingDesign* const training : TrainingDesign::AllDesignsList())
                if (isThere && world.Try<AddTrainingRequest>(player, [&](auto& request) {
                        request.CharacterIdToTrain = member, request.TrainingDesignId = training->Id;
                    }))
                    break;
        }
}

// Everybody who ever came for a drink, with all that they have learnt, and some who could learn more.
void Recruit(World& world, Player& player) {
    constexpr int rounds = 20;
    for (int i = 0; i < rounds; ++i)
        for (const DrawDesign* const drink : DrawDesign::AllDesignsList())
            world.Try<DrawRequest>(player, [&](auto& request) {
                request.DrawDesignId = drink->Id;
                request.UseKorrinConvert = true;
            });
    int number = 0;
    for (const std::shared_ptr<Character>& member : Each(player.Ship().Characters))
        if (number++ % 3) member->GrowTo(Character::MAX_LEVEL), player.Touch(*member);
    const SpeakerScope speaks(player);
    constexpr int lessons = 50, xp = 100'000;
    for (int i = 0; i < lessons; ++i) Teach(player, xp);
    world.Realm.Commit();
}

// One of everything, and many of what takes no room.
void Collect(World& world, Player& player) {
    const SpeakerScope speaks(player);
    for (const ItemDesign* const design : ItemDesign::AllDesignsList())
        if (!IsCurrency(design->Id))
            Receive(player, ParseObject().AddItemReward(design->Id, design->ItemSpace > 0 ? 8 : 8'888));
    world.Realm.Commit();
    for (const ShipSkinDesign* const skin : ShipSkinDesign::AllDesignsList())
        world.Try<BuyShipSkinRequest>(player, [&](auto& request) { request.ShipSkinDesignId = skin->Id; });
    for (const PromotionDesign* const pack : PromotionDesign::IapDesigns())
        world.Try<PurchaseCatalogRequest>(player, [&](auto& request) { request.Argument = pack->Id; });
    std::vector<int> layouts;
    while (world.Try<BuyShipLayoutRequest>(player)) layouts.push_back(player.Ship().ShipLayouts->back()->Id);
    constexpr size_t longestLayoutName = 30;
    for (const int layout : layouts)
        world.Ask<EditShipLayoutNameRequest>(player, [&](auto& request) {
            request.ShipLayoutId = layout;
            request.ShipLayoutName = LongName(layout, longestLayoutName);
        });
}

// At as many places as there are, in each of their states.
void Explore(World& world, Player& player) {
    for (const StarSystem* const system : StarSystem::AllDesignsList()) {
        const auto& known = Each(player.Ship().UserStarSystems);
        if (std::ranges::count(known, system->Id, &UserStarSystem::StarSystemId)) continue;
        player.Add(UserStarSystem::CreateUserStarSystem(player.Id(), system->Id)).ExplorationPercentage = 100;
    }
    const int home = player.Ship().CurrentPlanetId;
    int number = 0;
    for (const MissionDesign* const design : MissionDesign::AllDesignsList()) {
        if (!design->PlanetId) continue;
        player.Touch(player.Ship()).CurrentPlanetId = *design->PlanetId;
        world.Realm.Commit();
        const bool isBegun =
            world.Try<AcceptMissionRequest>(player, [&](auto& request) { request.MissionDesignId = design->Id; });
        if (!isBegun || number++ % 3 == 0) continue;
        for (const auto& [id, mission] : player.Ship().UserMissions) {
            if (mission->MissionDesignId != design->Id) continue;
            mission->IsFinished = true;
            mission->AttemptTimesToday = number % 2 ? 1 : design->MaxAttemptsPerDay;
            player.Touch(*mission);
        }
        player.User().TryMarkMissionAsFinished(design->Id);
        player.Touch(player.User());
    }
    player.Touch(player.Ship()).CurrentPlanetId = home;
    world.Realm.Commit();
}

void Fight(World& world, Player& attacker, Player& defender, double hoursAgo) {
    int battleId = 0;
    world.Do(attacker, [&](Call& call) {
        defender.Ship().ImmunityDate = {};  // of a battle that was noted before, but came later
        BattleBook& book = Search(attacker, defender).Book;
        BeginAttack(call.Realm, book, Core::Clock::UtcNow().AddHours(-hoursAgo));
        battleId = book.Id;
    });
    world.Ask<FinalizeBattleRequest>(attacker, [&](auto& request) { request.BattleId = battleId; });
}

void FillLog(World& world, Player& player) {
    constexpr size_t battles = 10;  // on either side
    for (size_t i = 0; i < battles; ++i) {
        Player& neighbour = *world.Neighbours[world.Neighbours.size() - 1 - i];
        Fight(world, neighbour, player, 1.0 + 5.0 * static_cast<double>(i));
        Fight(world, player, neighbour, 2.0 + 5.0 * static_cast<double>(i));
    }
}

// The letters of the server, which are as long as the names in them.
void Write(World& world, Player& player) {
    constexpr int letters = 60;
    for (int i = 0; i < letters; ++i) {
        const Player& neighbour = *world.Neighbours[static_cast<size_t>(i)];
        SendMail(player, Core::FormatText("{0} attacked your ship in vain.", neighbour.User().UserNameOnly()))
            .MessageDate = Core::Clock::UtcNow().AddHours(-i);
        if (i % 4 == 0)
            SendMail(player,
                     Core::FormatText("{0}: you came in as number {1}", LeagueDesign::AllDesignsList()[0]->Name, 1),
                     (*LeagueDesign::AllDesignsList()[0]->FinalPriceObjects())[0]);
    }
    world.Realm.Commit();
}

void SellAll(World& world, Player& player) {
    std::vector<std::pair<int, const ItemDesign*>> goods;
    for (const std::shared_ptr<Item>& item : Each(player.Ship().Items))
        if (item->Quantity > 0 && item->ItemDesign()) goods.emplace_back(item->Id, item->ItemDesign());
    for (const auto& [itemId, design] : goods)
        world.Try<SellItemRequest>(player, [&](auto& request) {
            request.ItemId = itemId, request.Quantity = 1, request.PricePerItem = HighestPrice(*design, 1);
        });
}

// ---- Others ----

constexpr size_t LongestLine = 500;
constexpr const char* Sentence = "Whoever finds the other half of my ladder may keep it, but I would like to know why.";

void MeetFriends(World& world, const Player& player) {
    int number = 0;
    for (const Player* const neighbour : world.Neighbours) {
        const bool isAsked = number % 8 != 4, isAnswered = number % 4 != 0;
        const Player &from = isAsked ? *neighbour : player, &to = isAsked ? player : *neighbour;
        world.Ask<AddFriendRequest>(from, [&](auto& request) { request.FriendUserId = to.Id(); });
        if (isAnswered)
            world.Ask<AcceptFriendRequestRequest>(to, [&](auto& request) { request.FriendUserId = from.Id(); });
        if (isAnswered && number % 3 == 0)
            for (int line = 0; line < 3; ++line)
                world.Ask<SendPrivateChatRequest>(*neighbour, [&](auto& request) {
                    request.ToUserId = player.Id();
                    request.Text = LongText(Sentence, LongestLine);
                });
        if (number % 16 == 15)
            world.Ask<BlockUserRequest>(player, [&](auto& request) { request.UserId = neighbour->Id(); });
        ++number;
    }
}

// All of them in one, with some who still wait before the door.
void FoundFleet(World& world) {
    const Player& admiral = *world.Residents.front();
    world.Ask<CreateAllianceRequest>(admiral, [&](auto& request) {
        request.AllianceName = LongName(0, Constant::FleetNameLength);
        request.AllianceSpriteId = 1;
    });
    const int fleetId = *admiral.User().AllianceId;
    world.Ask<UpdateAllianceRequest>(
        admiral, [&](auto& request) { request.AllianceDescription = LongText(Sentence, LongestLine); });
    const auto join = [&](const Player& player) {
        return world.Try<JoinAllianceRequest>(player, [&](auto& request) { request.AllianceId = fleetId; });
    };
    for (const Player* const resident : world.Residents) join(*resident);  // smaller ships have no room for it
    const auto setDoor = [&](bool isClosed) {
        world.Ask<UpdateAllianceRequest>(admiral, [&](auto& request) { request.RequiresApproval = isClosed; });
    };
    constexpr int applicants = 3;
    int number = 0;
    setDoor(true);
    for (Player* const neighbour : world.Neighbours) {
        if (number++ == applicants) setDoor(false);
        if (neighbour->User().AllianceId) world.Ask<LeaveAllianceRequest>(*neighbour);
        join(*neighbour);
    }
}

void Talk(World& world, int fleetId) {
    const std::string channel = ChannelNameHelper::AllianceChannelName(fleetId);
    constexpr int lines = 100;
    for (int i = 0; i < lines; ++i)
        KeepLine(world.Realm, channel, world.Neighbours[static_cast<size_t>(i) % world.Neighbours.size()]->User(),
                 LongText(Sentence, i % 3 ? 0 : LongestLine))
            .MessageDate = Core::Clock::UtcNow().AddMinutes(i - lines);
    world.Realm.Commit();
}

// Each has lent all that the fleet takes, and borrowed as many.
void LendCrew(World& world, Player& player) {
    if (!IsMember(player.User())) return;
    std::vector<int> crew;
    for (const std::shared_ptr<Character>& member : Each(player.Ship().Characters)) crew.push_back(member->Id);
    for (const int id : crew)
        world.Try<DonateCharacterRequest>(player, [&](auto& request) { request.CharacterId = id; });
    size_t left = 12;  // some more than anybody can borrow
    for (Player* const neighbour : MembersOf(world.Realm, *player.User().AllianceId)) {
        if (!IsNeighbour(neighbour->User()) || left == 0) continue;
        --left;
        int lent = 0;
        for (const std::shared_ptr<Character>& member : Each(neighbour->Ship().Characters))
            if (!lent && !member->IsCaptain() && member->DeploymentExpired())
                world.Do(*neighbour,
                         [&](Call& call) { Lend(call, *player.User().AllianceId, *member), lent = member->Id; });
        world.Try<BorrowCharacterRequest>(player, [&](auto& request) { request.CharacterId = lent; });
    }
}

void MakeOld(World& world) {
    NameEverybody(world);
    for (Player* const player : world.Residents) {
        EnterAny(*player);
        FillPurse(*player);
        world.Realm.Commit();
        DoResearch(world, *player);
        Recruit(world, *player);
        Collect(world, *player);
        SellAll(world, *player);
        Explore(world, *player);
        FillLog(world, *player);
        Write(world, *player);
        MeetFriends(world, *player);
    }
    FoundFleet(world);
    for (Player* const player : world.Residents) {
        BeginWork(world, *player);
        LendCrew(world, *player);
        world.Try<SpeedUpShipHpRequest>(*player);
        HaveDoneAll(*player);
        FillPurse(*player);
        world.Realm.Commit();
    }
    Talk(world, *world.Residents.front()->User().AllianceId);
}

// ---- Where nothing is left ----

template <class T>
void RemoveAll(Player& player, const List<T>& records) {
    const std::vector<std::shared_ptr<T>> all = Each(records);  // a copy: they leave the list
    for (const std::shared_ptr<T>& record : all) player.Remove(*record);
}

void Plunder(Player& player) {
    Ship& ship = player.Ship();
    const std::vector<std::shared_ptr<Character>> crew = Each(ship.Characters);
    for (const std::shared_ptr<Character>& member : crew)
        if (!member->IsCaptain()) SendHome(player, *member);
    RemoveAll(player, ship.Researches);
    RemoveAll(player, ship.Items);
    for (const CurrencyItem& currency : CurrencyItems) StackOf(player, currency.DesignId);
    for (const std::shared_ptr<Room>& room : Each(ship.Rooms)) {
        room->Manufactured = 0;
        if (room->ManufactureStartDate) room->ManufactureStartDate = Core::Clock::UtcNow();
        player.Touch(*room);
    }
    for (const auto& [id, place] : ship.ActiveLayout()->RoomLayouts()) {
        place->ItemLayouts.clear();
        place->AmmoLayout = AmmoLayout();
        for (const auto& [memberId, member] : place->CharacterLayouts) member->ItemLayouts.clear();
        player.Touch(*place);
    }
    ship.Hp = 0;
    ship.UpdateDate = Core::Clock::UtcNow();
    player.Touch(ship);
    player.Touch(player.User()).Trophy = 0;
}

// The missions of today, and all rewards.
void HaveHadAll(Player& player) {
    HandOutTasks(player);
    for (const auto& [id, task] : player.Ship().UserTasks) player.Touch(*task).TaskStatus = TaskStatus::RewardCollected;
    for (const auto& [id, achievement] : player.Ship().UserAchievements) player.Touch(*achievement).Collected = true;
    for (const MissionDesign* const design : MissionDesign::AllDesignsList()) {
        if (!design->PlanetId) continue;
        auto mission = std::make_shared<UserMission>();
        mission->MissionDesignId = design->Id;
        mission->IsFinished = true;
        mission->AttemptTimesToday = design->MaxAttemptsPerDay;
        player.Add(mission);
        player.User().TryMarkMissionAsFinished(design->Id);
    }
    player.Touch(player.User());
}

void MakeBare(World& world) {
    for (const Player* const neighbour : world.Neighbours)
        if (neighbour->User().AllianceId) world.Ask<LeaveAllianceRequest>(*neighbour);
    // What is sold already keeps neighbours from offering more.
    for (const auto& [id, sale] : world.Realm.Sales.All()) world.Realm.Sales.Touch(*sale).SaleStatus = SaleStatus::Sold;
    for (Player* const player : world.Residents) Plunder(*player), HaveHadAll(*player);
    world.Realm.Commit();
}

}  // namespace

void MakeWorld(const std::string& name, const std::string& folder) {
    std::filesystem::create_directories(folder);
    Services().Client = std::make_shared<Speaker>(Core::FromJson<Setting>(Core::ReadFile("content/settings.json")));
    Services().Treasury = std::make_shared<Till>();
    World world(folder);
    if (name == "old") MakeOld(world);
    else if (name == "bare") MakeBare(world);
    else throw std::runtime_error("There is no world " + name);
}

}  // namespace LocalServer
