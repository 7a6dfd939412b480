#include "LocalServer/Economy.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Recruiting.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Settle.h"
#include "SharedModel/Apis/CharacterMessages.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/Helpers/DrawHelper.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/Designs/DrawDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/TrainingDesign.h"

namespace LocalServer {

static Character& CrewOf(Call& call, int characterId) {
    return Found(call.Ship().GetCharacter(characterId), "You have no such crew member.");
}

// Whoever is on loan learns at home, and is dressed there.
static Character& OwnCrewOf(Call& call, int characterId) {
    Character& member = CrewOf(call, characterId);
    Require(member.IsCharacterOwned(), "This is up to whoever lent them to you.");
    return member;
}

// Also where somebody left or came.
static void TouchPlace(Call& call, int characterId) {
    if (RoomLayout* const place = call.Ship().GetCharacterRoomLayout(characterId)) call.Touch(*place);
}

// ---- Recruiting ----

// Somebody of the same kind gains a star in place of a second one. Who wears all of theirs already has nothing to
// learn.
static Character* WhoLearnsFrom(const Ship& ship, const CharacterDesign& guest) {
    for (const std::shared_ptr<Character>& member : Each(ship.Characters))
        if (member->CharacterDesignId == guest.Id && member->IsCharacterOwned() && !member->IsCaptain() &&
            !member->IsStarsMaxed())
            return member.get();
    return nullptr;
}

static void Draw(Call& call, const DrawRequest& request, DrawResponse& response) {
    const DrawDesign& draw = Found(DrawDesign::FindById(request.DrawDesignId), "There is no such drink.");
    Player& me = call.Me();
    Require(!DrawHelper::MissingResearch(me.Ship(), draw), "Something has to be found out first.");
    const CharacterDesign& guest = DrawOne(me.Ship(), draw);
    Pay(me, DrawHelper::CalculateCost(me.Ship(), draw), request.UseKorrinConvert);
    Character* const known = WhoLearnsFrom(me.Ship(), guest);
    Character& member = known ? call.Touch(*known) : Hire(me, guest);
    if (known) ++known->Stars;
    else if (const RoomLayout* const place = Accommodate(call, member)) response.AssignedRoomLayout = CopyOf(*place);
    SettleAir(me);
    response.Character = CopyOf(member);
    Progress(me, ObjectiveType::RecruitCrew, member.CharacterDesignId);
}

// ---- Where they are and what they wear ----

static void Move(Call& call, const MoveCharacterToRoomRequest& request) {
    Ship& ship = call.Ship();
    Character& member = CrewOf(call, request.CharacterId);
    RoomLayout* const from = ship.GetCharacterRoomLayout(member.Id);
    // Whose gym was stored, or left out of another layout, may go back into one: the gains are collected there.
    const bool isInGym = from && ship.GetRoom(from->Id)->IsTrainingRoom();
    Require(!isInGym || !member.IsTraining(), "They are still training.");
    const RoomLayout* const to = ship.FindRoomLayout(request.ToRoomId);
    Require(to || request.ToRoomId < 0, "This room is not on your ship.");
    Require(from || !to || ship.HasBedFor(member), "There is no free bed on board.");
    Require(to || !from || CharacterBLL::CanSpareOne(ship),
            "You need to keep at least one character on your ship to keep it safe and running!");
    Require(ship.MoveCharacterLayout(from ? from->Id : 0, to ? to->Id : 0, member.Id), "This room is full.");
    if (from) call.Touch(*from);
    TouchPlace(call, member.Id);
    call.Touch(member);
    if (to) Progress(call.Me(), ObjectiveType::AssignCrewToRoom, ship.GetRoom(to->Id)->RoomDesignId);
}

static void ServeCrewOnBoard(Router& router) {
    router.Serve<DrawRequest>(Draw);
    router.Serve<GetCaptainRequest>([](Call& call, const auto&, auto& response) {
        response.Character = CopyOf(Found(call.Ship().GetCaptainCharacter(), "The ship has no captain."));
    });
    router.Serve<MoveCharacterToRoomRequest>([](Call& call, const auto& request, auto& response) {
        Move(call, request);
        SettleAir(call.Me());
        response.Character = CopyOf(CrewOf(call, request.CharacterId));
    });
    router.Serve<EquipItemRequest>([](Call& call, const auto& request, auto& response) {
        Character& member = OwnCrewOf(call, request.CharacterId);
        Item& item = Found(call.Ship().GetItem(request.ItemId), "You have no such item.");
        const EquipItemResult changed = Granted(CharacterBLL::EquipItem(call.Ship(), item, member));
        for (Character* wearer : {changed.Character, changed.EquipedCharacter})
            if (wearer) call.Touch(*wearer), TouchPlace(call, wearer->Id);
        response.Success = true;
        response.Character = CopyOf(member);
        if (changed.EquipedCharacter) response.EquipedCharacter = CopyOf(*changed.EquipedCharacter);
    });
    router.Serve<UnequipItemRequest>([](Call& call, const auto& request, auto& response) {
        Character& member = OwnCrewOf(call, request.CharacterId);
        Require(CharacterBLL::UnequipItem(call.Ship(), request.ItemId, member), "Nobody wears this here.");
        call.Touch(member);
        TouchPlace(call, member.Id);
        response.Success = true;
        response.Character = CopyOf(member);
    });
}

// ---- Growing ----

static int Character::* ImprovementOf(int statDesignId) {
    switch (static_cast<CharacterStatType>(statDesignId)) {
        case CharacterStatType::DAMAGE: return &Character::AttackImprovement;
        case CharacterStatType::HEALTH: return &Character::HpImprovement;
        case CharacterStatType::STAMINA: return &Character::StaminaImprovement;
        case CharacterStatType::ENGINEERING: return &Character::EngineImprovement;
        case CharacterStatType::WEAPON: return &Character::WeaponImprovement;
        case CharacterStatType::PILOT: return &Character::PilotImprovement;
        case CharacterStatType::SCIENCE: return &Character::ScienceImprovement;
        case CharacterStatType::ABILITY: return &Character::AbilityImprovement;
        default: return nullptr;
    }
}

static void BeginTraining(Call& call, Character& member, const TrainingDesign& training) {
    const Ship& ship = call.Ship();
    const RoomLayout* const place = ship.GetCharacterRoomLayout(member.Id);
    const Room* const gym = place ? ship.GetRoom(place->Id) : nullptr;
    const bool hasRoom =
        gym && gym->IsTrainingRoom() && gym->Design().Capacity >= training.RequiredRoomLevel && ship.IsBuilt(*gym);
    Require(!member.IsTraining(), "Training is already in progress!");
    Require(hasRoom && training.IsResearched() && member.IsAvailable(), "This training is not open to you.");
    Require(member.TotalStatUsed() < member.Design().TrainingCapacity,
            "They have learnt all that training can teach them.");
    Pay(call.Me(), ParseObject::Parse(training.CostString.Value()));
    member.Fatigue = member.CurrentFatigue();
    member.TrainingDesignId = training.Id;
    member.TrainingEndDate = Core::Clock::UtcNow().AddSeconds(training.Duration);
    call.Touch(member);
    Progress(call.Me(), ObjectiveType::Train, training.Id);
}

// What it has brought is drawn at the end.
static void FinishTraining(Call& call, Character& member) {
    const TrainingDesign& training = OrBlank(TrainingDesign::FindById(member.TrainingDesignId));
    for (const TrainingActionDesign* action : training.GetTrainingActionDesigns())
        if (int Character::* const improvement = ImprovementOf(action->TrainingCharacterStatDesignId)) {
            const int rest = std::max(member.Design().TrainingCapacity - member.TotalStatUsed(), 0);
            const int increase = member.CalculateStatIncrease(action->TrainingCharacterStatDesignId);
            member.*improvement += std::min(std::max(increase, training.MinimumGuarantee), rest);
        }
    member.Fatigue = std::min(member.Fatigue + training.Fatigue, 100);
    member.TrainingDesignId = {};
    member.TrainingData = "";
    call.Touch(member);
}

static void ServeGrowing(Router& router) {
    router.Serve<UpgradeCharacterRequest>([](Call& call, const auto& request, auto& response) {
        Character& member = OwnCrewOf(call, request.CharacterId);
        const auto upgrade = [&] {
            return member.UpgradeCharacter(call.Ship(), request.CharacterStatDesignId, request.UseKorrinConvert);
        };
        Trade(call.Me(), upgrade);
        response.Character = CopyOf(call.Touch(member));
        Progress(call.Me(), ObjectiveType::LevelUpCrew, member.CharacterDesignId);
    });
    router.Serve<AddTrainingRequest>([](Call& call, const auto& request, auto& response) {
        Character& member = OwnCrewOf(call, request.CharacterIdToTrain);
        BeginTraining(call, member,
                      Found(TrainingDesign::FindById(request.TrainingDesignId), "There is no such training."));
        response.TrainedCharacter = CopyOf(member);
    });
    router.Serve<CancelTrainingRequest>([](Call& call, const auto& request, auto& response) {
        Character& member = OwnCrewOf(call, request.CharacterIdToCancel);
        Require(member.IsTraining(), "There is no training in progress!");
        Receive(call.Me(), OrBlank(TrainingDesign::FindById(member.TrainingDesignId)).RefundForCancelling());
        member.TrainingDesignId = {};
        member.TrainingEndDate = Core::Clock::UtcNow();  // the fatigue of earlier ones wears off from here
        response.CancelledCharacter = CopyOf(call.Touch(member));
    });
    router.Serve<FinishTrainingRequest>([](Call& call, const auto& request, auto& response) {
        Character& member = OwnCrewOf(call, request.FinishedCharacterId);
        Require(member.IsTraining() && member.TrainingTimeRemaining() <= 0, "This training goes on.");
        FinishTraining(call, member);
        response.FinishedCharacter = CopyOf(member);
    });
    router.Serve<SpeedUpTrainingUsingCreditsRequest>([](Call& call, const auto& request, auto& response) {
        Character& member = OwnCrewOf(call, request.CharacterId);
        Require(member.IsTraining(), "There is no training in progress!");
        Pay(call.Me(), member.RushTrainingCost());
        member.TrainingEndDate = std::min(*member.TrainingEndDate, Core::Clock::UtcNow());
        FinishTraining(call, member);
        response.Character = CopyOf(member);
    });
    router.Serve<GetTrainingUpdateRequest>([](Call& call, const auto& request, auto& response) {
        response.Character = CopyOf(CrewOf(call, request.CharacterId));
    });
}

void ServeCrew(Router& router) {
    ServeCrewOnBoard(router);
    ServeGrowing(router);
}

}  // namespace LocalServer
