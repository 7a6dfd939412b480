#pragma once
#include <variant>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Template.h"
#include "Engine/Tween.h"

// Small panels beside what the player has tapped. There is never more than one; a tap beside it, or a second one on
// what it belongs to, closes it.
namespace SharedModel {
enum class ResourceType : int;
}

namespace Orvane2 {

// The side of a pop-up on which its arrow sits.
ENUM(PopUpPanelAnchor, Top = 0, Bottom = 1, Left = 2, Right = 3)

// The states of the ship that the home scene shows.
ENUM(StateType, None = 0, POWER = 1, HP = 2, SHIELD = 3, HorizontalPower = 4, EVASION = 5)

// The base of those that point at a place. Each class names its template below "PopUpPrefabs/":
//
//     static constexpr const char* TemplatePath = "ProfileSourceTagInfoPopup";
class PopUpUiAbstract : public Engine::Component {
public:
    static constexpr const char* TemplatePath = nullptr;

    Engine::Vector2 panelPositionOffsets{0};  // of the panel from the place
    float arrowPositionOffset = 0;            // of the arrow from the panel's edge
    Engine::Handle<Engine::Object> arrowTransform, panelContents;
    Engine::Signal<> OnCloseAction;  // it wants to go

    void UpdatePopupUIPosition(Engine::Vector3 worldPosition, PopUpPanelAnchor anchor);
    void LateUpdate() override;  // keeps it on the screen
    static const Core::RecordType& Type();
    void OwnTable() const {}
};

// The base of those over the resources. They hang below their cell, as large as their content, and stay on the screen.
class PopupPanelBase : public Engine::Component {
public:
    static constexpr const char* TemplatePath = nullptr;

    SharedModel::ResourceType ResourceType{};
    Engine::Handle<Engine::Object> Cell;
    virtual void UpdatePanelData() {}
    void LateUpdate() override;
    static const Core::RecordType& Type();
    void OwnTable() const {}
};

class PopUpUiController : public Engine::Component {
public:
    Engine::Handle<Engine::CanvasGroup> backgroundBlockerCanvasGroup;  // takes the taps beside
    Engine::Handle<Engine::Object> corner;                             // keeps its buttons beside the panels
    Engine::Signal<> Closed;                                           // by the player

    // Null when the tap closed the pop-up of the same source.
    template <class T>
    T* ShowPopUpOption(Engine::Vector3 worldPosition, Engine::Object* source, PopUpPanelAnchor anchor,
                       bool showBackgroundBlocker) {
        return static_cast<T*>(ShowPopUpOption(Engine::ComponentClassOf<T>, T::TemplatePath, worldPosition, source,
                                               anchor, showBackgroundBlocker));
    }
    // The type is a resource or a state. Null when the tap closed its panel.
    template <class T, class Type>
    T* ShowResourcePopup(Type type, Engine::Object& cell) {
        return static_cast<T*>(ShowResourcePopup(Engine::ComponentClassOf<T>, T::TemplatePath, Owner(type), cell));
    }
    void CleanCurrentPopUpPanel();  // without a sound
    void ClosePopup();
    void OnBackgroundClick() { ClosePopup(); }
    Engine::Rectangle FreeScreen() const;

    void OnWake() override;
    COMPONENT

private:
    using Owner = std::variant<std::monostate, Engine::Handle<Engine::Object>, SharedModel::ResourceType, StateType>;
    PopUpUiAbstract* ShowPopUpOption(const Engine::ComponentClass& popUp, const char* path, Engine::Vector3 place,
                                     Engine::Object* source, PopUpPanelAnchor anchor, bool showBackgroundBlocker);
    PopupPanelBase* ShowResourcePopup(const Engine::ComponentClass& popUp, const char* path, Owner owner,
                                      Engine::Object& cell);
    template <class T>
    T* Open(const Engine::ComponentClass& popUp, const char* path, Owner owner);
    void FadeBlocker(float alpha, double duration);

    Engine::Handle<Engine::Object> _lastPopUp;
    Owner _owner;  // what the open one belongs to
    Engine::Tween _fade;
};

}  // namespace Orvane2
