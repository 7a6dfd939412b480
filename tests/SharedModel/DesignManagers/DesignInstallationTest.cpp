/*
 * Checks that installing a design response replaces the tables that arrive filled and leaves a
 * table alone when the response brings it empty. The test installs twice, compares lookups and a
 * cached count before and after, and finally fills the gaps of the response from the installed
 * tables.
 */
#include "SharedModel/DesignManagers/DesignInstallation.h"

#include <gtest/gtest.h>

#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/Models/Designs/FactionDesign.h"
#include "SharedModel/Models/Designs/RoomSkinDesign.h"
#include "SharedModel/Models/Designs/SeasonDesign.h"

namespace SharedModel {

TEST(DesignInstallation, ReplacesWhatTheResponseBringsAndKeepsTheRest) {
    PopulateDesigns(*Core::FromJson<ListAllDesignsByTypeResponse>(
        R"({"SeasonDesigns":{"9":{"Id":9,"SeasonName":"Thaw"},"4":{"Id":4}},"FactionDesigns":{"1":{"Id":1}}})"));
    const int generation = DesignTables::Generation();
    const SeasonDesign* const thaw = SeasonDesign::FindById(9);
    const std::vector<const SeasonDesign*>& earlier = SeasonDesign::AllDesignsList();
    // Keeps the count between calls but must work it out anew after an installation: 2 at first,
    // then 1 when season 5 is alone.
    FromDesigns<int> seasons;
    const auto countSeasons = [&] {
        return seasons.Get([] { return static_cast<int>(SeasonDesign::AllDesignsList().size()); });
    };
    EXPECT_EQ(countSeasons(), 2);

    auto response = Core::FromJson<ListAllDesignsByTypeResponse>(
        R"({"SeasonDesigns":{"5":{"Id":5}},"FactionDesigns":{},"Races":null,"RoomSkinDesigns":{"1":{"Id":1}}})");
    PopulateDesigns(*response);
    EXPECT_GT(DesignTables::Generation(), generation);
    EXPECT_EQ(countSeasons(), 1);
    EXPECT_EQ(SeasonDesign::FindById(9), nullptr);
    EXPECT_NE(SeasonDesign::FindById(5), nullptr);
    EXPECT_NE(FactionDesign::FindById(1), nullptr);
    // Pointers and lists taken before the second installation must outlive it, so the old table
    // may be neither freed nor changed in place.
    EXPECT_EQ(thaw->SeasonName, "Thaw");
    EXPECT_EQ(earlier[0], thaw) << "a list taken earlier changed";

    MergeWithCurrentDesigns(*response);
    EXPECT_TRUE(response->FactionDesigns->Contains(1));
    EXPECT_EQ(response->SeasonDesigns->size(), 1u);
    EXPECT_TRUE(response->Races);
}

}  // namespace SharedModel
