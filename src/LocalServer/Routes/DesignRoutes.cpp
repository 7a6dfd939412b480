#include <algorithm>
#include <filesystem>

#include "Core/Files.h"
#include "Core/Strings.h"
#include "LocalServer/Routes.h"
#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/Helpers/BrotliHelper.h"
#include "SharedModel/Models/OVDesignSummary.h"
#include "SharedModel/World.h"

namespace LocalServer {

// All tables share one version, that of the files in which they lie.
static std::shared_ptr<OVDesignSummary> SummaryOf(const std::string& folder) {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) files.push_back(entry.path());
    std::ranges::sort(files);
    std::string all;
    for (const auto& file : files) all += Core::ReadFile(file.string());
    const int version = Core::StableHash(all) & 0x7FFFFFFF;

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
    tables->DesignSummary = SummaryOf(folder);
    const auto packed = std::make_shared<std::map<std::string, std::string>>();  // all tables, by language
    router.ServeText<ListAllDesignsByTypeRequest>(
        [tables, packed](Call&, const ListAllDesignsByTypeRequest& request) {
            constexpr size_t mostLanguages = 8;
            const OVDesignSummary held = request.DesignSummary ? *request.DesignSummary : OVDesignSummary();
            OVDesignSummary ours = *tables->DesignSummary;
            ours.LanguageKey = held.LanguageKey;
            const bool isNews = held.ToUrlParameters() != ours.ToUrlParameters();
            // After an update all games ask for the same.
            const bool isUsual = isNews && request.RequestId.IsNull();
            if (const auto known = packed->find(held.LanguageKey.Value()); isUsual && known != packed->end())
                return known->second;
            ListAllDesignsByTypeResponse response;
            if (isNews) Core::CopyRecord(tables->Type(), &response, &*tables);
            response.RequestId = request.RequestId;
            response.ImpactedUserData = nullptr;
            response.DesignSummary = CopyOf(ours);
            if (!isUsual) return response.ToJson();
            if (packed->size() >= mostLanguages) packed->clear();
            return (*packed)[held.LanguageKey.Value()] = BrotliHelper::CompressToBase64String(response.ToJson());
        },
        {.IsOpen = true, .ReadQuery = ReadDesignQuery});
}

}  // namespace LocalServer
