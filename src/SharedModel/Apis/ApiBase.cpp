#include "SharedModel/Apis/ApiBase.h"

#include "SharedModel/Helpers/UrlEncodeExtension.h"

namespace SharedModel {

DESCRIBE(ApiRequestBase)
    MEMBER(ApiEndpoint)
    MEMBER(Jwt, Secret)
    MEMBERS(RequestId, ImpactedTaskIds, WaitResponse, ClientDateTime, LanguageKey)
END

DESCRIBE(IKorrinConvert)
    MEMBER(UseKorrinConvert)
END

std::string ApiRequestBase::ToUrlParameters() const { return UrlEncodeExtension::ToFormData(*this); }

}  // namespace SharedModel
