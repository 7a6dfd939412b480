#pragma once
#include "Engine/Canvas/Layout.h"
#include "Orvane2/Armory/ArmorySlot.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Widgets/AttributeUIController.h"
#include "Orvane2/Widgets/DropdownController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

namespace Engine {
class LayeredImage;
}

namespace Orvane2 {

// What a room that builds ammunition, crafts or androids holds, and what is ordered. A picker leads to the other ones.
class ArmoryMenuPanel : public TenvoEngine::MenuPanelFullScreen,
                        public IMainSceneUIElement,
                        public IDropdownEntity,
                        public IDropdownCustomEntity {
public:
    static constexpr const char* TemplatePath = "ArmoryMenuPanel";

    // ---- Of the template ----
    Engine::Handle<DropdownEntityController> dropdownEntityController;
    Engine::Handle<Engine::LayeredImage> roomImage;
    Engine::Handle<Engine::LayoutElement> roomView;  // as high as its room
    Engine::Handle<CharacterEntityUI> worker;        // one of those who have their place in it
    Engine::Handle<Engine::Label> roomText, capacityText, timeText;
    Engine::Handle<ArmoryUnits> capacity;
    Engine::Handle<Engine::Object> gridScrollViewContainer, building;  // the second shows while something is built
    Engine::TemplateLink armoryCellViewPref;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> rushCostUIController, rearmCost;
    Engine::Handle<Engine::Button> rearmButton;

    void InitialiseArmoryData(int roomId);  // before it starts
    void UpdateUI() override;

    std::vector<DropdownDataModel> GetDropdownDataModel() override;
    void UpdateSelectionItem(const DropdownDataModel& chosen) override;
    Engine::Routine OnRushAmmoClicked();
    Engine::Routine RearmClicked();

    void OnWake() override;
    void OnStart() override;
    COMPONENT

private:
    void ShowWorker();
    void ShowSlots(SharedModel::AmmoLayout& ammo);
    void ShowWork(const SharedModel::AmmoLayout& ammo);
    Engine::Routine FollowTheWork();

    std::shared_ptr<SharedModel::Room> _room;
    SharedModel::OrderedMap<int, Engine::Handle<ArmorySlotViewController>> _slots;  // by design
};

// One kind of ammunition, craft or android, and whether research can make it better.
class ArmoryInfoPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "ArmoryInfoPanel";

    // ---- Of the template ----
    Engine::Handle<Engine::Image> armoryItemProfileImage;
    Engine::Handle<Engine::Label> ammoTitleTxt, ammoLevelTxt, ammoDescTxt;
    Engine::Handle<AttributeUIController> ammoAttributeUIController;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> upgradeState;  // 0 can be better, 1 is locked, 2 is the best

    static void Open(const SharedModel::ItemDesign& design);
    void UpgradeClicked();  // to the laboratory
    void OnStart() override;
    void OnMenuPanelFocus(bool focused) override;
    COMPONENT

private:
    void ShowWhatIsLeftToLearn();
    const SharedModel::ItemDesign* _itemDesign = nullptr;
};

// A row for each stat of an item; androids have none.
void ShowAmmoAttributes(AttributeUIController& list, const SharedModel::ItemDesign& item);

}  // namespace Orvane2
