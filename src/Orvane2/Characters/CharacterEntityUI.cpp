#include "Orvane2/Characters/CharacterEntityUI.h"

#include "Orvane2/Characters/CharacterAtlasController.h"
#include "SharedModel/Models/Character/Character.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(CharacterEntityUI, CharacterEntityBase)
END

void CharacterEntityUI::Show(std::shared_ptr<SharedModel::Character> character) {
    if (_atlas) RefreshCharacterWithNewData(std::move(character));
    else InitializeByCharacterData(std::move(character));
    _record.Cleanup();
    _record.AddTracker(_characterModel, [this] { ShowLook(); });
}

void CharacterEntityUI::Show(const SharedModel::CharacterDesign& design) {
    const auto anybody = std::make_shared<SharedModel::Character>();
    anybody->CharacterDesignId = design.Id;
    Show(anybody);
}

void CharacterEntityUI::LoadCharacter() {
    CharacterEntityBase::LoadCharacter();
    SetColor(_color);
}

void CharacterEntityUI::SetColor(Engine::Color color) {
    _color = color;
    if (_atlas) _atlas->Object().Get<Engine::Graphic>()->SetColor(color);
}

}  // namespace Orvane2
