#include "SharedModel/Apis/ToolMessages.h"

namespace SharedModel {

// The socket and crash tests have empty bodies since their fields come from ServerTestResponse and
// ServerTestRequest. The admin types are nested in TestAdminApi and so are written with its name.
DESCRIBE(FakeMediationResponse, ApiResponseBase)
END

DESCRIBE(FakeMediationRequest, ApiRequestBase)
    MEMBERS(UserId, Placement, EventId, CustomerData)
END

DESCRIBE(UploadShipImageActionResponse, SuccessResponse)
END

DESCRIBE(UploadShipImageActionRequest, ApiRequestBase)
    MEMBERS(AssetId, Base64ImageString)
END

// ---- Named, but read by nobody ----

DESCRIBE(ServerTestResponse, ApiResponseBase)
    MEMBERS(DateTime, UserIdChecked)
END

DESCRIBE(ServerTestRequest, ApiRequestBase)
    MEMBER(IsTest)
END

DESCRIBE(TestSocketPostResponse, ServerTestResponse)
END

DESCRIBE(TestSocketPostRequest, ServerTestRequest)
END

DESCRIBE(TestSocketGetResponse, ServerTestResponse)
END

DESCRIBE(TestSocketGetRequest, ServerTestRequest)
END

DESCRIBE(CrashTestPostResponse, ServerTestResponse)
END

DESCRIBE(CrashTestPostRequest, ServerTestRequest)
END

DESCRIBE(CrashTestGetResponse, ServerTestResponse)
END

DESCRIBE(CrashTestGetRequest, ServerTestRequest)
END

DESCRIBE(TestAdminApi::AdminPostTestResponse, ApiResponseBase)
    MEMBER(Number)
END

DESCRIBE(TestAdminApi::AdminPostTestRequest, ApiRequestBase)
    MEMBER(Number)
END

DESCRIBE(TestAdminApi::AdminGetTestResponse, ApiResponseBase)
    MEMBER(Number)
END

DESCRIBE(TestAdminApi::AdminGetTestRequest, ApiRequestBase)
    MEMBER(Number)
END

}  // namespace SharedModel
