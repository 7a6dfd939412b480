#include "TenvoEngine/Layout/ScreenFit.h"

#include <cmath>

#include "Core/Log.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/Layout/CanvasExtension.h"

namespace TenvoEngine {

using Engine::Canvas, Engine::Rectangle, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(SafeArea, Engine::Component)
    MEMBERS(ConformLeft, ConformTop, ConformRight, ConformBottom)
END

DESCRIBE_COMPONENT(InvertedSafeArea, SafeArea)
    MEMBERS(InverseTop, InverseBottom, InverseLeft, InverseRight)
END

DESCRIBE_COMPONENT(SafeAreaPadding, SafeArea)
    MEMBERS(layoutGroup, extraPadding)
END

DESCRIBE_COMPONENT(ScreenSpaceAnchor, Engine::Component)
    MEMBERS(anchorX, anchorY, anchorXInset, anchorYInset)
END

DESCRIBE_COMPONENT(CompactLook, Engine::Component)
    MEMBERS(leastSize, upright, looks, magnified, leastPhone, phone)
END

DESCRIBE_COMPONENT(ScreenSpaceChecker, Engine::Component)
    MEMBERS(checkWidth, checkHeight, minScreenWidth, minScreenHeight)
END

DESCRIBE_COMPONENT(CanvasResolutionSetting, Engine::Component)
    MEMBERS(defaultModifier, refWidth, refHeight, refOrientation, editorMode)
END

DESCRIBE_COMPONENT(CanvasResolutionSettingEx, CanvasResolutionSetting)
    MEMBERS(AcceptableLowDpi)
END

DESCRIBE_COMPONENT(AspectRatioAutoAdjust, Engine::Component)
    MEMBERS(fitMode)
END

void CompactLook::Show(bool anew) {
    const Vector2 size = Object().Rectangle().Size();
    const bool isCompact = size.x < leastSize.x || size.y < leastSize.y;
    const bool isUpright = size.y >= leastSize.y && size.x < 1.2f * size.y;
    if (looks) looks->UpdateUIState(!isCompact ? 0 : isUpright ? upright : 1, anew);
    if (!magnified || std::min(size.x, size.y) <= 0) return;
    const auto growthTo = [&](Vector2 screen) { return std::min(size.x / screen.x, size.y / screen.y); };
    const float growth = isCompact ? std::clamp(1.0f, growthTo(phone), growthTo(leastPhone)) : 1;
    magnified->SetAnchors(Vector2(0.5f - 0.5f / growth), Vector2(0.5f + 0.5f / growth));
    magnified->SetScale(Vector3(growth));
}

// ---- Safe areas ----

void SafeArea::OnStart() {
    if (Object().Placement().HasRectangle) return Update();
    Core::LogError("Cannot apply safe area - no RectTransform found on " + Object().Name);
    Object().Destroy();
}

void SafeArea::Update() {
    const Rectangle safeArea = Canvas::SafeArea();
    const float scale = OverlayScale();
    const Vector2 resolution = Canvas::Screen();
    if (safeArea == _safeArea && scale == _scaleFactor && resolution == _resolution) return;
    _safeArea = safeArea, _scaleFactor = scale, _resolution = resolution;
    ApplySafeArea(safeArea);
}

Rectangle SafeArea::OpenToEdges(Rectangle safeArea) const {
    const Vector2 screen = Canvas::Screen();
    if (!ConformLeft) safeArea.Width += std::exchange(safeArea.X, 0.0f);
    if (!ConformRight) safeArea.Width = screen.x - safeArea.X;
    if (!ConformBottom) safeArea.Height += std::exchange(safeArea.Y, 0.0f);
    if (!ConformTop) safeArea.Height = screen.y - safeArea.Y;
    return safeArea;
}

void SafeArea::ApplySafeArea(Rectangle safeArea) {
    const Rectangle open = OpenToEdges(safeArea);
    Object().SetAnchors(open.Min() / Canvas::Screen(), open.Max() / Canvas::Screen());
}

void InvertedSafeArea::ApplySafeArea(Rectangle safeArea) {
    const Rectangle open = OpenToEdges(safeArea);
    const Vector2 beyond = Canvas::Screen() - open.Max();
    if (open.Size() == Canvas::Screen()) return TopBotRightLeft(Object(), 0);
    // A side without a margin gives back what it had before the phone was turned.
    if (InverseTop) Top(Object(), -beyond.y / _scaleFactor);
    if (InverseBottom) Bottom(Object(), -open.Y / _scaleFactor);
    if (InverseLeft) Left(Object(), -open.X / _scaleFactor);
    if (InverseRight) Right(Object(), -beyond.x / _scaleFactor);
}

void SafeAreaPadding::ApplySafeArea(Rectangle safeArea) {
    if (!layoutGroup) return;
    const Vector2 beyond = Canvas::Screen() - safeArea.Max();
    const auto set = [&](bool conforms, float& side, float extra, float margin) {
        if (conforms) side = extra + std::trunc(margin / _scaleFactor);
    };
    Engine::Padding& padding = layoutGroup->Padding;
    set(ConformLeft, padding.Left, extraPadding.Left, safeArea.X);
    set(ConformRight, padding.Right, extraPadding.Right, beyond.x);
    set(ConformTop, padding.Top, extraPadding.Top, beyond.y);
    set(ConformBottom, padding.Bottom, extraPadding.Bottom, safeArea.Y);
    layoutGroup->Refresh();
}

// ---- Edges ----

void ScreenSpaceAnchor::OnStart() { _canvasScale = OverlayScale(); }

void ScreenSpaceAnchor::LateUpdate() {
    Vector3 place = Object().WorldPosition();
    if (anchorX) place.x = anchorXInset * _canvasScale;
    if (anchorY) place.y = anchorYInset * _canvasScale;
    MoveTo(Object(), place);
}

// ---- The size of the screen ----

void ScreenSpaceChecker::OnEnable() {
    const Vector2 screen = Canvas::Screen();
    const bool isTooSmall = (checkWidth && screen.x <= minScreenWidth) || (checkHeight && screen.y <= minScreenHeight);
    Object().SetActive(!isTooSmall);
}

void CanvasResolutionSetting::OnEnable() {
    newRes = Canvas::Screen();
    UpdateScaling();
}

void CanvasResolutionSetting::Update() {
    newRes = Canvas::Screen();
    if (!Engine::NearlyEqual(newRes, currentRes)) UpdateScaling();
}

void CanvasResolutionSetting::UpdateScaling() {
    currentRes = newRes;
    float multiplier = 1;
    if (editorMode) multiplier = MultiplierByOrientation();
    else EvaluateMultipler(multiplier);
    if (auto* canvas = Object().Get<Canvas>()) canvas->SetScaleFactor(ScaleFor(multiplier));
}

void CanvasResolutionSetting::EvaluateMultipler(float& multiplier) const {
    multiplier = currentRes.x > currentRes.y ? Multiplier(currentRes.y, refHeight) : Multiplier(currentRes.x, refWidth);
}

float CanvasResolutionSetting::MultiplierByOrientation() const {
    if (refOrientation == Orientation::Landscape) return Multiplier(currentRes.x, refWidth);
    if (refOrientation == Orientation::Portrait) return Multiplier(currentRes.y, refHeight);
    return 1;
}

float CanvasResolutionSetting::Multiplier(float side, float reference) const {
    return defaultModifier * (side - reference) / reference + 1;
}

float CanvasResolutionSetting::ScaleFor(float multiplier) {
    if (multiplier < 0.5f) return 0.5f;
    return multiplier < 2 ? std::max(1.0f, std::round(multiplier * 2) / 2) : std::round(multiplier);
}

void CanvasResolutionSettingEx::UpdateScaling() {
    currentRes = newRes;
    const float ratio = currentRes.x / currentRes.y;
    float scale = ScaleFor(MultiplierByOrientation());
    if (ratio >= 2 && Canvas::Density() > static_cast<float>(AcceptableLowDpi)) scale -= ratio < 2.4f ? 1 : 2;
    if (auto* canvas = Object().Get<Canvas>()) canvas->SetScaleFactor(std::max(scale, 0.5f));
}

void AspectRatioAutoAdjust::OnStart() {
    const auto* const image = Object().Get<Engine::Image>();
    if (!image || (image->Picture().IsNullOrEmpty() && !image->Sprite())) return;
    auto& fitter = Object().GetOrAdd<Engine::AspectFitter>();
    fitter.Mode = fitMode;
    fitter.Ratio = image->RoomFor(Engine::Axis::X).Preferred / image->RoomFor(Engine::Axis::Y).Preferred;
    if (fitMode == Engine::AspectMode::EnvelopeParent) TopBotRightLeft(Object(), 0);
    fitter.Fit();
}

}  // namespace TenvoEngine
