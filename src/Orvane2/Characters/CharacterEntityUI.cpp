#include "Orvane2/Characters/CharacterEntityUI.h"

#include <map>

#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Effects/ShaderAnimationController.h"
#include "SharedModel/Models/Character/Character.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(CharacterEntityUI, CharacterEntityBase)
END

void CharacterEntityUI::Show(std::shared_ptr<SharedModel::Character> character) {
    characterContainer->SetActive(character != nullptr);
    if (!character) return;
    if (_atlas && character != _characterModel) RefreshCharacterWithNewData(std::move(character));
    else if (_atlas) ShowLook();
    else InitializeByCharacterData(std::move(character));
    _record.Cleanup();
    _record.AddTracker(_characterModel, [this] { FollowRecord(); });
}

// Another weapon comes when the one before is put away.
void CharacterEntityUI::FollowRecord() {
    const auto weaponOf = [](const SharedModel::CharacterLookJson& look) { return look.WeaponCharacterTraitDesignId; };
    const std::optional<int> held = weaponOf(_atlas->CharacterLook());
    if (!_characterModel->CharacterLookJson || weaponOf(*_characterModel->CharacterLookJson) == held) return ShowLook();
    const auto takeIt = [this] {
        ShowLook();
        UpdateCharacterAnimation(StateAnimationType::Idle);
    };
    UpdateState(GetWeaponAnimationState(StateAnimationType::Holster, held),
                {.AnimationLoop = false, .OnComplete = takeIt});
}

void CharacterEntityUI::Show(const SharedModel::CharacterDesign& design) {
    // Whoever has spoken before comes back in the same coat.
    static std::map<int, std::shared_ptr<SharedModel::Character>> known;
    std::shared_ptr<SharedModel::Character>& somebody = known[design.Id];
    if (!somebody) {
        somebody = std::make_shared<SharedModel::Character>();
        somebody->CharacterDesignId = design.Id;
    }
    Show(somebody);
}

void CharacterEntityUI::LoadCharacter() {
    CharacterEntityBase::LoadCharacter();
    SetColor(_color);
}

void CharacterEntityUI::SetColor(Engine::Color color) {
    _color = color;
    if (_atlas) _atlas->Object().Get<Engine::Graphic>()->SetColor(color);
}

void CharacterEntityUI::Appear() { _atlas->Object().Get<ShaderAnimationController>()->Run(); }

}  // namespace Orvane2
