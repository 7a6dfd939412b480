#include "Orvane2/Characters/CharacterAtlasController.h"

#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "SharedModel/Helpers/CharacterDesignTraitHelper.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Tags.h"
#include "TenvoEngine/Effects/ShaderController.h"

namespace Orvane2 {

using SharedModel::CharacterLookJson, SharedModel::CharacterTraitDesign, SharedModel::CharacterTraitType;
using TenvoEngine::ShaderController;

DESCRIBE_COMPONENT(CharacterAtlasController, Engine::Component)
    MEMBERS(HeadOnly)
END

static std::optional<int> CharacterLookJson::* FieldOf(CharacterTraitType type) {
    switch (type) {
        case CharacterTraitType::Drone: return &CharacterLookJson::DroneCharacterTraitDesignId;
        case CharacterTraitType::Pet: return &CharacterLookJson::PetCharacterTraitDesignId;
        default: return SharedModel::CharacterDesignTraitHelper::SlotOf(type);
    }
}

void CharacterAtlasController::SetFigureOf(const SharedModel::CharacterDesign& design) {
    struct Kind {
        std::string_view Figure, Build;
    };
    static constexpr Kind kinds[] = {{"Human", ""},        {"Worm", ""},       {"Special", ""},
                                     {"Human", "bighead"}, {"Human", "robot"}, {"Critter", ""}};
    const auto kind = static_cast<size_t>(design.SkeletonType);
    auto [figure, build] = kinds[kind < std::size(kinds) ? kind : 0];  // a host may send one that came later
    for (const std::string_view own : {"tall", "heavy", "small"})
        if (SharedModel::Tags::Contains(design.Tags, own)) build = own;
    Figure().SetFigure(figure, build);
}

void CharacterAtlasController::Show(SharedModel::Character& character) {
    SetFigureOf(SharedModel::OrBlank(character.CharacterDesign()));
    ShowLook(character);
}

void CharacterAtlasController::ShowLook(SharedModel::Character& character) {
    const SharedModel::CharacterDesign* const design = character.CharacterDesign();
    if (!character.CharacterLookJson && design)
        character.CharacterLookJson = std::make_shared<CharacterLookJson>(design->BuildCharacterLookJsonForDesign());
    if (character.CharacterLookJson) InitCharacter(*character.CharacterLookJson);
}

void CharacterAtlasController::InitCharacter(const CharacterLookJson& look) {
    _look = look;
    Dress();
}

void CharacterAtlasController::AddOverrideTrait(CharacterTraitType type, int traitId) {
    if (const auto field = FieldOf(type)) _override.*field = traitId;
    Dress();
}

void CharacterAtlasController::RemoveOverrideTrait(CharacterTraitType type) {
    if (const auto field = FieldOf(type)) (_override.*field).reset();
    Dress();
}

Engine::Figure& CharacterAtlasController::Figure() const { return *Object().Get<Engine::Figure>(); }

// The line is drawn below the figure itself, so that only its outer half shows.
void CharacterAtlasController::SetOutlineEnable(bool enable) {
    static const auto outline = std::make_shared<Engine::Material>(
        Engine::Material{"Effects",
                         {{ShaderController::RiggedOutlineWidth, Engine::Vector4(0.4f)},
                          {ShaderController::OuterOutlineColorColor, {0.96f, 0.72f, 0.25f, 1}}}});
    if (Engine::StageGraphic* const graphic = Object().Get<Engine::StageGraphic>())
        graphic->SetMaterials(enable ? std::vector{outline, {}} : std::vector<std::shared_ptr<Engine::Material>>());
}

void CharacterAtlasController::SetEffect(Engine::ShaderProperty effect, float strength) {
    Engine::StageGraphic* const graphic = Object().Get<Engine::StageGraphic>();
    if (graphic && strength != 0) graphic->SetValue(effect, Engine::Vector4(strength));
    else if (graphic) graphic->ClearValue(effect);
}

// Later ones take the place of earlier ones in the same slot; colours come last.
void CharacterAtlasController::Dress() {
    static constexpr CharacterTraitType head[] = {CharacterTraitType::Head, CharacterTraitType::Hair,
                                                  CharacterTraitType::Eyes, CharacterTraitType::Mouth,
                                                  CharacterTraitType::Headdress};
    static constexpr CharacterTraitType whole[] = {
        CharacterTraitType::Body,      CharacterTraitType::Head,    CharacterTraitType::Legs,
        CharacterTraitType::Hair,      CharacterTraitType::Eyes,    CharacterTraitType::Mouth,
        CharacterTraitType::Headdress, CharacterTraitType::Clothes, CharacterTraitType::Pants,
        CharacterTraitType::Shoes,     CharacterTraitType::Gloves,  CharacterTraitType::BackDeco,
        CharacterTraitType::Weapon,    CharacterTraitType::Drone,   CharacterTraitType::Pet};
    static constexpr CharacterTraitType colors[] = {CharacterTraitType::SkinColor, CharacterTraitType::EyesColor,
                                                    CharacterTraitType::HairColor, CharacterTraitType::MouthColor};
    Engine::Skeleton& skeleton = Figure().Skeleton();
    const Engine::SkeletonData& data = skeleton.Data();
    const auto traitOf = [&](CharacterTraitType type) {
        const auto field = FieldOf(type);
        return CharacterTraitDesign::FindById(_override.*field ? _override.*field : _look.*field);
    };
    const auto skin = std::make_shared<Engine::Skin>("Equips");
    if (const auto plain = data.FindSkin(HeadOnly ? "Head" : "Default")) skin->Add(*plain);
    const auto wear = [&](std::string_view slot, std::shared_ptr<const Engine::FigureAtlas> atlas, std::string region) {
        const int index = data.FindSlot(slot);
        if (index < 0 || !atlas || !atlas->Has(region)) return false;
        skin->Set(index, std::string(slot),
                  std::make_shared<Engine::Attachment>(
                      Engine::Attachment{std::string(slot), std::move(atlas), std::move(region)}));
        return true;
    };
    std::vector<std::pair<std::string_view, const SharedModel::ColorJson*>> colored;
    const auto dress = [&](std::span<const CharacterTraitType> types) {
        for (const CharacterTraitType type : types) {
            const CharacterTraitDesign* const trait = traitOf(type);
            const SharedModel::Asset* const asset = trait ? trait->AtlasAssetDesign() : nullptr;
            if (!asset) continue;
            const auto atlas = Engine::FigureAtlas::Find(asset->AssetDesignName.Value());
            const SharedModel::ColorJson* const color = trait->Color ? &*trait->Color : nullptr;
            for (const SharedModel::SlotJson& slot : trait->Slots)
                if (wear(slot.SlotName.Value(), atlas, slot.RiggedAssetPath.Value()) &&
                    ColorHelper::IsColorChanged(color))
                    colored.emplace_back(slot.SlotName.Value(), color);
        }
    };
    // People who wear nothing have their underclothes. Those whose whole body is a trait need none.
    if (!HeadOnly && !traitOf(CharacterTraitType::Body))
        for (const std::string_view slot :
             {"clothes", "clothes_sleeve_L", "clothes_sleeve_R", "clothes_pants_L", "clothes_pants_R"})
            wear(slot, Engine::FigureAtlas::Find("HumanParts"), std::string(slot) + " holder");
    if (HeadOnly) dress(head);
    else dress(whole);
    for (const CharacterTraitType type : colors)
        if (const CharacterTraitDesign* const trait = traitOf(type); trait && trait->Color)
            for (const SharedModel::SlotJson& slot : trait->Slots)
                colored.emplace_back(slot.SlotName.Value(), &*trait->Color);
    skeleton.SetSkin(skin);
    skeleton.SetSlotsToSetupPose();
    for (const auto& [slot, color] : colored) skeleton.SetSlotColor(data.FindSlot(slot), ColorHelper::ChangeBy(*color));
}

// ---- Movements ----

static void Prepare(const std::shared_ptr<Engine::TrackEntry>& entry, const CharacterAnimationConfig& config) {
    if (!entry) return;
    entry->AnimationEnd += config.AnimationEndTime;
    const auto tell = [](Core::Event<Engine::TrackEntry&>& event, const std::function<void()>& listener) {
        if (listener) event.Add([listener](Engine::TrackEntry&) { listener(); });
    };
    tell(entry->Started, config.OnStart);
    tell(entry->Ended, config.OnEnd);
    tell(entry->Completed, config.OnComplete);
    if (config.OnEvent)
        entry->Happened.Add(
            [listener = config.OnEvent](Engine::TrackEntry&, const std::string& name) { listener(name); });
}

void CharacterAtlasController::SetSkeletonAnimation(std::string_view name, const CharacterAnimationConfig& config) {
    Prepare(Figure().AnimationState().Set(config.TrackIndex, name, config.AnimationLoop), config);
}

void CharacterAtlasController::AddSkeletonAnimation(std::string_view name, const CharacterAnimationConfig& config) {
    Engine::AnimationState& state = Figure().AnimationState();
    const auto current = state.Current(config.TrackIndex);
    Prepare(state.Add(config.TrackIndex, name, config.AnimationLoop, current ? current->AnimationEnd : 0), config);
}

void CharacterAtlasController::SetPace(float speed) {
    const auto current = Figure().AnimationState().Current(0);
    const float stride = current && current->Animation ? Figure().Skeleton().Stride(*current->Animation) : 0;
    if (stride > 0) current->TimeScale = speed / stride;
}

bool CharacterAtlasController::GetPlayingAnimation(std::string_view name, int track) const {
    const auto current = Figure().AnimationState().Current(track);
    return current && current->Name() == name;
}

float CharacterAtlasController::GetCurrentAnimationDuration(int track) const {
    const auto current = Figure().AnimationState().Current(track);
    return current ? current->Duration : 0;
}

// ---- Named, but read by nobody ----

void CharacterAtlasController::UpdateCharacterByTraitDesignId(CharacterTraitType type, std::optional<int> traitId) {
    if (const auto field = FieldOf(type)) _look.*field = traitId;
    Dress();
}

}  // namespace Orvane2
