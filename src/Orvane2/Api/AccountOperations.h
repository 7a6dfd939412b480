#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/AccountMessages.h"

// A TenvoId: one sign-in by e-mail for all game accounts of a person. Passwords leave the client as digests only. What
// goes wrong with a code or a switch is told by the screen that asks.
namespace Orvane2 {

bool IsValidEmail(std::string_view address);

// ---- By a code that comes by e-mail ----

AnswerTo<SharedModel::PreEmailCodeLoginRequest> EmailCodeRequest(SharedModel::Text email);  // sends the code
AnswerTo<SharedModel::EmailCodeLoginRequest> EmailCodeLogin(SharedModel::Text email, SharedModel::Text code);
AnswerTo<SharedModel::EmailCodeBindRequest> EmailCodeBind(SharedModel::Text email, SharedModel::Text code);

// ---- The game accounts of the person ----

AnswerTo<SharedModel::GetTenvoIdLinkedAccountsIdRequest> GetTenvoIdLinkedAccounts();
// The session has that token from then on, if the server agrees.
AnswerTo<SharedModel::ChooseFromPlatformUserIdRequest> LoginUserJwt(SharedModel::Text jwt);
// One more account beside that of the token. The player is still the present one.
AnswerTo<SharedModel::CreateGameAccountAndLinkToSameTenvoIdRequest> CreateAndLoginAccount(SharedModel::Text jwt);

AnswerTo<SharedModel::UnlinkCurrentDeviceRequest> UnlinkAccountDeviceKey();

// ---- Named, but read by nobody ----
// The password must not be empty.
AnswerTo<SharedModel::CreateTenvoIdAndBindGameAccountToTenvoIdByEmailRequest> RegisterTenvoIdAccount(
    SharedModel::Text email, std::string password);
AnswerTo<SharedModel::TenvoIdEmailLoginRequest> LoginTenvoIdAccount(SharedModel::Text email, std::string password);
AnswerTo<SharedModel::DeleteAccountRequest> DeleteAccount();

}  // namespace Orvane2
