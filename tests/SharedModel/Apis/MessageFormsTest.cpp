/*
 * Checks messages whose JSON or validation has a twist of its own. The MessageForm tests compare
 * the written text and what reading leaves in the members: keys differing only in case, members
 * that hide one of the base, defaults that survive reading. The MessageFlaw tests call Flaw(),
 * which gives the text of the first broken rule or an empty text, so they fix the order of the
 * rules as well as the wording.
 */
#include <gtest/gtest.h>

#include "SharedModel/Apis/AccountMessages.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/CharacterMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/MissionMessages.h"
#include "SharedModel/Apis/RoomMessages.h"

// Where a message is not simply its members.
namespace SharedModel {

// Takes the request by value, so the caller keeps its id. Without the id, which differs each time,
// the expected text can be written out in full.
template <class Request>
static std::string TextOf(Request request) {
    request.RequestId = {};
    return request.ToJson();
}

TEST(MessageForm, KeysThatDifferInCaseStayApart) {
    OfflineMatchMakingRequest request;
    request.ClientDateTime = DateTime::Of(2024, 1, 2);
    // The two dates differ so that a reader which ignores case, or swaps the two members, is
    // noticed below.
    request.clientDateTime = DateTime::Of(2025, 3, 4);
    const std::string text = TextOf(request);
    EXPECT_EQ(text, R"({"WaitResponse":false,"ClientDateTime":"2024-01-02T00:00:00Z",)"
                    R"("clientDateTime":"2025-03-04T00:00:00Z","clientHp":0})");
    OfflineMatchMakingRequest read;
    Core::ReadJson(text, read);
    EXPECT_EQ(read.ClientDateTime, request.ClientDateTime);
    EXPECT_EQ(read.clientDateTime, request.clientDateTime);
}

TEST(MessageForm, AMemberDeclaredAgainTakesTheKey) {
    GetUserByJwtRequest request;
    // The derived Jwt hides the one of the base, which can only be reached by its qualified name.
    // Both hold a value here, yet the key may appear just once and with the derived one.
    request.ApiRequestBase::Jwt = "of the sender";
    request.Jwt = "of another";
    EXPECT_EQ(TextOf(request), R"({"WaitResponse":false,"Jwt":"of another"})");
    EXPECT_EQ(request.ActualRoute().Method, "Post");

    DrawRequest draw;
    draw.ApiRequestBase::ClientDateTime = DateTime::Of(2024, 1, 2);  // every request is stamped when it is sent
    draw.ClientDateTime = DateTime::Of(2025, 3, 4);
    draw.UseKorrinConvert = true;
    // The date stands last, at the place of the redeclared member, and not right after
    // WaitResponse where the base would write it.
    EXPECT_EQ(TextOf(draw), R"({"WaitResponse":false,"UseKorrinConvert":true,"DrawDesignId":0,)"
                            R"("ClientDateTime":"2025-03-04T00:00:00Z"})");
}

TEST(MessageForm, CommandsOfTheGroundHaveTravelledAlready) {
    FinalizeGroundBattleRequest ground;
    FinalizeBattleRequest battle;
    ground.BattleId = battle.BattleId = 7;
    // A frame without commands is still written, as an empty list under its number.
    battle.ManualCommands.Set(31, {});
    EXPECT_EQ(TextOf(ground), R"({"WaitResponse":false,"BattleId":7})");
    EXPECT_EQ(TextOf(battle), R"({"WaitResponse":false,"BattleId":7,"ManualCommands":{"31":[]}})");
}

TEST(MessageForm, ResponsesKeepWhatTheirTextLeavesOut) {
    ChooseOptionResponse option, merged;
    // Reading an empty object must not reset members: the default stays true until the key iuid
    // says otherwise. The message type of the response below survives in the same way.
    Core::ReadJson("{}", option);
    Core::ReadJson(R"({"iuid":false})", merged);
    EXPECT_EQ(option.IgnoreUserImpactedData, true);
    EXPECT_EQ(merged.IgnoreUserImpactedData, false);
    AllPlayersBattleSceneLoadedResponse loaded;
    Core::ReadJson("{}", loaded);
    EXPECT_EQ(loaded.WssMessageType, WssMessageType::AllPlayersBattleSceneLoaded);
}

TEST(MessageFlaw, IsTheFirstThatTheRulesName) {
    const auto named = [](std::string_view name, int sprite) {
        CreateAllianceRequest request;
        request.AllianceName = std::string(name);
        request.AllianceSpriteId = sprite;
        return request.Flaw();
    };
    EXPECT_EQ(named("", 0), "AllianceName is required.");
    // 51 percent signs break the rule on length and the one on characters, and the length is
    // reported because it is checked first. A name of exactly 50 passes below.
    EXPECT_EQ(named(std::string(51, '%'), 0), "Alliance name is too long. Should be less than 50.");
    // The sprite is missing too, but the characters of the name come first.
    EXPECT_EQ(named("50% off", 0), "Alliance name contains invalid characters.");
    EXPECT_EQ(named("a\\b", 1), "Alliance name contains invalid characters.");
    EXPECT_EQ(named("Crew", 0), "AllianceSpriteId is required.");
    EXPECT_EQ(named(std::string(50, 'x'), 1), "");

    const auto commanded = [](int battleId, int frame) {
        MakeManualCommandRequest request;
        request.BattleId = battleId;
        request.Command.Frame = frame;
        return request.Flaw();
    };
    EXPECT_EQ(commanded(0, 0), "battleId is required");
    // Frame 0 counts as not given, so the first valid frame is 1.
    EXPECT_EQ(commanded(1, 0), "Command.Frame number is required.");
    EXPECT_EQ(commanded(1, 1), "");

    const auto moved = [](int roomId, int row, int column) {
        MoveRoomRequest request;
        request.RoomId = roomId;
        request.Row = row;
        request.Column = column;
        return request.Flaw();
    };
    EXPECT_EQ(moved(0, -1, 0), "RoomId is required.");
    // The leading blank belongs to the expected message. Zero is a valid row and column, as the
    // next case shows.
    EXPECT_EQ(moved(1, 0, -1), " Row and Column cannot be less than 0");
    EXPECT_EQ(moved(1, 0, 0), "");

    MoveItemToRoomRequest item;
    // In an untouched request both rooms are the same, so this rule speaks first. Each step below
    // mends one flaw and uncovers the next.
    EXPECT_EQ(item.Flaw(), "Cannot move items to the same room.");
    item.ToRoomId = 2;
    EXPECT_EQ(item.Flaw(), "ItemId is invalid.");
    item.ItemId = 3;
    EXPECT_EQ(item.Flaw(), "ClientDateTime is invalid.");
    item.ClientDateTime = DateTime::Of(2024, 1, 2);
    EXPECT_EQ(item.Flaw(), "");

    ChooseOptionRequest option;
    EXPECT_EQ(option.Flaw(), "UserMissionId is required.");
    option.UserMissionId = 1;
    EXPECT_EQ(option.Flaw(), "MissionDesignId is required");
}

TEST(MessageFlaw, OfASignInIsWhatItLacks) {
    TenvoIdEmailLoginRequest email;
    EXPECT_EQ(email.Flaw(), "user device info is required");
    email.UserDeviceInfo = std::make_shared<UserDeviceInfo>();
    email.UserDeviceInfo->DeviceType = DeviceType::DeviceTypeGeneric;
    email.UserDeviceInfo->DeviceKey = "k";
    email.Email = "a@b.c";
    // One message covers both fields, so an email without a password is still reported.
    EXPECT_EQ(email.Flaw(), "Email and password are required.");
    email.Md5Password = "5f4d";
    EXPECT_EQ(email.Flaw(), "");

    EmailCodeLoginRequest code;
    // This sign-in has no device info either, but it asks for the code first.
    EXPECT_EQ(code.Flaw(), "Code is required");
    code.Code = "123";
    EXPECT_EQ(code.Flaw(), "Email is required");

    ChooseFromPlatformUserIdRequest chosen;
    // Blanks alone count as nothing provided.
    chosen.SelectedJwt = "  ";
    EXPECT_EQ(chosen.Flaw(), "the SelectedJwt should be provided");

    AddPlatformFriendsRequest friends;
    EXPECT_EQ(friends.Flaw(), "At least one of FirebaseAuthToken or SteamTicket should be provided");
    friends.SteamTicket = "t";
    // The qualified call asks only the rules of the base, which one token satisfies. The request's
    // own check adds the provider on top.
    EXPECT_EQ(friends.AppServicesLoginBase::Flaw(), "");
    EXPECT_EQ(friends.Flaw(), "SignInProvider is required");
}

TEST(MessageFlaw, IsNotFoundInWhatTheGameSendsWithoutTheField) {
    EXPECT_EQ(SendPrivateChatRequest().Flaw(), "Text is required.");
    EXPECT_EQ(ListRecentMessagesRequest().Flaw(), "");
    EXPECT_EQ(ClaimAllMailRequest().Flaw(), "");
    EXPECT_EQ(DropAllMissionRequest().Flaw(), "");
    EXPECT_EQ(ReportAbuseMessageRequest().Flaw(), "MessageId is required.");
}

}  // namespace SharedModel
