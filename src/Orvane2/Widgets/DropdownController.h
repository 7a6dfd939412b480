#pragma once
#include "SharedModel/Models/ItemTypes.h"
#include "TenvoEngine/Layout/Pages.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/States/MultiUIStateController.h"
#include "TenvoEngine/Widgets/Flyout.h"

// The choice of a room, a crew member or something else that has a picture, a second line or stars.
namespace SharedModel {
struct Asset;
struct Character;
struct Room;
}  // namespace SharedModel

namespace Orvane2 {

struct DropdownDataModel {
    std::string TargetName, TargetSubName;
    int TargetId = 0;
    const SharedModel::Asset* IconAsset = nullptr;
    SharedModel::Rarity Rarity = SharedModel::Rarity::None;  // those that have one have stars
    int StarCount = 0, MaxStarCount = 0;
};

// What stands in the rooms of the signed-in player's ship, and the rooms themselves.
std::vector<DropdownDataModel> GetRoomDropdownDataCollection();
DropdownDataModel GetRoomDropdownDataModel(const SharedModel::Room& room);
std::vector<DropdownDataModel> GetCharacterDropdownDatas();
DropdownDataModel GetCharacterDropdownData(const SharedModel::Character& character);

// Those whom a choice is made for.
struct IDropdownEntity {
    virtual ~IDropdownEntity() = default;
    virtual void UpdateSelectionItem(const DropdownDataModel& chosen) = 0;
};
struct IDropdownCustomEntity {
    virtual ~IDropdownCustomEntity() = default;
    virtual std::vector<DropdownDataModel> GetDropdownDataModel() = 0;
};

// One that is no component: whoever owns a drop-down keeps it beside.
class DropdownCustomEntity : public Engine::Entity, public IDropdownEntity, public IDropdownCustomEntity {
public:
    std::vector<DropdownDataModel> DropdownDataModels;
    std::function<void(const DropdownDataModel&)> SelectionChangedDelegate;
    int CurrentTargetId = 0;

    void UpdateSelectionItem(const DropdownDataModel& chosen) override;
    std::vector<DropdownDataModel> GetDropdownDataModel() override { return DropdownDataModels; }

    // ---- Named, but read by nobody ----
    void CleanUp() { DropdownDataModels.clear(), SelectionChangedDelegate = {}; }
};

// How many stars a crew member has, of how many.
class CharacterStarsController : public Engine::Component {
public:
    Engine::Color filled, empty;
    void AssignCharacterStars(int starCount, int maxStarCount);  // its object's children are the stars
    COMPONENT
};

class DropdownTitleContentUI : public Engine::Component {
public:
    Core::Text defaultIconSpr;  // the path of a picture
    Engine::Handle<Engine::Image> icon;
    Engine::Handle<Engine::Label> currentSelectionTitle, currentSelectionSubTitle;
    Engine::Handle<CharacterStarsController> characterStarsController;

    void UpdateUI(const DropdownDataModel& choice);
    void SetCustomTitle(std::string text) { currentSelectionTitle->SetText(std::move(text)); }
    COMPONENT
};

class DropdownBasicCellController : public TenvoEngine::GenericBasicDataDrivenCellController<DropdownDataModel> {
public:
    Engine::Handle<DropdownTitleContentUI> dropdownTitleContentUI;
    Engine::Handle<Engine::Object> frame;  // marks the chosen one
    COMPONENT

protected:
    void UpdateUi(const DropdownDataModel& choice, int) override { dropdownTitleContentUI->UpdateUI(choice); }
    void EnableSelectionUi(bool selected) override { frame->SetActive(selected); }
};

class DropdownBasicScrollViewController : public TenvoEngine::GenericBasicDataDrivenController<DropdownDataModel> {
public:
    Core::Event<int> OnAIDropBoxCellSelected;  // with the position
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

// Shows the present choice, the list of all, and, if the template has them, an arrow to either side.
class DropdownController : public Engine::Component {
public:
    bool displayModeOnly = false;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> dropdownState;  // closed or open
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> displayState;   // to choose, or only to read
    Engine::Handle<TenvoEngine::UINavigateLR> uiNavigateLr;
    Engine::Handle<DropdownBasicScrollViewController> dropboxBasicScrollViewController;
    Engine::Handle<DropdownTitleContentUI> dropdownTitleContentUI;
    Engine::Handle<TenvoEngine::Flyout> flyout;

    Engine::Handle<IDropdownEntity> TargetDelegate;
    std::vector<DropdownDataModel> AIDropBoxDatas;
    int CurrentSelectionIndex = 0;
    Core::Event<const DropdownDataModel&> OnDropdownItemSelected;  // by the player

    void Initialise(std::vector<DropdownDataModel> choices, int index);  // shown with the next refresh
    void UpdateUI(std::vector<DropdownDataModel> choices, int index);
    void RegisterDropdownDelegate(Engine::Handle<IDropdownEntity> entity) { TargetDelegate = entity; }
    void SetCustomSelectTitle(std::string text) { dropdownTitleContentUI->SetCustomTitle(std::move(text)); }
    void SetCustomSelectTitle(const DropdownDataModel& choice) { dropdownTitleContentUI->UpdateUI(choice); }
    void UpdateDisplayModeOnly(bool isDisplay) { displayState->UpdateUIState(isDisplay ? 1 : 0); }
    void ToggleDropdown();
    void OnDropdownClicked();
    virtual void RefreshUI();  // nothing before the start

    void OnWake() override;
    void OnStart() override;
    void LateUpdate() override { ShowArrows(); }
    COMPONENT

protected:
    virtual void Choose(int index);

private:
    void ShowArrows();
    bool _init = false, _active = false;
};

ENUM(DropdownObjectType, None = 0, Room = 1, Character = 2, Custom = 3)

// Knows by itself what there is to choose from.
class DropdownEntityController : public DropdownController {
public:
    DropdownObjectType dropdownObjectType = DropdownObjectType::Room;

    // The choice at the next refresh, which may be now, unless the player chooses before.
    void UpdateSelectionEntity(int targetId, bool refresh);
    void RefreshUI() override;
    COMPONENT

protected:
    void Choose(int index) override;

private:
    void RefreshData();
    std::optional<int> _currentTargetId;
};

}  // namespace Orvane2
