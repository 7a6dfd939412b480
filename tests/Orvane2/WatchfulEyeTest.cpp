#include <fmt/format.h>

#include <filesystem>
#include <random>

#include "Core/Files.h"
#include "Core/Random.h"
#include "Engine/Workers.h"
#include "LocalServer/Battles.h"
#include "LocalServer/Newcomers.h"
#include "LocalServer/Opponents.h"
#include "LocalServer/Realm.h"
#include "LocalServer/Speaker.h"
#include "Orvane2/Battle/BattleStage.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/GroundBattle/GroundBattleSceneController.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/GroundBattleLogic/GroundBattleLogic.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/World.h"

namespace Orvane2 {
namespace {

using SharedModel::BattleShipDetail, SharedModel::Character;
using Sides = std::vector<std::shared_ptr<BattleShipDetail>>;

// An eye that misses nothing. It watches battles as a player does, frame by frame, and names whoever looks other than
// they act. The number of a battle makes up all of it: two ships of the world or parts of their crews, orders without
// sense, when the player comes, and when the game is put aside or halted.
struct WatchfulEye : BattleStage, testing::WithParamInterface<int> {
    size_t Roll(size_t sides) { return dice() % sides; }
    const auto& OneOf(const auto& all) { return all[Roll(std::size(all))]; }

    // ---- Who fights ----
    // Accounts, and opponents of every plan and grade, as the server sends them out.
    void Meet(auto prepare) {
        using namespace LocalServer;
        SharedModel::LoadWorld(CONTENT_DIR "/designs");
        Core::Random::Any() = Core::Random(dice());
        const SharedModel::ModelServices client = SharedModel::Services();
        SharedModel::Services().Client = std::make_shared<Speaker>(
            Core::FromJson<SharedModel::Setting>(Core::ReadFile(CONTENT_DIR "/settings.json")));
        SharedModel::Services().Treasury = std::make_shared<Till>();
        const std::string folder = testing::TempDir() + "realm";
        std::filesystem::create_directory(folder);
        {
            Realm realm(folder);
            const Core::ManualClock still(Beginning);
            const auto opponents = Opponents::Read(CONTENT_DIR);
            const OpponentHull& hull = OneOf(opponents->Hulls);
            const auto invite = [&]() -> class Player& {
                static constexpr const char* accounts[] = {"newcomer", "captain", "admiral"};
                auto& player = AddPlayer(realm, fmt::format("{}/accounts/{}.json", CONTENT_DIR, OneOf(accounts)));
                if (Roll(3)) Outfit(player, *opponents, OneOf(opponents->Plans), hull, OneOf(opponents->Grades));
                return player;
            };
            auto& attacker = invite();
            prepare(attacker, invite());
        }
        SharedModel::Services() = client;
        clock.emplace(Beginning);
    }
    std::shared_ptr<SharedModel::Battle> MakeBattle(SharedModel::BattleType type) {
        auto battle = std::make_shared<SharedModel::Battle>();
        battle->BattleType = type;
        battle->RandomSeed = 1 + static_cast<int>(Roll(1000000));
        battle->BattleDate = Beginning;
        battle->BackgroundId = OneOf(SharedModel::Background::AllDesignsList())->Id;
        return battle;
    }
    void MeetAtSea() {
        Sides sides;
        Meet([&](auto& attacker, auto& defender) { sides = LocalServer::MakeDetails(attacker, defender); });
        for (const auto& side : sides)
            for (const auto& member : *side->Ship->Characters)
                if (Roll(12) == 0) member->CurrentHp = 0;
        const auto battle = MakeBattle(SharedModel::BattleType::PVP);
        using enum SharedModel::BattleSceneMode;
        SharedModel::BattleManager::CurrentBattleSceneMode = Roll(3) ? BattlePvP : BattleReplay;
        if (Roll(3) == 0) battle->Commands = "{}", LetPass(static_cast<double>(Roll(60)));  // the player comes back
        Enter(battle, sides);
    }
    void MeetAshore() {
        Sides sides;
        const auto land = [&](SharedModel::Ship& ship, SharedModel::ShipGroupType group, size_t waves) {
            std::vector<std::vector<std::shared_ptr<Character>>> party;
            auto next = ship.Characters->begin();
            while (party.size() < waves && next != ship.Characters->end()) {
                auto& wave = party.emplace_back();
                for (size_t left = 1 + Roll(4); left > 0 && next != ship.Characters->end(); --left, ++next)
                    wave.push_back(Character::GenerateGroundBattleCharacter(**next, static_cast<int>(wave.size()), {}));
            }
            sides.push_back(BattleShipDetail::CreateGroundBattleDetail(
                std::make_shared<SharedModel::BattleShip>(ship, party, group), ship, party));
        };
        Meet([&](auto& attacker, auto& defender) {
            land(attacker.Ship(), SharedModel::ShipGroupType::Attacking, 1);
            land(defender.Ship(), SharedModel::ShipGroupType::Defending, 1 + Roll(3));
        });
        Enter(MakeBattle(SharedModel::BattleType::GroundBattle), sides);
    }

