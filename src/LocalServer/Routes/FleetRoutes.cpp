#include <fmt/format.h>

#include <filesystem>

#include "Core/Format.h"
#include "Core/Strings.h"
#include "Engine/Text/Letters.h"
#include "LocalServer/Chat.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Fleets.h"
#include "LocalServer/Mails.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Recruiting.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Settle.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Designs/DivisionDesign.h"
#include "SharedModel/Models/Setting.h"

namespace LocalServer {

static constexpr size_t LongestName = SharedModel::Constant::FleetNameLength, LongestDescription = 500;

// ---- Members. An applicant has the fleet's id already, but no say in it ----

static Alliance& OwnFleet(Call& call) {
    const ORVUser& user = call.Me().User();
    Require(user.AllianceId && IsMember(user), "You are in no fleet.");
    return Found(call.Realm.Alliances.Find(*user.AllianceId), "This fleet is gone.");
}

// After the answer, in the order of what was told: whoever has to go hears of it.
static void Listen(Call& call, const Player& player, int fleetId,
                   void (Connections::*change)(int, const std::string&)) {
    call.Later([&connections = call.Connections, change, userId = player.Id(),
                channel = ChannelNameHelper::AllianceChannelName(fleetId)] { (connections.*change)(userId, channel); });
}

// Once their host has left the fleet, somebody else may borrow them.
static void SendGuestsHome(Player& host) {
    const std::vector<std::shared_ptr<Character>> crew = Each(host.Ship().Characters);  // a copy: they leave the list
    for (const std::shared_ptr<Character>& member : crew)
        if (member->OwnerShipId != host.Ship().Id) SendHome(host, *member);
}

static void SetRank(Call& call, Player& player, std::optional<int> fleetId, AllianceMembership rank) {
    ORVUser& user = player.Touch(player.User());
    if (user.AllianceId) Listen(call, player, *user.AllianceId, &Connections::Unsubscribe);
    if (IsMember(user)) SendGuestsHome(player);
    user.AllianceId = fleetId;
    user.AllianceMembership = rank;
    if (!IsMember(user)) return;
    Listen(call, player, *fleetId, &Connections::Subscribe);
    user.AllianceJoinDate = Core::Clock::UtcNow();
    Progress(player, ObjectiveType::CreateOrJoinAlliance);
}

static void TellOfRank(Call& call, int fleetId, const Player& member, AllianceMembership rank) {
    const std::string name = NameInNotice(member);
    TellFleet(call, fleetId,
              rank != AllianceMembership::None ? Core::FormatText("{0} is now {1}.", name, Core::EnumName(rank))
              : IsMember(member.User())        ? Core::FormatText("{0} is no longer in the fleet.", name)
                                               : Core::FormatText("{0} got a friendly no.", name),
              ActivityType::MembershipChanged, member.Id(), std::string(Core::EnumName(rank)));
}

// Applicants do not hear what the fleet is told, but this. Who is not there finds a letter.
static void Dismiss(Call& call, const Alliance& fleet, Player& player) {
    const bool isMember = IsMember(player.User());
    if (IsPerson(player.User()) && !call.Connections.IsOnline(player.Id()))
        SendMail(player, Core::FormatText(isMember ? "You are no longer in the fleet {0}."
                                                   : "{0} found no nail for your portrait. There are other walls.",
                                          fleet.AllianceName));
    if (!isMember) Listen(call, player, fleet.Id, &Connections::Subscribe);
    TellOfRank(call, fleet.Id, player, AllianceMembership::None);
    SetRank(call, player, {}, AllianceMembership::None);
}

// Invented players have no use for a room of their own.
static void RequireCouncil(Player& player) {
    Require(!IsPerson(player.User()) || player.Ship().HasRoomOfType(RoomType::Council),
            "Fleets meet in the Fleet Council. Your ship has none.");
}

// Who had to go once asks also where others just walk in.
static bool HasToAsk(const Realm& realm, const Alliance& fleet, int userId) {
    if (fleet.RequiresApproval) return true;
    const std::vector<const Message*> changes = NoticesOf(realm, fleet.Id, ActivityType::MembershipChanged);
    const auto last = std::ranges::find(changes, userId, &Message::TargetId);
    return last != changes.end() && (*last)->ActivityArgument == Core::EnumName(AllianceMembership::None);
}

static void Join(Call& call, const JoinAllianceRequest& request, JoinAllianceResponse& response) {
    const std::shared_ptr<Alliance> fleet = Counted(call.Realm, call.Realm.Alliances.Get(request.AllianceId));
    Require(fleet.get(), "There is no such fleet.");
    Player& me = call.Me();
    Require(!me.User().AllianceId, "You are in a fleet already.");
    RequireCouncil(me);
    Require(me.User().Trophy >= fleet->MinTrophyRequired, "You need more trophies to join this fleet.");
    Require(fleet->QualifyMemberCount < fleet->MaxMemberCount, "This fleet is full.");
    const bool applies = HasToAsk(call.Realm, *fleet, me.Id());
    SetRank(call, me, fleet->Id, applies ? AllianceMembership::Candidate : AllianceMembership::Ensign);
    TellFleet(call, fleet->Id,
              Core::FormatText(applies ? "{0} asks to join the fleet." : "{0} joined the fleet.", NameInNotice(me)),
              applies ? ActivityType::Application : ActivityType::Joined, me.Id());
    response.Alliance = Counted(call.Realm, fleet);
    response.User = ProfileOf(me);
}

// The next of its members takes over from who commanded; nobody is left to a fleet without members. Its record may have
// been damaged and set aside.
static void Leave(Call& call, Player& player) {
    Require(player.User().AllianceId.has_value(), "You are in no fleet.");
    Alliance* const known = call.Realm.Alliances.Find(*player.User().AllianceId);
    const bool wasMember = IsMember(player.User());
    SetRank(call, player, {}, AllianceMembership::None);
    if (!known) return;
    Alliance& fleet = *known;
    const std::vector<Player*> left = MembersOf(call.Realm, fleet.Id);
    if (left.empty()) {
        for (Player* applicant : MembersOf(call.Realm, fleet.Id, true)) Dismiss(call, fleet, *applicant);
        call.Realm.Alliances.Remove(fleet);
        return;
    }
    TellFleet(call, fleet.Id,
              Core::FormatText(wasMember ? "{0} left the fleet." : "{0} took the letter back.", NameInNotice(player)));
    if (left.front()->User().AllianceMembership == AllianceMembership::FleetAdmiral) return;
    left.front()->Touch(left.front()->User()).AllianceMembership = AllianceMembership::FleetAdmiral;
    TellOfRank(call, fleet.Id, *left.front(), AllianceMembership::FleetAdmiral);
}

static Player& FellowOf(Call& call, const Alliance& fleet, int userId) {
    Player& fellow = call.Realm.PlayerOf(userId);
    Require(fellow.Id() != call.UserId && fellow.User().AllianceId == fleet.Id, "This player is not in your fleet.");
    return fellow;
}

static void SetMembership(Call& call, const SetMembershipRequest& request, SetMembershipResponse& response) {
    const Alliance& fleet = OwnFleet(call);
    Player &me = call.Me(), &fellow = FellowOf(call, fleet, request.UserId);
    AllianceMembership &own = me.User().AllianceMembership, rank = request.AllianceMembership;
    const AlliancePermissions permissions(own);
    Require(fellow.User().AllianceMembership < own, "Your rank does not allow this.");
    if (rank == AllianceMembership::None) {
        Require(IsMember(fellow.User()) ? permissions.canKick : permissions.canApprove,
                "Your rank does not allow this.");
        Dismiss(call, fleet, fellow);
    } else {
        const bool handsOver = own == AllianceMembership::FleetAdmiral && rank == own;
        Require(permissions.canEditAlliance && IsMember(fellow.User()) && rank > AllianceMembership::Candidate &&
                    (rank < own || handsOver),
                "Your rank does not allow this.");
        fellow.Touch(fellow.User()).AllianceMembership = rank;
        if (handsOver) me.Touch(me.User()).AllianceMembership = AllianceMembership::ViceAdmiral;
        TellOfRank(call, fleet.Id, fellow, rank);
    }
    response.ApplicantUpdatedMemberShip = rank;
    response.CurrentUserUpdatedMemberShip = own;
}

// ---- Fleets ----

static void SetName(const Realm& realm, Alliance& fleet, const Text& name) {
    const std::string wanted = NameFrom(name);
    Require(Core::Utf16Length(wanted) <= LongestName, "This name is too long.");
    const auto isTaken = LooksLike(wanted);
    for (const auto& [id, other] : realm.Alliances.All())
        Require(other.get() == &fleet || !isTaken(other->AllianceName), "There is a fleet of this name already.");
    fleet.AllianceName = wanted;
}

static void SetEntry(Alliance& fleet, int minTrophyRequired) {
    Require(minTrophyRequired >= 0, "Trophies cannot be negative.");
    fleet.MinTrophyRequired = minTrophyRequired;
}

// Whoever draws one more adds it to the choice.
static void SetFlag(Alliance& fleet, int spriteId, const std::string& drawings) {
    Require(std::filesystem::exists(fmt::format("{}/FleetFlag_{}.svg", drawings, spriteId)), "Nobody has such a flag.");
    fleet.AllianceSpriteId = spriteId;
}

static void Create(Call& call, const CreateAllianceRequest& request, CreateAllianceResponse& response,
                   const std::string& drawings) {
    Player& me = call.Me();
    Require(!me.User().AllianceId, "You are in a fleet already.");
    RequireCouncil(me);
    auto fleet = std::make_shared<Alliance>();
    SetName(call.Realm, *fleet, request.AllianceName);
    SetFlag(*fleet, request.AllianceSpriteId, drawings);
    SetEntry(*fleet, request.MinTrophyRequired);
    Pay(me, ParseObject::Parse(Services().Client->CurrentSettings()->CreateAllianceCostString.Value()));
    fleet->RequiresApproval = request.RequiresApproval;
    fleet->MaxMemberCount = MostFleetMembers;
    call.Realm.Alliances.Add(fleet);
    SetRank(call, me, fleet->Id, AllianceMembership::FleetAdmiral);
    response.Alliance = Counted(call.Realm, fleet);
    response.User = me.SharedUser();
}

static void Update(Call& call, const UpdateAllianceRequest& request, UpdateAllianceResponse& response,
                   const std::string& drawings) {
    Alliance& fleet = OwnFleet(call);
    Require(AlliancePermissions(call.Me().User().AllianceMembership).canEditAlliance, "Your rank does not allow this.");
    Require(Core::Utf16Length(request.AllianceDescription.Value()) <= LongestDescription, "This text is too long.");
    call.Realm.Alliances.Touch(fleet);
    if (!request.AllianceName.IsNull()) SetName(call.Realm, fleet, request.AllianceName);
    if (!request.AllianceDescription.IsNull()) fleet.AllianceDescription = request.AllianceDescription;
    Require(request.AllianceCountryCode.Value().size() <= 5, "There is no such country.");  // as in "de-DE"
    if (!request.AllianceCountryCode.IsNull()) fleet.AllianceCountryCode = request.AllianceCountryCode;
    if (request.MinTrophyRequired) SetEntry(fleet, *request.MinTrophyRequired);
    if (request.AllianceSpriteId) SetFlag(fleet, *request.AllianceSpriteId, drawings);
    fleet.RequiresApproval = request.RequiresApproval.value_or(fleet.RequiresApproval);
    response.Alliance = Counted(call.Realm, call.Realm.Alliances.Get(fleet.Id));
    TellFleet(call, fleet.Id, "The fleet's settings have changed.", ActivityType::AllianceSettingsUpdated);
}

// The strongest first, without those that have no part of the name in theirs.
static std::vector<std::shared_ptr<Alliance>> Ranked(const Realm& realm, const Text& name, int skip, int take) {
    CountFleets(realm);
    const std::string wanted = Engine::Folded(name.Value());
    std::vector<std::shared_ptr<Alliance>> fleets;
    for (const auto& [id, fleet] : realm.Alliances.All())
        if (Core::Contains(Engine::Folded(fleet->AllianceName.Value()), wanted)) fleets.push_back(fleet);
    std::ranges::stable_sort(fleets, std::greater(), &Alliance::Trophy);
    return Page(std::move(fleets), skip, take);
}

// All fleets, each in the division that its rank by trophies gives it.
static std::vector<std::shared_ptr<Alliance>> InDivisions(const Realm& realm) {
    std::vector<std::shared_ptr<Alliance>> fleets = Ranked(realm, {}, 0, INT_MAX);
    int rank = 0;
    for (const std::shared_ptr<Alliance>& fleet : fleets) {
        ++rank;
        fleet->ChampionshipScore = fleet->Trophy;
        fleet->DivisionDesignId = {};
        for (const DivisionDesign* division : DivisionDesign::AllDesignsList())
            if (division->DivisionType == DivisionType::Fleet && division->MinRank <= rank && rank <= division->MaxRank)
                fleet->DivisionDesignId = division->Id;
    }
    return fleets;
}

static void ServeFleetLists(Router& router) {
    router.Serve<SearchAlliancesRequest>([](Call& call, const auto& request, auto& response) {
        response.Alliances = Ranked(call.Realm, request.Name, request.Skip, request.Take);
        for (std::shared_ptr<Alliance>& fleet : response.Alliances) {
            if (fleet->RequiresApproval || !HasToAsk(call.Realm, *fleet, call.UserId)) continue;
            fleet = std::make_shared<Alliance>(*fleet);
            fleet->RequiresApproval = true;  // for this player
        }
    });
    router.Serve<ListAlliancesByRankingRequest>([](Call& call, const auto& request, auto& response) {
        response.Alliances = Ranked(call.Realm, {}, request.Skip, request.Take);
    });
    router.Serve<ListAlliancesByChampionshipScoreRankingRequest>([](Call& call, const auto& request, auto& response) {
        response.Alliances = Page(InDivisions(call.Realm), request.From - 1, request.To - request.From + 1);
    });
    router.Serve<ListAlliancesWithDivisionRequest>([](Call& call, const auto&, auto& response) {
        response.Alliances = InDivisions(call.Realm);
        std::erase_if(response.Alliances, [](const auto& fleet) { return !fleet->DivisionDesignId; });
    });
    router.Serve<ListAlliancesByDivisionRequest>([](Call& call, const auto& request, auto& response) {
        response.Alliances = InDivisions(call.Realm);
        std::erase_if(response.Alliances,
                      [&](const auto& fleet) { return fleet->DivisionDesignId != request.DivisonDesignId; });
    });
    router.Serve<GetAllianceRequest>([](Call& call, const auto& request, auto& response) {
        response.Alliance = Counted(call.Realm, call.Realm.Alliances.Get(request.AllianceId));
        Require(response.Alliance.get(), "There is no such fleet.");
    });
    router.Serve<ListAllianceUsersRequest>([](Call& call, const auto& request, auto& response) {
        for (Player* member : Page(MembersOf(call.Realm, request.AllianceId, true), request.Skip,
                                   request.Take ? request.Take : MostFleetMembers))
            response.Users.push_back(FigureOf(*member));
    });
}

// ---- Crew that is lent ----

// What somebody wears and is told at home. The things stay there, so their extra stats come along.
static std::shared_ptr<CharacterLayout> OutfitOf(const Ship& ship, const Character& member) {
    auto outfit = std::make_shared<CharacterLayout>();
    if (const CharacterLayout* const present = ship.GetCharacterLayout(member.Id)) *outfit = *present;
    else if (member.PreviousCharacterLayoutJson) outfit->AILayouts = member.PreviousCharacterLayoutJson->AILayouts;
    for (ItemLayout& worn : outfit->ItemLayouts)
        if (const Item* const item = ship.GetItem(worn.Id))
            worn.BorrowedCharacterItem = BorrowedCharacterItem{item->BonusEnhancementType, item->BonusEnhancementValue};
    return outfit;
}

// Whose they are is told to those who may have them. What they learn, they learn at home.
static std::shared_ptr<Character> AsGuest(Realm& realm, const Character& member) {
    Player& owner = *realm.FindPlayerOfShip(member.OwnerShipId);
    auto guest = std::make_shared<Character>();
    guest->CopyFrom(&member);
    guest->Id = member.Id;
    guest->TrainingDesignId = {};
    guest->OwnerUsername = owner.User().UserNameOnly();
    // What they put on there changes nobody at home, where their own things stay.
    if (member.CharacterLookJson)
        guest->CharacterLookJson = std::make_shared<CharacterLookJson>(*member.CharacterLookJson);
    guest->PreviousCharacterLayoutJson = OutfitOf(owner.Ship(), member);
    return guest;
}

static void Borrow(Call& call, int characterId) {
    const Alliance& fleet = OwnFleet(call);
    Player& me = call.Me();
    RequireCouncil(me);
    int lent, most;
    me.Ship().CanDonateCrewToAlliance(lent, most);
    Require(me.Ship().BorrowedCharacters().size() < static_cast<size_t>(most), "You have borrowed enough.");
    const Character* member = nullptr;
    for (Player* owner : MembersOf(call.Realm, fleet.Id)) {
        Character* const found = owner->Ship().GetCharacter(characterId);
        const bool isOwn = found && found->OwnerShipId == owner->Ship().Id;
        Require(!found || isOwn || found->DeploymentExpired(), "Somebody has borrowed this crew member already.");
        if (found && owner != &me && IsLent(*owner, *found)) member = found;
    }
    const auto guest = AsGuest(call.Realm, Found(member, "This crew member is not to be had."));
    me.Add(guest);
    me.SortCrew();
    Accommodate(call, *guest);
}

static void ServeFleetCrew(Router& router) {
    router.Serve<DonateCharacterRequest>([](Call& call, const auto& request, auto&) {
        const Alliance& fleet = OwnFleet(call);
        Ship& ship = call.Ship();
        Character& member = Found(ship.GetCharacter(request.CharacterId), "You have no such crew member.");
        int lent, most;
        Require(ship.CanDonateCrewToAlliance(lent, most), "You cannot lend more of your crew.");
        Require(CharacterBLL::CanBeLent(ship, member), "This character cannot be donated!");
        Lend(call, fleet.Id, member);
    });
    router.Serve<ListCharactersGivenInAllianceRequest>([](Call& call, const auto& request, auto& response) {
        for (const auto& member : Page(CrewToBorrow(call.Realm, OwnFleet(call).Id), request.Skip, request.Take))
            response.Characters.push_back(AsGuest(call.Realm, *member));
    });
    router.Serve<BorrowCharacterRequest>([](Call& call, const auto& request, auto&) {
        Borrow(call, request.CharacterId);
        ++call.Touch(call.Me().User()).CrewReceived;
    });
    // Who was lent too long has gone home by now: the answer tells it once more.
    router.Serve<RefreshBorrowedCharacterRequest>([](Call& call, const auto& request, auto&) {
        if (Character* const member = call.Ship().GetCharacter(request.CharacterId)) call.Touch(*member);
    });
}

void ServeFleets(Router& router, const std::string& drawings) {
    router.Serve<CreateAllianceRequest>(
        [drawings](Call& call, const auto& request, auto& response) { Create(call, request, response, drawings); });
    router.Serve<UpdateAllianceRequest>(
        [drawings](Call& call, const auto& request, auto& response) { Update(call, request, response, drawings); });
    router.Serve<JoinAllianceRequest>(Join);
    router.Serve<LeaveAllianceRequest>([](Call& call, const auto&, auto&) { Leave(call, call.Me()); });
    router.Serve<SetMembershipRequest>(SetMembership);
    router.Serve<ApproveApplicantRequest>([](Call& call, const auto& request, auto& response) {
        const std::shared_ptr<Alliance> fleet = Counted(call.Realm, call.Realm.Alliances.Get(OwnFleet(call).Id));
        Player& applicant = FellowOf(call, *fleet, request.ApplicantUserId);
        Require(AlliancePermissions(call.Me().User().AllianceMembership).canApprove, "Your rank does not allow this.");
        Require(!IsMember(applicant.User()), "This player is a member already.");
        Require(fleet->QualifyMemberCount < fleet->MaxMemberCount, "Your fleet is full.");
        SetRank(call, applicant, fleet->Id, AllianceMembership::Ensign);
        TellOfRank(call, fleet->Id, applicant, AllianceMembership::Ensign);
        response.UpdatedAlliance = Counted(call.Realm, fleet);
    });
    ServeFleetLists(router);
    ServeFleetCrew(router);
}

}  // namespace LocalServer
