/*
 * Drives shader values from their first to their last number by tweens, on either a stage renderer
 * or a set of materials. Run starts Play, which resolves names and target through Init, shows the
 * first values and then has StartTweens make one tween for each model; those write through Show. A
 * target given by InitTargetWithType or InitWithSetMaterials resets _isInitialised, so the next
 * Play resolves everything again. On disabling, a renderer's values can be cleared, whereas
 * materials are set back to the first values.
 */
#include "Orvane2/Effects/ShaderAnimationController.h"

#include <algorithm>
#include <ranges>

#include "Core/Log.h"
#include "Engine/Figures/SkeletonRenderer.h"

namespace Orvane2 {

DESCRIBE(ShaderAnimationModel)
    MEMBERS(propertyName, valueFromTo, duration, delay)
    // Unlisted: shaderProp
END

DESCRIBE_COMPONENT(ShaderAnimationController, Engine::Component)
    MEMBERS(targeType, targetRef, autoPlay, waitUntilSingal, loopAnimation, autoDestroyWhenDone, restartOnDisable,
            shaderAnimationModels, values)
    ACTION(Run)
    ACTION(Stop)
END

void ShaderAnimationModel::Init() {
    if (!propertyName.empty()) shaderProp = Engine::ShaderProperty(propertyName);
}

// ---- What shows the values ----

void ShaderAnimationController::InitTargetWithType(Engine::Object& target, ShaderAnimationTargetType type) {
    // This has to come before _renderer is dropped, or the old target would keep the values set on
    // it.
    ClearValues();
    targetRef = &target, targeType = type;
    _materials.clear(), _renderer = nullptr, _isInitialised = false;
}

void ShaderAnimationController::InitWithSetMaterials(Engine::Object& target, std::vector<Material> materials) {
    targetRef = &target;
    _materials = std::move(materials), _renderer = nullptr, _isInitialised = false;
}

// Graphics of a canvas have no values of their own, but may have a material that others share.
static std::shared_ptr<Engine::Material> OwnMaterial(Engine::Graphic* graphic) {
    // Null ends up as the one entry of _materials, which is then not empty: Show and StartTweens
    // therefore test each entry.
    if (!graphic) return nullptr;
    const auto own =
        std::make_shared<Engine::Material>(graphic->Material() ? *graphic->Material() : Engine::Material{"Effects"});
    graphic->SetMaterial(own);
    return own;
}

void ShaderAnimationController::Init() {
    if (std::exchange(_isInitialised, true)) return;
    for (ShaderAnimationModel& model : shaderAnimationModels) model.Init();
    if (_materials.empty() && targetRef) FindLook();
}

void ShaderAnimationController::FindLook() {
    switch (targeType) {
        case ShaderAnimationTargetType::None: return;
        case ShaderAnimationTargetType::Graphic: _materials = {OwnMaterial(targetRef->Get<Engine::Graphic>())}; return;
        case ShaderAnimationTargetType::RiggedUISkeletonRenderer:
            _materials = {OwnMaterial(targetRef->GetInChildren<Engine::SkeletonGraphic>())};
            return;
        case ShaderAnimationTargetType::RiggedSkeletonRenderer:
            _renderer = targetRef->GetInChildren<Engine::SkeletonRenderer>();
            return;
        default: _renderer = targetRef->Get<Engine::StageGraphic>();
    }
}

void ShaderAnimationController::Show(Engine::ShaderProperty property, Engine::Vector4 value) {
    if (_renderer) _renderer->SetValue(property, value);
    for (const Material& material : _materials)
        if (material) material->Values.Set(property, value);
    if (!_materials.empty() && targetRef) targetRef->MarkChanged();
}

// Of several ways of one value, the first begins.
void ShaderAnimationController::ShowFirstValues() {
    // Fixed values go first, so a model of the same property overrides them. The models run
    // backwards so that the first in the list writes last: with 0 to 1 and then a delayed 1 to 0,
    // 1 is written, then 0, and 0 stays.
    for (const auto& [property, value] : values) Show(property, value);
    for (const ShaderAnimationModel& model : shaderAnimationModels | std::views::reverse)
        Show(model.shaderProp, Engine::Vector4(model.valueFromTo.x));
}

// ---- Their way ----

const ShaderAnimationModel& ShaderAnimationController::Longest() const {
    // The list must not be empty, since the result is dereferenced; the callers see to that. Of
    // equal sums the first wins: 1 + 0 comes before 0.5 + 0.5.
    return *std::ranges::max_element(shaderAnimationModels, {},
                                     [](const ShaderAnimationModel& model) { return model.duration + model.delay; });
}

void ShaderAnimationController::Run() {
    for (Engine::Tween& tween : _tweens) tween.Stop();
    _running.Stop();
    if (IsActive()) _running = Play();
}

Engine::Routine ShaderAnimationController::Play() {
    Init();
    ShowFirstValues();
    if (!loopAnimation) {
        co_await Engine::NextFrame();  // whoever made it may still change it
        StartTweens();
        co_return;
    }
    while (StartTweens()) {
        // Tweens are made in the order of the models, so a model's index is also that of its
        // tween.
        const Engine::Tween longest = _tweens[static_cast<size_t>(&Longest() - shaderAnimationModels.data())];
        // Waiting at least one frame keeps a loop of zero length from spinning without end.
        do co_await Engine::NextFrame();
        while (longest.IsRunning());
    }
}

bool ShaderAnimationController::StartTweens() {
    for (Engine::Tween& tween : std::exchange(_tweens, {})) tween.Stop();
    const bool hasTarget = _renderer || std::ranges::any_of(_materials, [](const Material& each) { return !!each; });
    if (!hasTarget) Core::LogWarning("ShaderAnimationController: _materialTarget is null");
    // False also ends the loop in Play, which would otherwise index an empty _tweens.
    if (!hasTarget || shaderAnimationModels.empty()) return false;
    for (const ShaderAnimationModel& model : shaderAnimationModels) {
        Engine::Tween& tween = _tweens.emplace_back(Engine::Tween::Value(
            model.valueFromTo.x, model.valueFromTo.y, model.duration,
            [this, property = model.shaderProp](float value) { Show(property, Engine::Vector4(value)); }, &Object()));
        tween.Delay(model.delay).Ease(Engine::Easing::Linear);
        // Compared by address, so that only one tween reports the end even when several last
        // equally long.
        if (&model == &Longest()) tween.OnComplete([this] { OnLongestOver(); });
    }
    return true;
}

void ShaderAnimationController::OnLongestOver() {
    if (autoDestroyWhenDone && targetRef) targetRef->Destroy();
    if (!loopAnimation) Finished();
}

void ShaderAnimationController::Stop(bool showLastValue) {
    // The routine goes first, or a looping Play could start a new round once its tweens are
    // finished.
    _running.Stop();
    for (Engine::Tween& tween : std::exchange(_tweens, {})) tween.Finish();
    // Only the longest model's end is shown: after 0 to 1 and a delayed 1 to 0 that is 0.
    if (showLastValue && _isInitialised && !shaderAnimationModels.empty())
        Show(Longest().shaderProp, Engine::Vector4(Longest().valueFromTo.y));
}

// ---- Its object ----

void ShaderAnimationController::OnWake() {
    if (!targetRef) targetRef = &Object();
}

void ShaderAnimationController::OnEnable() {
    // OnDisable has cleared a renderer's values, so they are set again even when autoPlay is off.
    if (restartOnDisable && _isInitialised) ShowFirstValues();
    if (autoPlay) Run();
    else if (waitUntilSingal) WaitForSignal();
}

Engine::Routine ShaderAnimationController::WaitForSignal() {
    co_await Engine::Until([this] { return autoPlay; });
    Run();
}

void ShaderAnimationController::OnDisable() {
    for (Engine::Tween& tween : std::exchange(_tweens, {})) tween.Stop();
    if (!restartOnDisable || !_isInitialised) return;
    if (_renderer) ClearValues();
    else ShowFirstValues();
}

// A renderer that goes on is drawn along with all others again.
void ShaderAnimationController::ClearValues() {
    if (!_renderer) return;
    for (const ShaderAnimationModel& model : shaderAnimationModels) _renderer->ClearValue(model.shaderProp);
    for (const auto& [property, value] : values) _renderer->ClearValue(property);
}

}  // namespace Orvane2
