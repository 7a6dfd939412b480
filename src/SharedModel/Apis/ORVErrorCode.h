#pragma once
#include "Core/Enum.h"

namespace SharedModel {

// What the server says about a request that failed.
ENUM(ORVErrorCode, NoError = 0, CriticalError = 1, NonCriticalError = 100, Warning = 200, EmailVerification = 300,
     AuthenticationJWTFailed = 400, RecaptchaFailed = 401, RecaptchaFailedThreeTimes = 402, TimeLimitReached = 403,
     UserAccountBanned = 444, Maintenance = 500, InvalidJwtToken = 600, WrongEmailCode = 601, WrongEmailCodeLimit = 603,
     MatchmakingServerError = 700, RetryFinalizeBattle = 701, AdsRewardFailed = 900, RequireClientUpdate = 999)

}  // namespace SharedModel
