#pragma once
#include "Engine/Object.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"

namespace Orvane2 {

// On the figure that looks out of a mirror: it has the face of whoever stands before it, and is a captain already.
class MirrorImage : public Engine::Component {
public:
    SharedModel::CharacterLookJson look;  // before anybody chose one
    std::vector<int> captainsClothes;     // traits, worn over every look

    void Show(const SharedModel::CharacterLookJson& own);
    void Salute();
    void OnStart() override;
    COMPONENT
};

}  // namespace Orvane2