    // ---- What happens meanwhile ----
    void LetPass(double seconds) {
        Engine::Workers::WaitForAll();  // they look at the clock as well
        clock->Now = clock->Now.AddSeconds(seconds);
    }
    void OrderSomebody(const SharedModel::GameState& state) {
        SharedModel::GamePlayer& side = *(Roll(2) ? state.AttackingPlayers : state.DefendingPlayers).front();
        const auto& crew = *side.Ship()->Characters;
        const auto target = state.AllRooms.begin() + static_cast<long>(Roll(state.AllRooms.size()));
        using enum SharedModel::BattleCommandType;
        if (!crew.empty())
            side.AddCommand({.CommandType = Roll(5) ? SetTarget : UseSpecialPower,
                             .TargetRoomId = target->first,
                             .CharacterId = OneOf(crew)->Id});
    }
    // As a guide does it.
    void HaltOrGoOn(BattleSceneController& scene) {
        const bool isHalted = scene.BattleFrameHandler().Speed <= 0;
        if (Roll(isHalted ? 60 : 1000) == 0) scene.SetBattleSpeed(isHalted);
    }

    // ---- What one sees ----
    // Somebody who is in reach, or the room of an enemy.
    bool HasOpponent(const Character& character) const {
        const SharedModel::Room& room = *character.CurrentGridRoom;
        if (!SharedModel::GameStateBase::AreInTheSameSide(character, room) && room.BattleSystemPower > 0) return true;
        return std::ranges::any_of(people, [&](const auto& other) {
            const Character& one = *other->CharacterModel();
            return one.CurrentGridRoom == &room && one.BattleCharacterHp > 0 &&
                   one.GamePlayer->GroupType != character.GamePlayer->GroupType;
        });
    }

    // What is wrong with somebody who went so far in the last frame.
    std::string_view FaultOf(const CharacterEntityBattle& person, Engine::Vector2 way) const {
        const Character& character = *person.CharacterModel();
        const Engine::Figure& figure = person.CharacterAtlasController()->Figure();
        const Engine::TrackEntry& movement = *figure.AnimationState().Current(0);
        const auto shows = [&](auto... names) { return (movement.Name().starts_with(names) || ...); };
        if (character.BattleCharacterHp < 1) return shows("Dead") ? "" : "does not lie there dead";
        if (shows("Dead")) return "lies there alive";
        const bool isOver = !movement.Loop && movement.Time >= movement.AnimationEnd;
        if (shows("Damage", "Dodge")) return isOver ? "stays as a blow has left them" : "";

        const float pace = std::abs(way.x) * SharedModel::FramesPerSecond,
                    stride = figure.Skeleton().Stride(*movement.Animation), legs = stride * movement.TimeScale;
        const bool moves = pace > 0.01f, isAboard = character.GamePlayer;
        if (moves && stride == 0) return "glides";
        if (!moves && legs > 0) return "runs on the spot";
        if (!isAboard) return "";  // there the battle waits for what one sees
        const bool isInPassage = character.CurrentGridRoom->RoomType() == SharedModel::RoomType::Corridor;
        if (moves && isInPassage != shows("Crawling")) return isInPassage ? "goes upright in a passage" : "crawls";
        if (moves) return std::abs(legs - pace) > pace / 2 ? "is faster or slower than their feet" : "";

        using enum SharedModel::CharacterMovementStatus;
        const auto does = [&](auto... status) { return ((character.CharacterMovementStatus == status) || ...); };
        if (isHalted || !character.CanTakeAction()) return "";
        if (stride > 0 || (does(Walking) && way.y == 0)) return "does not get on";
        const bool hasOpponent = HasOpponent(character), strikes = shows("ArmSwing", "Firing");
        if (strikes && !hasOpponent) return "strikes nobody";
        if (strikes != (hasOpponent && does(AttackEnemyCharacter, AttackEnemyRoom)))
            return strikes ? "strikes without a reason" : "does not strike back";
        if (shows("Aiming") && !shows("Aiming_Repair") && !hasOpponent) return "keeps their fists up";
        if (does(RepairYourRoom) && !shows("Repairing")) return "does not repair";
        if (does(WorkInOwnRoom) && !shows("Working", "Aiming")) return "does not work";
        return "";
    }

