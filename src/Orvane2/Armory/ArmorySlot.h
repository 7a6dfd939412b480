#pragma once
#include "Orvane2/Deeds/ArmoryModels.h"
#include "SharedModel/Models/Room/Room.h"
#include "TenvoEngine/States/MultiUIStateController.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace Orvane2 {

// Things side by side, as many as there are: what is ready is lit, what is to come is dim, and the rest is dark. They
// stand closer where there are many.
class ArmoryUnits : public Engine::Graphic {
public:
    void Set(Core::Text picture, int ready, int coming, int all);  // without a picture they are little plates
    void Paint(Engine::Painter& painter) const override;
    COMPONENT

private:
    Core::Text _picture;
    int _ready = 0, _coming = 0, _all = 0;
    bool _hangs = false;  // on a cord
};

ENUM(ArmorySlotViewState, Lock = 0, BuildProgress = 1, BuildComplete = 2)

// One kind of ammunition, craft or android in a room, with a button that orders one more and one that takes one away.
class ArmorySlotViewController : public Engine::Component {
public:
    // ---- Of the template ----
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> stateController;  // by ArmorySlotViewState
    Engine::Handle<Engine::Label> ammoTitle, quantityText, timeText, lockText;
    Engine::Handle<Engine::Image> itemProfileImage, progressBar;
    Engine::Handle<ArmoryUnits> units;
    Engine::Handle<Engine::Object> ready;  // the mark of a kind that is not being built
    Engine::Handle<Engine::Button> removeAmmoButton;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> resourcesCostUIController, lockedCostUI;

    void Initialise(std::shared_ptr<SharedModel::Room> room) { _room = std::move(room); }
    void UpdateUI(const AmmoDataModel& model);

    void OnAddAmmoClicked();
    void OnRemoveAmmoClicked();
    void OnCellClicked();  // tells more about it
    COMPONENT

private:
    void Order(int count, bool useConversion = false);
    Engine::Routine OfferKorrin();
    std::shared_ptr<SharedModel::Room> _room;
    AmmoDataModel _model;
    Engine::Routine _question;
};

}  // namespace Orvane2
