#include "SharedModel/Models/Account.h"

namespace SharedModel {

DESCRIBE(Device, BaseModel)
    MEMBER(DeviceKey, Secret)
    MEMBER(UserId)
    MEMBER(PushToken, Secret)
    MEMBER(DeviceType)
    MEMBER(AdvertisingKey, NoJson, Secret)
    MEMBER(AttributionId, NoJson, Secret)
    MEMBER(LimitAdTracking, NoJson)
    MEMBER(OSVersion, NoJson)
    MEMBER(Locale, NoJson)
    MEMBER(DeviceName, NoJson)
    MEMBER(OSBuild, NoJson)
    MEMBER(AppServicesToken, NoJson, Secret)
    MEMBER(ClientBuild, NoJson)
    MEMBER(DeviceFlag, NoCopy)
END

DESCRIBE(Email, BaseModel)
    MEMBER(EmailAddress, Secret)
END

DESCRIBE(Access)
    MEMBER(UserId)
    MEMBER(AccessToken, Secret)
    MEMBER(ExpiryDate, NoJson)
    MEMBER(AccessTokenType, NoJson)
    MEMBER(BuildNumber, NoJson)
    MEMBER(ClientVersion, NoJson)
    MEMBER(Platform, NoJson)
    MEMBER(DeviceKey, NoJson, Secret)
END

DESCRIBE(Quiz, BaseModel)
    MEMBER(QuizType)
    MEMBER(QuestionType, NoJson)
    MEMBER(UserId, NoJson)
    MEMBERS(QuizDate, Question, Options)
    MEMBER(CorrectAnswer, NoJson)
    MEMBER(SubmittedAnswer, NoJson)
    MEMBER(QuizResult, NoJson)
    MEMBER(Attempts, NoJson)
    MEMBER(ImageQuestion, NoCopy)
END

// ---- Named, but read by nobody ----

DESCRIBE(ExternalAccount, BaseModel)
    MEMBERS(ExternalAccountType, UserId, OpenId)
    MEMBER(OpenKey, Secret)
    MEMBER(OpenPf)
    MEMBER(OpenPfKey, Secret)
    MEMBER(OpenToken, Secret)
    MEMBER(OpenPayToken, Secret)
    MEMBERS(OpenUsername, OpenBalance, OpenUsedBalance)
END

DESCRIBE(TableTest, BaseModel)
    MEMBER(Name)
END

DESCRIBE(TableForeignTest, BaseModel)
    MEMBERS(Name, TableTestId)
END

}  // namespace SharedModel
