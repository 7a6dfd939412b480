#pragma once
#include "Orvane2/Services/Others.h"

namespace Orvane2 {

// The scene in which the player is at home; elsewhere nothing happens.
struct Notices {
    virtual ~Notices() = default;
    // Says for 5 seconds how many are new. A tap on it opens the mails.
    virtual void TellOfMails(int count) {}
};

}  // namespace Orvane2
