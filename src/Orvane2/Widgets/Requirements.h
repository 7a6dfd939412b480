#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Template.h"
#include "SharedModel/Models/OVRequirementSet.h"
#include "TenvoEngine/States/MultiUIStateController.h"

// What the player needs for something, and what of it they have.
namespace Orvane2 {

// For a bigger ship first, then whatever else is asked for.
std::vector<SharedModel::OVRequirementSet> NeedsOf(int shipLevel, std::vector<SharedModel::OVRequirementSet> others);

// One thing that is needed.
class RequirementsConditionElement : public Engine::Component {
public:
    Engine::Handle<Engine::Image> icon;  // of what is counted, for some kinds
    Engine::Handle<Engine::Label> text;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> stateController;  // 0 met, 1 not met

    bool SetConditionDisplay(const SharedModel::OVRequirement& requirement);  // gives whether it is met
    COMPONENT
};

// Several of them, all needed or one of them. Sets inside become rows inside.
class RequirementsListItem : public Engine::Component {
public:
    Engine::TemplateLink conditionTemplate, operatorTemplate, listTemplate;
    Engine::Handle<Engine::Object> conditionsPanel;

    bool UpdateRequirementSet(const SharedModel::OVRequirementSet& set);  // gives whether it is met
    COMPONENT
};

class RequirementsPanel : public Engine::Component {
public:
    Engine::Handle<Engine::Object> requirementsContainer;
    Engine::TemplateLink requirementSetTemplate;

    int InitializeRequirementsDisplay(
        const std::vector<SharedModel::OVRequirementSet>& sets);  // gives how many are met
    COMPONENT
};

}  // namespace Orvane2
