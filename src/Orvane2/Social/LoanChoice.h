#pragma once
#include "Orvane2/Crew/ProfilePanel.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "TenvoEngine/Lists/GenericGridDataDrivenController.h"

// Whom to lend to the fleet, or to borrow from it. OpenFleetCharacterDisplayPanel() in Menus/Openers.h leads here.
namespace Orvane2 {

using CrewMember = std::shared_ptr<SharedModel::Character>;

class FleetCharacterCellController : public TenvoEngine::GenericGridDataDrivenCellController {
public:
    Engine::Handle<CharacterEntityUI> person;
    Engine::Handle<Engine::Label> nameText, level;
    Engine::Handle<Engine::Image> experience;   // towards the next level
    Engine::Handle<Engine::Label> whereabouts;  // their room, or their captain
    Engine::Handle<RarityUIController> rarity;
    void UpdateCell(const TenvoEngine::Item& item, int index) override;
    COMPONENT
};

// Whoever was chosen is gone at once, also where the server refuses.
class FleetCharacterScrollController : public TenvoEngine::GenericGridDataDrivenController<CrewMember> {
public:
    Engine::Handle<Engine::Object> emptyUi;

    void UpdateUI(std::vector<CrewMember> crew, FleetPopupViewType type);
    void DonateCharacter(const CrewMember& character);
    void BorrowCharacter(const CrewMember& character);
    void OnRequestAction(FleetPopupViewType type, const CrewMember& character, bool isConfirmed);
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT

private:
    void Show(std::vector<CrewMember> crew);
    void Remove(const CrewMember& character);

    FleetPopupViewType _fleetPopupViewType{};
};

class FleetCharacterDisplayMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "FleetCharacterDisplayMenuPanel";

    Engine::Handle<FleetCharacterScrollController> crew;
    Engine::Handle<Engine::Label> title, nobody;

    void SetFleetPopupViewType(FleetPopupViewType type);
    void OnStart() override;
    COMPONENT

private:
    Engine::Routine ShowCrewToBorrow();
    FleetPopupViewType _fleetPopupViewType{};
    ModelUpdateTracker _player{*this};
};

using RequestAction = std::function<void(FleetPopupViewType, const CrewMember&, bool isConfirmed)>;

// What the profile of one of them has beside the usual: a button to lend or borrow them, and nothing to learn. Whoever
// is on loan already is shown without the button.
class CharacterFleetRequestProfilePanel : public Engine::Component {
public:
    Engine::Handle<MainCharacterProfile> profile;
    Engine::Handle<Engine::Object> actionButton;
    Engine::Handle<Engine::Label> actionTitle;
    RequestAction OnRequestAction;

    void Init(FleetPopupViewType type, const CrewMember& character);
    Engine::Routine OnRequestActionBtnClicked();
    COMPONENT

private:
    FleetPopupViewType _fleetPopupViewType{};
    CrewMember _character;
};

void OpenLoanProfile(FleetPopupViewType type, const CrewMember& character, RequestAction action = {});

}  // namespace Orvane2
