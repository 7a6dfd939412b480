#include "LocalServer/NeighbourLife.h"

#include <limits>

#include "Core/Files.h"
#include "Core/Random.h"
#include "LocalServer/Chat.h"
#include "LocalServer/Fleets.h"
#include "LocalServer/Market.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Profiles.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Designs/ItemDesign.h"

namespace LocalServer {

struct Sayings {
    std::vector<Text> PublicLines, Answers;
    std::vector<NamedFleet> Fleets;
    RECORD
};

DESCRIBE(Sayings)
    MEMBERS(PublicLines, Answers, Fleets)
END

NeighbourLife::NeighbourLife(const Router& router, Realm& realm, Connections& connections, const std::string& assets)
    : _router(router), _realm(realm), _connections(connections) {
    const auto sayings = Core::FromJson<Sayings>(Core::ReadFile(assets + "/neighbours.json"));
    _publicLines = sayings->PublicLines;
    _answers = sayings->Answers;
    for (const NamedFleet& fleet : sayings->Fleets) _ownFleets.insert(fleet.Name.Value());
}

template <class Request>
void NeighbourLife::Ask(const Player& neighbour, Request request) {
    _router.Ask(_realm, _connections, neighbour.Id(), std::move(request));
}

void NeighbourLife::Do(const Player& neighbour, const std::function<void(Call&)>& deed) {
    Call call(_realm, _connections, neighbour.Id(), {});
    call.Answer([&] {
        deed(call);
        call.Save();
        return "";
    });
    call.TellOthers();
}

void NeighbourLife::GoOnAround(int userId) {
    Player* const player = _realm.FindPlayer(userId);
    if (!player) return;
    AcceptFriendship(*player);
    AnswerLines(*player);
    BuyFrom(*player);
    MeetInFleet(*player);
}

static bool IsPast(DateTime date, double seconds) { return date.AddSeconds(seconds) <= Core::Clock::UtcNow(); }

static Player* NeighbourOf(const Realm& realm, int userId) {
    const auto player = realm.Players().find(userId);
    return player != realm.Players().end() && IsNeighbour(player->second->User()) ? player->second.get() : nullptr;
}

// ---- The public talk ----

void NeighbourLife::BreakSilence() {
    constexpr int64_t longestSilence = 8280, oldestTalk = 86400;  // seconds
    const std::string channel = ChannelNameHelper::RedisPublicChannel();
    const std::vector<Message*> said = _realm.ChatLines.Group(channel);
    const DateTime now = Core::Clock::UtcNow(), yesterday = now.AddSeconds(-oldestTalk);
    DateTime date = said.empty() ? yesterday : std::max(said.back()->MessageDate, yesterday);
    if ((date = date.AddSeconds(longestSilence)) > now) return;

    std::vector<const Player*> neighbours;
    for (const auto& [id, player] : _realm.Players())
        if (IsNeighbour(player->User())) neighbours.push_back(player.get());
    for (; date <= now; date = date.AddSeconds(longestSilence)) {
        const Player& speaker = *Core::Random::Any().OneOf(neighbours);
        // Each has its hour, so none comes twice before all others had theirs.
        const auto hour = static_cast<size_t>(date.Ticks() / TimeSpan::TicksPerSecond / longestSilence);
        Do(speaker, [&](Call& call) {
            Message& line = KeepLine(_realm, channel, speaker.User(), _publicLines[hour % _publicLines.size()]);
            line.MessageDate = date;
            call.TellChannel(channel, PushOf(_realm, line));
        });
    }
}

// ---- Friends ----

void NeighbourLife::AcceptFriendship(Player& player) {
    constexpr double thinking = 15;
    std::vector<Player*> asked;
    for (const std::shared_ptr<Friend>& link : Each(player.Desk().Friends))
        if (link->FriendType == FriendType::Invited && IsPast(link->DateUpdated, thinking))
            if (Player* const neighbour = NeighbourOf(_realm, link->FriendUserId)) asked.push_back(neighbour);
    for (const Player* neighbour : asked) {
        AcceptFriendRequestRequest request;
        request.FriendUserId = player.Id();
        Ask(*neighbour, request);
    }
}

void NeighbourLife::Listen() {
    const auto& lines = _realm.ChatLines.All();
    for (auto line = lines.upper_bound(_heard); line != lines.end(); ++line) {
        _heard = line->first;
        _talking.insert(line->second->UserId);
    }
}

void NeighbourLife::AnswerLines(const Player& player) {
    constexpr double writing = 5;
    Listen();
    if (!_talking.erase(player.Id())) return;
    std::vector<const Player*> asked;
    const Message* last = nullptr;  // that any of them has answered
    for (const auto& [id, neighbour] : _realm.Players()) {
        if (!IsNeighbour(neighbour->User())) continue;
        const std::vector<Message*> lines =
            _realm.ChatLines.Group(ChannelNameHelper::PrivateUserChatChannelName(id, player.Id()));
        const auto answer = std::ranges::find(lines.rbegin(), lines.rend(), id, &Message::UserId);
        if (answer != lines.rend() && (!last || last->Id < (*answer)->Id)) last = *answer;
        if (lines.empty() || lines.back()->UserId != player.Id()) continue;
        if (IsPast(lines.back()->MessageDate, writing)) asked.push_back(neighbour.get());
        else _talking.insert(player.Id());
    }
    size_t next =
        last ? static_cast<size_t>(std::ranges::find(_answers, last->MessageValue) - _answers.begin()) + 1 : 0;
    for (const Player* const neighbour : asked) {
        SendPrivateChatRequest request;
        request.ToUserId = player.Id();
        request.Text = _answers[next++ % _answers.size()];
        Ask(*neighbour, request);
    }
}

// ---- Trade ----

// What costs as much as usual is soon gone; the dearer it is, the longer it takes until somebody needs it. Buyers come
// while it is on offer, also when its owner is away.
static bool FindsBuyer(const Sale& sale) {
    constexpr int fewestMinutes = 10, minutesForEachPercent = 15;
    const ItemDesign& design = OrBlank(sale.SaleItemDesign());
    if (design.MarketPrice < 1 || !IsWorth(design, sale.KorrinValue) || !sale.ListedAt) return false;
    const int percent = sale.KorrinValue * 100 / design.MarketPrice;
    const DateTime date = sale.ListedAt->AddMinutes(fewestMinutes + std::max(percent - 100, 0) * minutesForEachPercent);
    return date <= Core::Clock::UtcNow() && date < sale.ExpiryDate();
}

void NeighbourLife::BuyFrom(const Player& player) {
    std::vector<int> wanted;
    for (const auto& [id, sale] : _realm.Sales.All())
        if (_realm.FindPlayerOfShip(sale->SellerShipId) == &player && FindsBuyer(*sale)) wanted.push_back(id);
    for (const int id : wanted)
        Do(player, [id](Call& call) {
            if (Sale* const sale = call.Realm.Sales.Find(id)) HandOver(call, *sale, sale->Quantity);
        });
}

// ---- Fleets ----

void NeighbourLife::MeetInFleet(Player& player) {
    if (!player.User().AllianceId) return;
    const int fleetId = *player.User().AllianceId;
    ReplaceAdmiral(fleetId);
    const ORVUser& user = player.User();
    if (!IsMember(user)) return WelcomeTo(fleetId, player);
    if (AlliancePermissions(user.AllianceMembership).canApprove) ApplyTo(fleetId);
    LendTo(player, fleetId);
}

bool NeighbourLife::IsOfPeople(int fleetId) const {
    const Alliance* const fleet = _realm.Alliances.Find(fleetId);
    return fleet && !_ownFleets.contains(fleet->AllianceName.Value());
}

static constexpr double Month = 30 * 86400;

// Whoever has been there in the last month; also who could not, since the server itself was off.
static bool PlaysStill(const Player* member) {
    const MatchingStatus status = member->User().MatchingStatus();
    const bool couldCome = IsPast(member->Realm().AwakeSince(), Month);
    return IsPerson(member->User()) &&
           (status == MatchingStatus::Active || (status == MatchingStatus::Inactive && !couldCome));
}

// The next one who still plays follows whoever has stayed away for a month, and neighbours, who only command while
// nobody else is there. Who was let in meanwhile waits as long, or strangers would take the fleets of all who travel.
void NeighbourLife::ReplaceAdmiral(int fleetId) {
    const std::vector<Player*> members = MembersOf(_realm, fleetId);
    if (!IsOfPeople(fleetId) || members.empty() || PlaysStill(members.front())) return;
    const bool mayComeBack = IsPerson(members.front()->User());
    const auto next = std::ranges::find_if(members, [&](const Player* member) {
        const ORVUser& user = member->User();
        const bool isKnown =
            user.AllianceMembership > AllianceMembership::Ensign || IsPast(user.AllianceJoinDate, Month);
        return PlaysStill(member) && (isKnown || !mayComeBack);
    });
    if (next == members.end()) return;
    SetMembershipRequest request;
    request.UserId = (*next)->Id();
    request.AllianceMembership = AllianceMembership::FleetAdmiral;
    Ask(*members.front(), request);
}

// Who plays decides in their own time. Neighbours let everybody in, and so does a fleet that all have forgotten.
void NeighbourLife::WelcomeTo(int fleetId, const Player& applicant) {
    constexpr double thinking = 45;
    const std::vector<Player*> members = MembersOf(_realm, fleetId);
    const std::vector<const Message*> applications = NoticesOf(_realm, fleetId, ActivityType::Application);
    const auto own = std::ranges::find(applications, applicant.Id(), &Message::TargetId);
    if (members.empty() || PlaysStill(members.front()) ||
        (own != applications.end() && !IsPast((*own)->MessageDate, thinking)))
        return;
    ApproveApplicantRequest request;
    request.ApplicantUserId = applicant.Id();
    Ask(*members.front(), request);
}

// One after the other, as long as the house is rather empty: chairs are for others, too, and so is the talk of the
// fleet. Who had to go once stays away.
void NeighbourLife::ApplyTo(int fleetId) {
    constexpr double pause = 120;
    constexpr int enough = 8;
    const auto isThere = [fleetId](const auto& player) { return player.second->User().AllianceId == fleetId; };
    if (std::ranges::count_if(_realm.Players(), isThere) >= enough) return;
    for (const ActivityType entry : {ActivityType::Application, ActivityType::Joined})
        if (const auto notices = NoticesOf(_realm, fleetId, entry);
            !notices.empty() && !IsPast(notices.front()->MessageDate, pause))
            return;
    const Player* const neighbour = WhoWouldJoin(fleetId);
    if (!neighbour) return;
    if (neighbour->User().AllianceId) Ask(*neighbour, LeaveAllianceRequest());
    JoinAllianceRequest request;
    request.AllianceId = fleetId;
    Ask(*neighbour, request);
}

// Those without a fleet come first. When all are taken, one comes from the fleet of people that has most of them: the
// first founders would keep them all, also when they play no more.
const Player* NeighbourLife::WhoWouldJoin(int fleetId) const {
    std::map<int, int> crowds;  // of neighbours, by fleet
    for (const auto& [id, player] : _realm.Players())
        if (const std::optional<int> fleet = player->User().AllianceId; fleet && IsNeighbour(player->User()))
            crowds[*fleet] += IsOfPeople(*fleet);
    const std::vector<const Message*> changes = NoticesOf(_realm, fleetId, ActivityType::MembershipChanged);
    const Player* best = nullptr;
    int largest = crowds[fleetId] + 1;
    for (const auto& [id, player] : _realm.Players()) {
        const ORVUser& user = player->User();
        const int crowd = user.AllianceId ? crowds[*user.AllianceId] : std::numeric_limits<int>::max();
        if (crowd <= largest || !IsNeighbour(user) || std::ranges::count(changes, id, &Message::TargetId) ||
            user.Trophy < OrBlank(_realm.Alliances.Find(fleetId)).MinTrophyRequired)
            continue;
        best = player.get(), largest = crowd;
    }
    return best;
}

// Somebody is always to be had.
void NeighbourLife::LendTo(const Player& player, int fleetId) {
    constexpr size_t enough = 3;
    if (CrewToBorrow(_realm, fleetId).size() >= enough) return;
    for (Player* neighbour : MembersOf(_realm, fleetId)) {
        if (!IsNeighbour(neighbour->User())) continue;
        for (const std::shared_ptr<Character>& member : Each(neighbour->Ship().Characters))
            if (CharacterBLL::CanBeLent(neighbour->Ship(), *member))
                return Do(*neighbour, [&](Call& call) { Lend(call, fleetId, *member); });
    }
}

}  // namespace LocalServer
