#pragma once
#include "Orvane2/Services/Others.h"

namespace Orvane2 {

// The scene in which the player is at home; elsewhere nothing happens.
struct Notices {
    virtual ~Notices() = default;
    // Both say for 5 seconds how many there are. A tap on it opens the mails.
    virtual void TellOfMails(int count) {}         // that have just come
    virtual void TellOfWaitingMails(int count) {}  // that came while the player was away
};

}  // namespace Orvane2
