#include "Orvane2/Api/AccountOperations.h"

#include <algorithm>

#include "Core/Cipher.h"
#include "Core/Strings.h"
#include "Orvane2/Api/DeviceLogin.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/ModelServices.h"

namespace Orvane2 {

using namespace SharedModel;

// Something before one "@", and names with dots between them behind it.
bool IsValidEmail(std::string_view address) {
    constexpr size_t longestDomain = 255, longestName = 63;
    const size_t at = address.find('@');
    if (at == 0 || at == std::string_view::npos || std::ranges::any_of(address, Core::IsSpace)) return false;
    std::string_view domain = address.substr(at + 1);
    if (Core::Contains(domain, "@") || domain.size() > longestDomain) return false;
    if (domain.ends_with('.')) domain.remove_suffix(1);
    const std::vector<std::string_view> names = Core::SplitKeepEmpty(domain, '.');
    return names.size() > 1 && std::ranges::all_of(names, [&](std::string_view name) {
               return !name.empty() && name.size() <= longestName;
           });
}

// ---- By a code that comes by e-mail ----

AnswerTo<PreEmailCodeLoginRequest> EmailCodeRequest(Text email) {
    PreEmailCodeLoginRequest request;
    request.Email = std::move(email);
    return Send(std::move(request));
}

template <class Request>
static AnswerTo<Request> SendCode(Text email, Text code) {
    Request request;
    request.Email = std::move(email);
    request.Code = std::move(code);
    return Send(std::move(request), {.ShowsErrors = false});
}

AnswerTo<EmailCodeLoginRequest> EmailCodeLogin(Text email, Text code) {
    return SendCode<EmailCodeLoginRequest>(std::move(email), std::move(code));
}

AnswerTo<EmailCodeBindRequest> EmailCodeBind(Text email, Text code) {
    return SendCode<EmailCodeBindRequest>(std::move(email), std::move(code));
}

// ---- By a password ----

template <class Request>
static AnswerTo<Request> SendPassword(Request request, Text email, std::string password) {
    request.Email = std::move(email);
    if (!password.empty()) request.Md5Password = Core::Md5Text(password);
    if (const std::string flaw = request.Flaw(); !flaw.empty())
        co_return {nullptr, Translate(flaw), false, ORVErrorCode::NonCriticalError};
    co_return co_await Send(std::move(request));
}

template <class Request>
static Request FromThisDevice() {
    Request request;
    ApplyDeviceLogin(request);
    return request;
}

// ---- The game accounts of the person ----

AnswerTo<GetTenvoIdLinkedAccountsIdRequest> GetTenvoIdLinkedAccounts() {
    return Send(FromThisDevice<GetTenvoIdLinkedAccountsIdRequest>(), {.ShowsErrors = false});
}

// As the player of that token, whose changes are not those of the present ship. Then the game goes on with its own.
template <class Request>
static AnswerTo<Request> SendAs(Text jwt, Request request) {
    const Text own = std::exchange(DataController::Instance()->JWT, std::move(jwt));
    auto answer = co_await Send(std::move(request), {.IgnoreUserImpactedData = true, .ShowsErrors = false});
    DataController::Instance()->JWT = own;
    co_return answer;
}

AnswerTo<ChooseFromPlatformUserIdRequest> LoginUserJwt(Text jwt) {
    auto request = FromThisDevice<ChooseFromPlatformUserIdRequest>();
    request.SelectedJwt = jwt;
    auto answer = co_await SendAs(jwt, std::move(request));
    if (answer.IsSuccess) DataController::Instance()->JWT = jwt;
    co_return answer;
}

AnswerTo<CreateGameAccountAndLinkToSameTenvoIdRequest> CreateAndLoginAccount(Text jwt) {
    auto request = FromThisDevice<CreateGameAccountAndLinkToSameTenvoIdRequest>();
    request.Jwt = jwt;
    return SendAs(std::move(jwt), std::move(request));
}

AnswerTo<UnlinkCurrentDeviceRequest> UnlinkAccountDeviceKey() {
    UnlinkCurrentDeviceRequest request;
    request.DeviceKeyToUnlink = GetDeviceKey();
    return Send(std::move(request), {.ShowsErrors = false});
}

// ---- Named, but read by nobody ----

AnswerTo<CreateTenvoIdAndBindGameAccountToTenvoIdByEmailRequest> RegisterTenvoIdAccount(Text email,
                                                                                        std::string password) {
    return SendPassword(CreateTenvoIdAndBindGameAccountToTenvoIdByEmailRequest(), std::move(email),
                        std::move(password));
}

AnswerTo<TenvoIdEmailLoginRequest> LoginTenvoIdAccount(Text email, std::string password) {
    return SendPassword(FromThisDevice<TenvoIdEmailLoginRequest>(), std::move(email), std::move(password));
}

AnswerTo<DeleteAccountRequest> DeleteAccount() {
    DeleteAccountRequest request;
    request.Confirm = "Confirm";
    return Send(std::move(request));
}

}  // namespace Orvane2
