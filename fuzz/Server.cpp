// What players send to the server: any messages in any order, with the real world behind it.
#include <openssl/rand.h>
#include <sqlite3.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstring>
#include <filesystem>
#include <ranges>

#include "Core/Codec.h"
#include "Core/Files.h"
#include "Core/Log.h"
#include "Core/Random.h"
#include "Core/Strings.h"
#include "Fuzz.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Trials/Inspection.h"
#include "LocalServer/Trials/TrialServer.h"
#include "SharedModel/Apis/AccountMessages.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/CharacterMessages.h"
#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/Apis/LoginMessages.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Apis/MissionMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/ShopMessages.h"
#include "SharedModel/GameLogic/RulesOfBattle.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Helpers/CharacterDesignTraitHelper.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/TrainingDesign.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "SharedModel/Models/UserMission.h"
#include "SharedModel/World.h"

using namespace LocalServer;
using Fuzz::Input, Fuzz::Promise;

namespace {

struct Somebody {
    std::shared_ptr<TrialGame> Game;  // null where nobody has signed in
    int UserId = 0;
};

struct Harbour : TrialServer {
    Harbour() : TrialServer("content") {
        CopyNothing();
        for (const char* const account : {"ashore", "newcomer", "captain", "admiral", "admiral"}) {
            const auto game = SignIn(account + (":" + std::to_string(People.size())));
            People.push_back({game, game->Me().Id()});
        }
        Outfit();
    }

    // What lies in the memory needs no copy of the day.
    void CopyNothing() const {
        Core::WriteFile(Folder() + "/copies/" + Core::Clock::UtcNow().ToString("yyyy-MM-dd") + ".db", "");
    }

    std::string Ask(const Somebody& who, std::string_view path, const std::string& message) {
        return Post(path, message, who.Game ? who.Game->Token : "");
    }
    template <class Request>
    typename Request::Response Ask(const Somebody& who, const Request& request) {
        return *Core::FromJson<typename Request::Response>(Ask(who, Request::Route.Url, request.ToJson()));
    }

    // Without a mark that a request has had them in its hands.
    Player* PlayerOf(const Somebody& who) {
        const auto found = Realm().Players().find(who.UserId);
        return found == Realm().Players().end() ? nullptr : found->second.get();
    }
    // Those who have an account.
    std::vector<Player*> Players() {
        std::vector<Player*> players;
        for (const Somebody& somebody : People)
            if (Player* const player = PlayerOf(somebody)) players.push_back(player);
        return players;
    }

