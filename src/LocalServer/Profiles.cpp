#include "LocalServer/Profiles.h"

#include "Engine/Text/Letters.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Neighbours.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Helpers/CharacterDesignTraitHelper.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"

namespace LocalServer {

ORVUser& WithFleet(const Player& player) {
    ORVUser& user = player.User();
    user.Alliance = IsMember(user) ? player.Realm().Alliances.Get(*user.AllianceId) : nullptr;
    return user;
}

std::vector<Player*> MembersOf(const Realm& realm, int fleetId, bool withApplicants) {
    std::vector<Player*> members;
    for (const auto& [id, player] : realm.Players())
        if (player->User().AllianceId == fleetId && (withApplicants || IsMember(player->User())))
            members.push_back(player.get());
    std::ranges::stable_sort(members, std::greater(), [](Player* member) {
        const ORVUser& user = member->User();
        const bool commands = user.AllianceMembership == AllianceMembership::FleetAdmiral;
        return std::tuple(commands, IsPerson(user), user.AllianceMembership, user.Trophy);
    });
    return members;
}

void CountFleets(const Realm& realm) {
    for (const auto& [id, fleet] : realm.Alliances.All()) fleet->QualifyMemberCount = fleet->Trophy = fleet->Score = 0;
    for (const auto& [id, player] : realm.Players()) {
        const ORVUser& user = player->User();
        Alliance* const fleet = IsMember(user) ? realm.Alliances.Find(*user.AllianceId) : nullptr;
        if (!fleet) continue;
        ++fleet->QualifyMemberCount;
        fleet->Score = fleet->Trophy += user.Trophy;
    }
}

std::shared_ptr<Alliance> Counted(const Realm& realm, const std::shared_ptr<Alliance>& fleet) {
    CountFleets(realm);
    return fleet;
}

void ShowCaptain(ORVSharedUserBase& profile, Player& player) {
    const Character* const captain = player.Captain();
    if (!captain) return;
    profile.CharacterLookJson = captain->CharacterLookJson;
    profile.CaptainDesignId = captain->CharacterDesignId;
}

Friend* LinkTo(Player& player, int userId) {
    if (!player.Realm().Players().contains(userId)) return nullptr;
    for (const std::shared_ptr<Friend>& link : Each(player.Desk().Friends))
        if (link->FriendUserId == userId) return link.get();
    return nullptr;
}

std::shared_ptr<FriendUserData> EntryOf(const Realm& realm, const Friend& link) {
    const auto other = realm.Players().find(link.FriendUserId);
    if (other == realm.Players().end()) return nullptr;
    const auto entry = FigureOf<FriendUserData>(*other->second);
    entry->Id = link.Id;
    entry->Friend = std::make_shared<Friend>(link);
    return entry;
}

std::string NameFrom(const Text& wanted) {
    const std::string name = Engine::InOneLine(wanted.Value());
    Require(Engine::IsVisible(name) && !Engine::HasHiddenCharacters(name) && !Engine::MixesAlphabets(name),
            "Nobody could read this name.");
    return name;
}

std::function<bool(const Text&)> LooksLike(const Text& name) {
    return [folded = Engine::Folded(name.Value()), seen = Engine::AtAGlance(name.Value())](const Text& other) {
        return Engine::Folded(other.Value()) == folded || Engine::AtAGlance(other.Value()) == seen;
    };
}

std::shared_ptr<ORVUser> CompleteUserOf(Player& player) {
    auto copy = std::make_shared<ORVUser>();
    copy->CopyFrom(&player.User());
    copy->Alliance = copy->AllianceId ? player.Realm().Alliances.Get(*copy->AllianceId) : nullptr;  // also applicants
    copy->LastLoginDate = Core::Clock::UtcNow();  // games set their clocks by it
    copy->Ship = player.SharedShip();
    if (const Character* const captain = player.Ship().GetCaptainCharacter())
        copy->CaptainCharacter = std::make_shared<Character>(*captain);
    return copy;
}

Character& SetGender(Player& player, GenderType gender) {
    constexpr int isCaptain = 2;
    Require(gender == GenderType::Male || gender == GenderType::Female, "Please choose who you are.");
    player.Touch(player.User()).GenderType = gender;
    const CharacterDesign& design =
        OrBlank(CharacterDesign::FindById(gender == GenderType::Female ? Constant::PLAYER_BASE_CAPTAIN_FEMALE_DESIGN_ID
                                                                       : Constant::PLAYER_BASE_CAPTAIN_MALE_DESIGN_ID));
    Character* const known = player.Ship().GetCaptainCharacter();
    Character& captain = known ? player.Touch(*known) : Hire(player, design);
    captain.Flags |= isCaptain;
    if (std::exchange(captain.CharacterDesignId, design.Id) != design.Id)
        captain.CharacterLookJson =
            std::make_shared<CharacterLookJson>(CharacterDesignTraitHelper::BuildCharacterLookJson(design.Id));
    return captain;
}

// What newcomers are offered, what captains are born with, and what this one has on already.
static bool CanWear(const Character& captain, const CharacterLookJson& look) {
    const CharacterDesign& design = captain.Design();
    const std::vector<const CharacterTraitDesign*> own = design.ListMatchCharacterTraitDesigns();
    const CharacterLookJson worn = captain.CharacterLookJson ? *captain.CharacterLookJson : CharacterLookJson();
    for (int type = 0; type <= static_cast<int>(CharacterTraitType::BackDeco); ++type) {
        const auto slot = CharacterDesignTraitHelper::SlotOf(static_cast<CharacterTraitType>(type));
        if (!slot || !(look.*slot) || look.*slot == worn.*slot) continue;
        const CharacterTraitDesign* const trait = CharacterTraitDesign::FindById(look.*slot);
        if (!trait || static_cast<int>(trait->CharacterTraitType) != type) return false;
        if (!CharacterDesignTraitHelper::IsOffered(*trait, design.GenderType) && !std::ranges::count(own, trait))
            return false;
    }
    return look.DroneCharacterTraitDesignId == worn.DroneCharacterTraitDesignId &&
           look.PetCharacterTraitDesignId == worn.PetCharacterTraitDesignId;
}

void SetLooks(Player& player, GenderType gender, const std::shared_ptr<CharacterLookJson>& looks) {
    Require(looks.get(), "A look is required.");
    Character& captain = SetGender(player, gender);
    Require(CanWear(captain, *looks), "Newcomers cannot wear this.");
    captain.CharacterLookJson = looks;
}

}  // namespace LocalServer
