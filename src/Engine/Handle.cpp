#include "Engine/Handle.h"

#include <vector>

#include "Core/Ways.h"

namespace Engine {

namespace {

// The generation that lives in each slot; one that is odd is alive.
struct SlotTable {
    std::vector<uint32_t> Generations{0};
    std::vector<uint32_t> Free;
};

SlotTable& Slots() {
    static SlotTable& table = *new SlotTable;  // outlives every static entity
    return table;
}

}  // namespace

Entity::Entity() {
    SlotTable& slots = Slots();
    if (slots.Free.empty()) {
        _slot = static_cast<uint32_t>(slots.Generations.size());
        slots.Generations.push_back(0);
    } else {
        _slot = slots.Free.back();
        slots.Free.pop_back();
    }
    _generation = ++slots.Generations[_slot];
}

Entity::~Entity() { InvalidateHandles(); }

void Entity::InvalidateHandles() {
    if (IsDestroyed()) return;
    ++Slots().Generations[_slot];
    // A slot whose numbers are used up is left alone, so that an old handle never meets a new entity.
    if (_generation < 0xFFFFFFF0) Slots().Free.push_back(_slot);
}

bool Entity::IsAlive(uint32_t slot, uint32_t generation) { return slot && Slots().Generations[slot] == generation; }

DestroyedError::DestroyedError() : std::runtime_error("The object was destroyed or never set. " + Core::WayHere()) {}

}  // namespace Engine
