#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"

// Members of a fleet lend each other crew for a day. Here is who is away now; LoanChoice.h has the choice of somebody.
namespace SharedModel {
struct Character;
}

namespace Orvane2 {

class CharacterEntityUI;
class CharacterHead;
class RarityUIController;

// Somebody on loan, or a free place. Parts that a template leaves out are not shown.
class FleetPopupCellController
    : public TenvoEngine::GenericBasicDataDrivenCellController<std::shared_ptr<SharedModel::Character>> {
public:
    Engine::Handle<Engine::Object> content, empty;
    Engine::Handle<CharacterHead> icon;
    Engine::Handle<CharacterEntityUI> person;  // who waits on their luggage
    Engine::Handle<RarityUIController> rarity;
    Engine::Handle<Engine::Label> title, timeText;
    Engine::Handle<Engine::Image> progressBar;  // of a day away
    void OnEnable() override;
    COMPONENT

protected:
    void UpdateUi(const std::shared_ptr<SharedModel::Character>& character, int index) override;

private:
    Engine::Routine ScheduleToUpdateTime();
    Engine::Routine _countdown;
};

// Those whom the player has lent, or has on loan. A tap on the free place after them chooses one more.
class FleetPopupScrollController
    : public TenvoEngine::GenericBasicDataDrivenController<std::shared_ptr<SharedModel::Character>> {
public:
    FleetPopupViewType viewType{};
    void ShowLoans(Engine::Label* count = nullptr);  // as the ship's record says now
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

// The bench in the clubhouse, where crew on loan waits.
class FleetBench : public Engine::Component {
public:
    std::vector<Engine::Handle<FleetPopupScrollController>> lists;
    Engine::Handle<Engine::Object> noCouncil;  // says what lending needs
    void OnStart() override;
    void OnDestroy() override { _shown.Cleanup(); }
    COMPONENT

private:
    void UpdateUI();
    ModelUpdateTracker _shown{*this};
};

}  // namespace Orvane2
