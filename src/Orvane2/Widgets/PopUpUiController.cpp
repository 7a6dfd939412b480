#include "Orvane2/Widgets/PopUpUiController.h"

#include <algorithm>
#include <cmath>

#include "Core/Log.h"
#include "Engine/Canvas/Layout.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Ship/ShipResources.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::ComponentClass, Engine::Handle, Engine::Vector2, Engine::Vector3;
using SharedModel::ResourceType;

DESCRIBE(PopUpUiAbstract, Engine::Component)
    MEMBERS(panelPositionOffsets, arrowPositionOffset, arrowTransform, panelContents, OnCloseAction)
END

DESCRIBE(PopupPanelBase, Engine::Component)
    MEMBERS(ResourceType)
END

DESCRIBE_COMPONENT(PopUpUiController, Engine::Component)
    MEMBERS(backgroundBlockerCanvasGroup, corner, Closed)
    ACTION(OnBackgroundClick)
    ACTION(ClosePopup)
END

void PopUpUiAbstract::UpdatePopupUIPosition(Vector3 worldPosition, PopUpPanelAnchor anchor) {
    Object().SetWorldPosition(worldPosition);
    if (!panelContents || !arrowTransform) return;
    // How the panel lies from the place, its pivot, where on the panel the arrow sits, and where that points.
    struct Stand {
        Vector2 Away, Pivot, ArrowAnchor;
        float ArrowAngle;
    };
    constexpr float arrowHeight = 0.7f;  // beside the panel, as a part of it
    static const Stand stands[] = {{{0, -1}, {0.5f, 1}, {0.5f, 1}, 90},
                                   {{0, 1}, {0.5f, 0}, {0.5f, 0}, -90},
                                   {{1, 0}, {0.5f, arrowHeight}, {0, arrowHeight}, 180},
                                   {{-1, 0}, {0.5f, arrowHeight}, {1, arrowHeight}, 0}};
    const Stand& stand = stands[static_cast<size_t>(anchor)];
    const Vector2 distance = panelPositionOffsets + Vector2(panelContents->Rectangle().Width / 2, 0);
    panelContents->SetPivot(stand.Pivot);
    panelContents->SetPosition(Vector3(stand.Away * distance, 0));
    arrowTransform->SetAnchors(stand.ArrowAnchor, stand.ArrowAnchor);
    arrowTransform->SetPosition(Vector3(-stand.Away * arrowPositionOffset, 0));
    arrowTransform->SetRotation(Engine::Quaternion(glm::radians(Vector3(0, 0, stand.ArrowAngle))));
}

// Its height is known once it was laid out. The arrow goes on pointing at the place.
void PopUpUiAbstract::LateUpdate() {
    const Engine::Canvas* const canvas = Engine::Canvas::Of(Object());
    if (!canvas || !panelContents || !arrowTransform) return;
    const Engine::Rectangle safe = Engine::Canvas::SafeArea(), panel = Engine::ScreenBounds(*panelContents);
    const Vector2 kept = glm::max(glm::min(panel.Min(), safe.Max() - panel.Size()), safe.Min());
    const Vector3 shift((kept - panel.Min()) / canvas->ScaleFactor(), 0);
    if (glm::length(shift) < 0.5f) return;
    panelContents->SetPosition(panelContents->Placement().Position + shift);
    arrowTransform->SetPosition(arrowTransform->Placement().Position - shift);
}

// Where panels below the resources may stand.
Engine::Rectangle PopUpUiController::FreeScreen() const {
    Engine::Rectangle free = Engine::Canvas::SafeArea();
    if (!corner || !corner->IsActive()) return free;
    const Engine::Rectangle taken = Engine::ScreenBounds(*corner);
    const float left = free.X, right = free.Max().x;
    if (taken.Center().x > free.Center().x) free.Width = taken.X - left;
    else free.X = taken.Max().x, free.Width = right - free.X;
    return free;
}

