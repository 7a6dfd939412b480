#pragma once
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace SharedModel {
struct StoryNode;
}

namespace Orvane2 {

// Tells a step of a mission's story, a sentence with each tap. At its end the player chooses, where there is a choice.
class StoryPanelController : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "StoryPanel";

    Engine::Handle<CharacterEntityUI> speaker;
    Engine::Handle<Engine::Label> nameText, dialogueText;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> rewards;
    Engine::Handle<Engine::Object> dialogueOptions, continueSign;
    Engine::TemplateLink optionTemplate;

    void StartStoryDialogue(std::shared_ptr<const SharedModel::StoryNode> node);
    void OnPointerClick();
    COMPONENT

private:
    void NextString();
    void DisplayOptions();

    std::shared_ptr<const SharedModel::StoryNode> _node;
    std::vector<std::string> _sentences;
    size_t _told = 0;
};

}  // namespace Orvane2