    std::vector<Somebody> People = std::vector<Somebody>(1);  // the first has not signed in

private:
    // Two have found out everything, and two are in a fleet that a third wants to join. All are rich, and have begun
    // whatever one can begin.
    void Outfit() {
        for (const size_t scholar : {3, 4}) {
            Player& player = Realm().PlayerOf(People[scholar].UserId);
            for (const ResearchDesign* const design : ResearchDesign::AllDesignsList())
                if (std::ranges::none_of(Each(player.Ship().Researches),
                                         [&](const auto& known) { return known->ResearchDesignId == design->Id; })) {
                    const auto research = std::make_shared<Research>();
                    research->ResearchDesignId = design->Id;
                    research->ResearchState = ResearchState::Completed;
                    player.Add(research);
                }
        }
        for (const Somebody& somebody : People) {
            if (!somebody.UserId) continue;
            Player& player = Realm().PlayerOf(somebody.UserId);
            for (const ItemDesign* const item : ItemDesign::AllDesignsList())
                player.Touch(StackOf(player, item->Id)).Quantity += 1000;
            if (!player.HasShip()) continue;
            for (int i = 0; i < 5; ++i)
                Receive(player, ParseObject().AddItemReward(Constant::GAS_ITEM_DESIGN_ID, 1000));
            Teach(player, 100'000);
            player.Touch(player.Ship()).Hp = 1;
            player.Ship().UpdateDate = Core::Clock::UtcNow();
        }
        Realm().Commit();
        CreateAllianceRequest found;
        found.AllianceName = "The Fuzz";
        found.AllianceSpriteId = 1;
        JoinAllianceRequest join;
        found.RequiresApproval = true;
        join.AllianceId = Ask(People[4], found).Alliance->Id;
        for (const size_t applicant : {3, 5}) Ask(People[applicant], join);
        ApproveApplicantRequest approve;
        approve.ApplicantUserId = People[5].UserId;
        Ask(People[4], approve);
        CreateTenvoIdAndBindGameAccountToTenvoIdByEmailRequest bind;
        bind.Email = "a@b.c";
        bind.Md5Password = "secret";
        Ask(People[3], bind);
        for (const Somebody& somebody : People) {
            Ask(somebody, SubscribeToLobbyRequest());
            GoToTheGym(somebody);
            for (const MissionDesign* const design : MissionDesign::AllDesignsList()) {
                AcceptMissionRequest accept;
                accept.MissionDesignId = design->Id;
                Ask(somebody, accept);
            }
            for (const ItemDesign* const item : ItemDesign::AllDesignsList())
                if (Player* const player = PlayerOf(somebody)) {
                    SellItemRequest sell;
                    sell.ItemId = StackOf(*player, item->Id).Id;
                    sell.Quantity = sell.PricePerItem = 2;
                    if (item->Id % 50 == 0) Ask(somebody, sell);
                }
            for (const Somebody& other : People) {
                AddFriendRequest befriend;
                befriend.FriendUserId = other.UserId;
                if (other.UserId > somebody.UserId) Ask(somebody, befriend);
            }
            Ask(somebody, OfflineMatchMakingRequest());
        }
        for (const size_t duellist : {3, 5}) Ask(People[duellist], OnlineMatchMakingRequest());
    }

    // All who have one aboard, and those who can begin to train there.
    void GoToTheGym(const Somebody& who) {
        Player* const player = PlayerOf(who);
        if (!player || !player->HasShip()) return;
        std::vector<MoveCharacterToRoomRequest> moves;
        for (const auto& room : Each(player->Ship().Rooms))
            for (const auto& member : Each(player->Ship().Characters))
                if (const RoomLayout* const place = player->Ship().GetCharacterRoomLayout(member->Id);
                    place && room->IsTrainingRoom()) {
                    MoveCharacterToRoomRequest& move = moves.emplace_back();
                    move.FromRoomId = place->Id, move.ToRoomId = room->Id, move.CharacterId = member->Id;
                }
        for (const MoveCharacterToRoomRequest& move : moves) {
            Ask(who, move);
            AddTrainingRequest train;
            train.CharacterIdToTrain = move.CharacterId;
            train.TrainingDesignId = TrainingDesign::AllDesignsList().front()->Id;
            Ask(who, train);
        }
    }
};

Harbour* harbour;  // to the very end, when the services that it would give back are gone already
Fuzz::Ids designs;

// ---- Messages ----

// What somebody can name in a message.
struct Knowledge {
    explicit Knowledge(const Somebody& who) {
        const auto learn = [this](const auto& records) {
            for (const auto& [id, record] : records) Ids.Add(std::decay_t<decltype(*record)>::Type().Name(), id);
        };
        const Realm& world = harbour->Realm();
        learn(world.Alliances.All()), learn(world.Sales.All()), learn(world.ChatLines.All());
        learn(world.LeagueSeasons.All());
        for (const auto& [id, book] : world.Battles.All()) Ids.Add("Battle", id);
        for (const Somebody& other : harbour->People) {
            Ids.Add("User", other.UserId);
            if (Player* const friendly = other.UserId == who.UserId ? nullptr : harbour->PlayerOf(other))
                for (const auto& member : Each(friendly->Ship().Characters))
                    if (!member->DeploymentExpired()) Ids.Add("Character", member->Id);
        }
        Player* const player = harbour->PlayerOf(who);
        if (!player) return;
        Ship& ship = player->Ship();
        Ids.Learn(Ship::Type(), &ship);
        learn(ship.UserTasks), learn(ship.UserMissions);
        for (const auto& mail : Each(player->Desk().Mails)) Ids.Add("Message", mail->Id);
        for (const auto& item : Each(ship.Items))
            if (item->IsBrokenModule()) Ids.Add("DestroyedItem", item->Id);
        for (const auto& [id, mission] : ship.UserMissions)
            if (const auto* const node = OrBlank(mission->MissionDesign()).GetNode(mission->CurrentMissionEventId))
                for (const auto& way : node->NodeLinkages) Nodes.push_back(way.NextNodeId.Value());
    }

