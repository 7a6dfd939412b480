#pragma once
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "TenvoEngine/Widgets/Typewriter.h"

namespace SharedModel {
struct CharacterDesign;
enum class EmotionAnimationType : int;
}  // namespace SharedModel

namespace Orvane2 {

// A box in which somebody speaks.
class StoryDialogueController : public Engine::Component {
public:
    Engine::Handle<TenvoEngine::Typewriter> contentText;
    Engine::Handle<Engine::Label> npcNameText;

    virtual void SetSpeaker(const SharedModel::CharacterDesign* speaker, SharedModel::EmotionAnimationType emotion);
    virtual void DisplayText(const std::string& text);  // whole, at once
    // Around the writing of a text.
    virtual void StartDisplayText(const std::string& text) {}
    virtual void FinishDisplayText(const std::string& text) {}
    virtual void ResetUI() { ResetUIPosition(); }
    virtual void UpdateUIByPosition(TargetPosition position) = 0;
    virtual void SetBackgroundImage(int assetId, std::function<void()> atEnd) { atEnd(); }  // softly
    virtual void SetBackgroundImage(int assetId) {}
    virtual void ResetUIPosition();

    void OnDisable() override { ResetUI(); }

    static const Core::RecordType& Type();
    void OwnTable() const {}
};

}  // namespace Orvane2
