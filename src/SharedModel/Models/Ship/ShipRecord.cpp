#include "SharedModel/Models/Ship/ShipRecord.h"

#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

const std::shared_ptr<ShipLayout>& ShipRecord::ActiveLayout() const {
    if (_activeLayout) return _activeLayout;
    for (const std::shared_ptr<ShipLayout>& layout : Each(ShipLayouts))
        if (layout->ShipLayoutType == ShipLayoutType::ACTIVE) return _activeLayout = layout;
    return _activeLayout;
}

// The text holds the active layout twice: by itself and among the layouts. It must be one object again, or changes of
// the one would miss the other.
void ShipRecord::AfterRead() {
    if (!_activeLayout) return;
    for (const std::shared_ptr<ShipLayout>& layout : Each(ShipLayouts))
        if (layout->Id == _activeLayout->Id) _activeLayout = layout;
}

}  // namespace SharedModel
