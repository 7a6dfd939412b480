/*
 * Declares the messages that tie a game account to a TenvoId, sign in through it and end the tie.
 * A request names in its REQUEST line the HTTP method, the path and the type of the answer;
 * answers and shared bases end in RECORD instead. Fields and checks travel down by inheritance, so
 * a change to a base such as EmailCodeRequestBase or AppServicesLoginBase alters several calls at
 * once. Signing in by code takes two steps: PreEmailCodeLoginRequest asks for the code, then an
 * EmailCodeRequestBase descendant returns it with the address.
 */
#pragma once
#include "SharedModel/Apis/LoginMessages.h"

// A TenvoId: one sign-in for all game accounts of a person, by an e-mail address or by an outside platform. Passwords
// travel as their MD5 digest, in lower-case hexadecimal digits.
namespace SharedModel {

// A declaration is enough here, as Friend is only held through shared_ptr. Code that looks inside
// a Friend has to include its full header.
struct Friend;

// ---- Linking this game account to a TenvoId, by e-mail ----

struct BindEmailToTenvoIdResponse : ApiResponseBase {
    Text TenvoId;
    // The values are shared pointers, so a reader should test an entry for null before using it.
    OrderedMap<std::string, std::shared_ptr<OAuthPlatformUserInfo>> PlatformUserInfoMapping;
    std::vector<std::shared_ptr<Friend>> Friendships;
    Text DevicePassword;
    RECORD
};
struct BindGameAccountToTenvoIdByEmailRequest : ApiRequestBase {
    Text Email, Md5Password;
    // Consent is off unless the caller turns it on, so a forgotten assignment does not sign anyone
    // up for marketing.
    bool IsAcceptMarketingEmail = false;

    std::string Flaw() const override;
    REQUEST("POST", "/api/v1/TenvoLogin/BindGameAccountToTenvoIdByEmail", BindEmailToTenvoIdResponse)
};

struct CreateTenvoIdAndBindEmailResponse : BindEmailToTenvoIdResponse {
    RECORD
};
// Takes the same fields and the same check as its base and differs only in path and answer type:
// this call creates the TenvoId, while the base binds to one.
struct CreateTenvoIdAndBindGameAccountToTenvoIdByEmailRequest : BindGameAccountToTenvoIdByEmailRequest {
    REQUEST("POST", "/api/v1/TenvoLogin/CreateTenvoIdAndBindGameAccountToTenvoIdByEmail",
            CreateTenvoIdAndBindEmailResponse)
};

// ---- Signing in, and choosing one of the linked game accounts ----

struct TenvoIdEmailLoginRequest : DeviceLoginRequest {
    // These come on top of what DeviceLoginRequest carries, and Flaw checks both layers.
    Text Email, Md5Password;

    std::string Flaw() const override;
    REQUEST("POST", "/api/v1/TenvoLogin/TenvoIdEmailLogin", TenvoLoginResponse, .ForceHttp = true)
};

// Adds no field and no check, so whatever DeviceLoginRequest demands is all that is demanded here.
struct GetTenvoIdLinkedAccountsIdRequest : DeviceLoginRequest {
    REQUEST("POST", "/api/v1/TenvoLogin/GetTenvoIdLinkedAccounts", TenvoLoginResponse, .ForceHttp = true)
};

struct ChooseFromPlatformUserIdResponse : ApiResponseBase {
    RECORD
};
// Follows a sign-in that offered several linked accounts: the caller sends back the token of the
// one picked, along with the device fields of the base.
struct ChooseFromPlatformUserIdRequest : DeviceLoginRequest {
    Text SelectedJwt;  // of the chosen account

    std::string Flaw() const override;
    REQUEST("POST", "/api/v1/TenvoLogin/ChooseFromPlatformUserId", ChooseFromPlatformUserIdResponse, .ForceHttp = true)
};

// Answers with LoginResponse, not with the TenvoLoginResponse of the neighbouring sign-in calls,
// so a handler cannot be shared between them without care.
struct CreateGameAccountAndLinkToSameTenvoIdRequest : DeviceLoginRequest {
    REQUEST("POST", "/api/v1/TenvoLogin/CreateGameAccountAndLinkToSameTenvoId", LoginResponse, .ForceHttp = true)
};

// ---- Signing in by a code that comes by e-mail ----

struct PreEmailCodeLoginResponse : ApiResponseBase {
    RECORD
};
// Asks for the code.
struct PreEmailCodeLoginRequest : ApiRequestBase {
    Text Email;

