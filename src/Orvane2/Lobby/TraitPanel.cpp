#include "Orvane2/Lobby/TraitPanel.h"

#include <algorithm>

#include "Core/Random.h"
#include "Engine/Figures/FigureSheet.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Helpers/SpriteHelper.h"
#include "SharedModel/Helpers/CharacterDesignTraitHelper.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"

namespace Orvane2 {

using SharedModel::CharacterDesignTraitHelper, SharedModel::CharacterLookJson;

DESCRIBE(TraitSelectCell, TenvoEngine::BasicDataDrivenCell)
END
DESCRIBE_COMPONENT(TraitPieceCell, TraitSelectCell)
    MEMBERS(paper, piece, worn)
END
DESCRIBE_COMPONENT(TraitColourSelectCell, TraitSelectCell)
    MEMBERS(traitImage, frame)
END
DESCRIBE_COMPONENT(TraitSelectCellController, TenvoEngine::BasicDataDrivenPanel)
    MEMBERS(traitType, colourType, unnaturalCellContainer)
END
DESCRIBE_COMPONENT(CharacterCustomisationPanel, TenvoEngine::MenuPanel)
    MEMBERS(confirmButton)
    ACTION(OnConfirmPress)
END

// ---- One thing ----

void TraitPieceCell::UpdateUi(const CharacterTraitDesign* const& trait, int) {
    constexpr Engine::Vector2 Size(16, 20);
    const Core::Text icon = TryGetIcon(*trait);
    for (const auto& sheet : {paper, piece, worn}) sheet->SetPicture(icon, Size);
}

void TraitPieceCell::EnableSelectionUi(bool selected) {
    for (const auto& sheet : {paper, piece}) sheet->Object().SetActive(!selected);
    worn->Object().SetActive(selected);
}

// What the people of this world look like before somebody chooses.
static Engine::Color BaseColourOf(CharacterTraitType type) {
    switch (type) {
        case CharacterTraitType::SkinColor: return ORVColor::SkinBaseColour;
        case CharacterTraitType::EyesColor: return ORVColor::EyeBaseColour;
        case CharacterTraitType::MouthColor: return ORVColor::MouthBaseColour;
        case CharacterTraitType::HairColor: return ORVColor::HairBaseColour;
        default: return {0, 0, 0, 0};
    }
}

static std::optional<Engine::Color> ColourOf(const CharacterTraitDesign& trait) {
    if (!ColorHelper::IsColorChanged(trait.Color ? &*trait.Color : nullptr)) return std::nullopt;
    return Recoloured(BaseColourOf(trait.CharacterTraitType), ColorHelper::ChangeBy(*trait.Color));
}

void TraitColourSelectCell::UpdateUi(const CharacterTraitDesign* const& trait, int) {
    if (const auto colour = ColourOf(*trait)) traitImage->SetColor(*colour);
}

// ---- All of a type ----

void TraitSelectCellController::InitTraits(SharedModel::GenderType gender) {
    std::vector<const CharacterTraitDesign*> offered;
    for (const CharacterTraitDesign* const trait : CharacterTraitDesign::AllDesignsList())
        if (trait->CharacterTraitType == traitType && CharacterDesignTraitHelper::IsOffered(*trait, gender))
            offered.push_back(trait);
    // From light to dark, and hair from red to ash.
    std::ranges::stable_sort(offered, std::greater(), [this](const CharacterTraitDesign* trait) {
        if (!trait->Color) return -1.0f;
        return traitType == CharacterTraitType::HairColor ? ColourOf(*trait)->R : trait->Color->Brightness;
    });
    CurSelectedIndex = -1;
    UpdateData(std::move(offered));
}

void TraitSelectCellController::SelectTrait(std::optional<int> traitId) {
    const auto traits = CellDatas();
    const auto found = std::ranges::find(traits, traitId, [](const auto* trait) { return std::optional(trait->Id); });
    CurSelectedIndex = found == traits.end() ? -1 : static_cast<int>(found - traits.begin());
    SafeReloadData();
}

void TraitSelectCellController::ShowIn(const CharacterTraitDesign& colour) {
    static const Engine::ShaderProperty change("_Change");
    const Engine::Color by = ColorHelper::ChangeBy(*colour.Color);
    _paint = std::make_shared<Engine::Material>(Engine::Material{"Recolour", {{change, {by.R, by.G, by.B, 1}}}});
    for (const auto& cell : allCells)
        if (cell) cell->Get<TraitSelectCell>()->ShowIn(_paint);
}

void TraitSelectCellController::OnCellUpdated(Engine::Object& cell, const CharacterTraitDesign* const& trait) {
    if (_paint) cell.Get<TraitSelectCell>()->ShowIn(_paint);
    if (unnaturalCellContainer && trait->HasTag("unnatural")) cell.SetParent(unnaturalCellContainer.TryGet(), false);
}

void TraitSelectCellController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    GenericBasicDataDrivenController::CellClicked(cell);
    OnTraitSelectAction(*dynamic_cast<TraitSelectCell&>(cell).Data());
}

// ---- All of them ----

std::vector<Engine::Handle<TraitSelectCellController>> CharacterCustomisationPanel::Rows() const {
    return Object().GetAllInChildren<TraitSelectCellController>(true);  // also on the pages that do not show
}

void CharacterCustomisationPanel::InitPanel(SharedModel::GenderType gender, std::shared_ptr<CharacterLookJson> look,
                                            bool isByChance, std::function<void()> changed) {
    _playerCharacterLookJson = std::move(look);
    _changed = std::move(changed);
    for (const auto& row : Rows()) {
        const auto slot = CharacterDesignTraitHelper::SlotOf(row->traitType);
        if (!slot) continue;  // a page without colours, or without pieces
        row->OnTraitSelectAction = [this](const CharacterTraitDesign& trait) { UpdateCharacterLook(trait); };
        row->InitTraits(gender);
        std::optional<int>& worn = (*_playerCharacterLookJson).*slot;
        const auto offered = row->CellDatas();
        const bool hidesHair = row->traitType == CharacterTraitType::Headdress;
        if (isByChance && !hidesHair && !offered.empty()) worn = Core::Random::Any().OneOf(offered)->Id;
        row->SelectTrait(worn);
        if (const auto* const trait = CharacterTraitDesign::FindById(worn)) ShowColour(*trait);
    }
    _changed();
}

void CharacterCustomisationPanel::UpdateCharacterLook(const CharacterTraitDesign& trait) {
    CharacterDesignTraitHelper::InsertToCharacterLookJson(*_playerCharacterLookJson, trait);
    ShowColour(trait);
    _changed();
}

void CharacterCustomisationPanel::ShowColour(const CharacterTraitDesign& colour) {
    if (!colour.Color) return;
    for (const auto& row : Rows())
        if (row->colourType == colour.CharacterTraitType) row->ShowIn(colour);
}

}  // namespace Orvane2
