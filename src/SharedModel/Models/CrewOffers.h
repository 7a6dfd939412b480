#pragma once
#include "SharedModel/BaseModel.h"

// What the server tells of hiring, merging and training crew members, and of stickers.
namespace SharedModel {

struct Character;

ENUM(StickerType, Character = 0, ItemSticker = 1)

// One entry of a crew member's training record.
struct Training {
    Training() = default;
    Training(int characterStatDesignId, int seconds) : CharacterStatDesignId(characterStatDesignId), Seconds(seconds) {}

    int CharacterStatDesignId = 0;
    int Seconds = 0;  // into the training
    RECORD
};

// Two crew members that give a third when merged.
struct Prestige {
    int CharacterDesignId1 = 0, CharacterDesignId2 = 0, ToCharacterDesignId = 0;
    RECORD
};

struct DrawCharacterRate {
    int CharacterDesignId = 0;
    Text CharacterDesignName;
    Text DrawName;
    Text Rate;
    RECORD
};

struct Sticker {
    Text Name = "";
    Text Image = "";
    bool IsAvailable = false;
    SharedModel::StickerType StickerType = SharedModel::StickerType::Character;
    int StickerDesignId = 0;
    RECORD
};

// ---- Named, but read by nobody ----

struct BuyDailyCharacter {
    Text ErrorMessage;
    std::shared_ptr<SharedModel::Character> Character;
    RECORD
};

}  // namespace SharedModel