    Fuzz::Ids Ids = designs;
    std::vector<std::string> Nodes;  // to which a story can go on
};

class MessageWriter : public Fuzz::SensibleWriter {
public:
    MessageWriter(Input& input, const Somebody& who, const Knowledge& known)
        : SensibleWriter(input, known.Ids), _who(who), _nodes(known.Nodes) {}

protected:
    bool Has(const Core::Member& member) override {
        if (member.Name == "ClientDateTime") return true;
        if (Core::Contains(member.Name, "Trait")) return In.ConsumeIntegralInRange(0, 7) == 0;  // looks have few pieces
        return !ApiRequestBase::Type().FindName(member.Name) && In.ConsumeIntegralInRange(0, 19) > 0;
    }
    std::string AnyDate() override {
        return In.ConsumeIntegralInRange(0, 7) ? Core::Clock::UtcNow().ToIso() : SensibleWriter::AnyDate();
    }
    int NumberFor(std::string_view name) override {
        // Some say less than they mean.
        if (name == "Argument") name = "PromotionDesignId";
        if (name == "TargetId") name = "RoomId";
        if (name == "ResearchId") name = "ResearchDesignId";
        if (name == "RulesOfBattle") return RulesOfBattle;
        if (const int fitting = In.ConsumeIntegralInRange(0, 3) ? NumberBeside(name) : 0) return _last = fitting;
        if (name == "Row" || name == "Column") return PlaceFor(name);
        if (name == "KorrinPrice") return PriceOfToday(_last);
        if (!Core::Contains(name, "Id") && In.ConsumeIntegralInRange(0, 3)) return In.ConsumeIntegralInRange(0, 9);
        _last = SensibleWriter::NumberFor(name);
        if (!_firstRoom && name.ends_with("RoomId")) _firstRoom = _last;
        return _last;
    }
    std::string TextFor(std::string_view name) override {
        if (In.ConsumeIntegralInRange(0, 30) == 0) return SensibleWriter::TextFor(name);
        const auto is = [&](std::string_view part) { return Core::Contains(name, part); };
        if (is("Jwt")) return (In.PickValueInArray({0, 1, 2}) && _who.Game ? _who : harbour->People[1]).Game->Token;
        if (is("Email")) return In.PickValueInArray({"a@b.c", "b@b.c"});
        if (is("Code")) return "00000000";
        if (is("Password")) return "secret";
        if (is("Base64"))
            return Core::Base64Encode(Core::ReadFile("fuzz/seeds/Pictures/" +
                                                     std::string(In.PickValueInArray({"plain.jpg", "palette.png"}))));
        if (is("Confirm")) return "Confirm";
        if (is("Placement")) return "DoubleRewardForBattle";
        if (is("CustomerData")) return std::to_string(NumberFor("BattleId"));
        if (is("DeviceKey")) return "captain:" + std::to_string(In.ConsumeIntegralInRange(0, 9));
        if (is("ItemDesignString"))
            return "item:" + std::to_string(NumberFor("ItemDesignId")) + "x" +
                   std::to_string(In.ConsumeIntegral<int8_t>());
        if (is("Node") && !_nodes.empty()) return _nodes[In.ConsumeIntegralInRange<size_t>(0, _nodes.size() - 1)];
        if (is("Channel")) switch (In.ConsumeIntegralInRange(0, 3)) {
                case 0: return ChannelNameHelper::LobbyChannel();
                case 1: return ChannelNameHelper::AllianceChannelName(NumberFor("AllianceId"));
                case 2: return ChannelNameHelper::PrivateUserChatChannelName(_who.UserId, NumberFor("UserId"));
                default: return ChannelNameHelper::RedisPublicChannel();
            }
        return "Nell " + std::to_string(In.ConsumeIntegral<uint8_t>());
    }

private:
    // What belongs to the number before it, or else to the ship; 0 where nothing does.
    int NumberBeside(std::string_view name) {
        Player* const player = harbour->PlayerOf(_who);
        if (!player || !player->HasShip()) return 0;
        const Ship& ship = player->Ship();
        if (name == "PlanetId") return ship.CurrentPlanetId;
        if (name == "UpgradeRoomDesignId")
            if (const Room* const room = ship.GetRoom(_last))
                if (const RoomDesign* const next = room->Design().NextUpgradeRoomDesign()) return next->Id;
        if (Core::Contains(name, "CharacterId") && !_firstRoom)
            for (const auto& member : Each(ship.Characters))
                if (member->IsTraining()) return member->Id;
        if (name == "CharacterId" || name == "ToCharacterId")
            if (const RoomLayout* const place = ship.FindRoomLayout(name == "CharacterId" ? _firstRoom : _last))
                return place->CharacterLayouts.empty() ? 0 : place->CharacterLayouts.begin()->first;
        if (name == "BattleId")
            for (const auto& [id, book] : harbour->Realm().Battles.All() | std::views::reverse)
                if (book->UserId == _who.UserId || book->AwaitedUserIds.contains(_who.UserId)) return id;
        return 0;
    }

