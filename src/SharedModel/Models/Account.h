#pragma once
#include "SharedModel/BaseModel.h"

// What belongs to a player's account: devices, linked accounts, tokens.
namespace SharedModel {

ENUM(DeviceType, Unknown = 0, DeviceTypeIPhone = 1, DeviceTypeAndroid = 2, DeviceTypeMac = 3, DeviceiOSWidget = 4,
     DeviceTypeSteam = 5, DeviceTypeWindows = 6, DeviceTypeGeneric = 7, DeviceTypeAndroidWeb = 8, DeviceTypeSwitch = 9,
     DeviceTypeXboxOne = 10)
ENUM(DeviceFlag, None = 0, Guid = 1)
ENUM(ExternalAccountType, Normal = 0, QQ = 1, Wechat = 2)
ENUM(AccessTokenType, ACCESS = 0, PUBLIC = 1)
ENUM(QuizType, Unknown = 0, Recaptcha = 1)
ENUM(QuestionType, Unknown = 0, Item = 1, Character = 2, Room = 3, Custom = 4)
ENUM(QuizResult, Incorrect = 0, Correct = 1, NotAnswerred = 2)

struct Device : BaseModel {
    Text DeviceKey = "";  // what the device signs in with
    int UserId = 0;
    Text PushToken = "";
    SharedModel::DeviceType DeviceType = SharedModel::DeviceType::Unknown;
    Text AdvertisingKey = "";
    Text AttributionId = "";
    bool LimitAdTracking = false;
    Text OSVersion = "", Locale = "", DeviceName = "", OSBuild = "";
    Text AppServicesToken = "";
    Text ClientBuild = "";
    SharedModel::DeviceFlag DeviceFlag = SharedModel::DeviceFlag::None;
    RECORD
};

struct Email : BaseModel {
    Text EmailAddress = "";
    RECORD
};

// A token that lets its bearer act for a player.
struct Access {
    int UserId = 0;
    Text AccessToken = "00000000-0000-0000-0000-000000000000";
    DateTime ExpiryDate = DateTime::Min;
    SharedModel::AccessTokenType AccessTokenType = SharedModel::AccessTokenType::ACCESS;
    int BuildNumber = 0;
    Text ClientVersion = "";
    DeviceType Platform = DeviceType::DeviceTypeIPhone;
    Text DeviceKey = "";
    RECORD
};

// A question put to a player. The answer stays with the server.
struct Quiz : BaseModel {
    SharedModel::QuizType QuizType = SharedModel::QuizType::Unknown;
    SharedModel::QuestionType QuestionType = SharedModel::QuestionType::Unknown;
    int UserId = 0;
    DateTime QuizDate = Core::Clock::RecordTime();
    Text Question = "";
    Text Options = "";
    Text CorrectAnswer = "";
    Text SubmittedAnswer = "";
    SharedModel::QuizResult QuizResult = SharedModel::QuizResult::Incorrect;
    int Attempts = 0;
    Text ImageQuestion;
    RECORD
};

// ---- Named, but read by nobody ----

// An account on an outside platform that is linked to a player.
struct ExternalAccount : BaseModel {
    SharedModel::ExternalAccountType ExternalAccountType = SharedModel::ExternalAccountType::Normal;
    std::optional<int> UserId;
    Text OpenId, OpenKey;
    Text OpenPf, OpenPfKey;  // of the platform's own platform
    Text OpenToken, OpenPayToken;
    Text OpenUsername;
    int OpenBalance = 0;
    int OpenUsedBalance = 0;
    RECORD
};

// Tables on which the server tries its storage out.
struct TableTest : BaseModel {
    Text Name;
    RECORD
};
struct TableForeignTest : BaseModel {
    Text Name;
    std::optional<int> TableTestId;
    RECORD
};

}  // namespace SharedModel
