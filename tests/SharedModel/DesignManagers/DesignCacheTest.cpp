/*
 * Checks the file that keeps the design tables between starts. Update() writes it, and
 * ReadDesignsOnDisk() installs its tables and returns the summary of versions, or null when the
 * caller cannot rely on it. The tables in memory are shared by all the code, so the tests install
 * a different one before reading to see whether the file really replaced it.
 */
#include "SharedModel/DesignManagers/DesignCache.h"

#include <gtest/gtest.h>

#include "Core/Codec.h"
#include "Core/Files.h"
#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/Models/Designs/DivisionDesign.h"
#include "SharedModel/Models/OVDesignSummary.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

struct DesignCacheFile : testing::Test {
    const std::string Folder = testing::TempDir() + "designs";
    const std::string Path = DesignCache::DesignDirectory(Folder, "http://a?>") + std::string(DesignCache::FileName);
};

TEST_F(DesignCacheFile, HoldsEveryTableAndItsVersion) {
    // The folder is named after the server's address in Base64. Its slash is kept, so this address
    // makes two levels of folders.
    EXPECT_EQ(Path, Folder + "/aHR0cDovL2E/Pg==/LoadDesignsResponse.txt");
    EXPECT_EQ(DesignCache::ReadDesignsOnDisk(Path), nullptr);

    InstallDesigns<DivisionDesign>(R"({"4":{"Id":4,"DivisionName":"Reef"},"2":{"Id":2,"BannerSpriteIds":null}})");
    auto response = Core::FromJson<ListAllDesignsByTypeResponse>(R"({"DesignSummary":{"DivisionDesignVersion":12}})");
    // The response brings only a version, so the two divisions that are read back below come from
    // the tables in memory.
    DesignCache::Update(*response, Path);
    EXPECT_TRUE(Core::Base64Decode(Core::ReadFile(Path)).find(R"("ipat":null)") != std::string::npos);

    InstallDesigns<DivisionDesign>(R"({"9":{"Id":9}})");
    const auto summary = DesignCache::ReadDesignsOnDisk(Path);
    ASSERT_TRUE(summary);
    EXPECT_EQ(summary->DivisionDesignVersion, 12);
    ASSERT_EQ(DivisionDesign::AllDesignsList().size(), 2u);
    // Order is kept as well: division 4 was installed before 2 and stays first.
    EXPECT_EQ(DivisionDesign::AllDesignsList()[0]->DivisionName, "Reef");
    EXPECT_EQ(DivisionDesign::FindById(2)->BannerSpriteIds, nullptr);

    // Reading the same file again must keep the objects, so pointers to designs remain valid.
    const auto* const design = DivisionDesign::FindById(2);
    EXPECT_EQ(DesignCache::ReadDesignsOnDisk(Path)->DivisionDesignVersion, 12);
    EXPECT_EQ(DivisionDesign::FindById(2), design) << "each start would take the memory of a whole world";
}

TEST_F(DesignCacheFile, CountsAsMissingWhenDamagedOrOfAnotherVersion) {
    ListAllDesignsByTypeResponse nothing;
    DesignCache::Update(nothing, Path);
    InstallDesigns<DivisionDesign>(R"({"9":{"Id":9}})");
    const std::string good = Core::Base64Encode(R"({"DivisionDesigns":{"1":{"Id":1}}})");
    // An empty file, two that are cut short, a JSON null, and a list where a map belongs. Each
    // must leave division 9 in place, so nothing is installed before the whole file is understood.
    for (const std::string& damaged : {std::string(), good.substr(0, good.size() - 3), good.substr(0, 16),
                                       Core::Base64Encode("null"), Core::Base64Encode(R"({"DivisionDesigns":[1]})")}) {
        Core::WriteFile(Path, damaged);
        EXPECT_EQ(DesignCache::ReadDesignsOnDisk(Path), nullptr);
        EXPECT_NE(DivisionDesign::FindById(9), nullptr);
    }
    Core::WriteFile(Path, good);  // without a summary the server is asked for everything
    // Null does not mean that nothing was loaded here: the tables are installed, only the versions
    // are unknown.
    EXPECT_EQ(DesignCache::ReadDesignsOnDisk(Path), nullptr);
    EXPECT_NE(DivisionDesign::FindById(1), nullptr);

    InstallDesigns<DivisionDesign>(R"({"9":{"Id":9}})");
    // The file beside the cache tells its form. When that does not match, even a readable cache is
    // left alone, so division 1 does not come back.
    Core::WriteFile(Path + ".form", "before the update");
    EXPECT_EQ(DesignCache::ReadDesignsOnDisk(Path), nullptr);
    EXPECT_EQ(DivisionDesign::FindById(1), nullptr);
}

TEST_F(DesignCacheFile, MayFailWithoutHarm) {
    Core::WriteFile(Folder, "no folder");
    ListAllDesignsByTypeResponse response;
    response.DivisionDesigns->Set(3, std::make_shared<DivisionDesign>());
    // Failing to write the cache must not throw, and the tables of the response are installed all
    // the same.
    EXPECT_NO_THROW(DesignCache::Update(response, Path));
    EXPECT_NE(DivisionDesign::FindById(3), nullptr);
}

}  // namespace SharedModel
