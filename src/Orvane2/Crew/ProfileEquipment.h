#pragma once
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Crew/ProfileStats.h"
#include "Orvane2/Widgets/RarityUIController.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Item.h"

// What somebody of the crew wears, and what they could wear instead.
namespace Orvane2 {

// A hole in the wall with something in it. Its shelf has the colour of how rare that is, and a notch for each step.
class ItemNiche : public Engine::Component {
public:
    Engine::Handle<Engine::Image> itemImage;
    Engine::Handle<RarityUIController> rarityUIController;
    Engine::Handle<Engine::Object> notches;
    void Show(const SharedModel::ItemDesign& design);
    COMPONENT
};

// ---- Slots ----

ENUM(ItemAssignedState, Assigned = 0, Unassigned = 1, Locked = 2)

class EquipmentCell : public Engine::Component {
public:
    Engine::Handle<ItemNiche> niche;
    Engine::Handle<Engine::Image> typeImage;  // what belongs there
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> itemAssignmentUIController;
    Engine::Handle<Engine::Object> equipmentAvailable;  // something lies about that would fit
    Engine::Handle<Engine::Label> starsNeeded;
    Engine::Handle<Engine::Object> frame;
    std::function<void()> Pressed;

    SharedModel::ItemSubType CellItemType() const { return _type; }
    void AssignItemType(SharedModel::ItemSubType type);
    void AssignItem(const SharedModel::ItemDesign* design);  // null for an empty slot
    void Lock(int stars);                                    // until the crew member has so many
    void OnCellClick();
    COMPONENT

private:
    SharedModel::ItemSubType _type{};
};

// A column of slots. Each kind of crew has some of them, and stars open one after the other.
class EquipmentCellController : public Engine::Component {
public:
    std::vector<SharedModel::EquipmentTag> equipmentTags;
    Engine::TemplateLink equipmentSlotTemplate;
    bool showsLocks = true;  // or a slot that is still to open looks like an empty one

    static SharedModel::ItemSubType EquipmentToItemSubType(SharedModel::EquipmentTag tag);
    // The slots tell of taps where `pressed` is given.
    void AssignCharacter(SharedModel::Character& character,
                         const std::function<void(SharedModel::ItemSubType)>& pressed = {});
    void Select(std::optional<SharedModel::ItemSubType> type);  // one that the player looks into
    void OnWake() override;
    COMPONENT

private:
    std::vector<Engine::Handle<EquipmentCell>> _cells;  // one for each tag
};

// ---- The things that fit into a slot ----

struct ProfileInventoryCellData {
    std::shared_ptr<SharedModel::Item> CellItem;
    int ItemAvailableCount = 0;  // that nobody wears
};

class ProfileInventoryCell : public TenvoEngine::GenericBasicDataDrivenCellController<ProfileInventoryCellData> {
public:
    Engine::Handle<ItemNiche> niche;
    Engine::Handle<Engine::Label> itemsEquippedCount, primaryStatEnhanceValue;
    Engine::Handle<Engine::Image> primaryStatEnhanceIcon;
    Engine::Handle<Engine::Object> enhancementStatContainer, frame;
    static std::string GetItemQuantityEquippedCountString(int available, int quantity);
    COMPONENT

protected:
    void UpdateUi(const ProfileInventoryCellData& row, int index) override;
    void EnableSelectionUi(bool selected) override { frame->SetActive(selected); }
};

class ProfileInventoryCellController : public TenvoEngine::GenericBasicDataDrivenController<ProfileInventoryCellData> {
public:
    Core::Event<> CellSelected;
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

// The player's things of one kind. One of them is seen large, with what it would change; a button puts it on, or takes
// it off.
class CharacterInventoryController : public Engine::Component {
public:
    enum { Equip, Remove };  // the looks of the button

    Engine::Handle<Engine::Label> itemTypeHeaderTitleText;
    Engine::Handle<Engine::Image> itemTypeHeaderIcon;
    Engine::Handle<ProfileInventoryCellController> itemInventoryCellController;
    Engine::Handle<StatsScreen> inventoryStatsScreen;
    // ---- The thing itself ----
    Engine::Handle<Engine::Object> profileItemInfoPanel;
    Engine::Handle<Engine::Image> itemIcon;
    Engine::Handle<Engine::Label> itemName, itemType, itemDescription, itemStats;
    Engine::Handle<CharacterHead> wearer;  // where there is none left to put on
    Engine::Handle<Engine::Label> wearerName;
    Engine::Handle<Engine::Button> equipButton;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> equipButtonState;
    std::function<void()> Dressed;  // or undressed: the server agreed

    void DisplayInventory(std::shared_ptr<SharedModel::Character> character, SharedModel::ItemSubType type);
    void Select(const SharedModel::Item* item);
    void InventoryPanelUpdate();  // something changed
    Engine::Routine OnEquipButtonPress();
    void OnWake() override;
    COMPONENT

private:
    const SharedModel::Item* Selected() const;
    const SharedModel::Item* Worn() const;  // in this slot
    void ShowSelected();
    StatChanges ChangesOf(const SharedModel::Item& item) const;

    std::shared_ptr<SharedModel::Character> _character;
    SharedModel::ItemSubType _type{};
};

}  // namespace Orvane2
