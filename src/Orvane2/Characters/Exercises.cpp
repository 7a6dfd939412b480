#include "Orvane2/Characters/Exercises.h"

#include "Orvane2/Assets/ViewConfigs.h"
#include "SharedModel/Models/Character/Character.h"

namespace Orvane2 {

CharacterState ExerciseOf(const SharedModel::Character& character) {
    using enum CharacterState;
    static constexpr std::array TrainingAnimations{Backflip,    BenchPress,  Boxing1,     Boxing2,        Boxing3,
                                                   Dumbbell1,   Dumbbell2,   HighKnees,   KongfuIronHead, KongfuKick,
                                                   KongfuPunch, Meditating1, Meditating2, PushUps,        ReadingBook,
                                                   StarJumps1,  StarJumps2,  UsingIPad,   WeightLifting};
    const auto known =
        ConfigAsset<GymAnimationConfig>().GetTrainingDesignCharacterAnimation(character.TrainingDesignId);
    return known ? static_cast<CharacterState>(*known) : GetRandomAnimation(TrainingAnimations);
}

}  // namespace Orvane2
