#include "Orvane2/Tools/BattleCommand.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>

#include "Core/Files.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "Orvane2/Tools/ContentFolder.h"
#include "SharedModel/GameLogic/BattleDigest.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GameLogic/StoredBattle.h"
#include "SharedModel/GroundBattleLogic/GroundBattleLogic.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using namespace SharedModel;

namespace {

std::string TimeOf(int frame) {
    return fmt::format("{}:{:02}", frame / FramesPerSecond / 60, frame / FramesPerSecond % 60);
}

// While a battle runs, the hull counts hundredths.
int HullOf(const Ship& ship) { return Core::FloorToInt(ship.Hp / 100); }

void PrintSides(const GameState& state) {
    for (const auto& [key, player] : state.GamePlayers) {
        const Ship& ship = *player->Ship();
        const auto standing =
            std::ranges::count_if(*ship.Rooms, [](const auto& room) { return room->BattleSystemPower > 0; });
        const auto alive = std::ranges::count_if(
            *ship.Characters, [](const auto& character) { return character->BattleCharacterHp > 0; });
        fmt::print("  {:<24} hull {} of {}, shield {}, {} of {} rooms, {} crew alive and {} dead\n",
                   ship.GamePlayer->UserName().Value(), Core::FloorToInt(ship.Hp), ship.FullHp(),
                   Core::FloorToInt(ship.Shield / 100), standing, ship.Rooms->size(), alive,
                   ship.DeadCharacters.size());
    }
}

void PrintSides(const GroundBattleState& state) {
    for (const auto& [key, player] : state.GamePlayers) {
        int hp = 0;
        for (const Character* character : player->CurrentOnStageCharacters) hp += character->BattleCharacterHp;
        fmt::print("  {:<24} {} crew on stage with {} hit points, {} dead, {} waves to come\n",
                   player->UserName().Value(), player->CurrentOnStageCharacters.size(), hp / 100,
                   player->DeadCharacters.size(), player->PendingWaveCharacters.size());
    }
}

template <class State>
void PrintResult(const State& state) {
    const typename State::PlayerGroup* winners = state.Winners();
    fmt::print("{} after {} (frame {}).\n", winners ? State::GroupName(*winners) + " won" : "Nobody won",
               TimeOf(state.FrameNumber), state.FrameNumber);
    PrintSides(state);
}

// Tells what a watcher would see, frame by frame.
class Chronicle {
public:
    void Watch(const GameState& state) {
        _time = TimeOf(state.FrameNumber);
        for (const auto& [key, player] : state.GamePlayers) Watch(*player->Ship());
    }

private:
    template <class... Arguments>
    void Tell(const Ship& ship, fmt::format_string<Arguments...> text, Arguments&&... arguments) {
        fmt::print("  {:>5}  {:<24} {}\n", _time, ship.GamePlayer->UserName().Value(),
                   fmt::format(text, std::forward<Arguments>(arguments)...));
    }

    void Watch(const Ship& ship) {
        for (const auto& room : *ship.Rooms) {
            const bool isDown = room->BattleSystemPower <= 0 && room->OriginalRoomHp > 0;
            if (isDown && _downRooms.insert(room->Id).second)
                Tell(ship, "loses its {}", room->Design().RoomName.Value());
            if (!isDown && _downRooms.erase(room->Id))
                Tell(ship, "has its {} running again", room->Design().RoomName.Value());
        }
        for (const auto& character : ship.DeadCharacters)
            if (_dead.insert(character.get()).second) Tell(ship, "mourns {}", character->CharacterName.Value());
        for (const auto& character : *ship.Characters)
            if (character->CurrentOnShip && character->CurrentOnShip->Id != ship.Id &&
                _boarders.insert(character->Id).second)
                Tell(ship, "sends {} across", character->CharacterName.Value());
        int& quarters = _quarters.try_emplace(ship.Id, 4).first->second;
        const int left = ship.FullHp() > 0 ? (HullOf(ship) * 4 + ship.FullHp() - 1) / ship.FullHp() : 0;
        if (left < quarters) {
            quarters = left;
            Tell(ship, "has {} of {} hull left", HullOf(ship), ship.FullHp());
        }
        bool& isShielded = _isShielded[ship.Id];
        if (isShielded && ship.Shield <= 0) Tell(ship, "stands without a shield");
        isShielded = ship.Shield > 0;
    }

