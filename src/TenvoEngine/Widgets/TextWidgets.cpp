/*
 * Drives labels that animate, count or confirm something. LoadingText runs a routine that is
 * restarted when the component is enabled or its text is replaced. The length indicator polls its
 * field each frame, while the difference and copy widgets change only when called.
 */
#include "TenvoEngine/Widgets/TextWidgets.h"

#include "Core/Strings.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Text/InterfaceText.h"
#include "SharedModel/ModelServices.h"

namespace TenvoEngine {

DESCRIBE_COMPONENT(LoadingText, Engine::Component)
    MEMBERS(loadingText, preLoadingText, postLoadingText)
END

DESCRIBE_COMPONENT(TextLengthIndicator, Engine::Component)
    MEMBERS(inputField, lengthLabelText, normalColor, limitColor)
END

DESCRIBE_COMPONENT(CountDiffController, Engine::Component)
    MEMBERS(countLabel, uiStateController, associatedSceneObjects)
END

DESCRIBE_COMPONENT(CopyTextButton, Engine::Component)
    MEMBERS(referenceTextObject, copiedText, button, tickImage)
    ACTION(CopyClicked)
END

// ---- LoadingText ----

const std::vector<std::string> LoadingText::DefaultPattern{"", ".", ".", "."};

void LoadingText::OnWake() {
    constexpr std::string_view dots = "…";  // the moving ones take their place
    if (preLoadingText.empty()) preLoadingText = Engine::InterfaceText(loadingText->Text()).Value();
    // The size is in bytes, so the whole character goes: "Searching…" becomes "Searching".
    if (preLoadingText.ends_with(dots)) preLoadingText.resize(preLoadingText.size() - dots.size());
}

void LoadingText::SetPrimaryTextAndAnimateText(std::string text, std::vector<std::string> pieces) {
    preLoadingText = std::move(text);
    if (!pieces.empty()) postLoadingText = std::move(pieces);
    loadingText->SetText(preLoadingText);
    // While inactive, only the plain text is set; OnEnable starts the animation later.
    if (IsActive()) Begin();
}

void LoadingText::Begin() {
    _animation.Stop();
    // Without pieces Animate would loop without reaching its wait, and never hand back control.
    if (!postLoadingText.empty()) _animation = Animate();
}

// The pieces to come are there already, but not seen: else a centred text would never stand still.
Engine::Routine LoadingText::Animate() {
    for (;;) {
        std::string shown = preLoadingText, hidden;
        for (const std::string& piece : postLoadingText) hidden += piece;
        for (const std::string& piece : postLoadingText) {
            shown += piece;
            // hidden starts with the pieces still to come, in order, so cutting this one's length
            // off the front leaves the rest. With the default pieces the label shows no dots, then
            // one, two and three, each for half a second, and the width is that of three
            // throughout.
            hidden.erase(0, piece.size());
            loadingText->SetText(hidden.empty() ? shown : shown + "<color=clear>" + hidden + "</color>");
            co_await Engine::Wait(0.5);
        }
    }
}

// ---- Others ----

void TextLengthIndicator::Update() {
    // Counted in UTF-16 units, so a character beyond the basic plane, as many emoji are, counts as
    // two.
    const int length = static_cast<int>(Core::Utf16Length(inputField->Value())), limit = inputField->CharacterLimit;
    lengthLabelText->SetText(std::to_string(length) + "/" + (limit > 0 ? std::to_string(limit) : "~"));
    // The limit colour appears as soon as the limit is reached, not just beyond it. A limit of
    // zero or less means none.
    lengthLabelText->SetColor(limit > 0 && length >= limit ? limitColor : normalColor);
}

void CountDiffController::UpdateCountDifference(int difference) {
    Object().SetActive(difference != 0);
    UpdateAssociatedObjectsEnabled(difference != 0);
    // The label keeps its former number, which is hidden with the object.
    if (difference == 0) return;
    // Widened first, because the absolute value of the smallest int does not fit into an int. A
    // difference of -3 shows "3" with state 1.
    countLabel->SetText(std::to_string(std::abs(int64_t{difference})));
    uiStateController->UpdateUIState(difference > 0 ? 0 : 1);
}

void CountDiffController::UpdateAssociatedObjectsEnabled(bool enabled) {
    for (const auto& object : associatedSceneObjects)
        if (object) object->SetActive(enabled);
}

void CopyTextButton::OnStart() {
    copiedText->SetText(SharedModel::Translate("Copied!"));
    copiedText->Object().SetActive(false);
    tickImage->Object().SetActive(false);
}

void CopyTextButton::CopyClicked() {
    Engine::Desktop::SetClipboard(std::string(referenceTextObject->Text()));
    copiedText->Object().SetActive(true);
    tickImage->Object().SetActive(true);
    // Nothing in this class makes the button usable again, so the confirmation stays as well.
    button->SetInteractable(false);
}

}  // namespace TenvoEngine
