#pragma once
#include <memory>
#include <string>

namespace SharedModel {

struct Battle;
struct GamePlayer;
enum class ShipGroupType : int;

// Battles outside a match: made-up sides, and folders in which somebody has put a battle together by hand. They hold
// each side's ship and player, the record of the battle, and what was ordered, as in its `Commands`:
// {"1": [{"ct": "Escape", "f": 40}]} lets ship 1 flee in frame 40. Who copies a ship gives it and its rooms other ids.
struct Mockup {
    static constexpr const char* FixtureFiles[] = {"attacking-ship.json", "attacking-user.json", "defending-ship.json",
                                                   "defending-user.json", "userCommands.json",   "battle.json"};

    // A folder that cannot be read throws.
    static bool AreAllJsonFilesExist(const std::string& folder);
    // Writes the ship of "attacking-ship.xml" as JSON beside it.
    static void ConvertXMLsToJsons(const std::string& folder);

    // ---- Named, but read by nobody ----
    // A ship without rooms or crew, and its player, both of that id.
    static std::shared_ptr<GamePlayer> MockupGamePlayer(int id, ShipGroupType group);
    static std::shared_ptr<Battle> MockupBattle(int id);
};

}  // namespace SharedModel
