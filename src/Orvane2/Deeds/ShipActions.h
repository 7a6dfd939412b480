#pragma once
#include "Engine/Math.h"
#include "Engine/Routine.h"

// What the player buys for the ship itself: full stores, a whole hull, time, and more drones.
namespace SharedModel {
enum class ResourceType : int;
struct ParseObject;
struct ShipDesign;
}  // namespace SharedModel

namespace Orvane2::Deeds {

// What korrin would do now, and how much of it. Short waits end for nothing.
struct Offer {
    bool IsOpen = false;
    int Korrin = 0;
};

Offer FillOffer(SharedModel::ResourceType store);                                  // gas or minerals
Engine::Routine FillStore(SharedModel::ResourceType store, Engine::Vector3 from);  // what it brings rises from there

Offer RepairOffer();
Engine::Routine RepairHull();

int SecondsToCharge();  // until the hyperspace core is full
Offer ChargeOffer();
Engine::Routine ChargeFtl();

Engine::Routine BuyDrone();

// Another hull: of the same level, or a greater one for its cost. Gives whether the server agreed.
Engine::Operation<bool> PurchaseShip(SharedModel::ParseObject cost, bool useConversion,
                                     const SharedModel::ShipDesign& design);

}  // namespace Orvane2::Deeds
