#pragma once
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"

// Crew who are stronger together wear the same patch. Whoever is missing is a shadow before the moon.
namespace SharedModel {
struct CharacterDesign;
struct CollectionDesign;
}  // namespace SharedModel

namespace Orvane2 {

class CharacterEntityUI;
class RarityUIController;

class LadderCrewCellController
    : public TenvoEngine::GenericBasicDataDrivenCellController<const SharedModel::CharacterDesign*> {
public:
    Engine::Handle<CharacterEntityUI> characterDesignUiEntity;
    Engine::Handle<RarityUIController> rarity;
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

// A coat. A tap shows everybody who belongs to it, or hides them.
class LadderCollectionCellController
    : public TenvoEngine::GenericBasicDataDrivenCellController<const SharedModel::CollectionDesign*> {
public:
    Engine::Handle<LadderCrewScrollViewController> crewScrollViewController;
    Engine::Handle<Engine::Image> coat;  // in the collection's colour
    Engine::Handle<Engine::Image> collectionBackground, collectionIcon, collectionAbilityIcon;
    Engine::Handle<Engine::Label> collectionName, collectionQuantityStateTxt, collectionAbilityName, collectionDesc;
    Engine::Handle<Engine::Object> more;  // in their place while they are hidden
    void Toggle() { Show(more->IsActiveSelf()); }
    COMPONENT

protected:
    void UpdateUi(const SharedModel::CollectionDesign* const& design, int index) override;

private:
    void Show(bool everybody);
};

class LadderCollectionScrollViewController
    : public TenvoEngine::GenericBasicDataDrivenController<const SharedModel::CollectionDesign*> {
public:
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

class LadderCollectionController : public Engine::Component {
public:
    Engine::Handle<LadderCollectionScrollViewController> collectionScrollViewController;
    void OnStart() override;
    COMPONENT
};

}  // namespace Orvane2