    std::string _time;
    std::set<int> _downRooms, _boarders;
    std::set<const Character*> _dead;
    std::map<int, int> _quarters;
    std::map<int, bool> _isShielded;
};

struct Options {
    std::string File;
    bool Log = false, Check = false, Save = false;
    int TreeFrom = 0, TreeTo = 0;  // no tree when TreeTo is 0
};

Options Parse(std::span<const std::string> arguments) {
    Options options;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string& argument = arguments[i];
        if (argument == "--log") options.Log = true;
        else if (argument == "--check") options.Check = true;
        else if (argument == "--save") options.Save = true;
        else if (argument == "--tree" && i + 1 < arguments.size()) {
            const auto range = Core::SplitKeepEmpty(arguments[++i], '-');
            options.TreeFrom = Core::ParseInt(range.front());
            options.TreeTo = Core::ParseInt(range.back());
        } else if (argument.starts_with("-") || !options.File.empty()) {
            throw Core::ArgumentError("Unknown argument " + argument);
        } else {
            const std::filesystem::path path = std::filesystem::absolute(argument).lexically_normal();
            options.File = path.has_filename() ? path : path.parent_path();  // a folder may end with a stroke
        }
    }
    if (options.File.empty()) throw Core::ArgumentError("Which battle? Try content/battles/first");
    return options;
}

template <class Logic>
int Fight(const std::unique_ptr<Logic>& battle, const Options& options) {
    std::filesystem::path digests = options.File;
    if (!is_directory(digests)) digests.replace_extension();
    digests += ".digests";
    const std::string stored = options.Check ? Core::ReadFile(digests) : "";
    auto& state = battle->State();
    state.Log.IsEnable = options.Log;
    BattleCourse course;
    const auto chooseTree = [&] {
        const int next = state.FrameNumber + 1;
        state.Log.OutputActionTree = next >= options.TreeFrom && next <= options.TreeTo;
    };
    chooseTree();
    battle->Run([&] {
        chooseTree();
        if ((options.Check || options.Save) && state.IsSecondFrame()) course.push_back(BattleDigest::Of(state));
    });
    course.push_back(BattleDigest::Of(state));
    for (const std::string& line : state.Log.History()) fmt::print("{}\n", line);
    for (const std::string& line : state.Log.ActionTree()) fmt::print("{}\n", line);
    PrintResult(state);
    if (options.Save) Core::WriteFile(digests, TextOf(course));
    if (!options.Check) return 0;
    const std::string difference = DifferenceBetween(course, stored);
    fmt::print("{}\n", difference.empty() ? "The same as stored." : "Not as stored from " + difference);
    return difference.empty() ? 0 : 1;
}

}  // namespace

int RunBattle(std::span<const std::string> arguments) {
    const Options options = Parse(arguments);
    WorkBesideContent();
    const std::shared_ptr<StoredBattle> stored = StoredBattle::Load(options.File);
    return stored->IsOnGround() ? Fight(stored->BeginOnGround(), options) : Fight(stored->Begin(), options);
}

int TellBattle(const std::string& file) {
    WorkBesideContent();
    const std::unique_ptr<GameLogic> battle = StoredBattle::Load(file)->Begin();
    const GameState& state = battle->State();
    fmt::print("{} against {}\n\n", GameState::GroupName(state.AttackingPlayers),
               GameState::GroupName(state.DefendingPlayers));
    Chronicle chronicle;
    battle->Run([&] { chronicle.Watch(state); });
    fmt::print("\n");
    PrintResult(state);
    return 0;
}

}  // namespace Orvane2
