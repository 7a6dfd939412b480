/*
 * Answers conditions and calculations about a player, a battle report or a map of named values,
 * and breaks single clauses down into amounts and requirements. To get a value, a method has
 * Expression parse the text and passes a function that looks up each word, which is ValueFor for
 * players and battles. To describe a clause, ClauseOf reduces the tree to a word, a comparison and
 * a number, and the table of rows says how these fill an OVRequirement. Methods that go through
 * Logged answer a failure with a fallback, while the others let the exception out to their caller.
 */
#include "SharedModel/Helpers/ExpressionHelper.h"

#include <algorithm>
#include <span>

#include "Core/Format.h"
#include "Core/Log.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/BattleReport.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

using Kind = Expression::Kind;
using Node = Expression::Node;
using Word = Expression::Word;

// ---- The player ----

double ExpressionHelper::SecondsSinceLastPurchase(const ORVUser& user) {
    // No purchase at all and a purchase just now both give 0, and so does a date that lies ahead
    // of the clock.
    if (!user.LastPurchaseDate) return 0;
    return std::max(0.0, (DateTimeHelper::UtcNow() - *user.LastPurchaseDate).TotalSeconds());
}

// A yes or no comes back as 1 or 0. Every word gets a number or an exception, so no comparison is
// left out for want of an answer.
static double ValueFor(const ORVUser& user, const Word& word) {
    // Tested before the name is looked at, so words that concern the user alone, such as isvip,
    // need a ship as well.
    if (!user.Ship) throw Core::InvalidOperationError("The requirement asks for the ship of a player without one.");
    const Ship& ship = *user.Ship;
    const std::string& name = word.Name;
    const auto quantityOf = [](const Item* item) { return item ? item->Quantity : 0; };
    if (name == "isvip") return user.IsVip();
    if (name == "originalraceid") return ship.OriginalRaceId.value_or(0);
    if (name == "korrin") return ship.TotalKorrin();
    if (name == "shiplevel") return ship.ShipLevel();
    if (name == "purchaserewardpoints") return ship.TotalDovePoint();
    if (name == "gascapacity") return ship.GasCapacity();
    if (name == "mineralcapacity") return ship.MineralCapacity();
    if (name == "gas") return quantityOf(ship.GasOvItem());
    if (name == "mineral") return quantityOf(ship.MineralOvItem());
    if (name == "alliancequalifydivisiondesignid") return user.AllianceQualifyDivisionDesignId.value_or(0);
    if (name == "secondssincelastpurchase") return ExpressionHelper::SecondsSinceLastPurchase(user);

    if (name == "item") return quantityOf(ship.GetItemByItemDesignId(word.Id));
    if (name == "room" || name == "allrooms") return ship.CountRoomsFromDesignUp(word.Id, name == "allrooms");
    if (name == "character") return ship.CountCharactersByCharacterDesign(word.Id);
    if (name == "mission") return user.IsMissionFinished(word.Id);
    if (name == "promotion") return ParseObjectExtensions::Contains(user.ActivatedPromotionData(), word.Id);
    // Compares the id as it was written with each entry of the list, as text. A sign or a blank
    // within the argument keeps it from matching.
    if (name == "event")
        return std::ranges::count(Core::SplitKeepEmpty(user.CompletedMissionEventIds, ','), word.Argument) > 0;
    if (name == "research") return RoomDesign::IsResearchFinished(ship.Researches, word.Id);
    // A word with an id that nothing above knows is an error and no quiet 0. "foo:5" does not get
    // here with its id, as the tokeniser makes it foo >= 5, but "foo:5x2" does. Without an id an
    // unknown word is 0, and marker is 0 in either case.
    if (word.Id && name != "marker") throw Core::NotImplementedError("Unknown keyword " + name);
    return 0;
}

bool ExpressionHelper::EvaluateExpression(const ORVUser& user, std::string_view requirement) {
    // The ship evaluates the requirement. Without one, only a blank requirement is met, and the
    // text is not even parsed.
    return user.Ship ? user.Ship->IsMeetRequirement(requirement) : Core::Trim(requirement).empty();
}

