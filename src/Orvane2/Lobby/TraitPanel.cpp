#include "Orvane2/Lobby/TraitPanel.h"

#include <algorithm>
#include <glm/common.hpp>

#include "Core/Random.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Figures/FigureSheet.h"
#include "Engine/Template.h"
#include "Engine/Tween.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Helpers/SpriteHelper.h"
#include "SharedModel/Helpers/CharacterDesignTraitHelper.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Tags.h"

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
    MEMBERS(plate, confirmButton, sky)
    ACTION(OnConfirmPress)
END

// ---- One thing ----

static std::shared_ptr<Engine::Material> PaintOf(const CharacterTraitDesign& colour) {
    static const Engine::ShaderProperty change("_Change");
    const Engine::Color by = ColorHelper::ChangeBy(*colour.Color);
    return std::make_shared<Engine::Material>(Engine::Material{"Recolour", {{change, {by.R, by.G, by.B, 1}}}});
}

constexpr Engine::Vector2 PictureSize(16, 20);

void TraitPieceCell::UpdateUi(const CharacterTraitDesign* const& trait, int) {
    const Core::Text icon = TryGetIcon(*trait);
    for (const auto& sheet : {paper, piece, worn}) sheet->SetPicture(icon, PictureSize);
    if (trait->Color) ShowIn(PaintOf(*trait));
}

void TraitPieceCell::EnableSelectionUi(bool selected) {
    for (const auto& sheet : {paper, piece}) sheet->Object().SetActive(!selected);
    worn->Object().SetActive(selected);
}

// The list would cut it off, so a copy flies. What comes back hangs there once it has arrived.
void TraitPieceCell::Fly(Engine::Object& sky, Engine::Vector2 figure) {
    constexpr double Time = 0.35;
    constexpr float WornSize = 1.6f;
    Engine::Object& copy = Engine::TemplateLink("Lobby/TraitPaper")->Instantiate(&sky);
    copy.SetSize(paper->Object().Rectangle().Size());
    const auto sheets = copy.GetAllInChildren<Engine::LayeredImage>();
    for (const auto& sheet : sheets) sheet->SetPicture(paper->Picture(), PictureSize);
    sheets.back()->SetMaterial(piece->Material());
    for (const auto& sheet : {paper, piece}) sheet->Object().SetActive(false);

    const Engine::Vector2 peg(sky.ToLocal(paper->Object().WorldPosition()));
    const float from = IsSelected() ? 0 : 1;
    Engine::Tween::Value(
        from, 1 - from, Time,
        [&copy, peg, figure](float way) {
            copy.SetPosition({glm::mix(peg, figure, way), 0});
            copy.SetScale(Engine::Vector3(glm::mix(1.0f, WornSize, way)));
            copy.Get<Engine::CanvasGroup>()->SetAlpha(std::min(4 * (1 - way), 1.0f));
        },
        &copy)
        .OnComplete([&copy, cell = Engine::Handle<TraitPieceCell>(this)] {
            copy.Destroy();
            if (cell) cell->EnableSelectionUi(cell->IsSelected());
        });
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
    _paint = PaintOf(colour);
    for (const auto& cell : allCells)
        if (cell) cell->Get<TraitSelectCell>()->ShowIn(_paint);
}

void TraitSelectCellController::OnCellUpdated(Engine::Object& cell, const CharacterTraitDesign* const& trait) {
    if (_paint) cell.Get<TraitSelectCell>()->ShowIn(_paint);
    if (unnaturalCellContainer && SharedModel::Tags::Contains(trait->Tags, "unnatural"))
        cell.SetParent(unnaturalCellContainer.TryGet(), false);
}

void TraitSelectCellController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    const Engine::Handle<Engine::Object> before = GetCellAtDataIndex(CurSelectedIndex);
    if (before == &cell.Object()) return;
    GenericBasicDataDrivenController::CellClicked(cell);
    OnTraitSelectAction(*dynamic_cast<TraitSelectCell&>(cell).Data());
    Moved(dynamic_cast<TraitSelectCell&>(cell));
    if (before) Moved(*before->Get<TraitSelectCell>());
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
        row->Moved = [this](TraitSelectCell& cell) {
            cell.Fly(*sky, Engine::Pointers::PointOn(*sky, WhereWorn(cell.Data()->CharacterTraitType)));
        };
        row->InitTraits(gender);
        std::optional<int>& worn = (*_playerCharacterLookJson).*slot;
        const auto offered = row->CellDatas();
        if (isByChance && !offered.empty()) worn = Core::Random::Any().OneOf(offered)->Id;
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
