#pragma once
#include "Engine/Routine.h"
#include "Orvane2/Session/DataController.h"

// What the player buys in the shops. Each asks first.
namespace Orvane2::Deeds {

Engine::Routine BuyItem(const SharedModel::ItemDesign& item);
Engine::Operation<bool> BuyFromDailySale(DailySaleItemModel offer);  // false when it no longer holds

}  // namespace Orvane2::Deeds