// Texts come from designs and from the server: one that cannot be read must not end what asked for it.
template <class Result>
static Result Logged(std::string_view text, Result otherwise, auto evaluate) {
    // The type of the fallback is the type of the result. A calculation must pass 0.0, because 0
    // would cut its value to an int.
    try {
        return evaluate();
    } catch (const std::exception& error) {
        Core::LogError("Cannot evaluate \"" + std::string(text) + "\": " + error.what());
        return otherwise;
    }
}

// Asks ValueFor directly and not the ship. For a player without a ship, the first word that is
// asked for throws, which is logged and gives false. A blank requirement is met all the same.
bool ExpressionHelper::TryEvaluateExpression(const ORVUser& user, std::string_view requirement) {
    return Logged(requirement, false, [&] {
        return Expression::IsMet(requirement, [&](const Word& word) { return ValueFor(user, word); });
    });
}

// Writes into the tree, so it must be given a copy. With "shiplevel" the text "shiplevel >= 5 &&
// isvip" becomes "1 && isvip". A comparison that has the word on its right side stays as it is.
static void CountAsMet(Node& node, std::string_view word) {
    if (Expression::IsComparison(node.Kind) && node.Inputs[0].Word.Name == word) node = {Kind::Number, 1};
    for (Node& input : node.Inputs) CountAsMet(input, word);
}

// ---- Values given by the caller ----

template <class Value>
static Expression::Words ValuesOf(const OrderedMap<std::string, Value>& values) {
    // Holds the map by reference, so the function must not outlive it. Names arrive in lower case,
    // and a key in any other spelling is not found.
    return [&values](const Word& word) { return double(values.Get(word.Name)); };
}

bool ExpressionHelper::EvaluateExpression(std::string_view text, const OrderedMap<std::string, bool>& values) {
    // A blank text is true by way of IsMet, and one that fails is false.
    return Logged(text, false, [&] { return Expression::IsMet(text, ValuesOf(values)); });
}

double ExpressionHelper::EvaluateExpression(std::string_view text, const OrderedMap<std::string, double>& values) {
    // ParseNumber fails on a blank text, so the 0 is given here, without an entry in the log.
    if (Core::Trim(text).empty()) return 0;
    return Logged(text, 0.0, [&] { return Expression::ParseNumber(text)->GetNumber(ValuesOf(values)); });
}

// ---- Battles ----

using Context = BattleReport::ReportContext;

// Asks one query of the report with whatever of the id and the ship it takes.
template <auto Query, auto... Fixed>
static int64_t Ask(const BattleReport& report, const Text& id, Context context) {
    // The first form that compiles is taken, from the most arguments to the fewest, so a query
    // that knows the id and the ship gets both. Where a query takes no ship, the context is
    // dropped, and "friendly" or "enemy" before its name changes nothing.
    if constexpr (requires { (report.*Query)(id, context, Fixed...); }) return (report.*Query)(id, context, Fixed...);
    else if constexpr (requires { (report.*Query)(context, Fixed...); }) return (report.*Query)(context, Fixed...);
    else if constexpr (requires { (report.*Query)(id); }) return (report.*Query)(id);
    else return (report.*Query)();
}

