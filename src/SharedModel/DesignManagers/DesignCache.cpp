#include "SharedModel/DesignManagers/DesignCache.h"

#include "Core/Codec.h"
#include "Core/Files.h"
#include "Core/Log.h"
#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/DesignManagers/DesignInstallation.h"
#include "SharedModel/Models/OVDesignSummary.h"

namespace SharedModel {

std::string DesignCache::DesignDirectory(std::string_view dataPath, std::string_view apiUrl) {
    return std::string(dataPath) + "/" + Core::Base64Encode(apiUrl) + "/";
}

std::shared_ptr<OVDesignSummary> DesignCache::ReadDesignsOnDisk(const std::string& path) {
    const std::optional<std::string> file = Core::TryReadFile(path);
    if (!file) return nullptr;
    std::shared_ptr<ListAllDesignsByTypeResponse> response;
    try {
        response = Core::FromJson<ListAllDesignsByTypeResponse>(Core::Base64Decode(*file));
    } catch (const Core::FormatError&) {  // the next answer of the server replaces the file
    }
    if (!response) return nullptr;
    PopulateDesigns(*response);
    return response->DesignSummary;
}

void DesignCache::Update(ListAllDesignsByTypeResponse& response, const std::string& path) {
    PopulateDesigns(response);
    if (response.DesignSummary)
        Core::Log(Core::LogLevel::Info, "Updated Version Summary: \n" + response.DesignSummary->ToString());
    MergeWithCurrentDesigns(response);
    try {
        Core::WriteFile(path, Core::Base64Encode(Core::ToJson(response, Core::JsonWriter::WithNulls)));
    } catch (const std::exception& error) {  // the game goes on without a cache
        Core::LogWarning("The designs were not cached: " + std::string(error.what()));
    }
}

}  // namespace SharedModel
