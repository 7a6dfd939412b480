/*
 * Prepares battles by hand: it checks a folder for its fixture files, turns a ship from XML into
 * JSON, and builds minimal players and battles in memory.
 */
#include "SharedModel/GameLogic/Mockup.h"

#include <algorithm>
#include <filesystem>
#include <set>

#include "Core/Files.h"
#include "Core/Xml.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

// Collects the names in the folder once and looks up each fixture in them. Only names count:
// contents are not read, and additional files do no harm.
bool Mockup::AreAllJsonFilesExist(const std::string& folder) {
    std::set<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) names.insert(entry.path().filename());
    return std::ranges::all_of(FixtureFiles, [&](const char* name) { return names.contains(name); });
}

void Mockup::ConvertXMLsToJsons(const std::string& folder) {
    const std::filesystem::path source = std::filesystem::path(folder) / "attacking-ship.xml";
    // The extension is replaced on a copy of the path, because source is still needed to read the
    // XML.
    Core::WriteFile(std::filesystem::path(source).replace_extension(".json"),
                    Core::XmlToJson(Ship::Type(), Core::ReadFile(source), "Ship"));
}

// ---- Named, but read by nobody ----

std::shared_ptr<GamePlayer> Mockup::MockupGamePlayer(int id, ShipGroupType group) {
    // User and ship share the id: 7 gives "User7" and "Ship7".
    const auto user = std::make_shared<ORVUser>();
    user->Id = id;
    user->UserName = "User" + std::to_string(id);
    const auto ship = std::make_shared<Ship>();
    ship->Id = id;
    ship->SetShipName("Ship" + std::to_string(id));
    ship->Hp = 10;
    ship->Characters = MakeList<Character>();
    ship->Rooms = MakeList<Room>();
    ship->SetActiveLayout(std::make_shared<ShipLayout>());
    ship->KeepUser(user);
    const auto detail = std::make_shared<BattleShipDetail>();
    detail->Ship = ship;
    // Built from the ship itself, so the ship has to be filled in before this step.
    detail->BattleShip = std::make_shared<BattleShip>(*ship, group);
    return std::make_shared<GamePlayer>(detail, group);
}

// Sets nothing but the id; all other fields keep their defaults.
std::shared_ptr<Battle> Mockup::MockupBattle(int id) {
    const auto battle = std::make_shared<Battle>();
    battle->Id = id;
    return battle;
}

}  // namespace SharedModel