    int PriceOfToday(int itemDesignId) {
        const ListDailySalesResponse offers = harbour->Ask(_who, ListDailySalesRequest());
        const auto items = ParseObject::Parse(offers.DailySaleItems).Items;
        const auto prices = ParseObject::MultipleParse(offers.DailySalePrices.Value());
        for (size_t i = 0; i < items.size(); ++i)
            if (items[i].designId == itemDesignId) return prices[i].Korrin();
        return 0;
    }

    // Where the last room that was named fits, if anywhere.
    int PlaceFor(std::string_view name) {
        if (name == "Column" && _column >= 0) return std::exchange(_column, -1);
        const int from = In.ConsumeIntegralInRange(0, 399);
        Player* const player = harbour->PlayerOf(_who);
        if (!player || !player->HasShip()) return from % 20;
        Ship& ship = player->Ship();
        const Room* const room = ship.GetRoom(_last);
        const int designId = room ? room->RoomDesignId : _last;
        if (RoomDesign::FindById(designId))
            for (int cell = from; cell < from + 400; ++cell)
                if (ship.CanPlaceIntoShip(designId, cell % 20, cell / 20 % 20, room ? _last : 0))
                    return _column = cell % 20, cell / 20 % 20;
        return from % 20;
    }

    const Somebody& _who;
    const std::vector<std::string>& _nodes;
    int _column = -1;  // beside the row that was written
    int _last = 0;     // of the numbers that were written
    int _firstRoom = 0;
};

// ---- What holds after each message ----

int64_t ThingsOf(Player* player) {
    int64_t sum = 0;
    if (player)
        for (const auto& item : Each(player->Ship().Items)) sum += item->Quantity;
    return sum;
}

void Check(const Flaws& flaws) {
    Promise(flaws.empty(), "This always holds of a world", flaws.empty() ? "" : flaws.front());
}

// ---- What happens ----

// A process of its own, which ends with all that it has changed.
void DoInACopyOfTheWorld(const std::function<void()>& work) {
    static void* const shared =
        mmap(nullptr, sizeof Fuzz::Answers, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    const int process = fork();
    if (process == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        work();
        std::memcpy(shared, Fuzz::Answers, sizeof Fuzz::Answers);
        _exit(0);
    }
    int end = 0;
    waitpid(process, &end, 0);
    if (end != 0) std::abort();
    std::memcpy(Fuzz::Answers, shared, sizeof Fuzz::Answers);
}

// The machine sleeps for nearly all of it.
void PassTime(double seconds) {
    constexpr double awake = 0.1;
    harbour->TrialGround::PassTime(seconds - awake);
    harbour->CopyNothing();
    harbour->PassTime(awake);
}

// Gives the refusal, or "".
std::string Say(const Somebody& who, const std::string& path, const std::string& message) {
    const int64_t before = ThingsOf(harbour->PlayerOf(who));
    const std::string answer = harbour->Ask(who, path, message);
    const bool isRefused = Core::Contains(answer, "\"ErrorCode\":") && !Core::Contains(answer, "\"ErrorCode\":0");
    const std::string refusal = isRefused ? answer.substr(answer.find("\"ErrorMessage\"")) : "";
    Fuzz::Note(path + refusal);
    if (isRefused) Promise(ThingsOf(harbour->PlayerOf(who)) <= before, "A refusal makes rich", path + message);
    return refusal;
}

// Who has begun something mostly goes on with it: what belongs together has paths beside each other. Who is refused
// tries other words, until an answer comes again and again.
void SendMessage(const Somebody& who, Input& input) {
    static const auto routes = harbour->Router().Routes();
    static size_t route = 0;
    constexpr size_t near = 12;
    route += input.ConsumeIntegralInRange<size_t>(0, input.ConsumeIntegralInRange(0, 3) ? near : routes.size());
    const auto& [path, type] = routes[(route += routes.size() - near / 2) % routes.size()];
    Core::Random dice(input.ConsumeIntegral<uint16_t>());
    const Knowledge known(who);
    std::map<std::string, int> refusals;
    for (int most = 0; most < 5;) {
        std::array<uint8_t, 400> words;
        for (uint8_t& byte : words) byte = static_cast<uint8_t>(dice.Next(256));
        Input choices(words.data(), words.size());
        const std::string refusal = Say(who, path, MessageWriter(choices, who, known).Write(*type));
        if (refusal.empty()) break;
        most = ++refusals[refusal];
    }
    if (path == Core::Lower(HeartbeatRequest::Route.Url) && who.Game && who.Game->IsOpen())
        who.Game->Ask(HeartbeatRequest());
}

void Play(Input& input) {
    constexpr int most = 50;
    size_t speaker = 0;
    for (int i = 0; i < most && input.remaining_bytes() > 0; ++i) {
        if (input.ConsumeIntegralInRange(0, 7) == 0)
            PassTime(input.PickValueInArray({1, 60, 900, 7200, 86'400, 2'000'000}));
        PassTime(0.2);
        if (i == 0 || input.ConsumeIntegralInRange(0, 3) == 0)
            speaker = input.ConsumeIntegralInRange<size_t>(0, harbour->People.size() - 1);
        const Somebody& who = harbour->People[speaker];
        SendMessage(who, input);
        Check(FlawsAboard(harbour->Players()));
    }
    Check(FlawsOf(harbour->Realm(), harbour->Players()));
}

}  // namespace

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    Core::Random::Any() = Core::Random(1);
    static RAND_METHOD secrets{};
    secrets.bytes = [](unsigned char* bytes, int count) {
        return std::memset(bytes, 0, static_cast<size_t>(count)), 1;
    };
    RAND_set_rand_method(&secrets);
    sqlite3_vfs_register(sqlite3_vfs_find("memdb"), 1);  // the world lies in the memory
    Core::SetLogSink([](Core::LogLevel level, std::string_view text) {
        Promise(level != Core::LogLevel::Error, "The server has failed", text);
    });
    designs.Learn(ListAllDesignsByTypeResponse::Type(), LoadWorld("content/designs").get());
    for (const CharacterTraitDesign* const trait : CharacterTraitDesign::AllDesignsList())
        if (Core::Contains(trait->Tags.Value(), CharacterTraitDesignTags::ON_BOARDING))
            designs.Add(std::string(Core::EnumName(trait->CharacterTraitType)) + "CharacterTraitDesign", trait->Id);
    harbour = new Harbour;
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    DoInACopyOfTheWorld([&] {
        Input input(data, size);
        Play(input);
    });
    return 0;
}
