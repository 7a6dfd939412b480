#include "Orvane2/Deeds/PlacingHint.h"

#include "Engine/Canvas/Widgets.h"
#include "Engine/Template.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/ModelServices.h"

namespace Orvane2::Deeds {

PlacingHint::PlacingHint(std::string_view text) {
    auto* const display = GameScreen::Current();
    if (!display) return;
    _hint = &Engine::TemplateLink("Home/PlacingHint")->Instantiate(&display->Object());
    _hint->Find("Text")->Get<Engine::Label>()->SetText(SharedModel::Translate(text));
    _hint->Find("Cancel")->Get<Engine::Button>()->Clicked.Add([] { PointerTaken::GiveUp(); });
}

PlacingHint::~PlacingHint() {
    if (_hint) _hint->Destroy();
}

}  // namespace Orvane2::Deeds
