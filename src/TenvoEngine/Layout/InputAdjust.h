#pragma once
#include "Engine/Canvas/Layout.h"
#include "Engine/Canvas/Widgets.h"
#include "TenvoEngine/States/UIStateController.h"

// Text fields that stay in sight above the keyboard that a phone shows on its screen.
namespace TenvoEngine {

// Lifts the container of a text field onto the keyboard while the player types. The field's events lead here:
//     "TextField": {"Began": "Chat.OnResizeVerticalBeginEdit", "Changed": "Chat.OnInputStringChanged",
//                   "Ended": "Chat.OnResizeVerticalEndEdit"}
class AInputAdjustController : public Engine::Component {
public:
    Engine::Handle<Engine::TextField> textInputField;
    Engine::Handle<Engine::Object> inputFieldContainerRect;
    Engine::Handle<UIStateController> uiStateController;
    bool autoAdjustPosition = false;
    Engine::Handle<Engine::Object> resetBtn;              // shown while there is a text
    Engine::Signal<std::string> OnInputFieldSendClicked;  // with the text
    bool autoFocusInputField = false;
    float KeyboardHeight = 0;  // that was told last

    const std::string& InputText() const { return textInputField->Value(); }
    const Engine::Canvas& Canvas() const { return *Engine::Canvas::Of(textInputField->Object()); }
    void EmptyInputField();
    void OnInputStringChanged();
    void OnResizeVerticalBeginEdit();
    void OnResizeVerticalEndEdit();                    // sends the text when the player was done
    void OnResizeVerticalEndEditName() { EndEdit(); }  // keeps it in the field
    void OnSendClicked();

    void OnStart() override;
    void OnDestroy() override;
    COMPONENT

protected:
    virtual void InitialisePosition();
    virtual Engine::Object* TargetRectAdjusted() const { return inputFieldContainerRect.TryGet(); }
    virtual float GetDeltaHeightOffset(float keyboardHeight) const;
    virtual void AdjustPosition(float delta);  // downwards from the place before the editing
    virtual void EndEdit();

private:
    void OnKeyboardHeightChanged(float height);
    Engine::Routine Focus();
    std::optional<Engine::Vector2> _originalResizeVerticalPosition;  // while the player types
    int _subscription = 0;
};

// Moves a parent of the container.
class AInputAdjustParentController : public AInputAdjustController {
public:
    Engine::Handle<Engine::Object> TargetParent;
    COMPONENT

protected:
    Engine::Object* TargetRectAdjusted() const override { return TargetParent.TryGet(); }
    float GetDeltaHeightOffset(float keyboardHeight) const override;
};

// Moves the content of a list, which does not scroll meanwhile.
class AInputAdjustScrollRectAdjust : public AInputAdjustController {
public:
    Engine::Handle<Engine::ScrollView> TargetScrollRect;
    COMPONENT

protected:
    void InitialisePosition() override;
    void AdjustPosition(float delta) override;
    void EndEdit() override;

private:
    std::optional<Engine::Vector2> _originalTargetRect;
};

// Lifts everything below its object until the field that one types in, and the button after it, stand above the
// keyboard.
class KeyboardLift : public Engine::Component {
public:
    float roomBelow = 92;  // less where the button stands beside the field
    void Update() override;
    COMPONENT

private:
    float _height = 0;
};

}  // namespace TenvoEngine
