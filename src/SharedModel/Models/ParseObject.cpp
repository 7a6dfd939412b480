/*
 * Turns cost and reward texts into lists of ids with amounts and back again, and answers questions
 * about the result. Parse lowers the text, splits it at "|" and ":" and hands nearly every value
 * to an Add method; those for items, characters, rooms and promotions all end in Upsert, which
 * holds the rule for summing. Validate runs Parse and then looks the ids up in the design tables,
 * while ToParseString writes parts in the form that Parse reads. Gas, mineral and the other
 * currencies have no fields of their own: they are entries in Items, found by fixed ids.
 */
#include "SharedModel/Models/ParseObject.h"

#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"

namespace SharedModel {

using namespace Constant;

DESCRIBE(ParseEntity)
    MEMBERS(count, designId)
    // Unlisted: _currency
END

DESCRIBE(ParseObject, BaseModel)
    MEMBER(Id, NoJson)
    MEMBER(Characters, Key("c"), OmitDefault)
    MEMBER(Items, Key("i"), OmitDefault)
    MEMBER(Iaps, Key("iap"), OmitDefault)
    MEMBER(Rooms, Key("r"), OmitDefault)
    MEMBER(OptionalTrophy, Key("_trophy"))
    MEMBER(OptionalFtlCharge, Key("_ftlCharge"))
    MEMBER(OptionalXp, Key("_xp"))
    MEMBER(PurchaseRewardPoints, Key("prp"))
    MEMBER(BonusReward)
END

ParseEntity::ParseEntity(SharedModel::CurrencyType currency, int count) : count(count), _currency(currency) {
    if (const CurrencyItem* const money = FindMoney(currency)) designId = money->DesignId;
}

// The remembered currency must win over the lookup, because an entry without an item has design id
// 0, which does not tell its currency. Entries built from an id are looked up instead, and an id
// that is no currency counts as a plain Item.
SharedModel::CurrencyType ParseEntity::CurrencyType() const {
    if (_currency != SharedModel::CurrencyType::Unknown) return _currency;
    const CurrencyItem* const currency = FindCurrency(&CurrencyItem::DesignId, designId);
    return currency ? currency->CurrencyType : SharedModel::CurrencyType::Item;
}

// Gives the first match, so a second entry with the same id would stay unseen. The pointer leads
// into the list and holds only until the list grows or is replaced.
const ParseEntity* ParseObjectExtensions::TryGet(const ParseEntities& list, int designId) {
    for (const ParseEntity& entry : list)
        if (entry.designId == designId) return &entry;
    return nullptr;
}

ParseEntity* ParseObjectExtensions::TryGet(ParseEntities& list, int designId) {
    // std::as_const picks the const overload; without it this method would call itself forever.
    // The cast is allowed because the caller's list is not const.
    return const_cast<ParseEntity*>(TryGet(std::as_const(list), designId));
}

// An entry that exists takes any amount, even one that brings it to 0 or below, and stays in the
// list. With 3 of an id, adding -5 leaves -2; without that id, adding -5 leaves the list as it was
// and gives null.
ParseEntity* ParseObjectExtensions::Upsert(ParseEntities& list, int designId, int count) {
    if (ParseEntity* entry = TryGet(list, designId)) {
        entry->count += count;
        return entry;
    }
    return count >= 1 ? &list.emplace_back(designId, count) : nullptr;
}

ParseEntities ParseObjectExtensions::RemoveEmpty(const ParseEntities& list, bool removeNegative) {
    ParseEntities kept;
    for (const ParseEntity& entry : list)
        if (removeNegative ? entry.count > 0 : entry.count != 0) kept.push_back(entry);
    return kept;
}

// Both outputs are set to 0 first and filled only when both numbers can be read. "55x3" gives 55
// and 3; "55" and "1x2x3" fail on the number of pieces. Only a small x separates, which is why
// Parse lowers its text beforehand.
bool ParseObject::TryParseIdAndCount(std::string_view text, int& id, int& count) {
    id = count = 0;
    const auto pieces = Core::SplitKeepEmpty(text, 'x');
    if (pieces.size() != 2) return false;
    const std::optional<int> first = Core::TryParseInt(pieces[0]), second = Core::TryParseInt(pieces[1]);
    if (!first || !second) return false;
    id = *first, count = *second;
    return true;
}

ParseObject ParseObject::Parse(std::string_view rewardString) {
    ParseObject result;
    // An empty text is a valid cost of nothing, but an empty part inside a longer text, as in
    // "gas:5||xp:1", fails below for want of a key and a value.
    if (rewardString.empty()) return result;
    const std::string text = Core::Lower(rewardString);
    const auto invalid = [&] { return Core::FormatError("Invalid reward string: " + text); };
    for (std::string_view part : Core::SplitKeepEmpty(text, '|')) {
        const auto pieces = Core::SplitKeepEmpty(part, ':');
        if (pieces.size() != 2) throw invalid();
        const std::string_view key = pieces[0];
        // These two keys carry an id and an amount, while all others carry a single number, so
        // they must be handled before the value is read as an int.
        if (key == CostRewardKeywords::Promotion || key == "item") {
            int id, count;
            if (!TryParseIdAndCount(pieces[1], id, count)) throw invalid();
            key == "item" ? result.AddItemReward(id, count) : result.AddIap(id, count);
            continue;
        }
        // The number is checked before the key, so an unknown key with an unreadable number gets
        // the plain message, not the one that names the key.
        const std::optional<int> value = Core::TryParseInt(pieces[1]);
        if (!value) throw invalid();
        // The currency table is asked first, so a word found there becomes an item even if it
        // matches a key further down. "gas:500" thus ends as 500 of the gas item, and a second gas
        // part is added to it.
        if (const CurrencyItem* const currency = FindCurrency(&CurrencyItem::Word, key))
            result.AddItemReward(currency->DesignId, *value);
        else if (key == CostRewardKeywords::Room) result.AddRoomReward(*value, 1);
        else if (key == CostRewardKeywords::Character) result.AddCharacterReward(*value, 1);
        else if (key == CostRewardKeywords::Trophy) result.AddTrophy(*value);
        else if (key == CostRewardKeywords::Xp) result.AddXp(*value);
        else if (key == CostRewardKeywords::PurchaseRewardPoints) result.PurchaseRewardPoints = *value;
        else throw Core::FormatError(std::string(invalid().what()) + " - " + std::string(key) + " is not implemented.");
    }
    return result;
}

// Parse has already summed equal ids, so a missing design is reported once, however often the text
// names it.
template <class Design>
static void FindMissing(const ParseEntities& entries, std::string_view kind, std::vector<std::string>& messages) {
    for (const ParseEntity& entry : entries)
        if (!Design::FindById(entry.designId))
            messages.push_back(std::string(kind) + " " + entry.ObjectId() + " not found");
}

bool ParseObject::Validate(std::string_view rewardString, Text& errorMsg) {
    errorMsg = {};
    std::vector<std::string> messages;
    try {
        const ParseObject object = Parse(rewardString);
        FindMissing<SharedModel::ItemDesign>(object.Items, "itemDesign", messages);
        FindMissing<CharacterDesign>(object.Characters, "characterDesign", messages);
        FindMissing<RoomDesign>(object.Rooms, "roomDesign", messages);
        FindMissing<PromotionDesign>(object.Iaps, "iap Design", messages);
    } catch (const Core::FormatError& error) {
        // Parse runs before any lookup, so when it fails, its message stands alone. Missing
        // designs, in contrast, are collected from all four lists and joined by commas.
        messages.push_back(error.what());
    }
    if (!messages.empty()) errorMsg = Core::Join(messages, ",");
    return messages.empty();
}

// "gas:500|item:55x2" gives two objects, where Parse would give one with two items. Equal ids in
// different parts are therefore not summed. An empty part gives an empty object here, since Parse
// accepts an empty text.
std::vector<ParseObject> ParseObject::MultipleParse(std::string_view rewardString) {
    std::vector<ParseObject> result;
    if (rewardString.empty()) return result;
    for (std::string_view part : Core::SplitKeepEmpty(rewardString, '|')) result.push_back(Parse(part));
    return result;
}

// Null tells ItemToRewardString to use the general "item:" form. A currency that is not money also
// gives null.
Text ParseObject::SpecialItemIdToString(int itemDesignId) {
    const CurrencyItem* const currency = FindCurrency(&CurrencyItem::DesignId, itemDesignId);
    return currency && currency->IsMoney() ? Text(currency->Word) : Text();
}

std::vector<std::string> ParseObject::ItemToRewardString(bool allowNegative) const {
    std::vector<std::string> parts;
    for (const ParseEntity& item : Items) {
        // An entry of 0 is skipped even when negative amounts are allowed.
        if (item.count == 0 || (item.count < 0 && !allowNegative)) continue;
        const Text special = SpecialItemIdToString(item.designId);
        const std::string count = std::to_string(item.count);
        parts.push_back(special.IsNull() ? "item:" + item.ObjectId() + "x" + count : special.Value() + ":" + count);
    }
    return parts;
}

// A single answer writes each unit on its own, so a count from outside must not run away with the memory.
static constexpr int MostRepeatedParts = 10000;

// Parse reads one id and no amount after these keys, so the amount is expressed by repetition: 3
// of character 7 become "character:7" three times, which Parse sums to one entry of 3 again.
// Amounts of 0 or less write nothing.
static void AddRepeated(std::vector<std::string>& parts, std::string_view key, const ParseEntities& entries) {
    for (const ParseEntity& entry : entries)
        for (int i = 0; i < std::min(entry.count, MostRepeatedParts); ++i)
            parts.push_back(std::string(key) + ":" + entry.ObjectId());
}

std::string ParseObject::ToParseString(bool allowNegative) const {
    std::vector<std::string> parts;
    if (Xp()) parts.push_back("xp:" + std::to_string(Xp()));
    if (Trophy() > 0 || (Trophy() && allowNegative)) parts.push_back("trophy:" + std::to_string(Trophy()));
    for (std::string& part : ItemToRewardString(allowNegative)) parts.push_back(std::move(part));
    AddRepeated(parts, CostRewardKeywords::Character, Characters);
    AddRepeated(parts, CostRewardKeywords::Room, Rooms);
    for (const ParseEntity& entry : Iaps)
        if (entry.count) parts.push_back("promotion:" + entry.ObjectId() + "x" + std::to_string(entry.count));
    return Core::Join(parts, "|");
}

int ParseObject::ItemCount(int itemDesignId) const {
    const ParseEntity* entry = ParseObjectExtensions::TryGet(Items, itemDesignId);
    return entry ? entry->count : 0;
}

// Goes around Upsert on purpose of the result: the amount replaces the old one, and a new id is
// entered even with 0 or less.
void ParseObject::SetItemCount(int itemDesignId, int count) {
    if (ParseEntity* entry = ParseObjectExtensions::TryGet(Items, itemDesignId)) entry->count = count;
    else Items.emplace_back(itemDesignId, count);
}

int ParseObject::Gas() const { return ItemCount(GAS_ITEM_DESIGN_ID); }
int ParseObject::Mineral() const { return ItemCount(MINERAL_ITEM_DESIGN_ID); }
int ParseObject::Korrin() const { return ItemCount(KORRIN_ITEM_DESIGN_ID); }
int ParseObject::Dove() const { return ItemCount(DOVE_ITEM_DESIGN_ID); }
int ParseObject::ResearchPoint() const { return ItemCount(RESEARCHPOINT_ITEM_DESIGN_ID); }
int ParseObject::TrainingPoint() const { return ItemCount(TRAINING_ITEM_DESIGN_ID); }

// Upsert's null for an amount that was not entered is dropped here, so callers can chain the Add
// methods but do not learn whether anything was added.
static ParseObject& AddTo(ParseObject& object, ParseEntities& list, int designId, int count) {
    ParseObjectExtensions::Upsert(list, designId, count);
    return object;
}

ParseObject& ParseObject::AddItemReward(int itemDesignId, int count) {
    return AddTo(*this, Items, itemDesignId, count);
}
ParseObject& ParseObject::AddCharacterReward(int designId, int count) {
    return AddTo(*this, Characters, designId, count);
}
ParseObject& ParseObject::AddRoomReward(int roomDesignId, int count) {
    return AddTo(*this, Rooms, roomDesignId, count);
}
ParseObject& ParseObject::AddIap(int promotionDesignId, int count) {
    return AddTo(*this, Iaps, promotionDesignId, count);
}
ParseObject& ParseObject::AddGas(int count) { return AddItemReward(GAS_ITEM_DESIGN_ID, count); }
ParseObject& ParseObject::AddMineral(int count) { return AddItemReward(MINERAL_ITEM_DESIGN_ID, count); }
ParseObject& ParseObject::AddKorrin(int count) { return AddItemReward(KORRIN_ITEM_DESIGN_ID, count); }
// Adding 0 still makes an absent value present as 0. Xp() reads the same either way, but code that
// tests the optional itself sees the difference; the same holds for the two methods below.
ParseObject& ParseObject::AddXp(int value) { return OptionalXp = Xp() + value, *this; }
ParseObject& ParseObject::AddTrophy(int value) { return OptionalTrophy = Trophy() + value, *this; }
ParseObject& ParseObject::AddFtl(int value) { return OptionalFtlCharge = FtlCharge() + value, *this; }

// Xp and trophies are dropped only at exactly 0; removeNegative affects the four lists alone.
bool ParseObject::RemoveUseless(bool removeNegative) {
    bool nothingLeft = true;
    for (ParseEntities* list : {&Items, &Characters, &Rooms, &Iaps}) {
        *list = ParseObjectExtensions::RemoveEmpty(*list, removeNegative);
        nothingLeft &= list->empty();
    }
    if (!Xp()) OptionalXp.reset();
    if (!Trophy()) OptionalTrophy.reset();
    return nothingLeft && !OptionalXp && !OptionalTrophy;
}

// Adds up amounts of different items, so 500 gas and 2 of item 55 give 502. The sum is kept in 64
// bits and clamped at the end, so large amounts do not wrap around.
int ParseObject::Quantity() const {
    int64_t sum = 0;
    for (const ParseEntity& item : Items) sum += item.count;
    return Core::ClampToInt32(sum);
}

// The first item speaks for the whole object, here as in CurrencyType and ResourceTypeString, so
// the order of Items matters. Without items this gives the korrin id, while the currency is
// Unknown and the name empty.
int ParseObject::ResourceId() const { return Items.empty() ? KORRIN_ITEM_DESIGN_ID : Items[0].designId; }

SharedModel::CurrencyType ParseObject::CurrencyType() const {
    return Items.empty() ? SharedModel::CurrencyType::Unknown : Items[0].CurrencyType();
}

const SharedModel::ItemDesign* ParseEntity::ItemDesign() const { return SharedModel::ItemDesign::FindById(designId); }

// An item that the design tables lack (a server may be ahead of them) is shown by its number.
static std::string NameOf(const ParseEntity& item) {
    const ItemDesign* design = item.ItemDesign();
    return design ? design->ItemDesignName.Value() : "#" + item.ObjectId();
}

// Money takes a translated word that depends on the amount: One for exactly 1, Several for the
// rest, including 0 and -1. Other items keep their design name whatever the amount.
static std::string NameInSentence(const ParseEntity& item) {
    const CurrencyItem* const currency = FindCurrency(&CurrencyItem::DesignId, item.designId);
    if (!currency || !currency->IsMoney()) return NameOf(item);
    return Translate(item.count == 1 ? currency->One : currency->Several);
}

Text ParseObject::ResourceTypeString() const { return Items.empty() ? "" : NameOf(Items[0]); }

// Only Items are written; xp, trophies, characters, rooms and promotions do not appear.
std::string ParseObject::ToString() const {
    std::vector<std::string> parts;
    for (const ParseEntity& item : Items)
        parts.push_back(NumberHelper::ToFormattedString(item.count, true) + " " + NameInSentence(item));
    return Core::Join(parts, Translate(", "));
}

// ---- Named, but read by nobody ----

int ParseObject::SpecialItemNameToDesignId(std::string_view name) {
    // A word for a currency that is not money gives -1, just as an unknown word does.
    const CurrencyItem* const currency = FindCurrency(&CurrencyItem::Word, name);
    return currency && currency->IsMoney() ? currency->DesignId : -1;
}

ParseObject& ParseObject::AddDove(int count) { return AddItemReward(DOVE_ITEM_DESIGN_ID, count); }

}  // namespace SharedModel
