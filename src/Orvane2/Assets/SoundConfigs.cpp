#include "Orvane2/Assets/SoundConfigs.h"

namespace Orvane2 {

DESCRIBE(SoundManagerObject)
    MEMBERS(AudioType, SoundEffects)
END

DESCRIBE(SoundLists)
    MEMBERS(Lists)
END

DESCRIBE(MissileSoundManager)
    MEMBERS(FireSoundEffects, FireRepeatSoundEffects, FireFinishSoundEffects, HitSoundEffects, RearmSoundEffects)
END

}  // namespace Orvane2
