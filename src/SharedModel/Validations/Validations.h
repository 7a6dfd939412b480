#pragma once
#include <functional>

#include "SharedModel/Models/Results.h"

// What the server checks before it changes a player's records. Each check tells one thing that may be wrong:
//     ValidationComposite().AddValidation(IsKorrinEnough(price, korrin)).AddValidation(IsShipSkinOwned(id,
//     user)).Validate()
// A check may outlive nothing that it was given.
namespace SharedModel {

struct Message;

struct ValidationResult : ResultBase {
    bool IsValid() const { return IsSuccess(); }
};

using Validation = std::function<ValidationResult()>;

class ValidationComposite {
public:
    ValidationComposite& AddValidation(Validation validation) {
        _validations.push_back(std::move(validation));
        return *this;
    }
    // The first failure, in the order in which the checks were added.
    ValidationResult Validate() const;

private:
    std::vector<Validation> _validations;
};

Validation IsCharacterCanWearItem(const Item& item, Character& character);
Validation IsKorrinEnough(int cost, const Item& korrinItem);
Validation IsShipSkinOwned(int shipSkinDesignId, const ORVUser& user);
Validation IsUnlockShipSkinValid(int shipSkinDesignId, const ORVUser& user);

// ---- Named, but read by nobody ----
Validation IsItemQuantityEnough(const Item& item);
Validation IsMailDirectedToShip(const Ship& ship, const Message& message);
Validation IsMailDirectedToUser(const ORVUser& user, const Message& message);
Validation IsMailRewardValid(const Message& message);
// Whether all that the mail carries fits into the ship together.
Validation IsShipStorageSufficient(const Ship& ship, const Message& message);

}  // namespace SharedModel
