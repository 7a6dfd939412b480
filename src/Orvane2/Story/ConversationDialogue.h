#pragma once
#include <map>

#include "Engine/Canvas/Canvas.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Story/StoryDialogueController.h"
#include "Orvane2/Story/StoryOptions.h"

namespace Orvane2 {

// Somebody on a stage, who throws a shadow on the painted sky.
class StorySpeaker : public CharacterEntityUI {
public:
    COMPONENT

protected:
    std::string_view FigureTemplate() const override { return "Story/Figure"; }
};

// The paper theatre: a set in the light of the story, whoever speaks with their face, and the answers under their
// footlights.
class ConversationDialogueController : public StoryDialogueController {
public:
    Engine::Handle<Engine::Object> npcTransform;  // where speakers stand
    Engine::Handle<StoryDialogueOptionController> dialogueOptionController;
    Engine::Handle<TenvoEngine::MultiUIStateController> speakerUIController;  // 0 with a speaker, 1 without
    Engine::Handle<Engine::Object> leftCurtain, rightCurtain;
    Engine::Handle<Engine::Image> currentBackgroundImage, transitioningBackgroundImage;
    Engine::Handle<Engine::CanvasGroup> transitioningBackgroundCanvasGroup;
    double panelFadeInTime = 0.5, transitionTime = 0.4;

    void SetSpeaker(const SharedModel::CharacterDesign* speaker, SharedModel::EmotionAnimationType emotion) override;
    void StartDisplayText(const std::string&) override { SetTalking(true); }
    void FinishDisplayText(const std::string&) override;
    void StartDialogueAnimation();  // the curtain opens, and holds nothing up
    void SetBackgroundImage(int assetId) override;
    void SetBackgroundImage(int assetId, std::function<void()> atEnd) override;
    void UpdateUIByPosition(TargetPosition position) override;  // puts the speaker to that side
    COMPONENT

private:
    bool BringSet(int assetId);  // false where the one that stands stays
    void PutSetBack();
    void SetTalking(bool isTalking);
    void ShowExpression(SharedModel::EmotionAnimationType emotion);

    const SharedModel::Asset* _set = nullptr;
    SharedModel::EmotionAnimationType _currentEmotionType{};
    Engine::Handle<CharacterEntityUI> _currentSpeaker;
    std::map<int, Engine::Handle<CharacterEntityUI>> _dialogueNPCs;  // by the ids of their designs
};

}  // namespace Orvane2
