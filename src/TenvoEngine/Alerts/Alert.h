#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Template.h"

namespace TenvoEngine {

class TextAlertElement;

ENUM(AlertType, Normal = 1, Error = 2)

// Something put in front of the player: a column of elements over a row of buttons, filled for one showing
// (AlertElements.h) and then used again. AlertController shows it.
class Alert : public Engine::Component {
public:
    Engine::Handle<Engine::Object> contentContainer, actionsContainer;
    bool UserDismissible = true;          // by its buttons, the back key or a tap beside it; for one showing
    std::function<void()> DismissAction;  // the player turned it away
    std::function<void()> CloseAction;    // it hid, for whatever reason

    bool IsShown() const { return _isShown; }
    // What a showing is awaited for. Turned away, an alert answers false; hidden without an answer it ends those who
    // wait.
    Engine::Pending<bool> Answer() const { return _answer; }
    void HideWithAnswer(bool answer) { Hide(answer); }
    void DismissAlert();
    void HideAlert() { Hide({}); }
    virtual void ShowAlert();

    // A copy of a template below "AlertPrefabs/", which goes when the alert hides.
    template <class T>
    T& AddElement(std::string_view name) {
        return Add<T>("AlertElement/", name, *contentContainer);
    }
    template <class T>
    T& AddActionElement(std::string_view name) {
        return Add<T>("AlertActionElement/", name, *actionsContainer);
    }
    COMPONENT

protected:
    virtual void Cleanup();

private:
    template <class T>
    T& Add(std::string_view folder, std::string_view name, Engine::Object& container) {
        const Engine::TemplateLink element("AlertPrefabs/" + std::string(folder) + std::string(name));
        T& added = element->Instantiate<T>(&container);
        _elements.push_back(&added.Object());
        return added;
    }
    void Hide(std::optional<bool> answer);

    std::vector<Engine::Handle<Engine::Object>> _elements;
    Engine::Pending<bool> _answer;
    int _showing = 0;  // counts them
    bool _isShown = false, _isDismissed = false;
};

// The alert that nearly all messages and questions use.
class SimpleAlert : public Alert {
public:
    Engine::Handle<TextAlertElement> alertTitle;
    Engine::Handle<Engine::Object> errorSign;

    AlertType DefaultAlertType() const { return _alertType; }
    void SetDefaultAlertType(AlertType type);
    COMPONENT

protected:
    void Cleanup() override;

private:
    AlertType _alertType = AlertType::Normal;
};

// An alert that fills its parent's width and keeps its shape.
class AlertEx : public Alert {
public:
    bool shouldAutoResize = false;
    void OnStart() override;
    COMPONENT
};

}  // namespace TenvoEngine