namespace {
// Gives the differing methods of the report one signature, so that a table can hold them and a
// name can pick one.
struct Measure {
    std::string_view Name;
    int64_t (*Ask)(const BattleReport&, const Text& id, Context);
};
}  // namespace
// In count(roomsoftype:7).
static constexpr Measure counts[] = {
    {"crewactivationsoftype", Ask<&BattleReport::CrewActivationsOfAbilityType, false>},
    {"androidactivationsoftype", Ask<&BattleReport::CrewActivationsOfAbilityType, true>},
    {"destroyedroomsoftype", Ask<&BattleReport::DestroyedRoomsOfType>},
    {"destroyedroomsofcategory", Ask<&BattleReport::DestroyedRoomsOfCategory>},
    {"roomsoftype", Ask<&BattleReport::RoomsOfType>},
    {"roomsofcategory", Ask<&BattleReport::RoomsOfCategory>},
    {"roomactivationsoftype", Ask<&BattleReport::RoomActivationsOfType>},
    {"activecrewcollection", Ask<&BattleReport::ActiveCrewCollection>},
    {"loseitems", Ask<&BattleReport::GetItemsLostOfItemDesign>},
    {"winitems", Ask<&BattleReport::GetItemsWonOfItemDesign>},
};
// By themselves.
static constexpr Measure measures[] = {
    {"cloakcount", Ask<&BattleReport::CloakCount>},
    {"repairedroomhp", Ask<&BattleReport::RepairedRoomHp>},
    {"teleportedcrew", Ask<&BattleReport::TeleportedCrew, false>},
    {"teleportedandroids", Ask<&BattleReport::TeleportedCrew, true>},
    {"crewdeaths", Ask<&BattleReport::CrewDeaths, false>},
    {"androiddeaths", Ask<&BattleReport::CrewDeaths, true>},
    {"healedcrewhp", Ask<&BattleReport::HealedCrewHp, false>},
    {"healedandroidhp", Ask<&BattleReport::HealedCrewHp, true>},
    {"crewdamage", Ask<&BattleReport::CrewDamage, false>},
    {"androiddamage", Ask<&BattleReport::CrewDamage, true>},
    {"modulesdamage", Ask<&BattleReport::ModulesDamage>},
    {"modulesdestroyed", Ask<&BattleReport::ModulesDestroyed>},
    {"craftsdestroyed", Ask<&BattleReport::CraftsDestroyed>},
    {"shielddamage", Ask<&BattleReport::ShieldDamage>},
    {"hulldamage", Ask<&BattleReport::HullDamage>},
    {"systemdamage", Ask<&BattleReport::SystemDamage>},
    {"craftdamage", Ask<&BattleReport::CraftDamage>},
    {"empduration", Ask<&BattleReport::EMPDuration>},
    {"battleoutcome", Ask<&BattleReport::BattleOutcome>},
    {"shiphpabsolute", Ask<&BattleReport::ShipHPAbsolute>},
    {"shiphppercentage", Ask<&BattleReport::ShipHPPercentage>},
    {"missilesused", Ask<&BattleReport::MissilesUsed>},
    {"craftsused", Ask<&BattleReport::CraftsUsed>},
    {"androidsused", Ask<&BattleReport::AndroidsUsed>},
    {"craftattacks", Ask<&BattleReport::CraftAttacks>},
    {"startingcrews", Ask<&BattleReport::StartingCrews>},
    {"missiledodges", Ask<&BattleReport::MissileDodges>},
    {"battletime", Ask<&BattleReport::BattleTime>},
    {"manualcommandcount", Ask<&BattleReport::ManualCommandCount>},
};

// In "count(enemyroomsoftype:7)" the prefix is cut off and chooses the defending ship, and
// roomsoftype is then looked up among the counts with the id "7". Without a prefix the context
// stays None.
static double ValueFor(const BattleReport& report, const Word& word) {
    std::string_view name = word.Name;
    Context context = Context::None;
    for (const auto& [prefix, ship] :
         {std::pair<std::string_view, Context>{"friendly", Context::AttackingShip}, {"enemy", Context::DefendingShip}})
        if (name.starts_with(prefix)) name.remove_prefix(prefix.size()), context = ship;
    // The tables are not mixed: roomsoftype outside of count(...) is not found and gives 0, as
    // does any unknown name.
    for (const Measure& measure :
         word.IsCounted ? std::span<const Measure>(counts) : std::span<const Measure>(measures))
        if (measure.Name == name)
            return double(measure.Ask(report, word.Argument.empty() ? Text() : Text(word.Argument), context));
    return 0;
}

double ExpressionHelper::EvaluateBattleReport(std::string_view text, const BattleReport& report) {
    // There is no fallback here. A blank or unreadable text reaches the caller as a
    // ParseException.
    return Expression::ParseNumber(text)->GetNumber([&](const Word& word) { return ValueFor(report, word); });
}

// ---- Single clauses ----

// A clause as a word, a comparison and a number. A word alone asks for at least 1.
namespace {
struct Clause {
    // Points into the tree that the clause was read from, which must outlive the clause.
    const Word* Word = nullptr;
    SharedModel::Kind Comparison = Kind::GreaterOrEqual;
    int Number = 1;
};
}  // namespace
static std::optional<Clause> ClauseOf(const Node& node) {
    if (node.Kind == Kind::Word) return Clause{&node.Word};
    if (!Expression::IsComparison(node.Kind)) return std::nullopt;
    const Node &left = node.Inputs[0], &right = node.Inputs[1];
    // The word has to stand on the left and a plain number on the right. "shiplevel >= -5" does
    // not pass, because "-5" is read as the calculation 0 - 5.
    if (left.Kind != Kind::Word || right.Kind != Kind::Number) return std::nullopt;
    return Clause{&left.Word, node.Kind, Core::ToInt32(right.Value)};
}

