#include "TenvoEngine/Widgets/DivisionBars.h"

#include <algorithm>
#include <cmath>

#include "TenvoEngine/Effects/ShaderController.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace TenvoEngine {

using Engine::Color, Engine::Graphic, Engine::Handle, Engine::Tween, Engine::Vector3, Engine::Vector4;

DESCRIBE_COMPONENT(DivisionBarUIController, Engine::Component)
    MEMBERS(barUIContainer, barUICell, powerColor, noPowerColor)
END

DESCRIBE_COMPONENT(DivisionBarSpriteController, DivisionBarUIController)
    MEMBERS(usePartialBar, hpPartialOffset)
END

DESCRIBE_COMPONENT(DivisionBarUI, Engine::Component)
    MEMBERS(image, mainColor, rectTransTracker, maxPoints)
END

static constexpr float CellDelay = 0.15f, PulseTime = 0.3f;

// ---- A cell for each unit ----

bool DivisionBarUIController::VerifyUpdatePowerBar(float count, int maximum) const {
    return isAnimating || (count == lastCount && maximum == lastMax);
}

void DivisionBarUIController::UpdatePowerBar(float count, int maximum, bool animate) {
    _awaiting.reset();
    if (VerifyUpdatePowerBar(count, maximum)) {
        if (isAnimating) _awaiting = {count, maximum, animate};
        return;
    }
    const int whole = static_cast<int>(count);
    const bool isFillUp = lastCount != -1 && static_cast<int>(lastCount) != whole && whole == maximum;
    const int first = std::max(0, static_cast<int>(lastCount) - 1);
    lastCount = count, lastMax = maximum;

    while (static_cast<int>(barUIContainer->Children().size()) < maximum)
        OnBarCellInitialise(barUICell->Instantiate(barUIContainer.TryGet()));
    if (isFillUp && animate) Pulse(static_cast<float>(std::max(whole - first - 1, 0)) * CellDelay);
    int i = 0;
    for (const Handle<Engine::Object>& cell : GetAllChildren(*barUIContainer)) {
        cell->SetActive(i < maximum);
        const Color target = GetTargetCellColor(*cell, count);
        const bool isNew = isFillUp && i > first;
        UpdateColorState(*cell, target, isNew ? static_cast<float>(i - first) * CellDelay : 0, isNew);
        ++i;
    }
}

void DivisionBarUIController::Pulse(float delay) {
    isAnimating = true;
    const auto end = [this] {
        isAnimating = false;
        if (const std::optional<Request> next = std::exchange(_awaiting, {}))
            UpdatePowerBar(next->Count, next->Maximum, next->Animate);
    };
    const auto shrink = [this, delay, end] {
        Tween::Scale(Object(), Vector3(1), PulseTime).Ease(Engine::Easing::Linear).Delay(delay).OnComplete(end);
    };
    Tween::Scale(Object(), Vector3(1.5f), PulseTime).Ease(Engine::Easing::Linear).OnComplete(shrink);
}

void DivisionBarUIController::UpdateColor(Color color) {
    for (const auto& cell : barUIContainer->Children())
        if (auto* graphic = cell->Get<Graphic>()) graphic->SetColor(color);
}

void DivisionBarUIController::UpdateColorState(Engine::Object& cell, Color target, float, bool) {
    if (auto* graphic = cell.Get<Graphic>()) graphic->SetColor(target);
}

Color DivisionBarUIController::GetTargetCellColor(Engine::Object& cell, float) {
    return lastCount > static_cast<float>(cell.SiblingIndex()) ? powerColor : noPowerColor;
}

// ---- Cells that fade ----

void DivisionBarSpriteController::UpdateColorState(Engine::Object& cell, Color target, float delay, bool animate) {
    auto* const graphic = cell.Get<Graphic>();
    if (!graphic) return;
    Tween::StopAll(cell);  // a fade from before
    graphic->SetColor(animate ? noPowerColor : target);
    if (animate) FadeColor(*graphic, target, 0.2).Delay(delay);
}

Color DivisionBarSpriteController::GetTargetCellColor(Engine::Object& cell, float count) {
    const int index = cell.SiblingIndex(), whole = static_cast<int>(count);
    if (index != whole) return index < whole ? powerColor : noPowerColor;
    const float part = std::clamp(std::fmod(count, 1.0f), 0.0f, 1.0f);
    if (!usePartialBar) return Lerp(noPowerColor, powerColor, part);
    ShowPart(cell, part);
    return noPowerColor;
}

// One partial cell lies over whichever cell needs it.
void DivisionBarSpriteController::ShowPart(Engine::Object& cell, float part) {
    if (!_curPartialBar) {
        _curPartialBar = barUICell->Instantiate(&cell).Get<Graphic>();
        _curPartialBar->SetColor(powerColor);
        _curPartialBar->SetMaterial(std::make_shared<Engine::Material>(Engine::Material{"PartialFill", {}}));
    }
    Engine::Object& bar = _curPartialBar->Object();
    bar.SetParent(&cell);
    Engine::Placement place = bar.Placement();
    place.Position = Vector3(0), place.Rotation = {1, 0, 0, 0}, place.Scale = Vector3(1);
    place.AnchorMin = {0, 0}, place.AnchorMax = {1, 1}, place.Size = {0, 0};  // the layout may have sized the cell
    bar.SetPlacement(place);
    const auto [empty, full] = std::pair(hpPartialOffset.x, hpPartialOffset.y);
    _curPartialBar->Material()->Values.Set(ShaderController::DirectionalAlphaFadeFadeFloat,
                                           Vector4(empty + part * (full - empty), empty, full, 0));
}

// ---- One image ----

static const Engine::ShaderProperty Steps("_Steps"), Percent("_Percent"), DamagesPercent("_DamagesPercent"),
    ImageSize("_ImageSize");

void DivisionBarUI::OnWake() {
    if (!image) return;
    image->SetMaterial(std::make_shared<Engine::Material>(Engine::Material{"DivisionBar", {}}));
    Write(ShaderController::ColorColor, {mainColor.R, mainColor.G, mainColor.B, mainColor.A});
    SetMAXPoints(maxPoints);
    currentPoints = maxPoints;
    Write(Percent, Vector4(1));
    Write(DamagesPercent, Vector4(0));
    const Engine::Vector2 size = image->Object().Rectangle().Size();
    Write(ImageSize, {size, 0, 0});
    if (rectTransTracker)
        rectTransTracker->OnRectTransformChanged.Add([self = Handle<DivisionBarUI>(this)] {
            if (!self || !self->image) return;
            const float width = self->image->Object().Rectangle().Width;
            self->Write(ImageSize, {width, width * 0.5f, 0, 0});
        });
}

void DivisionBarUI::Write(Engine::ShaderProperty value, Vector4 to) {
    if (!image || !image->Material()) return;
    image->Material()->Values.Set(value, to);
    image->Object().MarkChanged();
}

void DivisionBarUI::SetPoint(float points) {
    currentPoints = std::clamp(points, 0.0f, maxPoints);
    Write(Percent, Vector4(currentPoints / maxPoints));
    if (currentPoints <= 0) SetDamages(0);
}

void DivisionBarUI::SetDamages(float points) {
    damages = std::clamp(points, 0.0f, maxPoints);
    Write(DamagesPercent, Vector4(damages / maxPoints));
}

void DivisionBarUI::SetMAXPoints(float points) {
    maxPoints = points;
    Write(Steps, Vector4(points));
}

}  // namespace TenvoEngine
