#include "SharedModel/Helpers/CharacterDesignTraitHelper.h"

#include <algorithm>

#include "Core/Random.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "SharedModel/Tags.h"

namespace SharedModel {

using Helper = CharacterDesignTraitHelper;

static Helper::Traits TraitsTagged(std::string_view tag) {
    Helper::Traits traits;
    for (const CharacterTraitDesign* trait : CharacterTraitDesign::AllDesignsList())
        if (Tags::Contains(trait->Tags, tag)) traits.push_back(trait);
    return traits;
}
static const CharacterTraitDesign* AnyOf(const Helper::Traits& traits) {
    return traits.empty() ? nullptr : Core::Random::Any().OneOf(traits);
}

double Helper::GetRarityWeight(Rarity rarity) {
    switch (rarity) {
        case Rarity::Common: return 0.6;
        case Rarity::Elite: return 0.2;
        case Rarity::Unique: return 0.1;
        case Rarity::Epic: return 0.05;
        case Rarity::Hero: return 0.025;
        case Rarity::Special:
        case Rarity::Legendary: return 0.0125;
        default: return 0;
    }
}

bool Helper::IsOffered(const CharacterTraitDesign& trait, GenderType gender) {
    if (!Tags::Contains(trait.Tags, CharacterTraitDesignTags::ON_BOARDING)) return false;
    constexpr std::pair<GenderType, std::string_view> genders[] = {
        {GenderType::Unknown, "unknown"}, {GenderType::Male, "male"}, {GenderType::Female, "female"}};
    bool isForSome = false, isForThis = false;
    for (const auto& [some, tag] : genders)
        if (Tags::Contains(trait.Tags, tag)) isForSome = true, isForThis |= some == gender;
    return isForThis || !isForSome;
}

std::optional<int> CharacterLookJson::* Helper::SlotOf(CharacterTraitType type) {
    using Look = CharacterLookJson;
    switch (type) {
        case CharacterTraitType::Headdress: return &Look::HeaddressCharacterTraitDesignId;
        case CharacterTraitType::Hair: return &Look::HairCharacterTraitDesignId;
        case CharacterTraitType::Eyes: return &Look::EyesCharacterTraitDesignId;
        case CharacterTraitType::Mouth: return &Look::MouthCharacterTraitDesignId;
        case CharacterTraitType::Clothes: return &Look::ClothesCharacterTraitDesignId;
        case CharacterTraitType::Pants: return &Look::PantsCharacterTraitDesignId;
        case CharacterTraitType::Shoes: return &Look::ShoesCharacterTraitDesignId;
        case CharacterTraitType::SkinColor: return &Look::SkinColorCharacterTraitDesignId;
        case CharacterTraitType::EyesColor: return &Look::EyesColorCharacterTraitDesignId;
        case CharacterTraitType::MouthColor: return &Look::MouthColorCharacterTraitDesignId;
        case CharacterTraitType::HairColor: return &Look::HairColorCharacterTraitDesignId;
        case CharacterTraitType::Gloves: return &Look::GlovesCharacterTraitDesignId;
        case CharacterTraitType::Weapon: return &Look::WeaponCharacterTraitDesignId;
        case CharacterTraitType::Head: return &Look::HeadCharacterTraitDesignId;
        case CharacterTraitType::Body: return &Look::BodyCharacterTraitDesignId;
        case CharacterTraitType::Legs: return &Look::LegsCharacterTraitDesignId;
        case CharacterTraitType::BackDeco: return &Look::BackDecoCharacterTraitDesignId;
        default: return nullptr;
    }
}

void Helper::InsertToCharacterLookJson(CharacterLookJson& look, const CharacterTraitDesign& trait) {
    const auto slot = SlotOf(trait.CharacterTraitType);
    if (!slot) throw Core::ArgumentError("Unsupported Trait Type");
    look.*slot = trait.Id;
}

void Helper::RandomiseTrait(const CharacterDesign& design, CharacterLookJson& look, CharacterTraitType type,
                            const Traits& candidates) {
    RandomiseTrait(design, look, type, candidates, Core::Random::Any().NextDouble());
}

void Helper::RandomiseTrait(const CharacterDesign& design, CharacterLookJson& look, CharacterTraitType type,
                            const Traits& candidates, double r) {
    Traits fitting;
    Rarity picked = Rarity::Common;
    for (const CharacterTraitDesign* trait : candidates) {
        if (trait->CharacterTraitType != type) continue;
        if (Tags::Contains(trait->Tags, "male") && design.GenderType != GenderType::Male) continue;
        if (Tags::Contains(trait->Tags, "female") && design.GenderType != GenderType::Female) continue;
        fitting.push_back(trait);
        // The rarest rarity that the chance reaches.
        const double weight = GetRarityWeight(trait->Rarity);
        if (r <= weight && weight < GetRarityWeight(picked)) picked = trait->Rarity;
    }
    if (fitting.size() > 1) std::erase_if(fitting, [=](const auto* trait) { return trait->Rarity != picked; });
    if (const CharacterTraitDesign* trait = AnyOf(fitting)) InsertToCharacterLookJson(look, *trait);
}

std::string Helper::GetRandomName(const CharacterDesign* design) {
    const GenderType gender = design ? design->GenderType : GenderType::Unknown;
    if (gender != GenderType::Male && gender != GenderType::Female) return "";
    const CharacterTraitDesign* name = AnyOf(TraitsTagged(gender == GenderType::Male ? "malename" : "femalename"));
    return name ? name->TraitName.Value() : "";
}

CharacterLookJson Helper::BuildCharacterLookJsonForDesign(int characterDesignId) {
    CharacterLookJson look;
    const CharacterDesign* design = CharacterDesign::FindById(characterDesignId);
    if (!design || design->Tags.IsNullOrEmpty()) return look;
    const Traits candidates = design->ListMatchCharacterTraitDesigns();
    std::vector<CharacterTraitType> done;
    for (const CharacterTraitDesign* trait : candidates) {
        const CharacterTraitType type = trait->CharacterTraitType;
        // Pets, drones and names may share a tag with the crew member, but are no part of its look.
        if (!Helper::SlotOf(type) || std::ranges::count(done, type)) continue;
        done.push_back(type);
        RandomiseTrait(*design, look, type, candidates);
    }
    return look;
}

CharacterLookJson Helper::BuildCharacterLookJson(int characterDesignId) {
    CharacterLookJson look = BuildCharacterLookJsonForDesign(characterDesignId);
    if (const CharacterDesign* design = CharacterDesign::FindById(characterDesignId))
        BuildFacialCharacterLookJson(look, *design);
    return look;
}

namespace {
struct FacePart {
    CharacterTraitType Type;
    std::string_view Tag, ExcludingTag;
};
}  // namespace
static constexpr FacePart face[] = {{CharacterTraitType::Hair, "hair", "nohair"},
                                    {CharacterTraitType::Eyes, "eyes", "noeyes"},
                                    {CharacterTraitType::Mouth, "mouth", "nomouth"}};
static bool Lacks(const CharacterLookJson& look, const CharacterDesign& design, const FacePart& part) {
    return !(look.*Helper::SlotOf(part.Type)) && !Tags::Contains(design.Tags, part.ExcludingTag);
}

void Helper::BuildFacialCharacterLookJson(CharacterLookJson& look, const CharacterDesign& design) {
    if (design.Tags.IsNullOrEmpty()) return;
    for (const FacePart& part : face)
        if (Lacks(look, design, part)) RandomiseTrait(design, look, part.Type, TraitsTagged(part.Tag));
}

bool Helper::ShouldRecreateFace(const CharacterLookJson& look, const CharacterDesign& design) {
    return std::ranges::any_of(face, [&](const FacePart& part) { return Lacks(look, design, part); });
}

// ---- Named, but read by nobody ----

Rarity Helper::GetRarityByRandom(double r, const std::set<Rarity>& rarities) {
    if (rarities.empty()) return Rarity::Common;
    std::vector<Rarity> rarestFirst(rarities.begin(), rarities.end());
    std::ranges::stable_sort(rarestFirst, {}, GetRarityWeight);
    const auto found = std::ranges::find_if(rarestFirst, [=](Rarity rarity) { return GetRarityWeight(rarity) >= r; });
    return found == rarestFirst.end() ? rarestFirst.back() : *found;
}

}  // namespace SharedModel