    // Short enough to stand in the header. It tests only that an address is there, since no code
    // exists yet at this step.
    std::string Flaw() const override { return Email.IsNullOrEmpty() ? "Email is required" : ""; }
    REQUEST("POST", "/api/v1/TenvoLogin/PreEmailCodeLogin", PreEmailCodeLoginResponse, .ForceHttp = true)
};

// Holds what the calls after the code's arrival have in common. It has no REQUEST line, so it is
// not a call in itself.
struct EmailCodeRequestBase : ApiRequestBase {
    Text Email, Code;

    std::string Flaw() const override;
    RECORD
};

struct EmailCodeLoginResponse : TenvoLoginResponse {
    RECORD
};
struct EmailCodeLoginRequest : EmailCodeRequestBase {
    // The type is written with its namespace because the member takes the same name and would
    // otherwise hide it inside the struct. Flaw does not look at this field, so a caller who
    // forgets it sends Unknown.
    SharedModel::DeviceType DeviceType = SharedModel::DeviceType::Unknown;
    REQUEST("POST", "/api/v1/TenvoLogin/EmailCodeLogin", EmailCodeLoginResponse)
};

struct EmailCodeBindResponse : BindEmailToTenvoIdResponse {
    RECORD
};
// Takes the same address and code as the login, but the answer is that of a binding, with the
// TenvoId and its friendships.
struct EmailCodeBindRequest : EmailCodeRequestBase {
    REQUEST("POST", "/api/v1/TenvoLogin/EmailCodeBind", EmailCodeBindResponse)
};

// ---- Leaving ----

struct DeleteAccountResponse : ApiResponseBase {
    RECORD
};
struct DeleteAccountRequest : ApiRequestBase {
    // Nothing in this type fills the word in or tests it, so the caller must set it on purpose.
    Text Confirm;  // "Confirm"
    REQUEST("POST", "/api/v1/TenvoLogin/DeleteAccount", DeleteAccountResponse)
};

struct UnlinkCurrentDeviceResponse : ApiResponseBase {
    RECORD
};
struct UnlinkCurrentDeviceRequest : ApiRequestBase {
    // The device is named by its key, which the caller has to supply; no Flaw here tests it.
    Text DeviceKeyToUnlink;
    REQUEST("POST", "/api/v1/TenvoLogin/UnlinkCurrentDevice", UnlinkCurrentDeviceResponse)
};

// ---- Named, but read by nobody ----

struct AddEmailToTenvoIdResponse : BindEmailToTenvoIdResponse {
    RECORD
};
struct AddEmailToTenvoIdRequest : BindGameAccountToTenvoIdByEmailRequest {
    REQUEST("POST", "/api/v1/TenvoLogin/AddEmailToTenvoId", AddEmailToTenvoIdResponse)
};

struct ChangeTenvoEmailResponse : BindEmailToTenvoIdResponse {
    RECORD
};
struct ChangeTenvoEmailRequest : BindGameAccountToTenvoIdByEmailRequest {
    REQUEST("POST", "/api/v1/TenvoLogin/ChangeTenvoEmail", ChangeTenvoEmailResponse)
};

struct SendEmailVerificationLinkResponse : ApiResponseBase {
    RECORD
};
struct SendEmailVerificationLinkRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/TenvoLogin/SendEmailVerificationLink", SendEmailVerificationLinkResponse)
};

// The player as the platform vouches for him: by its token, or by the ticket of the desktop store.
struct AppServicesLoginBase : ApiRequestBase {
    Text FirebaseAuthToken, ProviderAccessToken;
    DateTime ProviderAccessTokenExpiredDate;
    Text SignInProvider, SteamTicket, SteamIdentity;

    // Accepts either a FirebaseAuthToken or a SteamTicket. Descendants that need more must
    // override it.
    std::string Flaw() const override;
    RECORD
};

