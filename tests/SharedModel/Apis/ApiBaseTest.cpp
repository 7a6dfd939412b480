/*
 * Pins down the exact text that requests and responses turn into, both as JSON and as URL
 * parameters. Requests are mostly handled through a reference to their base, which must still find
 * the members and the route of the actual type. The order of the members is part of the expected
 * text, so moving one breaks these tests.
 */
#include "SharedModel/Apis/ApiBase.h"

#include <gtest/gtest.h>

#include "Core/Strings.h"
#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/Models/OVDesignSummary.h"

namespace SharedModel {

TEST(ApiRequest, IsWrittenAsWhatItIs) {
    UpdateAssetPackBundleVersionRequest request;
    request.UpdateKey = "b c&";
    const ApiRequestBase& known = request;
    // The id differs with each request and is therefore spliced in. Task ids and date are not set
    // and stay out, while a false WaitResponse is written.
    EXPECT_EQ(known.ToJson(),
              R"({"RequestId":")" + request.RequestId.Value() + R"(","WaitResponse":false,"UpdateKey":"b c&"})");
    EXPECT_EQ(known.ActualRoute().Method, "POST");

    request.RequestId = "r";
    request.ImpactedTaskIds = {4, 5};
    request.ClientDateTime = DateTime::Of(2024, 1, 2, 3, 4, 5);
    // A list becomes one parameter for each element, with its index in escaped brackets. The &
    // inside the key turns into %26, or it would split the query.
    EXPECT_EQ(known.ToUrlParameters(),
              "RequestId=r&ImpactedTaskIds%5B0%5D=4&ImpactedTaskIds%5B1%5D=5&WaitResponse=False&"
              "ClientDateTime=2024-01-02T03%3A04%3A05.0000000Z&UpdateKey=b+c%26");
}

TEST(ApiRequest, HasAFreshIdEachTime) {
    const std::string id = ApiRequestBase().RequestId.Value();
    EXPECT_EQ(id.size(), 36u);
    // In a UUID the version digit follows the second hyphen: 8 + 1 + 4 + 1 = 14.
    EXPECT_EQ(id[14], '4');
    EXPECT_NE(id, ApiRequestBase().RequestId.Value());
}

TEST(DesignRequest, SendsFiftyParametersInTheirOrder) {
    ListAllDesignsByTypeRequest request;
    request.DesignSummary = std::make_shared<OVDesignSummary>();
    // Three different numbers show which version ends up in which parameter.
    request.DesignSummary->CollectionDesignVersion = 7;
    request.DesignSummary->DivisionDesignVersion = 8;
    request.DesignSummary->FactionDesignVersion = 9;
    const ApiRequestBase& known = request;
    const std::string query = known.ToUrlParameters();
    const auto parts = Core::SplitKeepEmpty(query, '&');
    ASSERT_EQ(parts.size(), 50u);
    EXPECT_EQ(parts[0], "DesignType=0");
    EXPECT_EQ(parts[1], "languageKey=");
    EXPECT_EQ(parts[22], "divisionDesignVersion=7");
    EXPECT_EQ(parts[43], "addressableBundleVersion=0");
    EXPECT_EQ(parts[49], "factionDesignVersion=9");
}

TEST(ApiResponse, LeavesOutWhatSaysNothing) {
    ApiResponseBase response;
    EXPECT_EQ(response.ToJson(),
              R"({"reload":false,"retryable":false,"WssMessageType":1,"ImpactedUserData":{},"StatusCode":0})");
    // An empty object is written as {}, but null drops the key altogether.
    response.ImpactedUserData = nullptr;
    response.SetError("full", true, ORVErrorCode::Warning, true);
    EXPECT_EQ(response.ToJson(), R"({"reload":true,"retryable":true,"WssMessageType":1,"ErrorCode":200,)"
                                 R"("ErrorMessage":"full","StatusCode":0})");
    EXPECT_FALSE(response.IsSuccess());
}

}  // namespace SharedModel
