#include "Orvane2/Story/ConversationDialogue.h"

#include "Core/Strings.h"
#include "Engine/Tween.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Helpers/SpriteHelper.h"
#include "Orvane2/Sound/SoundManager.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Story/StoryNode.h"

namespace Orvane2 {

using SharedModel::EmotionAnimationType;

DESCRIBE_COMPONENT(StorySpeaker, CharacterEntityUI)
END

DESCRIBE_COMPONENT(ConversationDialogueController, StoryDialogueController)
    MEMBERS(npcTransform, dialogueOptionController, speakerUIController, leftCurtain, rightCurtain,
            currentBackgroundImage, transitioningBackgroundImage, transitioningBackgroundCanvasGroup, panelFadeInTime,
            transitionTime)
END

void ConversationDialogueController::StartDialogueAnimation() {
    for (const auto& half : {leftCurtain, rightCurtain}) half->SetActive(true);
    SoundManager::Instance()->PlayCurtainSound();
    const float width = leftCurtain->Rectangle().Width;
    Engine::Tween::Position(*leftCurtain, leftCurtain->Placement().Position - Engine::Vector3(width, 0, 0),
                            panelFadeInTime);
    Engine::Tween::Position(*rightCurtain, rightCurtain->Placement().Position + Engine::Vector3(width, 0, 0),
                            panelFadeInTime)
        .OnComplete([this] {
            for (const auto& half : {leftCurtain, rightCurtain}) half->SetActive(false);
        });
}

void ConversationDialogueController::UpdateUIByPosition(TargetPosition position) {
    if (position == TargetPosition::None) return;
    const float x = position == TargetPosition::Left ? 0.0f : position == TargetPosition::Right ? 1.0f : 0.5f;
    const float y = position == TargetPosition::Bottom ? 0.0f : position == TargetPosition::Top ? 1.0f : 0.5f;
    npcTransform->SetPivot({x, y});
    npcTransform->SetAnchors({x, y}, {x, y});
    npcTransform->SetPosition({0, 0, 0});
}

// ---- The set ----

// It comes before the one that stands, which is seen until then, and where the new one cannot be had.
bool ConversationDialogueController::BringSet(int assetId) {
    const SharedModel::Asset* const set = SharedModel::Asset::FindById(assetId);
    if (!set || set == _set || !IsAssetExistOrValid(set->AssetDesignName)) return false;
    if (_set) PutSetBack();  // it may have come late
    _set = set;
    LoadAsset(*transitioningBackgroundImage, set);
    return true;
}

void ConversationDialogueController::PutSetBack() {
    const bool isHere = IsAssetHere(_set->AssetDesignName);
    if (isHere) currentBackgroundImage->SetPicture(transitioningBackgroundImage->Picture());
    transitioningBackgroundCanvasGroup->SetAlpha(isHere ? 0 : 1);
}

void ConversationDialogueController::SetBackgroundImage(int assetId) {
    if (BringSet(assetId)) PutSetBack();
}

void ConversationDialogueController::SetBackgroundImage(int assetId, std::function<void()> atEnd) {
    if (!BringSet(assetId)) return atEnd();
    SoundManager::Instance()->PlayFlameSound();
    const auto step = [this](float alpha) { transitioningBackgroundCanvasGroup->SetAlpha(alpha); };
    step(0);
    Engine::Tween::Value(0, 1, transitionTime, step, &Object()).OnComplete([this, atEnd = std::move(atEnd)] {
        PutSetBack();
        atEnd();
    });
}

// ---- Who speaks ----

void ConversationDialogueController::SetSpeaker(const SharedModel::CharacterDesign* speaker,
                                                EmotionAnimationType emotion) {
    StoryDialogueController::SetSpeaker(speaker, emotion);
    speakerUIController->UpdateUIState(speaker ? 0 : 1);
    npcNameText->Object().SetActive(speaker);
    if (!speaker) return;
    Engine::Handle<CharacterEntityUI>& portrait = _dialogueNPCs[speaker->Id];
    if (!portrait) {
        portrait = &Engine::TemplateLink("Story/Speaker")->Instantiate<StorySpeaker>(npcTransform.TryGet());
        portrait->Show(*speaker);
    }
    if (_currentSpeaker != portrait) {
        if (_currentSpeaker) _currentSpeaker->Object().SetActive(false);
        portrait->Object().SetActive(true);
        _currentSpeaker = portrait;
        _currentEmotionType = EmotionAnimationType::None;
    }
    ShowExpression(emotion == EmotionAnimationType::None ? EmotionAnimationType::Idle : emotion);
}

// Faces are short movements over the blinking, whose last pose stays.
void ConversationDialogueController::ShowExpression(EmotionAnimationType emotion) {
    constexpr std::string_view Faces = "Face_";
    constexpr int Track = 2;
    if (emotion == std::exchange(_currentEmotionType, emotion)) return;
    CharacterAtlasController& figure = *_currentSpeaker->Object().GetInChildren<CharacterAtlasController>();
    std::vector<std::string> faces;
    for (const Engine::Animation& movement : figure.Figure().Skeleton().Data().Animations)
        if (movement.Name.starts_with(Faces)) faces.push_back(movement.Name);
    if (const std::string* const face = GetEmotionSkin(faces, emotion))
        figure.SetSkeletonAnimation(*face, {.AnimationLoop = false, .TrackIndex = Track});
}

void ConversationDialogueController::FinishDisplayText(const std::string&) { SetTalking(false); }

void ConversationDialogueController::SetTalking(bool isTalking) {
    constexpr int Track = 3;
    if (!_currentSpeaker || !_currentSpeaker->Object().IsActive()) return;
    CharacterAtlasController& figure = *_currentSpeaker->Object().GetInChildren<CharacterAtlasController>();
    if (isTalking) figure.SetSkeletonAnimation("Talking", {.TrackIndex = Track});
    else figure.StopAnimation(Track);
}

}  // namespace Orvane2