// Reads a single clause as an amount: "item:55x2" gives Item with the number 2 and the id 55,
// "korrin:250" gives Korrin with 250 and the id 0. It does not matter which comparison stands in
// the clause. Joined clauses and words outside of the table give nothing, and an unreadable text
// throws.
std::optional<RequirementAmount> ExpressionHelper::GetCurrencyFromString(std::string_view text) {
    static constexpr std::pair<std::string_view, CurrencyType> types[] = {{"korrin", CurrencyType::Korrin},
                                                                          {"gas", CurrencyType::Gas},
                                                                          {"mineral", CurrencyType::Mineral},
                                                                          {"item", CurrencyType::Item},
                                                                          {"supply", CurrencyType::Supply},
                                                                          {"score", CurrencyType::Score},
                                                                          {"points", CurrencyType::Points},
                                                                          {"character", CurrencyType::Character},
                                                                          {"room", CurrencyType::Room},
                                                                          {"research", CurrencyType::Research},
                                                                          {"ai", CurrencyType::AI},
                                                                          {"event", CurrencyType::Event},
                                                                          {"mission", CurrencyType::Mission},
                                                                          {"marker", CurrencyType::Marker},
                                                                          {"situation", CurrencyType::Situation},
                                                                          {"promotion", CurrencyType::Promotion},
                                                                          {"allrooms", CurrencyType::AllRooms}};
    if (Core::Trim(text).empty()) return std::nullopt;
    // Kept in a variable because the word of the clause points into this tree.
    const auto expression = Expression::Parse(text);
    const std::optional<Clause> clause = ClauseOf(expression->Root());
    for (const auto& [name, type] : types)
        if (clause && clause->Word->Name == name) return RequirementAmount{type, clause->Number, clause->Word->Id};
    return std::nullopt;
}

static RequirementOperator OperatorOf(Kind comparison) {
    switch (comparison) {
        case Kind::Equal: return RequirementOperator::Equals;
        case Kind::NotEqual: return RequirementOperator::NotEquals;
        case Kind::GreaterOrEqual: return RequirementOperator::GreaterOrEquals;
        case Kind::Greater: return RequirementOperator::Greater;
        case Kind::LowerOrEqual: return RequirementOperator::LessOrEquals;
        case Kind::Lower: return RequirementOperator::Less;
        default: return RequirementOperator::None;
    }
}

// Serves clauses behind a "not": "!(korrin >= 100)" asks for korrin < 100. The default covers
// LowerOrEqual, the one comparison that is not listed.
static Kind OppositeOf(Kind comparison) {
    switch (comparison) {
        case Kind::Equal: return Kind::NotEqual;
        case Kind::NotEqual: return Kind::Equal;
        case Kind::GreaterOrEqual: return Kind::Lower;
        case Kind::Lower: return Kind::GreaterOrEqual;
        case Kind::Greater: return Kind::LowerOrEqual;
        default: return Kind::Greater;
    }
}

// A calculation without blanks, as it was written.
static std::string TextOf(const Node& node) {
    if (node.Kind == Kind::Number) return Core::ShortestDouble(node.Value);
    // An id of 0 counts as none and is not written.
    if (node.Kind == Kind::Word) return node.Word.Name + (node.Word.Id ? ":" + std::to_string(node.Word.Id) : "");
    std::vector<std::string> inputs;
    // Relies on the order of Kind, where a later operator binds tighter. In "(a+b)*2" the sum
    // comes before the product and gets its brackets, while "a+b*2" needs none. An input of the
    // same kind gets them too, so that "a-(b-c)" keeps its meaning.
    for (const Node& input : node.Inputs)
        inputs.push_back(input.Kind > node.Kind || input.Inputs.empty() ? TextOf(input) : "(" + TextOf(input) + ")");
    switch (node.Kind) {
        case Kind::Add: return Core::Join(inputs, "+");
        case Kind::Subtract: return Core::Join(inputs, "-");
        case Kind::Multiply: return Core::Join(inputs, "*");
        case Kind::Divide: return Core::Join(inputs, "/");
        default: return Core::Join(inputs, ",");
    }
}

