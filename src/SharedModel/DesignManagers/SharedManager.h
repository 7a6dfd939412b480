#pragma once
#include <functional>

#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

struct OVResourceGroup;

ENUM(TimeFormat, Suffix = 0, NoSuffix = 1, Single = 2)

// Goes with the request of a purchase, which ends the reservations.
struct PurchaseConversion {
    bool UseConversion = false;
    std::vector<int> ReserveObjectsArray;
};

// How the check before a purchase ended.
struct PurchaseResult {
    PurchaseResult(bool isSuccess, ParseObject finalCost, bool useConversion, bool autoReserveResources);

    ParseObject FinalCost;  // what the purchase takes from the ship now
    bool IsSuccess;
    bool UseConversion;  // the player pays missing gas and mineral in korrin
    SharedModel::PurchaseConversion PurchaseConversion;
};

// Prices, the check before every purchase, and durations as texts.
struct SharedManager {
    using PurchaseCompletion = std::function<void(const PurchaseResult&)>;

    // Answers at once where the ship holds the cost; otherwise asks the player, and answers when he has decided.
    // `withReserveResources` counts what other requests on their way will take; `autoReserveResources` reserves the
    // cost of a success.
    static void PrePurchaseWithReserveResources(const ParseObject& cost, PurchaseCompletion completion,
                                                bool withReserveResources, bool autoReserveResources);
    static void PrePurchaseWithResources(const ParseObject& cost, PurchaseCompletion completion,
                                         bool withReserveResources) {
        PrePurchaseWithReserveResources(cost, std::move(completion), withReserveResources, false);
    }

    // The server's time as this device knows it.
    static DateTime CurrentTime();
    // "1h 5m", "01:05:00" or "1h+" for a number of seconds.
    static std::string ConvertTimeToString(int time, TimeFormat format, bool showSeconds);
    // The age of a chat message: "<1m", "5h", ">2w".
    static std::string ConvertTimeToChatDateString(int time, bool twoWeekCap);

    // The parts of a reward text, without those of quantity 0.
    static std::vector<OVResourceGroup> ParseRewardStrings(const Text& rewards);

    // ---- Named, but read by nobody ----
    // The korrin price of an amount of gas or mineral, and of ending a wait now.
    static int GetKorrinRequiredToPurchaseResources(int resources);
    static int GetSpeedUpCostWithConstructionTime(double seconds);
    static void ConvertKorrinToSupplies(int amount, const OVResourceGroup& reward, std::function<void(int)> endAction);
    static void ShowInsufficientKorrinDialogue(const OVResourceGroup& cost);
};

}  // namespace SharedModel
