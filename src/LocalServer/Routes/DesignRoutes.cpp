#include <algorithm>
#include <filesystem>

#include "Core/Files.h"
#include "Core/Strings.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Tokens.h"
#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/Helpers/BrotliHelper.h"
#include "SharedModel/Models/OVDesignSummary.h"
#include "SharedModel/World.h"

namespace LocalServer {

// All tables share one version, that of the files in which they lie.
static int VersionOf(const std::string& folder) {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) files.push_back(entry.path());
    std::ranges::sort(files);
    std::string all;
    for (const auto& file : files) all += Core::ReadFile(file.string());
    return Core::StableHash(all) & 0x7FFFFFFF;
}

static std::shared_ptr<OVDesignSummary> SummaryOf(int version) {
    auto summary = std::make_shared<OVDesignSummary>();
    for (const Core::Member& member : OVDesignSummary::Type().Members())
        if (member.Type->Kind == Core::ValueKind::Int32) *static_cast<int*>(member.In(summary.get())) = version;
    return summary;
}

// The game sends the versions that it holds in a form of their own: without a path, and that of the collections under
// the name of the divisions.
static std::string ReadDesignQuery(std::string_view query) {
    const std::string named = Core::ReplaceAll(query, "&divisionDesignVersion=", "&collectionDesignVersion=");
    return Core::ReplaceAll(named, "&", "&DesignSummary.");
}

void ServeDesigns(Router& router, const std::string& folder) {
    const auto tables = LoadWorld(folder);
    const int version = VersionOf(folder);
    BindTokensTo(version);
    tables->DesignSummary = SummaryOf(version);
    tables->ImpactedUserData = nullptr;
    // The longest answer of all, so everybody gets the same one. An id in it would have it packed anew each time; the
    // game asks by GET, without one.
    const auto all = std::make_shared<std::string>();
    router.ServeText<ListAllDesignsByTypeRequest>(
        [tables, all](Call&, const ListAllDesignsByTypeRequest& request) {
            Require(request.RequestId.IsNull(), "This is not available offline.");
            OVDesignSummary held = request.DesignSummary ? *request.DesignSummary : OVDesignSummary();
            held.LanguageKey = tables->DesignSummary->LanguageKey;  // the game translates them itself
            if (held.ToUrlParameters() != tables->DesignSummary->ToUrlParameters()) {
                if (all->empty()) *all = BrotliHelper::CompressToBase64String(tables->ToJson());
                return *all;
            }
            ListAllDesignsByTypeResponse response;
            response.ImpactedUserData = nullptr;
            response.DesignSummary = tables->DesignSummary;
            return response.ToJson();
        },
        {.IsOpen = true, .ReadQuery = ReadDesignQuery});
}

}  // namespace LocalServer
