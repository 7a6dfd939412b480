/*
 * Gives screens one read-only view of a player, whichever record the values come from. Values that
 * some sources lack have defaults, so an implementation overrides those only when it can supply
 * them.
 */
#pragma once
#include <optional>

#include "Core/Text.h"

namespace SharedModel {

struct Character;
struct Ship;
// Declared with its underlying type, so that it can be returned by value without its full
// definition.
enum class AllianceMembership : int;

// A player as profile, friend and report screens show one.
struct IUserProfile {
    virtual ~IUserProfile() = default;
    virtual Core::Text GetUserName() const = 0;
    virtual int GetTrophy() const = 0;
    // 0 here can mean that the source knows no earlier value.
    virtual int GetPreTrophy() const { return 0; }
    virtual int GetRank() const = 0;
    virtual int GetPreRank() const { return 0; }
    virtual int GetUserLevel() const = 0;
    virtual int GetPvpAttackWins() const = 0;
    virtual int GetPvpAttackLosses() const = 0;
    virtual int GetPvpAttackDraws() const = 0;
    virtual int GetPvpDefenceWins() const = 0;
    virtual int GetPvpDefenceLosses() const = 0;
    virtual int GetPvpDefenceDraws() const = 0;
    virtual std::optional<int> GetAllianceId() const = 0;
    virtual Core::Text GetAllianceName() const = 0;
    virtual std::optional<int> GetAllianceSpriteId() const = 0;
    virtual SharedModel::AllianceMembership GetAllianceMembership() const = 0;
    virtual Core::Text GetTenvoId() const { return {}; }
    virtual Core::Text GetProfileImageUrl() const = 0;
    // The caller does not own the character; ORVSharedUserBase returns null until one is attached.
    virtual Character* GetCaptainCharacter() const = 0;
    virtual SharedModel::Ship* GetShip() const { return nullptr; }
    // Without it nobody can befriend, report or block the player.
    virtual std::optional<int> GetUserId() const = 0;
};

}  // namespace SharedModel
