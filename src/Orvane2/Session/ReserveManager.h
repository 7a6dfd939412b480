#pragma once
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Item.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace Orvane2 {

using ReleaseMode = SharedModel::Reservations::Release;

// Sets costs aside between the tap and the server's answer: every amount on the screen counts them as spent. A group
// is one entity of a cost; it is known by a number and ends at a point in the life of the request that it belongs to,
// or by hand.
class ReserveManager : public TenvoEngine::SingletonBehaviour<ReserveManager> {
public:
    // Against the player's item of each entity's design; entities of which the player holds none are left out. Amounts
    // with the same key, for the same item and within one second, fall into one group: they add up, or the last one
    // holds.
    std::vector<int> ReserveOutgoingObjectsValue(const SharedModel::ParseObject& cost, std::string_view key,
                                                 ReleaseMode mode, bool replaceIfExists = false) {
        return Reserve(cost, -1, key, mode, replaceIfExists);
    }
    std::vector<int> ReserveInComingObjectsValue(const SharedModel::ParseObject& income, std::string_view key,
                                                 ReleaseMode mode, bool replaceIfExists = false) {
        return Reserve(income, 1, key, mode, replaceIfExists);
    }
    int GetReservedObjectValue(const SharedModel::IReserveObject& object) const;

    void ReleaseResource(const std::vector<int>& groups);                     // whatever their mode
    void ReleaseResource(const std::vector<int>& groups, ReleaseMode state);  // those of that mode
    void ReleaseAll();
    COMPONENT

private:
    struct Group {
        std::string Key;
        ReleaseMode Mode;
        std::shared_ptr<SharedModel::Item> Target;
        int64_t Value;  // negative for a cost
    };
    std::vector<int> Reserve(const SharedModel::ParseObject& amounts, int sign, std::string_view key, ReleaseMode mode,
                             bool replaceIfExists);
    int GroupOf(std::string key, std::shared_ptr<SharedModel::Item> target);
    void Release(int group);

    Core::OrderedMap<int, Group> _groups;
    int _lastGroup = 0;
};

}  // namespace Orvane2