void PopupPanelBase::LateUpdate() {
    constexpr float gap = 8, margin = 12;
    const Engine::Canvas* const canvas = Engine::Canvas::Of(Object());
    if (!canvas || !Cell) return;
    const float unit = canvas->ScaleFactor();
    const Engine::Rectangle safe = Engine::Canvas::SafeArea(), cell = Engine::ScreenBounds(*Cell);
    Engine::LayOut(Object());  // texts tell their height once they know their width
    const Vector2 size = Object().Rectangle().Size();
    const float wanted = Engine::RoomOf(Object(), Engine::Axis::Y).Preferred, below = cell.Y - gap * unit;
    // What needs more room than there is below its cell takes the whole height.
    const bool fits = safe.Y + (wanted + margin) * unit <= below;
    const float top = fits ? below : std::max(safe.Max().y - margin * unit, below);
    const float height = std::min(wanted, (top - safe.Y) / unit - margin);
    if (std::abs(height - size.y) > 0.01f) TenvoEngine::SetRectangleSize(Object(), {size.x, height});
    const Engine::Rectangle free = Object().GetInParents<PopUpUiController>()->FreeScreen();
    const float half = (size.x / 2 + margin) * unit, middle = safe.Center().x;
    const float left = std::min(free.X + half, middle), right = std::max(free.Max().x - half, middle);
    TenvoEngine::MoveTo(Object(), {std::clamp(cell.Center().x, left, right), top, 0});
}

// ---- PopUpUiController ----

void PopUpUiController::OnWake() { backgroundBlockerCanvasGroup->SetAlpha(0), CleanCurrentPopUpPanel(); }

void PopUpUiController::FadeBlocker(float alpha, double duration) {
    _fade.Stop();
    const auto fade = [blocker = backgroundBlockerCanvasGroup](float value) { blocker->SetAlpha(value); };
    _fade = Engine::Tween::Value(backgroundBlockerCanvasGroup->Alpha(), alpha, duration, fade,
                                 &backgroundBlockerCanvasGroup->Object());
}

void PopUpUiController::CleanCurrentPopUpPanel() {
    if (_lastPopUp) _lastPopUp->Destroy();
    _owner = {};
    if (backgroundBlockerCanvasGroup->Alpha() > 0 || _fade.IsRunning()) FadeBlocker(0, 0.1);
    backgroundBlockerCanvasGroup->IsInteractable = backgroundBlockerCanvasGroup->BlocksTouches = false;
}

void PopUpUiController::ClosePopup() {
    if (!_lastPopUp) return;
    TenvoEngine::Theme::PlaySound("RoomSelection");
    CleanCurrentPopUpPanel();
    Closed();
}

// Menus have controllers of their own, above that of the display.
static Handle<PopUpUiController> lastToOpen;

template <class T>
T* PopUpUiController::Open(const ComponentClass& popUp, const char* path, Owner owner) {
    if (lastToOpen) lastToOpen->CleanCurrentPopUpPanel();
    lastToOpen = this;
    if (!path) {
        Core::LogError("Tried to present PopUp:" + std::string(popUp.Name()) + " without a PopUpAttribute defined.");
        return nullptr;
    }
    const auto* const source = Engine::Template::LoadOrMake("PopUpPrefabs/" + std::string(path), popUp);
    if (!source) return nullptr;
    Engine::Object& made = source->Instantiate(&Object());
    T* const opened = made.Get<T>();
    if (!opened || &opened->Class() != &popUp) {
        Core::LogError("The pop-up template " + std::string(path) + " lacks its component.");
        made.Destroy();
        return nullptr;
    }
    _lastPopUp = &made;
    _owner = owner;
    backgroundBlockerCanvasGroup->IsInteractable = backgroundBlockerCanvasGroup->BlocksTouches = true;
    return opened;
}

PopUpUiAbstract* PopUpUiController::ShowPopUpOption(const ComponentClass& popUp, const char* path, Vector3 place,
                                                    Engine::Object* source, PopUpPanelAnchor anchor,
                                                    bool showBackgroundBlocker) {
    const Owner owner = Handle<Engine::Object>(source);
    if (_lastPopUp && _owner == owner) return CleanCurrentPopUpPanel(), nullptr;
    auto* const opened = Open<PopUpUiAbstract>(popUp, path, owner);
    if (!opened) return nullptr;
    opened->UpdatePopupUIPosition(place, anchor);
    opened->OnCloseAction.Add([self = Handle<PopUpUiController>(this)] {
        if (self) self->CleanCurrentPopUpPanel();
    });
    if (showBackgroundBlocker) FadeBlocker(1, 0.2);
    TenvoEngine::Theme::PlaySound("RoomSelection");
    return opened;
}

PopupPanelBase* PopUpUiController::ShowResourcePopup(const ComponentClass& popUp, const char* path, Owner owner,
                                                     Engine::Object& cell) {
    if (_lastPopUp && _owner == owner) return ClosePopup(), nullptr;
    auto* const opened = Open<PopupPanelBase>(popUp, path, owner);
    if (!opened) return nullptr;
    const auto* const resource = std::get_if<ResourceType>(&owner);
    opened->ResourceType = resource ? *resource : ResourceType::None;
    opened->Cell = &cell;
    return opened;
}

}  // namespace Orvane2
