#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

ENUM(AuditType, LogIn = 1, ForgotPassword, ChangeUsername, AddSingleReward, AddAllianceReward, AddTopPlayersReward,
     ChangeCharacter, Korrin, InspectShip, RejectBattle, CollectReward, Character, ItemChanged, IapInit, IapFinished,
     DailyAction, Challenge, UpgradeShip, Room, Points, AllianceScore, ActivateScratchy, ItunesPostback, ConsumeItem,
     Security, PlaceBet, GoogleAnalytics, CommunityManager, VIPReceivedScratchy, RewardStore, ContributorReward,
     KorrinPurchaseIssue, PingPong, DesignUpdate, DesignCreate, DesignDelete, PlayerBanned, DesignApprove, DesignReview,
     DesignDependencyReview, DesignCopy, GoogleNotification, DesignRevert, DesignDeleteReview, MissionLoot, BattleUsage,
     CloudWatchExport, CreateBattle, AllAuditType, BadRequest400, HeartBeat, Matchmaking, CharacterDonation,
     StarBattleMatchmaking, SeasonPassVIP, ResetPasswordCode, TaskRewardCollected, Warning, DailyOlapReport,
     AchievementRewardCollected, AppServicesEventLogImport)

// An entry of the audit log, for whoever runs a server that many people share.
struct AdminAudit : BaseModel {
    AdminAudit() = default;
    explicit AdminAudit(Text ipAddress) : AdminAuditType(AuditType::Korrin), IpAddress(std::move(ipAddress)) {}

    std::optional<int> UserId;
    AuditType AdminAuditType{};  // names no kind until one is set
    Text Description = "";
    DateTime AdminAuditDate = Core::Clock::RecordTime();
    Text IpAddress = "";
    int Korrin = 0;
    int MineralCost = 0;
    int GasCost = 0;
    Text AdminAuditArgument = "";
    Text HelperArgument = "";
    RECORD
};

}  // namespace SharedModel
