#pragma once
#include <span>

#include "SharedModel/BaseModel.h"

// Costs and rewards. They travel as texts such as "gas:500|item:55x2|xp:10": parts joined by "|", each a key, a colon
// and a value. Currencies are items with fixed ids.
namespace SharedModel {

struct ItemDesign;
struct OVResourceGroup;
enum class CurrencyType : int;

// One cost or reward as screens and checks see it.
struct ICostReward {
    virtual ~ICostReward() = default;
    virtual int Quantity() const = 0;
    virtual int DatabaseId() const = 0;
    virtual int ResourceId() const = 0;  // the item design that the amount is counted in
    virtual Text ResourceTypeString() const = 0;
    virtual SharedModel::CurrencyType CurrencyType() const = 0;
};

// Anything of which an amount can be set aside while a request is on its way.
struct IReserveObject {
    virtual ~IReserveObject() = default;
    virtual std::string ObjectId() const = 0;
    virtual bool HasExisted() const = 0;
    virtual void OnReserveObjectUpdate() const = 0;
};

// An id and an amount. What the id means depends on the list that holds the entry.
struct ParseEntity : ICostReward, IReserveObject {
    ParseEntity() = default;
    ParseEntity(int designId, int count) : count(count), designId(designId) {}
    // A currency without an item of its own keeps design id 0 and remembers the currency.
    ParseEntity(SharedModel::CurrencyType currency, int count);

    int count = 0;
    int designId = 0;

    int Quantity() const override { return count; }
    int DatabaseId() const override { return 0; }
    int ResourceId() const override { return designId; }
    Text ResourceTypeString() const override { return {}; }
    SharedModel::CurrencyType CurrencyType() const override;
    std::string ObjectId() const override { return std::to_string(designId); }
    bool HasExisted() const override { return true; }
    void OnReserveObjectUpdate() const override {}
    const SharedModel::ItemDesign* ItemDesign() const;
    RECORD

private:
    SharedModel::CurrencyType _currency{};
};

using ParseEntities = std::vector<ParseEntity>;

// The rules of the entry lists: amounts of one id are summed, and an id that is new needs an amount of 1 or more.
struct ParseObjectExtensions {
    static bool Contains(const ParseEntities& list, int designId) { return TryGet(list, designId) != nullptr; }
    static const ParseEntity* TryGet(const ParseEntities& list, int designId);
    static ParseEntity* TryGet(ParseEntities& list, int designId);
    // The entry afterwards; null where nothing was added.
    static ParseEntity* Upsert(ParseEntities& list, int designId, int count);
    static ParseEntities RemoveEmpty(const ParseEntities& list, bool removeNegative);
};

struct ParseObject : BaseModel, ICostReward {
    ParseObject() = default;
    explicit ParseObject(const ParseEntity& item) : Items{item} {}

    ParseEntities Characters, Items, Iaps, Rooms;
    std::optional<int> OptionalTrophy, OptionalFtlCharge, OptionalXp;
    std::optional<int> PurchaseRewardPoints;
    std::shared_ptr<ParseObject> BonusReward;  // only a server's text brings one

    // Fails with "Invalid reward string: …" on a text that is no cost.
    static ParseObject Parse(std::string_view rewardString);
    // One object for each part of the text.
    static std::vector<ParseObject> MultipleParse(std::string_view rewardString);
    static bool TryParseIdAndCount(std::string_view text, int& id, int& count);
    // Reads the text and looks every entry up in its design table. Never throws.
    static bool Validate(std::string_view rewardString, Text& errorMsg);
    std::string ToParseString(bool allowNegative) const;
    std::vector<std::string> ItemToRewardString(bool allowNegative) const;
    // "gas" for 2, "mineral", "korrin", "dove"; absent for every other item.
    static Text SpecialItemIdToString(int itemDesignId);
    // The items as a player reads them: "1.5k Gas, 3 Doves".
    std::string ToString() const;

    int Xp() const { return OptionalXp.value_or(0); }
    int Trophy() const { return OptionalTrophy.value_or(0); }
    int FtlCharge() const { return OptionalFtlCharge.value_or(0); }
    int ItemCount(int itemDesignId) const;
    void SetItemCount(int itemDesignId, int count);
    int Gas() const;
    int Mineral() const;
    int Korrin() const;
    int Dove() const;
    int ResearchPoint() const;
    int TrainingPoint() const;

    ParseObject& AddItemReward(int itemDesignId, int count);
    ParseObject& AddCharacterReward(int characterDesignId, int count);
    ParseObject& AddRoomReward(int roomDesignId, int count);
    ParseObject& AddIap(int promotionDesignId, int count);
    ParseObject& AddGas(int count);
    ParseObject& AddMineral(int count);
    ParseObject& AddKorrin(int count);
    ParseObject& AddXp(int value);
    ParseObject& AddTrophy(int value);
    ParseObject& AddFtl(int value);
    // Drops entries of 0, and those below 0 too if asked. True when nothing is left.
    bool RemoveUseless(bool removeNegative);

    // The operators + - * / stand in ParseObjectExtension.h.
    void Add(const ParseObject& other);
    void Add(std::string_view rewardString) { Add(Parse(rewardString)); }
    ParseObject Merge(const ParseObject& other) const;
    ParseObject Merge(std::string_view rewardString) const { return Merge(Parse(rewardString)); }
    // Whether korrin can buy what is missing: some items are among those given, and the ship has all others.
    bool CanConvert(std::span<const int> itemDesignIds) const;
    // Gas, mineral, korrin and dove.
    std::vector<OVResourceGroup> GetOVResourceItems() const;
    std::vector<std::shared_ptr<const ICostReward>> GetAllCostRewards() const;

    int Quantity() const override;
    int DatabaseId() const override { return 0; }
    int ResourceId() const override;
    Text ResourceTypeString() const override;
    SharedModel::CurrencyType CurrencyType() const override;
    RECORD

    // ---- Named, but read by nobody ----
    static int SpecialItemNameToDesignId(std::string_view name);
    ParseObject& AddDove(int count);
    ParseObject ToCostObject() const;  // all amounts turned negative
};

// The key words of cost, reward and requirement texts.
namespace CostRewardKeywords {
inline constexpr std::string_view Xp = "xp", IsVip = "isvip", OriginalFactionDesignId = "originalfactiondesignid",
                                  Korrin = "korrin", ShipLevel = "shiplevel", DayOfWeek = "dayofweek",
                                  LastPurchaseHours = "lastpurchasehours", PvPWins = "pvpwins", Promotion = "promotion",
                                  PromotionId = "promotionid", PromotionPackId = "promotionpackid",
                                  PurchaseRewardPoints = "purchaserewardpoints", PromotionType = "promotiontype",
                                  Mission = "mission", HasTag = "hastag", GasCapacity = "gascapacity",
                                  Trophy = "trophy", Gas = "gas", Mineral = "mineral", Dove = "dove",
                                  MineralCapacity = "mineralcapacity", ResearchPoint = "researchpoint",
                                  TrainingPoint = "trainingpoint", Character = "character", Room = "room",
                                  AllianceQualifyDivisionDesignId = "alliancequalifydivisiondesignid",
                                  SecondsSinceLastPurchase = "secondssincelastpurchase", Task = "task";

// ---- Named, but read by nobody ----
inline constexpr std::string_view AccountCreatedHours = "createhours", DayOfMonth = "dayofmonth", IapCount = "iapcount",
                                  Rnd = "rnd", AvgPack = "avgpack", PackTierRange = "packtierrange",
                                  CrewsOnboard = "crewsonboard";
}  // namespace CostRewardKeywords

}  // namespace SharedModel
