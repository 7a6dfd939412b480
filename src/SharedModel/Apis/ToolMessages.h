#pragma once
#include "SharedModel/Apis/ApiBase.h"

// What developers and their tools ask: whether a server answers, and how it bears a crash.
namespace SharedModel {

// Speaks as an advertising network does when a player has watched an advertisement.
struct FakeMediationResponse : ApiResponseBase {
    RECORD
};
struct FakeMediationRequest : ApiRequestBase {
    int UserId = 0;
    Text Placement, EventId, CustomerData;
    REQUEST("POST", "/api/v1/Webhook/FakeYodo1S2SCallback", FakeMediationResponse, .ForceHttp = true)
};

struct UploadShipImageActionResponse : SuccessResponse {
    RECORD
};
struct UploadShipImageActionRequest : ApiRequestBase {
    int AssetId = 0;
    Text Base64ImageString;
    REQUEST("POST", "/api/admin/adminfile/UploadShipImage", UploadShipImageActionResponse)
};

// ---- Named, but read by nobody ----

struct ServerTestResponse : ApiResponseBase {
    SharedModel::DateTime DateTime;  // of the server
    int UserIdChecked = 0;           // whom the server takes the sender for
    RECORD
};
struct ServerTestRequest : ApiRequestBase {
    bool IsTest = false;
    RECORD
};

struct TestSocketPostResponse : ServerTestResponse {
    RECORD
};
struct TestSocketPostRequest : ServerTestRequest {
    REQUEST("POST", "/api/v1/test/TestSocketPost", TestSocketPostResponse)
};
struct TestSocketGetResponse : ServerTestResponse {
    RECORD
};
struct TestSocketGetRequest : ServerTestRequest {
    REQUEST("GET", "/api/v1/test/TestSocketGet", TestSocketGetResponse)
};

struct CrashTestPostResponse : ServerTestResponse {
    RECORD
};
struct CrashTestPostRequest : ServerTestRequest {
    REQUEST("POST", "/api/v1/test/CrashTestPost", CrashTestPostResponse)
};
struct CrashTestGetResponse : ServerTestResponse {
    RECORD
};
struct CrashTestGetRequest : ServerTestRequest {
    REQUEST("GET", "/api/v1/test/CrashTestGet", CrashTestGetResponse)
};

struct TestAdminApi {
    struct AdminPostTestResponse : ApiResponseBase {
        int Number = 0;
        RECORD
    };
    struct AdminPostTestRequest : ApiRequestBase {
        int Number = 0;
        REQUEST("POST", "/api/admin/testadmin/PostTest", AdminPostTestResponse)
    };
    struct AdminGetTestResponse : ApiResponseBase {
        int Number = 0;
        RECORD
    };
    struct AdminGetTestRequest : ApiRequestBase {
        int Number = 0;
        REQUEST("GET", "/api/admin/testadmin/GetTest", AdminGetTestResponse)
    };
};

}  // namespace SharedModel
