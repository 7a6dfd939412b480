#pragma once
#include "SharedModel/Models/ParseObject.h"

// A second reading of cost texts, part by part. It also takes "item:9" for one of item 9 and "room:7x2" for two rooms,
// sums amounts below 0, and skips empty parts.
namespace SharedModel {

// One part of a cost text.
struct BaseParseObject {
    // Item, Gas, Mineral, Korrin, Dove, ResearchPoint, TrainingPoint, Character, Room, XP or Trophy
    CurrencyType Type{};
    int DesignId = 0;
    int Quantity = 0;

    // Currencies are items too.
    bool IsItem() const;
    const SharedModel::ItemDesign* ItemDesign() const;
    std::string ToParseString() const;
    // Fails with "Invalid parse: …" on an unknown key.
    static BaseParseObject Create(std::string_view part);
};

using ParseObjectList = std::vector<BaseParseObject>;

struct ParserObjectExtension {
    static ParseObjectList ToParseObjectList(std::string_view text);
    static std::string ToParseString(const ParseObjectList& list);
};

// A cost text that can be added to and taken from.
class StringParseObject {
public:
    StringParseObject() = default;
    explicit StringParseObject(Text parseString) : ParseString(std::move(parseString)) {}
    // The amounts of the first text less those of the second.
    StringParseObject(std::string_view parseString, std::string_view taken);

    Text ParseString;  // reading it leaves it as it is; UpdateParseString() writes it anew

    // Parts of the same type and design are one.
    ParseObjectList Objects() const;
    ParseObjectList Objects(CurrencyType type) const;

    StringParseObject& AddParseString(std::string_view text);
    StringParseObject& SubtractParseString(std::string_view part) { return AddParseString(ConvertToDeduction(part)); }
    StringParseObject& Add(const BaseParseObject& object) { return AddParseString(object.ToParseString()); }
    StringParseObject& AddItem(int designId, int quantity);
    StringParseObject& AddMineral(int quantity);
    StringParseObject& AddGas(int quantity);
    StringParseObject& AddXp(int quantity);
    StringParseObject& AddTrophy(int quantity);
    // "item:9x3" gives "item:9x-3"; an amount below 0 stays.
    static std::string ConvertToDeduction(std::string_view part);
    // Writes the text anew, with its parts summed.
    void UpdateParseString();
    // Absent where nothing is written.
    Text ToParseString(bool allowNegative) const;

    // ---- Named, but read by nobody ----
    ParseObjectList ItemObjects() const;  // currencies included
    ParseObjectList MineralObjects() const;
    ParseObjectList GasObjects() const;
    ParseObjectList KorrinObjects() const;
    ParseObjectList DoveObjects() const;
    ParseObjectList RoomObjects() const;
    ParseObjectList CharacterObjects() const;
    bool IsItemEnough(std::string_view cost) const;
};

}  // namespace SharedModel
