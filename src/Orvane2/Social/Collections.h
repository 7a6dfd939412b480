#pragma once
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/States/MultiUIStateController.h"

// Crew who are stronger together wear the same patch. Whoever is missing is a shadow.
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
    COMPONENT

protected:
    void UpdateUi(const SharedModel::CharacterDesign* const& design, int index) override;
};

class LadderCrewScrollViewController
    : public TenvoEngine::GenericBasicDataDrivenController<const SharedModel::CharacterDesign*> {
public:
    COMPONENT
};

// A tap shows who belongs to it.
class LadderCollectionCellController
    : public TenvoEngine::GenericBasicDataDrivenCellController<const SharedModel::CollectionDesign*> {
public:
    enum class CollectionCellState { Normal = 0, Expand = 1 };

    Engine::Handle<LadderCrewScrollViewController> crewScrollViewController;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> _collectionUIStateControllerEx;
    Engine::Handle<Engine::Image> collectionBackground;  // a coat in the collection's colour
    Engine::Handle<Engine::Image> collectionIcon;
    Engine::Handle<Engine::Label> collectionName, collectionQuantityStateTxt, collectionAbilityName, collectionDesc;

    void Toggle();
    COMPONENT

protected:
    void UpdateUi(const SharedModel::CollectionDesign* const& design, int index) override;

private:
    void Show(CollectionCellState state);
    CollectionCellState _curCellState = CollectionCellState::Normal;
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
