#pragma once
#include "Orvane2/Menus/ArmoryModels.h"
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

// What the player taps in a row. The first tap is sent at once, the others together when the player pauses; meanwhile
// their cost, or what they bring back, is set aside.
class AmmoStackModel {
public:
    enum class Kind { None, Buy, Delete };

    Kind Current() const { return _kind; }
    void Open(Kind kind) { _kind = kind; }
    void Add(const SharedModel::ParseObject& unitCost);
    int Close();  // gives how many were stacked

private:
    void Release();
    Kind _kind = Kind::None;
    int _quantity = 0;
    std::vector<int> _reservations;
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
    Engine::Handle<Engine::Button> removeAmmoButton;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> resourcesCostUIController;

    void Initialise(std::shared_ptr<SharedModel::Room> room) { _room = std::move(room); }
    void UpdateUI(const AmmoDataModel& model);

    void OnAddAmmoClicked();
    void OnRemoveAmmoClicked();
    void OnCellClicked();  // tells more about it
    void OnDestroy() override { Flush(); }
    COMPONENT

private:
    SharedModel::AmmoLayout* Ammo() const;
    void Begin(AmmoStackModel::Kind kind);
    Engine::Routine FlushWhenPaused();
    void Flush();
    void KeepWhatWasTapped();

    std::shared_ptr<SharedModel::Room> _room;
    AmmoDataModel _model;
    AmmoStackModel _stack;
    std::optional<int> _wanted;  // after the last tap
    Engine::Routine _pause;
};

}  // namespace Orvane2
