#include "SharedModel/GameLogic/StoredBattle.h"

#include <algorithm>
#include <filesystem>

#include "Core/Files.h"
#include "Core/Strings.h"
#include "SharedModel/GameLogic/Command.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GameLogic/Mockup.h"
#include "SharedModel/GroundBattleLogic/GroundBattleLogic.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/World.h"

namespace SharedModel {

DESCRIBE(StoredBattle)
    MEMBERS(Designs, Battle, Ships, BattleShipDetails)
END

std::shared_ptr<StoredBattle> StoredBattle::Read(std::string_view text) {
    const auto stored = Core::FromJson<StoredBattle>(text);
    if (!stored || !stored->Battle) throw Core::FormatError("A stored battle needs Battle");
    // What has no date of its own gets that of the battle: the hour in which it is read plays no part.
    const Core::RecordTimeScope time(stored->Battle->BattleDate);
    return Core::FromJson<StoredBattle>(text);
}

static std::shared_ptr<StoredBattle> ReadFolder(const std::filesystem::path& folder) {
    if (exists(folder / "attacking-ship.xml") && !exists(folder / "attacking-ship.json"))
        Mockup::ConvertXMLsToJsons(folder);
    if (!Mockup::AreAllJsonFilesExist(folder))
        throw Core::FormatError("A folder with a battle holds " + Core::Join(Mockup::FixtureFiles, ", "));
    const auto read = [&](const char* name, auto& value, bool isStrict = false) {
        try {
            const std::string text = Core::ReadFile(folder / name);
            Core::JsonReader reader(text);
            reader.IsStrict = isStrict;
            Core::ValueOps<std::remove_reference_t<decltype(value)>>::Read(value, reader);
            reader.End();
        } catch (const Core::FormatError& error) {
            throw Core::FormatError(std::string(name) + ": " + error.what());
        }
    };
    Battle dated;
    read("battle.json", dated);
    const Core::RecordTimeScope time(dated.BattleDate);  // as above
    auto stored = std::make_shared<StoredBattle>();
    const auto battle = stored->Battle = std::make_shared<Battle>();
    read("battle.json", *battle);
    OrderedMap<int, std::vector<Command>> commands;
    read("userCommands.json", commands, true);  // nobody would miss an order that is misspelt
    battle->Commands = Core::ToJson(commands);
    battle->BattleShips = MakeList<BattleShip>();
    stored->Ships = MakeList<Ship>();
    for (const ShipGroupType group : {ShipGroupType::Attacking, ShipGroupType::Defending}) {
        const bool isAttacker = group == ShipGroupType::Attacking;
        const auto ship = std::make_shared<Ship>();
        const auto user = std::make_shared<ORVUser>();
        read(isAttacker ? "attacking-ship.json" : "defending-ship.json", *ship);
        read(isAttacker ? "attacking-user.json" : "defending-user.json", *user);
        if (!isAttacker && ship->Id == stored->Ships->front()->Id)
            throw Core::FormatError("Both ships have the Id " + std::to_string(ship->Id));
        ship->KeepUser(user);
        battle->BattleShips->push_back(std::make_shared<BattleShip>(*ship, group));
        stored->Ships->push_back(ship);
    }
    return stored;
}

std::shared_ptr<StoredBattle> StoredBattle::Load(const std::string& file) {
    if (std::filesystem::is_directory(file)) {
        LoadWorld("content/designs");
        return ReadFolder(file);
    }
    std::shared_ptr<StoredBattle> stored = Read(Core::ReadFile(file));
    const std::filesystem::path folder = std::filesystem::path(file).parent_path() / stored->Designs.Value();
    LoadWorld(stored->Designs.IsNullOrEmpty() ? "content/designs" : folder.string());
    return stored;
}

bool StoredBattle::IsOnGround() const { return Battle && Battle->BattleType == BattleType::GroundBattle; }

static void RequireBothSides(const std::vector<std::shared_ptr<BattleShipDetail>>& details) {
    for (const ShipGroupType group : {ShipGroupType::Attacking, ShipGroupType::Defending})
        if (std::ranges::none_of(
                details, [&](const auto& detail) { return detail->BattleShip->GroupIndex == static_cast<int>(group); }))
            throw Core::FormatError("A battle needs an attacker and a defender");
}

std::unique_ptr<GameLogic> StoredBattle::Begin() const {
    if (!Battle || !Battle->BattleShips || !Ships) throw Core::FormatError("A stored battle needs Battle and Ships");
    const auto battle = Core::FromJson<SharedModel::Battle>(Battle->ToJson());
    const auto details = BattleShipDetail::CreateShipBattleDetail(*battle->BattleShips, *Ships);
    RequireBothSides(details);
    return std::make_unique<GameLogic>(battle, details);
}

std::unique_ptr<GroundBattleLogic> StoredBattle::BeginOnGround() const {
    const auto isEnough = [](const auto& detail) { return detail->IsDataEnough(BattleType::GroundBattle); };
    if (!Battle || !BattleShipDetails || !std::ranges::all_of(*BattleShipDetails, isEnough))
        throw Core::FormatError("A stored battle on the ground needs Battle and BattleShipDetails with their crews");
    const auto copy = Core::FromJson<StoredBattle>(ToJson());
    RequireBothSides(*copy->BattleShipDetails);
    return std::make_unique<GroundBattleLogic>(copy->Battle, *copy->BattleShipDetails);
}

}  // namespace SharedModel
