#pragma once
#include <string_view>

#include "Orvane2/Services/Others.h"

namespace Orvane2 {

// The scene in which the player is at home; elsewhere nothing happens.
struct Notices {
    virtual ~Notices() = default;
    // Shows the notice for 5 seconds. A tap on it opens the mails.
    virtual void TellOfMails(std::string_view notice) {}
};

}  // namespace Orvane2
