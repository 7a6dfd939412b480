#pragma once
#include "Orvane2/Characters/CharacterEntityBase.h"

namespace Orvane2 {

// A copy of somebody who is elsewhere: it marks where they will be, or is what a teleport leaves behind.
class CharacterEntityDummy : public CharacterEntityBase {
public:
    static CharacterEntityDummy& Of(const CharacterEntityBase& original, Engine::Object& parent);
    // A teleport: the copy dissolves where the original stood, and is gone.
    static CharacterEntityDummy& LeaveBehind(const CharacterEntityBase& original);
    void ShowPathEffect(bool isShown);  // as a hologram
    void ShowBlackAndWhite();           // not there yet
    COMPONENT
};

}  // namespace Orvane2
