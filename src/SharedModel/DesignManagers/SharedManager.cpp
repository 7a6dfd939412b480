#include "SharedModel/DesignManagers/SharedManager.h"

#include <array>
#include <cmath>

#include "Core/Format.h"
#include "Core/Random.h"
#include "Core/Strings.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/KorrinHelper.h"
#include "SharedModel/Models/OVResourceGroup.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

static const VipDesign* PlayersVipDesign() {
    const std::shared_ptr<ORVUser> user = Services().Client->User();
    return user ? user->CurrentVipDesign() : nullptr;
}

// ---- Purchases ----

PurchaseResult::PurchaseResult(bool isSuccess, ParseObject finalCost, bool useConversion, bool autoReserveResources)
    : FinalCost(std::move(finalCost)), IsSuccess(isSuccess), UseConversion(useConversion) {
    PurchaseConversion.UseConversion = useConversion;
    // A failed purchase has no request that would end the reservations.
    if (!isSuccess || !autoReserveResources) return;
    PurchaseConversion.ReserveObjectsArray = ParseObjectExtension::ToReserveObjectsOutgoing(
        FinalCost, "randomKey" + std::to_string(Core::Random::Any().Next(9999)), Reservations::Release::OnAnyAPIState);
}

void SharedManager::PrePurchaseWithReserveResources(const ParseObject& cost, PurchaseCompletion completion,
                                                    bool withReserveResources, bool autoReserveResources) {
    const auto finish = [completion = std::move(completion), autoReserveResources](
                            bool isSuccess, const ParseObject& finalCost, bool useConversion) {
        if (completion) completion(PurchaseResult(isSuccess, finalCost, useConversion, autoReserveResources));
    };
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    if (!ship) return finish(false, cost, false);
    // What is on its way in is there when the server hears of the purchase.
    if (ship->HasEnoughItemsWithReservedCount(cost) || (!withReserveResources && ship->HasEnoughItems(cost)))
        return finish(true, cost, false);

    const std::vector<int> convertible = {Constant::MINERAL_ITEM_DESIGN_ID, Constant::GAS_ITEM_DESIGN_ID};
    Services().Alerts->NotEnoughResources(
        cost, ship->MissingFor(cost), convertible, [cost, ship, finish](bool convert) {
            if (!convert) return finish(false, cost, false);
            // The stock may have changed while the player thought about it.
            const ParseObject missing = ship->MissingFor(cost);
            ParseObject finalCost = cost - missing;
            finalCost.AddKorrin(KorrinHelper::NeedKorrinFor(missing, PlayersVipDesign()));
            finalCost.RemoveUseless(false);
            finish(true, finalCost, true);
        });
}

// ---- Korrin ----

std::vector<OVResourceGroup> SharedManager::ParseRewardStrings(const Text& rewards) {
    std::vector<OVResourceGroup> groups;
    if (Core::Trim(rewards).empty()) return groups;
    for (std::string_view part : Core::SplitKeepEmpty(rewards, '|')) {
        OVResourceGroup group;
        group.ParseRewardString(part);
        if (group.quantity) groups.push_back(std::move(group));
    }
    return groups;
}

// ---- Times ----

DateTime SharedManager::CurrentTime() { return DateTimeHelper::UtcNow(); }

namespace {

enum Unit { Years, Weeks, Days, Hours, Minutes, Seconds };

struct UnitOfTime {
    int Length;          // in seconds
    const char* Symbol;  // the key of its translation
    int RoundUpFrom;     // of the next smaller unit
};
constexpr UnitOfTime Units[] = {{52 * 7 * 86400, "yearsSymbol", 27}, {7 * 86400, "weeksSymbol", 4},
                                {86400, "daysSymbol", 13},           {3600, "hoursSymbol", 31},
                                {60, "minutesSymbol", 31},           {1, "secondsSymbol", 0}};

std::string WithSymbol(int number, Unit unit) { return std::to_string(number) + Translate(Units[unit].Symbol); }

// A duration taken apart. A year has 52 weeks.
struct Duration {
    Duration(int seconds, bool showSeconds) {
        for (int unit = Years; unit <= Seconds; ++unit) {
            Numbers[unit] = seconds / Units[unit].Length;
            seconds %= Units[unit].Length;
        }
        if (showSeconds) return;
        Numbers[Seconds] = 0;
        Numbers[Minutes] = std::max(Numbers[Minutes], 1);
    }

