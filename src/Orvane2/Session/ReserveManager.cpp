/*
 * Keeps signed amounts against the ship's items in numbered groups and sums them for whoever asks.
 * Reserve returns the numbers by which its caller can release the groups later. The table is
 * changed before an item is told of it, so a listener that asks back gets the new sum. Listeners
 * may also reserve or release in turn, so numbers are looked up afresh and items are held by
 * shared pointers.
 */
#include "Orvane2/Session/ReserveManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Numbers.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using namespace SharedModel;

DESCRIBE_COMPONENT(ReserveManager, TenvoEngine::SingletonBase)
END

std::vector<int> ReserveManager::Reserve(const ParseObject& amounts, int sign, std::string_view key, ReleaseMode mode,
                                         bool replaceIfExists) {
    const std::shared_ptr<Ship> ship = DataController::Instance()->Ship();
    if (!ship) return {};
    const std::string second = DateTimeHelper::ToUtcTimestampString(DateTimeHelper::UtcNow());
    std::vector<int> groups;
    for (const ParseEntity& entity : amounts.Items) {
        const auto& items = Each(ship->Items);
        const auto item = std::ranges::find(items, entity.designId, &Item::ItemDesignId);
        if (item == items.end()) continue;
        const std::shared_ptr<Item> target = *item;  // who watches it may change the list
        const int number = GroupOf(fmt::format("{}-{}-{}", key, target->Id, second), target);
        Group& group = *_groups.Find(number);
        group.Mode = mode;
        // Costs of 30 and then 20 in the same group give -30 and then -50; with replaceIfExists
        // the second call leaves -20.
        group.Value = (replaceIfExists ? 0 : group.Value) + int64_t{sign} * entity.count;
        groups.push_back(number);
        target->OnReserveObjectUpdate();
    }
    return groups;
}

int ReserveManager::GroupOf(std::string key, std::shared_ptr<Item> target) {
    for (const auto& [number, group] : _groups)
        if (group.Key == key) return number;
    // Numbers start at 1 and aren't used again after a release, so releasing an old number twice
    // finds nothing and does no harm to a newer group.
    _groups.Set(++_lastGroup, {std::move(key), ReleaseMode::None, std::move(target), 0});
    return _lastGroup;
}

int ReserveManager::GetReservedObjectValue(const IReserveObject& object) const {
    if (_groups.empty()) return 0;
    const std::string id = object.ObjectId();
    int64_t sum = 0;
    // Matched by ObjectId and not by address, so another object with the same id gets the same
    // sum.
    for (const auto& [number, group] : _groups)
        if (group.Target->ObjectId() == id) sum += group.Value;
    // The sum is limited only at the end, so large amounts of opposite sign can cancel out first.
    return Core::ClampToInt32(sum);
}

void ReserveManager::ReleaseResource(const std::vector<int>& groups) {
    for (const int group : groups) Release(group);
}

void ReserveManager::ReleaseResource(const std::vector<int>& groups, ReleaseMode state) {
    for (const int number : groups)
        if (const Group* group = _groups.Find(number); group && group->Mode == state) Release(number);
}

void ReserveManager::ReleaseAll() {
    const Core::OrderedMap<int, Group> groups = _groups;  // who is told may set something aside anew
    for (const auto& [number, group] : groups) Release(number);
}

void ReserveManager::Release(int number) {
    const Group* const group = _groups.Find(number);
    if (!group) return;
    // Erase destroys the group, so its item is taken out beforehand to be told afterwards.
    const std::shared_ptr<Item> target = group->Target;
    _groups.Erase(number);
    target->OnReserveObjectUpdate();
}

}  // namespace Orvane2
