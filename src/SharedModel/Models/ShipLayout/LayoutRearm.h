#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct Item;
struct ParseObject;
struct RearmAllAmmoResult;
struct RearmAmmoByRoomResult;
struct RoomLayout;
struct Ship;

// Rearming: used ammunition goes back into the rooms' queues for its price. Korrin may cover what gas or minerals lack.
struct LayoutRearm {
    RearmAllAmmoResult RearmAllAmmo(const std::shared_ptr<Item>& gas, const std::shared_ptr<Item>& mineral,
                                    const std::shared_ptr<Item>& korrin, const Ship& ship);
    RearmAmmoByRoomResult RearmAmmoByRoom(const std::shared_ptr<RoomLayout>& roomLayout,
                                          const std::shared_ptr<Item>& gas, const std::shared_ptr<Item>& mineral,
                                          const Ship& ship, const std::shared_ptr<Item>& korrin);
    RearmAmmoByRoomResult RearmAmmoByRoom(int roomId, const std::shared_ptr<Item>& gas,
                                          const std::shared_ptr<Item>& mineral, const Ship& ship,
                                          const std::shared_ptr<Item>& korrin);
    // What all ammunition in the rooms has cost, ready or ordered.
    ParseObject PriceOfAmmo() const;
    bool IsKorrinConversionSufficient(const ParseObject& cost, const Item& gas, const Item& mineral, const Item& korrin,
                                      const Ship& ship) const;
    // Raises the stack to the cost and pays the difference in korrin.
    bool ConvertKorrinToGasOrMineral(Item& stack, int cost, Item* korrin, const Ship& ship) const;
    TOPIC_OF(ShipLayout)
};

}  // namespace SharedModel
