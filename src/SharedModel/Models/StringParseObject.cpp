/*
 * Reads cost texts such as "item:9x3|gas:5" into typed parts, sums them and writes them back. One
 * table of kinds ties each key to its currency type and form, and serves both reading and writing.
 * StringParseObject keeps only the text: a query parses it afresh, while an addition appends to it
 * and rewrites the whole with equal parts summed. A subtraction is the addition of a part whose
 * amount has been made negative. An unknown key makes the reading throw.
 */
#include "SharedModel/Models/StringParseObject.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/Designs/ItemDesign.h"

namespace SharedModel {

namespace {
struct Kind {
    CurrencyType Type;
    std::string_view Key;
    int DesignId = 0;
    bool HasCount = false;  // the value is a design and a count: "9x2"
};
}  // namespace
static std::vector<Kind> AllKinds() {
    // Keys stand in lower case, because Create lowers the key it reads before comparing.
    std::vector<Kind> kinds = {{CurrencyType::Item, "item", 0, true},
                               {CurrencyType::Character, "character", 0, true},
                               {CurrencyType::Room, "room", 0, true},
                               {CurrencyType::XP, "xp"},
                               {CurrencyType::Trophy, "trophy"}};
    for (const CurrencyItem& currency : CurrencyItems)
        kinds.push_back({currency.CurrencyType, currency.Word, currency.DesignId});
    return kinds;
}
// Built during static initialization, so a static initializer in another source file must not
// parse cost texts: it may run before this list exists.
static const std::vector<Kind> kinds = AllKinds();

bool BaseParseObject::IsItem() const {
    // Works by exclusion: a currency type added later counts as an item unless it is named here.
    return Type != CurrencyType::Character && Type != CurrencyType::Room && Type != CurrencyType::XP &&
           Type != CurrencyType::Trophy;
}

const SharedModel::ItemDesign* BaseParseObject::ItemDesign() const {
    return IsItem() ? SharedModel::ItemDesign::FindById(DesignId) : nullptr;
}

std::string BaseParseObject::ToParseString() const {
    // A kind without a count loses its DesignId here; Create puts it back from the table.
    for (const Kind& kind : kinds)
        if (kind.Type == Type)
            return std::string(kind.Key) + ":" + (kind.HasCount ? std::to_string(DesignId) + "x" : "") +
                   std::to_string(Quantity);
    return "";
}

BaseParseObject BaseParseObject::Create(std::string_view part) {
    const auto pieces = Core::SplitKeepEmpty(part, ':');
    const std::string key = Core::Lower(pieces[0]);
    for (const Kind& kind : kinds) {
        if (kind.Key != key) continue;
        const std::string_view value = pieces.size() > 1 ? pieces[1] : "";
        if (!kind.HasCount) return {kind.Type, kind.DesignId, Core::ParseInt(value)};
        const auto numbers = Core::SplitKeepEmpty(value, 'x');
        // A missing count means one: "item:9" gives design 9 and quantity 1, "room:7x2" gives
        // design 7 and quantity 2.
        return {kind.Type, Core::ParseInt(numbers[0]), numbers.size() > 1 ? Core::ParseInt(numbers[1]) : 1};
    }
    throw Core::FormatError("Invalid parse: " + std::string(part));
}

ParseObjectList ParserObjectExtension::ToParseObjectList(std::string_view text) {
    ParseObjectList list;
    for (std::string_view part : Core::SplitKeepEmpty(text, '|'))
        if (!part.empty()) list.push_back(BaseParseObject::Create(part));
    return list;
}

std::string ParserObjectExtension::ToParseString(const ParseObjectList& list) {
    std::vector<std::string> parts;
    for (const BaseParseObject& object : list) parts.push_back(object.ToParseString());
    return Core::Join(parts, "|");
}

// "gas:5" and "item:2x5" are the same thing.
static BaseParseObject* FindSame(ParseObjectList& list, const BaseParseObject& object) {
    // The result points into the list, so use it before the list grows.
    for (BaseParseObject& other : list)
        if (other.DesignId == object.DesignId && (other.Type == object.Type || (other.IsItem() && object.IsItem())))
            return &other;
    return nullptr;
}

StringParseObject::StringParseObject(std::string_view parseString, std::string_view taken) {
    AddParseString(parseString);
    // Split first, because ConvertToDeduction negates a single amount: "gas:5|item:9x3" passed
    // whole would become "gas:5|item:9x-3" and add the gas.
    for (std::string_view part : Core::SplitKeepEmpty(taken, '|'))
        if (!part.empty()) SubtractParseString(part);
}

ParseObjectList StringParseObject::Objects() const {
    ParseObjectList sums;
    for (const BaseParseObject& object : ParserObjectExtension::ToParseObjectList(ParseString)) {
        // A merged part keeps the place and type of its first occurrence.
        if (BaseParseObject* same = FindSame(sums, object)) same->Quantity += object.Quantity;
        else sums.push_back(object);
    }
    return sums;
}

ParseObjectList StringParseObject::Objects(CurrencyType type) const {
    ParseObjectList objects = Objects();
    std::erase_if(objects, [&](const BaseParseObject& object) { return object.Type != type; });
    return objects;
}

StringParseObject& StringParseObject::AddParseString(std::string_view text) {
    // The bar goes in only between texts: "gas:5" with "gas:3" added becomes "gas:5|gas:3", which
    // the rewrite sums to "gas:8".
    if (!ParseString.IsNullOrEmpty()) ParseString.Edit() += '|';
    ParseString.Edit() += text;
    UpdateParseString();
    return *this;
}

StringParseObject& StringParseObject::AddItem(int designId, int quantity) {
    return Add({CurrencyType::Item, designId, quantity});
}
// Design 0 is enough for a currency, since its text form carries only the amount and the next
// reading fills in the design.
StringParseObject& StringParseObject::AddMineral(int quantity) { return Add({CurrencyType::Mineral, 0, quantity}); }
StringParseObject& StringParseObject::AddGas(int quantity) { return Add({CurrencyType::Gas, 0, quantity}); }
StringParseObject& StringParseObject::AddXp(int quantity) { return Add({CurrencyType::XP, 0, quantity}); }
StringParseObject& StringParseObject::AddTrophy(int quantity) { return Add({CurrencyType::Trophy, 0, quantity}); }

std::string StringParseObject::ConvertToDeduction(std::string_view part) {
    if (part.empty()) return "";
    // The search for 'x' starts behind the colon, because a key may hold one too: "xp:5" must
    // become "xp:-5". Without a colon, the minimum keeps the index at the end of the text.
    const size_t value = std::min(part.find(':'), part.size() - 1) + 1;
    const size_t separator = part.find('x', value);
    const size_t amount = separator == std::string_view::npos ? value : separator + 1;
    return std::string(part.substr(0, amount)) + "-" + Core::ReplaceAll(part.substr(amount), "-", "");
}

// Negative sums are kept so that later additions count against them: "gas:-2" with "gas:5" added
// gives "gas:3". A sum of 0 also stays, as "gas:0".
void StringParseObject::UpdateParseString() { ParseString = ToParseString(true); }

Text StringParseObject::ToParseString(bool allowNegative) const {
    ParseObjectList objects = Objects();
    // Filters after summing, and drops parts of exactly 0 as well.
    if (!allowNegative) std::erase_if(objects, [](const BaseParseObject& object) { return object.Quantity <= 0; });
    return objects.empty() ? Text() : Text(ParserObjectExtension::ToParseString(objects));
}

// ---- Named, but read by nobody ----

ParseObjectList StringParseObject::ItemObjects() const {
    ParseObjectList objects = Objects();
    std::erase_if(objects, [](const BaseParseObject& object) { return !object.IsItem(); });
    return objects;
}

ParseObjectList StringParseObject::MineralObjects() const { return Objects(CurrencyType::Mineral); }

ParseObjectList StringParseObject::GasObjects() const { return Objects(CurrencyType::Gas); }

ParseObjectList StringParseObject::KorrinObjects() const { return Objects(CurrencyType::Korrin); }

ParseObjectList StringParseObject::DoveObjects() const { return Objects(CurrencyType::Dove); }

ParseObjectList StringParseObject::RoomObjects() const { return Objects(CurrencyType::Room); }

ParseObjectList StringParseObject::CharacterObjects() const { return Objects(CurrencyType::Character); }

bool StringParseObject::IsItemEnough(std::string_view cost) const {
    ParseObjectList held = ItemObjects();
    // Both sides are summed first, so a cost of "item:9x2|item:9x3" needs 5 of item 9. Rooms,
    // characters, XP and trophies in the cost are not compared, and an empty cost is met.
    return std::ranges::all_of(StringParseObject(Text(cost)).ItemObjects(), [&](const BaseParseObject& needed) {
        const BaseParseObject* same = FindSame(held, needed);
        return (same ? same->Quantity : 0) >= needed.Quantity;
    });
}

}  // namespace SharedModel
