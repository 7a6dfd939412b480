#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// What a step of the tutorial waits for.
ENUM(TutorialGuideActionType, None = 0, ClickMainSceneShop = 1, ClickSubSystem = 2, ClickShopWeapon = 3,
     SelectMiningLaser = 4, ClickShopPurchase = 5, PlacePurchasedRoom = 6, CollectMiningLaserMineral = 7,
     StartTrainingBattle = 8, SwitchBattleSceneToOwnShip = 9, SwitchBattleSceneToEnemyShip = 10,
     PowerUpMiningLaser = 11, ChooseTargetForMiningLaser = 12, GoToSystemView = 13, SelectBattleTrainingMission = 14,
     HighlightPVPUI = 15, HighlightPVPRooms = 16, HighlightPVPReactor = 17, HighlightPVPMineralMiningLaser = 18,
     HighlightPVPPowerIncrease = 19, HighlightPVPSelectMineralMiningLaser = 20, HighlightCharacter = 21,
     SelectLevelUp = 22, SelectStatIncrease = 23, LevelUpConfirm = 24, OpenLevelUpPanel = 25, SelectBedroom = 26,
     OpenRoomPanel = 27, UpgradeRoom = 28, SelectStarbar = 29, SelectDrawDrink = 30, SelectNewCrew = 31,
     DragCrewToMiningLaser = 32, StartPVPMatchmaking = 33, PVPSelectPlayerCharacter = 34,
     PVPSelectCharacterDestination = 35, StartPVPBattle = 36, BedroomUpgradingHighlight = 37, SelectShipyard = 38,
     SelectShipUpgrade = 39, ReturnToShipView = 40, OpenAchievementPanel = 41, CollectAchievement = 42,
     QuickTaskCell = 43)
// The screen on which it waits.
ENUM(TargetMenuPanel, MainScene = 0, ShopMenuPanel = 1, ShopRoomMenuPanel = 2, BattleOwnShip = 3, BattleEnemyShip = 4,
     BattleRoomControlMenu = 5, BattleCharacterControlMenu = 6, CharacterProfilePanel = 7, RoomProfileMenuPanel = 8,
     DrinksMenuPanel = 9, MatchMakingMenuPanel = 10, ShipYardMenuPanel = 11, LadderMenuPanel = 12, Alert = 100,
     None = 996, Fake3 = 997, Fake2 = 998, Fake1 = 999)

// A part of the interface that is closed until the player meets a requirement.
struct UiBlockDesign : DesignRecord {
    Text UiBlockName = "";
    Text RequirementString = "";
    SharedModel::TutorialGuideActionType TutorialGuideActionType = SharedModel::TutorialGuideActionType::None;
    SharedModel::TargetMenuPanel TargetMenuPanel = SharedModel::TargetMenuPanel::MainScene;
    RECORD
};

}  // namespace SharedModel
