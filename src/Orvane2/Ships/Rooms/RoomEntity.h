#pragma once
#include "Engine/Template.h"
#include "Orvane2/Ships/GameEntity.h"
#include "Orvane2/Ships/ShipGrid.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/RoomTypes.h"

namespace SharedModel {
enum class BonusType : int;
struct Room;
struct RoomLayout;
}  // namespace SharedModel

namespace Orvane2 {

class CharacterEntityBase;
class ExteriorWeaponEntity;
class ModuleEntityBase;
class Room3dOverlay;
class RoomBuilder;
class RoomComboEffectController;
class RoomStateManager;
class ShipBaseEntity;

enum class RoomEntityType { BaseRoom, MainSceneRoom, BattleRoom, UIRoom, InspectRoom, CaptureRoom };
enum class RoomComboEffectDirection;
enum class RoomCrewPlaceValidFailReason { None, SingleGridRoom, RoomAtCapacity };

// A room of a shown ship. Its object is the room's rectangle; the builder beside it makes what is seen of it.
class RoomEntity : public GameEntity {
public:
    // ---- Of the template ----
    Engine::Handle<RoomBuilder> builder;
    Engine::Handle<RoomStateManager> stateManager;
    Engine::Handle<Engine::Object> moduleContainer;
    Engine::TemplateLink comboTemplate;

    int RoomId = 0;
    std::shared_ptr<SharedModel::Room> Room;
    Engine::Handle<ShipBaseEntity> shipEntity;
    std::vector<Engine::Handle<CharacterEntityBase>> friendlyCharactersInRoom;
    bool IgnoreCollisionChecking = false;  // it covers no cells while it is dragged
    Engine::Handle<ExteriorWeaponEntity> exterior;
    Engine::Handle<Room3dOverlay> room3dOverlay;

    // Kinds call this one first and then do their own.
    virtual void InitializeRoom(std::shared_ptr<SharedModel::Room> room, ShipBaseEntity& ship);
    // Moves it to the cells of its layout and tells the grid.
    void UpdateRoomPositionBaseOnTargetShipLayout();

    const SharedModel::RoomDesign* RoomDesign() const;
    virtual SharedModel::RoomLayout* RoomLayout() const;  // null in the inventory
    virtual bool ConstructingState() const;               // built or upgraded
    bool InInventory() const { return !RoomLayout(); }
    bool IsDestroyed() const;
    Engine::Vector3 LocalPosition() const override;       // of its middle
    std::vector<ShipGridCell*> SurroundingGrids() const;  // that it covers, column by column
    void ShowSigns();                                     // its name, for the design that it has now

    // ---- Modules: one for each column at most ----
    void ArrangeModules();
    int ModuleCapacity() const;
    const std::vector<Engine::Handle<ModuleEntityBase>>& GetModuleEntities() const { return _modules; }
    ModuleEntityBase* GetModuleEntity(int itemId) const;
    void AddModuleEntity(ModuleEntityBase& module);
    Engine::Object* GetModuleSlotTransform(int index) const;  // null beyond the last

    // ---- Where the crew stands: a position for each column ----
    std::vector<int> GetAvailableGridPositionNums(
        const std::vector<CharacterEntityBase*>& excludeCharacters = {}) const;
    int GetOrderedGridPositionOfCrew(int characterId) const;
    ShipGridCell* GetGridByPositionNum(int positionNum) const;
    bool CheckGridPositionOccupied(const CharacterEntityBase& character) const;
    RoomCrewPlaceValidFailReason GetCrewValidPlacement() const;  // None: there is room for one more
    virtual void ReorderCrewPositions();
    virtual void SlideToItsPlace() { UpdateRoomPositionBaseOnTargetShipLayout(); }

    // ---- What it gains by its neighbours or its crew, in percent ----
    using Bonuses = Core::OrderedMap<SharedModel::BonusType, double>;
    void EnableComboEffect(RoomComboEffectDirection direction, const Bonuses& totals);
    void DisableCombo();
    void StartComboShineEffect(RoomComboEffectDirection direction, const Bonuses& totals);  // once
    void StartComboAffectEffect();                                                          // others owe it to this one

    // ---- What its kinds do ----
    virtual bool HasExterior() const;              // what stands of it outside the ship, when its view is made
    virtual void OnRoomModelCreatedOrUpdated() {}  // also looks for the doors of the new model
    virtual std::string GetModuleTemplate(SharedModel::ModuleType type) const;

    // ---- What the ship asks of all its rooms at once; most kinds answer only some of it ----
    virtual void EnableOxygenWarningIcon(bool enable);
    virtual void PlayNonOxygenConnectedStateEffect() {}
    virtual void EnableFadeOverlaySprite(bool enable);
    virtual void FlipRoomOverlayUi(bool enable);
    virtual void CheckRoomResources() {}                                // shows what can be collected
    virtual Engine::Object* ResourceObject() const { return nullptr; }  // that, while it is shown
    virtual void CollectResources(bool animate, bool notifyServer) {}

    COMPONENT

    // ---- Named, but read by nobody ----
    std::vector<CharacterEntityBase*> OwnedFriendlyCharactersInRoom() const;

protected:
    std::vector<Engine::Handle<ModuleEntityBase>> _modules;
    std::vector<Engine::Handle<Engine::Object>> _moduleSlots;

private:
    Engine::Object& ShowOnItsPlace(std::string_view name);
    Engine::Handle<RoomComboEffectController> _comboEffect;  // made when there is one to tell
};

// Makes the view of a room from the template of its kind, below the ship's layer for rooms. The caller registers it.
RoomEntity& CreateRoomEntityWithType(ShipBaseEntity& ship, std::shared_ptr<SharedModel::Room> room,
                                     RoomEntityType type);

}  // namespace Orvane2
