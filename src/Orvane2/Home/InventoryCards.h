#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "Orvane2/Widgets/RarityUIController.h"
#include "TenvoEngine/Lists/GenericGridDataDrivenController.h"

namespace SharedModel {
struct Item;
struct Room;
}  // namespace SharedModel

// The cards on the shelf of what the player owns and has not placed.
namespace Orvane2 {

// A drag sideways scrolls the shelf; one upwards takes out what the card stands for, which then hangs on the pointer.
// Either one lets go of what is picked on the ship.
class InventoryCard : public TenvoEngine::GenericGridDataDrivenCellController, public Engine::IPointerHandler {
public:
    unsigned HandledActions() const override { return Engine::PointerAction::BeginDrag | Engine::PointerAction::Drag; }
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    virtual void TakeOut() = 0;
    virtual float FarthestAside() const;               // in pixels: whoever goes farther scrolls
    virtual double ShortestDrag() const { return 0; }  // in seconds, before it takes anything out

private:
    double _dragBegin = 0;
};

// All stored rooms of one design; the first one is taken out.
struct RoomInventoryData {
    std::shared_ptr<SharedModel::Room> RoomRef;
    int StoredRoomCount = 0;
    bool operator==(const RoomInventoryData&) const = default;
};

class InventoryRoomCard : public InventoryCard {
public:
    Engine::Handle<Engine::Image> picture;
    Engine::Handle<Engine::Label> title, count;

    void UpdateCell(const TenvoEngine::Item& item, int index) override;
    void CellClicked() override;
    COMPONENT

private:
    void TakeOut() override;
    float FarthestAside() const override;
    double ShortestDrag() const override { return 0.14; }
    RoomInventoryData _data;
};

class InventoryCrewCard : public InventoryCard {
public:
    Engine::Handle<CharacterEntityUI> person;
    Engine::Handle<Engine::Label> title, level;
    Engine::Handle<Engine::Image> experience;  // towards the next level
    Engine::Handle<RarityUIController> rarity;
    Engine::Handle<Engine::Object> loan;  // while a fleet has them: how long still
    Engine::Handle<Engine::Image> loanBar;
    Engine::Handle<Engine::Label> loanTime;

    void UpdateCell(const TenvoEngine::Item& item, int index) override;
    void CellClicked() override;
    COMPONENT

private:
    void TakeOut() override;
    void Dress();
    Engine::Routine FollowLoan();
    std::shared_ptr<SharedModel::Character> _character;
    Engine::Routine _loan;
    ModelUpdateTracker _shown{*this};
};

struct ItemInventoryData {
    std::shared_ptr<SharedModel::Item> Item;
    int Quantity = 0;  // that nobody uses
    bool operator==(const ItemInventoryData&) const = default;
};

class InventoryItemCard : public InventoryCard {
public:
    Engine::Handle<UiSelection> slot;
    Engine::Handle<Engine::Label> title;
    Engine::Handle<RarityUIController> rarity;

    // Only modules are carried: what people wear they get on their own page.
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    void UpdateCell(const TenvoEngine::Item& item, int index) override;
    void CellClicked() override;
    COMPONENT

private:
    void TakeOut() override;
    ItemInventoryData _data;
};

}  // namespace Orvane2
