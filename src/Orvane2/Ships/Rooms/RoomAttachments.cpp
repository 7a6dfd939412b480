#include <fmt/format.h>

#include <algorithm>

#include "Core/Log.h"
#include "Engine/Template.h"
#include "Orvane2/Ships/ModuleEntityBase.h"
#include "Orvane2/Ships/Rooms/Room3dOverlay.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

// What is put into a room and over it: modules and signs.
namespace Orvane2 {

using Flag = Room3dOverlayFlag;

// ---- Modules ----

int RoomEntity::ModuleCapacity() const { return Room ? shipEntity->ShipModel()->ModuleCapacityOf(*Room) : 0; }

void RoomEntity::ArrangeModules() {
    _modules.clear();
    _moduleSlots.clear();
    if (!moduleContainer) return;
    moduleContainer->DestroyChildren();
    for (int column = 0; column < SharedModel::OrBlank(RoomDesign()).Columns; ++column) {
        Engine::Object& slot = Engine::Object::Create(fmt::format("ModuleSlot-{}", column), moduleContainer.TryGet());
        const float half = ShipGridCell::GridHalfWidth;
        slot.SetPosition({static_cast<float>(2 * column + 1) * half - Width() / 2, -Height() / 2, 0});
        _moduleSlots.push_back(&slot);
    }
    const SharedModel::RoomLayout* const place = RoomLayout();
    if (!place) return;
    const std::vector<std::shared_ptr<SharedModel::Item>>& items = SharedModel::Each(shipEntity->ShipModel()->Items);
    if (place->ItemLayouts.size() > _moduleSlots.size())
        Core::LogError(fmt::format("Room {} has more modules than columns.", RoomId));
    for (size_t i = 0; i < std::min(place->ItemLayouts.size(), _moduleSlots.size()); ++i) {
        const auto item = std::ranges::find(items, place->ItemLayouts[i].Id, &SharedModel::Item::Id);
        if (item == items.end()) continue;
        const std::string kind = GetModuleTemplate(SharedModel::OrBlank((*item)->ItemDesign()).ModuleType);
        auto& module = Engine::TemplateLink(kind)->Instantiate<ModuleEntityBase>(_moduleSlots[i].TryGet());
        module.Initialize(*item, this);
        AddModuleEntity(module);
    }
}

ModuleEntityBase* RoomEntity::GetModuleEntity(int itemId) const {
    for (const auto& module : _modules)
        if (module && module->ItemModel()->Id == itemId) return module.TryGet();
    return nullptr;
}

void RoomEntity::AddModuleEntity(ModuleEntityBase& module) {
    if (std::ranges::find(_modules, &module, [](const auto& known) { return known.TryGet(); }) == _modules.end())
        _modules.push_back(&module);
}

Engine::Object* RoomEntity::GetModuleSlotTransform(int index) const {
    const bool isThere = index >= 0 && index < static_cast<int>(_moduleSlots.size());
    return isThere ? _moduleSlots[static_cast<size_t>(index)].TryGet() : nullptr;
}

// ---- Signs ----

void RoomEntity::ShowSigns() {
    if (!room3dOverlay)
        room3dOverlay = &Engine::TemplateLink("Ships/Rooms/Overlay")->Instantiate<Room3dOverlay>(&Object());
    room3dOverlay->AddUi(SharedModel::OrBlank(RoomDesign()), Flag::RoomTitle | Flag::RoomIcon);
}

void RoomEntity::EnableOxygenWarningIcon(bool enable) {
    const SharedModel::RoomDesign& design = SharedModel::OrBlank(RoomDesign());
    room3dOverlay->EnableUi(design, Flag::OxygenWarningIcon, enable && design.RoomType != SharedModel::RoomType::Wall);
}
void RoomEntity::EnableFadeOverlaySprite(bool enable) {
    room3dOverlay->EnableUi(SharedModel::OrBlank(RoomDesign()), Flag::FadeOverlay, enable);
}
void RoomEntity::FlipRoomOverlayUi(bool enable) { room3dOverlay->Object().SetScale({enable ? -1 : 1, 1, 1}); }

}  // namespace Orvane2
