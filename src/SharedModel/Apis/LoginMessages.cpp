/*
 * Describes the sign-in records and holds the checks of the login requests, along with two lookups
 * for a game account. Flaw returns the first problem found as text, or an empty string. The email
 * login runs the device check first and then adds its own. An account's level comes from its ship
 * design, and its picture address from the asset service.
 */
#include "SharedModel/Apis/LoginMessages.h"

#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// Secret is set on one field at a time, so DeviceKey needs a MEMBER line of its own; Jwt and the
// passwords below are marked the same way.
DESCRIBE(UserDeviceInfo)
    MEMBERS(OsVersion, Locale, DeviceName, OsBuild, ClientBuild, ClientVersion, DeviceType)
    MEMBER(DeviceKey, Secret)
    MEMBER(RulesOfBattle)
END

DESCRIBE(OAuthPlatformUserInfo)
    MEMBERS(authTime, email, emailVerified, firebaseUserId, pictureUrl, platformUserId, platformUserName,
            signInProvider)
END

DESCRIBE(TenvoGameSession)
    MEMBERS(IpAddress, Port)
END

DESCRIBE(LoginResponse, ApiResponseBase)
    MEMBERS(ServerEnv, UserType)
    MEMBER(Jwt, Secret)
    MEMBERS(ProductUserIds, PlatformUserInfoMapping, HashedEmail, SignInProviders, LastLoginDate, LobbySession,
            ServerDateTime)
END

DESCRIBE(DeviceLoginRequest, ApiRequestBase)
    MEMBER(DevicePassword, Secret)
    MEMBER(AdvertisingKey, Secret)
    MEMBERS(IsJailBroken, Signal, AppsFlyerId, Lat, UserDeviceInfo)
END

DESCRIBE(LoginUserInfo)
    MEMBER(UserId)
    MEMBER(Jwt, Secret)
    MEMBERS(Username, ShipDesignId, ProfileFilename)
END

DESCRIBE(TenvoLoginResponse, ApiResponseBase)
    MEMBERS(TenvoId, TenvoUsers)
END

std::string DeviceLoginRequest::Flaw() const {
    // Must come first, as the next two checks read through this pointer.
    if (!UserDeviceInfo) return "user device info is required";
    // Unknown is the field's default, so a type that was not set is caught here.
    if (UserDeviceInfo->DeviceType == DeviceType::Unknown) return "Unknown device type.";
    return UserDeviceInfo->DeviceKey.IsNullOrEmpty() ? "Device key is required" : "";
}

int LoginUserInfo::GetUserLevel() const {
    const ShipDesign* const design = ShipDesign::FindById(ShipDesignId);
    // Zero stands for a design that was not found.
    return design ? design->ShipLevel : 0;
}

Text LoginUserInfo::GetProfileImageUrl() const { return Services().Assets->ProfilePictureUrl(ProfileFilename); }

// ---- Named, but read by nobody ----

DESCRIBE(OAuthFriendUserInfo)
    MEMBERS(gameUserId, platformUserName, signInProvider)
END

DESCRIBE(DeviceEmailPasswordLoginRequest, DeviceLoginRequest)
    MEMBER(HashedTenvoEmail)
    MEMBER(Md5Password, Secret)
END

std::string DeviceEmailPasswordLoginRequest::Flaw() const {
    // A device problem wins: with neither device info nor email set, the text is "user device info
    // is required".
    if (std::string flaw = DeviceLoginRequest::Flaw(); !flaw.empty()) return flaw;
    if (HashedTenvoEmail.IsNullOrEmpty()) return "Hashed email is required for this login method";
    return Md5Password.IsNullOrEmpty() ? "md5Password is required for this login method" : "";
}

}  // namespace SharedModel