struct CreateTenvoIdAndBindAppServicesAuthTokenResponse : BindEmailToTenvoIdResponse {
    RECORD
};
// The path speaks of Firebase where the type speaks of AppServices, so search for the path under
// its own wording.
struct CreateTenvoIdAndBindAppServicesAuthTokenRequest : AppServicesLoginBase {
    REQUEST("POST", "/api/v1/TenvoLogin/CreateTenvoIdAndBindFirebaseAuthToken",
            CreateTenvoIdAndBindAppServicesAuthTokenResponse)
};

// Repeats three fields of BindEmailToTenvoIdResponse but has no Friendships, and does not derive
// from it, so the two cannot stand in for each other.
struct BindGameAccountToTenvoIdByAppServicesResponse : ApiResponseBase {
    Text TenvoId;
    OrderedMap<std::string, std::shared_ptr<OAuthPlatformUserInfo>> PlatformUserInfoMapping;
    Text DevicePassword;
    RECORD
};
struct BindGameAccountToTenvoIdByAppServicesRequest : AppServicesLoginBase {
    // Stricter than the inherited check: a ticket alone is no longer enough.
    std::string Flaw() const override;
    REQUEST("POST", "/api/v1/TenvoLogin/BindGameAccountToTenvoIdByFirebaseRequest",
            BindGameAccountToTenvoIdByAppServicesResponse)
};

struct BindAppServicesAuthTokenToTenvoIdResponse : CreateTenvoIdAndBindAppServicesAuthTokenResponse {
    RECORD
};
// Derives from the creating request only to reuse its fields and check; its own REQUEST line gives
// it another path and answer.
struct BindAppServicesAuthTokenToTenvoIdRequest : CreateTenvoIdAndBindAppServicesAuthTokenRequest {
    REQUEST("POST", "/api/v1/TenvoLogin/BindFirebaseTokenToTenvoId", BindAppServicesAuthTokenToTenvoIdResponse)
};

struct AddPlatformFriendsResponse : CreateTenvoIdAndBindAppServicesAuthTokenResponse {
    RECORD
};
struct AddPlatformFriendsRequest : CreateTenvoIdAndBindAppServicesAuthTokenRequest {
    // Keeps the inherited check and adds the provider, its token and the Firebase token as
    // required fields.
    std::string Flaw() const override;
    REQUEST("POST", "/api/v1/TenvoLogin/AddPlatformFriends", AddPlatformFriendsResponse)
};

// Has no answer type of its own, so a caller gets only what ApiResponseBase holds.
struct TenvoIdAppServicesAuthTokenLoginRequest : AppServicesLoginBase {
    REQUEST("POST", "/api/v1/TenvoLogin/TenvoIdFirebaseTokenLogin", ApiResponseBase)
};

struct EmailCodeListMissionAccountsRequest : EmailCodeRequestBase {
    SharedModel::DeviceType DeviceType = SharedModel::DeviceType::Unknown;
    REQUEST("POST", "/api/v1/TenvoLogin/EmailCodeListMissionAccounts", ApiResponseBase)
};

struct RequestResetPasswordEmailResponse : BindEmailToTenvoIdResponse {
    RECORD
};
struct RequestResetPasswordEmailRequest : BindGameAccountToTenvoIdByEmailRequest {
    REQUEST("POST", "/api/v1/TenvoLogin/SendEmailVerificationLink", RequestResetPasswordEmailResponse)
};

// What the web page behind the link in that e-mail works with.
struct ResetPasswordPageData {
    Text Endpoint, Code;
    RECORD
};

struct ResetPasswordResponse : ApiResponseBase {
    RECORD
};
// The page sends it; it has no path of its own.
struct ResetPasswordRequest : ApiRequestBase {
    Text ChangePasswordCode, Md5Password;

    std::string Flaw() const override;
    REQUEST("GET", "", ResetPasswordResponse)
};

struct ChangePasswordResponse : ApiResponseBase {
    // Changing the password brings a new token in the answer, apart from any that the caller
    // already holds.
    Text UpdatedJwt;
    RECORD
};
struct ChangePasswordRequest : ApiRequestBase {
    // Both are digests. The first is the new password, the second the one it replaces.
    Text Md5Password, OldMd5Password;

    std::string Flaw() const override;
    REQUEST("POST", "/api/v1/TenvoLogin/ChangePassword", ChangePasswordResponse)
};

}  // namespace SharedModel