OVRequirement ExpressionHelper::ParseRequirementData(std::string_view clause) {
    return ParseRequirementData(Expression::Parse(clause)->Root());
}

namespace {
// Where a requirement's argument comes from.
enum class Source {
    Design,  // "item:55x2"
    Number,  // "korrin>=100"
    Answer,  // "mission:12", "originalraceid==2": argument and goal are the same, unless it asks for a no
    Fixed,
};
struct Row {
    std::string_view Word;
    RequirementConditionType Type;
    Source Argument;
    // Counts for the source Fixed alone. The other sources overwrite it with the id or the number
    // of the clause.
    int Fixed = 0;
};
}  // namespace
// The first row with exactly this word is taken. Names are in lower case, as the tree has them.
static constexpr Row rows[] = {
    {"gascapacity", RequirementConditionType::Capacity, Source::Fixed, 2},
    {"mineralcapacity", RequirementConditionType::Capacity, Source::Fixed, 1},
    {"gas", RequirementConditionType::Item, Source::Fixed, Constant::GAS_ITEM_DESIGN_ID},
    {"mineral", RequirementConditionType::Item, Source::Fixed, Constant::MINERAL_ITEM_DESIGN_ID},
    {"item", RequirementConditionType::Item, Source::Design},
    {"isvip", RequirementConditionType::Membership, Source::Answer},
    {"originalraceid", RequirementConditionType::Faction, Source::Answer},
    {"korrin", RequirementConditionType::Korrin, Source::Number},
    {"shiplevel", RequirementConditionType::ShipLevel, Source::Number},
    {"purchaserewardpoints", RequirementConditionType::Doves, Source::Number},
    {"room", RequirementConditionType::Room, Source::Design},
    {"allrooms", RequirementConditionType::AllRooms, Source::Design},
    {"pvpwins", RequirementConditionType::PvPWins, Source::Fixed},
    {"character", RequirementConditionType::Character, Source::Design},
    {"mission", RequirementConditionType::Mission, Source::Answer},
    {"event", RequirementConditionType::Event, Source::Answer},
    {"system", RequirementConditionType::SystemExploration, Source::Design},
    {"research", RequirementConditionType::Research, Source::Answer},
    {"marker", RequirementConditionType::Marker, Source::Design},
    {"promotion", RequirementConditionType::Promotion, Source::Answer},
    {"situation", RequirementConditionType::Situation, Source::Answer},
    {"secondssincelastpurchase", RequirementConditionType::LastPurchase, Source::Number},
};

// A yes or no as a comparison with a number: "mission:12==0" and "mission:12<1" ask for a no.
static void TakeAnswer(OVRequirement& requirement, const Clause& clause, int id) {
    // Puts 0 and 1 in the place of the word to see which answers the comparison lets through.
    const auto isMetBy = [&](bool answer) { return Expression::Compare(clause.Comparison, answer, clause.Number); };
    // A goal of 0 stands for a no. "mission:12" means >= 1, which 0 fails, so the goal is 12.
    // "mission:12==0" is met by 0, so the goal is 0.
    requirement.goal = isMetBy(false) ? 0 : id;
    // Where both answers will do, as in "mission:12>=0", nothing is really asked for and there is
    // no operator.
    requirement.requirementOperator =
        isMetBy(false) && isMetBy(true) ? RequirementOperator::None : RequirementOperator::Equals;
}

