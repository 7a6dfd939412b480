#include "LocalServer/Recruiting.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "Core/Format.h"
#include "Core/Random.h"
#include "LocalServer/Call.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Refusal.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/DrawDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace LocalServer {

using namespace SharedModel;

// The better they are, the fewer there are of them.
static int WeightOf(const CharacterDesign& design) {
    constexpr int factor = 4;
    int weight = std::max(design.Chance, 1);
    for (auto rarity = static_cast<int>(design.Rarity); rarity < static_cast<int>(CharacterDesign::MaxRarity); ++rarity)
        weight *= factor;
    return weight;
}

struct Guests {
    std::vector<const CharacterDesign*> Designs;
    int Weight = 0;
};

static Guests GuestsFor(const Ship& ship, const DrawDesign& draw) {
    Guests guests;
    for (const CharacterDesign* design : CharacterDesign::AllDesignsList()) {
        const int rarity = static_cast<int>(design->Rarity);
        const bool isOffered = design->IsDrawable() && !design->IsCaptain() && rarity >= draw.MinCrewRarity &&
                               rarity <= draw.MaxCrewRarity && design->MinShipLevel <= ship.ShipLevel() &&
                               (!draw.CollectionDesignId || design->CollectionDesignId == draw.CollectionDesignId) &&
                               ship.CheckRequirementString(design->DrawRequirementString.Value());
        if (isOffered) guests.Designs.push_back(design), guests.Weight += WeightOf(*design);
    }
    return guests;
}

const CharacterDesign& DrawOne(const Ship& ship, const DrawDesign& draw) {
    const Guests guests = GuestsFor(ship, draw);
    Require(!guests.Designs.empty(), "Nobody came.");
    int chance = Core::Random::Any().Next(guests.Weight);
    for (const CharacterDesign* design : guests.Designs)
        if ((chance -= WeightOf(*design)) < 0) return *design;
    return *guests.Designs.back();
}

// ---- On board ----

// Whoever is built in an Android room needs the place there.
static bool IsForGuests(const Room& room) {
    return !room.Design().IsSingleGrid() && room.RoomType() != RoomType::Android;
}

// Bedrooms come before others.
RoomLayout* Accommodate(Call& call, const Character& member) {
    Ship& ship = call.Ship();
    if (!ship.HasBedFor(member)) return nullptr;
    for (const bool isBedroom : {true, false})
        for (const std::shared_ptr<RoomLayout>& place : ship.ActiveRoomLayoutsToList()) {
            const Room* const room = ship.GetRoom(place->Id);
            const bool isOpen = room && ship.IsBuilt(*room) && IsForGuests(*room) &&
                                isBedroom == (room->RoomType() == RoomType::Bedroom);
            if (!isOpen || !ship.IsRoomCapacityValid(*place) || !ship.MoveCharacterLayout(0, place->Id, member.Id))
                continue;
            // Whoever finds no bunk works at once, and nobody is asked to carry them there.
            if (!isBedroom) Progress(call.Me(), ObjectiveType::AssignCrewToRoom, room->RoomDesignId);
            return &call.Touch(*place);
        }
    return nullptr;
}

// ---- The page ----

// The first hull of each level from which on others come as well.
static std::vector<const ShipDesign*> HullsThatMatter() {
    std::set<int> levels{1};
    for (const CharacterDesign* guest : CharacterDesign::AllDesignsList())
        if (guest->IsDrawable() && !guest->IsCaptain()) levels.insert(guest->MinShipLevel);
    std::vector<const ShipDesign*> hulls;
    for (const int level : levels) {
        const auto& all = ShipDesign::AllDesignsList();
        const auto hull = std::ranges::find(all, level, &ShipDesign::ShipLevel);
        if (hull != all.end()) hulls.push_back(*hull);
    }
    return hulls;
}

static std::string RowsOf(const DrawDesign& draw, const ShipDesign& hull, const PageTexts& texts) {
    Ship ship;
    ship.ShipDesignId = hull.Id;
    Guests guests = GuestsFor(ship, draw);
    std::ranges::stable_sort(guests.Designs, std::greater(), [](const auto* guest) { return guest->Rarity; });
    std::string rows;
    for (const CharacterDesign* guest : guests.Designs)
        rows += fmt::format("<tr><td>{}<td>&#9733; {}<td>{}\n", texts.Translate(guest->CharacterDesignName.Value()),
                            guest->GetMaximumStar(), texts.Percent(100.0 * WeightOf(*guest) / guests.Weight));
    return rows.empty() ? "<tr><td>" + texts.Translate("Nobody comes.") + "\n" : rows;
}

std::string DrawRatesPage(const PageTexts& texts) {
    std::string page = fmt::format(R"(<!doctype html>
<html lang="{}" dir="auto"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>{}</title>
)",
                                   texts.Language, texts.Translate("Who comes for a drink"));
    page += R"(<style>
body { background: #0F1626; color: #F4EBDA; font: 16px/1.5 Inter, sans-serif; max-width: 40em; margin: 2em auto; padding: 0 1em }
h1, h2 { color: #F4B740 } h3 { color: #9AA7BF; font-weight: 400 }
table { width: 100%; border-collapse: collapse } td { border-top: 1px solid #33415F; padding: .25em }
td:last-child { text-align: end; font-variant-numeric: tabular-nums }
</style>
)";
    page += fmt::format("<h1>{}</h1>\n<p>{}\n", texts.Translate("Who comes for a drink"),
                        texts.Translate("The stars say how far somebody can get. Who is on your ship already gains a "
                                        "star, as long as there is one to gain."));
    for (const DrawDesign* draw : DrawDesign::AllDesignsList()) {
        page += fmt::format("<h2>{}</h2>\n", texts.Translate(draw->DrawName.Value()));
        std::string before;
        for (const ShipDesign* hull : HullsThatMatter()) {
            const std::string rows = RowsOf(*draw, *hull, texts);
            if (rows == before) continue;
            page += fmt::format("<h3>{}</h3>\n<table>\n{}</table>\n",
                                Core::FormatText(texts.Translate("From ship level {0}"), hull->ShipLevel), rows);
            before = rows;
        }
    }
    return page;
}

}  // namespace LocalServer
