#pragma once
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

// The server's reading of single cost, reward and condition parts. It knows more keys than ParseObject, minds letter
// case, and calls doves "points".
struct Currency {
    struct Amount {
        CurrencyType Type;
        int Count;
        int DesignId;
        bool operator==(const Amount&) const = default;
    };
    using Amounts = OrderedMap<CurrencyType, int>;

    // These fail with "Cannot identify currency from:…" on an unknown key.
    static CurrencyType GetCurrencyTypeFromString(std::string_view part);
    static std::optional<Amount> GetCurrencyFromString(std::string_view part);
    static std::vector<Amount> GetCurrencyListFromString(std::string_view text);

    static int GetCurrencyAmountFromString(std::string_view part);
    static int GetDesignIdFromString(std::string_view part, CurrencyType type);
    static std::string GetCurrencyTagForCurrencyType(CurrencyType type);

    static Amounts Add(const Amounts& first, const Amounts& second);
    static Amounts Minus(const Amounts& first, const Amounts& second);

    static std::string ReturnStringFromTupleListWithMultiplier(const std::vector<Amount>& amounts, double multiplier);
    static std::string ReturnStringFromTupleListWithMultiplier(std::string_view text, double multiplier) {
        return ReturnStringFromTupleListWithMultiplier(GetCurrencyListFromString(text), multiplier);
    }

    // ---- Named, but read by nobody ----
    static std::string SetCurrencyAmountFromString(std::string_view part, int amount);
};

}  // namespace SharedModel
