#include "Orvane2/Battle/Weather.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "Engine/Stage/Sky.h"
#include "Orvane2/Battle/BattleSceneController.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/Background.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(SkyboxLoader, Engine::Component)
    MEMBERS(materialAssetKey)
END

DESCRIBE_COMPONENT(BattleWeather, Engine::Component)
    MEMBERS(sign, nameText)
    ACTION(Explain)
END

static const SharedModel::Background& Place() {
    return SharedModel::OrBlank(
        SharedModel::Background::FindById(BattleSceneController::Instance()->GameState().Battle->BackgroundId));
}

void SkyboxLoader::OnStart() { ChangeSkybox(); }

void SkyboxLoader::ChangeSkybox() {
    const SharedModel::Asset* const sky =
        SharedModel::Asset::FindById(Core::TryParseInt(Place().FarObjectSpriteIds.Value()));
    Object().Get<Engine::Sky>()->SetPicture(sky ? sky->AssetDesignName : materialAssetKey);
}

namespace {
struct Weather {
    SharedModel::HazardType Hazard;
    const char *Sign, *Name, *Explanation;
};
}  // namespace

static const Weather* WeatherNow() {
    using enum SharedModel::HazardType;
    static constexpr Weather all[] = {
        {EMP, "icons/bolt", "Thunderstorm",
         "Lightning strikes both ships now and then. The machines of a room stop for a while."},
        {Fire, "icons/flame", "Embers",
         "Embers drift into both ships now and then and set rooms on fire, whatever the shield."},
        {Freeze, "icons/flake", "Frost",
         "Frost creeps into both ships now and then. Whoever it catches stands still for a while."}};
    const auto weather = std::ranges::find(all, Place().HazardType, &Weather::Hazard);
    return weather == std::end(all) ? nullptr : weather;
}

void BattleWeather::OnStart() {
    const Weather* const weather = WeatherNow();
    Object().SetActive(weather);
    if (!weather) return;
    sign->SetPicture(weather->Sign);
    nameText->SetText(SharedModel::Translate(weather->Name));
}

void BattleWeather::Explain() { TenvoEngine::Hint::Show(Object(), SharedModel::Translate(WeatherNow()->Explanation)); }

}  // namespace Orvane2
