#pragma once
#include "Orvane2/Ships/ShipBaseEntity.h"

namespace Orvane2 {

// The signed-in player's own ship, at home.
class ShipMainEntity : public ShipBaseEntity {
public:
    COMPONENT

protected:
    void LoadRoom() override;
};

}  // namespace Orvane2
