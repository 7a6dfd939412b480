#pragma once
#include "Core/Record.h"

namespace SharedModel {

using Core::Text;

// How a crew member looks: the trait design that fills each slot of its figure. An absent one leaves the slot bare.
struct CharacterLookJson {
    std::optional<int> HeaddressCharacterTraitDesignId, HairCharacterTraitDesignId, HairColorCharacterTraitDesignId;
    std::optional<int> EyesCharacterTraitDesignId, EyesColorCharacterTraitDesignId;
    std::optional<int> MouthCharacterTraitDesignId, MouthColorCharacterTraitDesignId;
    std::optional<int> SkinColorCharacterTraitDesignId;
    std::optional<int> ClothesCharacterTraitDesignId, PantsCharacterTraitDesignId, ShoesCharacterTraitDesignId;
    std::optional<int> GlovesCharacterTraitDesignId, WeaponCharacterTraitDesignId;
    std::optional<int> DroneCharacterTraitDesignId, PetCharacterTraitDesignId;
    std::optional<int> HeadCharacterTraitDesignId, BodyCharacterTraitDesignId, LegsCharacterTraitDesignId;
    std::optional<int> HairColorHue, EyesColorHue, SkinColorHue;
    std::optional<int> BackDecoCharacterTraitDesignId;
    RECORD
};

// One player of a device, as the sign-in screen lists them.
struct CharacterProfile {
    Text Name = "";
    Text ProfileImage = "";
    bool HasCharacter = false;
    int CharacterDesignId = 0;
    RECORD
};

}  // namespace SharedModel
