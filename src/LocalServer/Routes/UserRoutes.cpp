#include <algorithm>
#include <filesystem>

#include "Core/Codec.h"
#include "Core/Files.h"
#include "Core/Strings.h"
#include "Engine/Render/Pictures.h"
#include "Engine/Text/Letters.h"
#include "LocalServer/Battles.h"
#include "LocalServer/Due.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Leagues.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Raids.h"
#include "LocalServer/Ranking.h"
#include "LocalServer/Routes.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/BLLs/NameBLL.h"
#include "SharedModel/Constant.h"
#include "SharedModel/FixedIds.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Helpers/KorrinHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Setting.h"

namespace LocalServer {

template <class T>
static std::vector<std::shared_ptr<T>> Values(const OrderedMap<int, std::shared_ptr<T>>& map) {
    std::vector<std::shared_ptr<T>> values;
    for (const auto& [id, value] : map) values.push_back(value);
    return values;
}

// What they can do stays a secret of their captain.
static std::vector<std::shared_ptr<Character>> PhotographOf(const Ship& ship) {
    std::vector<std::shared_ptr<Character>> crew;
    for (const std::shared_ptr<Character>& member : Each(ship.Characters)) {
        const auto& seen = crew.emplace_back(std::make_shared<Character>());
        seen->Id = member->Id;
        seen->CharacterDesignId = member->CharacterDesignId;
        seen->CharacterName = member->CharacterName;
        seen->CharacterLookJson = member->CharacterLookJson;
        seen->Flags = member->Flags;
    }
    return crew;
}

static void ServeCurrentUser(Router& router) {
    router.Serve<GetCompleteCurrentUserRequest>([](Call& call, const auto&, auto& response) {
        EndOverdueBattles(call);
        Player& me = call.Me();
        BeginRounds(me, me.User().LastHeartBeatDate);
        RaidWhoWasAway(call);
        DoWhatIsDue(me);
        response.UserId = call.UserId;
        if (const BattleBook* const battle = OpenBattleOf(call.Realm, call.UserId)) response.OpenBattleId = battle->Id;
        response.User = CompleteUserOf(me);
        response.UserTasks = Values(me.Ship().UserTasks);
        response.UserMissions = Values(me.Ship().UserMissions);
        response.UserAchievements = Values(me.Ship().UserAchievements);
        response.UserStarSystems = Each(me.Ship().UserStarSystems);
        if (UserLeague* const standing = StandingOf(call.Realm, call.UserId))
            response.UserLeagues.push_back(call.Realm.Standings.Get(standing->Id));
    });
    router.Serve<SubscribeToDefaultChannelsRequest>([](Call& call, const auto&, auto&) {
        const ORVUser& user = call.Me().User();
        call.Connections.Subscribe(call.UserId, ChannelNameHelper::RedisPublicChannel());
        call.Connections.Subscribe(call.UserId, ChannelNameHelper::StarSystemChannelName(call.Ship().StarSystemId));
        if (IsMember(user))
            call.Connections.Subscribe(call.UserId, ChannelNameHelper::AllianceChannelName(*user.AllianceId));
    });
    router.Serve<GetUserRequest>([](Call& call, const auto& request, auto& response) {
        Player& player = call.Realm.PlayerOf(request.UserId);
        response.User = FigureOf(player);
        response.User->Rank = TrophyRankOf(call.Realm, request.UserId);
        if (const UserLeague* const standing = StandingOf(call.Realm, request.UserId))
            response.User->LeagueDesignId = standing->LeagueDesignId;
        if (!request.IncludeCaptainCharacter) return;
        if (const Character* const captain = player.Ship().GetCaptainCharacter()) response.Captain = CopyOf(*captain);
        response.Crew = PhotographOf(player.Ship());
    });
}

// ---- Setting up ----

// Whoever guides newcomers is the only one of that name: they do what he says.
static bool IsNameFree(const Call& call, const Text& name) {
    const auto isTaken = LooksLike(name);
    if (isTaken(OrBlank(CharacterDesign::FindById(FixedIds::OldTern)).CharacterDesignName)) return false;
    return std::ranges::none_of(call.Realm.Players(), [&](const auto& entry) {
        const ORVUser& user = entry.second->User();
        const bool isChosen = !user.UserNameSequence;  // the others have a number behind it
        return entry.first != call.UserId && isChosen && isTaken(user.UserName);
    });
}

// Kept in one with what was chosen: whoever leaves in that moment goes on after it.
static void HaveDone(Call& call, TutorialStatus step) {
    call.Touch(call.Me().User()).TutorialStatus |= static_cast<int>(step);
}

static void ServeSettingUp(Router& router) {
    router.Serve<SetStarshipNameRequest>([](Call& call, const auto& request, auto& response) {
        const std::string name = NameFrom(request.StarshipName);
        Require(!Core::Contains(name, "#"), "A name cannot have # in it.");
        Require(NameBLL::IsLongEnough(name) && Core::Utf16Length(name) <= Constant::UsernameLength,
                "A name has three to twelve letters.");
        Require(IsNameFree(call, name), "Somebody has this name already.");
        ORVUser& user = call.Touch(call.Me().User());
        user.UserName = name;
        user.UserNameSequence = {};
        HaveDone(call, TutorialStatus::SetUsername);
        response.User = CompleteUserOf(call.Me());
    });
    router.Serve<DoesUsernameExistRequest>([](Call& call, const auto& request, auto& response) {
        const std::string name = Engine::InOneLine(request.UserName.Value());
        response.IsAvailable = Core::Utf16Length(name) <= Constant::UsernameLength && IsNameFree(call, name);
    });
    router.Serve<SetGenderTypeRequest>([](Call& call, const auto& request, auto& response) {
        SetGender(call.Me(), request.GenderType);
        HaveDone(call, TutorialStatus::SetGender);
        response.User = CompleteUserOf(call.Me());
    });
    router.Serve<SetGenderAndCharacterLooksRequest>([](Call& call, const auto& request, auto& response) {
        SetLooks(call.Me(), request.GenderType, request.CharacterLookJson);
        HaveDone(call, TutorialStatus::SetCharacterLooks);
        response.User = CompleteUserOf(call.Me());
    });
    router.Serve<SetTutorialStatusRequest>([](Call& call, const auto& request, auto& response) {
        HaveDone(call, request.TutorialStatus);
        response.User = CompleteUserOf(call.Me());
    });
    // News reach the players of this machine without any service.
    router.Serve<AuthorizeAppServicesTokenRequest>([](Call&, const auto&, auto&) {});
}

static void ServeKorrin(Router& router) {
    router.Serve<ConvertKorrinToItemRequest>([](Call& call, const auto& request, auto& response) {
        const ItemDesign& design = Found(ItemDesign::FindById(request.ItemDesignId), "There is no such item.");
        Require(request.Quantity > 0, "How many?");
        const int price = KorrinHelper::GetKorrinNeeded(design, request.Quantity, call.Me().User().CurrentVipDesign());
        Require(price > 0, "This cannot be bought.");
        const int free = design.ItemType == ItemType::Gas ? call.Ship().AvailableGasStorage()
                                                          : call.Ship().AvailableMineralStorage();
        Require(request.Quantity <= free, "Your ship has no room for so much.");
        PayKorrin(call.Me(), price);
        Receive(call.Me(), ParseObject().AddItemReward(design.Id, request.Quantity));
        response.Item = CopyOf(StackOf(call.Me(), design.Id));
    });
    router.Serve<ConvertKorrinToSupplyRequest>([](Call& call, const auto& request, auto& response) {
        Require(request.Quantity > 0, "How much?");
        ORVUser& user = call.Me().User();
        Require(IsMember(user), "You are in no fleet.");
        PayKorrin(call.Me(), request.Quantity);
        Alliance& fleet = Found(call.Realm.Alliances.Find(*user.AllianceId), "This fleet is gone.");
        call.Realm.Alliances.Touch(fleet).Credits += request.Quantity;
        call.Touch(user).AllianceSupplyDonation += request.Quantity;
        user.TotalSupplyDonation += request.Quantity;
        response.Alliance = Counted(call.Realm, call.Realm.Alliances.Get(fleet.Id));
    });
}

// ---- Portraits: files beside the realm, which anybody may look at ----

static std::string KindOfPicture(std::string_view picture) {
    if (picture.starts_with("\x89PNG\r\n")) return ".png";
    if (picture.starts_with("\xff\xd8\xff")) return ".jpg";
    return "";
}

// Some are left behind when the server dies.
void RemoveStrayPortraits(const Realm& realm, const std::string& portraits) {
    std::set<std::string> known;
    for (const auto& [id, player] : realm.Players()) known.insert(player->User().ProfileImageUrl.Value());
    if (!std::filesystem::exists(portraits)) return;
    std::vector<std::filesystem::path> stray;
    for (const auto& file : std::filesystem::directory_iterator(portraits))
        if (!known.contains(file.path().filename())) stray.push_back(file.path());
    for (const auto& file : stray) std::filesystem::remove(file);
}

void ServeUsers(Router& router, const std::string& portraits) {
    ServeCurrentUser(router);
    ServeSettingUp(router);
    ServeKorrin(router);
    constexpr size_t largest = 256 << 10;
    const auto takePicture = [portraits](Call& call, const auto& request, auto& response) {
        Require(call.Me().HasShip(), "First choose a ship.");
        const std::string picture = Core::Base64Decode(request.Base64ImageString.Value());
        const std::string kind = KindOfPicture(picture);
        constexpr int longestSide = 512;
        Require(!kind.empty() && picture.size() <= largest && Engine::Pictures::DecodePixels(picture, longestSide),
                "This is no picture that can be shown.");
        // A new name each time: games keep what they have downloaded.
        const std::string file = std::to_string(call.Realm.NextId()) + kind;
        Core::WriteFile(portraits + "/" + file, picture);
        const std::string before = call.Me().User().ProfileImageUrl.Value();
        call.Touch(call.Me().User()).ProfileImageUrl = response.UpdatedProfileImageUrl = file;
        if (!before.empty()) call.Later([old = portraits + "/" + before] { std::filesystem::remove(old); });
    };
    router.Serve<UploadProfileIconRequest>(takePicture, {.LongestMessage = largest * 3 / 2});
}

}  // namespace LocalServer
