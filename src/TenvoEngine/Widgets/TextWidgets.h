#pragma once
#include "Engine/Canvas/Widgets.h"
#include "TenvoEngine/States/MultiUIStateController.h"

// Labels that do something by themselves.
namespace TenvoEngine {

// A text that grows by one piece after the other, and begins anew: "Searching", "Searching.", "Searching.."
class LoadingText : public Engine::Component {
public:
    static const std::vector<std::string> DefaultPattern;  // three dots

    Engine::Handle<Engine::Label> loadingText;
    std::string preLoadingText;  // what the label says, unless told otherwise
    std::vector<std::string> postLoadingText;

    // Without pieces the present ones stay.
    void SetPrimaryTextAndAnimateText(std::string text, std::vector<std::string> pieces = {});
    void OnWake() override;
    void OnEnable() override { Begin(); }
    COMPONENT

private:
    void Begin();
    Engine::Routine Animate();
    Engine::Routine _animation;
};

// Counts what was typed: "12/20", or "12/~" without a limit.
class TextLengthIndicator : public Engine::Component {
public:
    Engine::Handle<Engine::TextField> inputField;
    Engine::Handle<Engine::Label> lengthLabelText;
    Engine::Color normalColor, limitColor;
    void Update() override;
    COMPONENT
};

// How much something went up or down; it hides while nothing changed.
class CountDiffController : public Engine::Component {
public:
    Engine::Handle<Engine::Label> countLabel;
    Engine::Handle<MultiUIStateControllerEx> uiStateController;  // 0 for up, 1 for down
    std::vector<Engine::Handle<Engine::Object>> associatedSceneObjects;

    void UpdateCountDifference(int difference);
    void UpdateAssociatedObjectsEnabled(bool enabled);
    COMPONENT
};

// Copies a text once, and says so.
class CopyTextButton : public Engine::Component {
public:
    Engine::Handle<Engine::Label> referenceTextObject, copiedText;
    Engine::Handle<Engine::Button> button;
    Engine::Handle<Engine::Image> tickImage;
    void CopyClicked();
    void OnStart() override;
    COMPONENT
};

}  // namespace TenvoEngine