    // A moment is too short to see.
    void Watch(int frame) {
        constexpr int Moment = 6;
        constexpr float Leap = 10;  // a teleport, or the player was away
        if (frame % SharedModel::FramesPerSecond == 0) people = world.Scene->GetAllInChildren<CharacterEntityBattle>();
        std::erase_if(people, [](const auto& person) { return !person || !person->Object().IsActive(); });
        for (const auto& person : people) {
            const Character& character = *person->CharacterModel();
            const auto* const ship = person->Object().GetInParents<ShipBaseEntity>();  // it may shake
            const Engine::Vector3 place = person->Object().WorldPosition();
            Sight& sight = sights[character.Id];
            const Engine::Vector2 there(ship ? ship->Object().ToLocal(place) : place),
                way = there - std::exchange(sight.Place, there);
            const bool isSame = std::exchange(sight.Ship, ship) == ship && std::abs(way.x) < Leap;
            const std::string_view fault = isSame ? FaultOf(*person, way) : "";
            sight.Frames = std::exchange(sight.Fault, fault) == fault ? sight.Frames + 1 : 1;
            if (fault.empty() || sight.Frames < Moment) continue;
            const SharedModel::Room* const room = character.CurrentGridRoom;
            ADD_FAILURE() << fmt::format(
                "{} ({}){} {} after {:.1f} seconds. The picture shows {}, the battle says {}.\n"
                "Again: FIRST_BATTLE={} BATTLES=1 build/tests --gtest_filter='*WatchfulEye*'",
                character.CharacterName.Value(), character.Id, room ? " in " + room->RoomName().Value() : "", fault,
                static_cast<double>(frame) / SharedModel::FramesPerSecond,
                person->CharacterAtlasController()->Figure().AnimationState().Current(0)->Name(),
                Core::EnumName(character.CharacterMovementStatus), GetParam());
            return;
        }
    }

    struct Sight {
        const ShipBaseEntity* Ship = nullptr;
        Engine::Vector2 Place{0};
        std::string_view Fault;
        int Frames = 0;  // for which it has been so
    };
    std::map<int, Sight> sights;
    std::vector<Engine::Handle<CharacterEntityBattle>> people;
    bool isHalted = false;  // in this frame

    Core::DateTime Beginning = Core::DateTime::Of(2030, 1, 1);
    std::optional<Core::ManualClock> clock;
    std::mt19937 dice{static_cast<unsigned>(GetParam())};
};

TEST_P(WatchfulEye, SeesNothingOddAtSea) {
    constexpr double Nap = 50;
    MeetAtSea();
    BattleSceneController& scene = *BattleSceneController::Instance();
    const SharedModel::GameState& state = scene.GameState();
    for (int frame = 0; !state.IsEnd() && !HasFailure(); ++frame) {
        const int before = state.FrameNumber;
        LetPass(Roll(1000) ? 1.0 / SharedModel::FramesPerSecond : Nap);
        world.Steps(1, 1.0 / SharedModel::FramesPerSecond);
        if (state.FrameNumber == 0) continue;
        if (Roll(60) == 0) OrderSomebody(state);
        HaltOrGoOn(scene);
        isHalted = state.FrameNumber == before;
        Watch(frame);
    }
}

TEST_P(WatchfulEye, SeesNothingOddAshore) {
    MeetAshore();
    GroundBattleSceneController& scene = *GroundBattleSceneController::Instance();
    for (int frame = 0; !scene.GameLogic().IsEnd() && !HasFailure(); ++frame) {
        world.Steps(1, 1.0 / SharedModel::FramesPerSecond);
        const auto& crew = scene.CurrentUserPlayer().CurrentOnStageCharacters;
        if (Roll(100) == 0 && !crew.empty())
            scene.CurrentUserPlayer().AddCommand(
                {.CommandType = SharedModel::BattleCommandType::ChangeGroundBattlePosition,
                 .Parameter = static_cast<int>(Roll(4)),
                 .CharacterId = OneOf(crew)->Id});
        Watch(frame);
    }
}

int Setting(const char* name, int standard) {
    const char* const text = std::getenv(name);
    return text ? std::atoi(text) : standard;
}
INSTANTIATE_TEST_SUITE_P(Battle, WatchfulEye,
                         testing::Range(Setting("FIRST_BATTLE", 1),
                                        Setting("FIRST_BATTLE", 1) + Setting("BATTLES", 8)));

}  // namespace
}  // namespace Orvane2
