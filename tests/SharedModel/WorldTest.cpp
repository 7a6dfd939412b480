#include "SharedModel/World.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "Core/Files.h"
#include "LocalServer/Market.h"
#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/Constant.h"
#include "SharedModel/FixedIds.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GameLogic/StoredBattle.h"
#include "SharedModel/Helpers/Expression.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/Designs/CraftRecipeDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAction.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

// The world in content/designs holds together. A message names the file, the id and the member.
namespace SharedModel {
namespace {

struct WorldDesigns : testing::Test {
    struct Design {
        const Core::RecordType* Type;
        const void* Record;
    };
    using Table = std::map<int, Design>;

    static void SetUpTestSuite() {
        static const auto world = LoadWorld(CONTENT_DIR "/designs");
        for (const Core::Member& member : world->Type().Members())
            if (member.Type->Kind == Core::ValueKind::Map)
                Collect(*member.Type, member.In(world.get()), Tables[std::string(member.Name)]);
        for (const RoomDesignAction* action : RoomDesignAction::AllDesignsList())
            Tables["RoomDesignActions"][action->Id] = {&action->Type(), action};
    }

    static void Collect(const Core::ValueType& type, void* value, Table& table) {
        if (type.Record) {
            const Core::RecordType& record = type.Record();
            table[*static_cast<const int*>(record.FindName("Id")->In(value))] = {&record, value};
            return;
        }
        struct Context {
            const Core::ValueType& Element;
            Table& Designs;
        } context{*type.Element, table};
        type.ForEach(
            value,
            [](void* context, void* element) {
                auto& [type, designs] = *static_cast<Context*>(context);
                Collect(type, element, designs);
            },
            &context);
    }

    // Calls check(where, name of the table, design, member) for each member of each design.
    static void ForEachMember(auto check) {
        for (const auto& [name, table] : Tables)
            for (const auto& [id, design] : table)
                for (const Core::Member& member : design.Type->Members())
                    check(name + ".json, " + std::to_string(id) + ", " + std::string(member.Name), name, design,
                          member);
    }

    // The table that a member such as ParentItemDesignId refers to by the end of its name, or null.
    static const Table* TableOf(std::string_view member) {
        size_t length = 0;
        const Table* target = nullptr;
        for (const auto& [name, table] : Tables) {
            const std::string reference = name.substr(0, name.size() - 1) + "Id";
            if (!member.ends_with(reference) || reference.size() <= length) continue;
            length = reference.size();
            target = &table;
        }
        return target;
    }

    // 0 where the design refers to nothing.
    static int IdIn(const Design& design, const Core::Member& member) {
        if (member.Type->Kind != Core::ValueKind::Int32) return 0;
        const void* value = member.In(design.Record);
        if (member.Type->Get) value = member.Type->Get(value);
        return value ? *static_cast<const int*>(value) : 0;
    }

    static const Text* TextIn(const Design& design, const Core::Member& member) {
        return member.Type->Kind == Core::ValueKind::Text ? static_cast<const Text*>(member.In(design.Record))
                                                          : nullptr;
    }

