#pragma once
#include "Orvane2/Crew/ProfileEquipment.h"
#include "Orvane2/Widgets/DropdownController.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace SharedModel {
struct DrawDesign;
}

namespace Orvane2 {

// Presents somebody who was just hired. They stand in the scene, at the panel's stand; the player welcomes them, and
// may look for one more.
class CharacterStatsPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "CharacterDrawStatsMenuPanel";

    Engine::Handle<StatsScreen> statsScreen;
    Engine::Handle<Engine::Object> characterStandTransform;
    Engine::Handle<Engine::Object> noBed;  // says so; who brought them knows
    Engine::Handle<RarityUIController> rarityUIController;
    Engine::Handle<Engine::Label> acceptButtonLabel, characterNameLabel, characterDescription;
    std::vector<Engine::Handle<Engine::Button>> interactableButtons;
    Engine::Handle<Engine::Image> characterCollectionIcon;
    Engine::Handle<CharacterStarsController> starController;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> drawAgainCostController;
    std::vector<Engine::Handle<EquipmentCellController>> equipmentColumns;

    // `draw` is what brought them, and would bring the next one.
    void AssignCharacter(const std::shared_ptr<SharedModel::Character>& character, const SharedModel::DrawDesign& draw,
                         bool isKnownAlready);
    std::function<void()> Accept, DrawAgain;
    void OnAccept();
    void OnDrawAgain();
    void SetButtonsInteractable(bool interactable);
    COMPONENT

    // ---- Named, but read by nobody ----
    Engine::Vector3 CharacterStandPosition() const { return characterStandTransform->WorldPosition(); }
};

}  // namespace Orvane2
