#pragma once
#include "Engine/Canvas/LayeredImage.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

namespace SharedModel {
struct CharacterLookJson;
enum class GenderType : int;
}  // namespace SharedModel

// Where newcomers dress: a page for each part of them, with its colours and all that hangs on the washing line.
namespace Orvane2 {

using SharedModel::CharacterTraitDesign, SharedModel::CharacterTraitType;

// One of the things that one can choose.
class TraitSelectCell : public TenvoEngine::GenericBasicDataDrivenCellController<const CharacterTraitDesign*> {
public:
    virtual void ShowIn(const std::shared_ptr<Engine::Material>& paint) {}  // the present colour
    // After it was chosen, or another one instead: to a place on the figure, or back.
    virtual void Fly(Engine::Object& sky, Engine::Vector2 figure) {}
    static const Core::RecordType& Type();
    void OwnTable() const {}
};

// A piece of paper with a tab. What somebody wears is missing from the line, but for its outline.
class TraitPieceCell : public TraitSelectCell {
public:
    Engine::Handle<Engine::LayeredImage> paper, piece, worn;  // the sheets of its drawing
    void ShowIn(const std::shared_ptr<Engine::Material>& paint) override { piece->SetMaterial(paint); }
    void Fly(Engine::Object& sky, Engine::Vector2 figure) override;
    COMPONENT

protected:
    void UpdateUi(const CharacterTraitDesign* const& trait, int) override;
    void EnableSelectionUi(bool selected) override;
};

class TraitColourSelectCell : public TraitSelectCell {
public:
    Engine::Handle<Engine::Image> traitImage;
    Engine::Handle<Engine::Object> frame;
    COMPONENT

protected:
    void UpdateUi(const CharacterTraitDesign* const& trait, int) override;
    void EnableSelectionUi(bool selected) override { frame->SetActive(selected); }
};

// All of one type that newcomers are offered.
class TraitSelectCellController : public TenvoEngine::GenericBasicDataDrivenController<const CharacterTraitDesign*> {
public:
    CharacterTraitType traitType = CharacterTraitType::None;
    CharacterTraitType colourType = CharacterTraitType::None;  // what colours the pieces
    Engine::Handle<Engine::Object> unnaturalCellContainer;     // odd colours stand apart
    std::function<void(const CharacterTraitDesign&)> OnTraitSelectAction;
    std::function<void(TraitSelectCell&)> Moved;  // somebody put it on, or took it off

    void InitTraits(SharedModel::GenderType gender);
    void SelectTrait(std::optional<int> traitId);  // one that is not offered is none
    void ShowIn(const CharacterTraitDesign& colour);
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT

protected:
    void OnCellUpdated(Engine::Object& cell, const CharacterTraitDesign* const& trait) override;

private:
    std::shared_ptr<Engine::Material> _paint;
};

class CharacterCustomisationPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "CharacterCustomisationPanel";

    Engine::Handle<Engine::Button> confirmButton;
    Engine::Handle<Engine::Object> plate, sky;  // the sky lies above the pages
    std::function<void()> ConfirmPressDel, BackPressDel;
    std::function<Engine::Vector2(CharacterTraitType)> WhereWorn;  // on the screen

    // Writes every choice into the look, and tells of it. Without a look to begin with, chance makes one.
    void InitPanel(SharedModel::GenderType gender, std::shared_ptr<SharedModel::CharacterLookJson> look,
                   bool isByChance, std::function<void()> changed);
    void HandleClose() override { BackPressDel(); }
    void OnConfirmPress() { ConfirmPressDel(); }
    COMPONENT

private:
    std::vector<Engine::Handle<TraitSelectCellController>> Rows() const;
    void UpdateCharacterLook(const CharacterTraitDesign& trait);
    void ShowColour(const CharacterTraitDesign& colour);  // on the pieces that take it
    std::shared_ptr<SharedModel::CharacterLookJson> _playerCharacterLookJson;
    std::function<void()> _changed;
};

}  // namespace Orvane2
