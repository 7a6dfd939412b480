#include "Orvane2/Deeds/ArmoryModels.h"

#include <ranges>

#include "SharedModel/DesignManagers/ItemManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"

namespace Orvane2 {

using SharedModel::AmmoLayout;
using SharedModel::ParseEntity;

// The remaining time of the whole queue belongs to its kinds from the last one on; what is left is that of the first.
static void TellProgress(AmmoDataModel::ByDesign& models, const AmmoLayout& ammo) {
    if (!ammo.ManufactureStartAt || !ammo.ManufactureEndAt) return;
    double remaining = ammo.TimeRemaining();
    for (const ParseEntity& queued : std::views::reverse(ammo.AmmoManufacture.Items)) {
        AmmoDataModel* const model = models.Find(queued.designId);
        if (!model) continue;
        const double each = SharedModel::OrBlank(model->ItemDesign).BuildTime, all = each * queued.count;
        if (remaining > all) {
            model->BuildProgressPercentage = 1;
            model->RemainBuildTime = static_cast<int>(all);
            remaining -= all;
        } else if (all > 0) {
            const double withUsed = all + each * model->UsedAmmoQuantity;
            model->BuildProgressPercentage = static_cast<float>(remaining / withUsed);
            model->RemainBuildTime = static_cast<int>(remaining);
        }
    }
}

AmmoDataModel::ByDesign AmmoDataModel::ParseAmmoLayout(AmmoLayout& ammo) {
    ammo.UpdateBuiltAmmo(SharedModel::DateTimeHelper::UtcNow());
    ByDesign models;
    for (const ParseEntity& held : ammo.TotalAmmo().Merge(ammo.AmmoUsed).Items) {
        const int id = held.designId;
        models.Add(id, {.ItemDesign = held.ItemDesign(),
                        .Available = true,
                        .QueueAmmoQuantity = ammo.AmmoManufacture.ItemCount(id),
                        .CompletedAmmoQuantity = ammo.Ammo.ItemCount(id),
                        .UsedAmmoQuantity = ammo.AmmoUsed.ItemCount(id)});
    }
    TellProgress(models, ammo);
    return models;
}

AmmoDataModel::ByDesign AmmoDataModel::ParseFullAmmoLayout(const SharedModel::RoomDesign& room, AmmoLayout& ammo) {
    using SharedModel::ItemManager;
    ByDesign models = ParseAmmoLayout(ammo);
    for (const SharedModel::ItemDesign* const design : ItemManager::GetAmmoCanBeBuiltForRoomEntity(room))
        models.TryAdd(design->Id, {.ItemDesign = design, .Available = ItemManager::IsAmmoSatisfyRequirement(*design)});
    return models;
}

}  // namespace Orvane2
