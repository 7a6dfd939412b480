#pragma once
#include "SharedModel/Models/User/UserTypes.h"

namespace SharedModel {

// Who has only applied to a fleet has its id, but no part in it yet.
constexpr bool IsFleetMember(AllianceMembership rank) { return rank > AllianceMembership::Candidate; }

// What a member of a fleet may do on the fleet's station.
struct AlliancePermissions {
    AlliancePermissions() = default;
    explicit AlliancePermissions(AllianceMembership rank) { SetAllianceUserPermissions(rank); }

    bool canApprove = false, canKick = false, canView = false, canDeployCrew = false, canMoveRoom = false,
         canRemoveRoom = false, canDiscardAmmo = false, canDeployItem = false, canBuyAmmo = false, canEditAI = false,
         canBuildRoom = false, canPaint = false, canSpeedUpAmmo = false, canSpeedUpBuild = false,
         canUpgradeShip = false, canResearch = false, canEditAlliance = false;

    void SetAllianceUserPermissions(AllianceMembership rank) {
        canApprove = canView = canDeployCrew = rank > AllianceMembership::Ensign;
        canMoveRoom = canBuyAmmo = canEditAI = rank > AllianceMembership::Lieutenant;
        canKick = canRemoveRoom = canDiscardAmmo = canDeployItem = canBuildRoom = canPaint = canSpeedUpAmmo =
            rank > AllianceMembership::Major;
        canSpeedUpBuild = canUpgradeShip = canResearch = canEditAlliance = rank > AllianceMembership::Commander;
    }
};

}  // namespace SharedModel
