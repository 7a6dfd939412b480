/*
 * Checks how users are summed up for others: built from a full user, read as a ranking row, or
 * held as a friend's entry that is later merged with newer data. The JSON uses short keys, and
 * some values are derived from others on reading.
 */
#include "SharedModel/Models/User/SharedUser.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

TEST(SharedUser, SumsUpAPlayer) {
    ORVUser user;
    user.Id = 9;
    user.UserName = "Pilot#12";
    user.UserNameSequence = 12;
    user.AllianceId = 5;
    user.PVPAttackWins = 3;
    const ORVSharedUserBase stranger(user);
    // The sequence number 12 is what lets "#12" be cut off the name.
    EXPECT_EQ(stranger.UserNameOnly, "Pilot");
    EXPECT_EQ(stranger.AllianceId, 5);
    EXPECT_EQ(stranger.AllianceName, nullptr);
    EXPECT_EQ(stranger.Level(), 1);
    EXPECT_EQ(stranger.GetPvpAttackWins(), 3);
    EXPECT_EQ(ORVSharedUserBase().GetPvpAttackWins(), 0);
}

TEST(SharedUser, RankingRowsUseTheirOwnRank) {
    const auto row = Core::FromJson<LeaderboardUserData>(R"({"UserId":4,"rk":1,"r":2,"s":4294967297})");
    // The rank comes from r, not rk. The score 4294967297 is 2^32 + 1, so its low 32 bits are 1.
    EXPECT_EQ(row->GetRank(), 2);
    EXPECT_EQ(row->GetTrophy(), 1) << "the low half of the score";
    LeaderboardUserData later;
    later.UserId = 4;
    // Rows are equal by their user alone; later has no rank or score.
    EXPECT_EQ(*row, later);
}

TEST(FriendUserData, HasTheIdOfItsLink) {
    // The id may stand on the entry, on its link or on both, and a link is made when the text has
    // none.
    for (const char* text :
         {R"({"Id":7,"Friend":{"Id":7,"FriendUserId":3}})", R"({"Friend":{"Id":7,"FriendUserId":3}})", R"({"Id":7})"}) {
        const auto entry = Core::FromJson<FriendUserData>(text);
        EXPECT_EQ(entry->Id, 7) << text;
        EXPECT_EQ(entry->Friend->Id, 7) << text;
    }
}

TEST(FriendUserData, KeepsItsFleetNameInAMerge) {
    const auto held = Core::FromJson<FriendUserData>(R"({"Id":7,"aid":1,"aname":"Old","pvp":{"PVPAttackWins":1}})");
    const std::shared_ptr<Friend> link = held->Friend;
    int changes = 0;
    held->ModelChanged.Add([&] { ++changes; });
    held->CopyFrom(Core::FromJson<FriendUserData>(R"({"Friend":{"Id":7,"Notes":"ally"},"aid":2,"aname":"New"})").get());
    EXPECT_EQ(held->AllianceId, 2);
    EXPECT_EQ(held->AllianceName, "Old");
    // The merge writes into the existing Friend, so pointers to it stay good and see the new
    // notes.
    EXPECT_EQ(held->Friend, link);
    EXPECT_EQ(link->Notes, "ally");
    EXPECT_EQ(changes, 1);
}

}  // namespace SharedModel
