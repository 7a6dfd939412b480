#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "TenvoEngine/Data/SaveManager.h"

// The hull of the player's ship, its looks, its saved layouts, and the ships of others.
namespace Orvane2 {

// ---- The ships of others ----

// The user in the answer has the fleet that he belongs to.
AnswerTo<SharedModel::InspectShipRequest> LookAtShip(int userId);   // from outside
AnswerTo<SharedModel::InspectShipRequest> InspectShip(int userId);  // with the fleet of its captain
// For a battle, where it is given.
AnswerTo<SharedModel::ScanShipRequest> ScanShip(int userId, std::optional<int> battleId, std::vector<int> reservations);

// ---- The player's own ----

Engine::Routine ReadShipAnew();  // with all that is aboard

// ---- The hull ----

// The design that the ship is being upgraded to; -1 once it was reported that it is ready.
inline constexpr TenvoEngine::Stored<int> LastShipUpgrade(TenvoEngine::SaveManager::Saves, "last_ship_upgrade", -1);

AnswerTo<SharedModel::UpgradeShipRequest> UpgradeShip(SharedModel::ParseObject cost, int shipDesignId,
                                                      bool useConversion);
AnswerTo<SharedModel::TransformShipRequest> TransformShip(int shipDesignId,
                                                          bool useConversion);  // to another hull of the same level
// The caller tells what went wrong.
AnswerTo<SharedModel::SpeedUpShipUpgradeUsingCreditsRequest> SpeedUpShipUpgradeUsingCredits(
    int shipId, std::vector<int> reservations);
// Once the time of an upgrade has run out.
AnswerTo<SharedModel::RefreshShipUpgradeRequest> RefreshShipUpgrade();
void ReportFinishedShipUpgrade();  // of one that was finished while the player was away
AnswerTo<SharedModel::SpeedUpShipHpRequest> SpeedUpShipHp(std::vector<int> reservations);  // repairs it

// ---- Its looks ----

AnswerTo<SharedModel::BuyShipSkinRequest> BuyShipSkin(int shipSkinDesignId, std::vector<int> reservations);
AnswerTo<SharedModel::UpdateShipSkinRequest> UpdateShipSkin(int shipSkinDesignId);

// ---- Layouts ----

AnswerTo<SharedModel::ListShipLayoutRequest> ListShipLayout();
AnswerTo<SharedModel::BuyShipLayoutRequest> BuyShipLayout();  // one more place for one
AnswerTo<SharedModel::EditShipLayoutNameRequest> EditShipLayout(int shipLayoutId, SharedModel::Text name);
AnswerTo<SharedModel::SaveShipLayoutRequest> SaveShipLayout(int shipLayoutId);
AnswerTo<SharedModel::LoadShipLayoutRequest> LoadShipLayout(int shipLayoutId);
AnswerTo<SharedModel::DeleteShipLayoutRequest> DeleteShipLayout(int shipLayoutId);

}  // namespace Orvane2
