#pragma once
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"

// Crew who are stronger together wear the same patch. Whoever is missing stands in the moonlight.
namespace SharedModel {
struct CharacterDesign;
struct CollectionDesign;
}  // namespace SharedModel

namespace Orvane2 {

class CharacterEntityUI;

class LadderCrewCellController
    : public TenvoEngine::GenericBasicDataDrivenCellController<const SharedModel::CharacterDesign*> {
public:
    Engine::Handle<CharacterEntityUI> characterDesignUiEntity;
    Engine::Handle<Engine::Label> crewName;
    Engine::Handle<Engine::Object> moon;  // behind whoever is missing
    COMPONENT

protected:
    void UpdateUi(const SharedModel::CharacterDesign* const& design, int index) override;
};

class LadderCrewScrollViewController
    : public TenvoEngine::GenericBasicDataDrivenController<const SharedModel::CharacterDesign*> {
public:
    COMPONENT
};

// A coat, and beside it everybody who belongs to it.
class LadderCollectionCellController
    : public TenvoEngine::GenericBasicDataDrivenCellController<const SharedModel::CollectionDesign*> {
public:
    Engine::Handle<LadderCrewScrollViewController> crewScrollViewController;
    Engine::Handle<Engine::Image> collectionBackground;  // a coat in the collection's colour
    Engine::Handle<Engine::Image> collectionIcon;
    Engine::Handle<Engine::Label> collectionName, collectionQuantityStateTxt, collectionAbilityName, collectionDesc;
    COMPONENT

protected:
    void UpdateUi(const SharedModel::CollectionDesign* const& design, int index) override;
};

class LadderCollectionScrollViewController
    : public TenvoEngine::GenericBasicDataDrivenController<const SharedModel::CollectionDesign*> {
public:
    COMPONENT
};

class LadderCollectionController : public Engine::Component {
public:
    Engine::Handle<LadderCollectionScrollViewController> collectionScrollViewController;
    void OnStart() override;
    COMPONENT
};

}  // namespace Orvane2
