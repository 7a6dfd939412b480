#pragma once
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Effects/ShaderAnimationController.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/Widgets/AttributeMenuItem.h"

// What a training has brought: the gains fly to whoever trained, and their bars count up.
namespace SharedModel {
struct CharacterStatDesign;
}

namespace Orvane2 {

// A stat and what came on top.
class GymSingleStatView : public Engine::Component {
public:
    Engine::Handle<Engine::Image> statIconImg;
    Engine::Handle<Engine::Label> statValueTxt;
    void UpdateUi(const SharedModel::CharacterStatDesign& stat, int value);
    void UpdateStatBonusValue(int value);
    COMPONENT

private:
    bool _isPoint = false;
};

// The same in a row, with how good they are at it.
class GymCharacterSingleStatView : public GymSingleStatView {
public:
    Engine::Handle<Engine::Label> currentCharacterStatValueTxt, statName;
    void UpdateCharacterSingleStat(const SharedModel::Character& character,
                                   const SharedModel::CharacterStatDesign& stat, int value);
    // Counts up from the gain to all that training has ever brought.
    void UpdateCharacterSingleStatWithAnimation(const SharedModel::Character& character,
                                                const SharedModel::CharacterStatDesign& stat, int value);
    COMPONENT
};

ENUM(StatSupportType, Exp = 0, Training = 1)

class UiCharacterStatProgressView : public Engine::Component {
public:
    StatSupportType statSupportType = StatSupportType::Exp;
    Engine::Handle<TenvoEngine::AttributeMenuItem> progressBar;
    void UpdateUi(const SharedModel::Character& character);
    void AnimateByAddingValue(int amount, double duration);
    COMPONENT

private:
    void Show(float value, const std::string& text, const std::string& cap);
    float _progressValueCap = 0, _currentProgressValue = 0;
};

class GymStatReceiveAnimation : public Engine::Component {
public:
    using Gains = std::vector<std::pair<const SharedModel::CharacterStatDesign*, int>>;

    Engine::TemplateLink singleStatViewTemplate, statCellPref;
    Engine::Handle<Engine::Object> statCellContainer, finalRow;
    Engine::Handle<UiCharacterStatProgressView> expProgress, trainingProgress;
    Engine::Handle<Engine::Object> startPos, endPos;  // gains fly from one of the first's children to the second
    Engine::Handle<ShaderAnimationController> shine;  // of who gets them
    float DelayBetweenStat = 0.1f, DelayStatBonusUpdate = 3;

    Engine::Routine PlayStatReceiveAnimation(CharacterEntityUI& figure, std::shared_ptr<SharedModel::Character> before,
                                             std::shared_ptr<SharedModel::Character> after, Gains gains);
    COMPONENT

private:
    void Fly(CharacterEntityUI& figure, const SharedModel::CharacterStatDesign& stat, int gain);
    Engine::Routine CountUp(std::vector<Engine::Handle<GymCharacterSingleStatView>> rows,
                            std::shared_ptr<SharedModel::Character> before, Gains gains);
    Engine::Routine ShowFinalRow(Gains gains);
};

class GymTrainingFinishMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "GymTrainingFinishMenuPanel";

    Engine::Handle<CharacterEntityUI> characterEntityUI;
    Engine::Handle<GymStatReceiveAnimation> gymStatReceiveAnimation;
    Engine::Handle<Engine::Object> loadingIndicator;

    // Both as records of their own. Without the second one the server is asked to end the training.
    Engine::Routine InitGymTrainingFinishMenuPanel(std::shared_ptr<SharedModel::Character> before,
                                                   std::shared_ptr<SharedModel::Character> after);
    void OnConfirmClicked() { CloseMenu(); }
    COMPONENT
};

// For korrin, when the player agrees.
Engine::Routine RushTraining(int characterId);

}  // namespace Orvane2
