#include "Core/Strings.h"
#include "Engine/Text/Letters.h"
#include "LocalServer/Chat.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Routes.h"
#include "SharedModel/Apis/FriendMessages.h"

namespace LocalServer {

// ---- A friendship is a link on either side ----

static std::shared_ptr<FriendUserData> SetLink(Player& player, int otherId, FriendType type) {
    constexpr ptrdiff_t most = 500;
    // What others ask has a limit of its own, and takes no room from friends.
    const auto isOwn = [](const auto& each) { return each->FriendType != FriendType::Approval; };
    Friend* link = LinkTo(player, otherId);
    const bool takesRoom = type != FriendType::Approval && !(link && isOwn(link)) && !IsNeighbour(player.User());
    Require(!takesRoom || std::ranges::count_if(Each(player.Desk().Friends), isOwn) < most,
            "There is no room for more.");
    if (!link) {
        auto added = std::make_shared<Friend>();
        added->FriendUserId = otherId;
        link = &player.Add(added);
    }
    link->FriendType = type;
    link->DateUpdated = Core::Clock::UtcNow();
    player.Touch(*link);
    const std::shared_ptr<FriendUserData> entry = EntryOf(player.Realm(), *link);
    player.Show(entry);
    return entry;
}

static std::shared_ptr<FriendUserData> RemoveLink(Player& player, int otherId) {
    Friend* const link = LinkTo(player, otherId);
    if (!link) return nullptr;
    const std::shared_ptr<FriendUserData> entry = EntryOf(player.Realm(), *link);
    player.Remove(*link);
    entry->ImpactActionType = ImpactActionType::Delete;
    entry->Friend->FriendType = FriendType::Unfriended;
    player.Show(entry);
    return entry;
}

static std::shared_ptr<FriendUserData> RemoveBoth(Call& call, int otherId, FriendType present) {
    const Friend* const link = LinkTo(call.Me(), otherId);
    Require(link && link->FriendType == present, "There is nothing like that between you.");
    RemoveLink(call.Realm.PlayerOf(otherId), call.UserId);
    return RemoveLink(call.Me(), otherId);
}

static std::shared_ptr<FriendUserData> Accept(Call& call, int otherId) {
    const Friend* const link = LinkTo(call.Me(), otherId);
    Require(link && link->FriendType == FriendType::Approval, "This player has not asked you.");
    SetLink(call.Realm.PlayerOf(otherId), call.UserId, FriendType::Friend);
    return SetLink(call.Me(), otherId, FriendType::Friend);
}

// The oldest ones give way, so that nobody keeps friends out by asking from many accounts.
static void MakeRoomForRequest(Player& player) {
    constexpr size_t mostUnanswered = 200;
    std::vector<Friend*> requests;
    for (const std::shared_ptr<Friend>& link : Each(player.Desk().Friends))
        if (link->FriendType == FriendType::Approval) requests.push_back(link.get());
    for (size_t i = 0; i + mostUnanswered <= requests.size(); ++i) {
        const int askerId = requests[i]->FriendUserId;
        if (RemoveLink(player, askerId)) RemoveLink(player.Realm().PlayerOf(askerId), player.Id());
        else player.Remove(*requests[i]);  // of somebody who is forgotten
    }
}

static std::shared_ptr<FriendUserData> Ask(Call& call, int otherId) {
    Require(otherId != call.UserId, "You are your own friend already.");
    Player& other = call.Realm.PlayerOf(otherId);
    const Friend *const own = LinkTo(call.Me(), otherId), *const theirs = LinkTo(other, call.UserId);
    if (own && own->FriendType == FriendType::Approval) return Accept(call, otherId);
    Require(!own || own->FriendType != FriendType::Friend, "You are friends already.");
    Require(!theirs || theirs->FriendType != FriendType::Ignore, "This player wants to be left alone.");
    MakeRoomForRequest(other);
    SetLink(other, call.UserId, FriendType::Approval);
    return SetLink(call.Me(), otherId, FriendType::Invited);
}

static std::shared_ptr<FriendUserData> Block(Call& call, int otherId) {
    Require(otherId != call.UserId, "You cannot get away from yourself.");
    Player& other = call.Realm.PlayerOf(otherId);
    const Friend* const theirs = LinkTo(other, call.UserId);
    if (theirs && theirs->FriendType != FriendType::Ignore) RemoveLink(other, call.UserId);
    return SetLink(call.Me(), otherId, FriendType::Ignore);
}

void ServeFriends(Router& router) {
    router.Serve<ListFriendsRequest>([](Call& call, const auto& request, auto& response) {
        Require(request.UserId == call.UserId, "Only they know their friends.");
        response.UserId = call.UserId;
        for (const std::shared_ptr<Friend>& link : Each(call.Me().Desk().Friends))
            if (const auto entry = EntryOf(call.Realm, *link)) response.Friends.push_back(entry);
    });
    router.Serve<SearchUsersRequest>([](Call& call, const auto& request, auto& response) {
        constexpr size_t most = 30;
        const std::string name = Engine::Folded(Core::Trim(request.SearchString.Value()));
        for (const auto& [id, player] : call.Realm.Players()) {
            const ORVUser& user = player->User();
            const bool isFound = !name.empty() && Core::Contains(Engine::Folded(user.UserName.Value()), name);
            if (isFound && id != call.UserId && user.UserType != UserType::Mission && response.Users.size() < most)
                response.Users.push_back(FigureOf(*player));
        }
    });
    router.Serve<AddFriendRequest>(
        [](Call& call, const auto& request, auto& response) { response.Friend = Ask(call, request.FriendUserId); });
    router.Serve<AcceptFriendRequestRequest>(
        [](Call& call, const auto& request, auto& response) { response.Friend = Accept(call, request.FriendUserId); });
    router.Serve<DeclineFriendRequestRequest>([](Call& call, const auto& request, auto& response) {
        response.Friend = RemoveBoth(call, request.FriendUserId, FriendType::Approval);
    });
    router.Serve<CancelFriendRequestRequest>([](Call& call, const auto& request, auto& response) {
        response.Friend = RemoveBoth(call, request.FriendUserId, FriendType::Invited);
    });
    router.Serve<RemoveFriendRequest>([](Call& call, const auto& request, auto& response) {
        RemoveBoth(call, request.FriendUserId, FriendType::Friend);
        response.Success = true;
    });
    router.Serve<BlockUserRequest>(
        [](Call& call, const auto& request, auto& response) { response.Friend = Block(call, request.UserId); });
    router.Serve<UnblockUserRequest>([](Call& call, const auto& request, auto& response) {
        const Friend* const link = LinkTo(call.Me(), request.UserId);
        Require(link && link->FriendType == FriendType::Ignore, "You have not blocked this player.");
        RemoveLink(call.Me(), request.UserId);
        response.Success = true;
    });
    router.Serve<ReportUserRequest>([](Call& call, const auto& request, auto& response) {
        call.Realm.PlayerOf(request.UserId);
        Report(call, "player " + std::to_string(request.UserId));
        const Friend* const link = LinkTo(call.Me(), request.UserId);
        response.Friend = link ? EntryOf(call.Realm, *link) : SetLink(call.Me(), request.UserId, FriendType::Reported);
    });
    router.Serve<RefreshChatCounterRequest>([](Call& call, const auto& request, auto& response) {
        Friend& link = Found(LinkTo(call.Me(), request.FriendUserId), "You do not know this player.");
        call.Touch(link).UnreadMessages = 0;
        response.Friend = EntryOf(call.Realm, link);
        call.Me().Show(response.Friend);
    });
}

}  // namespace LocalServer
