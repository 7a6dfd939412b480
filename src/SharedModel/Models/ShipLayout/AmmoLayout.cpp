#include "SharedModel/Models/ShipLayout/AmmoLayout.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/DesignIndex.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObjectExtension.h"

namespace SharedModel {

DESCRIBE(AmmoLayout)
    MEMBERS(AmmoManufacture, Ammo, AmmoUsed, PreviousAmmoManufacture, ManufactureStartAt, ManufactureEndAt)
END

namespace {

const ItemDesign& BlueprintOf(const ParseEntity& ammo) { return OrBlank(ItemDesign::FindById(ammo.designId)); }

int64_t SecondsToBuild(const ParseObject& queue) {
    int64_t seconds = 0;
    for (const ParseEntity& ammo : queue.Items) seconds += int64_t{ammo.count} * BlueprintOf(ammo).BuildTime;
    return seconds;
}

DateTime After(DateTime date, int64_t seconds) { return date + TimeSpan{seconds * TimeSpan::TicksPerSecond}; }

// The first allowed design of the ammunition's family, or null.
const ItemDesign* AllowedDesign(const ParseEntity& ammo, const std::vector<const ItemDesign*>& allowed) {
    const int root = BlueprintOf(ammo).RootItemDesignId;
    const auto found = std::ranges::find(allowed, root, &ItemDesign::RootItemDesignId);
    return found == allowed.end() ? nullptr : *found;
}

bool IsWithoutAmmo(const RoomDesign& design) {
    const std::vector<std::string_view> tags = Core::SplitKeepEmpty(design.Tags, ',');
    return std::ranges::find(tags, Constant::NO_AMMO_TAGS) != tags.end();
}

}  // namespace

void AmmoLayout::UpdateBuiltAmmo(DateTime now) {
    if (AmmoManufacture.Items.empty()) return ClearQueue();
    if (!ManufactureStartAt) ManufactureStartAt = ManufactureEndAt = now;
    const ParseObject fresh = AmmoManufacture - PreviousAmmoManufacture;

    int64_t budget = (now - *ManufactureStartAt).Ticks / TimeSpan::TicksPerSecond;
    for (ParseEntity& queued : AmmoManufacture.Items) {
        const ItemDesign* design = ItemDesign::FindById(queued.designId);
        if (!design || queued.count < 1) continue;
        if (design->ItemType != ItemType::Ammunition && design->ItemType != ItemType::Craft &&
            design->ItemType != ItemType::Android)
            throw Core::InvalidOperationError("Invalid ammo item design");

        int built = queued.count;
        if (design->BuildTime > 0) built = static_cast<int>(std::clamp<int64_t>(budget / design->BuildTime, 0, built));
        // What comes next waits for this one.
        budget = built < queued.count ? 0 : budget - int64_t{built} * design->BuildTime;
        if (built == 0) continue;
        ManufactureStartAt = After(*ManufactureStartAt, int64_t{built} * design->BuildTime);
        Ammo.AddItemReward(design->Id, built);
        PreviousAmmoManufacture.AddItemReward(design->Id, -built);
        queued.count -= built;
    }

    // What is done leaves the queue, so that a new order of it waits behind the others.
    std::erase_if(AmmoManufacture.Items, [](const ParseEntity& queued) { return queued.count < 1; });
    if (AmmoManufacture.Items.empty()) {
        ClearQueue();
    } else if (std::ranges::any_of(fresh.Items, [](const ParseEntity& order) { return order.count != 0; })) {
        PreviousAmmoManufacture = AmmoManufacture;
        ManufactureEndAt = After(ManufactureEndAt.value_or(now), SecondsToBuild(fresh));
    } else {
        ManufactureEndAt = After(*ManufactureStartAt, SecondsToBuild(AmmoManufacture));
    }
}

void AmmoLayout::ClearQueue() {
    AmmoManufacture.Items.clear();
    PreviousAmmoManufacture.Items.clear();
    ManufactureStartAt.reset();
    ManufactureEndAt.reset();
}

void AmmoLayout::UpdateBuiltAmmo(const RoomDesign& roomDesign, DateTime now) {
    if (IsWithoutAmmo(roomDesign)) return;
    static DesignIndex byMissile(&ItemDesign::MissileDesignId);
    const ItemDesign* ammo = roomDesign.MissileDesignId ? byMissile.First(*roomDesign.MissileDesignId) : nullptr;
    if (!ammo) return UpdateBuiltAmmo(now);

    ReplaceByAllowed({ammo});
    UpdateBuiltAmmo(now);
    if (ammo->ItemSpace < 1) return;

    const int free = roomDesign.Capacity - CapacityUsed();
    int excess = std::max(-free, 0) / ammo->ItemSpace;
    for (ParseObject* list : {&AmmoUsed, &AmmoManufacture, &Ammo}) {
        const int removed = std::clamp(list->ItemCount(ammo->Id), 0, excess);
        if (removed > 0) list->AddItemReward(ammo->Id, -removed);
        excess -= removed;
    }
    if (ammo->ManufactureCost.IsNullOrEmpty()) {
        const double places = static_cast<double>(roomDesign.Capacity - CapacityUsed()) / ammo->ItemSpace;
        AmmoManufacture.AddItemReward(ammo->Id,
                                      std::max(Core::FloorToInt(places), -AmmoManufacture.ItemCount(ammo->Id)));
    }
    UpdateBuiltAmmo(now);
}

void AmmoLayout::AddManufactureAmmo(int itemDesignId, int quantity) { Change(AmmoManufacture, itemDesignId, quantity); }
void AmmoLayout::AddAmmo(int itemDesignId, int quantity) { Change(Ammo, itemDesignId, quantity); }
void AmmoLayout::AddUsedAmmo(int itemDesignId, int quantity) { Change(AmmoUsed, itemDesignId, quantity); }
void AmmoLayout::Change(ParseObject& list, int itemDesignId, int quantity) {
    // A new order must not be built with the time of those before it.
    const DateTime now = DateTimeHelper::UtcNow();
    UpdateBuiltAmmo(now);
    list.AddItemReward(itemDesignId, quantity);
    UpdateBuiltAmmo(now);
}

void AmmoLayout::ConsumeAmmo(int itemDesignId, int quantity) {
    Ammo.AddItemReward(itemDesignId, -quantity);
    AmmoUsed.AddItemReward(itemDesignId, quantity);
}

void AmmoLayout::DeleteAmmo(const ItemDesign& itemDesign, int quantity) {
    const int fromQueue = std::clamp(AmmoManufacture.ItemCount(itemDesign.Id), 0, std::max(quantity, 0));
    AmmoManufacture.AddItemReward(itemDesign.Id, -fromQueue);
    Ammo.AddItemReward(itemDesign.Id, fromQueue - quantity);
    UpdateBuiltAmmo(DateTimeHelper::UtcNow());
}

void AmmoLayout::ResetAmmo() { *this = {}; }

void AmmoLayout::ForceBuiltAmmo() {
    const DateTime now = DateTimeHelper::UtcNow();
    ManufactureStartAt = ManufactureEndAt = After(now, -SecondsToBuild(AmmoManufacture));
    UpdateBuiltAmmo(now);
}

ParseEntities AmmoLayout::UsedAmmoThatFits(const RoomDesign& roomDesign) const {
    ParseEntities fitting;
    int64_t free = int64_t{roomDesign.Capacity} - CapacityUsed();
    for (const ParseEntity& used : AmmoUsed.Items) {
        const int space = BlueprintOf(used).ItemSpace;
        const int64_t places = free < 0 ? 0 : space > 0 ? free / space : used.count;
        const int count = static_cast<int>(std::min<int64_t>(used.count, places));
        if (count < 1) continue;
        fitting.emplace_back(used.designId, count);
        free -= int64_t{count} * space;
    }
    return fitting;
}

void AmmoLayout::UpdateRearmAmmo(const RoomDesign& roomDesign) {
    const DateTime now = DateTimeHelper::UtcNow();
    UpdateBuiltAmmo(now);
    for (const ParseEntity& ammo : UsedAmmoThatFits(roomDesign))
        AmmoManufacture.AddItemReward(ammo.designId, ammo.count);
    AmmoUsed.Items.clear();
    UpdateBuiltAmmo(now);
}

void AmmoLayout::ReplaceByAllowed(const std::vector<const ItemDesign*>& allowed) {
    for (ParseObject* list : Lists()) {
        const auto isAllowed = [&](const ParseEntity& ammo) {
            return ammo.count >= 0 && std::ranges::find(allowed, ammo.designId, &ItemDesign::Id) != allowed.end();
        };
        if (std::ranges::all_of(list->Items, isAllowed)) continue;
        for (const ParseEntity& ammo : std::exchange(list->Items, {}))
            if (const ItemDesign* design = AllowedDesign(ammo, allowed))
                list->AddItemReward(design->Id, std::abs(ammo.count));
    }
}

void AmmoLayout::RemoveUseless(bool removeNegative) {
    for (ParseObject* list : {&Ammo, &AmmoUsed, &AmmoManufacture, &PreviousAmmoManufacture})
        list->RemoveUseless(removeNegative);
}

const ParseEntity* AmmoLayout::GetAmmoObjectByMissileDesignId(int missileDesignId) const {
    for (const ParseEntity& ammo : Ammo.Items)
        if (BlueprintOf(ammo).MissileDesignId == missileDesignId) return &ammo;
    return nullptr;
}

ParseEntity AmmoLayout::GetTotalAmmoObject(int itemDesignId) const {
    return {itemDesignId, AmmoManufacture.ItemCount(itemDesignId) + Ammo.ItemCount(itemDesignId)};
}

ParseObject AmmoLayout::TotalAmmo() const { return AmmoManufacture.Merge(Ammo); }

ParseObject AmmoLayout::CostOf(const ParseEntities& ammunition) {
    ParseObject cost;
    for (const ParseEntity& ammo : ammunition) cost.Add(BlueprintOf(ammo).ManufactureCostObject() * ammo.count);
    return cost;
}

int AmmoLayout::CapacityUsed() const {
    int capacity = 0;
    for (const ParseObject* list : {&Ammo, &AmmoManufacture})
        for (const ParseEntity& ammo : list->Items) capacity += ammo.count * BlueprintOf(ammo).ItemSpace;
    return capacity;
}

double AmmoLayout::TimeRemaining() const {
    return ManufactureEndAt ? std::max((*ManufactureEndAt - DateTimeHelper::UtcNow()).TotalSeconds(), 0.0) : 0;
}

double AmmoLayout::TotalBuildTime() const { return static_cast<double>(SecondsToBuild(AmmoManufacture)); }

AssetIdSet AmmoLayout::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    for (const ParseObject* list : {&Ammo, &AmmoManufacture, &AmmoUsed})
        for (const ParseEntity& ammo : list->Items)
            if (const ItemDesign* design = ItemDesign::FindById(ammo.designId))
                assets.Add(design->GetPreloadAssetIdSet());
    return assets;
}

