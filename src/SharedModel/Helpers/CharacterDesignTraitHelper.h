#pragma once
#include <optional>
#include <set>

#include "SharedModel/Models/ItemTypes.h"

namespace SharedModel {

struct CharacterDesign;
struct CharacterLookJson;
struct CharacterTraitDesign;
enum class CharacterTraitType : int;
enum class GenderType : int;

// Words that trait designs are tagged with.
struct CharacterTraitDesignTags {
    // Only for a player's first crew member.
    static constexpr std::string_view ON_BOARDING = "onboarding";
};

// Dresses a new crew member by chance: one trait for each slot of its look, rare ones seldom.
struct CharacterDesignTraitHelper {
    using Traits = std::vector<const CharacterTraitDesign*>;

    static double GetRarityWeight(Rarity rarity);
    // Whether a newcomer of that gender can choose it.
    static bool IsOffered(const CharacterTraitDesign& trait, GenderType gender);
    // Where a look keeps a trait; null for one that crew are not born with.
    static std::optional<int> CharacterLookJson::* SlotOf(CharacterTraitType type);
    // Fails on a trait that is no part of a look.
    static void InsertToCharacterLookJson(CharacterLookJson& look, const CharacterTraitDesign& trait);
    static void RandomiseTrait(const CharacterDesign& design, CharacterLookJson& look, CharacterTraitType type,
                               const Traits& candidates, double r);
    static void RandomiseTrait(const CharacterDesign& design, CharacterLookJson& look, CharacterTraitType type,
                               const Traits& candidates);
    static std::string GetRandomName(const CharacterDesign* design);
    static CharacterLookJson BuildCharacterLookJsonForDesign(int characterDesignId);
    // With hair, eyes and a mouth.
    static CharacterLookJson BuildCharacterLookJson(int characterDesignId);
    static void BuildFacialCharacterLookJson(CharacterLookJson& look, const CharacterDesign& design);
    static bool ShouldRecreateFace(const CharacterLookJson& look, const CharacterDesign& design);

    // ---- Named, but read by nobody ----
    // The rarest one whose weight reaches the chance `r`, which lies from 0 to below 1.
    static Rarity GetRarityByRandom(double r, const std::set<Rarity>& rarities);
};

}  // namespace SharedModel
