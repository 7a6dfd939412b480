/*
 * Plays one battle twice from the same record and aborts if the two courses differ.
 * LLVMFuzzerInitialize fills Captains once; after that a target draws two of them, lets Ids learn
 * what they bring and calls Fight. Fight draws the seed, the limits and the orders from the input,
 * then turns battle and ships into text, from which each run reads its own copies. The first run
 * has to be the one from frame 0, since it collects the orders that the second finds in its
 * record.
 */
#pragma once
#include "Core/Log.h"
#include "Fuzz.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Newcomers.h"
#include "LocalServer/Trials/TrialWorld.h"
#include "SharedModel/GameLogic/BattleDigest.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ItemTypes.h"

// Captains with ships as the game has them, and what both kinds of battle keep, whatever is ordered in them.
namespace Fuzz {

using namespace SharedModel;
using Details = std::vector<std::shared_ptr<BattleShipDetail>>;

// Not owned here: the players belong to the world in GatherCaptains.
inline std::vector<LocalServer::Player*> Captains;

// All plans of neighbours aboard all hulls, and the example accounts.
inline void GatherCaptains() {
    // Static, because Captains keeps pointers to its players until the program ends.
    static LocalServer::TrialWorld world("content");
    LocalServer::InviteNeighbours(*world, "content");
    for (const char* const account : {"newcomer", "captain", "admiral"})
        LocalServer::AddPlayer(*world, std::string("content/accounts/") + account + ".json");
    // Without crew, a landing would be a single empty wave.
    for (const auto& [id, player] : (*world).Players())
        if (!Each(player->Ship().Characters).empty()) Captains.push_back(player.get());
}

inline LocalServer::Player& AnyCaptain(Input& input) {
    // Needs GatherCaptains to have run, since an empty list has no last index.
    return *Captains[input.ConsumeIntegralInRange<size_t>(0, Captains.size() - 1)];
}

template <class Design>
int AnyDesign(Input& input) {
    const auto& all = Design::AllDesignsList();
    return all[input.ConsumeIntegralInRange<size_t>(0, all.size() - 1)]->Id;
}

// Of what crew can wear.
inline int AnyPiece(Input& input) {
    // Gathered at the first call and kept, so the designs must be loaded before it.
    static const std::vector<int> pieces = [] {
        std::vector<int> found;
        for (const ItemDesign* const design : ItemDesign::AllDesignsList())
            if (design->ItemType == ItemType::Equipment) found.push_back(design->Id);
        return found;
    }();
    return pieces[input.ConsumeIntegralInRange<size_t>(0, pieces.size() - 1)];
}

// What somebody does in the frame of a battle.
struct Deed {
    int Frame = 0;
    bool IsDefender = false;
    SharedModel::Command Command;
};

// Who joins the battle in a later frame knows from the record what was ordered until then, and has the same battle.
template <class Logic>
void Fight(BattleType type, const Details& details, const Ids& ids, Input& input) {
    auto battle = std::make_shared<Battle>();
    battle->BattleType = type;
    battle->BattleDate = Core::Clock::UtcNow();
    battle->RandomSeed = input.ConsumeIntegral<int>();
    // From 100 to 3000 frames, in steps of 100.
    battle->FrameLimit = 100 * input.ConsumeIntegralInRange(1, 30);
    battle->BackgroundId = AnyDesign<Background>(input);
    const int joinsAt = input.ConsumeIntegralInRange(0, battle->FrameLimit);
    std::vector<Deed> deeds;
    OrderedMap<int, std::vector<Command>> unchecked;  // what the server takes without a look at it
    // Every turn draws at least the frame, so the input shrinks and the loop ends.
    while (input.remaining_bytes() > 0) {
        const int frame = input.ConsumeIntegralInRange(0, battle->FrameLimit);
        const bool isDefender = input.ConsumeBool();
        Command command;
        // Orders take the way through JSON, and one that the reader refuses is dropped.
        if (!Reads([&] { Core::ReadJson(SensibleWriter(input, ids).Write(Command::Type()), command); })) continue;
        // Only a 0 out of 0 to 9 goes to unchecked, which is keyed by the ship's id. As an index,
        // isDefender gives 0 for the attacker and 1 for the defender.
        if (input.ConsumeIntegralInRange(0, 9)) deeds.push_back({frame, isDefender, command});
        else unchecked[details[isDefender]->BattleShip->ShipId].push_back(command);
    }
    // Text, so that nothing one run changes in its battle or ships can reach the other.
    const std::string record = battle->ToJson(), ships = Core::ToJson(details);
    std::vector<Deed> told;
    const auto fight = [&](int from) {
        const Core::RecordTimeScope time(battle->BattleDate);
        auto known = unchecked;
        // Joining at 120, an order of frame 80 comes from the record, while one of frame 120 is
        // given live by act. From 0, nothing is taken from told.
        for (const Deed& deed : told)
            if (deed.Frame < from) known[details[deed.IsDefender]->BattleShip->ShipId].push_back(deed.Command);
        const auto own = Core::FromJson<Battle>(record);
        own->Commands = Core::ToJson(known);
        own->BattleShips = MakeList<BattleShip>();
        Details copies;
        Core::ReadJson(ships, copies);
        // The battle's list is filled from the copies, in the order of the details.
        for (const auto& copy : copies) own->BattleShips->push_back(copy->BattleShip);
        Logic logic(own, copies);
        auto& state = logic.State();
        const auto act = [&] {
            for (const Deed& deed : deeds)
                if (deed.Frame == state.FrameNumber && deed.Frame >= from)
                    Reads([&] {
                        const auto& side = deed.IsDefender ? state.DefendingPlayers : state.AttackingPlayers;
                        // What AddCommand returns is what gets told, not the deed as it was drawn.
                        // If it throws an error that Reads knows, the order is left out of the
                        // record as well.
                        const Command command = side.front()->AddCommand(deed.Command);
                        if (!from) told.push_back({deed.Frame, deed.IsDefender, command});
                    });
        };
        act();
        BattleCourse course;
        logic.Run([&] {
            constexpr int rarely = 400;  // frames: to look at everything takes longer than to fight
            // Looked at before act, so the digest shows the frame without its new orders. With a
            // limit of 1000 that can be frames 400 and 800, besides the end.
            if (state.FrameNumber % rarely == 0) course.push_back(BattleDigest::Of(state));
            act();
        });
        // The end is compared too, which covers battles shorter than 400 frames.
        course.push_back(BattleDigest::Of(state));
        return course;
    };
    // Must come before the other run, as it fills told.
    const BattleCourse course = fight(0);
    const std::string difference = DifferenceBetween(fight(joinsAt), TextOf(course));
    Promise(difference.empty(), "The same battle takes two courses", difference);
}

}  // namespace Fuzz

// libFuzzer calls this once before the first input. It is not inline, so only one source file of a
// program may include this header.
extern "C" int LLVMFuzzerInitialize(int*, char***) {
    Core::SetLogSink([](Core::LogLevel, std::string_view) {});
    Fuzz::GatherCaptains();
    return 0;
}
