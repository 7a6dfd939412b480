#include "Orvane2/Alerts/AdFilm.h"

#include "Core/Random.h"
#include "Engine/Tween.h"
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/ToolMessages.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(AdFilm, TenvoEngine::Alert)
    MEMBERS(boat, from, to, words, Seconds)
END

void AdFilm::ShowAlert() {
    Alert::ShowAlert();
    _playing = Play();
}

Engine::Routine AdFilm::Play() {
    constexpr double fading = 0.4;
    for (const auto& line : words) line->SetAlpha(0);
    boat->SetWorldPosition(from->WorldPosition());
    Engine::Tween::Value(
        from->WorldPosition(), to->WorldPosition(), Seconds,
        [boat = boat](Engine::Vector3 place) { boat->SetWorldPosition(place); }, boat.TryGet())
        .Ease(Engine::Easing::Linear);
    for (const auto& line : words) {
        const auto fade = [line](float alpha) { line->SetAlpha(alpha); };
        co_await Engine::Tween::Value(0, 1, fading, fade, &line->Object());
        co_await Engine::Wait(Seconds / static_cast<double>(words.size()) - 2 * fading);
        co_await Engine::Tween::Value(1, 0, fading, fade, &line->Object());
    }
    HideWithAnswer(true);
}

Engine::Operation<bool> FilmAds::Load() {
    co_await Engine::Wait(1);
    co_return true;
}

Engine::Operation<AdOutcome> FilmAds::Show(std::string placement, std::string customData) {
    using TenvoEngine::AlertController;
    if (!co_await AlertController::AnswerOf(AlertController::ShowAlert<AdFilm>("AdFilm"))) co_return AdOutcome::Closed;
    SharedModel::FakeMediationRequest seen;
    seen.Placement = std::move(placement);
    seen.CustomerData = std::move(customData);
    seen.EventId = Core::NewGuid();
    co_return (co_await Send(std::move(seen), {.ShowsErrors = false})).IsSuccess ? AdOutcome::Earned
                                                                                 : AdOutcome::Failed;
}

}  // namespace Orvane2