// ---- Named, but read by nobody ----

void AmmoLayout::AddPreviousManufactureAmmo(int itemDesignId, int quantity) {
    Change(PreviousAmmoManufacture, itemDesignId, quantity);
}

void AmmoLayout::ClearInvalidAmmo(const std::vector<const ItemDesign*>& allowed) {
    for (ParseObject* list : Lists())
        for (ParseEntity& ammo : list->Items)
            if (!AllowedDesign(ammo, allowed)) ammo.count = 0;
    UpdateBuiltAmmo(DateTimeHelper::UtcNow());
}

void AmmoLayout::UpgradeAmmoToAllowed(const std::vector<const ItemDesign*>& allowed) {
    ReplaceByAllowed(allowed);
    UpdateBuiltAmmo(DateTimeHelper::UtcNow());
}

const ParseEntity* AmmoLayout::GetAmmoObject(int itemDesignId) const {
    return ParseObjectExtensions::TryGet(Ammo.Items, itemDesignId);
}

const ParseEntity* AmmoLayout::GetAmmoManufactureObject(int itemDesignId) const {
    return ParseObjectExtensions::TryGet(AmmoManufacture.Items, itemDesignId);
}

const ParseEntity* AmmoLayout::GetUsedAmmoObject(int itemDesignId) const {
    return ParseObjectExtensions::TryGet(AmmoUsed.Items, itemDesignId);
}

ParseObject AmmoLayout::TotalCostForUsedAmmo() const { return CostOf(AmmoUsed.Items); }

int AmmoLayout::TotalManufactureTime() const { return Core::ClampToInt32(SecondsToBuild(AmmoManufacture)); }

}  // namespace SharedModel
