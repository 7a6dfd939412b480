#pragma once
#include <memory>

namespace SharedModel {
struct Ship;
}

namespace Orvane2 {

// What a ship holds of korrin, mineral and gas at one moment, to tell later what an operation cost.
class UserResourcesTracker {
public:
    struct Resources {
        int Korrin = 0, Mineral = 0, Gas = 0;
        bool operator==(const Resources&) const = default;
    };

    explicit UserResourcesTracker(std::shared_ptr<SharedModel::Ship> ship = nullptr);
    int ShipLevel() const;  // 1 without a ship
    // The change since the last question.
    Resources GetAndResetResourcesChange();

private:
    Resources Count() const;
    std::shared_ptr<SharedModel::Ship> _ship;
    Resources _known;
};

}  // namespace Orvane2
