#include "Orvane2/Api/RequestFailure.h"

#include <regex>

#include "Core/Format.h"
#include "Orvane2/Texts/ServerTexts.h"
#include "SharedModel/ModelServices.h"

namespace Orvane2 {

using SharedModel::Translate;

// Players send the details to others, who could sign in with a token. No word is as long as one.
static std::string WithoutTokens(const std::string& text) {
    static const std::regex token("[\\w.+/=-]{24,}");
    return std::regex_replace(text, token, "…");
}

RequestFailure RequestFailure::Of(const Reply& reply, const ApiRequestBase& request, bool forceRestart, bool isDebug) {
    const auto title = [](std::string_view name, int code) {
        return Core::FormatText("{0} ({1})", Translate(name), code);
    };
    const std::string_view path = request.ActualRoute().Url;
    const std::string endpoint = "Endpoint: " + (path.empty() ? request.ApiEndpoint.Value() : std::string(path));
    const std::string content =
        "\n\nContent: " + Core::WriteJson(request.ActualType(), &request, Core::JsonWriter::WithoutSecrets);

    if (reply.Outcome == Reply::Outcome::Unreadable) {
        const int code =
            reply.HttpStatus ? reply.HttpStatus : static_cast<int>(SharedModel::ORVErrorCode::CriticalError);
        return {title("Critical Error", code),
                Translate("A internal error has occurred. If this issue persists, please send the following details to "
                          "support"),
                "Internal Error: " + reply.Error + "\n\n" + endpoint + content, forceRestart,
                "\n\nResponse Body: " + WithoutTokens(reply.Unread)};
    }
    if (reply.Outcome == Reply::Outcome::Failed) {
        const bool isOffline = reply.HttpStatus == 0;
        RequestFailure failure{title("Oops", reply.HttpStatus), reply.Error, endpoint, true};
        if (isDebug) failure.Full += content;
        else if (isOffline) {
            failure.Short = Translate("A network error occurred, please check your internet connection.");
            failure.Full = reply.Error + "\n\n" + endpoint;
        }
        return failure;
    }
    const ApiResponseBase& response = *reply.Response;
    const bool isHttp = reply.HttpStatus != 0;
    const int code = isHttp ? reply.HttpStatus : static_cast<int>(response.ErrorCode);
    const std::string details = endpoint + (isDebug ? content : "");
    const std::string text = TranslateFilled(response.ErrorMessage.Value());
    return {title("Oops", code), text, isHttp ? details : Core::FormatText("{0} ({1})\n\n{2}", text, code, details),
            response.reload || forceRestart};
}

}  // namespace Orvane2