// Takes a word, a comparison or a "not" around one of them. Fields are filled from the top down,
// and an early return leaves the rest at their defaults: clauses joined by "and" come back with
// nothing but their copy in clause.
OVRequirement ExpressionHelper::ParseRequirementData(const Node& node) {
    OVRequirement requirement;
    // The node is copied, so the requirement does not depend on how long the kept tree lives.
    requirement.clause = std::make_shared<const Expression>(node);
    // A "not" has exactly one input. Just one is looked through, so a doubled "not" gives no
    // clause.
    std::optional<Clause> clause = ClauseOf(node.Kind == Kind::Not ? node.Inputs[0] : node);
    // For "!mission:12" the >= 1 turns into < 1, which TakeAnswer then reads as a no.
    if (clause && node.Kind == Kind::Not) clause->Comparison = OppositeOf(clause->Comparison);
    if (Expression::IsComparison(node.Kind)) requirement.requirementOperator = OperatorOf(node.Kind);
    if (!clause) {
        if (!Expression::IsComparison(node.Kind)) return requirement;
        // A comparison of something other than one word with a number: "gas+mineral >= 500" gets
        // the argument "gas+mineral" and the goal 500. GetMixedConditionFromString can read that
        // argument again.
        requirement.type = RequirementConditionType::Mixed;
        requirement.argument = TextOf(node.Inputs[0]);
        requirement.goal = Core::ToInt32(node.Inputs[1].Value);
        return requirement;
    }
    const auto row = std::ranges::find(rows, clause->Word->Name, &Row::Word);
    // A word without a row keeps the default type, and its argument and goal stay unset.
    if (row == std::end(rows)) return requirement;
    requirement.type = row->Type;
    // Takes the place of the operator set above, because here a "not" is allowed for and a word
    // alone has its >= as well.
    requirement.requirementOperator = OperatorOf(clause->Comparison);
    requirement.goal = clause->Number;
    int argument = row->Fixed;
    if (row->Argument == Source::Design) argument = clause->Word->Id;
    if (row->Argument == Source::Number) argument = clause->Number;
    if (row->Argument == Source::Answer) {
        const bool isVip = row->Type == RequirementConditionType::Membership;
        // isvip is a plain yes or no and gets 1. "mission:12" gives its id, and
        // "originalraceid==2", which has none, gives the number 2.
        argument = isVip ? 1 : clause->Word->Id ? clause->Word->Id : clause->Number;
        // With an id the number of the clause is a yes or no. Without one it is the value itself:
        // "originalraceid:2" arrives as >= 2 and gets the operator Equals. Of the comparisons only
        // != is kept in that case.
        if (isVip || clause->Word->Id) TakeAnswer(requirement, *clause, argument);
        else if (clause->Comparison != Kind::NotEqual) requirement.requirementOperator = RequirementOperator::Equals;
    }
    requirement.argument = std::to_string(argument);
    return requirement;
}

// Visits the inputs from left to right, so the subjects come in the order of the text. A word that
// stands there twice is listed twice.
static void CollectWords(const Node& node, std::vector<std::string>& descriptions) {
    if (node.Kind == Kind::Word) descriptions.push_back(ExpressionHelper::ParseRequirementData(node).GetSubject());
    for (const Node& input : node.Inputs) CollectWords(input, descriptions);
}

std::string ExpressionHelper::GetMixedConditionFromString(std::string_view argument) {
    std::vector<std::string> parts;
    // The argument is a calculation as TextOf writes it, so it is read as a number and not as a
    // condition. A blank one throws.
    CollectWords(Expression::ParseNumber(argument)->Root(), parts);
    std::string list;
    for (size_t i = 0; i < parts.size(); ++i) {
        const bool isLast = i + 1 == parts.size();
        // Two parts give "A and B", three give "A, B, and C", and a single one stands by itself.
        if (i) list += !isLast ? ", " : parts.size() == 2 ? " and " : ", and ";
        list += parts[i];
    }
    return Core::FormatText(Translate("Combined {0}"), list);
}

// ---- Named, but read by nobody ----

bool ExpressionHelper::EvaluateExpressionIgnoreShipLevel(const ORVUser& user, std::string_view requirement) {
    // Parse would fail on a blank text, and the fallback would then turn a requirement that is met
    // into false.
    if (Core::Trim(requirement).empty()) return true;
    return Logged(requirement, false, [&] {
        // A copy, because CountAsMet writes into the tree while the kept one is const and shared
        // by all who parse the same text.
        Node root = Expression::Parse(requirement)->Root();
        CountAsMet(root, "shiplevel");
        // The changed tree is used once and dropped. Trees are kept by their text, and this one no
        // longer says what its text says.
        return Expression(std::move(root)).GetResult([&](const Word& word) { return ValueFor(user, word); });
    });
}

}  // namespace SharedModel
