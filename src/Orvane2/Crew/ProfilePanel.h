#pragma once
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Crew/ProfileEquipment.h"
#include "Orvane2/Crew/ProfileLevelUp.h"
#include "Orvane2/Widgets/DropdownController.h"
#include "Orvane2/Widgets/RarityUIController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

namespace Orvane2 {

// What somebody is good at, has learnt, and may learn next.
class CharacterStatsView : public Engine::Component {
public:
    Engine::Handle<Engine::Label> characterDescription, trainingText, nextLesson;
    Engine::Handle<TenvoEngine::BarFill> trainingBar;
    Engine::Handle<XPBarController> xpBarController;
    Engine::Handle<StatsScreen> statsScreen;
    void DisplayStatsInfo(const std::shared_ptr<SharedModel::Character>& character);
    COMPONENT
};

ENUM(ProfilePanelScreen, Stats = 0, Equipment = 1, LevelUp = 2)

// One of the crew, large, with all that they wear. They stay where they are while the task beside them changes: what
// they can do, what they could wear, what they learn. Everything follows their record.
class MainCharacterProfile : public TenvoEngine::MenuPanelFullScreen, public IDropdownEntity {
public:
    static constexpr const char* TemplatePath = "CharacterProfilePanel";

    Engine::Handle<DropdownEntityController> dropdownEntityController;
    Engine::Handle<TenvoEngine::ResourcesCostUI> gas, korrin;  // that the player has
    // ---- The window ----
    Engine::Handle<CharacterEntityUI> person;
    Engine::Handle<Engine::Image> characterCollectionImage;  // painted on the wall
    std::vector<Engine::Handle<EquipmentCellController>> equipmentColumns;
    Engine::Handle<Engine::Image> abilityIcon;
    Engine::Handle<Engine::Label> abilityName, abilityPoints;
    // ---- The tasks ----
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> profilePanelStateController;  // by ProfilePanelScreen
    Engine::Handle<CharacterStatsView> characterStatsView;
    Engine::Handle<CharacterInventoryController> characterInventoryController;
    Engine::Handle<ProfileLevelUpScreen> levelUpScreen;
    Engine::Handle<RarityUIController> rarity;  // below the figure

    void InitializeWithCharacter(std::shared_ptr<SharedModel::Character> character);
    void UpdateSelectionItem(const DropdownDataModel& chosen) override;
    void DisplayCharacterStatsView();
    void DisplayCharacterInventory(SharedModel::ItemSubType type);
    void OfferThing(const SharedModel::Item& item);
    void ExplainAbility();
    Engine::Routine OnLevelUpPress();
    void OnBack();  // out of a task first

    void OnWake() override;
    void OnDestroy() override { _shown.Cleanup(); }
    COMPONENT

private:
    void SetProfileCurrentScreen(ProfilePanelScreen screen);
    void Refresh();
    void ShowWindow();
    void CelebrateLevelUp();

    ModelUpdateTracker _shown{*this};
    std::shared_ptr<SharedModel::Character> _character;
    ProfilePanelScreen _screen = ProfilePanelScreen::Stats;
    std::optional<SharedModel::ItemSubType> _currentInventoryType;
};

}  // namespace Orvane2
