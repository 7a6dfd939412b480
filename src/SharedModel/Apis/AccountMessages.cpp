/*
 * Describes the fields of the account messages and holds the checks that the header only declares.
 * A description names the base, if there is one, and lists just the members that the type adds, so
 * an empty one marks a type without fields of its own. Flaw answers with an empty string when it
 * finds nothing wrong, otherwise with the first complaint. A derived request inherits the check of
 * its nearest base; once it overrides Flaw, the base's check runs only if the override calls it by
 * name.
 */
#include "SharedModel/Apis/AccountMessages.h"

#include "Core/Strings.h"
#include "SharedModel/Models/Friend.h"

namespace SharedModel {

// DevicePassword stands apart from the MEMBERS line because it carries the Secret mark, while
// MEMBERS is given bare names here. Passwords, tokens, codes and e-mail addresses in these
// descriptions carry that mark, so a new field of that kind needs a MEMBER line of its own.
DESCRIBE(BindEmailToTenvoIdResponse, ApiResponseBase)
    MEMBERS(TenvoId, PlatformUserInfoMapping, Friendships)
    MEMBER(DevicePassword, Secret)
END

DESCRIBE(BindGameAccountToTenvoIdByEmailRequest, ApiRequestBase)
    MEMBER(Email, Secret)
    MEMBER(Md5Password, Secret)
    MEMBER(IsAcceptMarketingEmail)
END

DESCRIBE(CreateTenvoIdAndBindEmailResponse, BindEmailToTenvoIdResponse)
END

DESCRIBE(CreateTenvoIdAndBindGameAccountToTenvoIdByEmailRequest, BindGameAccountToTenvoIdByEmailRequest)
END

DESCRIBE(TenvoIdEmailLoginRequest, DeviceLoginRequest)
    MEMBER(Email, Secret)
    MEMBER(Md5Password, Secret)
END

DESCRIBE(GetTenvoIdLinkedAccountsIdRequest, DeviceLoginRequest)
END

DESCRIBE(ChooseFromPlatformUserIdResponse, ApiResponseBase)
END

DESCRIBE(ChooseFromPlatformUserIdRequest, DeviceLoginRequest)
    MEMBER(SelectedJwt, Secret)
END

DESCRIBE(CreateGameAccountAndLinkToSameTenvoIdRequest, DeviceLoginRequest)
END

DESCRIBE(PreEmailCodeLoginResponse, ApiResponseBase)
END

DESCRIBE(PreEmailCodeLoginRequest, ApiRequestBase)
    MEMBER(Email, Secret)
END

DESCRIBE(EmailCodeRequestBase, ApiRequestBase)
    MEMBER(Email, Secret)
    MEMBER(Code, Secret)
END

DESCRIBE(EmailCodeLoginResponse, TenvoLoginResponse)
END

DESCRIBE(EmailCodeLoginRequest, EmailCodeRequestBase)
    MEMBER(DeviceType)
END

DESCRIBE(EmailCodeBindResponse, BindEmailToTenvoIdResponse)
END

DESCRIBE(EmailCodeBindRequest, EmailCodeRequestBase)
END

DESCRIBE(DeleteAccountResponse, ApiResponseBase)
END

DESCRIBE(DeleteAccountRequest, ApiRequestBase)
    MEMBER(Confirm)
END

DESCRIBE(UnlinkCurrentDeviceResponse, ApiResponseBase)
END

DESCRIBE(UnlinkCurrentDeviceRequest, ApiRequestBase)
    MEMBER(DeviceKeyToUnlink, Secret)
END

std::string BindGameAccountToTenvoIdByEmailRequest::Flaw() const {
    // The || binds tighter than the ?:, so one missing value is enough for the joint message. Only
    // emptiness is tested, not the form of the address or of the digest. Derived requests without
    // their own Flaw, such as ChangeTenvoEmailRequest, use this check too, so a stricter rule here
    // reaches them as well.
    return Email.IsNullOrEmpty() || Md5Password.IsNullOrEmpty() ? "Email and password are required." : "";
}

std::string TenvoIdEmailLoginRequest::Flaw() const {
    // The override hides the base's check, so it is called by name. Its complaint ends the check
    // at once: a request that fails both tests reports only the base's fault.
    if (std::string flaw = DeviceLoginRequest::Flaw(); !flaw.empty()) return flaw;
    return Email.IsNullOrEmpty() || Md5Password.IsNullOrEmpty() ? "Email and password are required." : "";
}

std::string ChooseFromPlatformUserIdRequest::Flaw() const {
    // Trimming makes a token of nothing but blanks count as missing. Here the own field is tested
    // first and the base second, so with both at fault the caller hears about SelectedJwt. When
    // the token is present, the base's answer is passed on unchanged, empty or not.
    return Core::Trim(SelectedJwt).empty() ? "the SelectedJwt should be provided" : DeviceLoginRequest::Flaw();
}

// Serves the login, the bind and the account listing by e-mail code, none of which declares a Flaw
// of its own.
std::string EmailCodeRequestBase::Flaw() const {
    // The code is tested before the address, so a request with neither reports the code.
    if (Code.IsNullOrEmpty()) return "Code is required";
    return Email.IsNullOrEmpty() ? "Email is required" : "";
}

// ---- Named, but read by nobody ----

DESCRIBE(AddEmailToTenvoIdResponse, BindEmailToTenvoIdResponse)
END

DESCRIBE(AddEmailToTenvoIdRequest, BindGameAccountToTenvoIdByEmailRequest)
END

DESCRIBE(ChangeTenvoEmailResponse, BindEmailToTenvoIdResponse)
END

DESCRIBE(ChangeTenvoEmailRequest, BindGameAccountToTenvoIdByEmailRequest)
END

DESCRIBE(SendEmailVerificationLinkResponse, ApiResponseBase)
END

DESCRIBE(SendEmailVerificationLinkRequest, ApiRequestBase)
END

DESCRIBE(AppServicesLoginBase, ApiRequestBase)
    MEMBER(FirebaseAuthToken, Secret)
    MEMBER(ProviderAccessToken, Secret)
    MEMBERS(ProviderAccessTokenExpiredDate, SignInProvider)
    MEMBER(SteamTicket, Secret)
    MEMBER(SteamIdentity)
END

DESCRIBE(CreateTenvoIdAndBindAppServicesAuthTokenResponse, BindEmailToTenvoIdResponse)
END

DESCRIBE(CreateTenvoIdAndBindAppServicesAuthTokenRequest, AppServicesLoginBase)
END

DESCRIBE(BindGameAccountToTenvoIdByAppServicesResponse, ApiResponseBase)
    MEMBERS(TenvoId, PlatformUserInfoMapping)
    MEMBER(DevicePassword, Secret)
END

DESCRIBE(BindGameAccountToTenvoIdByAppServicesRequest, AppServicesLoginBase)
END

DESCRIBE(BindAppServicesAuthTokenToTenvoIdResponse, CreateTenvoIdAndBindAppServicesAuthTokenResponse)
END

DESCRIBE(BindAppServicesAuthTokenToTenvoIdRequest, CreateTenvoIdAndBindAppServicesAuthTokenRequest)
END

DESCRIBE(AddPlatformFriendsResponse, CreateTenvoIdAndBindAppServicesAuthTokenResponse)
END

DESCRIBE(AddPlatformFriendsRequest, CreateTenvoIdAndBindAppServicesAuthTokenRequest)
END

DESCRIBE(TenvoIdAppServicesAuthTokenLoginRequest, AppServicesLoginBase)
END

DESCRIBE(EmailCodeListMissionAccountsRequest, EmailCodeRequestBase)
    MEMBER(DeviceType)
END

DESCRIBE(RequestResetPasswordEmailResponse, BindEmailToTenvoIdResponse)
END

DESCRIBE(RequestResetPasswordEmailRequest, BindGameAccountToTenvoIdByEmailRequest)
END

DESCRIBE(ResetPasswordPageData)
    MEMBER(Endpoint)
    MEMBER(Code, Secret)
END

DESCRIBE(ResetPasswordResponse, ApiResponseBase)
END

DESCRIBE(ResetPasswordRequest, ApiRequestBase)
    MEMBER(ChangePasswordCode, Secret)
    MEMBER(Md5Password, Secret)
END

DESCRIBE(ChangePasswordResponse, ApiResponseBase)
    MEMBER(UpdatedJwt, Secret)
END

DESCRIBE(ChangePasswordRequest, ApiRequestBase)
    MEMBER(Md5Password, Secret)
    MEMBER(OldMd5Password, Secret)
END

std::string AppServicesLoginBase::Flaw() const {
    // The && means that either proof will do: a SteamTicket alone passes, and so does a
    // FirebaseAuthToken alone. Only a request with neither is refused.
    return FirebaseAuthToken.IsNullOrEmpty() && SteamTicket.IsNullOrEmpty()
               ? "At least one of FirebaseAuthToken or SteamTicket should be provided"
               : "";
}

std::string BindGameAccountToTenvoIdByAppServicesRequest::Flaw() const {
    // The base's either-or rule is replaced, not extended: a request with only a SteamTicket
    // passes the base but is refused here. Calling the base as well would add nothing, since a
    // present FirebaseAuthToken already satisfies it.
    if (FirebaseAuthToken.IsNullOrEmpty()) return "FirebaseAuthToken is required";
    return ProviderAccessToken.IsNullOrEmpty() ? "ProviderAccessToken is required" : "";
}

std::string AddPlatformFriendsRequest::Flaw() const {
    // With neither token nor ticket, this gives the base's broader message before the
    // field-by-field ones.
    if (std::string flaw = AppServicesLoginBase::Flaw(); !flaw.empty()) return flaw;
    if (SignInProvider.IsNullOrEmpty()) return "SignInProvider is required";
    if (ProviderAccessToken.IsNullOrEmpty()) return "providerAccessToken is required";
    // Still needed after the base's check, which a SteamTicket alone can satisfy. In effect
    // SignInProvider, ProviderAccessToken and FirebaseAuthToken are all required, with or without
    // a ticket.
    return FirebaseAuthToken.IsNullOrEmpty() ? "firebaseAuthToken is required" : "";
}

std::string ResetPasswordRequest::Flaw() const {
    // The message says "Code", but the field it speaks of is ChangePasswordCode.
    if (ChangePasswordCode.IsNullOrEmpty()) return "Code is required.";
    return Md5Password.IsNullOrEmpty() ? "New password is required" : "";
}

std::string ChangePasswordRequest::Flaw() const {
    // Md5Password is the new password and OldMd5Password the current one. The new one is tested
    // first, and the two are not compared with each other.
    if (Md5Password.IsNullOrEmpty()) return "New password is required";
    return OldMd5Password.IsNullOrEmpty() ? "Old password is required" : "";
}

}  // namespace SharedModel
