#pragma once
#include "Core/Record.h"

// Which sounds belong together: records that JSON files in content/sounds hold. Sounds are named by their keys.
namespace Orvane2 {

// The events of the game that have a list of sounds, of which one is played.
ENUM(AudioType, ConstructionBotIdle, ConstructionBotMove, ConstructionBotWeld, ConstructionBotEmote, RoomDestroy,
     RoomRepair, RoomBuildConfirm, RoomBuildInProgress, RoomBuildComplete, RoomBuildDenied, RoomUpgradeConfirm,
     RoomUpgradeInProgress, RoomUpgradeComplete, RoomPickup, RoomMoveAllowed, RoomMoveNotAllowed, ShieldHit, ShieldDown,
     ShieldUp, ShipUpgradeBegin, ShipUpgradeInProgress, ShipUpgradeCompleteStart, ShipUpgradeCompleteEnd, ResearchBegin,
     ResearchInProgress, ResearchComplete, SmallExplosion, MediumExplosion, FinalExplosion, DestroyBegin, DestroyEnd,
     MissileRearm, BattleChangeAmmoGeneric, BattleChangePOV, BattleEnergyAllocDecrease, BattleEnergyAllocIncrease,
     BattleEnergyAllocDenied, BattleEnergyAllocSelect, BattleWeaponLockOn, BattleWeaponSelect, OxygenEmpty, OxygenLow,
     CharacterFootstep, ShipAmbienceLarge, ShipAmbienceMedium, ShipAmbienceSmall, PickupCrystal, PickupGas,
     IncreaseResourceCrystal, IncreaseResourceGas, PickupCrystalAppears, PickupGasAppears, ElevatorActivate,
     ElevatorLoop, ElevatorStop, BathroomDoorOpen, BathroomDoorStop, LobbyCameraFade, LobbyPerspectiveChange,
     LobbySmallDoorMoveClose, LobbySmallDoorStopClose, LobbySmallDoorMoveOpen, LobbySmallDoorStopOpen, ShipTravelStart,
     ShipTravelLoop, ShipTravelStop, ShipZoomXrayIn, ShipZoomXrayOut, UICharacterCloseMenu, UICharacterOpenMenu,
     UICharacterDeselect, UICharacterPickup, UICharacterPutDown, UICharacterSelect, UICharacterStore, UIDialogueClose,
     UIDialogueContinue, UIDialogueOpen, UIDialoguePrompt, UIDialogueSelect, UIDialogueSkip, UIDialoguePopupClose,
     UIDialoguePopupContinue, UIDialoguePopupOpen, UIDialoguePopupScroll, UIGeneralClick, UIGeneralCloseOptionsMenu,
     UIGeneralOpenOptionsMenu, UIGeneralConfirm, UIGeneralSelect, UIGeneralCancel, UIGeneralChangeTab,
     UIGeneralChangeTabSmall, UIGeneralConfirmAndClose, UIGeneralDenied, UIGeneralSelection, UIHudClick, UIHudConfirm,
     UIHudOpen, UIHudSelect, UIHudClose, ObjectiveCompleteClick, ObjectiveCompleteRewardPopupClose,
     ObjectiveCompleteRewardPopupOpen, UIMenuBack, UIMenuChangeTab, UIMenuChangeTabSmall, UIMenuClosePopup,
     UIMenuConfirm, UIMenuDenied, UIMenuForward, UIMenuOpenMenu, UIMenuSelect, UIStarMapClose, UIStarMapClosePlanet,
     UIStarMapOpen, UIStarMapOpenPlanet, UIStarMapStartTravel, StarLit)

struct SoundManagerObject {
    Orvane2::AudioType AudioType{};
    std::vector<std::string> SoundEffects;
    RECORD
};

// A file of them, below a folder named "soundmanager".
struct SoundLists {
    std::vector<SoundManagerObject> Lists;
    RECORD
};

// Of one kind of shot.
struct MissileSoundManager {
    std::vector<std::string> FireSoundEffects, FireRepeatSoundEffects, FireFinishSoundEffects, HitSoundEffects,
        RearmSoundEffects;
    RECORD
};

}  // namespace Orvane2