    // "1h+" up to half past one, then "2h".
    std::string Single() const {
        for (Unit unit : {Years, Weeks, Days, Hours, Minutes}) {
            if (!Numbers[unit]) continue;
            const bool roundUp = Numbers[unit + 1] >= Units[unit].RoundUpFrom;
            return roundUp ? WithSymbol(Numbers[unit] + 1, unit) : WithSymbol(Numbers[unit], unit) + "+";
        }
        return WithSymbol(Numbers[Seconds], Seconds);
    }

    // "01:02:03"; larger units only where they are not 0, and no days beside weeks.
    std::string Clock() const {
        std::vector<std::string> fields;
        for (Unit unit : {Years, Weeks, Days, Hours, Minutes, Seconds})
            if (unit >= Hours || (Numbers[unit] && !(unit == Days && Numbers[Weeks])))
                fields.push_back(Core::FormatNumber(int64_t{Numbers[unit]}, "00"));
        return Core::Join(fields, ":");
    }

    // "1h 5m": minutes under a day, seconds under an hour; beside weeks and years only the largest smaller unit.
    std::string Words() const {
        std::vector<std::string> words;
        const bool isLong = Numbers[Years] || Numbers[Weeks];
        for (Unit unit : {Years, Weeks, Days, Hours, Minutes, Seconds}) {
            if (!Numbers[unit]) continue;
            if (!isLong &&
                ((unit == Minutes && Numbers[Days]) || (unit == Seconds && (Numbers[Days] || Numbers[Hours]))))
                break;
            words.push_back(WithSymbol(Numbers[unit], unit));
            if (isLong && unit >= Days) break;
        }
        return words.empty() ? WithSymbol(0, Seconds) : Core::Join(words, " ");
    }

    std::array<int, 6> Numbers{};
};

}  // namespace

std::string SharedManager::ConvertTimeToString(int time, TimeFormat format, bool showSeconds) {
    const Duration duration(std::max(time, 0), showSeconds);
    switch (format) {
        case TimeFormat::Suffix: return duration.Words();
        case TimeFormat::NoSuffix: return duration.Clock();
        case TimeFormat::Single: return duration.Single();
    }
    return "";
}

std::string SharedManager::ConvertTimeToChatDateString(int time, bool twoWeekCap) {
    // Weeks and days begin a minute late.
    constexpr int minute = 60, hour = 3600, day = 86400, week = 7 * day, year = 365 * day;
    if (time >= 2 * week + minute && twoWeekCap) return ">" + WithSymbol(2, Weeks);
    if (time >= year + minute) return WithSymbol(time / year, Years);
    if (time >= week + minute) return WithSymbol(time / week, Weeks);
    if (time >= day + minute) return WithSymbol(time / day, Days);
    if (time >= hour) return WithSymbol(time / hour, Hours);
    return time >= minute ? WithSymbol(time / minute, Minutes) : "<" + WithSymbol(1, Minutes);
}

// ---- Named, but read by nobody ----

int SharedManager::GetKorrinRequiredToPurchaseResources(int resources) {
    const int price = Core::FloorToInt(std::pow(std::max(resources, 0) / 100.0, 0.73)) + 1;
    return price * (Services().Client->StationLogin() ? 8 : 1);
}

int SharedManager::GetSpeedUpCostWithConstructionTime(double seconds) {
    return KorrinHelper::GetKorrinNeededForTime(std::trunc(seconds), PlayersVipDesign(), 0);
}

void SharedManager::ConvertKorrinToSupplies(int amount, const OVResourceGroup& reward,
                                            std::function<void(int)> endAction) {
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    const int korrin = ship ? ship->GetItemCountByItemDesignId(Constant::KORRIN_ITEM_DESIGN_ID) : 0;
    if (korrin < reward.quantity) return ShowInsufficientKorrinDialogue(reward);
    Services().Requests->ConvertKorrinToSupply(amount, std::move(endAction));
}

void SharedManager::ShowInsufficientKorrinDialogue(const OVResourceGroup& cost) {
    Texts& texts = *Services().Texts;
    const std::string name = cost.GetRewardName();
    Services().Alerts->Basic(
        Core::FormatText(texts.Translate("Not enough {0}"), name),
        Core::FormatText(texts.Translate("You don't have enough {0} to make this purchase."), name));
}

}  // namespace SharedModel
