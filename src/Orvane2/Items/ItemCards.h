#pragma once
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Widgets/RarityUIController.h"

// Things on cards: in shops and stores, as rewards and as what a crew member wears. The pieces are Common/ItemSlot (the
// thing and how many), Common/ItemCard (with its name) and Common/ItemPage (all that there is to say).
namespace Orvane2 {

struct DailySaleItemModel;

// One fact about a thing: "+2 Health", "Melee", "1.5x Fire DMG".
class ItemFact : public Engine::Component {
public:
    Engine::Handle<Engine::Image> icon;
    Engine::Handle<Engine::Label> value, title;
    void UpdateWith(const SharedModel::Asset* picture, std::string valueText, std::string titleText);
    COMPONENT
};

// What a card says of the stat that its thing improves: "+2 Fire Resistance", "+2 FIR", or how high it can get: "<=25".
ENUM(ItemStatText, Name = 0, ShortName = 1, Range = 2)

void AddItemFact(Engine::Object& container, const SharedModel::Asset* picture, std::string value, std::string title,
                 const char* look = "Common/ItemFact");

// Shows what its template has parts for.
class ItemBasicView : public Engine::Component {
public:
    Engine::Handle<Engine::Image> itemProfileImage;
    Engine::Handle<Engine::Label> itemNameTxt, itemClassTxt, itemDescText, itemQuantityText, itemDamageTypeText,
        itemCategoryText;
    Engine::Handle<RarityUIController> rarityUiController;
    Engine::Handle<Engine::Object> statContainer, weaponContainer;  // may be the same
    ItemStatText statText = ItemStatText::Name;
    bool showsWorn = false;  // the thing as a crew member wears it, where it is drawn so

    const SharedModel::ItemDesign* CurItemDesign() const { return _curItemDesign; }
    void UpdateItemBasicInfo(const SharedModel::ItemDesign* design);
    void UpdateItemViewWithQuantity(const SharedModel::ItemDesign* design, int quantity) {
        UpdateItemViewWithQuantityString(design, std::to_string(quantity));
    }
    void UpdateItemViewWithQuantityString(const SharedModel::ItemDesign* design, const std::string& quantity);
    void AddItemStatCellView(SharedModel::StatsEnhancementType type, double value);

    // ---- On sale ----
    Engine::Handle<Engine::Label> saleReductionTxt;
    void UpdateBasicSaleView(const DailySaleItemModel& offer);

    // ---- In a mail ----
    Engine::Handle<Engine::Object> claimedMark;
    void UpdateItemMailBoxUi(const SharedModel::ItemDesign* design, int quantity, bool isClaimed);

    // ---- As a reward ----
    bool isReward = false;                    // korrin and doves have the game's own pictures
    Engine::Handle<Engine::Label> bonusText;  // what comes on top, on a badge, which shows only then
    void UpdateItemBonusView(int bonus);
    COMPONENT

private:
    void LoadItemProfile();
    void AddWeaponFacts();
    void AddModuleFacts();
    const SharedModel::ItemDesign* _curItemDesign = nullptr;
};

// A row of cards for the items of a reward. An empty reward leaves those before.
class ItemRewardViewController : public Engine::Component, public IRewardCards {
public:
    Engine::TemplateLink rewardViewPref{"Common/ItemSlot"};
    Engine::Handle<Engine::Object> container;  // its own object, unless told otherwise

    void ShowReward(const SharedModel::ParseObject& reward) override { UpdateItemUsingParseObject(reward); }
    // With `includeBonus` korrin count with what the player's VIP tier adds.
    void UpdateItemUsingParseObject(const SharedModel::ParseObject& reward, bool includeBonus = false);
    // Each card also tells of its own part of the bonus.
    void UpdateItemUsingParseObject(const SharedModel::ParseObject& reward, const SharedModel::ParseObject& bonus);
    COMPONENT

protected:
    virtual void CreateCellViews(const SharedModel::ParseEntities& items);
    ItemBasicView& AddCard(const SharedModel::ParseEntity& item);
    void Clear();
};

// One card after the other appears, each with a sound.
class ItemRewardAnimationViewController : public ItemRewardViewController {
public:
    float startDelay = 0, intervalDelay = 0.15f;
    COMPONENT

protected:
    void CreateCellViews(const SharedModel::ParseEntities& items) override;

private:
    Engine::Routine Reveal(SharedModel::ParseEntities items);
    Engine::Routine _reveal;
};

}  // namespace Orvane2
