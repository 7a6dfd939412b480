#include "Orvane2/Social/Collections.h"

#include <fmt/format.h>

#include <algorithm>

#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Widgets/RarityUIController.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CollectionDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using SharedModel::CharacterDesign, SharedModel::CollectionDesign, SharedModel::Translate;

DESCRIBE_COMPONENT(LadderCrewCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(characterDesignUiEntity, rarity, crewName, moon)
END

DESCRIBE_COMPONENT(LadderCrewScrollViewController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(LadderCollectionCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(crewScrollViewController, coat, collectionBackground, collectionIcon, collectionAbilityIcon, collectionName,
            collectionQuantityStateTxt, collectionAbilityName, collectionDesc, more)
END

DESCRIBE_COMPONENT(LadderCollectionScrollViewController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(LadderCollectionController, Engine::Component)
    MEMBERS(collectionScrollViewController)
END

static bool IsAboard(const CharacterDesign* design) {
    return std::ranges::any_of(SharedModel::Each(PlayersShip().Characters),
                               [&](const auto& member) { return member->CharacterDesignId == design->Id; });
}

static bool IsOwned(const CharacterDesign* design) {
    return std::ranges::any_of(SharedModel::Each(PlayersShip().Characters), [&](const auto& member) {
        return member->CharacterDesignId == design->Id && member->IsOwnedByPlayer();
    });
}

void LadderCrewCellController::UpdateUi(const CharacterDesign* const& design, int) {
    constexpr Engine::Color Shadow{0, 0, 0, 1};
    const auto& shown = characterDesignUiEntity->CharacterModel();
    if (!shown || shown->CharacterDesignId != design->Id) {  // somebody else each time
        const auto anybody = std::make_shared<SharedModel::Character>();
        anybody->CharacterDesignId = design->Id;
        characterDesignUiEntity->Show(anybody);
    }
    rarity->SetRarityColor(design->Rarity);
    const bool isAboard = IsAboard(design);
    characterDesignUiEntity->SetColor(isAboard ? Engine::Color{} : Shadow);
    moon->SetActive(!isAboard);
    crewName->SetText(design->CharacterDesignName);
}

static void ShowWhereDrawn(Engine::Image& image, std::optional<int> assetId) {
    const Asset* const drawing = Asset::FindById(assetId);
    image.Object().SetActive(drawing);
    if (drawing) LoadAsset(image, drawing);
}

void LadderCollectionCellController::UpdateUi(const CollectionDesign* const& design, int) {
    const auto members = design->CollectionCharacterDesigns();
    collectionName->SetText(Translate(design->CollectionName));
    collectionQuantityStateTxt->SetText(
        fmt::format("({}/{})", std::ranges::count_if(members, IsOwned), members.size()));
    collectionAbilityName->SetText(Translate(design->EffectName));
    collectionDesc->SetText(Translate(design->CollectionDescription));
    coat->SetColor(Engine::Color::Parse(design->ColorString.Value()).value_or(Engine::Color{}));
    LoadAsset(*collectionIcon, Asset::FindById(design->IconAssetId));
    ShowWhereDrawn(*collectionBackground, design->ThemeAssetId);
    ShowWhereDrawn(*collectionAbilityIcon, design->EffectAssetId);
    Show(false);
}

void LadderCollectionCellController::Show(bool everybody) {
    crewScrollViewController->Object().SetActive(everybody);
    more->SetActive(!everybody);
    if (everybody) crewScrollViewController->UpdateData(Data()->CollectionCharacterDesigns());
}

void LadderCollectionScrollViewController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    dynamic_cast<LadderCollectionCellController&>(cell).Toggle();
}

void LadderCollectionController::OnStart() {
    const auto& designs = CollectionDesign::AllDesignsList();
    collectionScrollViewController->UpdateData({designs.begin(), designs.end()});
}

}  // namespace Orvane2
