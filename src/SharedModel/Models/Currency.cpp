#include "SharedModel/Models/Currency.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/Models/CurrencyItems.h"

namespace SharedModel {

namespace {
enum class Form {
    Amount,       // "gas:5"
    Design,       // "item:55x2", "item:55>=2", "item:55"
    AmountAfter,  // "crewsonboard>=3"
};
struct Key {
    std::string Prefix;
    CurrencyType Type;
    SharedModel::Form Form = SharedModel::Form::Amount;
    bool HasTag = true;
};
}  // namespace
// The first that a part begins with counts.
static std::vector<Key> AllKeys() {
    std::vector<Key> keys = {
        {"item:", CurrencyType::Item, Form::Design},
        {"supply:", CurrencyType::Supply},
        {"score:", CurrencyType::Score},
        {"character:", CurrencyType::Character, Form::Design},
        {"room:", CurrencyType::Room, Form::Design},
        {"research:", CurrencyType::Research, Form::Design},
        {"ai:", CurrencyType::AI, Form::Design, false},
        {"event:", CurrencyType::Event, Form::Design, false},
        {"mission:", CurrencyType::Mission, Form::Design, false},
        {"system:", CurrencyType::System, Form::Design, false},
        {"characterId:", CurrencyType::CharacterId, Form::Design},
        {"roomId:", CurrencyType::RoomId, Form::Design},
        {"backgroundId:", CurrencyType::BackgroundId, Form::Design, false},
        {"xp:", CurrencyType::XP},
        {"purchasePoints:", CurrencyType::PurchasePoints},
        {"marker:", CurrencyType::Marker, Form::Design, false},
        {"situation:", CurrencyType::Situation, Form::Design, false},
        {"promotion:", CurrencyType::Promotion, Form::Design, false},
        {"secondsSinceLastPurchase:", CurrencyType::SecondsSinceLastPurchase, Form::Amount, false},
        {"allrooms:", CurrencyType::AllRooms, Form::Design, false},
        {"passpoints:", CurrencyType::PassPoints},
        {"allitems:", CurrencyType::AllItems, Form::Design, false},
        {"allcharacters:", CurrencyType::AllCharacters, Form::Design, false},
        {"crewsonboard", CurrencyType::CrewsOnBoard, Form::AmountAfter, false},
    };
    for (const CurrencyItem& currency : CurrencyItems)
        if (!currency.ServerWord.empty())
            keys.push_back({std::string(currency.ServerWord) + ":", currency.CurrencyType});
    return keys;
}
static const std::vector<Key> keys = AllKeys();

static const Key* FindKey(std::string_view part) {
    for (const Key& key : keys)
        if (part.starts_with(key.Prefix)) return &key;
    return nullptr;
}
static const Key& KeyOf(std::string_view part) {
    if (const Key* key = FindKey(part)) return *key;
    throw Core::FormatError("Cannot identify currency from:" + std::string(part));
}

// The design before the separator and the amount after it; "x" counts before every comparison.
static std::pair<std::string_view, std::string_view> SplitValue(std::string_view value) {
    for (std::string_view separator : {"x", "<=", ">=", "==", "<", ">", "="})
        if (const size_t at = value.find(separator); at != std::string_view::npos)
            return {value.substr(0, at), value.substr(at + separator.size())};
    return {value, "1"};
}

CurrencyType Currency::GetCurrencyTypeFromString(std::string_view part) { return KeyOf(part).Type; }

std::optional<Currency::Amount> Currency::GetCurrencyFromString(std::string_view part) {
    if (part.empty()) return std::nullopt;
    const CurrencyType type = GetCurrencyTypeFromString(part);
    return Amount{type, GetCurrencyAmountFromString(part), GetDesignIdFromString(part, type)};
}

std::vector<Currency::Amount> Currency::GetCurrencyListFromString(std::string_view text) {
    std::vector<Amount> amounts;
    for (std::string_view part : Core::SplitKeepEmpty(text, '|'))
        if (const std::optional<Amount> amount = GetCurrencyFromString(part)) amounts.push_back(*amount);
    return amounts;
}

int Currency::GetCurrencyAmountFromString(std::string_view part) {
    if (part.starts_with("shiphp:")) return Core::ParseInt(part.substr(7));
    const Key* key = FindKey(part);
    if (!key) return 0;
    const std::string_view value = part.substr(key->Prefix.size());
    return Core::ParseInt(key->Form == Form::Amount ? value : SplitValue(value).second);
}

int Currency::GetDesignIdFromString(std::string_view part, CurrencyType type) {
    const Key* key = FindKey(part);
    if (!key || key->Type != type || key->Form != Form::Design) return 0;
    return Core::ParseInt(SplitValue(part.substr(key->Prefix.size())).first);
}

std::string Currency::GetCurrencyTagForCurrencyType(CurrencyType type) {
    for (const Key& key : keys)
        if (key.Type == type && key.HasTag) return std::string(key.Prefix);
    throw Core::ArgumentError("GetCurrencyTagForCurrencyType: Unsupported Currency");
}

static Currency::Amounts Combine(const Currency::Amounts& first, const Currency::Amounts& second, int sign) {
    Currency::Amounts result = first;
    for (const auto& [type, amount] : second) result[type] += sign * amount;
    return result;
}
Currency::Amounts Currency::Add(const Amounts& first, const Amounts& second) { return Combine(first, second, 1); }
Currency::Amounts Currency::Minus(const Amounts& first, const Amounts& second) { return Combine(first, second, -1); }

std::string Currency::ReturnStringFromTupleListWithMultiplier(const std::vector<Amount>& amounts, double multiplier) {
    constexpr CurrencyType alsoScaled[] = {CurrencyType::Supply, CurrencyType::Score, CurrencyType::XP};
    std::vector<std::string> parts;
    for (const auto& [type, count, designId] : amounts) {
        const std::string scaled = std::to_string(Core::ToInt32(std::min(count * multiplier, 2147483647.0)));
        const bool isLeft = count * multiplier >= 1;
        switch (type) {
            case CurrencyType::Character:
            case CurrencyType::Room:
                parts.push_back(GetCurrencyTagForCurrencyType(type) + std::to_string(designId));
                break;
            case CurrencyType::Item:
            case CurrencyType::Situation:
                if (isLeft)
                    parts.push_back((type == CurrencyType::Item ? "item:" : "situation:") + std::to_string(designId) +
                                    "x" + scaled);
                break;
            case CurrencyType::SecondsSinceLastPurchase:
                if (isLeft) parts.push_back("secondsSinceLastPurchase:" + scaled);
                break;
            default:
                if (isLeft && (FindMoney(type) || std::ranges::count(alsoScaled, type)))
                    parts.push_back(GetCurrencyTagForCurrencyType(type) + scaled);
        }
    }
    return Core::Join(parts, "|");
}

// ---- Named, but read by nobody ----

std::string Currency::SetCurrencyAmountFromString(std::string_view part, int amount) {
    const Key& key = KeyOf(part);
    if (key.Form == Form::AmountAfter || key.Type == CurrencyType::SecondsSinceLastPurchase)
        throw Core::FormatError("Cannot identify currency from:" + std::string(part));
    const std::string_view unchanged = key.Form == Form::Amount ? key.Prefix : part.substr(0, part.find('x'));
    return std::string(unchanged) + (key.Form == Form::Amount ? "" : "x") + std::to_string(amount);
}

}  // namespace SharedModel
