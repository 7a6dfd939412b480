#include "Orvane2/Ships/ModuleEntityBase.h"

#include "Engine/Template.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"
#include "TenvoEngine/Effects/ShaderController.h"

namespace Orvane2 {

using Engine::Vector3, Engine::Vector4;
using TenvoEngine::ShaderController;

DESCRIBE_COMPONENT(ModuleEntityBase, GameEntity)
    MEMBERS(model)
END
DESCRIBE_COMPONENT(ModuleEntityMain, ModuleEntityBase)
END
DESCRIBE_COMPONENT(ModuleEntityInventory, ModuleEntityBase)
END

static constexpr float Floor = 1.8f;  // of a room, above its lower edge

ModuleEntityBase& CreateModuleByType(ModuleEntityType type, Engine::Object* container) {
    static constexpr std::string_view templates[] = {"Main", "Battle", "Inventory"};
    const std::string name = "Ships/Modules/" + std::string(templates[static_cast<size_t>(type)]);
    return Engine::TemplateLink(name)->Instantiate<ModuleEntityBase>(container);
}

void ModuleEntityBase::Initialize(std::shared_ptr<SharedModel::Item> item, RoomEntity* room) {
    _item = std::move(item);
    _moduleRoomEntity = room;
    const SharedModel::ItemDesign& design = SharedModel::OrBlank(_item->ItemDesign());
    const Asset* const shape = design.EngineModelAssetDesign();
    model->SetPicture(PictureOf(shape ? shape : design.ProfileImageAssetDesign()));
    UpdateModuleLocalTransform();
    UpdateModuleHpState();
}

SharedModel::ModuleType ModuleEntityBase::ModuleType() const {
    return SharedModel::OrBlank(_item->ItemDesign()).ModuleType;
}
SharedModel::RoomLayout* ModuleEntityBase::TargetRoomLayout() const {
    return _moduleRoomEntity ? _moduleRoomEntity->RoomLayout() : nullptr;
}

// It stands beside whoever stands in its slot. A sprinkler hangs from the ceiling.
void ModuleEntityBase::UpdateModuleLocalTransform() {
    constexpr float FromCeiling = 15, Aside = 6.5f;
    StopAnimation();
    const bool hangs = ModuleType() == SharedModel::ModuleType::WaterSprinkler && _moduleRoomEntity;
    if (hangs) model->Object().SetPosition({0, _moduleRoomEntity->Height() - FromCeiling, 0});
    else model->Object().SetPosition({Aside, Floor, 0});
    PlayAnimation();
}

void ModuleEntityMain::SetSelected(bool selected) {
    ModuleEntityBase::SetSelected(selected);
    SetHighlight(selected);
}
void ModuleEntityMain::Carry(Engine::Vector2) { Deeds::CarryModule(_item, _moduleRoomEntity->RoomId); }

void ModuleEntityInventory::UpdateModuleLocalTransform() { model->Object().SetPosition(Vector3(0)); }

void ModuleEntityBase::PlayAnimation() {
    constexpr float Look = 0.1f;  // radians
    if (ModuleType() != SharedModel::ModuleType::Turret) return;
    const auto turn = [this](float angle) { model->Object().SetRotation(Engine::Quaternion(Vector3(0, 0, angle))); };
    _tweenRotate = Engine::Tween::Value(-Look, Look, 1, turn, &Object()).Ease(Engine::Easing::InOut).Loop(true);
}
void ModuleEntityBase::StopAnimation() { _tweenRotate.Stop(); }

void ModuleEntityBase::SetHighlight(bool show) {
    if (show) model->SetValue(ShaderController::RiggedOutlineWidth, Vector4(1));
    else model->ClearValue(ShaderController::RiggedOutlineWidth);
}

void ModuleEntityBase::UpdateModuleDisplayState(float state) {
    constexpr float Darkest = 0.5f;
    _displayState = state;
    const float light = Engine::Lerp(1, Darkest, state / DESTROY_STATE);
    model->SetColor({light, light, light});
}

void ModuleEntityBase::UpdateModuleHpState() {
    UpdateModuleDisplayState(SharedModel::OrBlank(_item->ItemDesign()).IsDestroyed() ? DESTROY_STATE : NORMAL_STATE);
}

}  // namespace Orvane2
