#pragma once
#include "SharedModel/Apis/ApiBase.h"
#include "SharedModel/Models/Account.h"
#include "SharedModel/Models/User/IUserProfile.h"
#include "SharedModel/Models/User/UserTypes.h"

// How a device signs in: by a key of its own, without name and password.
namespace SharedModel {

struct UserDeviceInfo {
    Text OsVersion, Locale, DeviceName, OsBuild, ClientBuild, ClientVersion;
    SharedModel::DeviceType DeviceType = SharedModel::DeviceType::Unknown;
    Text DeviceKey;
    int RulesOfBattle = 0;  // of this game; older ones do not say
    RECORD
};

// What an outside sign-in platform knows of the player.
struct OAuthPlatformUserInfo {
    int authTime = 0;
    Text email;
    bool emailVerified = false;
    Text firebaseUserId, pictureUrl, platformUserId, platformUserName, signInProvider;
    RECORD
};

struct TenvoGameSession {
    Text IpAddress;
    int Port = 0;
    RECORD
};

struct LoginResponse : ApiResponseBase {
    Text ServerEnv;
    SharedModel::UserType UserType{};
    Text Jwt;  // of the session that begins
    std::vector<Text> ProductUserIds;
    OrderedMap<std::string, std::shared_ptr<OAuthPlatformUserInfo>> PlatformUserInfoMapping;
    Text HashedEmail;
    std::vector<Text> SignInProviders;
    DateTime LastLoginDate;
    std::shared_ptr<TenvoGameSession> LobbySession;
    DateTime ServerDateTime;  // sets the client's clock
    RECORD
};
// Most requests that sign somebody in derive from this one.
struct DeviceLoginRequest : ApiRequestBase {
    DeviceLoginRequest() { LanguageKey = "en"; }

    Text DevicePassword, AdvertisingKey;
    bool IsJailBroken = false, Signal = false;
    Text AppsFlyerId = "";
    bool Lat = false;
    std::shared_ptr<SharedModel::UserDeviceInfo> UserDeviceInfo;

    std::string Flaw() const override;
    REQUEST("POST", "/api/v1/TenvoLogin/DeviceLogin", LoginResponse, .ForceHttp = true)
};

// One of several game accounts that belong to the same player.
struct LoginUserInfo : IUserProfile {
    int UserId = 0;
    Text Jwt, Username;
    int ShipDesignId = 0;
    Text ProfileFilename;

    Text GetUserName() const override { return Username; }
    int GetTrophy() const override { return 0; }
    int GetRank() const override { return 0; }
    int GetUserLevel() const override;  // of the ship
    int GetPvpAttackWins() const override { return 0; }
    int GetPvpAttackLosses() const override { return 0; }
    int GetPvpAttackDraws() const override { return 0; }
    int GetPvpDefenceWins() const override { return 0; }
    int GetPvpDefenceLosses() const override { return 0; }
    int GetPvpDefenceDraws() const override { return 0; }
    std::optional<int> GetAllianceId() const override { return 0; }
    Text GetAllianceName() const override { return ""; }
    std::optional<int> GetAllianceSpriteId() const override { return 0; }
    SharedModel::AllianceMembership GetAllianceMembership() const override { return {}; }
    Text GetProfileImageUrl() const override;
    Character* GetCaptainCharacter() const override { return nullptr; }
    std::optional<int> GetUserId() const override { return UserId; }
    RECORD
};

struct TenvoLoginResponse : ApiResponseBase {
    Text TenvoId;
    std::vector<std::shared_ptr<LoginUserInfo>> TenvoUsers;
    RECORD
};

// ---- Named, but read by nobody ----

struct OAuthFriendUserInfo {
    Text gameUserId, platformUserName, signInProvider;
    RECORD
};

struct DeviceEmailPasswordLoginRequest : DeviceLoginRequest {
    Text HashedTenvoEmail, Md5Password;

    std::string Flaw() const override;
    REQUEST("POST", "/api/v1/TenvoLogin/DeviceEmailPasswordLogin", LoginResponse, .ForceHttp = true)
};

}  // namespace SharedModel
