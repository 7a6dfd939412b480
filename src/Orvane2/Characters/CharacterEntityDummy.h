#pragma once
#include "Engine/Stage/Stage.h"
#include "Engine/Tween.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "TenvoEngine/Controller/DelayAction.h"

namespace Orvane2 {

// A copy of somebody who is elsewhere: it marks where they will be, with a ring that fills until they set out, or is
// what a teleport leaves behind.
class CharacterEntityDummy : public CharacterEntityBase, public TenvoEngine::IDelayAction {
public:
    Engine::Handle<Engine::StageGraphic> delayRing;
    std::optional<float> ConfirmedTimeRemaining;  // what the battle says, once it has said so

    static CharacterEntityDummy& Of(const CharacterEntityBase& original, Engine::Object& parent);
    // A teleport: the copy dissolves where the original stood, and is gone.
    static CharacterEntityDummy& LeaveBehind(const CharacterEntityBase& original);
    void ShowPathEffect(bool isShown);  // as a hologram

    Engine::Object& DelayObjectRef() override { return Object(); }
    void StartDelayAction() override;
    void EndDelayAction() override { delayRing->Object().SetActive(false); }
    bool DelayAnimationValidate() override { return true; }
    void DelayActionUpdate(float elapsed) override;
    COMPONENT

private:
    float _elapsedUnconfirmed = 0;
};

}  // namespace Orvane2