    static inline std::map<std::string, Table> Tables;
};

TEST_F(WorldDesigns, EveryReferenceLeadsSomewhere) {
    ForEachMember([](const std::string& where, const std::string&, const Design& design, const Core::Member& member) {
        const Table* target = TableOf(member.Name);
        const int id = target ? IdIn(design, member) : 0;
        if (id) EXPECT_TRUE(target->contains(id)) << where << ": there is no " << id;
    });
}

TEST_F(WorldDesigns, HoldsWhatTheGameAsksForById) {
    std::vector<int> currencies;
    for (const CurrencyItem& currency : CurrencyItems) currencies.push_back(currency.DesignId);
    const std::pair<const char*, std::vector<int>> fixed[] = {
        {"ResearchDesigns",
         {FixedIds::ShipScanResearch, FixedIds::MarketResearch, FixedIds::ModuleResearch, FixedIds::GalaxyResearch,
          FixedIds::DoorControlResearch, Constant::PRESTIGE_RESEARCH_DESIGN_ID}},
        {"Assets",
         {FixedIds::LobbySceneAsset, FixedIds::MissileImpactAsset, FixedIds::GroundBattleRing,
          FixedIds::OwnGroundBattleRing, Constant::DEFAULT_ITEM_PROFILE_IMAGE_ASSET_ID}},
        {"CharacterDesigns",
         {FixedIds::OldTern, Constant::PLAYER_BASE_CAPTAIN_MALE_DESIGN_ID,
          Constant::PLAYER_BASE_CAPTAIN_FEMALE_DESIGN_ID, Constant::PirateFactionLeaderCharacterDesignId,
          Constant::FederationFactionLeaderCharacterDesignId, Constant::GrayFactionLeaderCharacterDesignId,
          Constant::ZelvariFactionLeaderCharacterDesignId}},
        {"RoomDesigns",
         {Constant::BEDROOM_ROOT_DESIGN_ID, Constant::MINING_LASER_ROOT_DESIGN_ID, Constant::OXYGEN_ROOT_DESIGN_ID,
          Constant::ENGINE_ROOT_DESIGN_ID, Constant::REACTOR_ROOT_DESIGN_ID}},
        {"ShipDesigns", {Constant::PLAYER_SATELLITE_SHIP_DESIGN_ID}},
        {"ItemDesigns", currencies},
        {"DrawDesigns", {Constant::COMMON_DRAW_DESIGN_ID}},
    };
    for (const auto& [table, ids] : fixed)
        for (int id : ids) EXPECT_TRUE(Tables[table].contains(id)) << table << ".json: there is no " << id;
}

TEST_F(WorldDesigns, EveryCostAndRewardCanBeRead) {
    ForEachMember([](const std::string& where, const std::string&, const Design& design, const Core::Member& member) {
        const Text* text = TextIn(design, member);
        const bool isCost = member.Name.ends_with("Cost") || member.Name.ends_with("CostString") ||
                            member.Name.ends_with("PriceString") || member.Name.ends_with("RewardString");
        if (!text || !isCost || text->IsNullOrEmpty()) return;
        Text error;
        EXPECT_TRUE(ParseObject::Validate(*text, error)) << where << ": " << text->Value() << ": " << error.Value();
    });
}

void CheckWords(const std::string& where, const Expression::Node& node) {
    static const std::map<std::string, std::string> tables = {
        {"room", "RoomDesigns"},         {"allrooms", "RoomDesigns"},       {"item", "ItemDesigns"},
        {"allitems", "ItemDesigns"},     {"character", "CharacterDesigns"}, {"allcharacters", "CharacterDesigns"},
        {"research", "ResearchDesigns"}, {"mission", "MissionDesigns"},     {"task", "TaskDesigns"}};
    const auto table = tables.find(node.Word.Name);
    if (node.Kind == Expression::Kind::Word && table != tables.end())
        EXPECT_TRUE(WorldDesigns::Tables[table->second].contains(node.Word.Id))
            << where << ": there is no " << node.Word.Name << " " << node.Word.Id;
    for (const Expression::Node& input : node.Inputs) CheckWords(where, input);
}

TEST_F(WorldDesigns, EveryRequirementCanBeRead) {
    ForEachMember([](const std::string& where, const std::string&, const Design& design, const Core::Member& member) {
        const Text* text = TextIn(design, member);
        if (!text || !member.Name.ends_with("RequirementString") || text->IsNullOrEmpty()) return;
        try {
            CheckWords(where, Expression::Parse(*text)->Root());
        } catch (const ParseException& error) {
            ADD_FAILURE() << where << ": " << text->Value() << ": " << error.what();
        }
    });
}

// Research that needs itself, rooms that are their own upgrade, and the like.
TEST_F(WorldDesigns, NoChainRunsInACircle) {
    ForEachMember(
        [](const std::string& where, const std::string& name, const Design& first, const Core::Member& member) {
            const Table& table = Tables[name];
            if (TableOf(member.Name) != &table || member.Name.starts_with("Root")) return;
            size_t steps = 0;
            for (int id = IdIn(first, member); id && table.contains(id); id = IdIn(table.at(id), member))
                if (++steps > table.size()) return void(ADD_FAILURE() << where << ": runs in a circle");
        });
}

// The tree writes the levels of a chain side by side.
TEST_F(WorldDesigns, EachResearchOfAChainIsOfAHigherLevelThanTheOneBefore) {
    for (const ResearchDesign* const research : ResearchDesign::AllDesignsList()) {
        const ResearchDesign* const before = ResearchDesign::FindById(research->RequiredResearchDesignId);
        if (before && before->RootResearchDesignId == research->RootResearchDesignId)
            EXPECT_GT(research->Level, before->Level) << research->ResearchName.Value();
    }
}

TEST_F(WorldDesigns, EveryRoomFitsAShipOfItsLevel) {
    const auto fits = [](const RoomDesign& room, const ShipDesign& hull) {
        Ship ship;
        ship.ShipDesignId = hull.Id;
        ship.ShipLayouts = MakeList<ShipLayout>();
        ship.ShipLayouts->push_back(std::make_shared<ShipLayout>());
        for (int row = 0; row < hull.Rows; ++row)
            for (int column = 0; column < hull.Columns; ++column)
                if (ship.CanPlaceIntoShip(room.Id, column, row, {})) return true;
        return false;
    };
    for (const ShipDesign* hull : ShipDesign::AllDesignsList())
        EXPECT_EQ(hull->Mask.Value().size(), static_cast<size_t>(hull->Rows) * hull->Columns)
            << "ShipDesigns.json, " << hull->Id << ", Mask";
    for (const RoomDesign* room : RoomDesign::AllDesignsList())
        EXPECT_TRUE(std::ranges::any_of(
            ShipDesign::AllDesignsList(),
            [&](const ShipDesign* hull) { return hull->ShipLevel == room->MinShipLevel && fits(*room, *hull); }))
            << "RoomDesigns.json, " << room->Id << ": no ship of level " << room->MinShipLevel << " has space for it";
}

// Whoever gains by a whole neighbour must be as large as one of those that it may be.
TEST_F(WorldDesigns, EveryRoomCanHaveTheNeighboursThatItsPageNames) {
    for (const RoomDesign* const room : RoomDesign::AllDesignsList())
        for (const RoomComboDesign* const combo : room->RoomComboDesigns()) {
            const bool isOfRooms = !combo->IsRoomTag2Contained("space") && !combo->IsRoomTag2Contained("none");
            if (!isOfRooms || combo->ActivationType != ActivationType::All) continue;
            const auto fits = [&](const RoomDesign* other) {
                return combo->IsRoomTag2Contained(other->Tags) && other->Rows <= room->Rows &&
                       other->Columns <= room->Columns;
            };
            EXPECT_TRUE(std::ranges::any_of(RoomDesign::AllDesignsList(), fits))
                << room->RoomName.Value() << ", " << combo->Name.Value();
        }
}

TEST_F(WorldDesigns, EveryRoomKeepsItsPlaceInTheNextHull) {
    for (const ShipDesign* hull : ShipDesign::AllDesignsList()) {
        const ShipDesign* const before = hull->RequiredShipDesign();
        if (!before || before->ShipLevel >= hull->ShipLevel) continue;
        for (size_t cell = 0; cell < before->Mask.Value().size(); ++cell) {
            const int row = static_cast<int>(cell) / before->Columns, column = static_cast<int>(cell) % before->Columns;
            const char kind = before->Mask.Value()[cell];
            const char next = hull->Mask.Value().at(static_cast<size_t>(row + hull->UpgradeOffsetRows) * hull->Columns +
                                                    column + hull->UpgradeOffsetColumns);
            EXPECT_TRUE(kind == '0' || next == '1' || next == kind)
                << "ShipDesigns.json, " << hull->Id << ": cell " << column << ", " << row << " of the hull before it";
        }
    }
}

TEST_F(WorldDesigns, NothingIsBoughtAtAGainBySellingItBack) {
    for (const ItemDesign* item : ItemDesign::AllDesignsList()) {
        const std::string where = "ItemDesigns.json, " + std::to_string(item->Id);
        if (!item->OurPrice) continue;
        EXPECT_LE(item->MarketPrice, item->OurPrice) << where << ", MarketPrice";
        EXPECT_LT(ParseObject::Parse(item->Content).Korrin(), item->OurPrice) << where << ", Content";
    }
}

// Neighbours pay it for whatever is offered.
TEST_F(WorldDesigns, NothingIsBoughtOrMadeAtAGainByOfferingItAtItsUsualPrice) {
    for (const ItemDesign* item : ItemDesign::AllDesignsList())
        EXPECT_TRUE(LocalServer::IsWorth(*item, item->MarketPrice))
            << "ItemDesigns.json, " << item->Id << ", MarketPrice";
}

TEST_F(WorldDesigns, WhatTheWorkbenchMakesIsNotCheaperInTheShop) {
    for (const CraftRecipeDesign* recipe : CraftRecipeDesign::AllDesignsList()) {
        int worth = 0;
        for (const ParseEntity& part : ParseObject::Parse(recipe->CostString).Items)
            worth += part.count * ItemDesign::FindById(part.designId)->OurPrice;
        const ItemDesign& made = *ItemDesign::FindById(ParseObject::Parse(recipe->RewardString).Items.front().designId);
        EXPECT_LT(worth, made.OurPrice) << "CraftRecipeDesigns.json, " << recipe->Id << ", CostString";
    }
}

// Whoever reads of something in the harbour or in the paper looks for it.
TEST_F(WorldDesigns, NobodyTellsOfWhatNobodyCanHave) {
    const std::string told =
        Core::ReadFile(CONTENT_DIR "/neighbours.json") + Core::ReadFile(CONTENT_DIR "/designs/NewsDesigns.json");
    const auto isTold = [&](const Text& name) {
        return told.find(name.Value().substr(0, name.Value().find(" Lv"))) != std::string::npos;
    };
    for (const ResearchDesign* const research : ResearchDesign::AllDesignsList())
        EXPECT_TRUE(research->AvailabilityMask || !isTold(research->ResearchName)) << research->ResearchName.Value();
    for (const ItemDesign* const item : ItemDesign::AllDesignsList()) {
        const bool isForTrade = item->Flags & static_cast<int>(ItemDesignFlagType::AllowTrading);
        EXPECT_TRUE(item->MarketPrice || !isForTrade || !isTold(item->ItemDesignName)) << item->ItemDesignName.Value();
    }
}

// Stores count what lies in them by the space and the rank of its design.
TEST_F(WorldDesigns, WhatStoresHoldFillsThem) {
    for (const ItemDesign* item : ItemDesign::AllDesignsList())
        if (item->ItemType == ItemType::Mineral || item->ItemType == ItemType::Gas ||
            item->ItemType == ItemType::Equipment)
            EXPECT_TRUE(item->ItemSpace > 0 && item->Rank == 1)
                << "ItemDesigns.json, " << item->Id << ", ItemSpace, Rank";
}

// Ships of a level are a match for each other: neither a shot nor a siege.
TEST_F(WorldDesigns, TheFirstBattleIsDecidedInAMinuteOrTwo) {
    const auto stored = StoredBattle::Load(CONTENT_DIR "/battles/first");
    const std::unique_ptr<GameLogic> battle = stored->Begin();
    battle->Run();
    const GameState& state = static_cast<const GameState&>(battle->State());
    EXPECT_TRUE(state.Winners());
    EXPECT_GT(state.FrameNumber, 60 * Battle::FramesPerSecond);
    EXPECT_LT(state.FrameNumber, 150 * Battle::FramesPerSecond);
}

}  // namespace
}  // namespace SharedModel
