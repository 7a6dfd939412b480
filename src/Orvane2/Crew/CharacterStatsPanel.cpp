#include "Orvane2/Crew/CharacterStatsPanel.h"

#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Helpers/DrawHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CollectionDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(CharacterStatsPanel, TenvoEngine::MenuPanel)
    MEMBERS(statsScreen, characterStandTransform, noBed, rarityUIController, acceptButtonLabel, characterNameLabel,
            characterDescription, interactableButtons, characterCollectionIcon, starController, drawAgainCostController,
            equipmentColumns)
    ACTION(OnAccept)
    ACTION(OnDrawAgain)
END

void CharacterStatsPanel::AssignCharacter(const std::shared_ptr<SharedModel::Character>& character,
                                          const SharedModel::DrawDesign& draw, bool isKnownAlready) {
    const SharedModel::CharacterDesign& design = character->Design();
    statsScreen->UpdateCharacterStatus(character);
    rarityUIController->SetRarityColor(design.Rarity);
    characterNameLabel->SetText(character->FullName());
    characterDescription->SetText(design.CharacterDesignDescription);
    starController->AssignCharacterStars(character->Stars, design.GetMaximumStar());
    drawAgainCostController->UpdateUI(SharedModel::DrawHelper::CalculateCost(PlayersShip(), draw),
                                      &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
    for (const auto& column : equipmentColumns) column->AssignCharacter(*character);
    const auto* const collection = SharedModel::CollectionDesign::FindById(design.CollectionDesignId);
    const Asset* const badge = collection ? Asset::FindById(collection->IconAssetId) : nullptr;
    characterCollectionIcon->Object().SetActive(badge);
    if (badge) LoadAsset(*characterCollectionIcon, badge);
    acceptButtonLabel->SetText(SharedModel::Translate(isKnownAlready ? "Nice!" : "Welcome Aboard"));
}

void CharacterStatsPanel::SetButtonsInteractable(bool interactable) {
    for (const auto& button : interactableButtons) button->SetInteractable(interactable);
}

// What follows may close the panel.
void CharacterStatsPanel::OnAccept() {
    if (const auto accept = Accept) accept();
}
void CharacterStatsPanel::OnDrawAgain() {
    if (const auto draw = DrawAgain) draw();
}

}  // namespace Orvane2
