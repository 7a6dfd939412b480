#pragma once
#include "Core/Numbers.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/ParseObject.h"

// Arithmetic with costs and rewards. No operand changes.
namespace SharedModel {

// Characters, rooms, items, promotions, xp and trophies are added; an id that is new needs an amount of 1 or more.
ParseObject operator+(const ParseObject& a, const ParseObject& b);
// Takes off what `a` holds. Only where `a` has no items at all do those of `b` remain, below 0.
ParseObject operator-(const ParseObject& a, const ParseObject& b);
// The items that the list names, as far as more of them is there than it takes.
ParseObject operator-(const ParseObject& a, const ParseEntities& taken);
// What of the cost the owned items do not cover.
ParseObject operator-(const ParseObject& cost, const List<Item>& owned);
// The totals once the reward is received.
ParseObject operator+(const ParseObject& reward, const List<Item>& owned);
// Scales items, xp and trophies.
ParseObject operator*(const ParseObject& a, double factor);
ParseObject operator/(const ParseObject& a, double divisor);

struct ParseObjectExtension {
    static ParseObject ToParseObject(int quantity, CurrencyType currency);
    static ParseObject ToParseObject(std::string_view cost) { return ParseObject::Parse(cost); }
    // Sets the items aside as spent or as on their way in; gives the handles in the order of the items.
    static std::vector<int> ToReserveObjectsOutgoing(const ParseObject& amount, std::string_view key,
                                                     Reservations::Release release);
    static std::vector<int> ToReserveObjectsIncoming(const ParseObject& amount, std::string_view key,
                                                     Reservations::Release release);

    // ---- Named, but read by nobody ----
    // Whether the signed-in player's ship holds every item of the cost, less what is set aside.
    static bool CanUserAfford(const ParseObject& cost);
};

// ---- Named, but read by nobody ----

struct ICostRewardExtension {
    template <class CostRewardList>
    static int TotalQuantity(const CostRewardList& rewards) {
        int64_t total = 0;
        for (const auto& reward : rewards) {
            if constexpr (requires { reward->Quantity(); }) total += reward->Quantity();
            else total += reward.Quantity();
        }
        return Core::ClampToInt32(total);
    }
};

}  // namespace SharedModel
